#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "records/enums/BattleViews.h"
#include "stage/scene/CharaLightLimitSettings.h"
#include "stage/settings/CharaInitPositionSettings.h"
#include "stage/settings/InGameCameraSettings.h"
#include "stage/settings/ShakeSettings.h"

struct SkillRow;
namespace engine {
class Shader;
}

// The rim of light around a character.
struct RimSettings {
  engine::Color color = engine::Color::White;
  float scale = 0;
  float offset = 0;
  float time = 0; // seconds until it is there

  DESCRIBE(RimSettings, color, scale, offset, time)
};

// How far characters turn to what they look at.
struct IKSettings {
  struct Weight {
    float all = 0.5f;
    float body = 0.5f;
    float head = 0.5f;
    float face = 0.5f;
    float eye = 0.5f;
    float clamp = 0.5f;

    DESCRIBE(Weight, all, body, head, face, eye, clamp)
  };
  bool enabled = true;
  Tween moveIKTargetAction{Tween::ValueType::Vector3}; // how the look goes over to another point
  Weight weight;

  DESCRIBE(IKSettings, enabled, moveIKTargetAction, weight)
};

enum class ModelColliderType : int32_t { Box, Sphere, Capsule };
ENUM_NAMES(ModelColliderType, Box, Sphere, Capsule)

// What catches touches and blows around a part of a model, whatever the model.
struct ModelColliderSetting {
  using ColliderType = ModelColliderType;

  std::string linkNode; // a path below the model
  ColliderType colliderType{};
  float radius = 0;
  std::string heightNode; // a capsule is as high as the way to this one,
  float heightRate = 0;   // times this
  engine::Vector3 center;

  DESCRIBE(ModelColliderSetting, linkNode, colliderType, radius, heightNode, heightRate, center)
};

// How battles are presented, as designers set it. Start-up makes it from a template; a battle that finds none makes one
// with these values. Only the places of teammates, and whether their numbers are shown, change in a battle.
class InGameSettings : public ComponentSingleton<InGameSettings> {
 public:
  // By their names; the battle loads all of them ahead.
  struct Effect {
    using Names = std::vector<std::string>;

    std::string multiSPAttack = "ef_btl_00000_001_000_01";
    std::string multiSPHeal = "ef_btl_00000_001_000_01";
    Names ceoStartEffectNames{"ef_btl_00000_000_001_00"}; // by the rank of the offer skill
    std::string ceoLineEffectName = "ef_btl_00000_000_001_02";
    std::string ceoLetterBoxEffectName = "ef_btl_00000_000_001_04";
    std::string resultWinEffectName = "ef_ui_00100_001_001_00";
    std::string healEffectName = "ef_btl_00000_005_000_00";
    std::string charaTargetMarker = "ef_com_00000_003_001_00";
    std::string charaFeelGood = "ef_btl_00000_002_000_00";
    std::string charaFeelBad = "ef_btl_00000_003_001_00";
    std::string AreaGood = "ef_btl_00000_002_000_01"; // over a party
    std::string AreaBad = "ef_btl_00000_003_001_01";
    std::string AreaHeal = "ef_btl_00000_005_000_01";
    std::string AllGood = "ef_btl_00000_000_002_06"; // over a whole side
    std::string AllBad = "ef_btl_00000_000_002_07";
    std::string AllHeal = "ef_btl_00000_000_002_05";
    std::string charaBarrier = "ef_btl_00000_002_003_00";
    std::string charaWarning = "ef_btl_00000_000_008_00"; // an enemy is ready for its special skill
    std::string triggerSkillActive = "ef_btl_00000_000_001_03";
    std::string triggerSkillScreen = "ef_btl_00000_000_006_01";
    std::string triggerSkillIcon = "ef_btl_00000_000_006_02";
    std::string triggerSkillSlide = "ef_btl_00000_000_006_03";
    std::string specialCutinAttr1 = "ef_ui_00001_002_000_00"; // by the attribute
    std::string specialCutinAttr2 = "ef_ui_00002_002_000_00";
    std::string specialCutinAttr3 = "ef_ui_00003_002_000_00";
    std::string specialCutinAttr4 = "ef_ui_00004_002_000_00";
    std::string specialCutinAttr5 = "ef_ui_00005_002_000_00";
    Names assistSkillAttackEffects{"ef_btl_00000_000_002_00", "ef_btl_00000_000_002_01", "ef_btl_00000_000_002_02",
                                   "ef_btl_00000_000_002_03", "ef_btl_00000_000_002_04"};
    Names telopScreenEffects{"ef_ui_00000_001_000_00", "ef_ui_00000_001_000_01", "ef_ui_00000_001_000_02",
                             "ef_ui_00000_001_000_03", "ef_ui_00000_001_000_04", "ef_ui_00000_001_000_05",
                             "ef_ui_00000_001_000_06", "ef_ui_00000_001_000_07"};
    std::string resultDrop = "ef_ui_00400_001_001_00";
    std::string resultWinLogo = "ef_ui_00000_001_001_15";
    std::string getOrderTp = "ef_ui_00400_001_002_00";

