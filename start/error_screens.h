#pragma once

#include "platform/base/log.h"
#include "platform/canvas/text.h"
#include "platform/scene/component.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// ShowErrorScreen shows the screen with which an error ends play.

// The parts of the error screen of debug builds.
class PopupErrorDebugSceneRoot final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ClickButton> continueButton, restartButton, deleteGameStateButton, exportButton;
  Handle<Text> condition, stackTrace, versionLabel;
};

// Covers everything with the error screen. A release build shows a friendly message and offers a restart and
// customer support; a debug build shows the whole error. If the start-up itself has failed, `hasServices` is
// false and the player can only quit.
void ShowErrorScreen(const LogLine& error, bool hasServices);

}  // namespace Vexo::Pimlo
