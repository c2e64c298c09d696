#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// How pages show cards.

// The values of a card as its page lists them.
enum class ViewStatus : int32_t { GRADE, STR, SPRT, DEF, SPD, POWER, RANK, MAX };
ENUM_NAMES(ViewStatus, GRADE, STR, SPRT, DEF, SPD, POWER, RANK, MAX)

// When a skill tag works.
enum class SkillTagType : int32_t { None, Passive, PlacePassive, BattleStartPassive, BattlePassive, OfficeWork };
ENUM_NAMES(SkillTagType, None, Passive, PlacePassive, BattleStartPassive, BattlePassive, OfficeWork)

// Which skill of a card a panel explains.
enum class SkillDetailCategory : int32_t { None, BattleNormal, AssistNormal, Special, Passive1, Passive2, Passive3 };
ENUM_NAMES(SkillDetailCategory, None, BattleNormal, AssistNormal, Special, Passive1, Passive2, Passive3)
