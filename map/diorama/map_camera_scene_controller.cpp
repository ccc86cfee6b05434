#include "map/diorama/map_camera_scene_controller.h"

#include <algorithm>
#include <cmath>

#include "app/scene/event_system_service.h"
#include "platform/world/camera.h"
#include "ui/helpers/elements.h"

namespace Vexo::Pimlo {

static constexpr float flightSeconds = 1;

// Interpolates between two poses. Position, angles and distance each have their own share of the way.
static CameraPose Mix(const CameraPose& from, const CameraPose& to, float position, float angle,
                      float distance) {
  return {LerpUnclamped(from.position, to.position, position), LerpUnclamped(from.pitch, to.pitch, angle),
          LerpUnclamped(from.yaw, to.yaw, angle), LerpUnclamped(from.distance, to.distance, distance)};
}

void ScrollWithDioramaRotation::Init(const CameraSettings& newSettings) {
  settings = &newSettings;
  SetEnabled(true);
}

void ScrollWithDioramaRotation::LateUpdate() {
  Vec3 target;
  if (settings && settings->angle != 0) {
    const float turned = settings->angle / 2 + cameraRig->WorldYaw() - settings->startAngle;
    target.y = settings->scrollCurve.At(DeltaAngle(turned, settings->angle) / settings->angle);
  }
  Owner().SetLocalPosition(FIR(Owner().LocalPosition(), target, 0.9f, Run::Current().Delta()));
}

void MapCameraScaler::Fields(FieldVisitor& f) {
  Scaler::Fields(f);
  f.Each(NAMED(referenceFieldOfView, minFieldOfView));
}

bool MapCameraScaler::Scale() {
  camera->SetFieldOfView(std::max(minFieldOfView, referenceFieldOfView * (9.f / 16) / camera->Aspect()));
  return true;
}

void MapCameraRoot::Fields(FieldVisitor& f) {
  f.Each(NAMED(cameraRig, camera, scrolling, positionZoomIn, angleZoomIn, distanceZoomIn));
}

void MapCameraSceneController::Inject(Injector& i) { i(lifeCycleService, eventSystemService); }

void MapCameraSceneController::Init(std::function<float()> newStripPosition, const CameraSettings& settings) {
  stripPosition = std::move(newStripPosition);
  cameraSettings = &settings;
  currentFocus = nullptr;
  sceneRoot->Owner().SetLocalPosition({});
  sceneRoot->Owner().SetLocalAngles({0, settings.startAngle, 0});
  sceneRoot->scrolling->Init(settings);
  SetSceneRootActive(true);
  lifeCycleService->Register(lifetime, *this);
  overview = settings.Overview(stripPosition());
  Show(overview);
}

void MapCameraSceneController::Dispose() {
  sceneRoot->scrolling->Dispose();
  stripPosition = nullptr;
  eventSystemService->Enable<MapCameraSceneController>(true);
}

void MapCameraSceneController::OnUpdate(float) {
  if (ZoomIn() || !cameraSettings) return;
  overview = cameraSettings->Overview(stripPosition());
  sceneRoot->cameraRig->SetLocalAngles({overview.pitch, overview.yaw, 0});
  cameraMoved.Raise();
}

void MapCameraSceneController::SetToZoomIn(const KeySightCameraFocus& focus) {
  sceneRoot->scrolling->SetEnabled(false);
  currentFocus = &focus;
  UpdateCameraZoomInKeysight(1);
}

void MapCameraSceneController::AnimateZoomIn(const KeySightCameraFocus& focus) {
  flight.Complete();
  sceneRoot->scrolling->SetEnabled(false);
  currentFocus = &focus;
  flight = Fly([this](float way) { UpdateCameraZoomInKeysight(way); });
}

Tween MapCameraSceneController::AnimateZoomOut() {
  flight.Complete();
  if (!ZoomIn()) return Sequence();
  overview = cameraSettings->Overview(stripPosition());
  return Fly([this](float way) { UpdateCameraZoomInKeysight(1 - way); }).AppendCall([this] {
    currentFocus = nullptr;
    sceneRoot->scrolling->SetEnabled(true);
  });
}

void MapCameraSceneController::AnimateSwitch(const KeySightCameraFocus& next, std::function<void()> halfWay) {
  flight.Complete();
  const CameraPose from = currentFocus->Pose(), to = next.Pose();
  currentFocus = &next;
  flight = Fly([this, from, to](float way) {
             Show(Mix(from, to, way, way, way));
           }).InsertCall(flightSeconds / 2, std::move(halfWay));
}

Tween MapCameraSceneController::Fly(std::function<void(float)> move) {
  eventSystemService->Enable<MapCameraSceneController>(false);
  return Sequence()
      .Append(TweenWay(flightSeconds, std::move(move)))
      .AppendCall([this] { eventSystemService->Enable<MapCameraSceneController>(true); })
      .On(lifetime);
}

void MapCameraSceneController::UpdateCameraZoomInKeysight(float zoom) {
  const MapCameraRoot& root = *sceneRoot;
  Show(Mix(overview, currentFocus->Pose(), root.positionZoomIn.At(zoom), root.angleZoomIn.At(zoom),
           Clamp01(root.distanceZoomIn.At(zoom))));
}

void MapCameraSceneController::Show(const CameraPose& pose) {
  sceneRoot->cameraRig->SetWorldPosition(pose.position);
  sceneRoot->cameraRig->SetLocalAngles({pose.pitch, pose.yaw, 0});
  Object& camera = Camera().Owner();
  camera.SetLocalPosition({camera.LocalPosition().XY(), pose.distance});
}

}  // namespace Vexo::Pimlo
