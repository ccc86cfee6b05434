/*
 * Checks how the database's word and the state of the network together decide whether the player
 * is online.
 */
#include <gtest/gtest.h>

#include "app/life/connectivity_service.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

TEST(Connectivity, TrustsTheDatabaseOnceItWasReached) {
  Headless app;
  const auto service = Run::Current().Get<Container>().Create<FirebaseConnectivityService>();
  app.services.database.Connect(false);
  service->Init();
  app.Step();
  // Until the database has been reached once, the network decides.
  EXPECT_TRUE(service->IsOnline());  // a premature "no"
  app.hasNetwork = false;
  EXPECT_FALSE(service->IsOnline());

  app.services.database.Connect(true);
  app.Step();
  // From here on the database outweighs the network, in both directions.
  EXPECT_TRUE(service->IsOnline());
  app.hasNetwork = true;
  app.services.database.Connect(false);
  app.Step();
  EXPECT_FALSE(service->IsOnline());
  service->Dispose();
  // After Dispose this news must not arrive.
  app.services.database.Connect(true);
  app.Step();
  EXPECT_FALSE(service->IsOnline());
}

}  // namespace Vexo::Pimlo
