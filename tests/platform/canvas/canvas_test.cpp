#include "platform/canvas/canvas.h"

#include <gmock/gmock.h>

#include "platform/canvas/controls.h"
#include "platform/canvas/scroll_view.h"
#include "platform/canvas/shade.h"
#include "platform/canvas/text.h"
#include "platform/canvas/touches.h"
#include "platform/headless/headless.h"

namespace Vexo {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

Vec2 MiddleOf(const Object& object) { return object.ToWorld(Vec3(object.LocalRect().Centre())).XY(); }

// A phone of 1080 by 1920 pixels, so that a unit is a pixel.
class CanvasTest : public testing::Test {
 protected:
  Object& Show(std::string_view json) {
    Object& object = Copy(*app.PutScene("Test", json));
    app.Step();
    return object;
  }
  void Frame(int times = 1) {
    for (int i = 0; i < times; ++i) app.Step();
  }
  static Canvases& AllCanvases() { return Run::Current().Get<Canvases>(); }

  Headless app;
  Touches& touches = Run::Current().Get<Touches>();
};

TEST_F(CanvasTest, ATapClicksTheButtonInFrontAndNothingBelowIt) {
  Object& screen = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "Lower", "rectangle": {"size": [400, 200]}, "components": [{"is": "Button"}]},
    {"name": "Upper", "rectangle": {"size": [200, 100]}, "components": [{"is": "Button"}],
     "children": [{"name": "Label", "rectangle": {"size": [200, 100]}, "components": [{"is": "Image"}]}]}]})");
  std::vector<std::string> clicks;
  screen.Find("Lower")->Get<Button>()->clicked.Add([&] { clicks.push_back("lower"); });
  screen.Find("Upper")->Get<Button>()->clicked.Add([&] { clicks.push_back("upper"); });

  app.Tap(*screen.Find("Upper"));
  app.Tap(Vec2{540 + 150, 960});
  app.Tap(Vec2{540 + 250, 960});
  EXPECT_THAT(clicks, ElementsAre("upper", "lower"));

  // Released beside it, the press was only a press.
  touches.Press(0, {540, 960});
  Frame();
  EXPECT_EQ(screen.Find("Upper")->Get<Button>()->State(), ControlState::Pressed);
  touches.Lift(0, {540, 1400});
  Frame();
  EXPECT_EQ(screen.Find("Upper")->Get<Button>()->State(), ControlState::Normal);
  EXPECT_EQ(clicks.size(), 2u);
}

TEST_F(CanvasTest, GroupsAndDisabledControlsDecideWhoGetsATouch) {
  struct Case {
    const char* what;
    std::function<void(Object& cover)> change;
    bool coverClicked, belowClicked;
  };
  const Case cases[] = {
      {"as it is", [](Object&) {}, true, false},
      {"not interactable: swallows", [](Object& o) { o.Get<Button>()->SetInteractable(false); }, false,
       false},
      {"its group not interactable", [](Object& o) { o.Get<Group>()->SetInteractable(false); }, false, false},
      {"its group not blocking", [](Object& o) { o.Get<Group>()->SetBlocksTouches(false); }, false, true},
      {"transparent: still there", [](Object& o) { o.Get<Group>()->SetAlpha(0); }, true, false},
      {"inactive", [](Object& o) { o.SetActive(false); }, false, true},
  };
  for (const Case& each : cases) {
    Object& screen = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
      {"name": "Below", "rectangle": {"size": [200, 200]}, "components": [{"is": "Button"}]},
      {"name": "Cover", "rectangle": {"size": [200, 200]}, "components": [{"is": "Group"}, {"is": "Button"}]}]})");
    bool cover = false, below = false;
    screen.Find("Cover")->Get<Button>()->clicked.Add([&] { cover = true; });
    screen.Find("Below")->Get<Button>()->clicked.Add([&] { below = true; });
    each.change(*screen.Find("Cover"));
    app.Tap(Vec2{540, 960});
    EXPECT_EQ(cover, each.coverClicked) << each.what;
    EXPECT_EQ(below, each.belowClicked) << each.what;
    Destroy(screen);
  }
}

TEST_F(CanvasTest, BandThenNumberThenTheLastOneSetDecidesWhatLiesInFront) {
  const auto show = [&](const std::string& name, const std::string& band) {
    return Handle<Object>(&Show(R"({"name": ")" + name + R"(", "components": [{"is": "Canvas", "band": ")" +
                                band + R"("}, {"is": "TouchTarget"}]})"));
  };
  const auto front = [&] { return AllCanvases().At({540, 960})->Name(); };
  const Handle<Object> popup = show("Popup", "Popups"), map = show("Map", "Screens"),
                       level = show("Level", "Screens");
  EXPECT_EQ(front(), "Popup");
  popup->SetActive(false);
  EXPECT_EQ(front(), "Level");
  map->Get<Canvas>()->SetOrder(0);
  EXPECT_EQ(front(), "Map");
  level->Get<Canvas>()->SetOrder(1);
  EXPECT_EQ(front(), "Level");
}

