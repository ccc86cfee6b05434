#pragma once

#include "platform/async/task.h"
#include "platform/canvas/forward.h"
#include "platform/motion/forward.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

// LoadingScreenController shows the loading screen, one of the two transition screens.

class AppInfo;

// A transition screen covers the whole screen for a while.
class ITransitionScreen {
 public:
  virtual ~ITransitionScreen() = default;
  virtual Task<> Show() = 0;
  virtual Task<> Hide() = 0;
};

class LoadingScreenView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> versionLabel, userIdLabel;
  Handle<Group> backgroundGroup, charactersGroup;
};

// The loading screen is the closed curtain with the two actors in front of it. It is shown at the start, and
// on the way to another map.
class LoadingScreenController final : public ITransitionScreen {
 public:
  static constexpr float animationDuration = 0.5f;

  explicit LoadingScreenController(LoadingScreenView& view) : view(&view) {}

  void SetViewActive(bool active) { view->Owner().SetActive(active); }
  void UpdateAppInfo(const AppInfo& appInfo);
  Task<> Show() override;
  Task<> Hide() override;

 private:
  Tween Fade(float alpha) const;

  Handle<LoadingScreenView> view;
};

}  // namespace Vexo::Pimlo
