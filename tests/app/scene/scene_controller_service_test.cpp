/*
 * Checks how SceneControllerService loads, stacks, deactivates and unloads scenes. The fixture
 * puts small scenes at addresses that match the controllers' names, and Open runs frames until a
 * load is over. Loading closes the input gate for its duration, puts the controller into the
 * container and gives its canvas the next sorting order. Other tests cover scenes that bring
 * services and further scenes with them, loads that overlap, fail or are cancelled, and a command
 * that closes the screen it was started from.
 */
#include "app/scene/scene_controller_service.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/core/command.h"
#include "app/scene/event_system_service.h"
#include "platform/canvas/canvas.h"
#include "platform/canvas/touches.h"
#include "platform/headless/headless.h"
#include "platform/scene/template.h"

namespace Vexo::Pimlo {

using testing::HasSubstr;

struct Opera {};

class LobbySceneController : public SceneController<UIScreenSceneRoot>, public IDisposable {
 public:
  void Inject(Injector& i) override {
    // Optional, since Opera is bound just while the House is open. On its own the lobby gets null.
    i.Optional(opera);
    injections++;
  }
  void Dispose() override { disposals++; }

  Opera* opera = nullptr;
  int injections = 0, disposals = 0;
  // Watched from outside through a weak pointer, to see whether an unloaded controller lets go of
  // its contents.
  std::shared_ptr<int> programme;
};
class BalconySceneController : public SceneController<UIScreenSceneRoot> {};
// The marker interface keeps it open when another load deactivates or unloads the other scenes.
class GhostSceneController : public SceneController<SceneRoot>, public IDontDestroyOnLoad {};
class MissingSceneController : public SceneController<SceneRoot> {};

class CloakroomSceneController : public SceneController<UIScreenSceneRoot> {
 public:
  // Required, unlike the opera: without a lobby in the container this throws NotFound.
  void Inject(Injector& i) override { i(lobby); }
  LobbySceneController* lobby = nullptr;
};

class HouseSceneController : public ContextSceneController<UIScreenSceneRoot> {
 public:
  std::vector<SceneControllerType> GetSubSceneControllerTypes() const override {
    // The cloakroom comes first though it needs the lobby, so injection has to wait until both
    // controllers are known.
    return {SceneControllerType::Of<CloakroomSceneController>(),
            SceneControllerType::Of<LobbySceneController>()};
  }
  // Has to happen before the lobby is injected, or its opera would be null.
  void Bind(Container& container) override { container.Bind<Opera>(); }
  void Unbind(Container& container) override { container.Unbind<Opera>(); }
};

class SceneControllerServiceTest : public testing::Test {
 protected:
  SceneControllerServiceTest() {
    RegisterComponent<SceneRoot>();
    RegisterComponent<UIScreenSceneRoot>();
    RegisterComponent<Canvas>();
    // Palace belongs to no controller of that name. It serves as a second address for the House.
    for (const char* address : {"Lobby", "Cloakroom", "Balcony", "House", "Palace"})
      app.PutScene(address, R"({"name": "Root", "components": [
        {"is": "UIScreenSceneRoot", "Canvas": "root"}, {"is": "Canvas"}], "id": "root"})");
    app.PutScene("Ghost", R"({"name": "Ghost", "components": [{"is": "SceneRoot"}]})");
    container.Bind<IEventSystemService>().To<EventSystemService>();
    container.Get<IEventSystemService>()->Init(&Run::Current().Get<Touches>());
    container.Bind<SceneControllerService>();
    service = container.Get<SceneControllerService>();
    // This mapping finds the address from the type's name: LobbySceneController leads to "Lobby".
    service->Init(std::make_shared<TypeNameSceneAddressMapping>());
  }

  template <class T>
  T* Open(LoadOption option = LoadOption::None, std::string address = {}) {
    // An empty address leaves the choice to the mapping.
    const Task<T*> load = service->LoadAsync<T>(option, std::move(address));
    app.RunUntil([&] { return load.IsOver(); });
    // Throws the error of a load that failed, which is what EXPECT_THROW relies on.
    return load.Take();
  }
  bool InputIsOpen() { return container.Get<IEventSystemService>()->IsEnabled(); }
  static int OrderOf(const SceneController<UIScreenSceneRoot>& c) { return c.sceneRoot->canvas->GetOrder(); }

  Headless app;
  // Belongs to the current run, so it must stay below the application that starts the run.
  Container& container = Run::Current().Get<Container>();
  SceneControllerService* service = nullptr;
};

