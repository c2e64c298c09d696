/*
 * Leads the player out of a season in two steps on one page: the finished season with its ranks,
 * then the next one with its dates. OnInitialize hides the menu bars and shows the first step;
 * TapNext brings the second, or leaves. Both steps read arenaGroupRewardData, so it is deleted no
 * earlier than OnFinalize.
 */
#include "pages/arena/ArenaSeasonResult.h"

#include <utility>

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(ArenaSeasonResult, txt_Title, txt_ResultTitle, txt_BestRank, go_BestRank, txt_FinishRank,
                 go_FinishRank, txt_NextSchedule, go_NextSchedule, go_Tween)

namespace {

std::string RankText(int32_t rank) {
  return rank < 1 ? Words("arena_result", 18) : Words("arena_result", 19, rank);
}

} // namespace

engine::Task<> ArenaSeasonResult::OnInitialize(PageEvent&) {
  barsHidden_ = HideMenuBars(true);
  Show(false);
  return {};
}

void ArenaSeasonResult::Show(bool isNext) {
  const ArenaManager& arena = *ArenaManager::instance();
  const auto result = arena.arenaGroupRewardData;
  // Without a result the widgets and isNext_ stay untouched, and the next tap leaves the page.
  if (!result) return;
  isNext_ = isNext;
  SetText(txt_Title, isNext ? result->nowArenaName : result->beforeArenaName);
  SetText(txt_ResultTitle, Words("arena_result_title", isNext ? 2 : 1));
  SetText(txt_BestRank, RankText(result->beforeBestRank));
  SetText(txt_FinishRank, RankText(result->beforeLastRank));
  SetText(txt_NextSchedule, ScheduleSimpleEx::GetTermString(arena.arenaSchedule, false));
  ::Show(go_BestRank, !isNext);
  ::Show(go_FinishRank, !isNext);
  ::Show(go_NextSchedule, isNext);
  ::PlayTweenGroup(go_Tween, isNext ? "NextSeason" : "Rank");
}

bool ArenaSeasonResult::OnEvent(PageEvent& ev) {
  if (ev.name != "TapNext") return Page::OnEvent(ev);
  const auto result = ArenaManager::instance()->arenaGroupRewardData;
  // With no name for a new arena there is no second step, and the first tap already becomes
  // "[BACK]".
  if (result && !result->nowArenaName.empty() && !isNext_) {
    Show(true);
    return true;
  }
  ev.name = "[BACK]";
  return Page::OnEvent(ev);
}

engine::Task<> ArenaSeasonResult::OnFinalize(PageEvent&) {
  ArenaManager::instance()->DeleteArenaGroupRewardData();
  return {};
}
