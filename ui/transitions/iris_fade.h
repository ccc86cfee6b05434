#pragma once

#include <string_view>
#include <vector>

#include "platform/canvas/image.h"
#include "platform/motion/tween.h"
#include "ui/transitions/gameplay_hint.h"
#include "ui/transitions/loading_screen.h"

namespace Vexo::Pimlo {

// IrisFadeController is the transition into a level, and IrisFadeView holds its authored parts.

class IrisFadeView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Image> irisFade;  // drawn with a material that looks like an iris
  Handle<Image> loadingDisplay;
  std::vector<Asset<Sprite>> loadAnimation;     // its pictures, 12 per second
  Curve transitionInCurve, transitionOutCurve;  // both from 0 to 1
  Handle<GameplayHintView> gameplayHintView;
};

// The iris is a sheet of paper with a hole that closes around the middle of the screen, as at the end of an
// old film. It may show a gameplay hint while it is closed.
class IrisFadeController final : public ITransitionScreen {
 public:
  explicit IrisFadeController(IrisFadeView& view);

  void SetViewActive(bool active) { view->Owner().SetActive(active); }
  void PrepareHint(std::string_view enforcedHint);
  Task<> Show() override;
  Task<> Hide() override;

 private:
  // `reveal` says how far the hole is open, from 0 to 1.
  Tween RevealTo(float reveal, const Curve& curve) const;

  Handle<IrisFadeView> view;
  std::shared_ptr<Material> material;
  GameplayHintController gameplayHintController;
  Tween loadingSequence;
  bool shouldShowHint = false;  // is reset when the iris is hidden
};

}  // namespace Vexo::Pimlo
