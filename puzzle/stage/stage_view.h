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
class StageView : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // The rim of the board takes this colour.
  Colour BackgroundTint() const;
  // Lets all its animators stand still, or go on.
  void SetHeld(bool isHeld);

  Handle<StageScaler> scaler;
  std::vector<Handle<Text>> textsToLocalize;  // Each holds a key, until it is localized.

 private:
  Handle<StageBackground> stageBackground;
};

// A stage with actors, which are known by the names of their objects.
class CutsceneStageView final : public StageView {
 public:
  void Fields(FieldVisitor& f) override;

  // These end when the last actor has finished, and at once if none takes part.
  Task<> PlayIntro();
  Task<> PlayOutro(bool isWon);

  // Null when there is no actor of that name.
  StageActorView* FindActor(std::string_view name) const;

 private:
  void Created() override;

  Handle<Object> actors;
  std::vector<Handle<StageActorView>> stageActors;
};

// Fits the stage into its band of the screen. A stage is authored for the top quarter of what the camera
// sees.
class StageScaler final : public Scaler {
 public:
  static constexpr float stageHeightPercentage = 0.25f;

  void Fields(FieldVisitor& f) override;
  // The getter returns the band, in fractions of the screen's size.
  void SetViewPortRect(std::function<Rect()> getter);
  bool Scale() override;

 private:
  // It is made as wide as the screen, so that curtains can hang on its edges. It may be absent.
  Handle<Object> frame;
  // The frame gets no wider than this, in its own units. A wider backdrop would be cut off at the top.
  float widest = 1440;
  std::function<Rect()> viewPortRectGetter;
};

struct BackgroundSettings {
  Colour colour;
  void Fields(FieldVisitor& f) { f.Each(NAMED(colour)); }
};

class StageBackground final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(backgroundSettings)); }

  Asset<BackgroundSettings> backgroundSettings;
};

}  // namespace Vexo::Pimlo
