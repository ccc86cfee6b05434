#include "map/diorama/camera_settings.h"

namespace Vexo::Pimlo {

void CameraSettings::Fields(FieldVisitor& f) {
  f("rigPosition", rigPosition);
  f("rigPitch", rigPitch);
  f("cameraDistance", cameraDistance);
  f("startAngle", startAngle);
  f("angle", angle);
  f("scrollCurve", scrollCurve);
}

CameraPose CameraSettings::Overview(float stripPosition) const {
  return {rigPosition, rigPitch, angle * (0.5f - stripPosition), cameraDistance};
}

void KeySightCameraFocus::Fields(FieldVisitor& f) {
  f("cameraAngle", cameraAngle);
  f("cameraTilt", cameraTilt);
  f("distance", distance);
  f("cameraTarget", cameraTarget);
}

}  // namespace Vexo::Pimlo
