#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "platform/record/fields.h"

namespace Vexo::Platform {

// A loaded asset, alive while anyone holds it. In documents it is written as its address. The same address
// gives the same object, so handles are compared by identity.
template <class T>
class Asset {
 public:
  Asset() = default;
  Asset(std::shared_ptr<const T> value, std::string address)
      : value(std::move(value)), address(std::move(address)) {}

  explicit operator bool() const { return value != nullptr; }
  const T& operator*() const { return *value; }
  const T* operator->() const { return value.get(); }
  const std::shared_ptr<const T>& Pointer() const { return value; }

  const std::string& Address() const { return address; }
  // The last part of the address; sound events are looked up by it.
  std::string_view Name() const { return std::string_view(address).substr(address.rfind('/') + 1); }

  bool operator==(const Asset& other) const { return value == other.value; }

 private:
  std::shared_ptr<const T> value;
  std::string address;
};

template <class T>
void VisitReference(FieldVisitor& f, const Field& field, Asset<T>& asset) {
  struct Slot final : AssetSlot {
    Asset<T>& asset;
    explicit Slot(Asset<T>& asset) : asset(asset) {}
    std::string Address() const override { return asset.Address(); }
    const std::type_info& Type() const override { return typeid(T); }
    void Set(std::shared_ptr<const void> value, std::string_view address) override {
      asset = Asset<T>(std::static_pointer_cast<const T>(value), std::string(address));
    }
  };
  Slot slot(asset);
  f.AssetReference(field, slot);
}

}  // namespace Vexo::Platform