    Names specialCutinFxNames() const;
    // Five lists: what every battle shows, the starts of leaders' skills, cut-ins, assistants, titles.
    std::vector<Names> preloadFx() const;

    DESCRIBE(Effect, multiSPAttack, multiSPHeal, ceoStartEffectNames, ceoLineEffectName, ceoLetterBoxEffectName,
             resultWinEffectName, healEffectName, charaTargetMarker, charaFeelGood, charaFeelBad, AreaGood, AreaBad,
             AreaHeal, AllGood, AllBad, AllHeal, charaBarrier, charaWarning, triggerSkillActive, triggerSkillScreen,
             triggerSkillIcon, triggerSkillSlide, specialCutinAttr1, specialCutinAttr2, specialCutinAttr3,
             specialCutinAttr4, specialCutinAttr5, assistSkillAttackEffects, telopScreenEffects, resultDrop,
             resultWinLogo, getOrderTp)
  };
  Effect effect;

  struct UI {
    std::shared_ptr<engine::Curve> timelineProgressCurve;
    Tween timelineIconActionBack;
    engine::Color colorWeak{1, 0, 0};
    engine::Color colorResist{0, 0, 1};
    std::vector<engine::Color> colorSPGauges;
    engine::Color colorSkillDescNoneTension;
    engine::Color colorSkillDescTension;
    std::vector<engine::Color> colorMultiPlayer; // of the own player and of each teammate
    engine::Color colorOpponentPlayer;
    std::vector<engine::Color> colorMultiPlayerName;
    std::vector<int32_t> waitTimeThresholds{2200, 3000}; // the cool times up to which a skill is short, medium ...
    std::vector<engine::Color> battleOfferMissionTypeColor;
    bool isTargetCollisionRect = false;
    float colliderExpand = 0.5f; // how much larger than a card what catches its touches is

    DESCRIBE(UI, timelineProgressCurve, timelineIconActionBack, colorWeak, colorResist, colorSPGauges,
             colorSkillDescNoneTension, colorSkillDescTension, colorMultiPlayer, colorOpponentPlayer,
             colorMultiPlayerName, waitTimeThresholds, battleOfferMissionTypeColor, isTargetCollisionRect,
             colliderExpand)
  };
  UI ui;

  struct CharaSelectAnimationSettings {
    RimSettings rim;

    DESCRIBE(CharaSelectAnimationSettings, rim)
  };
  struct Rendering {
    struct Settings {
      InGameSection section{};
      float outlineWidthRate = 1;
      float hairShadowOffsetRate = 1;

      DESCRIBE(Settings, section, outlineWidthRate, hairShadowOffsetRate)
    };
    std::vector<Settings> settings; // for each kind of battle

    DESCRIBE(Rendering, settings)
  };
  struct Model {
    InGameCameraSettings camera;
    IKSettings ikSettings;
    CharaSelectAnimationSettings charaSelectAnimationSettings;
    engine::Vector3 selectOpponentPosition;
    float popTextNumberOffsetY = 0.2f;     // from one damage number to the next,
    int32_t popTextNumberOffsetYWrap = 16; // and how many until they begin below again; 0: never
    RimSettings triggerCharaRim;           // while a trigger skill is chosen
    Rendering rendering;

    DESCRIBE(Model, camera, ikSettings, charaSelectAnimationSettings, selectOpponentPosition, popTextNumberOffsetY,
             popTextNumberOffsetYWrap, triggerCharaRim, rendering)
  };
  Model model;

  struct Network {
    float reconnectTimeout = 5; // seconds
    int32_t reconnectMax = 1;   // how often the player may let the client try again
    int32_t replayUnpackFrameMax = 200;
    int32_t comebackRetry = 3;

    DESCRIBE(Network, reconnectTimeout, reconnectMax, replayUnpackFrameMax, comebackRetry)
  };
  Network network;

