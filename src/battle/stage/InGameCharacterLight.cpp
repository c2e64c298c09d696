/*
 * Colours the rim of a battle character and turns or limits the stage's light on it. A rim comes
 * from an event or from the table row of a condition or parameter; both ways go through
 * SetRimSettings, which blends from the present rim to the new one and writes it to a named
 * material or to the character's property block. Resetting falls back to the rim of a lasting
 * condition first and to the default rim otherwise, so ReadDefaultRim has to run before. The light
 * belongs to the stage, so flags remember what this character changed and EndCharaLight takes back
 * just that.
 */
#include "battle/stage/InGameCharacterLight.h"

#include <charconv>

#include "battle/stage/InGameCharacterObject.h"
#include "data/tables/SkillTables.h"
#include "engine/draw/Material.h"
#include "engine/draw/Property.h"
#include "engine/draw/Renderer.h"
#include "engine/math/Scalars.h"
#include "engine/text/Numbers.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "stage/settings/InGameSettings.h"

using engine::Color;
using engine::Property;
using engine::Vector3;

namespace {

float RimChangeTime() {
  return InGameSettings::Current().inGameBattle.rimColorChangeTime;
}

// "FF8000". Black when it is none.
Color ToColor(std::string_view text) {
  uint32_t number = 0;
  // The whole text must be hexadecimal digits: "FF8000" gives 255, 128, 0, while "#FF8000",
  // "0xFF8000" and an empty text give black. Shorter text fills from the right, so "FF" is pure
  // blue.
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
  if (error != std::errc() || end != text.data() + text.size()) return Color::Black;
  return engine::Color32(uint8_t(number >> 16), uint8_t(number >> 8), uint8_t(number));
}

// Null also when the stage has no scene settings, so callers can use both after one check.
StageGroundManager* LitStage() {
  StageGroundManager* ground = StageGroundManager::instance().Get();
  return ground && ground->sceneSettings ? ground : nullptr;
}

} // namespace

// The rim

void InGameCharacterLight::ReadDefaultRim() {
  // The first material with a rim colour speaks for the whole character. If there is none,
  // defaultRim_ keeps its value.
  for (const auto& renderer : character_._renderers) {
    for (size_t i = 0; renderer && i < renderer->materials.size(); i++) {
      const engine::Material* material = renderer->MaterialAt(i);
      if (!material || !material->Has(Property<"_RimColor">)) continue;
      defaultRim_ = {material->GetColor(Property<"_RimColor">), material->GetFloat(Property<"_RimScale">),
                     material->GetFloat(Property<"_RimOffset">)};
      return;
    }
  }
}

// Starts from the default and replaces it only where the block holds a rim colour, so a character
// whose rim was never changed gives the default.
InGameCharacterLight::RimData InGameCharacterLight::NowRim(const std::string& material_name) const {
  RimData rim = defaultRim_;
  const auto read = [&rim](const engine::PropertyBlock& from) {
    if (!from.Has(Property<"_RimColor">)) return;
    rim = {from.GetColor(Property<"_RimColor">), from.GetFloat(Property<"_RimScale">),
           from.GetFloat(Property<"_RimOffset">)};
  };
  if (!material_name.empty()) {
    character_.FindMaterial(material_name, read);
  } else if (character_.propertyBlock) {
    read(*character_.propertyBlock);
  }
  return rim;
}

void InGameCharacterLight::WriteRim(const RimData& rim) const {
  const auto write = [&rim](engine::PropertyBlock& to) {
    to.SetColor(Property<"_RimColor">, rim.color);
    to.SetFloat(Property<"_RimScale">, rim.scale);
    to.SetFloat(Property<"_RimOffset">, rim.offset);
  };
  // The target is rimMaterial_, not a parameter, so it has to be set before any blend starts. A
  // named material is looked for on the character and on its effects.
  if (!rimMaterial_.empty()) {
    character_.FindMaterial(rimMaterial_, write);
    character_.FindEffectMaterial(rimMaterial_, write);
  } else if (character_.propertyBlock) {
    write(*character_.propertyBlock);
    character_.UpdateMaterialProperty();
  }
}

void InGameCharacterLight::LeadRim(const RimData& from, const RimData& to, float time) {
  // A blend still under way would go on writing its own values over the new ones.
  rimTween_.Stop();
  if (time <= 0) return WriteRim(to);
  // Both rims are copied into the callbacks, as the caller's are gone by the time they run. One
  // callback writes the exact target, the other the blend: from scale 1 to 3, a tween value of
  // 0.25 gives 1.5.
  rimTween_.Play(0, 1, time, 0, nullptr, {&character_, [this, to] { WriteRim(to); }},
                 {&character_, [this, from, to] {
                    const float t = rimTween_.value.Float();
                    WriteRim({engine::Lerp(from.color, to.color, t), engine::Lerp(from.scale, to.scale, t),
                              engine::Lerp(from.offset, to.offset, t)});
                  }});
}

