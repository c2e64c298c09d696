/*
 * Answers questions about cards from the static tables, the server's constants and the cards the
 * player holds, and keeps no state between calls. Main values take one path: a check that the id
 * fits its table, a count of active skill tags, then ParamsOf, which calculates the values and
 * derives the power from them. The difference between two power levels comes from running that
 * path twice and subtracting. Where a table row or the server's constants can't be found, the
 * answer falls back to false, 0 or the plain table value.
 */
#include "cards/CardUtility.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/GrowPowerCardStatus.h"
#include "cards/info/ActiveSkillTags.h"
#include "cards/info/CardInfos.h"
#include "cards/status/CardMainStatusCalculator.h"
#include "cards/status/CardStatus.h"
#include "data/EnumExtensions.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/CardRows.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "net/NetworkTmpl.h"
#include "records/player/ServerConst.h"
#include "settings/GameFacts.h"

namespace {

// While there is no GameFacts, each schedule counts as released, so a check by schedule alone then
// lets every card through.
bool IsReleased(std::string_view scheduleTag) {
  return !GameFacts::isValid() || GameFacts::instance()->IsReleasedScheduleTag(scheduleTag);
}

// The element whose cards are better protected by a status.
ElementType ProtectedElement(StatusType statusType) {
  // The elements form two separate rings. A cut against Red helps Blue, against Blue helps Green,
  // against Green helps Red; White, Gray and Black follow each other in the same way.
  switch (statusType) {
    case StatusType::DamageCutElementRed:
      return ElementType::Blue;
    case StatusType::DamageCutElementBlue:
      return ElementType::Green;
    case StatusType::DamageCutElementGreen:
      return ElementType::Red;
    case StatusType::DamageCutElementWhite:
      return ElementType::Gray;
    case StatusType::DamageCutElementGray:
      return ElementType::Black;
    case StatusType::DamageCutElementBlack:
      return ElementType::White;
    default:
      return ElementType::None;
  }
}

// The id has to fit the type that is asked for as well as stand in its table: a battle card's id
// asked for as Assist gives false, and so does any type besides these two.
bool IsInTable(CharacterType character_type, int32_t card_id) {
  if (character_type == CharacterType::Battle) return CardId::IsBattle(card_id) && BattleCardContainer::Find(card_id);
  return character_type == CharacterType::Assist && !CardId::IsBattle(card_id) && AssistCardContainer::Find(card_id);
}

// Power and values of a card that nobody owns.
CardUtility::StatusParams ParamsOf(int32_t card_id, int32_t rank, int32_t grade, int32_t limit_break_count,
                                   std::span<const int32_t> skillRanks, int32_t activeSkillTags) {
  const auto values = CardMainStatusCalculator(card_id, rank, grade, limit_break_count, 0).CalcAll();
  // GetBonusStatusParams casts an index back to its StatusType, so the order here has to stay in
  // step with that enum.
  return {CardStatus::CalcTotalPower(rank, values, skillRanks, activeSkillTags),
          values.hp,
          values.atk,
          values.support,
          values.def,
          values.agi};
}

// Fills a growth with just the id, limit break and unique tags; its other fields keep their
// defaults.
int32_t CountTags(int32_t card_id, int32_t limit_break_count, const std::vector<int32_t>& uniq_skilltag_ids) {
  CardGrowth card;
  card.cardId = card_id;
  // The field has 8 bits, so counts have to stay within 127.
  card.limitBreak = static_cast<int8_t>(limit_break_count);
  card.uniqueSkillTags = uniq_skilltag_ids;
  return CountActiveSkillTags(card);
}

int32_t FirstWithCostume(const auto table, int32_t costume_id) {
  if (!table) return 0;
  // When several cards share a costume, the first in table order wins.
  for (const auto& card : table->items) {
    if (card.costumeid == costume_id) return card.key;
  }
  return 0;
}

} // namespace

