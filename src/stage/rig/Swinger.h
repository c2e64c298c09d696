#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Value.h"
#include "stage/rig/CycleWind.h"
#include "stage/rig/SwingerData.h"

namespace Kavik {

// Lets hair, skirts and ribbons of a model swing: after the motion has posed the skeleton, each chain of bones follows
// with its own weight, is blown about and kept out of the body. Stands on the model's top object; the template says
// what swings. Whoever moves the model at a bound calls RequestStabilize.
class Swinger : public engine::Component {
 public:
  // For all
  static const std::vector<Swinger*>& list() { return list_; }
  static inline engine::Vector3 ambientWind{0, 0, 0};
  static inline bool isActiveGlobal = true;
  static inline float fixedDeltaTime = 0; // seconds of a step; 0: those of the frame
  static inline int defaultSetupFrameCount = 2;
  static inline int defaultStabilizeFrameCount = 3;
  static inline int stabilizeLoopCount = 8;
  static inline float stabilizeDeltaTime = 0.05f;
  static inline float maxDeltaTime = 0.08f;
  static inline engine::Callback<bool(Swinger&)> activeCheckFunc; // whether this one may swing; without it, all may

  SwingerData data;
  float blendRate = 0; // 0: they swing, 1: they move as the motion says
  bool enableAmbientWind = true;
  engine::Vector3 selfWorldWindForce{0, 0, 0};
  CycleWind cycleWind;
  engine::Value userData; // of its owner

  // The number of frames; below 0 the usual one.
  void ForceInitialize(int frame_count);  // begins anew, for a model of another size
  void RequestSetup(int frame_count);     // after which the pose of the moment becomes the one to return to
  void RequestStabilize(int frame_count); // in which they come to rest
  void RequestClearBonesMove() { needClearBonesMove_ = true; }
  static void ClearAllSelfWind();

  void OnCreated() override;
  void OnObjectEnabled() override;
  void OnLateFrame() override;
  void OnObjectDisabled() override;
  void OnTeardown() override;

  COMPONENT(Swinger, Component, data, blendRate, enableAmbientWind, selfWorldWindForce, cycleWind)

 private:
  void UpdateAllBones();
  void Stabilize(SwingerData::RootData& chain);
  void UpdateBones(SwingerData::RootData& chain, float dt);
  engine::Vector3 WindForce(float dt);

  static inline std::vector<Swinger*> list_;

  bool isSetuped_ = false;
  bool needClearBonesMove_ = false;
  bool lastActive_ = false;
  int setupFrameCounter_ = 0;
  int stabilizeFrameCounter_ = 0;
  engine::Vector3 windForce_{0, 0, 0}; // in this frame
};

} // namespace Kavik
