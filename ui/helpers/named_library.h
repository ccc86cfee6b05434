#pragma once

#include <string>

#include "platform/draw/sprite.h"
#include "platform/record/fields.h"

namespace Vexo::Platform {
class Template;
}

namespace Vexo::Pimlo {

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
