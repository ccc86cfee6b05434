/*
 * Runs a scroll list and the pool of views beneath it against a small scene made from JSON. The
 * list makes a controller for an item, the controller writes the name on a pooled view, and the
 * fixture reads the names back from the active views below the content. A view that goes back to
 * the pool stays a child of the content, so the child count tells whether views are made anew or
 * used again.
 */
#include <gtest/gtest.h>

#include "platform/canvas/text.h"
#include "tests/support/game.h"
#include "ui/lists/scroll_list_controller.h"

namespace Vexo::Pimlo {

class NameView final : public ListElementView {
 public:
  Text& Label() const { return *Owner().Get<Text>(); }
};

class NameController final : public IListElementViewController<std::string, NameView> {
 public:
  NameView& View() const override { return *view; }
  void Init(NameView& newView, const std::string& name, int) override {
    view = &newView;
    view->Label().SetText(name);
  }
  void Dispose() override { view->Label().SetText(""); }

 private:
  Handle<NameView> view;
};

class ListTest : public testing::Test {
 protected:
  ListTest() {
    RegisterComponent<NameView>();
    game.app.PutScene("List", R"({"name": "List", "components": [{"is": "Canvas"}], "children": [
        {"name": "Content", "rectangle": {"anchorMin": [0, 0], "anchorMax": [1, 1]}, "components": [{"is": "Column"}]},
        {"name": "Original", "active": false, "rectangle": {"size": [400, 600]}, "components": [
          {"is": "NameView"}, {"is": "LayoutItem", "preferred": [400, 600]}, {"is": "Text"}]}
      ]})");
    Copy(*game.app.content.Get<Template>("List"));
    content = game.app.Find("List/Content");
  }
  std::vector<std::string> Shown() const {
    std::vector<std::string> names;
    // Views that wait in the pool are still below the content but inactive, so they must be left
    // out here.
    for (const NameView* view : content->AllBelow<NameView>())
      if (view->Owner().IsActive()) names.push_back(view->Label().GetText());
    return names;
  }
  NameView& Original() { return game.app.Get<NameView>("List/Original"); }

  Game game;
  Object* content;
  using Names = std::vector<std::string>;
};

TEST_F(ListTest, ShowsOneViewForEachItemHoweverItIsFilled) {
  auto list =
      Run::Current().Get<Container>().Create<ScrollListController<std::string, NameView, NameController>>();
  list->Init(Original(), {0, 660, 1080, 600}, *content);
  list->UpdateData({"a", "b", "c", "d", "e"});
  EXPECT_EQ(Shown(), (Names{"a", "b", "c", "d", "e"}));
  // A view is 600 high and so is the window of the list, which leaves room for one.
  EXPECT_EQ(list->GetVisibleElements().size(), 1u) << "the others only touch the edges";
  list->UpdateData({"a", "b"});
  EXPECT_EQ(Shown(), (Names{"a", "b"}));
  list->Add("c");
  list->RemoveController(*list->Controllers()[0]);
  EXPECT_EQ(Shown(), (Names{"b", "c"}));
  list->Dispose();
  EXPECT_EQ(Shown(), Names());
  list->UpdateData({"x", "y", "z"});
  EXPECT_EQ(Shown(), (Names{"x", "y", "z"}));
  // Five items were the most at one time, so the three new names must find their views among those
  // five.
  EXPECT_EQ(content->ChildCount(), 5) << "views are used again";
}

TEST_F(ListTest, APoolTakesInWhatIsThereAndHandsNothingOutTwice) {
  for (int i = 0; i < 3; i++) Copy(Original(), content);
  TemplatePool pool(*content);
  // The three copies already there count towards the five, so just two more are made.
  pool.Register(Original(), 5);
  EXPECT_EQ(content->ChildCount(), 5);
  EXPECT_THROW(pool.Register(Original(), 1), Error);
  EXPECT_THROW(pool.Spawn<Text>(), NotFound);

  NameView& first = pool.Spawn<NameView>();
  EXPECT_FALSE(first.Owner().IsActive());
  pool.Despawn(first);
  // Giving a view back twice must not put it in the pool twice, or both calls of Spawn below would
  // return the same one.
  pool.Despawn(first);
  EXPECT_EQ(&pool.Spawn<NameView>(), &first);
  EXPECT_NE(&pool.Spawn<NameView>(), &first);
}

}  // namespace Vexo::Pimlo
