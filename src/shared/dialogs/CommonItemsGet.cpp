/*
 * Prepares a list of rewards before the page opens: the warnings, the earliest time limit, then
 * the rows, with equal rewards added up if the flags ask for it. OnPretreat ends only when no
 * object is being requested and no asset is loading, so the rows don't appear half filled.
 */
#include "shared/dialogs/CommonItemsGet.h"

#include <algorithm>

#include "assets/load/AssetLoadManager.h"
#include "core/objects/InstantiateManager.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "shared/dialogs/CommonListItem.h"
#include "shared/dialogs/RewardView.h"
#include "ui/Widgets.h"
#include "ui/navigation/SystemDialogs.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonItemsGet, lst_Items, go_MessageBase, txt_Caution, go_CautionBase, go_PombelWarningText,
                 go_PresentBoxMaxWarningText, go_PlayerLvMaxWarningText, go_GachaBonusWarningText,
                 go_GetOverWarningText, go_PresentText, txt_PresentText)

engine::Task<> CommonItemsGet::OnPretreat(PageEvent& ev) {
  const auto got = ev.Take<GotRewards>();
  SetWarning(got);
  SetLimitTime(got.rewards);
  SetRewards(Collect(got.rewards, got.captions, got.flags.isCorrectItem), !got.captions.empty());
  // The rows' objects come before their assets, as a new row may itself start a load. A manager
  // that doesn't exist counts as done.
  co_await engine::Until(
      [] { return !InstantiateManager::isValid() || !InstantiateManager::instance()->isRequesting(); });
  co_await engine::Until([] { return !AssetLoadManager::isValid() || !AssetLoadManager::instance()->isLoading(); });
}

void CommonItemsGet::SetWarning(const GotRewards& got) {
  const RewardDialogFlags& flags = got.flags;
  Show(go_PombelWarningText, flags.isPombelWarn && RewardManager::FindReward(got.rewards, RewardType::PaypointFree));
  Show(go_PresentBoxMaxWarningText, RewardView::TakePresentBoxNews());
  Show(go_PlayerLvMaxWarningText, flags.isPlayerLvMaxWarn);
  Show(go_GachaBonusWarningText, flags.isGachaBonus);
  Show(go_GetOverWarningText, flags.isGetOver);
}

void CommonItemsGet::SetLimitTime(const std::vector<cache::RewardCommon>& rewards) {
  std::optional<int64_t> first;
  for (const cache::RewardCommon& reward : rewards) {
    const auto limitTime = RewardView::GetLimitTime(reward.id);
    // Keeps the earliest limit; the first one found is compared with itself. Limits of 500, 300
    // and 400 give 300.
    if (limitTime) first = std::min(*limitTime, first.value_or(*limitTime));
  }
  Show(go_PresentText, first.has_value());
  // Without a limit the message stays as it is.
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
    // Rewards of this type never get a row.
    if (reward.type == RewardType::ExpCharaUnique) continue;
    // Two rewards are the same only if type, id and param1 all match.
    const auto same = std::ranges::find_if(entries, [&reward](const Entry& entry) {
      const cache::RewardCommon& other = entry.reward;
      return other.type == reward.type && other.id == reward.id && other.param1 == reward.param1;
    });
    if (isCollectItems && same != entries.end()) {
      // Amounts of 3 and 5 become one row of 8, which keeps the place and the message of the
      // first.
      same->reward.num += reward.num;
    } else {
      // Messages go by the index in rewards, not in entries, so a skipped or merged reward doesn't
      // shift those after it. Missing ones are empty.
      entries.push_back({reward, i < messages.size() ? messages[i] : ""});
    }
  }
  return entries;
}

void CommonItemsGet::SetRewards(std::vector<Entry> entries, bool hasMessages) {
  FillList<CommonListItem>(lst_Items, entries, this, [hasMessages](CommonListItem& row, const Entry& entry) {
    row.Show(entry.reward);
    // Without captions the rows' messages aren't touched at all.
    if (hasMessages) row.SetMessage(entry.message);
  });
}
