#pragma once

#include <vector>

#include "engine/draw/InstancedRenderer.h"
#include "engine/effects/LineRenderer.h"
#include "engine/objects/SceneObject.h"

// Ropes with rows of paper lanterns. The ropes sway, and the lanterns swing by curves over the time of the game.
class PaperLanternRenderer : public engine::Component {
 public:
  static constexpr int LinePointDiv = 3;       // points of a rope from one lantern to the next
  static constexpr int LineEndsPointCount = 6; // before the first and behind the last

  struct Group {
    engine::Ref<engine::LineRenderer> lineRenderer; // the rope; while nobody sees it, its lanterns stand still
    engine::Ref<engine::SceneObject> linePointA;    // its ends
    engine::Ref<engine::SceneObject> linePointB;
    // Along the rope, 0 to 1: its sag, and how far it sways up and to the side.
    engine::Curve lineBaseY;
    engine::Curve lineMoveY;
    engine::Curve lineMoveX;
    // Over time: how much of these.
    engine::Curve lineAnimY;
    engine::Curve lineAnimX;
    int32_t itemCount = 0;
    float itemStart = 0; // where the first and the last lantern hang on the rope
    float itemEnd = 1;
    float itemAngleY = 0;          // which way lanterns look and the rope sways
    engine::Curve item1RotAnimZ;   // over time: how the lantern swings
    engine::Curve item2RotAnimZ;   // and its lower part
    engine::Curve itemTimeShift;   // from lantern to lantern, 0 to 1: how far ahead in time each is
    engine::Gradient itemMulColor; // and its colours
    engine::Gradient itemAddColor;

    DESCRIBE(Group, lineRenderer, linePointA, linePointB, lineBaseY, lineMoveY, lineMoveX, lineAnimY, lineAnimX,
             itemCount, itemStart, itemEnd, itemAngleY, item1RotAnimZ, item2RotAnimZ, itemTimeShift, itemMulColor,
             itemAddColor)
  };

  engine::Ref<engine::Mesh> itemMesh1; // a lantern's body
  engine::Ref<engine::Mesh> itemMesh2; // its lower part
  engine::Ref<engine::Material> itemMaterial;
  float itemScale = 0.6f;
  engine::Vector3 item2Pos{0, -0.77f, 0}; // of the lower part, from the body
  std::vector<Group> groups;

  // False when there is nothing to draw.
  bool Setup();
  void UpdateAnim(bool enable_cull);

  void OnCreated() override;
  void OnFrame() override;

 private:
  // A row of lanterns, worked out when it is set up.
  struct Rope {
    engine::Vector3 axisX; // which way it sways
    std::vector<engine::Vector3> rest;
    std::vector<float> addXs, addYs;   // how far each point sways
    std::vector<float> itemTimeShifts; // of each lantern
  };
  Rope MakeRope(const Group& group) const;
  void Move(const Group& group, const Rope& rope, float time, size_t firstItem);
  engine::InstancedRenderer& AddItems(engine::Mesh* mesh);

  std::vector<Rope> ropes_; // of the groups
  engine::Ref<engine::InstancedRenderer> bodies_;
  engine::Ref<engine::InstancedRenderer> lowerParts_;

  COMPONENT(PaperLanternRenderer, Component, itemMesh1, itemMesh2, itemMaterial, itemScale, item2Pos, groups)
};