  struct ActionTime { // seconds
    float battleStartWaitTime = 3;
    float afterBuffDebuff = 0;
    float waitTimeDefence = 0.25f;
    float waitTimeDefenceEnd = 0.25f;
    float waitTimePassiveSkill = 0.5f;
    float waitTimeFriendlySkillCutin = 0.5f;
    float waitTimeSkillNameCutin = 1;
    float waitTimeOfferMissionPlay = 0.1f;
    float waitTimeOfferMissionRemove = 1;
    float waitTimeGetOrderTp = 0.6f;
    float waitTimeBattleStartAfter = 1;
    float waitTimeEnemyAssistCutin = 2;

    DESCRIBE(ActionTime, battleStartWaitTime, afterBuffDebuff, waitTimeDefence, waitTimeDefenceEnd,
             waitTimePassiveSkill, waitTimeFriendlySkillCutin, waitTimeSkillNameCutin, waitTimeOfferMissionPlay,
             waitTimeOfferMissionRemove, waitTimeGetOrderTp, waitTimeBattleStartAfter, waitTimeEnemyAssistCutin)
  };
  ActionTime times;

  struct Config {
    std::vector<float> TimeScaleSpeed{1, 1.5f, 2}; // what the player can choose
    float TimeScaleMulti = 1;                      // of real-time battles,
    float TimeScaleAutoPilot = 2;                  // and when they play themselves
    PlayerCharaViewType multiFriendNormal = PlayerCharaViewType::Normal;
    PlayerCharaViewType multiFriendLow = PlayerCharaViewType::Leader; // on slow devices
    int32_t limitTimeMaxSec = 1200;
    int32_t selectTimeMaxSec = 999;

    DESCRIBE(Config, TimeScaleSpeed, TimeScaleMulti, TimeScaleAutoPilot, multiFriendNormal, multiFriendLow,
             limitTimeMaxSec, selectTimeMaxSec)
  };
  Config config;

  // Behaviours that data can turn back.
  struct Feature {
    bool fixModelVisibleCommand = true;
    bool fixSpVoice = true;
    bool fixTimeNow = true;
    bool fixEnemyStatusDepthTest = true;
    bool fixHitEffectScale = true;
    bool isEnabledStatusIconEffectNum = true;

    DESCRIBE(Feature, fixModelVisibleCommand, fixSpVoice, fixTimeNow, fixEnemyStatusDepthTest, fixHitEffectScale,
             isEnabledStatusIconEffectNum)
  };
  Feature feature;

  // Of what lies behind the characters on the battle's back canvas.
  struct Shader {
    engine::Ref<engine::Shader> depthTestUIImage;
    engine::Ref<engine::Shader> depthTestUIFont;

    DESCRIBED_IN_SOURCE(Shader)
  };
  Shader shader;

  std::vector<ModelColliderSetting> defaultModelCollider;

  struct CharaPosition {
    float frontDistance = 2;
    float xBase = -2;
    float zBase = 0;
    float xDistance = 2;

    DESCRIBE(CharaPosition, frontDistance, xBase, zBase, xDistance)
  };
  struct TeammateViewSettings {
    bool damageHPVisible = false;
    bool flytextVisible = false;

    void SetAllVisible(bool visible) { damageHPVisible = flytextVisible = visible; }

    DESCRIBE(TeammateViewSettings, damageHPVisible, flytextVisible)
  };
  struct InGameBattle {
    int32_t defaultStageSceneID = 101;
    std::string healEffectNodeName = "Spine";
    float specialCutinEffectTime = 1.5f;
    CharaPosition charaPosition;
    CharaInitPositionSettings charaInitPositionSettingsNormal;
    CharaInitPositionSettings charaInitPositionSettingsTest;
    bool useTestCharaInitPosition = false;
    float damageHeight = 1.8f;         // of the first damage number
    float attackTargetDistance = 2.5f; // between who attacks and who is attacked
    float stateHeight = 0.3f;          // of words above a model
    engine::Color darknessColor{0.5f, 0.5f, 0.5f};
    float darknessTime = 0.5f; // in which the stage gets its colour back after an action,
    float stageColorChangeTime = 0.5f;
    float charaLightChangeTime = 0.5f;
    float rimColorChangeTime = 0.5f;
    float charaAmbientColorChangeTime = 0;
    engine::Vector3 dofFocusOffsetVec{0, 1.4f, 0}; // what is sharp, as seen from the character,
    float dofFocusOffsetDistance = -0.1f;          // and how much nearer to the camera
    ShakeCameraSettings defaultShakeCameraSettings;
    ShakeCameraSettings ceoEndShakeCameraSettings;
    std::vector<ShakeActionSettings> ceoEndShakeActionSettings; // when a leader's skill ends
    float shakeActionIntervalConstant = 0.7f;                   // how much shakes slow down
    engine::Color defaultTextColor;
    engine::Color defaultGradientColor;
    engine::Color buffTextColor;
    engine::Color buffGradientColor;
    engine::Color debuffTextColor;
    engine::Color debuffGradientColor;
    CharaLightLimitSettings charaLightLimitSettings;
    std::string specialBackGroundEffect = "ef_btl_00000_008_002_01"; // behind special skills
    float specialBackGroundFadeTimet = 0.5f;
    // Commands to the server when the stage is there, one a line. Sent only where the DebugSettings allow it.
    std::string debugStageCommands;
    int32_t rule = -1;
    int32_t timelineWidth = 0; // 0 for the usual one
    TeammateViewSettings teammateViewSettings;
    std::vector<engine::Vector3> entryCharaPositions; // of the own characters when a battle begins

