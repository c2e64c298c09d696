/*
 * Runs the arena page for single teams by handing data to its four panels, as overrides of what
 * ArenaVisit declares. UpdateDisplay refreshes them all and ends with UpdateTimes, which by itself
 * renews just plays, rest and the matching button. Lamps and RollRank reach into the panels for
 * their widgets.
 */
#include "pages/arena/ArenaTop.h"

#include "game/arena/ArenaManager.h"
#include "game/story/StoryManager.h"
#include "pages/arena/ArenaOpponentInfo.h"
#include "pages/arena/ArenaPlayerPanels.h"
#include "records/methods/Arena.h"
#include "records/player/Battles.h"
#include "shared/menus/MenuBars.h"

COMPONENT_FIELDS(ArenaTop, cmp_ArenaPlayerRanking, cmp_ArenaPrizeMeter, cmp_ArenaPlayerDetail, cmp_ArenaOpponentInfo)

void ArenaTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::Arena, HeaderSubTutorial::Quest_Arena);
  ArenaVisit::OnPageStart();
}

void ArenaTop::UpdateDisplay() {
  const ArenaManager& arena = Arena();
  const auto record = ArenaManager::userArenaInfo();
  cmp_ArenaPlayerRanking->UpdateRank(record ? *record : proto::UserArenaInfo{.is_notify_new_season = {}});
  // Generic, so that either reply can be passed as long as it has these two members. A missing
  // reply gives an hourly pay of 0, which the detail panel writes as "-".
  const auto show = [this](const auto& reply) {
    cmp_ArenaPlayerDetail->UpdatePlayerDetail(reply ? reply->arena_time_reward_hourly_pay : 0);
    cmp_ArenaPrizeMeter->UpdatePrizeMeter(reply ? reply->arena_point_reward_info : proto::ArenaPointRewardInfo());
  };
  ArenaManager::isPlay() ? show(arena.arenaBattleUserData) : show(arena.targetUserListData);
  cmp_ArenaOpponentInfo->UpdateOpponentList();
  cmp_ArenaOpponentInfo->UpdateOverlay();
  UpdateTimes();
}

void ArenaTop::UpdateTimes() {
  cmp_ArenaPlayerDetail->UpdateTimes();
  cmp_ArenaOpponentInfo->UpdateMatchingButton();
}

ArenaLamps ArenaTop::Lamps() const {
  return cmp_ArenaPrizeMeter->Lamps();
}

void ArenaTop::RollRank(bool isRolling) {
  RollPlace(cmp_ArenaPlayerRanking->drm_CurrentRank, cmp_ArenaPlayerRanking->go_NewRecord, isRolling);
}

void ArenaTop::OpenTeams() {
  StoryManager::instance()->toPlay().With(WorkerType::Arena).OpenTeam();
}
