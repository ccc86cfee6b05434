#pragma once

// Names the types of this folder, for headers that only point to them.

namespace Vexo {

struct Sprite;
struct TextLook;
class Texture;

}  // namespace Vexo
