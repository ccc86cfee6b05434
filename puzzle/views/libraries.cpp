#include "puzzle/views/libraries.h"

namespace Vexo::Pimlo {

void GoalTypeLibEntry::Fields(FieldVisitor& f) {
  f("sprite", sprite);
  f("completedColor", completedColor);
}

void SqobParamSpriteLibEntry::Fields(FieldVisitor& f) {
  f("sprites", sprites);
  f("particles", particles);
  f("overrideParticleMaterial", overrideParticleMaterial);
  f("minParticles", minParticles);
  f("maxParticles", maxParticles);
  f("soundKey", soundKey);
}

const Asset<Sprite>& SqobParamSpriteLib::GetSprite(int assetIndex, int hitPointIndex) const {
  return entries.at(assetIndex).sprites.at(hitPointIndex);
}

}  // namespace Vexo::Pimlo
