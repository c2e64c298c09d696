#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "data/tables/CardId.h"
#include "records/enums/Cards.h"
#include "records/enums/Rewards.h"

class ICardInfo;
struct AssistCardRow;
struct BattleCardRow;

// Small questions about cards that many screens have.
namespace CardUtility {

// A card that players can own, and whose schedule has begun.
bool IsValidCard(const BattleCardRow& card_item);
bool IsValidCard(const AssistCardRow& card_item);
bool IsValidCard(int32_t card_id);
// By the schedules alone: of the card, and of its character.
bool IsValidCardInfo(const ICardInfo& cardInfo);
bool IsValidCharaInfo(const ICardInfo& cardInfo);

// How many of its pieces a card costs that the player doesn't own.
int32_t ExchangeNeedMaterialNum(Rarity rarity);
constexpr bool IsLimitBreakMax(int32_t limit_break_count) {
  return limit_break_count > 5;
}
constexpr bool IsShowSREffect(Rarity rarity, int32_t limit_break_count) {
  return rarity >= Rarity::Sr && IsLimitBreakMax(limit_break_count);
}
constexpr bool IsElementMatch(ElementType battle_element_type, ElementType assist_element_type) {
  return battle_element_type == assist_element_type;
}
constexpr bool IsShowChallenged(DeckType deck_type, bool is_challenged) {
  return is_challenged && deck_type == DeckType::EventRaid;
}

// The statuses that a kind of cards has without any growth. Cards of one element are better protected from another.
int32_t GetSubParam(CardType cardType, StatusType statusType, ElementType elementType = ElementType::None);
int32_t GetSubParam(const ICardInfo* cardInfo, StatusType statusType);

// A card's main values at some growth by their StatusType, with its power in the first place. False for a card that no
// table knows.
using StatusParams = std::array<int32_t, 6>;
// Without growth of the first skill.
bool GetStatusParam(CharacterType character_type, int32_t rank, int32_t grade, int32_t limit_break_count,
                    int32_t card_id, StatusParams& status_param);
// Fully grown; also tells the rank, grade and limit break that this means.
bool GetStatusParamMax(CharacterType character_type, int32_t card_id, const std::vector<int32_t>& uniq_skilltag_ids,
                       int32_t& rank, int32_t& grade, int32_t& limit_break_count, StatusParams& status_param);
// What the last power level has added.
bool GetDiffRankupStatusParam(CharacterType character_type, int32_t rank, int32_t grade, int32_t limit_break_count,
                              int32_t card_id, StatusParams& status_param);
// Beside a card of the same element.
void GetBonusStatusParams(StatusParams& status_param);

// Whether the card's next power level needs that item: `enough` above 0 asks for one that the player holds enough of,
// below 0 for one that is missing.
bool GetStatusUpItemUse(const ICardInfo& cardInfo, int32_t item_id, int32_t enough = 0);
// The player's cards of which that is true.
std::vector<std::shared_ptr<ICardInfo>> GetStatusUpItemUses(int32_t item_id, int32_t enough = 0);

// 0 when no card has that costume.
int32_t GetCardIDForCostumeID(int32_t costume_id);
// Whose voice a card has: 0 when no table knows the card.
inline int32_t GetVoiceCharaIDFromCardID(int32_t cardid) {
  return CardId::GetVoiceCharaId(cardid);
}

// The text with the highest level and power level. The top of a card's page has its own.
std::string GetMaxStatusMessage(const ICardInfo& cardInfo, bool isCharaDetailTop = false);

} // namespace CardUtility
