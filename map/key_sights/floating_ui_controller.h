#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/canvas/forward.h"
#include "platform/motion/tween.h"
#include "platform/scene/scenes.h"
#include "platform/world/forward.h"

namespace Vexo::Pimlo {

// FloatingUiController keeps elements of the map's interface over their points of the diorama while the
// camera turns.

class FloatingElementController;
class ISoundService;
class MapCameraSceneController;
class SafeZone;

// Marks the parent of all floating elements. The object fills the canvas.
class FloatingUiRootView final : public Component {};

class FloatingUiController {
 public:
  void Inject(Injector& i) { i(container, soundService); }

  void Init(FloatingUiRootView& view, MapCameraSceneController& mapCamera);
  // Destroys the elements. Their controllers must not be used afterwards.
  void Dispose();

  // The element is a copy of the template, and is hidden until it is shown.
  template <class Controller>
  Controller& Create(const Template& elementTemplate) {
    const std::shared_ptr<Controller> element = container->Create<Controller>();
    Add(element, elementTemplate);
    return *element;
  }
  void Show(bool isVisible);

 private:
  void Add(std::shared_ptr<FloatingElementController> element, const Template& elementTemplate);

  Container* container = nullptr;
  ISoundService* soundService = nullptr;

  Handle<FloatingUiRootView> root;
  Handle<Camera> camera;
  std::vector<std::shared_ptr<FloatingElementController>> elements;
  Lifetime lifetime;
};

// One floating element. Its object has to be anchored at the lower left corner.
class FloatingElementController {
 public:
  virtual ~FloatingElementController() = default;

  void InitElement(Object& view, Camera& mapCamera);
  virtual void Dispose();

  // Lets the element pop up or shrink away.
  virtual void Show(bool isVisible);
  void SetWorldPosition(Vec3 position);
  void UpdatePosition();

 protected:
  Vec2 WorldToCanvasPosition(Vec3 position) const;

  Handle<Object> element;
  Vec2 screenOffset;  // in units of the canvas
  Tween animationTween;

 private:
  Handle<Camera> camera;
  Handle<Canvas> canvas;
  Vec3 worldPosition;
};

class MessageView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> text;
  Handle<Group> canvasGroup;
};

// Shows a few words over a point of the diorama, which rise and fade. The template is `map/message`.
class MessageController final : public FloatingElementController {
 public:
  // The message is moved as far as needed to stay within the safe zone.
  void ShowMessage(std::string message, Vec3 position, const SafeZone& safeZone);
  // A message does not come back with the rest of the interface.
  void Show(bool isVisible) override;
};

}  // namespace Vexo::Pimlo
