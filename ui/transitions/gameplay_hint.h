#pragma once

#include <string_view>

#include "platform/canvas/image.h"
#include "ui/helpers/asset_library.h"

namespace Vexo::Pimlo {

// GameplayHintController shows a small picture about a blaster while a level loads.

// The pictures of one hint: the pieces to line up, an arrow, and the blaster that they make.
struct GameplayHintLibraryEntry {
  Asset<Sprite> piecesSprite, arrowSprite, blasterSprite;

  void Fields(FieldVisitor& f);
};
using GameplayHintLibrary = AssetLibrary<GameplayHintLibraryEntry>;

class GameplayHintView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Image> piecesImage, arrowImage, blasterImage;
  Handle<Group> group;
  Asset<GameplayHintLibrary> gameplayHintLibrary;
};

// The hint stays for at least `minShowDuration` seconds, so that the player can understand it.
class GameplayHintController {
 public:
  static constexpr float minShowDuration = 2;

  explicit GameplayHintController(GameplayHintView& view);

  // Chooses the hint with this key, or any hint if none is asked for. Returns false when there is none to
  // show.
  bool PrepareHint(std::string_view enforcedHint);
  void SetEnabled(bool enabled);
  // Ends when the hint is visible.
  Task<> Show();
  // Waits until the hint has been shown long enough, and ends when it has faded out.
  Task<> Hide();

 private:
  const GameplayHintLibraryEntry* Choose(std::string_view enforcedHint) const;

  Handle<GameplayHintView> view;
  double startTime = 0;  // the run's time when the hint became visible
};

}  // namespace Vexo::Pimlo
