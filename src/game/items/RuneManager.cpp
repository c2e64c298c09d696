#include "game/items/RuneManager.h"

#include <vector>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/RuneTables.h"
#include "records/player/Items.h"

namespace {

RuneEffects Effects() {
  return {ItemRuneContainer::instance(), ItemRuneSubEffectContainer::instance(), ItemRuneSetContainer::instance()};
}

std::vector<proto::UserRuneInfo> RunesOf(const RuneManager& manager, std::span<const int64_t> uniq_ids, bool findEdit) {
  std::vector<proto::UserRuneInfo> runes;
  for (const int64_t uniq_id : uniq_ids) {
    if (const auto rune = manager.GetUserRuneInfo(uniq_id, findEdit)) runes.push_back(*rune);
  }
  return runes;
}

} // namespace

std::shared_ptr<proto::UserRuneInfo> RuneManager::GetUserRuneInfo(int64_t uniq_id, bool /*findEdit*/) const {
  const auto* player = DiffResultDataManagerGen::Current();
  return player ? player->user_rune().Find(uniq_id) : nullptr;
}

int32_t RuneManager::GetRuneStatus(double value, std::span<const int64_t> uniq_ids, StatusType type) const {
  return RuneEffects::Gain(value, GetRuneEffectStatus(uniq_ids, type, ItemRuneEffectType::ParamValue),
                           GetRuneEffectStatus(uniq_ids, type, ItemRuneEffectType::ParamRate));
}

int32_t RuneManager::GetRuneEffectStatus(std::span<const int64_t> uniq_ids, StatusType type,
                                         ItemRuneEffectType effect_type) const {
  return GetSetEffectStatus(uniq_ids, type, effect_type) +
         Effects().OfRunes(RunesOf(*this, uniq_ids, true), type, effect_type);
}

int32_t RuneManager::GetSetEffectStatus(std::span<const int64_t> uniq_ids, StatusType type,
                                        ItemRuneEffectType effect_type) const {
  return Effects().OfSets(RunesOf(*this, uniq_ids, false), type, effect_type);
}
