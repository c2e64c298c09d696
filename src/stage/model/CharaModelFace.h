#pragma once

#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "stage/model/CharaModelADVEffect.h"
#include "stage/model/CharaModelBlendShape.h"
#include "stage/rig/CharaModelLookAtIK.h"

// The face of a character in stories: its expression, its mouth and blinks, where it looks, and an effect on it.
class CharaModelFace : public engine::Tracked {
 public:
  // Indices of blend shapes, -1 for none.
  struct Expression {
    int faceEye = -1;
    int faceMouth = -1;
    int eye = -1;
    int blink = -1;
    std::string effectName;
    engine::Vector2 eyeAngles{0, 0};
  };

  CharaModelLookAtIK lookAtIK;

  void Initialize(CharaModel* model, const std::vector<int32_t>& random_mouth_ids,
                  EffectSettingsData::IListener* effect_listener, CharaModelLookAtIK::IListener* lookat_listener,
                  bool lookat_mode = false);
  void SetActive(const Expression& expression, bool keep_eye_angles = false, float speed_scale = 1);
  void Update(float base_dt);
  void UpdateMouthOnly(float base_dt); // while no expression was ever set
  void ApplyIK(engine::Animator& animator) { lookAtIK.ApplyIK(animator); }
  void ForceBlink() { blink_.Force(); }
  void SetRandomMouth(bool active, bool speak) { mouth_.SetRandom(active, speak); }
  void SetRandomMouthWeightScale(float scale) { mouth_.SetRandomWeightScale(scale); }
  bool IsRandomMouth() const { return mouth_.IsRandom(); }
  void SetAlpha(float alpha) { effect_.SetLoopEffectAlpha(alpha); }

 private:
  static constexpr float Speed = 1000; // of blend shapes, a second

  void PlayEffect(const std::string& effect_name);
  engine::Task<> DoPlayEffect(std::string effect_name);

  engine::Ref<CharaModel> model_;
  engine::Ref<EffectSettingsData::IListener> listener_;
  CharaModelBlendShape blendShapeFaceEye_;
  CharaModelBlendShape blendShapeEye_;
  CharaModelMouth mouth_;
  CharaModelBlink blink_;
  CharaModelADVEffect effect_;
  engine::TaskHandle effectLoading_;
  float speedScale_ = 1;
};
