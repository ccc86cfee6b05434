#include "puzzle/views/libraries.h"

namespace Vexo::Pimlo {

void GoalTypeLibEntry::Fields(FieldVisitor& f) { f.Each(NAMED(sprite, completedColor)); }

void SqobParamSpriteLibEntry::Fields(FieldVisitor& f) {
  f.Each(NAMED(sprites, particles, overrideParticleMaterial, minParticles, maxParticles, soundKey));
}

const Asset<Sprite>& SqobParamSpriteLib::GetSprite(int assetIndex, int hitPointIndex) const {
  return entries.at(assetIndex).sprites.at(hitPointIndex);
}

}  // namespace Vexo::Pimlo
