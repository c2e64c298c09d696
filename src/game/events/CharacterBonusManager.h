#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "cards/info/ICardInfo.h"
#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "records/data/EventTops.h"

namespace proto {
struct UserDeckInfo;
}

// Which cards earn more in an event, and what a deck earns by them. A screen of an event calls UpdateBonus with its
// event top; others call ResetBonus. Start-up adds it to the main object.
//
// Values are per mille: 150 is shown as 15%.
class CharacterBonusManager : public ComponentSingleton<CharacterBonusManager> {
 public:
  // What all cards of a deck give together, for each type once.
  struct DeckBonus {
    EventRewardBonusType type{};
    int32_t param = 0;
    int32_t num = 0; // so many cards give it
  };

  int32_t eventTopID = -1;      // of the event on the screen, as it was last named
  CardArray iCardInfoListCache; // these cards, as they were found
  // What they earn more, by card; one entry for each limit break.
  Kavik::Collections::IntKeyDictionary<std::vector<cache::EventRewardBonusCache>> bonusCardInfos;
  std::vector<DeckBonus> currentDeckBonus; // of the deck that was last asked for

  // The list of these cards is open as long as the hold lasts.
  [[nodiscard]] engine::Hold HoldPopup();
  bool isOpenPopup() const { return openPopups_ > 0; }

  void UpdateBonus(int32_t event_topid);
  void ResetBonus();
  bool IsBonus() const { return !iCardInfoListCache.empty(); }

  bool IsBonusCard(int32_t card_id) const { return bonusCardInfos.ContainsKey(card_id); }
  // None, and -1, without a bonus at that limit break. A type of None means any.
  EventRewardBonusType GetBonusType(int32_t card_id, int32_t limitBreak) const;
  int32_t GetBonusValue(int32_t card_id, int32_t limitBreak, EventRewardBonusType bonusType) const;
  // As cards show it: in a limited PvP also what its rules give. 0 for none.
  int32_t GetCardBonus(const ICardInfo* card) const;
  static bool IsLimitedPvp(); // which keeps the numbers secret
  static std::string GetBonusEffectName(EventRewardBonusType bonus_type);

  static bool IsInDeck(const proto::UserDeckInfo& deck, int32_t card_id); // be it lent
  const std::vector<DeckBonus>& UpdateDeckBonus(const proto::UserDeckInfo& deck);
  int32_t GetDeckBonus(EventRewardBonusType type) const; // 0 for none

  COMPONENT(CharacterBonusManager, ComponentSingleton<CharacterBonusManager>)

 private:
  int32_t openPopups_ = 0;
};
