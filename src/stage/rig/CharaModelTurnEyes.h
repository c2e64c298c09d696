#pragma once

#include "engine/objects/SceneObject.h"

// How an eye moves and turns to look into one direction; the angles are in degrees.
struct CharaModelTurnEyesData {
  float moveUD = 0;
  float moveFB = 0;
  float moveLR = 0;
  float rotLR = 0;
  float rotUD = 0;

  CharaModelTurnEyesData Lerp(const CharaModelTurnEyesData& to, float t) const;
  CharaModelTurnEyesData Scaled(float s) const;
};

// Turns the eyes of a model to what they look at, after the motion and the body's own turn. CharaModel adds it to
// itself; CharaModelLookAtIK says where to look.
class CharaModelTurnEyes : public engine::Component {
 public:
  using Data = CharaModelTurnEyesData;
  struct DataLR {
    Data eyeL, eyeR;

    DataLR Lerp(const DataLR& to, float t) const { return {eyeL.Lerp(to.eyeL, t), eyeR.Lerp(to.eyeR, t)}; }
    DataLR Scaled(float s) const { return {eyeL.Scaled(s), eyeR.Scaled(s)}; }
    // Looking left becomes looking right.
    DataLR Swapped() const;
  };
  // Looking right mirrors looking left.
  struct Settings {
    DataLR lookUp, lookDown, lookLeft, lookLeftUp, lookLeftDown;
  };
  static const Settings s_settings;

  engine::Ref<engine::SceneObject> target; // where it is, counts before targetPos
  engine::Vector3 targetPos{0, 0, 0};      // in the world
  float weight = 1;                        // 0: the eyes move as the motion says

  void Apply(const Settings& settings);
  // Looks straight ahead.
  void SetDefault();

  void OnCreated() override;
  void OnLateFrame() override { Apply(s_settings); }

  COMPONENT(CharaModelTurnEyes, Component, target, targetPos, weight)

 private:
  struct Eye {
    engine::Ref<engine::SceneObject> bone;
    engine::Vector3 defaultPos{0, 0, 0};
    engine::Vector3 defaultRot{0, 0, 0};

    void Take(engine::SceneObject& eye);
    void Set(const Data& data) const;
  };

  engine::Ref<engine::SceneObject> head_;
  Eye eyeL_, eyeR_;
  // Between the eyes, as seen from the head.
  engine::Vector3 eyeLocalPos_{0, 0, 0};
  engine::Vector3 eyeLocalUp_{0, 0, 0};
  engine::Vector3 eyeLocalLeft_{0, 0, 0};
};
