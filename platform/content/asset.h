#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "platform/record/record.h"

namespace Vexo {

class Package;

// A shared pointer to a loaded asset, which stays in memory while anyone holds it. Documents refer to an
// asset by its address. The same address gives the same object, so assets are compared by identity.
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

// The file from which an asset is read.
struct AssetFile {
  Content& content;  // loads the assets that this one refers to
  std::shared_ptr<const Package> package;
  std::string path;     // within the package: "sounds/paper/rustle.ogg"
  std::string address;  // "paper/rustle"
  std::string part;     // the sprite wanted from an atlas, such as "tokens/mental"; else empty
  std::string place;    // names the file in errors

  std::shared_ptr<const std::string> Bytes() const;
  // Reads another file in the same folder. Throws when it is missing.
  std::shared_ptr<const std::string> BytesBeside(std::string_view name) const;
};

// To make a type loadable, declare a function ReadAsset beside it. If the file is broken, that function
// throws an error that begins with `file.place`:
//
//   std::shared_ptr<const SoundClip> ReadAsset(const AssetFile& file, const SoundClip*);
//
// Records need none: they are read from JSON, with the assets that they refer to.
template <class T>
std::shared_ptr<const void> MakeAsset(const AssetFile& file) {
  if constexpr (requires { ReadAsset(file, static_cast<const T*>(nullptr)); }) {
    return ReadAsset(file, static_cast<const T*>(nullptr));
  } else {
    static_assert(IsRecord<T>, "this type has no ReadAsset");
    auto record = std::make_shared<T>();
    FillFromTree(*record, Json::Parse(*file.Bytes(), file.place), file.place, &file.content);
    return record;
  }
}

inline std::shared_ptr<const std::string> ReadAsset(const AssetFile& file, const std::string*) {
  return file.Bytes();
}

using AssetMaker = std::shared_ptr<const void> (*)(const AssetFile& file);
// These implement Content::Get and WholeOf.
std::shared_ptr<const void> GetAsset(Content& content, std::string_view address, const std::type_info& type,
                                     AssetMaker make);
std::shared_ptr<const void> GetWhole(const AssetFile& file, const std::type_info& type, AssetMaker make);

template <class T>
Asset<T> GetAsset(Content& content, std::string_view address) {
  auto value = std::static_pointer_cast<const T>(GetAsset(content, address, typeid(T), &MakeAsset<T>));
  return value ? Asset<T>(std::move(value), std::string(address)) : Asset<T>();
}

// Returns the asset that contains a part, such as the atlas of a sprite.
template <class T>
Asset<T> WholeOf(const AssetFile& part) {
  return Asset<T>(std::static_pointer_cast<const T>(GetWhole(part, typeid(T), &MakeAsset<T>)), part.address);
}

template <class T>
void VisitReference(FieldVisitor& f, const Field& field, Asset<T>& asset) {
  struct Slot final : AssetSlot {
    Asset<T>& asset;
    explicit Slot(Asset<T>& asset) : asset(asset) {}
    std::string Address() const override { return asset.Address(); }
    void Load(Content& content, std::string_view address) override { asset = GetAsset<T>(content, address); }
  };
  Slot slot(asset);
  f.AssetReference(field, slot);
}

}  // namespace Vexo
