#pragma once

#include "platform/async/completion.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {
class Button;
class Shade;
class Text;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class LocalizationService;

// MapRequirementsPanel tells the player that the next location needs more keys. It darkens the map, except
// for the place where a key can be won. The template is `map/requirements_panel`.
class MapRequirementsPanel final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override { i.Optional(localizationService); }

  // Ends when the panel has closed, with true if the player tapped the target. The target may be null.
  Platform::Task<bool> Show(Platform::Handle<Platform::Object> newTarget, int collected, int required);
  bool IsShown() const { return Owner().IsActiveSelf(); }
  void Hide() { targetClicked.TrySet(false); }

 private:
  void LateUpdate() override;

  LocalizationService* localizationService = nullptr;

  Platform::Handle<Platform::Text> headerText, bodyText;
  Platform::Handle<Platform::Shade> maskImage;
  Platform::Handle<Platform::Button> mask, screenLayover;  // the hole, and all around it
  Platform::Handle<Platform::Object> body;
  float outPosition = -550, inPosition = 125;  // the body's y
  float maskFadeDuration = 0.4f, maskDarkness = 0.975f;

  Platform::Handle<Platform::Object> target;
  Platform::Completion<bool> targetClicked;
};

}  // namespace Vexo::Pimlo