TEST_F(CanvasTest, TappingFailsByNamingWhatIsInTheWay) {
  Object& screen = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "Play", "rectangle": {"size": [200, 200]}, "components": [{"is": "Button"}]},
    {"name": "Overlay", "rectangle": {"size": [900, 900]}, "components": [{"is": "TouchTarget"}]}]})");
  const auto tap = [&] {
    try {
      app.Tap("Screen/Play");
      return std::string("done");
    } catch (const Error& error) {
      return std::string(error.what());
    }
  };
  EXPECT_EQ(tap(), "\"Screen/Play\" is covered by \"Screen/Overlay\"");
  screen.Find("Overlay")->SetActive(false);
  EXPECT_EQ(tap(), "done");
  touches.SetOpen(false);
  EXPECT_THAT(tap(), HasSubstr("the gate is closed"));
}

// Notes every event, as the map's input does.
class Ears final : public Component,
                   public TouchArea,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerClickHandler,
                   public IDragHandler,
                   public IBeginPinchHandler,
                   public IPinchHandler,
                   public IEndPinchHandler {
 public:
  void OnPointerDown(const Touch&) override { Note("down"); }
  void OnPointerUp(const Touch& touch) override { Note(touch.cancelled ? "up, cancelled" : "up"); }
  void OnPointerClick(const Touch& touch) override {
    Note(touch.dragging ? "click while dragging" : "click");
  }
  void OnBeginDrag(const Touch&) override { Note("begin drag"); }
  void OnDrag(const Touch&) override { Note("drag"); }
  void OnEndDrag(const Touch&) override { Note("end drag"); }
  void OnBeginPinch(const PinchEventData& pinch) override { Note("begin pinch", pinch); }
  void OnPinch(const PinchEventData& pinch) override { Note("pinch", pinch); }
  void OnEndPinch(const PinchEventData&) override { Note("end pinch"); }

  std::vector<std::string> heard;

 private:
  void Note(std::string what) { heard.push_back(std::move(what)); }
  void Note(const std::string& what, const PinchEventData& pinch) {
    Note(what + " " + std::to_string(static_cast<int>(std::lround(pinch.pinchFactor * 100))));
  }
};

class EarsTest : public CanvasTest {
 protected:
  Ears& ears = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}]})").Add<Ears>();
  std::vector<std::string> Heard() { return std::exchange(ears.heard, {}); }
};

TEST_F(EarsTest, AClickThatEndsADragComesBeforeItsEnd) {
  touches.Press(0, {500, 500});
  touches.Move(0, {505, 500});
  Frame();
  EXPECT_THAT(Heard(), ElementsAre("down"));
  touches.Move(0, {520, 500});
  Frame();
  touches.Lift(0, {520, 500});
  Frame();
  EXPECT_THAT(Heard(), ElementsAre("begin drag", "drag", "up", "click while dragging", "end drag"));

  // A tap shorter than a frame is still one.
  touches.Press(0, {500, 500});
  touches.Lift(0, {500, 500});
  Frame(2);
  EXPECT_THAT(Heard(), ElementsAre("down", "up", "click"));
}

TEST_F(EarsTest, TwoFingersPinchAndTheLastOneIsDeadUntilLifted) {
  touches.Press(0, {400, 500});
  Frame();
  touches.Move(0, {450, 500});
  Frame();
  EXPECT_THAT(Heard(), ElementsAre("down", "begin drag", "drag"));
  touches.Press(1, {550, 500});
  Frame();
  EXPECT_THAT(Heard(), ElementsAre("up, cancelled", "end drag", "begin pinch 100"));
  touches.Move(1, {560, 500});
  Frame();
  touches.Move(1, {571, 500});
  Frame(2);
  EXPECT_THAT(Heard(), ElementsAre("pinch 110", "pinch 110"));
  touches.Lift(0, {450, 500});
  Frame();
  touches.Move(1, {700, 700});
  Frame();
  touches.Lift(1, {700, 700});
  Frame();
  EXPECT_THAT(Heard(), ElementsAre("end pinch"));
  app.Tap(Vec2{500, 500});
  EXPECT_THAT(Heard(), ElementsAre("down", "up", "click"));
}

