#pragma once

// Names the types of this folder, for headers that only point to them.

namespace Vexo {

class Button;
class Canvas;
class Group;
class Image;
class ScrollView;
class Shade;
class Text;
class Touches;

}  // namespace Vexo
