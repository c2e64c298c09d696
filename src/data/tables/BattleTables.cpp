/*
 * Names the battle tables and finds rows and entries in them. Contents and waves are looked up by
 * a single number that combines the battle type with the content id. A co-op row carries neither
 * place nor needed power: its key yields the battle type, type and key together lead to the battle
 * content, and the answer is read there. Where no content is found, the co-op functions hand back
 * the caller's error value.
 */
#include "data/tables/BattleTables.h"

#include <algorithm>

#include "data/EnumExtensions.h"
#include "data/tables/CoopId.h"

namespace {

const TableClass<BattleContentContainer> contents("battlecontent");
const TableClass<BattleWaveContainer> waves("battlewave");
const TableClass<BattleSubgoalContainer> subgoals("battlesubgoal");
const TableClass<BattleOfferMissionContainer> offerMissions("battleoffermission");
const TableClass<BattleOfferGroupContainer> offerGroups("battleoffergroup");
const TableClass<CoopContainer> coops("coop");
const TableClass<EnemyNameMaskContainer> enemyNameMasks("enemynamemask");
const TableClass<EnemySkillCutinContainer> enemySkillCutins("enemyskillcutin");

// The row goes on as a pointer, which selects the template overload of Get: it takes the content
// id from the row's key and answers null for a null row.
Found<BattleContent> ContentOf(const CoopRow* item) {
  return BattleContentContainerEx::Get(BattleContentContainer::instance(), CoopContainerItemEx::GetBattleType(item),
                                       item);
}

} // namespace

Found<BattleContent> BattleContentContainerEx::Get(const BattleContentContainer* self, BattleType type,
                                                   int32_t content_id) {
  // The type is multiplied by more than the largest int32_t, so ids from 0 up can't run into the
  // next type: type value 2 with id 35 gives 20000000035.
  const auto row = self ? self->Get(BattleContentKey(type, content_id)) : nullptr;
  // A row is a group of entries, and front() on an empty group is undefined, so an empty group
  // counts as not found.
  return row && !row->container.items.empty() ? &row->container.items.front() : nullptr;
}

Found<BattleContent> BattleContentContainerEx::GetRecaptureBattleBattleContent(const BattleContentContainer* self,
                                                                               int32_t recapture_battle_locationid) {
  return Get(self, BattleType::RecaptureBattle, recapture_battle_locationid);
}

Found<BattleWaveContainer::Item> BattleWaveContainerEx::Get(const BattleWaveContainer* self, BattleType type,
                                                            int32_t content_id) {
  return self ? self->Get(BattleContentKey(type, content_id)) : nullptr;
}

// The combined key picks the group and the wave number the entry in it; waves count from 1, so 0
// is not the first.
Found<BattleWave> BattleWaveContainerEx::Get(const BattleWaveContainer* self, BattleType type, int32_t content_id,
                                             int32_t wave) {
  return GetEntry(self, BattleContentKey(type, content_id), wave);
}

bool BattleWaveContainerItemEx::HasScript(const BattleWaveContainer::Item& item) {
  // Stops at the first wave with a script; a group without waves gives false.
  return std::ranges::any_of(item.container.items, &BattleWave::hasScript);
}

Found<EnemyNameMask> EnemyNameMaskContainerEx::Get(const EnemyNameMaskContainer* self, std::string_view key,
                                                   int32_t cardid) {
  return GetEntry(self, key, cardid);
}

BattleType CoopContainerItemEx::GetBattleType(const CoopRow* item) {
  // The type isn't a column of the row but is parsed out of its key.
  return item ? EnumExtensions::ToBattleType(CoopId::Parse(item->key).type) : BattleType::None;
}

FavoritePlace CoopContainerItemEx::GetPlace(const CoopRow* item, FavoritePlace error) {
  const auto content = ContentOf(item);
  // A null row, an absent table and a missing or empty content group all end in error alike.
  return content ? content->place : error;
}

int32_t CoopContainerItemEx::GetNeedPower(const CoopRow* item, int32_t error) {
  const auto content = ContentOf(item);
  // A stored 0 is returned as 0, so pass an error that differs from it if the two must be told
  // apart.
  return content ? content->needPower : error;
}
