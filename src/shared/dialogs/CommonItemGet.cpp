/*
 * Shows the first of the rewards that the event carries, with the warnings that apply to it.
 * OnInitialize calls the virtual ShowReward, which the detail page extends to show the counts
 * before and after; that page fills in the item given away before it runs the base.
 */
#include "shared/dialogs/CommonItemGet.h"

#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/SystemDialogs.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonItemGet, cmp_RewardIcon, txt_ItemName, go_PombelWarningText, go_PresentBoxMaxWarningText,
                 go_PlayerLvMaxWarningText, go_ToPresentText, go_ToPresentText2, txt_PresentText2)
DESCRIPTION_OF(CommonItemGetDetail::DetailUIData, cmp_Icon, txt_Before, txt_After)
COMPONENT_FIELDS(CommonItemGetDetail, cmp_UseItem, cmp_GetItem)

engine::Task<> CommonItemGet::OnInitialize(PageEvent& ev) {
  const auto got = ev.Take<GotRewards>();
  // Without rewards a default one stands in, so that the warnings are still set while the icon and
  // name are left alone.
  const cache::RewardCommon reward = got.rewards.empty() ? cache::RewardCommon() : got.rewards.front();
  SetWarning(got.flags, reward);
  if (!got.rewards.empty()) ShowReward(reward);
  return CommonMessage::OnInitialize(ev);
}

void CommonItemGet::SetWarning(const RewardDialogFlags& flags, const cache::RewardCommon& reward) {
  // The flag alone isn't enough: the reward itself must be of this type.
  Show(go_PombelWarningText, flags.isPombelWarn && reward.type == RewardType::PaypointFree);
  Show(go_PlayerLvMaxWarningText, flags.isPlayerLvMaxWarn);
  // The call comes first so that it runs whatever the flag says; the other way round, a set flag
  // would skip it.
  Show(go_PresentBoxMaxWarningText, RewardView::TakePresentBoxNews() || flags.isPresentBoxWarn);
  Show(go_ToPresentText, flags.isGachaBonus); // which lies in the present box

  const auto limitTime = RewardView::GetLimitTime(reward.id);
  Show(go_ToPresentText2, limitTime.has_value());
  if (limitTime) txt_PresentText2->SetText(RewardView::LimitTimeText(*limitTime));
}

void CommonItemGet::ShowReward(const cache::RewardCommon& reward) {
  RewardView::ShowIcon(*cmp_RewardIcon, reward);
  SetText(txt_ItemName, RewardView::GetName(reward));
}

// Given for another

void CommonItemGetDetail::DetailUIData::Show(const cache::RewardCommon& item, int32_t before, int32_t after) const {
  if (cmp_Icon) cmp_Icon->SetRewardIcon(item, nullptr);
  SetNumber(txt_Before, before);
  SetNumber(txt_After, after);
}

engine::Task<> CommonItemGetDetail::OnInitialize(PageEvent& ev) {
  const auto got = ev.Take<GotRewards>();
  for (const cache::RewardCommon& used : got.used) {
    // The count is taken as the one after the exchange, so the number used is added back: 7 left
    // after using 3 means 10 before.
    const int32_t now = RewardView::GetItemNum(used.id, used.param1);
    cmp_UseItem.Show(used, now + used.num, now);
  }
  return CommonItemGet::OnInitialize(ev);
}

void CommonItemGetDetail::ShowReward(const cache::RewardCommon& reward) {
  CommonItemGet::ShowReward(reward);
  // The other way round from the used item: 12 now with 5 received means 7 before.
  const int32_t now = RewardView::GetItemNum(reward.id);
  cmp_GetItem.Show(reward, now - reward.num, now);
}
