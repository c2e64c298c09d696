#pragma once

#include <cstdint>
#include <vector>

#include "core/objects/ComponentSingleton.h"

// Behaviour that data can turn back to what it was before a change. Those marked (-) keep their numbers, but do
// nothing: all that they could bring back is a fault.
enum class FeatureType : int32_t {
  None,
  __Missing01, // (-)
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
  MissionFocusTab, // (-)
  ToggleTextColorChangerAwake,
  InGameMultiParalysisSkillIcon,
  InGameFixDropItemLongButton,
  InGameFixSubGoalLongButton,
  CharacterDetailFinalizeSceneEmpty, // (-)
  ShopLineupDeleteRarityActiveControll,
  DeckMemberResetRuneSetEffect,
  InGameGaugeDirection,
  LimitedPvpTopClearEffect, // (-)
  LimitedPvpDirectionMovie, // (-)
  HomeReturnTutorial,
  CoopStaminaGetDailyCheck,
  StampSaveHistorySend,
  InGameFixTeammateCutinAssist,
  InGameAllowDeadStart,
  ConvertPMCEventTitle,
  InGameActionDefectAttackerObjId,
  InGameFixStatusIconsCmp,
  WebRequestCookieClearForAndroid, // (-)
};
ENUM_NAMES(FeatureType, None, __Missing01, DynamicListOnApplicationPause, RuneIconResetIconImageType,
           InGameGameTimeElapsedTimeCheck, InGameOnDeadStageObjects, InGameOnDeadEndCondition, InGameIsDeadPlayerParts,
           InGameGameResultNotWin, InGameStoryResultWinOrLose, InGameFixSpVoiceBuff, InGameFixDotDefenceFxEnd,
           MissionFocusTab, ToggleTextColorChangerAwake, InGameMultiParalysisSkillIcon, InGameFixDropItemLongButton,
           InGameFixSubGoalLongButton, CharacterDetailFinalizeSceneEmpty, ShopLineupDeleteRarityActiveControll,
           DeckMemberResetRuneSetEffect, InGameGaugeDirection, LimitedPvpTopClearEffect, LimitedPvpDirectionMovie,
           HomeReturnTutorial, CoopStaminaGetDailyCheck, StampSaveHistorySend, InGameFixTeammateCutinAssist,
           InGameAllowDeadStart, ConvertPMCEventTitle, InGameActionDefectAttackerObjId, InGameFixStatusIconsCmp,
           WebRequestCookieClearForAndroid)

// Some features have up to three cases; the changed behaviour is always the first one.
enum class FeatureState : int32_t { Fix = 0, Unfix = 1, CaseA = 0, CaseB = 1, CaseC = 2 };
ENUM_NAMES(FeatureState, Fix, Unfix, CaseA, CaseB, CaseC)

struct Feature {
  using Type = FeatureType;
  using State = FeatureState;
  static constexpr int32_t SafeValue = 0;

  Type type{};
  State state{};

  DESCRIBE(Feature, type, state)
};

// The states of features. Start-up makes it from a template; what it doesn't list has the state that the asker names.
class FeatureSettings : public ComponentSingleton<FeatureSettings> {
 public:
  std::vector<Feature> status; // of several entries for a feature the first one counts

  static Feature::State GetState(Feature::Type type, Feature::State defaultValue);
  static bool IsFix(Feature::Type type, Feature::State defaultState = Feature::State::Fix) {
    return GetState(type, defaultState) == Feature::State::Fix;
  }
  static bool IsUnfix(Feature::Type type, Feature::State defaultState = Feature::State::Fix) {
    return !IsFix(type, defaultState);
  }

  COMPONENT(FeatureSettings, ComponentSingleton<FeatureSettings>, status)
};

// For whoever has a changed and an earlier behaviour: if (FeatureEx::IsFix(Feature::Type::StampSaveHistorySend)) ...
namespace FeatureEx {

inline bool IsFix(Feature::State state) {
  return state == Feature::State::Fix;
}
inline bool IsUnfix(Feature::State state) {
  return !IsFix(state);
}
inline bool IsFix(Feature::Type type) {
  return FeatureSettings::IsFix(type, Feature::State::Fix);
}
inline bool IsUnfix(Feature::Type type) {
  return !IsFix(type);
}

} // namespace FeatureEx
