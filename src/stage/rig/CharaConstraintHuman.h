#pragma once

#include "engine/objects/SceneObject.h"

class CharaModel;

// Keeps a figure full where it bends: corrective bones at elbows, knees and buttocks move, turn and grow with the bend
// of forearms, lower legs and thighs. Stands on the model's top object.
class CharaConstraintHuman : public engine::Component {
 public:
  // A target belongs to the reference of the same index.
  enum class TargetType : int32_t { L_Elbow_m, L_Knee_m, L_Buttock_m, R_Elbow_m, R_Knee_m, R_Buttock_m, sizeOf };
  enum class ReferenceType : int32_t { L_ForeArm, L_Leg, L_UpLeg, R_ForeArm, R_Leg, R_UpLeg, sizeOf };

  // What a bend of 90 degrees does. What is left as it is here is never written.
  struct Param {
    engine::Vector3 move{0, 0, 0};
    engine::Vector3 rotate{0, 0, 0}; // degrees
    engine::Vector3 scale{1, 1, 1};
    DESCRIBE(Param, move, rotate, scale)
  };

  Param elbow, knee, buttockForward, buttockBack, buttockSide;
  std::vector<engine::Ref<engine::SceneObject>> targets;    // by TargetType
  std::vector<engine::Ref<engine::SceneObject>> references; // by ReferenceType

  void OnCreated() override;
  void OnLateFrame() override;

  COMPONENT(CharaConstraintHuman, Component, elbow, knee, buttockForward, buttockBack, buttockSide, targets, references)

 private:
  // As the template has them.
  struct DefaultValues {
    float referenceAngle = 0;
    engine::Vector3 targetPosition, targetAngles, targetScale;
  };

  bool Has(TargetType type) const;
  float GetRefValue(TargetType type) const;
  void Bend(TargetType type, const Param& param);
  void BendButtock(TargetType type);

  engine::Ref<CharaModel> charaModel_;
  DefaultValues defaults_[int(TargetType::sizeOf)];
};
