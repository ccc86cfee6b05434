/*
 * Hands each concrete component type of canvases to the registry once, and keeps no state of its
 * own. The shared bases Control, Graphic and Element are left out, so documents can name only the
 * classes built on them.
 */
#include "platform/canvas/canvas_components.h"

#include "platform/canvas/canvas.h"
#include "platform/canvas/controls.h"
#include "platform/canvas/scroll_view.h"
#include "platform/canvas/shade.h"
#include "platform/canvas/text.h"

namespace Vexo {

void RegisterCanvasComponents() {
  RegisterComponent<Canvas>();
  RegisterComponent<Group>();
  RegisterComponent<Viewport>();
  RegisterComponent<TouchTarget>();

  RegisterComponent<Image>();
  RegisterComponent<Text>();
  RegisterComponent<Shade>();

  RegisterComponent<Button>();
  RegisterComponent<Toggle>();
  RegisterComponent<Slider>();
  RegisterComponent<ScrollView>();

  RegisterComponent<LayoutItem>();
  RegisterComponent<Row>();
  RegisterComponent<Column>();
  RegisterComponent<Grid>();
  RegisterComponent<Fit>();
  RegisterComponent<Cover>();
}

}  // namespace Vexo
