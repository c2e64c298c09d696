#pragma once

#include "engine/objects/SceneObject.h"

// Keeps legs from coming through a long skirt. Its bones form a ring around the body, seen from above; where a leg
// leaves the ring, the bones there are turned outwards, and back again when it returns.
class CharaConstraintLongSkirt : public engine::Component {
 public:
  struct Effect {
    int32_t boneIndex = 0;
    engine::Vector3 angleFactor{0, 0, 0}; // degrees for each centimetre beyond the ring
    DESCRIBE(Effect, boneIndex, angleFactor)
  };

  // What a point does that leaves the ring between that bone and the next one.
  struct PointEffects {
    int32_t hitBoneIndex = 0;
    std::vector<Effect> effects;
    DESCRIBE(PointEffects, hitBoneIndex, effects)
  };

  // A corner of the ring.
  struct Bone {
    engine::Ref<engine::SceneObject> target;
    engine::Vector2 offset{0, 0}; // to the corner
    std::vector<Effect> effects;  // of points that have none of their own here

    engine::Ref<engine::SceneObject> lineTarget;   // where the corner is
    engine::Ref<engine::SceneObject> effectTarget; // what is turned
    engine::Vector2 pos2D{0, 0};
    engine::Quaternion baseRotate; // without the effect
    engine::Quaternion effectRotate;
    bool effecting = false; // turned in this frame

    DESCRIBE(Bone, target, offset, effects)
  };

  // A bone of the leg.
  struct Point {
    engine::Vector2 basePos{0, 0}; // inside the ring
    engine::Ref<engine::SceneObject> target;
    std::vector<PointEffects> effects;
    DESCRIBE(Point, basePos, target, effects)
  };

  // Which axes of the centre span the plane of the ring: 0, 1 and 2 for x, y and z.
  struct AxisIdx {
    int32_t x = 0;
    int32_t y = 2;
    DESCRIBE(AxisIdx, x, y)
  };

  struct Data {
    std::vector<Bone> bones;
    std::vector<Point> points;
    int32_t boneDepth = 0; // so many children below a bone is its corner,
    engine::Vector2 boneScale{1, 1};
    float boneOffset = 0;
    engine::Ref<engine::SceneObject> center;
    AxisIdx centerAxisIdx;
    engine::Vector2 centerAxisMul{1, 1};
    int32_t effectDepth = 0; // and so many what is turned
    engine::Vector3 effectScale{0, 0, 0};

    engine::SceneObject* GetBone(int index) const { return GetBone(bones[index].target.Get()); }
    engine::SceneObject* GetBone(engine::SceneObject* transform) const;
    engine::SceneObject* GetEffectBone(int index) const;
    engine::Vector2 To2DCenterAxis(const engine::Vector3& local) const;
    engine::Vector2 To2DInCenter(const engine::Vector3& position) const;
    engine::Vector2 To2DInCenter(const Bone& bone) const;

    DESCRIBE(Data, bones, points, boneDepth, boneScale, boneOffset, center, centerAxisIdx, centerAxisMul, effectDepth,
             effectScale)
  };

  Data data;

  void Init();

  void OnCreated() override;
  void OnLateFrame() override;

  COMPONENT(CharaConstraintLongSkirt, Component, data)

 private:
  // Whether the point leaves the ring there, and where.
  bool Crosses(const Point& point, const engine::Vector2& position, const Bone& from, const Bone& to,
               engine::Vector2& hit) const;
  void Follow(const Point& point);
  void Apply(float t, const std::vector<Effect>& effects, float beyond);
  void Relax(Bone& bone) const;

  int disableFrame_ = 0; // left until it begins
};
