#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/canvas/scroll_view.h"
#include "ui/lists/template_pool.h"
#include "ui/widgets/click_button.h"

// The two rows of buttons in the debug menu.
namespace Vexo::Pimlo {

struct MapConfig;

// A title above a row of choices.
class MultipleDebugButton final : public Component {
 public:
  // Each of these functions is given the number of a choice, from 0.
  using TextOf = std::function<std::string(int)>;
  using ColourOf = std::function<Colour(int)>;
  using Action = std::function<void(int)>;

  void Fields(FieldVisitor& f) override;

  // Shows the first `max` buttons, and hides the others.
  void InitView(std::string label, int max, const TextOf& textOf, const ColourOf& colourOf = {});
  void Register(const Action& action);

 private:
  Handle<Text> labelDisplay;
  std::vector<Handle<ClickButton>> buttons;
};

// A strip with a numbered button for each location, which scrolls sideways.
class DioramaDebugButtons final : public Component {
 public:
  using Action = std::function<void(const std::string& mapId)>;

  void Fields(FieldVisitor& f) override;

  // Replaces the buttons. The current location's is marked and scrolled into view.
  void Show(const std::vector<MapConfig*>& maps, const MapConfig& current, const Action& goTo);

 private:
  Handle<ScrollView> scrollRect;
  Handle<DynamicTemplateContainer> content;
  Colour selectedButtonColor;
};

}  // namespace Vexo::Pimlo
