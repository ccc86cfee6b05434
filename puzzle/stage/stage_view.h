#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/content/asset.h"
#include "ui/widgets/fitting.h"

namespace Vexo::Pimlo {

class StageActorView;
class StageBackground;
class StageScaler;

// The root of a stage: the scenery and the puppets above the board.
class StageView : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // The rim of the board takes this colour.
  Platform::Colour BackgroundTint() const;
  // Lets all its animators stand still, or go on.
  void SetHeld(bool isHeld);

  Platform::Handle<StageScaler> scaler;
  std::vector<Platform::Handle<Platform::Text>> textsToLocalize;  // Each holds a key, until it is localized.

 private:
  Platform::Handle<StageBackground> stageBackground;
};

// A stage with actors, which are known by the names of their objects.
class CutsceneStageView final : public StageView {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // These end when the last actor has finished, and at once if none takes part.
  Platform::Task<> PlayIntro();
  Platform::Task<> PlayOutro(bool isWon);

  // Null when there is no actor of that name.
  StageActorView* FindActor(std::string_view name) const;

 private:
  void Created() override;

  Platform::Handle<Platform::Object> actors;
  std::vector<Platform::Handle<StageActorView>> stageActors;
};

// Fits the stage into its band of the screen. A stage is authored for the top quarter of what the camera
// sees.
class StageScaler final : public Scaler {
 public:
  static constexpr float stageHeightPercentage = 0.25f;

  void Fields(Platform::FieldVisitor& f) override;
  // The getter returns the band, in fractions of the screen's size.
  void SetViewPortRect(std::function<Platform::Rect()> getter);
  bool Scale() override;

 private:
  // It is made as wide as the screen, so that curtains can hang on its edges. It may be absent.
  Platform::Handle<Platform::Object> frame;
  // The frame gets no wider than this, in its own units. A wider backdrop would be cut off at the top.
  float widest = 1440;
  std::function<Platform::Rect()> viewPortRectGetter;
};

struct BackgroundSettings {
  Platform::Colour colour;
  void Fields(Platform::FieldVisitor& f) { f("colour", colour); }
};

class StageBackground final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("backgroundSettings", backgroundSettings); }

  Platform::Asset<BackgroundSettings> backgroundSettings;
};

}  // namespace Vexo::Pimlo
