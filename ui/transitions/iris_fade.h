#pragma once

#include <string_view>
#include <vector>

#include "platform/canvas/image.h"
#include "platform/motion/tween.h"
#include "ui/transitions/gameplay_hint.h"
#include "ui/transitions/loading_screen.h"

namespace Vexo::Pimlo {

// IrisFadeController is the transition into a level, and IrisFadeView holds its authored parts.

class IrisFadeView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Image> irisFade;  // drawn with a material that looks like an iris
  Platform::Handle<Platform::Image> loadingDisplay;
  std::vector<Platform::Asset<Platform::Sprite>> loadAnimation;  // its pictures, 12 per second
  Platform::Curve transitionInCurve, transitionOutCurve;         // both from 0 to 1
  Platform::Handle<GameplayHintView> gameplayHintView;
};

// The iris is a sheet of paper with a hole that closes around the middle of the screen, as at the end of an
// old film. It may show a gameplay hint while it is closed.
class IrisFadeController final : public ITransitionScreen {
 public:
  explicit IrisFadeController(IrisFadeView& view);

  void SetViewActive(bool active) { view->Owner().SetActive(active); }
  void PrepareHint(std::string_view enforcedHint);
  Platform::Task<> Show() override;
  Platform::Task<> Hide() override;

 private:
  // `reveal` says how far the hole is open, from 0 to 1.
  Platform::Tween RevealTo(float reveal, const Platform::Curve& curve) const;

  Platform::Handle<IrisFadeView> view;
  std::shared_ptr<Platform::Material> material;
  GameplayHintController gameplayHintController;
  Platform::Tween loadingSequence;
  bool shouldShowHint = false;  // is reset when the iris is hidden
};

}  // namespace Vexo::Pimlo
