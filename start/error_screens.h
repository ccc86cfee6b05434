#pragma once

#include "platform/base/log.h"
#include "platform/canvas/text.h"
#include "platform/scene/component.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// ShowErrorScreen shows the screen with which an error ends play.

// The parts of the error screen of debug builds.
class PopupErrorDebugSceneRoot final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<ClickButton> continueButton, restartButton, deleteGameStateButton, exportButton;
  Platform::Handle<Platform::Text> condition, stackTrace, versionLabel;
};

// Covers everything with the error screen. A release build shows a friendly message and offers a restart and
// customer support; a debug build shows the whole error. If the start-up itself has failed, `hasServices` is
// false and the player can only quit.
void ShowErrorScreen(const Platform::LogLine& error, bool hasServices);

}  // namespace Vexo::Pimlo
