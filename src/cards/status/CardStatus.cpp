/*
 * Joins a card's growth with the player's account, the character's rank and the server's constants
 * to get its values and power. CalcParam and CalcParams go through CalculatorFor to the growth
 * tables, while both overloads for whole cards go through TotalOf to the general CalcTotalPower.
 * Without the server's constants the pair bonus adds nothing, and skill power and total power are
 * 0.
 */
#include "cards/status/CardStatus.h"

#include "cards/CardManager.h"
#include "cards/info/ActiveSkillTags.h"
#include "cards/info/CardInfos.h"
#include "cards/status/BonusCardStatus.h"
#include "cards/status/CardGrowth.h"
#include "cards/status/CardMainStatusCalculator.h"
#include "cards/status/TotalPower.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/CardRows.h"
#include "net/NetworkTmpl.h"
#include "records/data/Common.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"

namespace {

// Takes a pointer to the member, so that both maxima share the same checks. The outer max also
// lifts a 0 in the account to 1, which keeps the upper bound from falling below the lower one.
int32_t KnownOr1(int32_t proto::UserRankMaxInfo::*highest) {
  const bool isKnown = NetworkTmpl::isValidSoc() && UserAccount::isValid();
  return std::max(isKnown ? UserAccount::instance()->rankMaxInfo.*highest : 1, 1);
}

// Replaces a rank or limit break below 1 with the card's own; the power level is the card's own in
// every case. A limit break that is still 0 after that is resolved by the calculator through the
// rarity. A character the player has no record of counts as rank 1.
CardMainStatusCalculator CalculatorFor(const CardGrowth& card, int32_t card_rank, int32_t limit_break_count) {
  const auto chara =
      UserCharaInfoEx::GetCharaInfo(ReadCardRow(card.cardId, [](const auto& row) { return row.charaid; }));
  return {card.cardId, card_rank >= 1 ? card_rank : card.level, card.powerLv,
          limit_break_count >= 1 ? limit_break_count : card.limitBreak, chara ? chara->chara_rank : 1};
}

// Works the power out from the values instead of reading status.totalPower(), which in a copy with
// a pair bonus may still be that of the card alone.
int32_t TotalOf(const ICardStatus& status, const CardGrowth& card) {
  return CardStatus::CalcTotalPower(
      status.level(),
      {.hp = status.hp(), .atk = status.atk(), .support = status.support(), .def = status.def(), .agi = status.agi()},
      {&card.skillRank1, 1}, CountActiveSkillTags(card));
}

} // namespace

int32_t CardStatus::CardRankMax() {
  return KnownOr1(&proto::UserRankMaxInfo::user_rank_max);
}
int32_t CardStatus::CardStatusRankMax() {
  return KnownOr1(&proto::UserRankMaxInfo::card_powerup_rank_max);
}

int32_t CardStatus::ValueOf(const ICardStatus& status, StatusType type) {
  // The order must match StatusType from Hp to Agi, because the distance from Hp is the index.
  // IsMain keeps that index between 0 and 4.
  const int32_t values[] = {status.hp(), status.atk(), status.support(), status.def(), status.agi()};
  return IsMain(type) ? values[size_t(type) - size_t(StatusType::Hp)] : 0;
}

int32_t CardStatus::CalcParam(const CardGrowth& card, StatusType status_type, int32_t card_rank,
                              int32_t limit_break_count) {
  return static_cast<int32_t>(CalculatorFor(card, card_rank, limit_break_count).CalcValue(status_type));
}

int32_t CardStatus::CalcParam(CharacterType chara_type, int64_t uniqid, StatusType status_type, int32_t card_rank) {
  // The type of the empty pointer passed in selects the GetCard overload, and so whether battle or
  // assist cards are searched. The limit break isn't passed on, so the card's own applies.
  const auto paramOf = [&](auto card) {
    const bool isHave = CardManager::isValid() && CardManager::instance()->GetCard(uniqid, card);
    return isHave ? CalcParam(*card->userCardInfo, status_type, card_rank) : 0;
  };
  return chara_type == CharacterType::Battle ? paramOf(std::shared_ptr<BattleCardInfo>())
                                             : paramOf(std::shared_ptr<AssistCardInfo>());
}

cache::CardStatusCommon CardStatus::CalcParams(const CardGrowth& card, int32_t card_rank, int32_t limit_break_count) {
  return CalculatorFor(card, card_rank, limit_break_count).CalcAll();
}

int32_t CardStatus::CalcBonusParam(int32_t value, StatusType param, bool is_match_element) {
  if (value < 1) return 0;
  // A range check on the enum, so it depends on Agi standing after Def.
  const bool gains = is_match_element && param >= StatusType::Hp && param <= StatusType::Def;
  if (!gains) return value;
  const int32_t rate = ServerConstants() ? ServerConstants()->card_pair_bonus_rate : 0;
  // Multiplies in 64 bits before dividing, and drops the fraction: 333 at a rate of 50 gives
  // 349650 / 1000, which is 349.
  return static_cast<int32_t>(value * (int64_t{1000} + rate) / 1000);
}

float CardStatus::CalcSkillPower(std::span<const SkillType> skill_types, std::span<const int32_t> skill_ranks) {
  if (!ServerConstants() || skill_types.empty() || skill_ranks.empty() || skill_ranks[0] < 1) return 0;
  if (skill_types[0] != SkillType::Normal && skill_types[0] != SkillType::Special) return 0;
  // Converts to float before the division, which keeps the fraction: rank 3 at a rate of 2500
  // gives 0.75.
  return static_cast<float>(int64_t{skill_ranks[0]} * ServerConstants()->card_power_skill_rate) / 10000;
}

int32_t CardStatus::CalcTotalPower(int32_t rank, const cache::CardStatusCommon& card_status,
                                   std::span<const int32_t> skill_ranks, int32_t activeSkillTags) {
  if (!ServerConstants()) return 0;
  return TotalPower(*ServerConstants(), rank, card_status, skill_ranks, activeSkillTags);
}

int32_t CardStatus::CalcTotalPower(const BattleCardInfo& battleCardInfo, std::span<const int64_t> runeUniqIds) {
  const auto status = runeUniqIds.empty() ? battleCardInfo.status() : battleCardInfo.GetRuneValueStatus(runeUniqIds);
  // With no match the pair bonus raises nothing; it just turns values below 1 into 0 before the
  // power is worked out.
  return TotalOf(*BonusCardStatus::CreatePairBonusCardStatus(*status, false), *battleCardInfo.userCardInfo);
}

int32_t CardStatus::CalcTotalPower(const AssistCardInfo& assistCardInfo, bool isMatchElement) {
  return TotalOf(*assistCardInfo.GetPairBonusStatus(isMatchElement), *assistCardInfo.userCardInfo);
}
