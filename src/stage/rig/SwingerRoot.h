#pragma once

#include "stage/rig/SwingerPlaneCollider.h"
#include "stage/rig/SwingerSphereCollider.h"

namespace engine {
class ClearedOnReset;
}

namespace Kavik {

// Lets one chain of objects swing below it: a rope, a lantern, a ribbon on a stage. The hair and clothes of models have
// Swinger.
class SwingerRoot : public engine::Component {
 public:
  static inline engine::Vector3 gravityForce{0, -0.98f, 0};
  static inline float deltaTimeLimit = 1.0f / 15;
  static const std::vector<SwingerRoot*>& list() { return list_; }

  // Switches all chains off, for a reason 0 to 31, until every reason is taken back.
  static void SetAllDisable(bool disable, int id);
  static bool isAllDisable() { return allDisableFlags_ != 0; }
  static void ResetAllNodes();

  engine::Vector3 rootOffset{0, 0, 0}; // of the point on which the chain hangs
  float stiffness = 0.5f;
  float drag = 0.2f;
  float radius = 0.5f;
  engine::Vector3 planeNormal{0, 0, 0}; // of each node: spheres stay on that side of it; zero: on none
  engine::Vector3 force{0, 0, 0};
  bool enableGravity = true;
  bool enableWind = true;
  bool fixedUpdate = false; // moves in physics steps
  bool resetOnDisable = true;
  bool rootSwing = false;                              // its own object turns with the first node
  bool adjustNodeRotation = false;                     // each node looks to the next one
  std::vector<engine::Ref<engine::SceneObject>> nodes; // empty: the first children, one below the other
  std::vector<engine::Ref<SwingerSphereCollider>> colliders;
  engine::Ref<SwingerPlaneCollider> planeCollider;
  float blendRate = 0;                 // 0: they swing, 1: they move as the motion says
  engine::Vector3 triceForce{0, 0, 0}; // for one step

  // Back to the pose of the first frame.
  void ResetNodes();

  void OnCreated() override;
  void OnFirstFrame() override;
  void OnPhysicsStep() override;
  void OnLateFrame() override;
  void OnObjectDisabled() override;
  void OnTeardown() override;

  COMPONENT(SwingerRoot, Component, rootOffset, stiffness, drag, radius, planeNormal, force, enableGravity, enableWind,
            fixedUpdate, resetOnDisable, rootSwing, adjustNodeRotation, nodes, colliders, planeCollider, blendRate)

 private:
  struct Data {
    engine::Ref<engine::SceneObject> transform;
    engine::Vector3 initLocalPos{0, 0, 0};
    engine::Quaternion initLocalRot;
    engine::Vector3 baseLocalPos{0, 0, 0}; // as the motion has it
    engine::Quaternion baseLocalRot;
    engine::Quaternion rot;       // at rest, as seen from the root
    engine::Vector3 dir{0, 0, 0}; // at rest, from the node before it, as seen from the root
    float len = 0;
    engine::Vector3 prev{0, 0, 0}; // in the world, one step earlier and now
    engine::Vector3 pos{0, 0, 0};
  };
  struct Step;

  void Setup();
  void UpdateSwinger(float dt);
  void UpdateNodes(float dt);
  void CollideNodePlane(Data& node, Step& step);
  void Collide(Step& step);
  void Pose(size_t index, const Step& step);

  static inline std::vector<SwingerRoot*> list_;
  static inline int32_t allDisableFlags_ = 0;
  static const engine::ClearedOnReset cleared_;

  std::vector<Data> datas_;
  bool isStarted_ = false;
  bool enableRootSwing_ = false;
  bool enablePlaneCollider_ = false;
  engine::Quaternion initRootLocalRot_;
  float scaledRadius_ = 0;
};

} // namespace Kavik
