#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "battle/state/InGame.h"
#include "engine/math/Color.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "ui/tweens/Tween.h"

class InGameCharacterObject;
struct SkillConditionRow;

// The rim of light around a battle character: its model's own, that of a condition that lasts, or one for a moment.
// Also the light of the stage, where a motion turns that to the character. A part of InGameCharacterObject.
class InGameCharacterLight {
 public:
  explicit InGameCharacterLight(InGameCharacterObject& character) : character_(character) {}

  // The condition that lasts, or a parameter below 0; 0 for none.
  int32_t nowAlwaysRimCondition = 0;

  // A rim for a moment, reached in so many seconds; with a material's name only there.
  void SetRimSettings(const engine::Color& rim_color, float rim_scale, float rim_offset, float time,
                      const std::string& material_name = "");
  // Back to the condition that lasts, or to the model's own.
  void ResetRimSettings(float time = 0);
  // False for a condition without a rim. None takes the last one away.
  bool SetConditionRimColor(BattleConditionType type);
  bool SetBattleParamRimColor(BattleParamType type);

  // Until the action ends. The angles are those to the character.
  void SetCharaLight(const engine::Vector3& angles, const engine::Color& color, float intensity, float time);
  void ResetCharaLight(float time);
  void SetCharaLightLimit(bool enable, ProceduralEventFormat::SetCharaLightLimit_Type type);

 protected:
  void ReadDefaultRim(); // once the model is there
  void UpdateRim() { rimTween_.Update(); }
  void EndCharaLight(float time);

  bool hasTemporaryRim_ = false;

 private:
  struct RimData {
    engine::Color color;
    float scale = 0;
    float offset = 0;
  };

  RimData NowRim(const std::string& material_name) const;
  void WriteRim(const RimData& rim) const;
  void LeadRim(const RimData& from, const RimData& to, float time);
  bool SetRowRim(const SkillConditionRow& row);

  InGameCharacterObject& character_;
  RimData defaultRim_;
  std::string rimMaterial_; // that has the temporary rim; empty for the whole model
  Tween rimTween_{Tween::ValueType::Float};
  bool isLightTurned_ = false;
  bool isLightLimited_ = false;
};
