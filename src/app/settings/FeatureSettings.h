#pragma once

#include <cstdint>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/describe/Description.h"

enum class FeatureType : int32_t {
  None,
  Missing01,
  DynamicListOnApplicationPause,
  RuneIconResetIconImageType,
  InGameGameTimeElapsedTimeCheck,
  InGameOnDeadStageObjects,
  InGameOnDeadEndCondition,
  InGameIsDeadPlayerParts,
  InGameGameResultNotWin,
  InGameStoryResultWinOrLose,
  InGameFixSpVoiceBuff,
  InGameFixDotDefenceFxEnd,
  MissionFocusTab,
  ToggleTextColorChangerAwake,
  InGameMultiParalysisSkillIcon,
  InGameFixDropItemLongButton,
  InGameFixSubGoalLongButton,
  CharacterDetailFinalizeSceneEmpty,
  ShopLineupDeleteRarityActiveControll,
  DeckMemberResetRuneSetEffect,
  InGameGaugeDirection,
  LimitedPvpTopClearEffect,
  LimitedPvpDirectionMovie,
  HomeReturnTutorial,
  CoopStaminaGetDailyCheck,
  StampSaveHistorySend,
  InGameFixTeammateCutinAssist,
  InGameAllowDeadStart,
  ConvertPMCEventTitle,
  InGameActionDefectAttackerObjId,
  InGameFixStatusIconsCmp,
  WebRequestCookieClearForAndroid,
};
ENUM_NAMES(FeatureType, None, Missing01, DynamicListOnApplicationPause, RuneIconResetIconImageType,
           InGameGameTimeElapsedTimeCheck, InGameOnDeadStageObjects, InGameOnDeadEndCondition, InGameIsDeadPlayerParts,
           InGameGameResultNotWin, InGameStoryResultWinOrLose, InGameFixSpVoiceBuff, InGameFixDotDefenceFxEnd,
           MissionFocusTab, ToggleTextColorChangerAwake, InGameMultiParalysisSkillIcon, InGameFixDropItemLongButton,
           InGameFixSubGoalLongButton, CharacterDetailFinalizeSceneEmpty, ShopLineupDeleteRarityActiveControll,
           DeckMemberResetRuneSetEffect, InGameGaugeDirection, LimitedPvpTopClearEffect, LimitedPvpDirectionMovie,
           HomeReturnTutorial, CoopStaminaGetDailyCheck, StampSaveHistorySend, InGameFixTeammateCutinAssist,
           InGameAllowDeadStart, ConvertPMCEventTitle, InGameActionDefectAttackerObjId, InGameFixStatusIconsCmp,
           WebRequestCookieClearForAndroid)

// Some have more than two ways: Fix is the first case, Unfix all others.
enum class FeatureState : int32_t { Fix, Unfix, CaseA = 0, CaseB, CaseC };
ENUM_NAMES(FeatureState, Fix, Unfix, CaseA, CaseB, CaseC)

// Behaviours that a template can switch back, one by one. Start-up makes the settings from it; what they don't
// name has its mended behaviour.
struct Feature {
  using Type = FeatureType;
  using State = FeatureState;

  Type type{};
  State state{};

  DESCRIBE(Feature, type, state)
};

class FeatureSettings : public ComponentSingleton<FeatureSettings> {
 public:
  std::vector<Feature> status; // of two entries for one feature the first counts

  static Feature::State GetState(Feature::Type type, Feature::State defaultValue);
  static bool IsFix(Feature::Type type, Feature::State defaultState = Feature::State::Fix) {
    return GetState(type, defaultState) == Feature::State::Fix;
  }
  static bool IsUnfix(Feature::Type type, Feature::State defaultState = Feature::State::Fix) {
    return !IsFix(type, defaultState);
  }

  COMPONENT(FeatureSettings, ComponentSingleton<FeatureSettings>, status)
};
