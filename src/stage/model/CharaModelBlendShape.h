#pragma once

#include <vector>

#include "core/math/MoveFloat.h"
#include "engine/draw/SkinnedMeshRenderer.h"

// Leads a part of a face from one of its blend shapes to another.
class CharaModelBlendShape {
 public:
  CharaModelBlendShape() = default;
  explicit CharaModelBlendShape(engine::SkinnedMeshRenderer* renderer);

  // -1 for none.
  void SetActive(int index) { active_ = index; }
  int GetActive() const { return active_; }
  // By so much of a full weight of 100; answers whether one moved.
  bool Update(float move, float weight_scale = 1);
  bool isMoving() const { return isMoving_; }

 private:
  engine::Ref<engine::SkinnedMeshRenderer> renderer_;
  std::vector<float> values_;
  int active_ = -1;
  bool isMoving_ = false;
};

// The mouth of a face: that of its expression, or one that opens and shuts while a voice speaks.
class CharaModelMouth {
 public:
  CharaModelMouth() = default;
  // The shapes that speak, counted from 1; without any the 6th to the 10th do.
  CharaModelMouth(engine::SkinnedMeshRenderer* renderer, std::vector<int32_t> random_mouth_ids);

  void SetActive(int index) { activeIndex_ = randomIndex_ = index; }
  void SetRandom(bool active, bool speak);
  void SetRandomWeightScale(float scale); // how far a speaking mouth opens, 0 to 1
  bool IsRandom() const { return random_; }
  bool Update(float move);

 private:
  static constexpr float RandomWeightScaleSpeed = 2.5f;
  static constexpr int RandIndexClose = -1;
  static constexpr int RandIndexStart = 5;
  static constexpr int RandIndexEnd = 9;

  int NextRandomIndex() const;

  std::vector<int32_t> randomMouthIDs_;
  CharaModelBlendShape blendShape_;
  int activeIndex_ = 0;
  int randomIndex_ = 0;
  bool random_ = false;
  bool speak_ = false;
  MoveFloat moveWeightScale_{0, 0, RandomWeightScaleSpeed}; // this and the target are one less than the scale
  float randomWeightScale_ = 0;
};

// Shuts the eyes of a face for a moment, every few seconds while its figure moves.
class CharaModelBlink {
 public:
  CharaModelBlink() = default;
  explicit CharaModelBlink(engine::SkinnedMeshRenderer* renderer) : renderer_(renderer) {}

  void SetIndex(int index) { index_ = index; } // of the shape with shut eyes, -1 for none
  void Update(float dt, float animator_speed = 1);
  void Stop() { step_ = Step::Init; }
  void Force(); // now

 private:
  enum class Step : uint8_t { Init, Wait, Close, Closed, Open };
  static constexpr float OpenCloseTime = 0.15f;

  void SetBlendShapeWeight(float v);

  engine::Ref<engine::SkinnedMeshRenderer> renderer_;
  int index_ = -1;
  Step step_ = Step::Init;
  float timer_ = 0;
};
