#pragma once

#include "engine/entities/components.h"
#include "engine/frame/ports.h"
#include "platform/world/particles.h"
#include "puzzle/views/goal_effect.h"
#include "puzzle/views/libraries.h"

namespace Vexo::Pimlo {

// SqobParameterView shows the obstacle layers over one token. "Sqob" is short for square object, and
// "parameter" is the engine's word for a layer.

// Emits the splinters of all obstacle layers. A board has one effect for each kind of layer, which is moved
// to wherever something breaks.
class SqobParameterParticlesProvider final : public Component, public Dedoduva::IParticleSystemProvider {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(assets)); }
  void Init(Object* board) override;
  Object* GetObject() override { return &Owner(); }

  // Emits as many splinters as one hit knocks off.
  void Emit(int assetIndex, Vec3 position) const;

 private:
  Asset<SqobParamSpriteLib> assets;
  std::vector<Handle<ParticleEffect>> particles;  // by asset index
};

// The top layer shows how many more hits it takes.
class SqobParameterView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Resets the view for a new token, which has no layers yet.
  void Init();
  void InjectParticles(SqobParameterParticlesProvider* provider) { particles = provider; }
  void InjectSoundService(IDedoduvaSoundService* service) { soundService = service; }

  // Layers that were lost break, and fly to the goal if there is one.
  void UpdateLayers(const std::vector<Dedoduva::TokenParameterLayer>& layers, const DedoduvaEntity& token,
                    const DedoduvaEntity* goal);
  void UpdateDamageState(int newHp);
  // Sets the sorting orders of the layers, so that they are drawn above the token's own sprites.
  void UpdateOrder(int tokenOrder);

 private:
  // How many sorting orders the token's own sprites take. Obstacle layers are drawn above them.
  static constexpr int tokenLayerCount = 10;

  void Push(int assetIndex, int hitPointIndex);
  void Pop(const DedoduvaEntity& token, const DedoduvaEntity* goal);
  void Break() const;

  Asset<SqobParamSpriteLib> assets;
  std::vector<Handle<SpriteRenderer>> layerSprites;  // the bottom one first

  Handle<SqobParameterParticlesProvider> particles;
  IDedoduvaSoundService* soundService = nullptr;
  std::vector<int> shown;  // the asset indices of the layers that are shown
  int hp = 0;
};

}  // namespace Vexo::Pimlo
