#pragma once

#include "platform/base/curve.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

// CameraSettings and KeySightCameraFocus are authored in a diorama. They tell the map's camera where to
// stand.

// A place of the camera. The camera hangs on a rig and looks along the rig's +z. Angles are in degrees.
struct CameraPose {
  Vec3 position;       // of the rig, in the world
  float pitch = 0;     // positive looks down
  float yaw = 0;       // positive looks right; it is added to the diorama's start angle
  float distance = 0;  // the camera's z on the rig, and so negative
};

// Describes how the diorama is seen while the player swipes the strip of levels.
class CameraSettings final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // The strip's position is 0 with its first button in the middle and 1 with its last.
  CameraPose Overview(float stripPosition) const;

  float startAngle = -10;
  float angle = 40;   // how far the view turns from one end of the strip to the other
  Curve scrollCurve;  // how high the camera is lifted at each position of the strip

 private:
  Vec3 rigPosition;
  float rigPitch = 0, cameraDistance = -30;
};

// Describes how the camera frames the key sight that this component is on.
class KeySightCameraFocus final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  CameraPose Pose() const {
    return {Owner().WorldPosition() + cameraTarget, cameraTilt, cameraAngle, distance};
  }

 private:
  Vec3 cameraTarget;
  float cameraTilt = 0, cameraAngle = 0, distance = 0;
};

}  // namespace Vexo::Pimlo
