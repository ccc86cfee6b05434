#pragma once

#include "platform/base/log.h"
#include "platform/canvas/text.h"
#include "platform/scene/component.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class PopupErrorDebugSceneRoot final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<ClickButton> continueButton, restartButton, deleteGameStateButton, exportButton;
  Platform::Handle<Platform::Text> condition, stackTrace, versionLabel;
};

// Covers everything with the error screen: in release builds with a few kind words, a restart and the way to
// those who help, in debug builds with the whole error. Without services, when the start-up itself has
// failed, the player can only quit.
void ShowErrorScreen(const Platform::LogLine& error, bool hasServices);

}  // namespace Vexo::Pimlo