TEST_F(EarsTest, TwoThumbsThatTakeTurnsWithinAFrameBothTap) {
  touches.Press(0, {400, 500});
  Frame();
  touches.Lift(0, {400, 500});
  touches.Press(1, {600, 500});
  Frame();
  touches.Lift(1, {600, 500});
  Frame();
  EXPECT_THAT(Heard(), ElementsAre("down", "up", "click", "down", "up", "click"));
}

TEST_F(EarsTest, AfterAPinchTheLastFingerCanBeginAnother) {
  touches.Press(0, {400, 500});
  touches.Press(1, {600, 500});
  Frame();
  touches.Lift(1, {600, 500});
  Frame();
  touches.Move(0, {500, 500});
  Frame();
  Heard();
  touches.Press(2, {700, 500});
  touches.Press(1, {800, 500});  // A third one does nothing.
  Frame();
  touches.Move(2, {900, 500});
  Frame();
  EXPECT_THAT(Heard(), ElementsAre("begin pinch 100", "pinch 200"));
}

TEST_F(CanvasTest, FingersPressForThemselvesWhereNothingListensForPinches) {
  Object& screen =
      Show(R"({"name": "Screen", "components": [{"is": "Canvas"}, {"is": "TouchTarget"}], "children": [
    {"name": "Left", "rectangle": {"size": [200, 200], "at": [-200, 0]}, "components": [{"is": "Button"}]},
    {"name": "Right", "rectangle": {"size": [200, 200], "at": [200, 0]}, "components": [{"is": "Button"}]}]})");
  std::string clicked;
  for (const char* name : {"Left", "Right"})
    screen.Find(name)->Get<Button>()->clicked.Add([&, name] { clicked += name + std::string(" "); });
  const Vec2 left{340, 960}, right{740, 960}, nowhere{540, 200};

  touches.Press(0, nowhere);
  Frame();
  for (int tap = 0; tap < 2; ++tap) {
    touches.Press(1, left);
    Frame();
    touches.Lift(1, left);
    Frame();
  }
  EXPECT_EQ(std::exchange(clicked, ""), "Left Left ") << "beside a thumb that rests on the glass";

  touches.Press(1, left);
  touches.Press(2, right);
  Frame();
  touches.Lift(2, right);
  touches.Lift(1, left);
  Frame();
  EXPECT_EQ(std::exchange(clicked, ""), "Left Right ");

  touches.Press(1, left);
  touches.Press(2, left);
  Frame();
  touches.Lift(2, left);
  touches.Lift(1, left);
  Frame();
  EXPECT_EQ(clicked, "Left ") << "two fingers on one button are one click";
}

TEST_F(EarsTest, TheClosedGateEndsPressesAndLetsNothingThrough) {
  touches.Press(0, {500, 500});
  Frame();
  touches.Move(0, {600, 500});
  Frame();
  Heard();
  touches.SetOpen(false);
  EXPECT_THAT(Heard(), ElementsAre("up, cancelled", "end drag"));
  touches.Move(0, {700, 500});
  Frame();
  EXPECT_EQ(touches.Pointer(), (Vec2{700, 500}));
  touches.SetOpen(true);
  touches.Lift(0, {700, 500});
  Frame();
  EXPECT_THAT(Heard(), ElementsAre());
}

class ScrollTest : public CanvasTest {
 protected:
  // Ten buttons of 200 in a window of 600.
  Object& screen = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "List", "rectangle": {"size": [400, 600]}, "components": [{"is": "ScrollView", "content": "rows"}],
     "children": [{"id": "rows", "name": "Rows", "rectangle": {"anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0.5, 1]},
       "components": [{"is": "Column"}, {"is": "Fit", "width": false}]}]}]})");
  ScrollView& list = *screen.Find("List")->Get<ScrollView>();
  Object& rows = *list.Content();
  int clicks = 0;

  ScrollTest() {
    for (int i = 0; i < 10; ++i) {
      Object& row = MakeObject("Row", &rows);
      row.SetSize({400, 200});
      row.Add<Button>().clicked.Add([this] { clicks++; });
    }
    Frame();
  }
  void Swipe(Vec2 from, Vec2 to, int frames) {
    touches.Press(0, from);
    Frame();
    for (int i = 1; i <= frames; ++i) {
      touches.Move(0, Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
      Frame();
    }
    touches.Lift(0, to);
    Frame();
  }
};

