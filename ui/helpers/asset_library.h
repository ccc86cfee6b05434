#pragma once

#include "platform/content/asset.h"
#include "platform/draw/sprite.h"

namespace Vexo::Platform {
class Template;
}

namespace Vexo::Pimlo {

// An EnumLibrary maps the values of an enumeration to sprites or other data. It is authored as a file:
//
//   {"entries": {"Mental": "tokens/mental", "Turns": "tokens/turns"}}
template <Platform::Enumeration Key, class Value>
class EnumLibrary {
 public:
  // Returns an empty value when there is no entry. For a colour, that is transparent.
  const Value& GetValue(Key key) const {
    static const Value none = Empty();
    const Value* found = entries.Find(key);
    return found ? *found : none;
  }

  void Fields(Platform::FieldVisitor& f) { f("entries", entries); }

 private:
  static Value Empty() {
    if constexpr (std::same_as<Value, Platform::Colour>)
      return {0, 0, 0, 0};
    else
      return {};
  }

  Platform::OrderedMap<Key, Value> entries;
};

template <Platform::Enumeration Key>
using EnumSpriteLibrary = EnumLibrary<Key, Platform::Asset<Platform::Sprite>>;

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
  const Platform::OrderedMap<std::string, T>& Entries() const { return entries; }

  void Fields(Platform::FieldVisitor& f) { f("entries", entries); }

 private:
  Platform::OrderedMap<std::string, T> entries;
};

using SpriteLibrary = AssetLibrary<Platform::Asset<Platform::Sprite>>;
using TemplateLibrary = AssetLibrary<Platform::Asset<Platform::Template>>;

}  // namespace Vexo::Pimlo
