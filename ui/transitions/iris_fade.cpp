/*
 * Closes an iris over the screen by moving one number of a material, and opens it again. Show
 * closes it and then brings up the hint, if PrepareHint found one, and Hide first removes the hint
 * and then opens the iris. Both share the hint's flag, the flip-book and the material.
 */
#include "ui/transitions/iris_fade.h"

#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

static const std::string revealKey = "_Reveal";
static constexpr float duration = 0.75f;

void IrisFadeView::Fields(FieldVisitor& f) {
  f.Each(NAMED(irisFade, loadingDisplay, loadAnimation, transitionInCurve, transitionOutCurve,
               gameplayHintView));
}

IrisFadeController::IrisFadeController(IrisFadeView& view)
    : view(&view),
      material(CopyOf(view.irisFade->GetMaterial())),
      gameplayHintController(*view.gameplayHintView) {
  // The view gets its own copy, so its reveal number does not change other images with the same
  // material.
  view.irisFade->SetMaterial(material);
  SetViewActive(false);
}

void IrisFadeController::PrepareHint(std::string_view enforcedHint) {
  shouldShowHint = gameplayHintController.PrepareHint(enforcedHint);
}

Task<> IrisFadeController::Show() {
  SetViewActive(true);
  material->numbers[revealKey] = 1;
  loadingSequence = DoFlipBook(view->loadingDisplay, view->loadAnimation);
  co_await RevealTo(0, view->transitionInCurve).InsertCall(0.25, [this] {
    view->loadingDisplay->SetEnabled(true);
  });
  if (shouldShowHint) co_await gameplayHintController.Show();
}

Task<> IrisFadeController::Hide() {
  if (shouldShowHint) co_await gameplayHintController.Hide();
  // A prepared hint serves one showing, so the next one needs a new PrepareHint.
  shouldShowHint = false;
  loadingSequence.Kill();
  co_await RevealTo(1, view->transitionOutCurve).InsertCall(0.05, [this] {
    view->loadingDisplay->SetEnabled(false);
  });
  SetViewActive(false);
}

Tween IrisFadeController::RevealTo(float reveal, const Curve& curve) const {
  return Sequence().Append(NumberTo(material, revealKey, reveal, duration).Ease(curve)).On(view.Get());
}

}  // namespace Vexo::Pimlo
