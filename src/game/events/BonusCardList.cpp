/*
 * Fills a card list from the bonus manager's cache, which UpdateBonus must have filled before.
 */
#include "game/events/BonusCardList.h"

#include "cards/lists/CardListSettings.h"
#include "game/events/CharacterBonusManager.h"

BonusCardList::BonusCardList(int32_t count) : CardList(CardListSettings()) {
  ReCraete();
  maxNum = count;
}
CardArray BonusCardList::DoCreateOriginalCards() const {
  return CharacterBonusManager::instance()->iCardInfoListCache;
}
