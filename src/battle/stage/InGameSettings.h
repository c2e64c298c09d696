#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/session/GameManager.h"
#include "battle/state/InGame.h"
#include "core/objects/ComponentSingleton.h"

struct InGameCameraSettings {
  struct AttackCamera {
    engine::Vector3 offset; // from the character that attacks

    DESCRIBE(AttackCamera, offset)
  };
  // Where the camera stands while the player picks an opponent: beside the own card, as seen from what it looks at.
  struct GazeTargetSettings {
    float cameraAngle = 138;
    float cameraDist = 1.5f;
    float cameraHeight = 1.2f;

    DESCRIBE(GazeTargetSettings, cameraAngle, cameraDist, cameraHeight)
  };
  AttackCamera attackCamera;
  GazeTargetSettings gazeTargetSettings;

  DESCRIBE(InGameCameraSettings, attackCamera, gazeTargetSettings)
};

// How battles are presented, as designers set it. Start-up makes it from a template; a battle that finds none makes one
// with these values.
class InGameSettings : public ComponentSingleton<InGameSettings> {
 public:
  struct Effect {
    std::vector<std::string> ceoStartEffectNames{"ef_btl_00000_000_001_00"}; // by the rank of the offer skill

    std::vector<std::vector<std::string>> preloadFx; // loaded when a battle begins

    DESCRIBE(Effect, ceoStartEffectNames, preloadFx)
  };
  Effect effect;

  struct UI {
    std::vector<engine::Color> colorMultiPlayer; // of the own player and of each teammate
    engine::Color colorOpponentPlayer;
    std::vector<engine::Color> colorMultiPlayerName;
    std::vector<int32_t> waitTimeThresholds{2200, 3000}; // the cool times up to which a skill is short, medium ...

    DESCRIBE(UI, colorMultiPlayer, colorOpponentPlayer, colorMultiPlayerName, waitTimeThresholds)
  };
  UI ui;

  struct Network {
    float reconnectTimeout = 5; // seconds
    int32_t reconnectMax = 1;   // how often the player may let the client try again
    int32_t replayUnpackFrameMax = 200;
    int32_t comebackRetry = 3;

    DESCRIBE(Network, reconnectTimeout, reconnectMax, replayUnpackFrameMax, comebackRetry)
  };
  Network network;

  struct ActionTime { // seconds
    float afterBuffDebuff = 0;
    float waitTimeDefence = 0.25f;
    float waitTimeDefenceEnd = 0.25f;
    float waitTimePassiveSkill = 0.5f;
    float waitTimeFriendlySkillCutin = 0.5f;
    float waitTimeSkillNameCutin = 1;
    float waitTimeOfferMissionRemove = 1;
    float waitTimeEnemyAssistCutin = 2;

    DESCRIBE(ActionTime, afterBuffDebuff, waitTimeDefence, waitTimeDefenceEnd, waitTimePassiveSkill,
             waitTimeFriendlySkillCutin, waitTimeSkillNameCutin, waitTimeOfferMissionRemove, waitTimeEnemyAssistCutin)
  };
  ActionTime times;

  struct Config {
    std::vector<float> TimeScaleSpeed{1, 1.5f, 2}; // what the player can choose
    float TimeScaleMulti = 1;                      // of real-time battles,
    float TimeScaleAutoPilot = 2;                  // and when they play themselves
    InGame::PlayerCharaViewType multiFriendNormal = InGame::PlayerCharaViewType::Normal;
    InGame::PlayerCharaViewType multiFriendLow = InGame::PlayerCharaViewType::Leader; // on slow devices

    DESCRIBE(Config, TimeScaleSpeed, TimeScaleMulti, TimeScaleAutoPilot, multiFriendNormal, multiFriendLow)
  };
  Config config;

  struct TeammateViewSettings {
    bool damageHPVisible = false;
    bool flytextVisible = false;

    DESCRIBE(TeammateViewSettings, damageHPVisible, flytextVisible)
  };
  struct InGameBattle {
    int32_t defaultStageSceneID = 101;
    float darknessTime = 0.5f; // in which the stage gets its colour back after an action
    std::string specialBackGroundEffect = "ef_btl_00000_008_002_01"; // behind special skills
    float specialBackGroundFadeTimet = 0.5f;
    engine::Vector3 dofFocusOffsetVec{0, 1.4f, 0}; // what is sharp, as seen from the character,
    float dofFocusOffsetDistance = -0.1f;          // and how much nearer to the camera
    float shakeActionIntervalConstant = 0.7f;      // how much shakes slow down
    int32_t timelineWidth = 0;                     // 0 for the usual one
    TeammateViewSettings teammateViewSettings;

    DESCRIBE(InGameBattle, defaultStageSceneID, darknessTime, specialBackGroundEffect, specialBackGroundFadeTimet,
             dofFocusOffsetVec, dofFocusOffsetDistance, shakeActionIntervalConstant, timelineWidth,
             teammateViewSettings)
  };
  InGameBattle inGameBattle;

  struct Rendering {
    struct Settings {
      GameManager::IngameSection section{};
      float outlineWidthRate = 1;
      float hairShadowOffsetRate = 1;

      DESCRIBE(Settings, section, outlineWidthRate, hairShadowOffsetRate)
    };
    std::vector<Settings> settings; // for each kind of battle

    DESCRIBE(Rendering, settings)
  };
  struct Model {
    InGameCameraSettings camera;
    Rendering rendering;

    DESCRIBE(Model, camera, rendering)
  };
  Model model;

  struct InGameCharacterObject {
    engine::Vector2 idl2WaitTimeMinMax{3, 5}; // seconds until a waiting character does something else

    DESCRIBE(InGameCharacterObject, idl2WaitTimeMinMax)
  };
  InGameCharacterObject inGameCharacterObject;

  struct StageObject {
    float rotationSmoothAngleSpeedMax = 720; // degrees a second

    DESCRIBE(StageObject, rotationSmoothAngleSpeedMax)
  };
  StageObject stageObject;

  struct CharacterObject {
    float moveSpeed = 1; // a second

    DESCRIBE(CharacterObject, moveSpeed)
  };
  CharacterObject characterObject;

  COMPONENT(InGameSettings, ComponentSingleton<InGameSettings>, effect, ui, network, times, config, inGameBattle, model,
            inGameCharacterObject, stageObject, characterObject)
};
