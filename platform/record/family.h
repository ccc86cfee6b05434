#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "platform/base/error.h"
#include "platform/record/fields.h"
#include "platform/record/json.h"

namespace Vexo {

// A Family lets a field hold one of several record types with a common base, and chooses the type from the
// stored JSON object. The base needs a virtual `Fields`, and a function beside it that describes its family:
//
//   const Family<BoosterConfig>& DescribeFamily(const BoosterConfig*) {
//     static const auto family = Family<BoosterConfig>("Type")
//                                    .Add<PlacementBoosterConfig>(BoosterType::Placement)
//                                    .ForAbsent<PlacementBoosterConfig>();
//     return family;
//   }
template <class Base>
class Family {
 public:
  using Make = std::shared_ptr<Base> (*)();

  // `key` is the member that tells the type, by the exact name or the number of an enumeration's value.
  explicit Family(std::string key) : key(std::move(key)) {}
  // `choose` picks the type by looking at the whole object. If it returns null, the object is refused.
  explicit Family(Make (*choose)(const Json& object)) : choose(choose) {}

  template <class Record>
  Family& Add(EnumValue value) {
    members.push_back({value, typeid(Record), &MakeRecord<Record>});
    return *this;
  }
  template <class Record>
  Family& ForAbsent() {
    absent = &MakeRecord<Record>;
    return *this;
  }
  template <class Record>
  static std::shared_ptr<Base> MakeRecord() {
    return std::make_shared<Record>();
  }

  class Slot final : public FamilySlot {
   public:
    Slot(const Family& family, std::shared_ptr<Base>& record) : family(family), record(record) {}

    bool IsEmpty() const override { return !record; }
    void Choose(const Json& object) override { record = family.MakeFor(object)(); }
    std::optional<std::pair<std::string, Json>> TypeMember() const override {
      for (const Member& member : family.members)
        if (record && member.type == typeid(*record)) return {{family.key, TypeValue(member.value)}};
      return std::nullopt;
    }
    void Visit(FieldVisitor& f) override { f.Element(*record); }

   private:
    const Family& family;
    std::shared_ptr<Base>& record;
  };
  Slot SlotFor(std::shared_ptr<Base>& record) const { return {*this, record}; }

 private:
  struct Member {
    EnumValue value;
    std::type_index type;
    Make make;
  };

  static Json TypeValue(const EnumValue& value) {
    if (value.Type()->Is(ByName)) return value.Name();
    return value.Value();
  }

  Make MakeFor(const Json& object) const {
    if (choose) {
      if (const Make make = choose(object)) return make;
      throw Error("no known type fits this object");
    }
    const Json* type = object.Find(key);
    if (!type || type->IsNull()) {
      if (absent) return absent;
      throw Error("\"" + key + "\" is missing");
    }
    for (const Member& member : members) {
      if (type->AsText() && *type->AsText() == member.value.Name()) return member.make;
      if (type->AsWhole() && *type->AsWhole() == member.value.Value()) return member.make;
    }
    throw Error("unknown \"" + key + "\" " + type->Text());
  }

  std::string key;
  std::vector<Member> members;
  Make absent = nullptr;
  Make (*choose)(const Json& object) = nullptr;
};

}  // namespace Vexo