    CharaInitPositionSettings& charaInitPositionSettings() {
      return useTestCharaInitPosition ? charaInitPositionSettingsTest : charaInitPositionSettingsNormal;
    }

    DESCRIBE(InGameBattle, defaultStageSceneID, healEffectNodeName, specialCutinEffectTime, charaPosition,
             charaInitPositionSettingsNormal, charaInitPositionSettingsTest, useTestCharaInitPosition, damageHeight,
             attackTargetDistance, stateHeight, darknessColor, darknessTime, stageColorChangeTime, charaLightChangeTime,
             rimColorChangeTime, charaAmbientColorChangeTime, dofFocusOffsetVec, dofFocusOffsetDistance,
             defaultShakeCameraSettings, ceoEndShakeCameraSettings, ceoEndShakeActionSettings,
             shakeActionIntervalConstant, defaultTextColor, defaultGradientColor, buffTextColor, buffGradientColor,
             debuffTextColor, debuffGradientColor, charaLightLimitSettings, specialBackGroundEffect,
             specialBackGroundFadeTimet, debugStageCommands, rule, timelineWidth, teammateViewSettings,
             entryCharaPositions)
  };
  InGameBattle inGameBattle;

  struct StageObject {
    float rotationSmoothAngleSpeedMax = 720; // degrees a second

    DESCRIBE(StageObject, rotationSmoothAngleSpeedMax)
  };
  StageObject stageObject;

  struct InGameCharacterObject {
    std::vector<float> shadowScale; // by the size of the shadow
    std::string hitEffectName = "ef_btl_01_hit01_00";
    std::string guardEffectName = "ef_btl_00000_001_001_00";
    std::string criticalEffectName = "ef_btl_00000_001_003_00";
    float invertResetTime = 0.3f;
    // In how many seconds one motion goes over into another
    float transitionDuration_Attack = 0.1f;
    float transitionDuration_SkillSet = 0;
    float transitionDuration_Skill = 0;
    float transitionDuration_Special = 0;
    float transitionDuration_Entry = 0;
    float transitionDuration_Damage = 0.1f;
    float transitionDuration_DebuffInfluence = 0.1f;
    float transitionDuration_Result = 0;
    float popTextInterval = 1.2f;
    std::string hitEffectNodeName = "Spine";
    std::string warningEffectNodeName = "Spine";
    engine::Vector2 idl2WaitTimeMinMax{3, 5}; // seconds until a waiting character does something else

    DESCRIBE(InGameCharacterObject, shadowScale, hitEffectName, guardEffectName, criticalEffectName, invertResetTime,
             transitionDuration_Attack, transitionDuration_SkillSet, transitionDuration_Skill,
             transitionDuration_Special, transitionDuration_Entry, transitionDuration_Damage,
             transitionDuration_DebuffInfluence, transitionDuration_Result, popTextInterval, hitEffectNodeName,
             warningEffectNodeName, idl2WaitTimeMinMax)
  };
  InGameCharacterObject inGameCharacterObject;

  struct CharacterObject {
    float moveSpeed = 1; // a second

    DESCRIBE(CharacterObject, moveSpeed)
  };
  CharacterObject characterObject;

  // How high above a character its damage number of that index stands.
  float GetDamagePopTextOffsetY(int32_t number) const;

  COMPONENT_CLASS(InGameSettings, ComponentSingleton<InGameSettings>)
};

namespace SkillContainerEx {

// The text for how long it takes until the skill can be used again.
std::string GetCoolTimeType(const SkillRow& self);

} // namespace SkillContainerEx