TEST_F(ScrollTest, ASwipeScrollsInsteadOfClickingAndCoastsOn) {
  EXPECT_EQ(rows.Size(), (Vec2{400, 2000}));
  EXPECT_FLOAT_EQ(list.NormalizedPosition().y, 1);
  EXPECT_EQ(list.NormalizedPosition().x, 0);
  Swipe({540, 800}, {540, 1000}, 10);
  EXPECT_EQ(clicks, 0);
  const float released = rows.AnchoredPosition().y;
  EXPECT_GE(released, 200);
  Frame(30);
  EXPECT_GT(rows.AnchoredPosition().y, released + 100);

  list.Stop();
  const float stopped = rows.AnchoredPosition().y;
  Frame(10);
  EXPECT_EQ(rows.AnchoredPosition().y, stopped);
  app.Tap(Vec2{540, 960});
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, AFingerStopsItInFlightAndClicksNothing) {
  Swipe({540, 800}, {540, 1000}, 5);
  const float released = rows.AnchoredPosition().y;
  touches.Press(0, {540, 960});
  Frame(30);
  EXPECT_NEAR(rows.AnchoredPosition().y, released, 40);
  EXPECT_EQ(list.Velocity(), Vec2());
  touches.Lift(0, {540, 960});
  Frame();
  EXPECT_EQ(clicks, 0);
  app.Tap(Vec2{540, 960});
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, FollowsTheFingerThatDragsItFirstUntilThatIsLifted) {
  touches.Press(0, {540, 800});
  touches.Press(1, {540, 700});
  Frame();
  touches.Move(0, {540, 900});
  Frame();
  touches.Move(1, {540, 1200});
  Frame();
  EXPECT_FLOAT_EQ(rows.AnchoredPosition().y, 100);
  touches.Lift(0, {540, 900});
  Frame();
  list.Stop();
  const float leftAt = rows.AnchoredPosition().y;
  touches.Move(1, {540, 1250});
  Frame();
  EXPECT_FLOAT_EQ(rows.AnchoredPosition().y, leftAt + 50) << "The other takes over from where it is.";
  touches.Lift(1, {540, 1250});
  Frame();
  EXPECT_EQ(clicks, 0);
}

TEST_F(ScrollTest, StretchesBeyondItsEndsAndComesBack) {
  touches.Press(0, {540, 1100});
  Frame();
  touches.Move(0, {540, 700});
  Frame();
  EXPECT_GT(list.NormalizedPosition().y, 1);
  EXPECT_GT(rows.AnchoredPosition().y, -400);  // less than the finger went
  touches.Lift(0, {540, 700});
  Frame(90);
  EXPECT_FLOAT_EQ(list.NormalizedPosition().y, 1);
  EXPECT_EQ(list.Velocity(), Vec2());
}

TEST_F(ScrollTest, HidesRowsOutsideOfItsWindowFromTouches) {
  app.Tap(Vec2{540, 960 - 350});
  EXPECT_EQ(clicks, 0);
  list.SetVerticalPosition(0);
  EXPECT_FLOAT_EQ(rows.AnchoredPosition().y, 1400);
}

std::vector<float> PlacesOf(const Object& parent, float Vec2::*axis) {
  std::vector<float> places;
  for (Object* child : parent.Children()) places.push_back(MiddleOf(*child).*axis);
  return places;
}

TEST_F(CanvasTest, LaysOutRowsAndGridsAndFitsAPanelToItsWords) {
  Object& screen = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "Row", "rectangle": {"size": [500, 100]}, "components": [{"is": "Row", "spacing": 20}], "children": [
      {"name": "A", "rectangle": {"size": [100, 50]}}, {"name": "B", "rectangle": {"size": [100, 50]}},
      {"name": "C", "rectangle": {"size": [60, 50]}}]},
    {"name": "Grid", "rectangle": {"size": [320, 0]},
     "components": [{"is": "Grid", "columns": 3, "cell": [100, 80], "spacing": [10, 10]}, {"is": "Fit", "width": false}],
     "children": [{"rectangle": {}}, {"rectangle": {}}, {"rectangle": {}}, {"rectangle": {}}]},
    {"name": "Bubble", "rectangle": {"size": [300, 0]},
     "components": [{"is": "Column", "padding": [20, 30, 20, 10]}, {"is": "Fit", "width": false}],
     "children": [{"name": "Words", "rectangle": {},
       "components": [{"is": "Text", "look": "text/body", "size": 40, "wrapping": true, "text": "Two lines of words"}]}]}]})");
  const Object& row = *screen.Find("Row");
  EXPECT_THAT(PlacesOf(row, &Vec2::x), ElementsAre(540 - 150 + 50, 540 - 150 + 170, 540 - 150 + 270));
  row.Child(0).SetActive(false);
  Frame();
  EXPECT_FLOAT_EQ(MiddleOf(row.Child(1)).x, 540 - 90 + 50);

  EXPECT_EQ(screen.Find("Grid")->Size(), (Vec2{320, 170}));
  EXPECT_THAT(PlacesOf(*screen.Find("Grid"), &Vec2::x), ElementsAre(430, 540, 650, 540));

  const Object& bubble = *screen.Find("Bubble");
  EXPECT_FLOAT_EQ(bubble.Size().y, 2 * 50 + 40);
  bubble.Find("Words")->Get<Text>()->SetText("One");
  LayoutNow(bubble);
  EXPECT_FLOAT_EQ(bubble.Size().y, 50 + 40);
}

