#pragma once

#include <functional>

#include "app/life/life_cycle_service.h"
#include "app/scene/scene_controller.h"
#include "map/diorama/camera_settings.h"
#include "platform/motion/tween.h"
#include "ui/widgets/fitting.h"

namespace Vexo::Pimlo {

// MapCameraSceneController moves the camera of the map. The camera turns with the strip of levels, and flies
// to a key sight and back.

class IEventSystemService;
class ScrollWithDioramaRotation;

class MapCameraRoot final : public SceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Object> cameraRig;
  Handle<Camera> camera;
  Handle<ScrollWithDioramaRotation> scrolling;
  // These lead from the overview at 0 to a key sight at 1, and are run backwards on the way out.
  Curve positionZoomIn, angleZoomIn, distanceZoomIn;
};

// The input gate is closed while the camera flies.
class MapCameraSceneController final : public SceneController<MapCameraRoot>,
                                       public IUpdateHandler,
                                       public IDisposable {
 public:
  void Inject(Injector& i) override;

  // `stripPosition` is asked in every frame for the normalized position of the level list.
  void Init(std::function<float()> stripPosition, const CameraSettings& settings);
  void Dispose() override;

  Vexo::Camera& Camera() const { return *sceneRoot->camera; }
  // True from the start of a zoom in to the end of the zoom out.
  bool ZoomIn() const { return static_cast<bool>(currentFocus); }

  void SetToZoomIn(const KeySightCameraFocus& focus);
  void AnimateZoomIn(const KeySightCameraFocus& focus);
  Tween AnimateZoomOut();
  // Flies from the current key sight to another one, and calls `halfWay` in the middle of the flight.
  void AnimateSwitch(const KeySightCameraFocus& next, std::function<void()> halfWay);

  // Is raised in every frame in which the camera is not zoomed in.
  Event<> cameraMoved;

 private:
  void OnUpdate(float deltaTime) override;
  // The tween holds the input gate closed. `way` runs from 0 to 1.
  Tween Fly(std::function<void(float way)> move);
  void UpdateCameraZoomInKeysight(float zoom);
  void Show(const CameraPose& pose);

  LifeCycleService* lifeCycleService = nullptr;
  IEventSystemService* eventSystemService = nullptr;

  std::function<float()> stripPosition;
  Handle<const CameraSettings> cameraSettings;
  Handle<const KeySightCameraFocus> currentFocus;
  CameraPose overview;  // stands still while the camera is zoomed in
  Tween flight;
};

// Lifts the camera with its rig along the diorama's scroll curve. It is on the top object of the camera's
// scene.
class ScrollWithDioramaRotation final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(cameraRig)); }

  void Init(const CameraSettings& newSettings);
  // Lets the camera sink back to its resting height.
  void Dispose() { settings = nullptr; }

 private:
  void LateUpdate() override;

  Handle<Object> cameraRig;
  Handle<const CameraSettings> settings;
};

// Widens the field of view on tall screens, so that they show as much from left to right as one of 9 : 16.
class MapCameraScaler final : public Scaler {
 public:
  void Fields(FieldVisitor& f) override;
  bool Scale() override;

 private:
  float referenceFieldOfView = 40, minFieldOfView = 40;
};

}  // namespace Vexo::Pimlo
