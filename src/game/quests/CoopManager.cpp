#include "game/quests/CoopManager.h"

#include "data/EnumExtensions.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "records/data/Arena.h"
#include "records/player/Battles.h"

int32_t CoopManager::coopId() const {
  if (currentCoopInfo) return currentCoopInfo->coopid;
  const auto* player = DiffResultDataManagerGen::Current();
  const auto battle = player ? player->user_battle() : nullptr;
  const bool isCoop = battle && EnumExtensions::IsCoop(battle->worker_type);
  return isCoop && battle->battle_contentid != 0 ? battle->battle_contentid : comebackCoopId;
}

void CoopManager::SetComebackInfo(const proto::UserBattleInfo& battle, int32_t) {
  comebackCoopId = battle.battle_contentid;
}
