#pragma once

#include "platform/content/asset.h"
#include "platform/draw/sprite.h"
#include "platform/scene/forward.h"

namespace Vexo::Pimlo {

// An EnumLibrary maps the values of an enumeration to sprites or other data. It is authored as a file:
//
//   {"entries": {"Mental": "tokens/mental", "Turns": "tokens/turns"}}
template <Enumeration TEnum, class TValue>
class EnumLibrary {
 public:
  // Returns an empty value when there is no entry. For a colour, that is transparent.
  const TValue& GetValue(TEnum key) const {
    static const TValue none = Empty();
    const TValue* found = entries.Find(key);
    return found ? *found : none;
  }

  void Fields(FieldVisitor& f) { f.Each(NAMED(entries)); }

 private:
  static TValue Empty() {
    if constexpr (std::same_as<TValue, Colour>)
      return {0, 0, 0, 0};
    else
      return {};
  }

  OrderedMap<TEnum, TValue> entries;
};

template <Enumeration TEnum>
using EnumSpriteLibrary = EnumLibrary<TEnum, Asset<Sprite>>;

// An AssetLibrary maps names to sprites or other data. It is authored as a file:
//
//   {"entries": {"Glove": "icons/glove", "Hammer": "icons/hammer"}}
template <class T>
class AssetLibrary {
 public:
  bool ContainsKey(const std::string& key) const { return entries.Has(key); }
  // Returns null when there is no such entry.
  const T* GetValue(const std::string& key) const { return entries.Find(key); }
  // The entries are in the order of the file.
  const OrderedMap<std::string, T>& Entries() const { return entries; }

  void Fields(FieldVisitor& f) { f.Each(NAMED(entries)); }

 private:
  OrderedMap<std::string, T> entries;
};

using SpriteLibrary = AssetLibrary<Asset<Sprite>>;
using TemplateLibrary = AssetLibrary<Asset<Template>>;

}  // namespace Vexo::Pimlo
