#pragma once

#include "platform/async/task.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {
class Group;
class Text;
class Tween;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// LoadingScreenController shows the loading screen, one of the two transition screens.

class AppInfo;

// A transition screen covers the whole screen for a while.
class ITransitionScreen {
 public:
  virtual ~ITransitionScreen() = default;
  virtual Platform::Task<> Show() = 0;
  virtual Platform::Task<> Hide() = 0;
};

class LoadingScreenView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Text> versionLabel, userIdLabel;
  Platform::Handle<Platform::Group> backgroundGroup, charactersGroup;
};

// The loading screen is the closed curtain with the two actors in front of it. It is shown at the start, and
// on the way to another map.
class LoadingScreenController final : public ITransitionScreen {
 public:
  static constexpr float animationDuration = 0.5f;

  explicit LoadingScreenController(LoadingScreenView& view) : view(&view) {}

  void SetViewActive(bool active) { view->Owner().SetActive(active); }
  void UpdateAppInfo(const AppInfo& appInfo);
  Platform::Task<> Show() override;
  Platform::Task<> Hide() override;

 private:
  Platform::Tween Fade(float alpha) const;

  Platform::Handle<LoadingScreenView> view;
};

}  // namespace Vexo::Pimlo
