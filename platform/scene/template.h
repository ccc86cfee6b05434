#pragma once

#include <memory>
#include <string>

#include "platform/content/asset.h"
#include "platform/scene/object.h"

namespace Vexo {

// A Template is an authored tree of objects, from which scenes and copies are made. Its document is JSON:
//
//   {"name": "Tile", "position": [0, 40], "components": [{"is": "ShopTile", "Icon": "icon"}],
//    "children": [{"id": "icon", "name": "Icon", "components": [{"is": "Image", "Sprite": "shop/coin"}]},
//                 {"use": "Buttons/Buy", "name": "Buy"}]}
//
// Other keys of an object are "active", "angles", "scale" and "rectangle". A field that refers to an object
// or component holds an "id" of the same document. "use" takes over the tree of another template: what stands
// beside it overrides its root, component by component, and adds to it. A child that has a "change", such as
// "Label" or "Panel/Title", is not added: it overrides the object at that path in the same way. A scene with
// several roots is a list.
class Template {
 public:
  // Throws an error that names the document by `place`, the place in it and the reason.
  Template(const Json& document, std::string place, Content& content);
  Template(Template&&) noexcept;
  ~Template();

  // Returns the only root. Throws when the document has a list of roots.
  const Object& Root() const;
  // Returns the hidden parent of all roots.
  const Object& Top() const { return *top; }

 private:
  std::string place;
  std::unique_ptr<Object> top;  // no hooks are called on the objects below it
};

std::shared_ptr<const Template> ReadAsset(const AssetFile& file, const Template*);

}  // namespace Vexo
