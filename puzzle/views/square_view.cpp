#include "puzzle/views/square_view.h"

#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/square_objects.h"
#include "engine/frame/square_helpers.h"
#include "platform/base/error.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

using Dedoduva::SquareObjectKind;

void SpecialSpawnerView::Fields(FieldVisitor& f) {
  f.Each(NAMED(frame, pictures, first, second, blasters, miscs, params, faces, jewels, donuts));
}

void SpecialSpawnerView::Init(int layer, const Dedoduva::SpecialWeightPoolEntry& entry) {
  Owner().SetActive(true);
  first->SetSprite(IconOf(entry.first, 1 - entry.balance, entry.firstArg));
  second->SetSprite(IconOf(entry.second, entry.balance, entry.secondArg));
  int order = layer;
  for (const Handle<SpriteRenderer>& part : {frame, first, second}) part->SetOrder(++order);
  if (!first->GetSprite() || !second->GetSprite()) return;
  first->Owner().SetLocalPosition(first->Owner().LocalPosition() + Vec3(-0.12f, 0));
  first->Owner().SetLocalAngles({0, 0, 15});
  second->Owner().SetLocalPosition(second->Owner().LocalPosition() + Vec3(0.12f, 0));
  second->Owner().SetLocalAngles({0, 0, -15});
}

void SpecialSpawnerView::Clear() {
  Owner().SetActive(false);
  for (const Handle<SpriteRenderer>& icon : {first, second}) {
    icon->SetSprite({});
    icon->Owner().SetLocalPosition({});
    icon->Owner().SetLocalAngles({});
  }
}

SpecialSpawnerView::Sprite SpecialSpawnerView::IconOf(const Dedoduva::SquareObjectDefinition* definition,
                                                      float weight, int argument) const {
  return definition && weight > 1e-5f ? SpriteOf(*definition, argument) : Sprite();
}

SpecialSpawnerView::Sprite SpecialSpawnerView::SpriteOf(const Dedoduva::SquareObjectDefinition& definition,
                                                        int argument) const {
  switch (definition.kind) {
    case SquareObjectKind::Blaster:
      return blasters->GetValue(static_cast<BlasterType>(argument));
    case SquareObjectKind::RandomBlaster:
      return miscs->GetValue(GoalType::AnyBlaster).sprite;
    case SquareObjectKind::BoardStack:
      return params->GetSprite(Dedoduva::FindTokenParameterDefinition('P')->assetIndex, 0);
    case SquareObjectKind::Piece:
      return faces->GetValue(static_cast<FaceColor>(argument));
    case SquareObjectKind::Jewel:
      return jewels->GetValue(static_cast<JewelFace>(argument));
    case SquareObjectKind::Donut:
      return donuts->GetValue(static_cast<DonutFace>(argument));
    default:
      throw NotFound(std::string("Undefined special token asset for: ") + definition.name);
  }
}

void SquareView::Fields(FieldVisitor& f) {
  f.Each(NAMED(backgroundSpriteRenderer, oddSprite, overlay, normalColor, highlightColor, blasterMark,
               maskRenderer, spawner, rail, specialSpawner));
}

void SquareView::Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
                      IDedoduvaSoundService* newSoundService) {
  View::Init(newEntity, board, newSoundService);
  specialSpawner->Clear();
  const Cell cell = entity.Get()->Position().VectorInt();
  Owner().SetName("Square " + std::to_string(cell.x) + ", " + std::to_string(cell.y));
  Owner().SetLocalPosition(entity.Get()->Position().Vector());
  if ((cell.x + cell.y) % 2 != 0) backgroundSpriteRenderer->SetSprite(oddSprite);
  ShowSpawner();
  selected = highlighted = false;
  RefreshOverlay();
}

void SquareView::Select() {
  selected = true;
  RefreshOverlay();
}

void SquareView::Deselect() {
  selected = false;
  RefreshOverlay();
}

void SquareView::Highlight() {
  highlighted = true;
  RefreshOverlay();
}

void SquareView::Dehighlight() {
  highlighted = false;
  RefreshOverlay();
}

void SquareView::EnableBackground(Colour tint) {
  backgroundSpriteRenderer->SetEnabled(true);
  backgroundSpriteRenderer->SetColour(tint);
}

void SquareView::ActivateSpecialSpawner(const Dedoduva::SpecialWeightPoolEntry& entry) {
  specialSpawner->Init(Dedoduva::GetSortingOrder(entity.Get()), entry);
}

// The awning is rolled up, with its sign, once the last token has passed under it.
void SquareView::CloseSpawner() {
  Keep(Sequence()
           .AppendPause(0.25f)
           .Append(ScaleTo(rail, Vec3(1, 0, 1), 0.3f).Ease(Ease::InBack))
           .AppendCall([this] { spawner->SetActive(false); })
           .On(this));
}

// An impact that comes while the last one is still seen goes on from the present colour.
void SquareView::BlasterImpact() {
  impactSequence.Kill();
  blasterMark->SetEnabled(true);
  impactSequence = Sequence()
                       .Append(ColourTo(blasterMark, {1, 1, 1, 0.65f}, 0.3f).Ease(Ease::OutSine))
                       .Append(ColourTo(blasterMark, clear, 0.2f).Ease(Ease::OutSine))
                       .AppendCall([this] { blasterMark->SetEnabled(false); })
                       .On(this);
  Keep(impactSequence);
}

void SquareView::Mask() {
  if (maskRenderer) maskRenderer->Owner().SetActive(true);
}

void SquareView::UnMask() {
  if (maskRenderer) maskRenderer->Owner().SetActive(false);
}

void SquareView::RefreshOverlay() {
  overlay->SetEnabled(selected || highlighted);
  overlay->SetColour(highlighted ? highlightColor : normalColor);
}

void SquareView::ShowSpawner() {
  spawner->SetActive(false);
  if (!entity.Get()->HasInlet()) return;
  for (const DedoduvaEntity* from : entity.Get()->Inlet().mainSquares) {
    if (!from->HasSpawner()) continue;
    const Vec2 side = from->Position().Vector() - entity.Get()->Position().Vector();
    const float angle = AngleOf(side) - 90;
    spawner->SetLocalAngles({0, 0, angle});
    specialSpawner->SetAwningAngle(angle);
    rail->SetLocalScale({1, 1, 1});
    spawner->SetActive(true);
  }
}

}  // namespace Vexo::Pimlo
