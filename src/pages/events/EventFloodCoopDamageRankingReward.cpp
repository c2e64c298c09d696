/*
 * Turns a ranking held by EventFloodCoopManager into rows of places and their rewards. The request
 * given on opening stays in shown_, and the tab chosen later is written there too. Opening draws
 * from what the manager already holds, while choosing a tab goes through FetchRanking, which calls
 * UpdateDisplay at once or when the answer comes. UpdateDisplay takes the ranking from the manager
 * again, so the page keeps none itself.
 */
#include "pages/events/EventFloodCoopDamageRankingReward.h"

#include <algorithm>
#include <tuple>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

DESCRIPTION_OF(EventFloodCoopDamageRankingReward::SeasonRankInfo, lst_SeasonRankList, go_SeasonTabLock, btn_TabButton)
COMPONENT_FIELDS(EventFloodCoopDamageRankingReward, swt_Tab, seasonRankInfos, txt_Attention)
COMPONENT_FIELDS(EventFloodCoopDamageRankingRewardListItem, txt_Name, lst_Rewards)

void FetchRanking(Page& page, EventFloodCoopManager::EventFloodCoopRankingType type, int32_t season, bool isTotal,
                  const engine::Callback<void()>& show) {
  // Only whether the ranking is held matters here, as show reads it from the manager itself. When
  // it is held, show runs before this returns, so the caller must have set its own state first.
  EventFloodCoopManager::Ranking held;
  if (Floods().GetRankingInfo(type, season, isTotal, held)) return show();
  Floods().SendGetRanking(type, season, isTotal, show, {&page, [&page, show](int64_t code, const std::string& text) {
                                                          show();
                                                          page.CommonWarningCallback(code, text);
                                                        }});
}

engine::Task<> EventFloodCoopDamageRankingReward::OnInitialize(PageEvent& ev) {
  shown_ = ev.Take<DamageRankingReward>();
  Show(swt_Tab, !shown_.isTotal);
  SetText(txt_Attention, Words("flood_coop_attention", shown_.isTotal ? 2 : 1));
  if (shown_.isTotal) shown_.tab = 0; // its list serves
  SetupTabs();
  UpdateDisplay();
  return {};
}

// Tabs

void EventFloodCoopDamageRankingReward::SetupTabs() const {
  // With season 2 running, tabs 0 and 1 can be used and those from 2 on are locked. Once the flood
  // is no longer open, none is locked.
  for (size_t i = 0; i < seasonRankInfos.size(); i++) {
    const bool isToCome = Floods().isOpen() && i >= size_t(Floods().GetCurrentSeason());
    Show(seasonRankInfos[i].go_SeasonTabLock, isToCome);
    SetUsable(seasonRankInfos[i].btn_TabButton, !isToCome);
  }
}

bool EventFloodCoopDamageRankingReward::OnEvent(PageEvent& ev) {
  if (ev.name != "Tab") return Page::OnEvent(ev);
  SelectTab(ev.id);
  return true;
}

void EventFloodCoopDamageRankingReward::SelectTab(int32_t tab) {
  shown_.tab = tab;
  swt_Tab->SetActiveSwitcherIndex(tab);
  // No list is seen until UpdateDisplay shows the chosen one, so the rows of the former tab don't
  // stand under the new one while the request is on its way.
  for (const SeasonRankInfo& season : seasonRankInfos) Hide(season.lst_SeasonRankList);
  FetchRanking(*this, shown_.type, tab + 1, false, {this, &EventFloodCoopDamageRankingReward::UpdateDisplay});
}

// What it shows

std::vector<EventFloodCoopDamageRankingReward::RewardInfo> EventFloodCoopDamageRankingReward::RewardsOf(
    const Ranking& ranking, bool isTotal) {
  constexpr std::string_view texts = "flood_coop_damage_ranking";
  std::vector<RewardInfo> rows;
  if (!ranking) return rows;
  const auto add = [&](const proto::RankingRewardInfo& places, bool isPercent, const std::string& name) {
    // In the ranking of all seasons, places without rewards keep their row; in that of one season
    // they are left out.
    if (isTotal || !places.rewards.empty()) rows.push_back({name, places.rewards, isPercent, places.max_rank});
  };
  for (const proto::RankingRewardInfo& places : ranking->ranking_rewards) {
    const auto& [min, max, rewards] = places;
    // Places 1 to 1 get the text for a single place, 4 to 10 the text for a span.
    add(places, false, min == max ? Words(texts, 5, min) : Words(texts, 6, min, max));
  }
  for (const proto::RankingRewardInfo& places : ranking->ranking_per_rewards) {
    const bool isBehindAll = places.max_rank >= 100;
    // A step that reaches 100 per cent is named by where the one before it ends: from 51 to 100 it
    // is told with 50. One from 11 to 50 is told with its own end, 50.
    add(places, true, isBehindAll ? Words(texts, 3, places.min_rank - 1) : Words(texts, 1, places.max_rank));
  }
  // False sorts before true, so fixed places come before those in per cent, and within both the
  // smaller max_rank comes first.
  std::ranges::stable_sort(rows, {}, [](const RewardInfo& row) { return std::tuple(row.is_percent, row.max_rank); });
  return rows;
}

void EventFloodCoopDamageRankingReward::UpdateDisplay() {
  const auto tab = size_t(shown_.tab);
  swt_Tab->SetActiveSwitcherIndex(shown_.tab);
  for (size_t i = 0; i < seasonRankInfos.size(); i++) Show(seasonRankInfos[i].lst_SeasonRankList, i == tab);
  // A negative tab becomes a huge size_t, so this one check stops it as well.
  if (tab >= seasonRankInfos.size() || !seasonRankInfos[tab].lst_SeasonRankList) return;
  Ranking ranking;
  // If nothing is held, the ranking stays empty and the list gets no rows. An answer that comes
  // late draws the tab chosen by now, not the one it was asked for.
  Floods().GetRankingInfo(shown_.type, shown_.tab + 1, shown_.isTotal, ranking);
  const auto& list = seasonRankInfos[tab].lst_SeasonRankList;
  FillList(list, RewardsOf(ranking, shown_.isTotal), this, &EventFloodCoopDamageRankingRewardListItem::Show);
}

void EventFloodCoopDamageRankingRewardListItem::Show(const RewardInfo& info) {
  SetText(txt_Name, info.name);
  constexpr size_t seen = 7; // more can be moved
  lst_Rewards->horizontal = info.rewards.size() > seen;
  ShowRewardIcons(lst_Rewards, info.rewards, IconDetails::Touch::Long);
}
