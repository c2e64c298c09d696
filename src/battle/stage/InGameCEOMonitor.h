#pragma once

#include "ui/root/Monitor.h"

// One window of a leader's cut-in. Where two of them meet, the line between them is slanted.
class InGameCEOMonitor : public Monitor {
 public:
  enum class SplitPositionType { None, Single, Center, Left, Right };

  SplitPositionType positionType = SplitPositionType::Single;

  // Of the line at its right side, in degrees; 0 where it has none.
  float splitLineAngle() const;

 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override;

  COMPONENT(InGameCEOMonitor, Monitor)
};
