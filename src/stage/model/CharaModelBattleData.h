#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/utility/Flags.h"
#include "engine/objects/Asset.h"
#include "engine/objects/SceneObject.h"
#include "stage/model/PosRot.h"

// During which motions a bone is posed: a bit each.
enum class MotionTransformTarget : int32_t { None, atk = 1, skl = 2, ceo = 4, sp = 8 };
ENUM_NAMES(MotionTransformTarget, None, atk, skl, ceo, sp)
template <>
inline constexpr bool IsFlags<MotionTransformTarget> = true;

// What battles need of a model besides its template, as designers set it: xor/one/chara_model_base/<model>_data_btl.
class CharaModelBattleData final : public engine::Asset {
 public:
  // Where the free hand holds the weapon: the place of Wep01_At in it.
  struct WepAtIKData {
    bool auto_ = false; // it takes hold by itself
    PosRot defaultPosRot;
    std::vector<NamedPosRot> posRots; // for events that name one

    // The default for an empty name and for one that isn't there.
    const PosRot& GetPosRot(std::string_view name) const;
    void GetPosRot(std::string_view name, engine::Vector3& position, engine::Quaternion& rotation) const;

    DESCRIBE(WepAtIKData, auto_, defaultPosRot, posRots)
  };
  WepAtIKData wepAtIK;

  engine::Ref<engine::SceneObject> attachEffect; // template with EffectSettings: always there in battles

  // A bone that is placed otherwise during some motions.
  struct MotionTransform {
    using TargetMotion = MotionTransformTarget;

    std::string transformPath; // below the model's object: "Root/Hip/Spine"
    TargetMotion targetMotion{};
    engine::Vector3 pos{0, 0, 0};
    engine::Vector3 rot{0, 0, 0}; // degrees
    engine::Vector3 scl{1, 1, 1};

    DESCRIBE(MotionTransform, transformPath, targetMotion, pos, rot, scl)
  };
  std::vector<MotionTransform> motionTransforms;

  engine::Vector2 idle2WaitTime{0, 0};      // seconds before the second idle, from and to; 0, 0 for the usual ones
  std::vector<float> effectScaleSettingsEx; // by the kind of effect; below 0 for the usual one

  DESCRIBE(CharaModelBattleData, wepAtIK, attachEffect, motionTransforms, idle2WaitTime, effectScaleSettingsEx)
};
