#include "map/diorama/camera_settings.h"

namespace Vexo::Pimlo {

void CameraSettings::Fields(FieldVisitor& f) {
  f.Each(NAMED(rigPosition, rigPitch, cameraDistance, startAngle, angle, scrollCurve));
}

CameraPose CameraSettings::Overview(float stripPosition) const {
  return {rigPosition, rigPitch, angle * (0.5f - stripPosition), cameraDistance};
}

void KeySightCameraFocus::Fields(FieldVisitor& f) {
  f.Each(NAMED(cameraAngle, cameraTilt, distance, cameraTarget));
}

}  // namespace Vexo::Pimlo
