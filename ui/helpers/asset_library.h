#pragma once

#include "platform/content/asset.h"
#include "platform/draw/sprite.h"

namespace Vexo::Platform {
class Template;
}

namespace Vexo::Pimlo {

// What belongs to each value of an enumeration, authored as a file of its own:
//
//   {"entries": {"Mental": "tokens/mental", "Turns": "tokens/turns"}}
template <Platform::Enumeration Key, class Value>
class EnumLibrary {
 public:
  // An empty value where the library has no entry: a colour is clear then.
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

// What belongs to each of a number of names, authored as a file of its own:
//
//   {"entries": {"Glove": "icons/glove", "Hammer": "icons/hammer"}}
template <class T>
class AssetLibrary {
 public:
  bool ContainsKey(const std::string& key) const { return entries.Has(key); }
  // None when there is no such entry.
  const T* GetValue(const std::string& key) const { return entries.Find(key); }
  // In the order of the file.
  const Platform::OrderedMap<std::string, T>& Entries() const { return entries; }

  void Fields(Platform::FieldVisitor& f) { f("entries", entries); }

 private:
  Platform::OrderedMap<std::string, T> entries;
};

using SpriteLibrary = AssetLibrary<Platform::Asset<Platform::Sprite>>;
using TemplateLibrary = AssetLibrary<Platform::Asset<Platform::Template>>;

}  // namespace Vexo::Pimlo
