#include "platform/world/world_components.h"

#include "platform/world/camera.h"
#include "platform/world/particles.h"
#include "platform/world/world_canvas.h"

namespace Vexo {

void RegisterWorldComponents() {
  RegisterComponent<Camera>();
  RegisterComponent<PickArea>();
  RegisterComponent<SpriteRenderer>();
  RegisterComponent<TextRenderer>();
  RegisterComponent<ParticleEffect>();
  RegisterComponent<WorldCanvas>();
}

}  // namespace Vexo
