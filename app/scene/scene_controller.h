#pragma once

#include <string>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/canvas/forward.h"
#include "platform/inject/injector.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

// Every screen, popup and overlay is a scene with two classes: a SceneRoot, which holds handles to its parts,
// and a SceneController, which drives it. A controller opts into more with the small interfaces at the end.

// Sits on the first root object of a scene, and holds the parts that the controller works with.
class SceneRoot : public Component {};

// The root of a screen or popup, which is put on top of the others whenever it is opened.
class UIScreenSceneRoot : public SceneRoot {
 public:
  void Fields(FieldVisitor& f) override;
  Handle<Canvas> canvas;
};

// SceneControllerService creates a controller with its scene, and fills in its services each time the scene
// is opened. A pointer to a controller stays valid for the whole run. When its scene is unloaded, the
// controller is reset to a new one in the same place, and so releases all that it held.
class ISceneController {
 public:
  virtual ~ISceneController() = default;
  virtual void Inject(Injector&) {}

  virtual void SetupSceneInstance(Handle<Scene> instance, std::string address) = 0;
  virtual const Handle<Scene>& GetSceneInstance() const = 0;
  virtual const std::string& GetSceneAddress() const = 0;
  // Forgets scene and address. The root is still known, though it may be gone.
  virtual void ResetSceneInstance() = 0;
  virtual bool IsSceneInstanceValid() const = 0;

  virtual void SetSceneRootActive(bool isActive) = 0;
  virtual bool IsSceneRootActive() const = 0;
  // Returns null when there is no scene.
  virtual SceneRoot* GetSceneRoot() const = 0;

  // Owns the controller's tasks, tweens and listeners. The service ends it whenever it deactivates, replaces
  // or unloads the scene, just before `Dispose`. It does not end when the controller hides its own root.
  Lifetime lifetime;
};
using SceneControllerType = TypeRef<ISceneController>;

// The base class of all scene controllers:
//   class PopupMessageSceneController : public SceneController<PopupMessageSceneRoot>
template <class TSceneRoot>
class SceneController : public ISceneController {
 public:
  void SetupSceneInstance(Handle<Scene> instance, std::string address) override {
    sceneInstance = std::move(instance);
    sceneAddress = std::move(address);
    const std::vector<Object*> roots = sceneInstance->Roots();
    sceneRoot = roots.empty() ? nullptr : roots.front()->Get<TSceneRoot>();
  }
  const Handle<Scene>& GetSceneInstance() const override { return sceneInstance; }
  const std::string& GetSceneAddress() const override { return sceneAddress; }
  void ResetSceneInstance() override {
    sceneInstance = nullptr;
    sceneAddress.clear();
  }
  bool IsSceneInstanceValid() const override { return sceneInstance && !sceneAddress.empty(); }

  void SetSceneRootActive(bool isActive) override {
    if (sceneRoot) sceneRoot->Owner().SetActive(isActive);
  }
  bool IsSceneRootActive() const override { return sceneRoot && sceneRoot->Owner().IsActiveSelf(); }
  SceneRoot* GetSceneRoot() const override { return sceneRoot.Get(); }

  Handle<TSceneRoot> sceneRoot;

 private:
  Handle<Scene> sceneInstance;
  std::string sceneAddress;
};

// A controller with this interface has sub-scenes that are loaded with it, each with its own controller.
class ISceneGroup {
 public:
  virtual ~ISceneGroup() = default;
  // The sub-scenes are loaded in this order.
  virtual std::vector<SceneControllerType> GetSubSceneControllerTypes() const { return {}; }
};

// A controller with this interface binds services that exist only while its scene is open.
class IInjectionContext {
 public:
  virtual ~IInjectionContext() = default;
  virtual void Bind(Container&) {}
  virtual void Unbind(Container&) {}
};

template <class TSceneRoot>
class ContextSceneController : public SceneController<TSceneRoot>,
                               public ISceneGroup,
                               public IInjectionContext {};

// A controller with this interface is told to clean up when its scene is closed.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

// The scene of a controller with this interface stays when all other scenes are closed.
class IDontDestroyOnLoad {
 public:
  virtual ~IDontDestroyOnLoad() = default;
};

// Finds the address of a controller's scene.
class ISceneAddressMapping {
 public:
  virtual ~ISceneAddressMapping() = default;
  virtual std::string GetSceneAddressForSceneControllerType(const SceneControllerType& type) const = 0;
};

// Derives the address from the class name: PopupMessageSceneController gives "PopupMessage".
class TypeNameSceneAddressMapping final : public ISceneAddressMapping {
 public:
  std::string GetSceneAddressForSceneControllerType(const SceneControllerType& type) const override;
};

}  // namespace Vexo::Pimlo
