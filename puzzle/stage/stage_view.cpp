#include "puzzle/stage/stage_view.h"

#include <algorithm>

#include "platform/motion/animator.h"
#include "puzzle/stage/stage_actor.h"

namespace Vexo::Pimlo {

void StageView::Fields(FieldVisitor& f) { f.Each(NAMED(scaler, stageBackground, textsToLocalize)); }

Colour StageView::BackgroundTint() const {
  const bool hasOne = stageBackground && stageBackground->backgroundSettings;
  return hasOne ? stageBackground->backgroundSettings->colour : Colour();
}

void StageView::SetHeld(bool isHeld) {
  for (Animator* animator : Owner().AllBelow<Animator>()) animator->SetSpeed(isHeld ? 0 : 1);
}

void CutsceneStageView::Fields(FieldVisitor& f) {
  StageView::Fields(f);
  f.Each(NAMED(actors));
}

void CutsceneStageView::Created() {
  if (!actors) return;
  for (StageActorView* actor : actors->AllBelow<StageActorView>()) {
    const std::string& name = actor->Owner().Name();
    if (FindActor(name)) throw Error(Owner().Path() + " has two actors by the name \"" + name + "\"");
    stageActors.emplace_back(actor);
  }
}

StageActorView* CutsceneStageView::FindActor(std::string_view name) const {
  for (const Handle<StageActorView>& actor : stageActors)
    if (actor->Owner().Name() == name) return actor.Get();
  return nullptr;
}

Task<> CutsceneStageView::PlayIntro() {
  std::vector<Task<>> parts;
  for (const Handle<StageActorView>& actor : stageActors) parts.push_back(actor->PlayIntro());
  for (const Task<>& part : parts) co_await part;
}

Task<> CutsceneStageView::PlayOutro(bool isWon) {
  std::vector<Task<>> parts;
  for (const Handle<StageActorView>& actor : stageActors) parts.push_back(actor->PlayOutro(isWon));
  for (const Task<>& part : parts) co_await part;
}

void StageScaler::Fields(FieldVisitor& f) {
  Scaler::Fields(f);
  f.Each(NAMED(frame, widest));
}

void StageScaler::SetViewPortRect(std::function<Rect()> getter) {
  viewPortRectGetter = std::move(getter);
  SetDirty();
}

bool StageScaler::Scale() {
  if (!viewPortRectGetter) return false;
  const Rect band = viewPortRectGetter();
  const float scale = band.height / stageHeightPercentage;
  const float size = camera->Size();
  const float y = (1 - scale) * size + 2 * size * (band.Top() - 1) + camera->Owner().WorldPosition().y;
  Owner().SetLocalScale(scale);
  Owner().SetWorldPosition({0, y, 0});
  if (!frame) return true;
  const float screenWidth = 2 * size * camera->Aspect() / frame->World().x.Length();
  frame->SetSize({std::min(screenWidth, widest), frame->Size().y});
  return true;
}

}  // namespace Vexo::Pimlo
