#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "data/player/UserDeckInfoEx.h"
#include "records/enums/Events.h"

class AssistCardInfo;
class BattleCardInfo;
namespace cache {
struct RentalDeckCache;
}

// What the cards of a deck are, and what they are worth together.
namespace UserDeckInfoEx {

// The player's cards in these places; null where there is none.
std::shared_ptr<BattleCardInfo> GetBattleCard(const proto::UserDeckInfo& deck_info, int32_t index,
                                              int32_t deck_idx = -1);
std::shared_ptr<AssistCardInfo> GetAssistCard(const proto::UserDeckInfo& deck_info, int32_t index,
                                              int32_t deck_idx = -1);
std::vector<std::shared_ptr<BattleCardInfo>> GetBattleCards(const proto::UserDeckInfo& deck_info,
                                                            int32_t deck_idx = -1);
std::vector<std::shared_ptr<AssistCardInfo>> GetAssistCards(const proto::UserDeckInfo& deck_info,
                                                            int32_t deck_idx = -1);
bool IsValidCardInfo(const proto::UserDeckInfo& deck_info, int32_t place);

// Where the player's card of that id is, or -1.
int32_t FindCardFromCardID(const proto::UserDeckInfo& deck_info, int32_t card_id);

// What it is worth

int32_t GetTotal(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1); // the power; of a lent one what it says
int32_t GetHp(const proto::UserDeckInfo& deck_info, int32_t member, int32_t deck_idx = -1);
int32_t GetTotalCost(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1);
struct Cost {
  int32_t value = 0;
  bool isReduced = false; // the event makes some of its cards cheaper
};
Cost GetTotalDeckCostDown(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1);
int32_t GetTotalBonus(const proto::UserDeckInfo& deck_info, int32_t deck_idx, EventRewardBonusType bonusType);
int32_t GetElementBonusCount(const proto::UserDeckInfo& deck_info, ElementType element);
int32_t GetRentalElementBonusCount(const cache::RentalDeckCache& rental_deck, ElementType element);

// What an event keeps of it from battle to battle

bool IsExistKeep(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1);
bool IsUsed(const proto::UserDeckInfo& deck_info); // it can't fight any more
bool IsUsed(const proto::UserDeckInfo& deck_info, int32_t deck_number);
int32_t RemainingBattleCount(const proto::UserDeckInfo& deck_info);
bool IsExistChallenged(const proto::UserDeckInfo& deck_info); // one of its cards fought in this raid already

// Puts a rune into a slot; 0 empties it. One that is elsewhere in the team changes places with the rune that was there.
// False, and nothing changes, when it doesn't fit.
bool EquipDeckRune(proto::UserDeckInfo& deck_info, int32_t member, int32_t slot, int64_t runeUniqId);
void EquipDeckRunes(proto::UserDeckInfo& deck_info, int32_t member, const std::vector<int64_t>& runeUniqIds);
// Without those that the player has taken apart; true when there were any.
bool RemoveDisassemblyRunes(proto::UserDeckInfo& deck_info);

} // namespace UserDeckInfoEx
