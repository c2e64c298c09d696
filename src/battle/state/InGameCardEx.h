#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "battle/state/InGameCard.h"

// Questions about one card of a battle.
namespace InGameCardEx {

// How many special skills the gauge is good for.
float GetSpRateUse(const InGameCard& card);
int32_t GetSpPercent(const InGameCard& card);
int32_t GetSpChargeLevel(const InGameCard& card);
bool IsChargedSpUse(const InGameCard& card);
bool IsChargedSpFull(const InGameCard& card);

// A paralysed card can't.
bool CanSelectSkillCard(const InGameCard* card);
bool IsEnemyAssistSkillCutin(const InGameCard& card, int32_t skillid);
// Of the assist card, or of the card itself when it has no such one.
InGameCardImageLoadData GetAssistCardImageLoadData(const InGameCard& card, int32_t assist_cardid);
// `error` when the skill has no row.
int32_t GetSkillIconId(const InGameCard& card, GameCardSelectSkill command, bool isTension, int32_t error);
int32_t GetPredictSkillIconId(const InGameCard& card, int32_t skillid, bool isTension, int32_t error);
// Of an enemy with parts only the one that acts next shows what it will do.
bool IsEnabledPredictSkill(const InGameCard* card);
bool IsSameOrParts(const InGameCard* p, const InGameCard* target);
bool IsFestivalPassive(const InGameCard::ActionSkill& skill);
// "x:A1" for the first card of side A.
std::string ToModalName(const InGameCard* card, std::string_view prefix);

// A condition that shows as long as it holds, not only once.
bool isAlways(InGame::Cond cond);

} // namespace InGameCardEx
