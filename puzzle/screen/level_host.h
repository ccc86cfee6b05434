#pragma once

#include "engine/entities/game_terms.h"
#include "platform/async/task.h"

namespace Vexo::Pimlo {

// What the in-level screen and the popups ask of the scene that plays the level. The screen itself knows
// neither the engine nor the popups that interrupt a level.
class ILevelHost {
 public:
  virtual ~ILevelHost() = default;

  // False while a popup interrupts the level, and once it is won or lost.
  virtual bool CanPause() const = 0;
  // These two pause the level and open a popup. They do nothing unless it can be paused.
  virtual void ShowQuitPopup() = 0;
  virtual Task<> OfferPowerUp(Dedoduva::PowerUpType type) = 0;

  // Opens the support pages, with the attempt's recording attached.
  virtual void ShowHelp() = 0;
  // Writes the recording to its file, and offers that to another program.
  virtual void ExportSessionRecordings() = 0;

  virtual bool HasBlastersOnBoard() const = 0;
  // The turns that the player has not yet spent.
  virtual int TurnsLeft() const = 0;
};

}  // namespace Vexo::Pimlo
