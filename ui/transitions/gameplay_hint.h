#pragma once

#include <string_view>

#include "platform/canvas/image.h"
#include "ui/helpers/asset_library.h"

namespace Vexo::Pimlo {

// What to line up, and what comes of it.
struct GameplayHintLibraryEntry {
  Platform::Asset<Platform::Sprite> piecesSprite, arrowSprite, blasterSprite;

  void Fields(Platform::FieldVisitor& f);
};
using GameplayHintLibrary = AssetLibrary<GameplayHintLibraryEntry>;

class GameplayHintView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Image> piecesImage, arrowImage, blasterImage;
  Platform::Handle<Platform::Group> group;
  Platform::Asset<GameplayHintLibrary> gameplayHintLibrary;
};

// Shows a small picture on the way into a level, long enough to be understood.
class GameplayHintController {
 public:
  static constexpr float minShowDuration = 2;

  explicit GameplayHintController(GameplayHintView& view);

  // Any of them, unless one is asked for by its key. False when there is none to show.
  bool PrepareHint(std::string_view enforcedHint);
  void SetEnabled(bool enabled);
  // Ends when it is to be seen.
  Platform::Task<> Show();
  // Ends when it is gone, which may take a while.
  Platform::Task<> Hide();

 private:
  const GameplayHintLibraryEntry* Choose(std::string_view enforcedHint) const;

  Platform::Handle<GameplayHintView> view;
  double startTime = 0;  // of the run, when it had become visible
};

}  // namespace Vexo::Pimlo
