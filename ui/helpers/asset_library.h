#pragma once

#include "platform/content/asset.h"
#include "platform/draw/sprite.h"

namespace Vexo::Pimlo {

// What belongs to each value of an enumeration, authored as a file of its own:
//
//   {"entries": {"Mental": "tokens/mental", "Turns": "tokens/turns"}}
template <Platform::Enumeration Key, class Value>
class EnumLibrary {
 public:
  // An empty value where the library has no entry.
  const Value& GetValue(Key key) const {
    static const Value none{};
    const Value* found = entries.Find(key);
    return found ? *found : none;
  }

  void Fields(Platform::FieldVisitor& f) { f("entries", entries); }

 private:
  Platform::OrderedMap<Key, Value> entries;
};

template <Platform::Enumeration Key>
using EnumSpriteLibrary = EnumLibrary<Key, Platform::Asset<Platform::Sprite>>;

}  // namespace Vexo::Pimlo
