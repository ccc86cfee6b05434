#include "ui/widgets/click_button.h"

#include <gtest/gtest.h>

#include "tests/support/game.h"

namespace Vexo::Pimlo {

TEST(ClickSlider, BringsBackWhatItHasMuted) {
  Game game;
  game.app.PutScene("Volume", R"({"name": "Volume", "components": [
      {"is": "ClickSlider", "slider": "slider", "sliderHandle": "handle", "button": "icon"}], "children": [
        {"id": "slider", "name": "Slider", "components": [{"is": "Slider"}]},
        {"id": "handle", "name": "Handle", "components": [{"is": "Image"}]},
        {"id": "icon", "name": "Icon", "components": [{"is": "Button"}]}]})");
  Object& volume = Copy(*game.app.content.Get<Template>("Volume"));
  Slider& slider = *volume.FindBelow<Slider>();
  struct Case {
    std::vector<float> dragged;
    float restored;
  };
  for (const Case& c : {Case{{0.8f}, 0.8f}, Case{{0.2f, 0.8f}, 0.8f}, Case{{0.8f, 0}, 0.8f},
                        Case{{0.8f, 0.4f, 0.2f, 0}, 1}}) {
    volume.Get<ClickSlider>()->SetValue(0.5f);
    for (const float value : c.dragged) slider.SetValue(value);
    if (slider.Value() > 0) volume.FindBelow<Button>()->Click();
    EXPECT_EQ(slider.Value(), 0);
    volume.FindBelow<Button>()->Click();
    EXPECT_EQ(slider.Value(), c.restored);
  }
}

}  // namespace Vexo::Pimlo