TEST_F(SceneControllerServiceTest, OpensAScreenAgainOnTopOfTheOthers) {
  const Task<LobbySceneController*> first = service->LoadAsync<LobbySceneController>();
  const Task<BalconySceneController*> second = service->LoadAsync<BalconySceneController>();
  // The gate closes with the call itself, before the next frame could bring a touch.
  EXPECT_FALSE(InputIsOpen());
  app.RunUntil([&] { return first.IsOver() && second.IsOver(); });
  EXPECT_TRUE(InputIsOpen());
  LobbySceneController* lobby = first.Take();
  EXPECT_EQ(OrderOf(*lobby), 1);
  EXPECT_EQ(OrderOf(*second.Take()), 2);
  EXPECT_EQ(Open<LobbySceneController>(), lobby);
  // Opening it again creates no second lobby but gives the old one the next order, 3, above the
  // balcony's 2.
  EXPECT_EQ(OrderOf(*lobby), 3);
  EXPECT_EQ(container.Get<LobbySceneController>(), lobby);
}

// As when two toasts come close together.
TEST_F(SceneControllerServiceTest, TwoLoadsOfOneScreenShareIt) {
  const std::size_t objects = app.Count().objects;
  const Task<LobbySceneController*> first = service->LoadAsync<LobbySceneController>();
  const Task<LobbySceneController*> second = service->LoadAsync<LobbySceneController>();
  app.RunUntil([&] { return first.IsOver() && second.IsOver(); });
  EXPECT_EQ(first.Take(), second.Take());
  // Two loads, one scene object. Both loads took a sorting order, though, so the screen ends at 2.
  EXPECT_EQ(app.Count().objects, objects + 1);
  EXPECT_EQ(OrderOf(*second.Take()), 2);
  EXPECT_TRUE(InputIsOpen());
}

TEST_F(SceneControllerServiceTest, AContextBringsItsScenesAndServices) {
  GhostSceneController* ghost = Open<GhostSceneController>();
  HouseSceneController* house = Open<HouseSceneController>();
  auto* lobby = service->GetActiveSceneController<LobbySceneController>();
  ASSERT_TRUE(lobby);
  EXPECT_TRUE(lobby->opera);
  EXPECT_EQ(container.Get<CloakroomSceneController>()->lobby, lobby);  // though it was loaded first
  EXPECT_GT(OrderOf(*house), OrderOf(*lobby));

  // Deactivating the House takes its context along: the lobby is disposed and Opera unbound. The
  // ghost is exempt.
  Open<BalconySceneController>(LoadOption::DeactivateOtherSceneControllers);
  EXPECT_FALSE(house->IsSceneRootActive());
  EXPECT_EQ(lobby->disposals, 1);
  EXPECT_FALSE(container.Has<Opera>());
  EXPECT_TRUE(ghost->IsSceneRootActive());

  // Another address replaces the scene, and the controller stays.
  const Handle<SceneRoot> oldRoot = house->GetSceneRoot();
  EXPECT_EQ(Open<HouseSceneController>(LoadOption::None, "Palace"), house);
  EXPECT_TRUE(oldRoot.IsGone());
  EXPECT_TRUE(container.Has<Opera>());

  Open<BalconySceneController>(LoadOption::UnloadOtherSceneControllers);
  // The ghost and the balcony are left. With the other canvases gone, the sorting orders start
  // again at 1.
  EXPECT_EQ(service->LoadedSceneControllerCount(), 2u);
  EXPECT_EQ(service->LatestCanvasSortingOrder(), 1);
  EXPECT_EQ(service->GetLoadedController<HouseSceneController>(), nullptr);
}

TEST_F(SceneControllerServiceTest, TheGateStaysClosedForASecondLoadOfOneType) {
  const Task<HouseSceneController*> first = service->LoadAsync<HouseSceneController>();
  const Task<HouseSceneController*> second =
      service->LoadAsync<HouseSceneController>(LoadOption::None, "Palace");
  app.RunUntil([&] { return first.IsOver(); });
  // A different address can't share the first load and has to come after it. The gate must not
  // open in between, or touches would reach a screen about to be replaced.
  ASSERT_FALSE(second.IsOver());
  EXPECT_FALSE(InputIsOpen());
  app.RunUntil([&] { return second.IsOver(); });
  EXPECT_TRUE(InputIsOpen());
}

