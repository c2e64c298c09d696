#include "game/events/CharacterBonusManager.h"

namespace {

const cache::EventRewardBonusCache* BonusAt(const std::vector<cache::EventRewardBonusCache>& bonuses,
                                            int32_t limitBreak) {
  const auto place = static_cast<size_t>(limitBreak) - 1;
  return place < bonuses.size() ? &bonuses[place] : nullptr;
}

} // namespace

EventRewardBonusType CharacterBonusManager::GetBonusType(int32_t card_id, int32_t limitBreak) const {
  const auto* bonus = BonusAt(bonusCardInfos.Item(card_id), limitBreak);
  return bonus ? bonus->type : EventRewardBonusType::None;
}

int32_t CharacterBonusManager::GetBonusValue(int32_t card_id, int32_t limitBreak,
                                             EventRewardBonusType bonusType) const {
  const auto* bonus = BonusAt(bonusCardInfos.Item(card_id), limitBreak);
  return bonus && (bonusType == EventRewardBonusType::None || bonusType == bonus->type) ? bonus->param : -1;
}
