#pragma once

#include <vector>

#include "platform/draw/material.h"
#include "platform/scene/template.h"
#include "puzzle/views/names.h"
#include "ui/helpers/libraries.h"

// These libraries map the engine's kinds of tokens, goals and obstacles to their art.
namespace Vexo::Pimlo {

// Says which of the four quarters around a point of the board are covered. The joining tiles have the same
// names.
ENUMERATION(Coverage, Plain, None = 0, BottomLeft = 1, BottomRight = 2, Bottom = 3, UpperLeft = 4, Left = 5,
            Diagonal1 = 6, BottomLeftFull = 7, UpperRight = 8, Diagonal2 = 9, Right = 10,
            BottomRightFull = 11, Upper = 12, UpperLeftFull = 13, UpperRightFull = 14, Full = 15);

using BackgroundLib = EnumSpriteLibrary<Coverage>;
using FaceColorLib = EnumSpriteLibrary<FaceColor>;
using JewelFaceLib = EnumSpriteLibrary<JewelFace>;
using DonutFaceLib = EnumSpriteLibrary<DonutFace>;
using BlasterTypeLib = EnumSpriteLibrary<BlasterType>;
// A colour for each face, to tint art that all faces share, such as bursts.
using FaceTints = EnumLibrary<FaceColor, Colour>;

struct GoalTypeLibEntry {
  Asset<Sprite> sprite;
  Colour completedColor;  // the icon's colour once the goal is met

  void Fields(FieldVisitor& f);
};
using GoalTypeLib = EnumLibrary<GoalType, GoalTypeLibEntry>;

// How one obstacle layer looks, breaks and sounds.
struct SqobParamSpriteLibEntry {
  std::vector<Asset<Sprite>> sprites;  // with one hit point, with two, and so on
  Asset<Template> particles;
  Asset<Material> overrideParticleMaterial;
  int minParticles = 0, maxParticles = 0;  // per hit; `maxParticles` itself is excluded
  std::string soundKey;

  void Fields(FieldVisitor& f);
};

// The entries are indexed by the `assetIndex` that the engine gives each kind of layer.
struct SqobParamSpriteLib {
  std::vector<SqobParamSpriteLibEntry> entries;

  const Asset<Sprite>& GetSprite(int assetIndex, int hitPointIndex) const;
  void Fields(FieldVisitor& f) { f.Each(NAMED(entries)); }
};

}  // namespace Vexo::Pimlo
