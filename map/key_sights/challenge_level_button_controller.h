#pragma once

#include <vector>

#include "platform/async/lifetime.h"
#include "platform/canvas/image.h"
#include "platform/motion/tween.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class ChallengeLevel;
class ChallengeLevelButtonView;
class LocalizationService;
struct DedoduvaSession;

// ChallengeLevelButtonController drives the rosette that opens the play popup of a challenge. Its ribbon
// shows the medals that are won.
class ChallengeLevelButtonController {
 public:
  void Inject(Injector& i);

  // A mastered challenge has no button. A medal that the session has won is held back for its animation.
  void UpdateButton(ChallengeLevelButtonView& buttonView, ChallengeLevel& level,
                    const DedoduvaSession* session);

  Tween PlayMedalsAnimation();
  Tween PlayShowAnimation() const;
  Tween PlayHideAnimation() const;

 private:
  void DisplayMedals(int medals) const;

  Container* container = nullptr;
  ISoundService* soundService = nullptr;
  LocalizationService* localizationService = nullptr;

  Handle<ChallengeLevelButtonView> view;
  ChallengeLevel* challengeLevel = nullptr;
  Lifetime lifetime;
};

class ChallengeLevelButtonView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ClickButton> button;
  Handle<Image> challengeRibbon;
  std::vector<Asset<Sprite>> challengeRibbonSprites;  // for one medal, for two, and so on
  float unlockAnimationStartDelay = 0.2f, unlockAnimationEndDelay = 0.35f;
  float fadeDuration = 0.05f, scaleUpDuration = 0.15f, medalPunchScale = 0.6f;
};

}  // namespace Vexo::Pimlo
