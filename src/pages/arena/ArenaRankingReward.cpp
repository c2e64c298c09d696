/*
 * Builds the tabs of the arena's reward page from the details held by ArenaManager. Show is the
 * one path to a tab: RowsOf turns the raw rewards into titled rows, InfoOf gives the text that
 * goes with them, and the list hands each row to an ArenaRankingRewardListItem. A Display value
 * serves as tab index and as event id alike, so the order of the enum has to match the tabs. Rows
 * are not kept but built anew for each choice.
 */
#include "pages/arena/ArenaRankingReward.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "records/methods/Arena.h"
#include "records/player/Battles.h"
#include "settings/GlobalSettings.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(ArenaRankingReward, txt_Info, lst_RewardList, cmp_Tabs, go_Tabs, go_EmptyMessage, scrollItemCount)
COMPONENT_FIELDS(ArenaRankingRewardListItem, txt_Title, cmp_Icons)

namespace {

using Details = proto::GetArenaRewardDetailReceiveData;

// Before the details are loaded this gives a static empty reply, so callers need no null check.
// Otherwise the reference points into the manager's data: use it at once and don't store it.
const Details& AllRewards() {
  static const Details none;
  const auto details = ArenaManager::instance()->rewardDetailData;
  return details ? *details : none;
}

// Places 1 to 1 name a single place, 11 to 20 a range, and 101 to 0 an open end.
std::string TitleOf(int32_t min_rank, int32_t max_rank) {
  if (min_rank == max_rank) return Words("arena_ranking_reward_info", 10, min_rank);
  if (max_rank < 1) return Words("arena_ranking_reward_info", 13, min_rank);
  return Words("arena_ranking_reward_info", 11, min_rank, max_rank);
}

// When the day's ranking is made, by the device's clock.
std::string DailyInfo() {
  constexpr int32_t hour = 60, day = 24 * hour;
  const int32_t time = GlobalSettings::Current().ArenaAggregateTime * hour + SvTime::GetLocalTimeDiff();
  // In C++ the remainder keeps the sign, so a day is added before the second one to stay within 0
  // to 1439. Hour 1 with a difference of -120 minutes gives -60, then 1380, which is 23:00.
  const int32_t minutes = (time % day + day) % day;
  return Words("arena_ranking_reward_info", 1, minutes / hour, minutes % hour);
}

// Where only some of the places bring something, the player is told which.
std::string WithNote(const std::string& info, const std::vector<cache::ArenaBestRankReward>& rewards, int32_t rank) {
  // With places 101 to 200 and a pitch of 10, rank 150 adds the note with these three numbers. An
  // open range ends with 0 and so holds no rank from 1 on; rank 0, used without a record, is in no
  // range that starts at 1.
  const auto holds = [rank](const auto& row) {
    return row.min_rank <= rank && rank <= row.max_rank && row.pitch_rank > 1;
  };
  const auto row = std::ranges::find_if(rewards, holds);
  if (row == rewards.end()) return info;
  return info + "\n" + Words("arena_ranking_reward_rank_info", 1, row->min_rank, row->max_rank, row->pitch_rank);
}

} // namespace

engine::Task<> ArenaRankingReward::OnInitialize(PageEvent&) {
  // The qualifier is needed because the member Show hides the free function of that name.
  for (size_t i = 0; i < go_Tabs.size(); i++) ::Show(go_Tabs[i], !RowsOf(Display(i)).empty());
  Show(Display::Daily);
  return {};
}

bool ArenaRankingReward::OnEvent(PageEvent& ev) {
  // The event goes on to Page even after the tab has changed.
  if (ev.name == "ToSelectCategory") Show(Display(ev.id));
  return Page::OnEvent(ev);
}

void ArenaRankingReward::Show(Display display) {
  std::vector<Row> rows = RowsOf(display);
  SetText(txt_Info, InfoOf(display));
  cmp_Tabs->SetActiveSwitcherIndex(int(display));
  ::Show(go_EmptyMessage, rows.empty());
  // The rows are counted here because the next call moves them away. With a scrollItemCount of 2,
  // a single row stays put and two can scroll.
  lst_RewardList->vertical = std::ssize(rows) >= scrollItemCount;
  FillList(lst_RewardList, std::move(rows), this, &ArenaRankingRewardListItem::Show);
}

std::string ArenaRankingReward::InfoOf(Display display) {
  const Details& all = AllRewards();
  const auto record = ArenaManager::userArenaInfo();
  switch (display) {
    case Display::Rank:
      return WithNote(Words("arena_ranking_reward_info", 2), all.arena_all_time_best_rank_rewards,
                      record ? record->arena_last_rank : 0);
    case Display::Def:
      return Words("arena_ranking_reward_info", 3);
    case Display::SeasonRank:
      return WithNote(Words("arena_ranking_reward_info", 4), all.arena_best_rank_rewards,
                      record ? record->arena_best_rank : 0);
    default:
      return DailyInfo();
  }
}

std::vector<ArenaRankingReward::Row> ArenaRankingReward::RowsOf(Display display) {
  const Details& all = AllRewards();
  std::vector<Row> rows;
  if (display == Display::Def) {
    const ArenaManager& arena = *ArenaManager::instance();
    const cache::RewardSimple reward{.type = arena.defendRewardType(), .num = arena.defendReward()};
    // This row is made whatever the reward amounts to, so the Def tab is never empty and stays on
    // show.
    return {{Words("arena_ranking_reward_info", 12), {reward}}};
  }
  if (display == Display::Daily) {
    for (const cache::ArenaDailyReward& of : all.arena_daily_rewards) {
      Row& row = rows.emplace_back(Row{TitleOf(of.min_rank, of.max_rank), {}});
      for (const cache::RewardSimple& reward :
           {cache::RewardSimple{.type = RewardType::PaypointFree, .num = of.pay_point},
            cache::RewardSimple{.type = RewardType::Money, .num = of.money},
            cache::RewardSimple{.type = RewardType::Item, .id = of.item_simple.itemid, .num = of.item_simple.num}}) {
        // Amounts of 0 are left out: 50 points, no money and 2 items make two rewards. The row
        // itself stays even when nothing is left in it.
        if (reward.num > 0) row.rewards.push_back(reward);
      }
    }
    return rows;
  }
  // Both lists share one row type, so a single loop serves Rank and SeasonRank.
  for (const auto& of : display == Display::Rank ? all.arena_all_time_best_rank_rewards : all.arena_best_rank_rewards) {
    rows.push_back({TitleOf(of.min_rank, of.max_rank), {{.type = RewardType::PaypointFree, .num = of.pay_point}}});
  }
  return rows;
}

void ArenaRankingRewardListItem::Show(const ArenaRankingReward::Row& row) {
  SetText(txt_Title, row.title);
  for (size_t i = 0; i < cmp_Icons.size(); i++) {
    // The icons set the limit: spare ones get flags 0, and rewards beyond the last icon are not
    // shown.
    if (i >= row.rewards.size()) {
      cmp_Icons[i]->SetEnableFlags(0);
      continue;
    }
    cmp_Icons[i]->SetRewardIcon(row.rewards[i]);
    const auto& touch = cmp_Icons[i]->longDownButton;
    if (touch && touch->button()) touch->button()->longDownEventName = "OpenItemSimpleDetail";
  }
}
