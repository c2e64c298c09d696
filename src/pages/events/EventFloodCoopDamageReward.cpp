#include "pages/events/EventFloodCoopDamageReward.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/CoopManager.h"
#include "records/data/Arena.h"
#include "shared/quests/QuestDropListItem.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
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
    rows.push_back({step.value == 1 ? Words(texts, 1) : Words(texts, 2, step.value), step.rewards});
  }
  return rows;
}

} // namespace

engine::Task<> EventFloodCoopDamageReward::OnInitialize(PageEvent&) {
  if (const auto coop = CoopManager::currentCoopInfo()) {
    InitList(lst_BattleResultRankRewards, RowsOf(coop->reward.battle_result_rank_rewards));
    InitList(lst_AttackRewards, RowsOf(coop->reward.attack_ctb_rewards));
    InitList(lst_OfterRewards, RowsOf(coop->reward.offer_ctb_rewards));
  }
  UpdateDisplay(Tab::BattleResultRank);
  return {};
}

void EventFloodCoopDamageReward::InitList(const engine::Ref<DynamicList>& list, std::vector<RewardInfo> rows) {
  if (!list) return;
  const int count = int(rows.size());
  const auto infoAt = [rows = std::move(rows)](int index) {
    return size_t(index) < rows.size() ? rows[size_t(index)] : RewardInfo();
  };
  ShowRows<EventFloodCoopDamageRewardListItem>(list, count, this, [infoAt](EventFloodCoopDamageRewardListItem& row) {
    row.getRewardFunc = {&row, infoAt};
  });
}

void EventFloodCoopDamageReward::UpdateDisplay(Tab tab) {
  if (swt_Tab) swt_Tab->SetActiveSwitcherIndex(int(tab));
  Show(lst_BattleResultRankRewards, tab == Tab::BattleResultRank);
  Show(lst_AttackRewards, tab == Tab::Attack);
  Show(lst_OfterRewards, tab == Tab::Ofter);
}

bool EventFloodCoopDamageReward::OnEvent(PageEvent& ev) {
  if (ev.name != "Tab") return Page::OnEvent(ev);
  UpdateDisplay(Tab(ev.id));
  return true;
}

void EventFloodCoopDamageRewardListItem::UpdateItem(int index, int, int) {
  const RewardInfo info = getRewardFunc(index);
  SetText(txt_Name, info.name);
  constexpr size_t seen = 7; // more can be moved
  if (lst_Rewards) lst_Rewards->horizontal = info.rewards.size() > seen;
  QuestDropListItem::Fill(lst_Rewards, {info.rewards.begin(), info.rewards.end()});
}
