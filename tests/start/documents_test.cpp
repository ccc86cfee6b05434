#include <gtest/gtest.h>

#include "engine/entities/vocabulary.h"
#include "platform/headless/headless.h"
#include "start/game_components.h"

namespace Vexo::Pimlo {

// Authored fields and addresses are only checked when a document is loaded, so here all of them are.
TEST(Documents, AllCanBeLoaded) {
  RegisterGameComponents();
  Headless app;
  int count = 0;
  for (const char* kind : {"scenes", "templates", "dioramas"}) {
    const std::filesystem::path folder = ContentBesideProgram() / kind;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      if (entry.path().extension() != ".json") continue;
      const std::string address =
          entry.path().lexically_relative(folder).replace_extension().generic_string();
      EXPECT_NO_THROW(app.content.Get<Template>(address)) << address;
      count++;
    }
  }
  EXPECT_GT(count, 0);
}

TEST(Records, KnowTheEnumerationsThatAreStoredWithTheirType) {
  RegisterGameComponents();
  const EnumValue hammer = Dedoduva::PowerUpType::Hammer;
  EXPECT_EQ(ReadJson<EnumValue>(WriteJson(hammer)), hammer);
}

}  // namespace Vexo::Pimlo
