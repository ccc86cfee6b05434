#pragma once

#include <functional>
#include <memory>

#include "platform/scene/object.h"
#include "platform/world/camera.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Dedoduva {
struct Contexts;
}

// With these records the puzzle scene tells the tutorials how far an attempt has come.
namespace Vexo::Pimlo {

struct DedoduvaSession;

// An attempt is about to be built. A tutorial that starts now can give power-ups for free.
struct DedoduvaTutorialInitInData final : BaseTutorialInData {
  std::shared_ptr<DedoduvaSession> session;
};

// The boosters have played, and the player may move.
struct DedoduvaTutorialInData final : BaseTutorialInData {
  std::shared_ptr<DedoduvaSession> session;
  Handle<Camera> dedoduvaCamera;
  Dedoduva::Contexts* contexts = nullptr;    // The running tutorial is aborted before they are destroyed.
  std::function<float()> squareScreenWidth;  // in units of the canvas; it changes with the screen
  Handle<Object> powerUpBarMaskAnchor;
};

}  // namespace Vexo::Pimlo
