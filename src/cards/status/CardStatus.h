#pragma once

#include <cstdint>
#include <span>

#include "records/enums/Cards.h"

class AssistCardInfo;
class BattleCardInfo;
class ICardStatus;
struct CardGrowth;
namespace cache {
struct CardStatusCommon;
}

// Works out the values and the power of cards, which no server sends: from their growth, the growth tables and the
// server's constants. The steps are done in whole numbers, single or double precision exactly as they stand.
namespace CardStatus {

// The bounds of the level and of the power level. The server tells the upper ones with the account; until then 1.
inline constexpr int32_t CardRankMin = 1;
inline constexpr int32_t CardStatusRankMin = 1;
int32_t CardRankMax();
int32_t CardStatusRankMax();

// Those that grow with the card. All others are rates, which its kind has from the start.
constexpr bool IsMain(StatusType type) {
  return type >= StatusType::Hp && type <= StatusType::Agi;
}
int32_t ValueOf(const ICardStatus& status, StatusType type); // of a main one

// The card's own level and limit break stand in for those below 1. 0 for a card that no table knows.
int32_t CalcParam(const CardGrowth& card, StatusType status_type, int32_t card_rank = 0, int32_t limit_break_count = 0);
// Of a card that the player owns, else 0.
int32_t CalcParam(CharacterType chara_type, int64_t uniqid, StatusType status_type, int32_t card_rank);
cache::CardStatusCommon CalcParams(const CardGrowth& card, int32_t card_rank = 0, int32_t limit_break_count = 0);

// With what an assist card gains beside a battle card of its element. Agility never does.
int32_t CalcBonusParam(int32_t value, StatusType param, bool is_match_element);

// The share of the first skill.
float CalcSkillPower(std::span<const SkillType> skill_types, std::span<const int32_t> skill_ranks);

// 0 before the server's constants are there.
int32_t CalcTotalPower(int32_t rank, const cache::CardStatusCommon& card_status, std::span<const int32_t> skill_ranks,
                       int32_t activeSkillTags);
int32_t CalcTotalPower(const BattleCardInfo& battleCardInfo, std::span<const int64_t> runeUniqIds);
int32_t CalcTotalPower(const AssistCardInfo& assistCardInfo, bool isMatchElement);

} // namespace CardStatus
