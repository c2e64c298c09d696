#pragma once

#include "core/utility/Flags.h"
#include "engine/math/Curve.h"
#include "stage/rig/SwingerCollision.h"

namespace Kavik {

// The first four stand at a chain or a bone: its own value counts, not that of the whole.
enum class SwingerFlag : int32_t {
  None = 0,
  OverwriteStiffness = 1,
  OverwriteDrag = 2,
  OverwriteGravity = 4,
  OverwriteRadius = 8,
  EnableLimitAngles = 16,           // of a bone
  EnableLimitAnglesPlaneLimit = 32, // of a bone with such limits and a reference: it stays before a plane as well
  EnableLocalWind = 64,             // of the whole
  NotReceiveWind = 128,             // of a chain
};
ENUM_NAMES(SwingerFlag, None, OverwriteStiffness, OverwriteDrag, OverwriteGravity, OverwriteRadius, EnableLimitAngles,
           EnableLimitAnglesPlaneLimit, EnableLocalWind, NotReceiveWind)

// What swings on a model, as its template says, and where it is at the moment: see Swinger.
struct SwingerData {
  using Flag = SwingerFlag;

  struct Parameter {
    float stiffness = 0.002f; // how strongly a bone is drawn to where it belongs
    float drag = 0.4f;        // the share of its speed that it loses
    float gravity = -9.81f;
    float radius = 0.03f; // that shapes keep away
    DESCRIBE(Parameter, stiffness, drag, gravity, radius)
  };

  struct Bone {
    engine::Ref<engine::SceneObject> target;
    Flag flags = Flag::None;
    Parameter parameter; // once it lives, what counts for it

    // How far it may swing, in degrees, least and most.
    engine::Vector2 limitAngleY{-15, 15}; // towards its parent's downward direction
    engine::Vector2 limitAngleZ{-30, 15}; // towards its parent's backward direction
    engine::Vector3 limitOffsetAngles{0, 0, 0};
    engine::Ref<engine::SceneObject> limitAngleReference; // the limits turn with it,
    float referenceWeight = 1;                            // by this share; the rest with the parent
    float referencePlaneAngle = 0;                        // of the limiting plane, about the upward direction

    struct Runtime {
      engine::Vector3 currentPosition{0, 0, 0}; // in the world, and one step earlier
      engine::Vector3 prevPosition{0, 0, 0};
      engine::Vector3 defaultLocalPosition{0, 0, 0};
      engine::Quaternion defaultLocalRotation;
      float distanceToParent = 0;
      engine::Quaternion limitOffsetRotation;
      engine::Quaternion limitPlaneRotation;
      engine::Vector3 storeLocalPosition{0, 0, 0}; // as the motion has it
      engine::Quaternion storeLocalRotation;
    } runtime;

    DESCRIBE(Bone, target, flags, parameter, limitAngleY, limitAngleZ, limitOffsetAngles, limitAngleReference,
             referenceWeight, referencePlaneAngle)
  };

  // A chain. Its first bone goes with the motion, the others swing.
  struct RootData {
    std::vector<Bone> bones;
    Flag flags = Flag::None;
    Parameter parameter;
    std::vector<engine::Ref<SwingerCollision::Base>> colliders; // that its bones meet

    // Takes the pose of the moment for the one to which the chain returns. Bones that are gone leave it.
    void Setup();
    void Reset();

    DESCRIBE(RootData, bones, flags, parameter, colliders)
  };

  struct Wind {
    engine::Vector3 force{5, 5, 0};
    engine::Curve curve = Gusts(); // its strength over time
    float time = 0;

    static engine::Curve Gusts();
    engine::Vector3 Update(float dt);

    DESCRIBE(Wind, force, curve)
  };

  Flag flags = Flag::None;
  Parameter parameter;
  Wind localWind; // as seen from the model
  std::vector<RootData> rootDatas;
  std::vector<engine::Ref<SwingerCollision::Base>> colliders; // all that the chains meet, once it lives

  void Initialize();
  void SetupColliders();
  // Back to the pose to which they return.
  void ResetBones();
  // They stand still where they are.
  void ClearBonesMove();
  // Keeps the pose of the motion, and mixes it in: 0 leaves the pose as it is, 1 gives that of the motion.
  void Store();
  void Blend(float rate);

  DESCRIBE(SwingerData, flags, parameter, localWind, rootDatas, colliders)
};

} // namespace Kavik

template <>
inline constexpr bool IsFlags<Kavik::SwingerFlag> = true;
