#include "shared/dialogs/CommonItemsGet.h"

#include <algorithm>

#include "assets/load/AssetLoadManager.h"
#include "core/objects/InstantiateManager.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "shared/dialogs/CommonListItem.h"
#include "shared/dialogs/RewardView.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonItemsGet, lst_Items, go_MessageBase, txt_Caution, go_CautionBase, go_PombelWarningText,
                 go_PresentBoxMaxWarningText, go_PlayerLvMaxWarningText, go_GachaBonusWarningText,
                 go_GetOverWarningText, go_PresentText, txt_PresentText)

engine::Task<> CommonItemsGet::OnPretreat(PageEvent& ev) {
  const auto given = ev.GetObject(2).GetShared<std::vector<cache::RewardCommon>>();
  const std::vector<cache::RewardCommon> rewards = given ? *given : std::vector<cache::RewardCommon>();
  SetWarning(ev, rewards);
  SetLimitTime(rewards);
  // Behind the dialog's own message come those of the rewards.
  std::vector<std::string> messages = ev.strings.datas;
  if (!messages.empty()) messages.erase(messages.begin());
  SetRewards(Collect(rewards, messages, ev.ints.Count() == 0 || ev.GetInt(0) > 0), !messages.empty());
  ev.strings.SetArray({ev.GetString(0)});
  ev.ints.Clear();
  co_await engine::Until(
      [] { return !InstantiateManager::isValid() || !InstantiateManager::instance()->isRequesting(); });
  co_await engine::Until([] { return !AssetLoadManager::isValid() || !AssetLoadManager::instance()->isLoading(); });
}

void CommonItemsGet::SetWarning(const PageEvent& ev, const std::vector<cache::RewardCommon>& rewards) {
  const bool isPombelWarn = ev.ints.Count() < 2 || ev.GetInt(1) > 0;
  Show(go_PombelWarningText, isPombelWarn && RewardManager::FindReward(rewards, RewardType::PaypointFree));
  Show(go_PresentBoxMaxWarningText, RewardView::TakePresentBoxNews());
  Show(go_PlayerLvMaxWarningText, ev.GetInt(2) > 0);
  Show(go_GachaBonusWarningText, ev.GetInt(3) > 0);
  Show(go_GetOverWarningText, ev.GetInt(4) > 0);
}

void CommonItemsGet::SetLimitTime(const std::vector<cache::RewardCommon>& rewards) {
  std::optional<int64_t> first;
  for (const cache::RewardCommon& reward : rewards) {
    const auto limitTime = RewardView::GetLimitTime(reward.id);
    if (limitTime) first = std::min(*limitTime, first.value_or(*limitTime));
  }
  Show(go_PresentText, first.has_value());
  if (!first) return;
  Hide(go_MessageBase);
  SetText(txt_PresentText, RewardView::LimitTimeText(*first));
}

std::vector<CommonItemsGet::Entry> CommonItemsGet::Collect(const std::vector<cache::RewardCommon>& rewards,
                                                           const std::vector<std::string>& messages,
                                                           bool isCollectItems) {
  std::vector<Entry> entries;
  for (size_t i = 0; i < rewards.size(); i++) {
    const cache::RewardCommon& reward = rewards[i];
    if (reward.type == RewardType::ExpCharaUnique) continue;
    const auto same = std::ranges::find_if(entries, [&reward](const Entry& entry) {
      const cache::RewardCommon& other = entry.reward;
      return other.type == reward.type && other.id == reward.id && other.param1 == reward.param1;
    });
    if (isCollectItems && same != entries.end()) {
      same->reward.num += reward.num;
    } else {
      entries.push_back({reward, i < messages.size() ? messages[i] : ""});
    }
  }
  return entries;
}

void CommonItemsGet::SetRewards(std::vector<Entry> entries, bool hasMessages) {
  FillList<CommonListItem>(lst_Items, entries, this, [hasMessages](CommonListItem& row, const Entry& entry) {
    row.Show(entry.reward);
    if (hasMessages) row.SetMessage(entry.message);
  });
}
