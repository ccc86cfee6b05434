#pragma once

#include <optional>

#include "platform/canvas/graphic.h"
#include "platform/motion/clip.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

class ISoundService;

// The placement booster's rocket and bomb show themselves over the board, and then fly to their squares.
class BoosterPlacementAnimation final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override;

  // The positions are pixels of the screen. A blaster without a position isn't shown.
  Tween PlayAnimation(std::optional<Vec2> linePosition, std::optional<Vec2> bombPosition);

 private:
  struct Blaster {
    Handle<Group> icon;
    Handle<Object> buffEffect;  // plays when it becomes active

    void Fields(FieldVisitor& f);
  };

  void AddFlight(Tween sequence, const Blaster& blaster, std::optional<Vec2> position) const;

  Blaster lineBlaster, bombBlaster;
  // It sets the place and the scale of both icons, and must end before they are due on their squares.
  Asset<Clip> introClip;
  ISoundService* soundService = nullptr;
};

}  // namespace Vexo::Pimlo
