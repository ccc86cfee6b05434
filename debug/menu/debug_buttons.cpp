#include "debug/menu/debug_buttons.h"

#include "app/config/map_config.h"
#include "platform/canvas/layout.h"

namespace Vexo::Pimlo {

void MultipleDebugButton::Fields(FieldVisitor& f) { f.Each(NAMED(labelDisplay, buttons)); }

void MultipleDebugButton::InitView(std::string label, int max, const TextOf& textOf,
                                   const ColourOf& colourOf) {
  labelDisplay->SetText(std::move(label));
  for (int i = 0; i < std::ssize(buttons); i++) {
    buttons[i]->Owner().SetActive(i < max);
    if (i >= max) continue;
    buttons[i]->SetText(textOf(i));
    if (colourOf) buttons[i]->GetImage()->SetColour(colourOf(i));
  }
}

void MultipleDebugButton::Register(const Action& action) {
  for (int i = 0; i < std::ssize(buttons); i++) buttons[i]->clicked.Add([action, i] { action(i); });
}

void DioramaDebugButtons::Fields(FieldVisitor& f) { f.Each(NAMED(scrollRect, content, selectedButtonColor)); }

void DioramaDebugButtons::Show(const std::vector<MapConfig*>& maps, const MapConfig& current,
                               const Action& goTo) {
  content->Clear();
  for (const MapConfig* map : maps) {
    ClickButton& button = content->Spawn<ClickButton>();
    button.SetText(std::to_string(map->index));
    if (map == &current) button.GetImage()->SetColour(selectedButtonColor);
    button.clicked.Add([goTo, id = map->id] { goTo(id); });
  }
  LayoutNow(content->Owner());
  scrollRect->SetHorizontalPosition(static_cast<float>(current.index) / static_cast<float>(maps.size()));
}

}  // namespace Vexo::Pimlo
