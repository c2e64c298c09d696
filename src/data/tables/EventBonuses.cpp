/*
 * Looks up a card's bonus steps in an event, then the step for its limit break.
 */
#include "data/tables/EventBonuses.h"

#include <algorithm>

const EventBonuses::Steps* EventBonuses::Of(const cache::EventBonusCache& event, int32_t cardid, int32_t charaid) {
  const auto chara = std::ranges::find(event.chara_bonuses, charaid, &cache::EventCharaRewardBonusCache::charaid);
  if (chara != event.chara_bonuses.end()) return &chara->bonuses;
  const auto card = std::ranges::find(event.card_bonuses, cardid, &cache::EventCardRewardBonusCache::cardid);
  return card != event.card_bonuses.end() ? &card->bonuses : nullptr;
}

const cache::EventRewardBonusCache* EventBonuses::At(const Steps& steps, int32_t limitBreak) {
  // Limit breaks count from 1. For 0 the subtraction wraps to a huge place, which fails the check
  // like one too high.
  const auto place = size_t(limitBreak) - 1;
  return place < steps.size() ? &steps[place] : nullptr;
}
