#pragma once

#include <vector>

#include "platform/draw/material.h"
#include "platform/scene/template.h"
#include "puzzle/views/names.h"
#include "ui/helpers/libraries.h"

// The art of the puzzle, by what the engine calls the things.
namespace Vexo::Pimlo {

// Which quarters around a point of the board are covered. Joined tiles go by the same names.
ENUMERATION(Coverage, Plain, None = 0, BottomLeft = 1, BottomRight = 2, Bottom = 3, UpperLeft = 4, Left = 5,
            Diagonal1 = 6, BottomLeftFull = 7, UpperRight = 8, Diagonal2 = 9, Right = 10,
            BottomRightFull = 11, Upper = 12, UpperLeftFull = 13, UpperRightFull = 14, Full = 15);

using BackgroundLib = EnumSpriteLibrary<Coverage>;
using FaceColorLib = EnumSpriteLibrary<FaceColor>;
using JewelFaceLib = EnumSpriteLibrary<JewelFace>;
using DonutFaceLib = EnumSpriteLibrary<DonutFace>;
using BlasterTypeLib = EnumSpriteLibrary<BlasterType>;
// To tint what is the same for all faces, such as bursts.
using FaceTints = EnumLibrary<FaceColor, Colour>;

struct GoalTypeLibEntry {
  Platform::Asset<Platform::Sprite> sprite;
  Colour completedColor;  // of the icon once the goal is met

  void Fields(Platform::FieldVisitor& f);
};
using GoalTypeLib = EnumLibrary<GoalType, GoalTypeLibEntry>;

// How one obstacle layer looks, breaks and sounds.
struct SqobParamSpriteLibEntry {
  std::vector<Platform::Asset<Platform::Sprite>> sprites;  // with one hit point, with two, and so on
  Platform::Asset<Platform::Template> particles;
  Platform::Asset<Platform::Material> overrideParticleMaterial;
  int minParticles = 0, maxParticles = 0;  // at each hit; the most is one less than the second
  std::string soundKey;

  void Fields(Platform::FieldVisitor& f);
};

// By the `assetIndex` that the engine gives each kind of layer.
struct SqobParamSpriteLib {
  std::vector<SqobParamSpriteLibEntry> entries;

  const Platform::Asset<Platform::Sprite>& GetSprite(int assetIndex, int hitPointIndex) const;
  void Fields(Platform::FieldVisitor& f) { f("entries", entries); }
};

}  // namespace Vexo::Pimlo
