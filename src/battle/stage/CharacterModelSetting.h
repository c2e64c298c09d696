#pragma once

#include <vector>

#include "battle/state/InGame.h"
#include "engine/objects/SceneObject.h"
#include "stage/scene/CharaLightLimitSettings.h"

struct ModelColliderSetting;

// How large a model is for the camera, and for its circle shadow.
enum class CharacterModelSize : int32_t { Default = 0, L = 100, LL = 200 };
ENUM_NAMES(CharacterModelSize, Default, L, LL)
enum class CharacterShadowSize : int32_t { S, M, L, LL, LLL };
ENUM_NAMES(CharacterShadowSize, S, M, L, LL, LLL)

// What designers set for the model of a battle character. Stands on the model's template; adds the model's effects and
// what catches touches.
class CharacterModelSetting : public engine::Component {
 public:
  // How large the effects of conditions are on it: each kind has a switch, the others keep their size.
  struct EffectScaleSetting {
    float effectScaleNum = 1;
    bool VOID_SPECIAL_OR_COLLABO = false;
    bool DAMAGE_ZERO = false;
    bool PARALYSIS = false;
    bool FAINT = false;
    bool SILENCE = false;
    bool SEAL = false;
    bool VOID_DAMAGE_AND_COUNTER = false;
    bool POISON = false;
    bool BLEED = false;
    bool DAMAGE_CUT_SUPPORT = false;

    DESCRIBE(EffectScaleSetting, effectScaleNum, VOID_SPECIAL_OR_COLLABO, DAMAGE_ZERO, PARALYSIS, FAINT, SILENCE, SEAL,
             VOID_DAMAGE_AND_COUNTER, POISON, BLEED, DAMAGE_CUT_SUPPORT)
  };
  struct LinkEffectSettings {
    engine::Ref<engine::SceneObject> linkEffect; // a template
    engine::Ref<engine::SceneObject> linkNode;   // null: the model itself

    DESCRIBE(LinkEffectSettings, linkEffect, linkNode)
  };

  CharacterModelSize modelSize{};
  CharacterShadowSize shadowSize = CharacterShadowSize::M;
  EffectScaleSetting effectScaleSetting;
  std::vector<LinkEffectSettings> linkEffectSettings;
  CharaLightLimitSettings charaLightLimitSettings;
  CharaLightLimitSettings charaLightLimitWinSettings; // while it has won
  bool disableAutoConstructCollider = false;

  std::vector<engine::Ref<engine::SceneObject>> effectList; // once it lives

  float GetScaleEffectNum(BattleConditionType type) const;
  float GetScaleEffectNum(BattleParamType type) const;

  void OnCreated() override { Initialize(); }

 private:
  void Initialize();
  void AddCollider(const ModelColliderSetting& setting);

  bool isInitialized_ = false;

  COMPONENT(CharacterModelSetting, Component, modelSize, shadowSize, effectScaleSetting, linkEffectSettings,
            charaLightLimitSettings, charaLightLimitWinSettings, disableAutoConstructCollider)
};
