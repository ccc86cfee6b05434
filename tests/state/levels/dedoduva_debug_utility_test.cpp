/*
 * Checks that an export shares the recording once its file has been written and shares nothing
 * before that, with a headless app and no level started.
 */
#include "state/levels/dedoduva_debug_utility.h"

#include <gtest/gtest.h>

#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

TEST(Recordings, AreSharedOnlyWhenThereIsOne) {
  Headless app;
  const auto utility = Run::Current().Get<Container>().Create<DedoduvaDebugUtility>();
  utility->ExportSessionRecordings();
  EXPECT_FALSE(app.services.shareSheet.LastShared());

  app.device.files.Write(utility->RecordingFilePath(), "{}");
  utility->ExportSessionRecordings();
  EXPECT_EQ(ReadFile(app.services.shareSheet.LastShared().value().files.at(0)), "{}");
}

}  // namespace Vexo::Pimlo
