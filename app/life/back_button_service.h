#pragma once

#include <functional>
#include <map>

#include "platform/base/event.h"
#include "platform/device/forward.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

// IBackButtonService passes the phone's back key to the front-most screen that wants it. A screen implements
// IBackButtonHandler and registers on a layer.

class IEventSystemService;

class IBackButtonHandler {
 public:
  virtual ~IBackButtonHandler() = default;
  // Returns true if it has used the key. The lower layers are then not asked.
  virtual bool OnBackButtonPressed() = 0;
};

// The highest layer is asked first.
namespace BackButtonLayer {
inline constexpr int systemSheet = 5;
inline constexpr int advertisement = 4;
inline constexpr int tutorial = 3;
inline constexpr int popups = 2;
inline constexpr int puzzle = 1;
inline constexpr int map = 0;
}  // namespace BackButtonLayer

class IBackButtonService {
 public:
  virtual ~IBackButtonService() = default;
  virtual void Init() = 0;
  virtual void Dispose() = 0;
  // Each layer has one handler. A handler that is already registered keeps its layer.
  virtual void Register(IBackButtonHandler& handler, int layer) = 0;
  virtual void Deregister(IBackButtonHandler& handler) = 0;
  // Registers the handler until the lifetime ends.
  void Register(Lifetime& lifetime, IBackButtonHandler& handler, int layer) {
    Register(handler, layer);
    lifetime.OnEnd([this, &handler] { Deregister(handler); });
  }
};

// Raises an event when the back key goes down. It sits on a hidden object of the first scene.
class BackButton final : public Component {
 public:
  void Inject(Injector& i) override { i(phone); }
  Event<> onPressed;

 private:
  void Update() override;
  Phone* phone = nullptr;
};

// Offers the back key to the highest layer first. Nobody gets it while input is blocked.
class BackButtonService final : public IBackButtonService {
 public:
  void Inject(Injector& i) { i(eventSystemService); }

  void Init() override;
  void Dispose() override;
  using IBackButtonService::Register;
  void Register(IBackButtonHandler& handler, int layer) override;
  void Deregister(IBackButtonHandler& handler) override;

 private:
  using Handlers = std::map<int, IBackButtonHandler*, std::greater<>>;

  void HandlePress();
  Handlers::iterator Find(const IBackButtonHandler& handler);

  IEventSystemService* eventSystemService = nullptr;
  Handle<BackButton> backButton;
  Handlers handlers;  // by layer
};

// Can be bound on a device that has no back key.
class NoBackButtonService final : public IBackButtonService {
 public:
  void Init() override {}
  void Dispose() override {}
  using IBackButtonService::Register;
  void Register(IBackButtonHandler&, int) override {}
  void Deregister(IBackButtonHandler&) override {}
};

}  // namespace Vexo::Pimlo
