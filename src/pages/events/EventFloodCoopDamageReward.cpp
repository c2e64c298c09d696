/*
 * Shows the rewards of the current coop quest in three lists, of which one is seen at a time.
 * OnInitialize turns the reward data into rows of a name and rewards, and fills the three lists at
 * once. After that a tab event only changes which list is visible, so nothing is loaded or built
 * again.
 */
#include "pages/events/EventFloodCoopDamageReward.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/CoopManager.h"
#include "records/data/Arena.h"
#include "shared/quests/QuestDropListItem.h"
#include "ui/Widgets.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(EventFloodCoopDamageReward, swt_Tab, lst_BattleResultRankRewards, lst_AttackRewards, lst_OfterRewards)
COMPONENT_FIELDS(EventFloodCoopDamageRewardListItem, txt_Name, lst_Rewards)

namespace {

using DamageRewardInfo = EventFloodCoopDamageReward::RewardInfo;

std::vector<DamageRewardInfo> RowsOf(const std::vector<cache::StringRewardSimple>& ranks) {
  std::vector<DamageRewardInfo> rows;
  for (const cache::StringRewardSimple& rank : ranks) rows.push_back({rank.str, rank.rewards});
  return rows;
}

std::vector<DamageRewardInfo> RowsOf(const std::vector<cache::ValueRewardSimple>& points) {
  std::vector<DamageRewardInfo> rows;
  for (const cache::ValueRewardSimple& step : points) {
    constexpr std::string_view texts = "flood_coop_damage_reward";
    // A value of 1 has a text of its own; a value of 5 is put into the other text as a number.
    rows.push_back({step.value == 1 ? Words(texts, 1) : Words(texts, 2, step.value), step.rewards});
  }
  return rows;
}

} // namespace

engine::Task<> EventFloodCoopDamageReward::OnInitialize(PageEvent&) {
  // Without a current quest the lists are left unfilled, but the first tab is still set below.
  if (const auto coop = CoopManager::currentCoopInfo()) {
    constexpr auto show = &EventFloodCoopDamageRewardListItem::Show;
    FillList(lst_BattleResultRankRewards, RowsOf(coop->reward.battle_result_rank_rewards), this, show);
    FillList(lst_AttackRewards, RowsOf(coop->reward.attack_ctb_rewards), this, show);
    FillList(lst_OfterRewards, RowsOf(coop->reward.offer_ctb_rewards), this, show);
  }
  UpdateDisplay(Tab::BattleResultRank);
  return {};
}

void EventFloodCoopDamageReward::UpdateDisplay(Tab tab) {
  swt_Tab->SetActiveSwitcherIndex(int(tab));
  Show(lst_BattleResultRankRewards, tab == Tab::BattleResultRank);
  Show(lst_AttackRewards, tab == Tab::Attack);
  Show(lst_OfterRewards, tab == Tab::Ofter);
}

bool EventFloodCoopDamageReward::OnEvent(PageEvent& ev) {
  if (ev.name != "Tab") return Page::OnEvent(ev);
  // The id is taken as the place in Tab: 0 for the battle result, 1 for Attack, 2 for Ofter. Any
  // other id would hide all three lists, so the buttons must keep to the order of the enum.
  UpdateDisplay(Tab(ev.id));
  return true;
}

void EventFloodCoopDamageRewardListItem::Show(const RewardInfo& info) {
  SetText(txt_Name, info.name);
  constexpr size_t seen = 7; // more can be moved
  // Seven rewards stand still, eight can be scrolled.
  lst_Rewards->horizontal = info.rewards.size() > seen;
  QuestDropListItem::Fill(lst_Rewards, {info.rewards.begin(), info.rewards.end()});
}
