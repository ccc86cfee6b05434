#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "app/scene/scene_controller.h"
#include "platform/async/cancel.h"

namespace Vexo::Pimlo {

// SceneControllerService opens and closes screens, popups and overlays.

class IEventSystemService;

// What happens to the other scenes when one is loaded.
enum class LoadOption { None, DeactivateOtherSceneControllers, UnloadOtherSceneControllers };
// Deactivating hides a scene and keeps it for the next time.
enum class UnloadOption { Deactivate, Unload };

// There is one controller of each type. Opening a scene again reuses it and puts it on top of the others.
// Input is blocked while a scene is loading.
//
//   auto* popup = co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
class SceneControllerService {
 public:
  using SceneRootHook = std::function<void(SceneRoot&)>;

  void Inject(Injector& i) {
    i(container);
    i.Optional(eventSystemService);
  }

  void Init(std::shared_ptr<ISceneAddressMapping> mapping) { sceneAddressMapping = std::move(mapping); }
  // Disposes the controllers whose scenes are open, and leaves the scenes as they are.
  void Dispose();

  // Loads a scene and shows it. If the load is cancelled, because the type was unloaded or another screen
  // replaced all others, this throws `Cancelled`, which ends the caller, too. By default the address follows
  // from the type. Loads and unloads continue when their caller is dropped.
  template <class T>
  Task<T*> OpenAsync(LoadOption loadOption = LoadOption::None, std::string sceneAddress = {}) {
    T* controller = co_await LoadAsync<T>(loadOption, std::move(sceneAddress));
    if (!controller) throw Cancelled();
    co_return controller;
  }
  // The same for callers that have something left to do after a cancelled load: the result is then null.
  template <class T>
  Task<T*> LoadAsync(LoadOption loadOption = LoadOption::None, std::string sceneAddress = {}) {
    ISceneController* controller = co_await Detached(
        LoadClaimingInput(SceneControllerType::Of<T>(), loadOption, std::move(sceneAddress)));
    co_return static_cast<T*>(controller);
  }
  Task<ISceneController*> LoadAsync(SceneControllerType type, LoadOption loadOption, CancelSource source = {},
                                    std::string sceneAddress = {}) {
    return Detached(Load(type, loadOption, source, std::move(sceneAddress), Role::Main));
  }

  template <class T>
  Task<> UnloadAsync(UnloadOption unloadOption) {
    return UnloadAsync(SceneControllerType::Of<T>(), unloadOption);
  }
  Task<> UnloadAsync(SceneControllerType type, UnloadOption unloadOption) {
    return Detached(Unload(type, unloadOption));
  }
  // Closes all scenes except those with IDontDestroyOnLoad. `loading` is the type that is about to replace
  // them.
  Task<> UnloadAllAsync(UnloadOption unloadOption, SceneControllerType loading);

  template <class T>
  T* GetLoadedController() const {
    return static_cast<T*>(FindLoaded(SceneControllerType::Of<T>()));
  }
  // Returns null unless the controller is loaded and its root is shown.
  template <class T>
  T* GetActiveSceneController() const {
    T* controller = GetLoadedController<T>();
    return controller && controller->IsSceneRootActive() ? controller : nullptr;
  }
  std::vector<ISceneController*> GetActiveSceneControllers() const;

  // The hook is called with the root of every scene that is loaded or opened again. Returns the id for
  // removing it.
  int AddSceneRootHook(SceneRootHook hook);
  void RemoveSceneRootHook(int id);

  std::size_t LoadedSceneControllerCount() const { return loadedSceneControllers.size(); }
  std::size_t LoadingSceneControllerCount() const { return pendingLoads.size(); }
  int LatestCanvasSortingOrder() const { return latestCanvasSortingOrder; }
  void ResetCanvasSortingOrder() { latestCanvasSortingOrder = 0; }

 private:
  enum class Role { Main, SubScene };
  struct Loaded {
    SceneControllerType type;
    ISceneController* controller;
  };
  struct Made {
    std::shared_ptr<ISceneController> controller;
    bool needsReset = false;  // its scene was unloaded, and it still holds what it had then
  };
  struct PendingLoad {
    SceneControllerType type;
    CancelSource source;
    int id;
  };

  Task<ISceneController*> LoadClaimingInput(SceneControllerType type, LoadOption loadOption,
                                            std::string sceneAddress);
  Task<ISceneController*> Load(SceneControllerType type, LoadOption loadOption, CancelSource source,
                               std::string sceneAddress, Role role);
  Task<ISceneController*> CreateController(SceneControllerType type, CancelSource source,
                                           std::string sceneAddress, Role role);
  ISceneController& BindController(const SceneControllerType& type);
  void ResetIfUnloaded(const SceneControllerType& type);
  void FillWithSubScenes(ISceneController& controller);
  Task<> LoadSubScenes(const ISceneController& controller, CancelSource source);
  void PutOnTop(SceneRoot& root);
  void PutBelowLaterScreens(const SceneRoot& root) const;
  Task<> Unload(SceneControllerType type, UnloadOption unloadOption);
  Task<> Remove(Loaded loaded, UnloadOption unloadOption);

  ISceneController* FindLoaded(const SceneControllerType& type) const;
  const PendingLoad& FirstPendingOf(const SceneControllerType& type) const;
  void CancelPending(const SceneControllerType& type);

  Container* container = nullptr;
  IEventSystemService* eventSystemService = nullptr;

  std::shared_ptr<ISceneAddressMapping> sceneAddressMapping;
  std::map<std::type_index, Made> made;        // every controller that was ever loaded
  std::vector<Loaded> loadedSceneControllers;  // in the order of loading
  std::vector<PendingLoad> pendingLoads;  // only the first load of a type proceeds; the others wait for it
  std::vector<std::pair<int, SceneRootHook>> sceneRootHooks;
  int latestCanvasSortingOrder = 0;
  int lastId = 0;
};

}  // namespace Vexo::Pimlo
