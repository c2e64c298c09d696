/*
 * Remembers the last target for each pair of object type and side, as an object id and not as a
 * pointer. The id is looked up anew at each question, so a target that is gone gives null instead
 * of a dangling pointer.
 */
#include "battle/state/InGameSkillChooseTargetCache.h"

#include "battle/state/InGameEntities.h"
#include "battle/state/InGamePlayer.h"
#include "core/collections/KavikListEx.h"

int32_t InGameSkillChooseTargetCache::ToKey(const InGameObjectInterface* object, SkillTargetSide side) {
  // Type and side share one number: type value 2 and side value 1 give 2 * 256 + 1 = 513.
  return object ? ToKey(object->objType(), side) : InvalidKey;
}

void InGameSkillChooseTargetCache::Cache(const InGameObjectInterface* object, SkillTargetSide side) {
  const int32_t key = ToKey(object, side);
  // A null object ends here, so an earlier target for that side is kept.
  if (key != InvalidKey) cache.SetItem(key, object->objid());
}

InGameCard* InGameSkillChooseTargetCache::GetCacheCard(SkillTargetSide side, const InGameEntities& entities) const {
  int32_t objid = 0;
  return cache.TryGetValue(ToKey(ObjectType::Card, side), objid) ? entities.GetCardFromObjid(objid) : nullptr;
}

InGamePlayer* InGameSkillChooseTargetCache::GetCachePlayer(SkillTargetSide side, const InGameEntities& entities) const {
  int32_t objid = 0;
  if (!cache.TryGetValue(ToKey(ObjectType::Player, side), objid)) return nullptr;
  return KavikListEx::Find(entities.players, [&](const InGamePlayer* player) { return player->objid() == objid; });
}
