#pragma once

#include "engine/frame/view/view.h"
#include "platform/base/event.h"
#include "platform/world/renderer.h"
#include "puzzle/views/libraries.h"

namespace Vexo::Dedoduva {
struct SquareObjectDefinition;
}

namespace Vexo::Pimlo {

// SquareView shows one square of the board, below the token on it, and the awning of its spawner.

// The sign on a spawner's awning that shows which special tokens it sometimes drops. The sign turns with the
// awning, but its pictures stay upright.
class SpecialSpawnerView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // The frame is drawn above the sorting order `layer`, and its pictures above the frame.
  void Init(int layer, const Dedoduva::SpecialWeightPoolEntry& entry);
  void Clear();
  void SetAwningAngle(float degrees) { pictures->SetLocalAngles({0, 0, -degrees}); }

 private:
  using Sprite = Asset<Vexo::Sprite>;
  // Returns no sprite when the definition is null or its weight is almost 0.
  Sprite IconOf(const Dedoduva::SquareObjectDefinition* definition, float weight, int argument) const;
  Sprite SpriteOf(const Dedoduva::SquareObjectDefinition& definition, int argument) const;

  Handle<SpriteRenderer> frame, first, second;
  Handle<Object> pictures;  // holds `first` and `second`
  Asset<BlasterTypeLib> blasters;
  Asset<GoalTypeLib> miscs;
  Asset<SqobParamSpriteLib> params;
  Asset<FaceColorLib> faces;
  Asset<JewelFaceLib> jewels;
  Asset<DonutFaceLib> donuts;
};

class SquareView final : public Dedoduva::View,
                         public Dedoduva::ISquareView,
                         public Dedoduva::ISelectableView,
                         public Dedoduva::IColorBlasterHighlightableView {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
            IDedoduvaSoundService* newSoundService) override;

  void Select() override;
  void Deselect() override;
  void Highlight() override;
  void Dehighlight() override;
  void UpdateBackgrounds() override { backgroundNeedsChange.Raise(); }
  void EnableBackground(Colour tint) override;
  Vec3 GetWorldPosition() override { return Owner().WorldPosition(); }
  void ActivateSpecialSpawner(const Dedoduva::SpecialWeightPoolEntry& entry) override;
  void CloseSpawner() override;
  void BlasterImpact() override;
  // These switch the mask of a template that has one.
  void Mask();
  void UnMask();

  // Returns null once the attempt is over.
  const DedoduvaEntity* Entity() const { return entity.Get(); }

  Event<> backgroundNeedsChange;  // the background tiles around it listen

 private:
  void RefreshOverlay();
  void ShowSpawner();

  Handle<SpriteRenderer> backgroundSpriteRenderer;
  Asset<Sprite> oddSprite;         // of every second square
  Handle<SpriteRenderer> overlay;  // shown when selected, or aimed at by a colour blaster
  Colour normalColor, highlightColor{1, 0, 1, 1};
  Handle<SpriteRenderer> blasterMark, maskRenderer;
  Handle<Object> spawner;  // hangs over the side from which new tokens come
  Handle<Object> rail;     // on that side; the awning and its sign hang from it
  Handle<SpecialSpawnerView> specialSpawner;

  bool selected = false, highlighted = false;
  Tween impactSequence;
};

}  // namespace Vexo::Pimlo