void InGameCharacterLight::SetRimSettings(const Color& rim_color, float rim_scale, float rim_offset, float time,
                                          const std::string& material_name) {
  hasTemporaryRim_ = true;
  rimMaterial_ = material_name;
  LeadRim(NowRim(""), {rim_color, rim_scale, rim_offset}, time);
}

void InGameCharacterLight::ResetRimSettings(float time) {
  // Above 0 it is a condition, below 0 a parameter with its sign turned, and 0 is neither. If its
  // row has a rim, that one is shown again with the usual change time, and the time passed in is
  // not used. If not, the reset goes on.
  const int32_t lasting = nowAlwaysRimCondition;
  if (lasting > 0 && SetConditionRimColor(BattleConditionType(lasting))) return;
  if (lasting < 0 && SetBattleParamRimColor(BattleParamType(-lasting))) return;
  // Without a temporary rim there is nothing to take back, so a second reset does nothing.
  if (!std::exchange(hasTemporaryRim_, false)) return;
  LeadRim(NowRim(rimMaterial_), defaultRim_, time);
}

// Returns whether the condition brought a rim of its own. None resets the rim and gives false,
// even if the reset puts a lasting rim back.
bool InGameCharacterLight::SetConditionRimColor(BattleConditionType type) {
  if (type == BattleConditionType::None) {
    ResetRimSettings(RimChangeTime());
    return false;
  }
  const auto row = SkillConditionContainer::Find(int32_t(type));
  return row && SetRowRim(*row);
}

bool InGameCharacterLight::SetBattleParamRimColor(BattleParamType type) {
  if (type == BattleParamType::None) {
    ResetRimSettings(RimChangeTime());
    return false;
  }
  const auto row = SkillConditionBattleParamContainer::Find(int32_t(type));
  return row && SetRowRim(*row);
}

bool InGameCharacterLight::SetRowRim(const SkillConditionRow& row) {
  const float scale = engine::ParseFloat(row.rimScale).value_or(0);
  // A scale that is missing, unreadable or 0 means that the row has no rim. The present one is
  // then left alone.
  if (scale == 0) return false;
  SetRimSettings(ToColor(row.rimColor), scale, engine::ParseFloat(row.rimOffset).value_or(0), RimChangeTime());
  return true;
}

// The light of the stage

void InGameCharacterLight::SetCharaLight(const Vector3& angles, const Color& color, float intensity, float time) {
  StageGroundManager* ground = LitStage();
  if (!ground) return;
  // The angles are relative to the way the character faces at its origin, so the same event lights
  // both sides alike. With no turn in either, the direction is (0, 0, -1).
  const Vector3 way = character_._rotationOrigin() * engine::FromEuler(angles) * Vector3(0, 0, -1);
  ground->SetCharaLight(color, intensity, engine::ToEuler(engine::LookRotation(way)), time, true);
  isLightTurned_ = true;
}

void InGameCharacterLight::ResetCharaLight(float time) {
  StageGroundManager* ground = LitStage();
  if (!ground) return;
  isLightTurned_ = false;
  ground->ResetCharaLight(time);
}

void InGameCharacterLight::SetCharaLightLimit(bool enable, ProceduralEventFormat::SetCharaLightLimit_Type type) {
  using enum ProceduralEventFormat::SetCharaLightLimit_Type;
  StageGroundManager* ground = LitStage();
  if (!ground) return;
  // The shared settings are the start. The model's own replace them if enabled, except for
  // Collabo, and for Win the model's winning ones go before both. Win thus falls back to the
  // model's ordinary settings and then to the shared ones.
  const CharaLightLimitSettings* settings = &InGameSettings::Current().inGameBattle.charaLightLimitSettings;
  if (const CharacterModelSetting* model = character_.characterModelSetting.Get()) {
    if (type != Collabo && model->charaLightLimitSettings.enable) settings = &model->charaLightLimitSettings;
    if (type == Win && model->charaLightLimitWinSettings.enable) settings = &model->charaLightLimitWinSettings;
  }
  if (enable && settings->enable) {
    // The limit is centred on the character's own heading, taken from its origin.
    ground->sceneSettings->EnableCharaLightLimitAngleY(engine::ToEuler(character_._rotationOrigin()).y, *settings);
  } else {
    ground->sceneSettings->DisableCharaLightLimitAngleY();
  }
  // Notes what was asked for, even when the chosen settings are themselves not enabled.
  isLightLimited_ = enable;
}

void InGameCharacterLight::EndCharaLight(float time) {
  if (isLightTurned_) ResetCharaLight(time);
  // The flag is cleared whether or not there is still a stage, and the stage is looked up only if
  // this character had set a limit.
  StageGroundManager* ground = std::exchange(isLightLimited_, false) ? LitStage() : nullptr;
  if (ground) ground->sceneSettings->DisableCharaLightLimitAngleY();
}
