#pragma once

#include <cstdint>

#include "battle/state/InGame.h"
#include "core/collections/Dictionary.h"
#include "records/enums/BattleCards.h"

class InGameCard;
class InGameEntities;
class InGameObjectInterface;
class InGamePlayer;

// Whom a player's skills were aimed at last: one card and one player a side. The next skill for that side is offered
// the same.
class InGameSkillChooseTargetCache {
 public:
  static constexpr int32_t InvalidKey = 0;

  static int32_t ToKey(const InGameObjectInterface* object, SkillTargetSide side);
  static constexpr int32_t ToKey(ObjectType type, SkillTargetSide side) {
    return (int32_t(type) * 256 & 0xffff) | (int32_t(side) & 255);
  }

  void Cache(const InGameObjectInterface* object, SkillTargetSide side);
  // Null also when it has left the battle.
  InGameCard* GetCacheCard(SkillTargetSide side, const InGameEntities& entities) const;
  InGamePlayer* GetCachePlayer(SkillTargetSide side, const InGameEntities& entities) const;
  void Clear() { cache.Clear(); }

 private:
  Kavik::Collections::Dictionary<int32_t, int32_t> cache; // object ids by key
};