TEST_F(SceneControllerServiceTest, AnUnloadedControllerHoldsNothingAndIsUsedAgain) {
  LobbySceneController* lobby = Open<LobbySceneController>();
  lobby->programme = std::make_shared<int>();
  const std::weak_ptr<int> programme = lobby->programme;
  Open<BalconySceneController>(LoadOption::UnloadOtherSceneControllers);
  // The controller's contents are gone, but the object stays at its place in memory, which is why
  // the old pointer can still be used below.
  EXPECT_TRUE(programme.expired());
  EXPECT_FALSE(lobby->IsSceneRootActive());
  // The unloaded lobby is no longer in the container, so the cloakroom can't be injected.
  EXPECT_THROW(Open<CloakroomSceneController>(), NotFound);
  EXPECT_EQ(Open<LobbySceneController>(), lobby);
  // Back at 0 as in a fresh controller.
  EXPECT_EQ(lobby->disposals, 0);
}

class GoUpstairsCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(service); }
  std::string* story = nullptr;

 private:
  Task<> ExecuteInternal() override {
    // Makes sure that the command is still at work when its caller has dropped it.
    co_await NextFrame();
    co_await service->LoadAsync<BalconySceneController>(LoadOption::DeactivateOtherSceneControllers);
    *story += "arrived";
  }
  SceneControllerService* service = nullptr;
};

static Task<> LeaveLobby(Container* container, std::string* story) {
  // Runs when the coroutine is destroyed, so "left" marks the moment at which the lobby's lifetime
  // cancels it.
  const OnLeave guard([story] { *story += "left, "; });
  Task<> going;
  {
    // The pointer ends with this block while the command is still running, so the running task has
    // to keep the command alive.
    const auto command = container->Create<GoUpstairsCommand>();
    command->story = story;
    going = command->Execute();
  }
  // The lobby closes while this waits. The line below must not run, but the command must still
  // arrive.
  co_await std::move(going);
  *story += " and went on in the lobby";
}

TEST_F(SceneControllerServiceTest, ACommandOutlivesTheScreenThatItCloses) {
  std::string story;
  // Tied to the lobby's lifetime, which ends when the command deactivates that screen.
  Open<LobbySceneController>()->lifetime.Run(LeaveLobby(&container, &story));
  app.Run(0.2);
  EXPECT_EQ(story, "left, arrived");
  EXPECT_TRUE(InputIsOpen());
}

TEST_F(SceneControllerServiceTest, AnUnloadCancelsWhatIsStillLoading) {
  const std::size_t objects = app.Count().objects;
  const Task<LobbySceneController*> load = service->LoadAsync<LobbySceneController>();
  // Comes in the same frame as the load, before the scene is there.
  service->UnloadAsync<LobbySceneController>(UnloadOption::Unload).Detach();
  app.RunUntil([&] { return load.IsOver(); });
  // A cancelled load gives null and throws nothing.
  EXPECT_EQ(load.Take(), nullptr);
  app.Step();
  // Nothing of the half-loaded scene may stay behind.
  EXPECT_EQ(app.Count().objects, objects);
  EXPECT_EQ(service->LoadingSceneControllerCount(), 0u);
  EXPECT_TRUE(InputIsOpen());
}

TEST_F(SceneControllerServiceTest, AMissingSceneLeavesTheInputOpen) {
  const Task<MissingSceneController*> load = service->LoadAsync<MissingSceneController>();
  app.RunUntil([&] { return load.IsOver(); });
  try {
    load.Take();
    ADD_FAILURE();
  } catch (const Error& error) {
    // "Missing" is the address found from the type's name, and the fixture has put no scene there.
    EXPECT_STREQ(error.what(), "This scene is not valid. Perhaps it is not an addressable? Missing");
  }
  // A failed load must give back its claim on the gate too, or the player could touch nothing any
  // more.
  EXPECT_TRUE(InputIsOpen());
  EXPECT_EQ(service->LoadingSceneControllerCount(), 0u);
}

TEST_F(SceneControllerServiceTest, TheGateOpensWhenNoClaimIsLeft) {
  IEventSystemService& gate = *container.Get<IEventSystemService>();
  // Claims go by type and aren't counted: two from Opera are lifted by a single release.
  gate.Enable<Opera>(false);
  gate.Enable<Opera>(false);
  gate.Enable<SceneRoot>(false);
  gate.Enable<Opera>(true);
  // A release without a type doesn't lift the claim of SceneRoot, so the gate stays closed.
  gate.Enable(true);
  EXPECT_FALSE(gate.IsEnabled());
  gate.Enable<SceneRoot>(true);
  EXPECT_TRUE(gate.IsEnabled());
}

}  // namespace Vexo::Pimlo
