#include "tests/platform/services/services_fixture.h"

namespace Vexo {

static const DatabasePath user = DatabasePath("release") / "users" / "u1";

TEST(DatabasePath, RefusesANameThatIsNoSingleStep) {
  for (const char* name : {"", "u1/GameState", "..", "a\nb"}) EXPECT_THROW(user / name, Error) << name;
}

TEST_F(Services, TheDatabaseIsOneTreeForAllDevices) {
  Database* database = &services->database;
  After(0.1, database->Write(user / "Game", R"({"b": 1, "a": {"c": 2}})"));
  After(0.1, database->Write(DatabasePath("release") / "users" / "u10", "10"));
  EXPECT_THROW(After(0.1, database->Write(user / "Game", "{half")), Error);

  Start("tablet");
  database = &services->database;
  EXPECT_EQ(After(0.1, database->Read(user / "Game")), R"({"b": 1, "a": {"c": 2}})");
  EXPECT_EQ(After(0.1, database->Read(user / "Game" / "a" / "c")), "2");
  EXPECT_EQ(After(0.1, database->Read(user / "Game" / "x" / "c")), "");
  After(0.1, database->Write(user / "Game" / "b" / "d", "3"));
  After(0.1, database->Remove(user / "Game" / "a"));
  EXPECT_EQ(After(0.1, database->Read(user)), R"({"Game":{"b":{"d":3}}})");

  for (int i = 0; i < 52; i++) database->Push(user / "Backup", std::to_string(i)).Detach();
  Json backups = Json::Parse(After(0.1, database->Read(user / "Backup")));
  ASSERT_EQ(backups.AsObject()->size(), 50u);
  for (int i = 0; i < 50; i++) EXPECT_EQ(backups.AsObject()->at(i).second, i + 2);

  After(0.1, database->Remove(user));
  EXPECT_EQ(After(0.1, database->Read(DatabasePath("release"))), R"({"users":{"u10":10}})");
}

TEST_F(Services, TheAuthoredCatalogueAnswersUntilOneIsStored) {
  const DatabasePath shop = DatabasePath("staging") / "shop";
  for (const char* catalogue : {"[1]", "[2]"}) {
    WriteFile(folder / "authored/database/shop.json", catalogue);
    Start("phone");
    EXPECT_EQ(After(0.1, services->database.Read(shop)), catalogue);
  }
  services->database.SetOnServer("staging/shop", "[3]");
  EXPECT_EQ(After(0.1, services->database.Read(shop)), "[3]");
}

TEST_F(Services, WithoutAConnectionTheCacheAnswersAndChangesWaitInOrder) {
  LocalDatabase& database = services->database;
  database.KeepSynced(user / "Game");
  database.SetOnServer("release/users/u1/Game", "1");
  database.Connect(false);
  EXPECT_EQ(After(0.1, database.Read(user / "Game")), "1");
  EXPECT_THROW(After(0.1, database.Read(user / "Other")), NetworkError);

  database.Remove(user / "Game").Detach();
  const Task<> write = database.Write(user / "Game", "2");
  EXPECT_THROW(After(5, InTime(write)), NetworkError);
  EXPECT_EQ(After(0.1, database.Read(user / "Game")), "2");
  EXPECT_EQ(database.GetOnServer("release/users/u1/Game"), "1");
  database.Connect(true);
  After(0.1, write);
  EXPECT_EQ(database.GetOnServer("release/users/u1/Game"), "2");
}

TEST_F(Services, TheCacheOutlivesTheProcessOnlyWhileThatIsWanted) {
  services->database.SetOnServer("release/users/u1/Game", "1");
  services->database.SetPersistence(true);
  services->database.KeepSynced(user / "Game");
  const auto readOffline = [&](bool isPersistent) {
    Start("phone");
    services->database.Connect(false);
    services->database.SetPersistence(isPersistent);
    return After(0.1, services->database.Read(user / "Game"));
  };
  EXPECT_EQ(readOffline(true), "1");
  EXPECT_THROW(readOffline(false), NetworkError);
  EXPECT_THROW(readOffline(true), NetworkError);
}

TEST_F(Services, TheConnectionIsReported) {
  std::vector<bool> reports;
  const std::uint64_t id = services->database.AddConnectionListener([&](bool is) { reports.push_back(is); });
  EXPECT_TRUE(reports.empty());
  run->Frame(0.1);
  services->database.Connect(false);
  run->Frame(0.1);
  services->database.RemoveConnectionListener(id);
  services->database.Connect(true);
  run->Frame(0.1);
  EXPECT_EQ(reports, (std::vector<bool>{true, false}));
}

}  // namespace Vexo
