/*
 * Picks the pictures of a gameplay hint, puts them into three images and fades them in and out.
 * PrepareHint comes first, and there is something to show only if it returns true. Show notes when
 * the fade in ended, and Hide uses that time to keep the hint up long enough.
 */
#include "ui/transitions/gameplay_hint.h"

#include "platform/async/run.h"
#include "platform/base/random.h"
#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

void GameplayHintLibraryEntry::Fields(FieldVisitor& f) {
  f.Each(NAMED(piecesSprite, arrowSprite, blasterSprite));
}

void GameplayHintView::Fields(FieldVisitor& f) {
  f.Each(NAMED(piecesImage, arrowImage, blasterImage, group, gameplayHintLibrary));
}

GameplayHintController::GameplayHintController(GameplayHintView& view) : view(&view) {
  view.Owner().SetActive(false);
  SetEnabled(false);
}

void GameplayHintController::SetEnabled(bool enabled) {
  for (const Handle<Image>& image : {view->piecesImage, view->arrowImage, view->blasterImage})
    image->SetEnabled(enabled);
}

const GameplayHintLibraryEntry* GameplayHintController::Choose(std::string_view enforcedHint) const {
  if (!view->gameplayHintLibrary) return nullptr;
  const GameplayHintLibrary& library = *view->gameplayHintLibrary;
  // A named hint is looked up, and otherwise one entry is drawn at random. Without a library or
  // entries the result is null.
  if (!enforcedHint.empty()) return library.GetValue(std::string(enforcedHint));
  const int count = static_cast<int>(library.Entries().Count());
  return count == 0 ? nullptr : &(library.Entries().begin() + CosmeticRandom().Next(count))->second;
}

// Each image takes the size of its sprite, and the panel around the images fits itself to them.
static void SetHintImage(Image& image, const Asset<Sprite>& sprite) {
  image.SetSprite(sprite);
  image.SetOwnSize();
}

bool GameplayHintController::PrepareHint(std::string_view enforcedHint) {
  const GameplayHintLibraryEntry* hint = Choose(enforcedHint);
  if (!hint) return false;
  SetHintImage(*view->piecesImage, hint->piecesSprite);
  SetHintImage(*view->arrowImage, hint->arrowSprite);
  SetHintImage(*view->blasterImage, hint->blasterSprite);
  SetEnabled(true);
  return true;
}

Task<> GameplayHintController::Show() {
  view->Owner().SetActive(true);
  view->group->SetAlpha(0);
  co_await DOFade(view->group, true);
  // Taken after the fade, so the fade in does not count towards the minimum time.
  startTime = Run::Current().Time();
}

Task<> GameplayHintController::Hide() {
  // Visible at 10.0 and hidden at 11.2, the hint stays 10.0 + 2 - 11.2 = 0.8 seconds more. At 13.0
  // the rest is -1, and it fades at once.
  const double rest = startTime + minShowDuration - Run::Current().Time();
  if (rest > 0) co_await Seconds(static_cast<float>(rest));
  co_await DOFade(view->group, false);
  SetEnabled(false);
  view->Owner().SetActive(false);
}

}  // namespace Vexo::Pimlo
