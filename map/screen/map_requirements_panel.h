#pragma once

#include "platform/async/completion.h"
#include "platform/canvas/forward.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

class LocalizationService;

// MapRequirementsPanel tells the player that the next location needs more keys. It darkens the map, except
// for the place where a key can be won. The template is `map/requirements_panel`.
class MapRequirementsPanel final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override { i.Optional(localizationService); }

  // Ends when the panel has closed, with true if the player tapped the target. The target may be null.
  Task<bool> Show(Handle<Object> newTarget, int collected, int required);
  bool IsShown() const { return Owner().IsActiveSelf(); }
  void Hide() { targetClicked.TrySet(false); }

 private:
  void LateUpdate() override;

  LocalizationService* localizationService = nullptr;

  Handle<Text> headerText, bodyText;
  Handle<Shade> maskImage;
  Handle<Button> mask, screenLayover;  // the hole, and all around it
  Handle<Object> body;
  float outPosition = -550, inPosition = 125;  // the body's y
  float maskFadeDuration = 0.4f, maskDarkness = 0.975f;

  Handle<Object> target;
  Completion<bool> targetClicked;
};

}  // namespace Vexo::Pimlo
