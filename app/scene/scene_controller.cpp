#include "app/scene/scene_controller.h"

#include "platform/canvas/canvas.h"

namespace Vexo::Pimlo {

void UIScreenSceneRoot::Fields(FieldVisitor& f) { f.Each(NAMED(canvas)); }

std::string TypeNameSceneAddressMapping::GetSceneAddressForSceneControllerType(
    const SceneControllerType& type) const {
  constexpr std::size_t endingLength = std::string_view("SceneController").size();
  const std::string& name = type.Name();
  if (name.size() < endingLength) throw OutOfRange("name of the scene controller type " + name);
  return name.substr(0, name.size() - endingLength);
}

}  // namespace Vexo::Pimlo
