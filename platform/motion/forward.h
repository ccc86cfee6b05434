#pragma once

// Names the types of this folder, for headers that only point to them.

namespace Vexo {

class Animator;
struct Clip;
struct ClipEvent;
class ClipPlayer;
class Tween;

}  // namespace Vexo
