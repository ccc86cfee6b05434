#include "app/scene/scene_controller_service.h"

#include <algorithm>

#include "app/scene/event_system_service.h"
#include "platform/base/log.h"
#include "platform/canvas/canvas.h"

namespace Vexo::Pimlo {

static Scenes& AllScenes() { return Run::Current().Get<Scenes>(); }

void SceneControllerService::Dispose() {
  for (const Loaded& loaded : std::vector<Loaded>(loadedSceneControllers))
    if (auto* disposable = dynamic_cast<IDisposable*>(loaded.controller);
        disposable && loaded.controller->IsSceneRootActive())
      disposable->Dispose();
}

Task<ISceneController*> SceneControllerService::LoadClaimingInput(SceneControllerType type,
                                                                  LoadOption loadOption,
                                                                  std::string sceneAddress) {
  LogInfo("Load '" + type.Name() + "'.");
  const OnLeave blocked = eventSystemService ? eventSystemService->BlockInput() : OnLeave([] {});
  co_return co_await LoadAsync(type, loadOption, CancelSource(), std::move(sceneAddress));
}

Task<ISceneController*> SceneControllerService::Load(SceneControllerType type, LoadOption loadOption,
                                                     CancelSource source, std::string sceneAddress,
                                                     Role role) {
  const int id = ++lastId;
  pendingLoads.push_back({type, source, id});
  const OnLeave finished([this, id] {
    std::erase_if(pendingLoads, [&](const PendingLoad& pending) { return pending.id == id; });
  });
  while (FirstPendingOf(type).id != id) co_await NextFrame();

  if (loadOption == LoadOption::DeactivateOtherSceneControllers)
    co_await UnloadAllAsync(UnloadOption::Deactivate, type);
  if (loadOption == LoadOption::UnloadOtherSceneControllers) {
    co_await UnloadAllAsync(UnloadOption::Unload, type);
    latestCanvasSortingOrder = 0;
  }
  if (source.IsCancelled()) co_return nullptr;

  ISceneController* loaded = FindLoaded(type);
  if (loaded && !sceneAddress.empty() && loaded->GetSceneAddress() != sceneAddress) {
    const Handle<Scene> oldScene = loaded->GetSceneInstance();
    loaded->lifetime.End();
    loaded->ResetSceneInstance();
    co_await AllScenes().Unload(oldScene);
  }
  try {
    co_return co_await CreateController(type, source, std::move(sceneAddress), role);
  } catch (const Cancelled&) {
    LogInfo("Canceled loading " + type.Name());
  }
  co_return nullptr;
}

Task<ISceneController*> SceneControllerService::CreateController(SceneControllerType type,
                                                                 CancelSource source,
                                                                 std::string sceneAddress, Role role) {
  ISceneController* controller = FindLoaded(type);
  if (!controller || !controller->IsSceneInstanceValid()) {
    if (sceneAddress.empty()) sceneAddress = sceneAddressMapping->GetSceneAddressForSceneControllerType(type);
    const Handle<Scene> scene = co_await AllScenes().Load(sceneAddress, source.Token());
    if (!scene) throw Error("This scene is not valid. Perhaps it is not an addressable? " + sceneAddress);
    if (!controller) controller = &BindController(type);
    controller->SetupSceneInstance(scene, sceneAddress);
  }
  SceneRoot* root = controller->GetSceneRoot();
  if (!root)
    throw Error("The first object of the scene " + sceneAddress + " lacks the root of " + type.Name());

  if (auto* context = dynamic_cast<IInjectionContext*>(controller)) {
    container->BindValue(*context);
    context->Bind(*container);
  }
  PutBelowLaterScreens(*root);
  co_await LoadSubScenes(*controller, source);
  PutOnTop(*root);
  if (role == Role::Main) FillWithSubScenes(*controller);
  for (const auto& [id, hook] : std::vector(sceneRootHooks)) hook(*root);
  co_return controller;
}

ISceneController& SceneControllerService::BindController(const SceneControllerType& type) {
  ResetIfUnloaded(type);
  std::shared_ptr<ISceneController>& controller = made[type.Index()].controller;
  if (!controller) controller = type.Make();
  loadedSceneControllers.push_back({type, controller.get()});
  container->BindValue(type, controller);
  container->FillAvailable(*controller);  // it may be disposed before its load has ended
  return *controller;
}

void SceneControllerService::ResetIfUnloaded(const SceneControllerType& type) {
  Made& entry = made[type.Index()];
  if (!std::exchange(entry.needsReset, false)) return;
  type.Renew(*entry.controller);
  container->FillAvailable(*entry.controller);
}

// This waits until the whole group is loaded, so that its controllers may name each other.
void SceneControllerService::FillWithSubScenes(ISceneController& controller) {
  if (const auto* group = dynamic_cast<const ISceneGroup*>(&controller))
    for (const SceneControllerType& subType : group->GetSubSceneControllerTypes())
      if (ISceneController* sub = FindLoaded(subType)) FillWithSubScenes(*sub);
  container->Fill(controller);
}

Task<> SceneControllerService::LoadSubScenes(const ISceneController& controller, CancelSource source) {
  const auto* group = dynamic_cast<const ISceneGroup*>(&controller);
  if (!group) co_return;
  for (const SceneControllerType& subType : group->GetSubSceneControllerTypes()) {
    co_await Load(subType, LoadOption::None, source, "", Role::SubScene);
    source.Token().Check();
  }
}

// A world scene may have a canvas, too. That canvas gets the present sorting order, so that its own
// sub-scenes and whatever is opened later lie above it.
void SceneControllerService::PutBelowLaterScreens(const SceneRoot& root) const {
  if (dynamic_cast<const UIScreenSceneRoot*>(&root)) return;
  for (Canvas* canvas : root.Owner().AllBelow<Canvas>()) canvas->SetOrder(latestCanvasSortingOrder);
}

void SceneControllerService::PutOnTop(SceneRoot& root) {
  const auto* screen = dynamic_cast<const UIScreenSceneRoot*>(&root);
  if (screen && screen->canvas) screen->canvas->SetOrder(++latestCanvasSortingOrder);
}

Task<> SceneControllerService::Unload(SceneControllerType type, UnloadOption unloadOption) {
  CancelPending(type);
  ISceneController* controller = FindLoaded(type);
  if (!controller) co_return;
  if (const auto* group = dynamic_cast<const ISceneGroup*>(controller))
    for (const SceneControllerType& subType : group->GetSubSceneControllerTypes())
      co_await Unload(subType, unloadOption);
  const Loaded loaded{type, controller};
  co_await Remove(loaded, unloadOption);
}

Task<> SceneControllerService::UnloadAllAsync(UnloadOption unloadOption, SceneControllerType loading) {
  for (const PendingLoad& pending : std::vector<PendingLoad>(pendingLoads))
    if (!(pending.type == loading)) CancelPending(pending.type);
  std::vector<AnyTask> removals;
  for (const Loaded& loaded : std::vector<Loaded>(loadedSceneControllers))
    if (!dynamic_cast<IDontDestroyOnLoad*>(loaded.controller))
      removals.push_back(Detached(Remove(loaded, unloadOption)));
  co_await WhenAll(std::move(removals));
}

Task<> SceneControllerService::Remove(Loaded loaded, UnloadOption unloadOption) {
  ISceneController& controller = *loaded.controller;
  if (!FindLoaded(loaded.type)) co_return;  // another unload was faster
  controller.lifetime.End();
  // A hidden controller was already disposed when it was hidden.
  if (controller.IsSceneRootActive()) {
    if (auto* disposable = dynamic_cast<IDisposable*>(&controller)) disposable->Dispose();
    if (auto* context = dynamic_cast<IInjectionContext*>(&controller)) {
      container->Unbind<IInjectionContext>();
      context->Unbind(*container);
    }
  }
  if (unloadOption == UnloadOption::Deactivate) {
    controller.SetSceneRootActive(false);
    co_return;
  }
  container->Unbind(loaded.type);
  std::erase_if(loadedSceneControllers, [&](const Loaded& other) { return other.type == loaded.type; });
  made[loaded.type.Index()].needsReset = true;
  co_await AllScenes().Unload(controller.GetSceneInstance());
  ResetIfUnloaded(loaded.type);  // a frame later, when none of its functions can still be running
}

std::vector<ISceneController*> SceneControllerService::GetActiveSceneControllers() const {
  std::vector<ISceneController*> active;
  for (const Loaded& loaded : loadedSceneControllers)
    if (loaded.controller->IsSceneRootActive()) active.push_back(loaded.controller);
  return active;
}

int SceneControllerService::AddSceneRootHook(SceneRootHook hook) {
  sceneRootHooks.emplace_back(++lastId, std::move(hook));
  return lastId;
}

void SceneControllerService::RemoveSceneRootHook(int id) {
  std::erase_if(sceneRootHooks, [&](const auto& entry) { return entry.first == id; });
}

ISceneController* SceneControllerService::FindLoaded(const SceneControllerType& type) const {
  for (const Loaded& loaded : loadedSceneControllers)
    if (loaded.type == type) return loaded.controller;
  return nullptr;
}

const SceneControllerService::PendingLoad& SceneControllerService::FirstPendingOf(
    const SceneControllerType& type) const {
  return *std::find_if(pendingLoads.begin(), pendingLoads.end(),
                       [&](const PendingLoad& pending) { return pending.type == type; });
}

void SceneControllerService::CancelPending(const SceneControllerType& type) {
  for (PendingLoad& pending : pendingLoads)
    if (pending.type == type) pending.source.Cancel();
}

}  // namespace Vexo::Pimlo
