/*
 * Plays the part of a player with several devices by running the whole game on folders below
 * `disks`. Launch replaces the running game, FinishStart carries it through its start-up, and
 * Arrive repeats the steps of reaching the map. All of these wait through PlayAlongUntil, which
 * answers popups on the way. What must outlast a process lies in the folders, so a later launch of
 * the same device finds it again. EndProcessAroundEachCommit builds on that: it points `disks` at
 * copies made in the middle of a scenario.
 */
#include "tests/state/cloud/household.h"

#include "app/life/reload_application_command.h"
#include "start/bootstrap.h"
#include "state/admin/admin_commands_service.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/saving/local_game_state.h"

namespace Vexo::Pimlo {

namespace fs = std::filesystem;

void Household::Launch(const std::string& device) {
  now = now + Span::Minutes(10);
  const HeadlessSetup setup{.deviceFolder = disks / device,
                            .serverFolder = disks / "server",
                            .phone = {.arguments = {"--loading-screen"}},
                            .start = now};
  // emplace destroys the old game before it builds the new one, so two processes never have the
  // same folders open.
  game.emplace(setup, Game::Until::Launch, [](Headless& app) { app.services.accounts.Choose("u1"); });
}

void Household::FinishStart() {
  PlayAlongUntil(HasGameStarted);
  game->Run(0.1);
}

void Household::Start(const std::string& device) {
  Launch(device);
  FinishStart();
}

static Task<bool> ArrivalSteps(Game* game) {
  auto* adminCommands = game->Get<IAdminCommandsService>();
  co_await adminCommands->LoadAdminCommands();
  const bool needsRestart = co_await game->Get<IGameStateService>()->SynchronizeGameStates();
  // A restart comes before the commands of the map: they would otherwise change a game that is
  // about to be loaded anew.
  if (needsRestart) co_return true;
  co_return co_await adminCommands->ExecuteAndConsumeAdminCommands(AdminCommandContext::Map);
}

void Household::Arrive() {
  const Task<bool> arrival = ArrivalSteps(&*game);
  PlayAlongUntil([&] { return arrival.IsOver(); });
  if (arrival.Take()) game->Get<Container>()->Create<ReloadApplicationCommand>()->Execute();
  FinishStart();
}

void Household::PlayAlongUntil(const std::function<bool()>& isOver) {
  // `mergeChoice` is copied at this point, so a test has to set it before the call that will meet
  // the question.
  const Element answers[] = {mergeChoice, "PopupMessage/Panel/Buttons/First",
                             "RewardAnimation/ContinueButton"};
  game->RunUntil(
      [&] {
        // The condition itself does the tapping, each time it is asked, so a popup that opens late
        // is answered too.
        for (const Element& answer : answers)
          if (game->player.CanTap(answer)) game->player.Tap(answer);
        return isOver();
      },
      120);
}

void Household::Earn(int coins) {
  game->Get<IGameStateService>()->ExecuteTransaction(
      [&] { game->Get<ResourcesStateService>()->Add(CurrencyType::Coins, coins); });
  game->Run(1);
}

int Household::Coins() { return game->Get<ResourcesStateService>()->GetAmount(CurrencyType::Coins); }

GameState Household::InCloud() { return ReadGameState(Database().GetOnServer(cloudGame), cloudGame); }

// The log belongs to the running `game`. Counts grow across restarts within it and begin at zero
// with the next Launch.
int Household::CountLines(std::string_view text) {
  const auto holdsText = [&](const std::string& line) { return line.find(text) != line.npos; };
  return static_cast<int>(std::ranges::count_if(game->app.log.Lines(LogKind::Log), holdsText));
}

std::vector<std::string> Household::Reports() {
  std::vector<std::string> messages;
  for (const CrashReport& report : game->app.services.crashReports.Reports())
    messages.push_back(report.message);
  return messages;
}

void Household::SendCommand(const std::string& members) {
  const std::string present = Database().GetOnServer(cloudCommands);
  Json list = Json::Parse(present.empty() ? "[]" : present);
  Json command = Json::Parse("{" + members + "}");
  // A test may bring its own "Created", even null, and that is kept. Otherwise the command is
  // dated at the latest launch.
  if (!command.Find("Created")) command["Created"] = now.Text();
  list.AsList()->push_back(command);
  Database().SetOnServer(cloudCommands, list.Text());
}

// Downloaded content is large and is never changed in place, so the copies share it.
fs::path Household::CopyDisks(const fs::path& from) {
  const fs::path to = folder / std::to_string(++copies);
  fs::create_directory(to);
  // A folder is visited before its contents, so the parent of each copy already exists.
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(from)) {
    const fs::path copy = to / entry.path().lexically_relative(from);
    // is_directory follows links, so a link to a folder must be ruled out here; it is copied as a
    // link below.
    if (entry.is_directory() && !entry.is_symlink())
      fs::create_directory(copy);
    else if (copy.extension() == ".bundle")
      fs::create_hard_link(entry, copy);
    else
      fs::copy(entry, copy, fs::copy_options::copy_symlinks);
  }
  return to;
}

void Household::EndProcessAroundEachCommit(const std::function<void()>& scenario,
                                           const std::function<void()>& check) {
  std::vector<std::pair<fs::path, int>> moments;
  const auto copyDisks = [&] { moments.emplace_back(CopyDisks(disks), stepsDone); };
  {
    // Removes the hook even if the scenario throws. The checks commit as well and must not add
    // moments.
    const OnLeave stop([] { KeyValueStore::beforeCommit = nullptr; });
    KeyValueStore::beforeCommit = [&](const fs::path& file) {
      if (file.stem() != "cache") copyDisks();
    };
    scenario();
  }
  copyDisks();
  // Guards against a hook that is no longer called, which would leave just the final copy and
  // prove very little.
  ASSERT_GT(moments.size(), 3u);
  for (const auto& moment : moments) {
    SCOPED_TRACE("The process ended before commit " + moment.first.filename().string());
    // Each check starts from a copy of its own, so what one check writes cannot reach the next.
    std::tie(disks, stepsDone) = moment;
    check();
  }
}

}  // namespace Vexo::Pimlo
