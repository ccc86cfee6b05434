#pragma once

#include <string>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/inject/injector.h"
#include "platform/scene/scenes.h"

namespace Vexo::Platform {
class Canvas;
}

namespace Vexo::Pimlo {

// Stands on the first root object of every scene and gives its controller the parts it works with.
class SceneRoot : public Platform::Component {};

// The root of a screen or popup, which is put on top of the others whenever it is opened.
class UIScreenSceneRoot : public SceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  Platform::Handle<Platform::Canvas> canvas;
};

// Drives one scene: a screen, a popup, an overlay. SceneControllerService makes it with its scene and fills
// in the services it names each time the scene is opened. A pointer to it stays good for the whole run; when
// its scene is unloaded, it is reset to a newly made one, and so lets go of all that it held.
class ISceneController {
 public:
  virtual ~ISceneController() = default;
  virtual void Inject(Platform::Injector&) {}

  virtual void SetupSceneInstance(Platform::Handle<Platform::Scene> instance, std::string address) = 0;
  virtual const Platform::Handle<Platform::Scene>& GetSceneInstance() const = 0;
  virtual const std::string& GetSceneAddress() const = 0;
  // Forgets scene and address. The root is still known, though it may be gone.
  virtual void ResetSceneInstance() = 0;
  virtual bool IsSceneInstanceValid() const = 0;

  virtual void SetSceneRootActive(bool isActive) = 0;
  virtual bool IsSceneRootActive() const = 0;
  // None without a scene.
  virtual SceneRoot* GetSceneRoot() const = 0;

  // Owns the controller's tasks, tweens and listeners. The service ends it whenever it deactivates, replaces
  // or unloads the scene, just before `Dispose`. It does not end when the controller hides its own root.
  Platform::Lifetime lifetime;
};
using SceneControllerType = Platform::TypeRef<ISceneController>;

// The base of all of them: `class PopupMessageSceneController : public
// SceneController<PopupMessageSceneRoot>`.
template <class TSceneRoot>
class SceneController : public ISceneController {
 public:
  void SetupSceneInstance(Platform::Handle<Platform::Scene> instance, std::string address) override {
    sceneInstance = std::move(instance);
    sceneAddress = std::move(address);
    const std::vector<Platform::Object*> roots = sceneInstance->Roots();
    sceneRoot = roots.empty() ? nullptr : roots.front()->Get<TSceneRoot>();
  }
  const Platform::Handle<Platform::Scene>& GetSceneInstance() const override { return sceneInstance; }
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

  Platform::Handle<TSceneRoot> sceneRoot;

 private:
  Platform::Handle<Platform::Scene> sceneInstance;
  std::string sceneAddress;
};

// A scene that brings others with it, each with a controller of its own.
class ISceneGroup {
 public:
  virtual ~ISceneGroup() = default;
  // In the order of loading.
  virtual std::vector<SceneControllerType> GetSubSceneControllerTypes() const { return {}; }
};

// A scene with services that exist only while it is open.
class IInjectionContext {
 public:
  virtual ~IInjectionContext() = default;
  virtual void Bind(Platform::Container&) {}
  virtual void Unbind(Platform::Container&) {}
};

template <class TSceneRoot>
class ContextSceneController : public SceneController<TSceneRoot>,
                               public ISceneGroup,
                               public IInjectionContext {};

// Something to put right when its scene is closed.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

// Stays when all other scenes are closed.
class IDontDestroyOnLoad {
 public:
  virtual ~IDontDestroyOnLoad() = default;
};

// Where the scene of a controller is found.
class ISceneAddressMapping {
 public:
  virtual ~ISceneAddressMapping() = default;
  virtual std::string GetSceneAddressForSceneControllerType(const SceneControllerType& type) const = 0;
};

// "PopupMessage" for PopupMessageSceneController.
class TypeNameSceneAddressMapping final : public ISceneAddressMapping {
 public:
  std::string GetSceneAddressForSceneControllerType(const SceneControllerType& type) const override;
};

}  // namespace Vexo::Pimlo