TEST_F(CanvasTest, ALongTextShrinksToThreeQuartersAndThenBreaks) {
  Object& screen = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "Words", "rectangle": {"size": [300, 120]}, "components": [{"is": "Text", "look": "text/body", "size": 40}]}]})");
  Text& words = *screen.Find("Words")->Get<Text>();
  const auto heightOf = [&](const char* text) {
    words.SetText(text);
    return words.Bounds().height;
  };
  EXPECT_FLOAT_EQ(heightOf("Give up"), 50);
  EXPECT_LT(heightOf("Lieber aufgeben"), 50);
  EXPECT_LE(words.Bounds().width, 301);
  EXPECT_FLOAT_EQ(heightOf("Lieber jetzt gleich aufgeben"), 2 * 50 * 0.75f);
  EXPECT_LT(heightOf("Datenschutzeinstellungen ändern"), 2 * 50 * 0.75f) << "rather than to break a word";
}

TEST_F(CanvasTest, AShadeLetsTouchesThroughItsHoleOnly) {
  Object& screen = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "Button", "rectangle": {"size": [100, 100]}, "components": [{"is": "Button"}]},
    {"name": "Shade", "rectangle": {"anchorMin": [0, 0], "anchorMax": [1, 1]},
     "components": [{"is": "Shade", "touchable": true, "hole": "hole", "shape": "ui/badge"}],
     "children": [{"id": "hole", "name": "Hole", "rectangle": {"size": [120, 120]}}]}]})");
  const auto touched = [&] { return AllCanvases().At({540, 960})->Name(); };
  EXPECT_EQ(touched(), "Button");
  screen.Find("Shade/Hole")->SetWorldPosition({700, 960});
  EXPECT_EQ(touched(), "Shade");
  screen.Find("Shade/Hole")->SetWorldPosition({540, 960});
  screen.Find("Shade/Hole")->SetActive(false);
  EXPECT_EQ(touched(), "Shade");
}

TEST_F(CanvasTest, TogglesAndSlidersTellOfChangesUnlessSetSilently) {
  Object& screen = Show(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "Toggle", "rectangle": {"size": [100, 100], "at": [0, 300]}, "components": [{"is": "Toggle", "mark": "mark"}],
     "children": [{"id": "mark", "name": "Mark", "rectangle": {}}]},
    {"name": "Slider", "rectangle": {"size": [400, 60]}, "components": [{"is": "Slider", "knob": "knob"}],
     "children": [{"id": "knob", "name": "Knob", "rectangle": {"size": [60, 60]}}]}]})");
  Toggle& toggle = *screen.Find("Toggle")->Get<Toggle>();
  std::vector<bool> toggled;
  toggle.changed.Add([&](bool on) { toggled.push_back(on); });
  EXPECT_FALSE(toggle.Owner().Find("Mark")->IsActive());
  app.Tap(toggle.Owner());
  EXPECT_TRUE(toggle.Owner().Find("Mark")->IsActive());
  toggle.SetOnSilently(false);
  EXPECT_THAT(toggled, ElementsAre(true));

  Slider& slider = *screen.Find("Slider")->Get<Slider>();
  std::vector<float> values;
  slider.changed.Add([&](float value) { values.push_back(value); });
  touches.Press(0, {540 + 100, 960});
  Frame();
  touches.Move(0, {540 + 500, 960});
  Frame();
  EXPECT_THAT(values, ElementsAre(0.75f, 1.f));
  EXPECT_FLOAT_EQ(MiddleOf(*screen.Find("Slider/Knob")).x, 740);
  // It follows the finger that has pressed it first.
  touches.Press(1, {540, 960});
  Frame();
  touches.Move(1, {440, 960});
  Frame();
  EXPECT_FLOAT_EQ(slider.Value(), 1);
}

}  // namespace
}  // namespace Vexo
