#include <gtest/gtest.h>

#include "platform/canvas/image.h"
#include "tests/support/game.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

class TransitionTest : public testing::Test {
 protected:
  // How many seconds it takes.
  double Last(const Task<>& task) {
    const double start = Run::Current().Time();
    game.RunUntil([&] { return task.IsOver(); });
    return Run::Current().Time() - start;
  }
  bool Shows(std::string_view path) const {
    const Object* object = game.app.Find(path);
    return object && object->IsActive();
  }
  float Reveal() const {
    return game.app.Get<Image>("Bootstrap/Iris/Sheet").GetMaterial()->Number("_Reveal");
  }

  Game game;
  TransitionScreenController* transition = game.Get<TransitionScreenController>();
};

TEST_F(TransitionTest, TheLoadingScreenIsUpFromTheStart) {
  EXPECT_TRUE(Shows("Bootstrap/LoadingScreen"));
  EXPECT_TRUE(transition->Show(TransitionScreenType::IrisFade).IsOver());
  EXPECT_FALSE(Shows("Bootstrap/Iris"));
  EXPECT_NEAR(Last(transition->Hide()), 0.5, 0.05);
  EXPECT_FALSE(Shows("Bootstrap/LoadingScreen"));
  EXPECT_TRUE(transition->Hide().IsOver());
}

TEST_F(TransitionTest, AHintStaysLongEnoughToBeRead) {
  Last(transition->Hide());
  transition->PrepareHintForIris("Kite");
  EXPECT_NEAR(Last(transition->Show(TransitionScreenType::IrisFade)), 1.05, 0.05);
  EXPECT_EQ(Reveal(), 0);
  EXPECT_EQ(game.app.Get<Image>("Bootstrap/Iris/Hint/Pieces").GetSprite().Address(), "hints/pieces_kite");
  EXPECT_NEAR(Last(transition->Hide()), 2 + 0.2 + 0.75, 0.1);
  EXPECT_FALSE(Shows("Bootstrap/Iris"));

  // Not wanted the next time.
  EXPECT_NEAR(Last(transition->Show(TransitionScreenType::IrisFade)), 0.75, 0.05);
  EXPECT_FALSE(Shows("Bootstrap/Iris/Hint"));
}

TEST_F(TransitionTest, AHintThatNobodyKnowsOrThatComesTooLateIsLeftOut) {
  transition->PrepareHintForIris("Kite");
  EXPECT_EQ(game.app.log.Lines(LogKind::Warning).back(),
            "Hint prepared during showing. This should not happen");
  Last(transition->Hide());
  transition->PrepareHintForIris("Anvil");
  EXPECT_NEAR(Last(transition->Show(TransitionScreenType::IrisFade)), 0.75, 0.05);
}

// Whoever asks for a cover relies on it, also when the last one is just going away.
TEST_F(TransitionTest, ACoverThatIsWantedAgainStays) {
  transition->Hide().Detach();
  game.Run(0.2);
  Last(transition->Show(TransitionScreenType::LoadingScreen));
  game.Run(1);
  EXPECT_TRUE(Shows("Bootstrap/LoadingScreen"));
  EXPECT_EQ(game.app.Get<Group>("Bootstrap/LoadingScreen/Background").Alpha(), 1);
}

}  // namespace Vexo::Pimlo