bool CardUtility::IsValidCard(const BattleCardRow& card_item) {
  return CardId::IsChara(card_item.key) && IsReleased(card_item.scheduleTag);
}
bool CardUtility::IsValidCard(const AssistCardRow& card_item) {
  return CardId::IsChara(card_item.key) && IsReleased(card_item.scheduleTag);
}
bool CardUtility::IsValidCard(int32_t card_id) {
  // The generic lambda serves both kinds of row: overload resolution picks the check for battle or
  // for assist cards.
  return ReadCardRow(card_id, [](const auto& card) { return IsValidCard(card); });
}
bool CardUtility::IsValidCardInfo(const ICardInfo& cardInfo) {
  return IsReleased(cardInfo.data()->scheduleTag);
}
bool CardUtility::IsValidCharaInfo(const ICardInfo& cardInfo) {
  const auto chara = CharaContainer::Find(cardInfo.data()->charaid);
  // Both schedules of the character must have begun; a character that no table knows is not valid.
  return chara && IsReleased(chara->scheduleTag) && IsReleased(chara->scheduleTag2);
}

int32_t CardUtility::ExchangeNeedMaterialNum(Rarity rarity) {
  // Before the constants are there the answer is 0 too, so 0 doesn't tell that a card costs
  // nothing.
  if (!ServerConstants()) return 0;
  const proto::ServerConstInfo& nums = *ServerConstants();
  switch (rarity) {
    case Rarity::N:
      return nums.card_exchange_need_material_num_n;
    case Rarity::R:
      return nums.card_exchange_need_material_num_r;
    case Rarity::Sr:
      return nums.card_exchange_need_material_num_sr;
    case Rarity::Ssr:
      return nums.card_exchange_need_material_num_ssr;
    case Rarity::Ur:
      return nums.card_exchange_need_material_num_ur;
    default:
      return 0;
  }
}

// The table's value depends on card type and status; the element can only add to it. A Blue battle
// card asked for DamageCutElementRed gets the table's value plus the battle extra, while for
// DamageCutElementGreen, which helps Red, it gets the table's value alone.
int32_t CardUtility::GetSubParam(CardType cardType, StatusType statusType, ElementType elementType) {
  const auto status = CardSubStatusContainerEx::Get(CardSubStatusContainer::instance(), cardType, statusType);
  if (!status) return 0;
  // ProtectedElement gives None for statuses that aren't element cuts. Without the first test, a
  // call that leaves the element at None would match them and get the extra.
  const bool isProtected = elementType != ElementType::None && elementType == ProtectedElement(statusType);
  if (!isProtected || !ServerConstants()) return status->value;
  const proto::ServerConstInfo& more = *ServerConstants();
  if (EnumExtensions::IsBattleCharaType(cardType))
    return status->value + more.card_sub_status_damage_cut_element_battle;
  if (EnumExtensions::IsAssistCharaType(cardType))
    return status->value + more.card_sub_status_damage_cut_element_assist;
  return status->value;
}
int32_t CardUtility::GetSubParam(const ICardInfo* cardInfo, StatusType statusType) {
  return cardInfo ? GetSubParam(cardInfo->cardType(), statusType, cardInfo->data()->element) : 0;
}

bool CardUtility::GetStatusParam(CharacterType character_type, int32_t rank, int32_t grade, int32_t limit_break_count,
                                 int32_t card_id, StatusParams& status_param) {
  // On false, status_param keeps what it held before; GetDiffRankupStatusParam clears it first for
  // that reason.
  if (!IsInTable(character_type, card_id)) return false;
  constexpr std::array skillRanks = {1, 1, 1, 1, 1};
  status_param =
      ParamsOf(card_id, rank, grade, limit_break_count, skillRanks, CountTags(card_id, limit_break_count, {}));
  return true;
}

bool CardUtility::GetStatusParamMax(CharacterType character_type, int32_t card_id,
                                    const std::vector<int32_t>& uniq_skilltag_ids, int32_t& rank, int32_t& grade,
                                    int32_t& limit_break_count, StatusParams& status_param) {
  if (!IsInTable(character_type, card_id) || !NetworkTmpl::isValidSoc()) return false;
  // limit_break_count is read here and overwritten below, so the caller has to set it: the tags
  // are counted at the value passed in, the other values at the maximum.
  const int32_t activeSkillTags = CountTags(card_id, limit_break_count, uniq_skilltag_ids);
  rank = CardStatus::CardRankMax();
  grade = CardStatus::CardStatusRankMax();
  limit_break_count = GrowLimitBreakCardEx::GetMaxLimitBreak();
  // A card without a first skill keeps the lowest rank in that place; otherwise the skill takes
  // the highest card rank.
  const int32_t first =
      ReadCardRow(card_id, [](const auto& card) { return card.skillid1; }) > 0 ? rank : CardStatus::CardRankMin;
  // The kinds differ in the other four places: a battle card enters {first, 0, 0, 0, 0}, an assist
  // card has CardRankMin there.
  const int32_t others = character_type == CharacterType::Battle ? 0 : CardStatus::CardRankMin;
  const std::array skillRanks = {first, others, others, others, others};
  status_param = ParamsOf(card_id, rank, grade, limit_break_count, skillRanks, activeSkillTags);
  return true;
}

