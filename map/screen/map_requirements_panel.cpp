/*
 * Runs one showing of the panel within a single call of Show, which opens it, waits for a tap and
 * closes it. The wait hangs on targetClicked: a tap on the hole completes it with true, and a tap
 * around it or a call of Hide with false. Meanwhile LateUpdate keeps the hole over the target.
 */
#include "map/screen/map_requirements_panel.h"

#include <fmt/format.h>

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/async/run.h"
#include "platform/canvas/controls.h"
#include "platform/canvas/shade.h"
#include "platform/canvas/text.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

void MapRequirementsPanel::Fields(FieldVisitor& f) {
  f.Each(NAMED(headerText, bodyText, maskImage, mask, screenLayover, body, outPosition, inPosition,
               maskFadeDuration, maskDarkness));
}

Task<bool> MapRequirementsPanel::Show(Handle<Object> newTarget, int collected, int required) {
  target = newTarget;
  // Each showing needs a fresh completion, since the old one still holds the result of the last
  // showing.
  targetClicked = Completion<bool>();
  headerText->SetText(fmt::format("<size=130%><sprite name=\"Keys\"></size>  {} / {}", collected, required));
  bodyText->SetText(localizationService->GetText(LocaKeys::PopupMapRequirements_Body));
  maskImage->SetAlpha(0);
  body->SetAnchoredPosition({0, outPosition});
  Owner().SetActive(true);
  // Hides the panel however the coroutine is left. The handle is tested because the component may
  // be gone by then.
  const OnLeave hidden([self = Handle<Component>(this)] {
    if (self) self->Owner().SetActive(false);
  });

  mask->clicked.Add(WhileEnabled(), [this] { targetClicked.TrySet(true); });
  screenLayover->clicked.Add(WhileEnabled(), [this] { Hide(); });
  const Tween opening = Sequence()
                            .Append(FadeTo(maskImage, maskDarkness, maskFadeDuration))
                            .Join(SlideYTo(body, inPosition, 0.5f).Ease(Ease::OutBack))
                            .On(WhileEnabled());
  const bool isTargetClicked = co_await targetClicked;

  // A tap can come before the opening ends, and both sequences move the same body and mask.
  opening.Kill();
  co_await Sequence()
      .Append(FadeTo(maskImage, 0, maskFadeDuration))
      .Join(SlideYTo(body, outPosition, 0.3f).Ease(Ease::InBack))
      .On(WhileEnabled());
  co_return isTargetClicked;
}

// The target moves for as long as the diorama turns.
void MapRequirementsPanel::LateUpdate() {
  // A null or inactive target leaves no hole to tap, so the panel can then only close with false.
  const bool isSeen = target && target->IsActive();
  mask->Owner().SetActive(isSeen);
  if (isSeen) mask->Owner().SetWorldPosition(target->WorldPosition());
}

}  // namespace Vexo::Pimlo
