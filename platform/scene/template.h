#pragma once

#include <memory>
#include <string>
#include <typeinfo>

#include "platform/record/json.h"
#include "platform/scene/object.h"

namespace Vexo::Platform {

// Where documents get the assets that they name; the content stands behind it, found through the container.
class AssetSource {
 public:
  virtual ~AssetSource() = default;
  // A value of that very type, alive as long as the pointer. None when there is no such asset.
  virtual std::shared_ptr<const void> Find(std::string_view address, const std::type_info& type) = 0;
};

// A tree of objects as it was authored, for scenes and for what is copied many times. The document is JSON:
//
//   {"name": "Tile", "position": [0, 40], "components": [{"is": "ShopTile", "Icon": "icon"}],
//    "children": [{"id": "icon", "name": "Icon", "components": [{"is": "Image", "Sprite": "shop/coin"}]},
//                 {"use": "Buttons/Buy", "name": "Buy"}]}
//
// Other keys of an object are "active", "angles", "scale" and "rectangle". A field that refers to an object
// or component holds an "id" of the same document. "use" takes over the tree of another template: what stands
// beside it overrides its root, component by component, and adds to it. A scene with several roots is a list.
class Template {
 public:
  // Checked when it is first used. `address` names it in messages.
  Template(Json document, std::string address);
  ~Template();

  const std::string& Address() const { return address; }
  // Throws an error that names the document, the place in it and the reason.
  const Object& Root(AssetSource& assets) const;
  // A fresh tree under a nameless top, in which nothing lives yet.
  std::unique_ptr<Object> Build(AssetSource& assets) const;

 private:
  Json document;
  std::string address;
  mutable std::unique_ptr<Object> built;  // to copy from
  mutable bool building = false;
};

}  // namespace Vexo::Platform