bool CardUtility::GetDiffRankupStatusParam(CharacterType character_type, int32_t rank, int32_t grade,
                                           int32_t limit_break_count, int32_t card_id, StatusParams& status_param) {
  status_param = {};
  StatusParams before{};
  // Grade 4 is compared with grade 3. Grade 1 has nothing below it and is compared with itself,
  // which makes each difference 0.
  if (!GetStatusParam(character_type, rank, grade > 1 ? grade - 1 : grade, limit_break_count, card_id, before) ||
      !GetStatusParam(character_type, rank, grade, limit_break_count, card_id, status_param)) {
    return false;
  }
  // Subtracts in place, the lower grade from the higher one; swapping the two ranges would turn
  // the signs round.
  std::ranges::transform(status_param, before, status_param.begin(), std::minus());
  return true;
}

void CardUtility::GetBonusStatusParams(StatusParams& status_param) {
  // Place 0 holds the power, which has no bonus of its own and isn't calculated anew, so it stays
  // as it was without the bonus.
  for (size_t i = 1; i < status_param.size(); i++) {
    status_param[i] = CardStatus::CalcBonusParam(status_param[i], static_cast<StatusType>(i), true);
  }
}

bool CardUtility::GetStatusUpItemUse(const ICardInfo& cardInfo, int32_t item_id, int32_t enough) {
  const auto next = cardInfo.grow().power.CreateEditStatus();
  // A card that can't grow in power, or has reached the end, needs no item at all.
  if (!next || next->IsMax()) return false;
  const auto& items = next->conditionInfo()->rewardConditions;
  // Only the first condition with this item is looked at.
  const auto item = std::ranges::find(items, item_id, [](const auto& condition) { return condition->NeedReward().id; });
  // With `enough` at 0 it suffices that the item is needed. Otherwise the two truths must agree:
  // for -1 and an item the player lacks, false == false makes it a match; for 1 and the same item,
  // true == false doesn't.
  return item != items.end() && (enough == 0 || (enough > 0) == (*item)->IsComplete());
}

CardArray CardUtility::GetStatusUpItemUses(int32_t item_id, int32_t enough) {
  CardArray cards;
  const auto take = [&](const auto& haveCards) {
    for (const auto& card : haveCards.list) {
      if (GetStatusUpItemUse(*card.value, item_id, enough)) cards.push_back(card.value);
    }
  };
  // Battle cards come before assist cards in the result, each in the order of its list.
  take(CardManager::instance()->haveBattleCards());
  take(CardManager::instance()->haveAssistCards());
  return cards;
}

int32_t CardUtility::GetCardIDForCostumeID(int32_t costume_id) {
  const int32_t card_id = FirstWithCostume(BattleCardContainer::instance(), costume_id);
  // Assist cards are searched only if no battle card has the costume, so a battle card wins when
  // both do.
  return card_id != 0 ? card_id : FirstWithCostume(AssistCardContainer::instance(), costume_id);
}

std::string CardUtility::GetMaxStatusMessage(const ICardInfo& cardInfo, bool isCharaDetailTop) {
  const bool isBattle = EnumExtensions::IsBattleCharaType(cardInfo.cardType());
  // Cards of neither kind have no such text and get an empty one.
  if (!isBattle && !EnumExtensions::IsAssistCharaType(cardInfo.cardType())) return "";
  const auto max = cardInfo.GetMaxStatus();
  return Words(isBattle ? "status_max_battle_card" : "status_max_assist_card", isCharaDetailTop ? 2 : 1, max->level(),
               max->powerLv());
}
