#pragma once

#include <cstdint>
#include <vector>

#include "cards/info/ICardInfo.h"
#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "records/data/EventTops.h"

// Which cards earn more in the event on the screen. Start-up adds it to the main object.
class CharacterBonusManager : public ComponentSingleton<CharacterBonusManager> {
 public:
  bool isOpenPopup = false;     // the list of these cards is open
  CardArray iCardInfoListCache; // these cards, as they were found
  // What they earn more, by card; one entry for each limit break.
  Kavik::Collections::IntKeyDictionary<std::vector<cache::EventRewardBonusCache>> bonusCardInfos;

  bool IsBonusCard(int32_t card_id) const { return bonusCardInfos.ContainsKey(card_id); }
  // None, and -1, without a bonus at that limit break. A type of None means any.
  EventRewardBonusType GetBonusType(int32_t card_id, int32_t limitBreak) const;
  int32_t GetBonusValue(int32_t card_id, int32_t limitBreak, EventRewardBonusType bonusType) const;

  COMPONENT(CharacterBonusManager, ComponentSingleton<CharacterBonusManager>)
};
