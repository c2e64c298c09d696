#include "shared/dialogs/CommonItemGet.h"

#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonItemGet, cmp_RewardIcon, txt_ItemName, go_PombelWarningText, go_PresentBoxMaxWarningText,
                 go_PlayerLvMaxWarningText, go_ToPresentText, go_ToPresentText2, txt_PresentText2)
DESCRIPTION_OF(CommonItemGetDetail::DetailUIData, cmp_Icon, txt_Before, txt_After)
COMPONENT_FIELDS(CommonItemGetDetail, cmp_UseItem, cmp_GetItem)

namespace {

// The event brings the reward, or only the id of an item and how many.
cache::RewardCommon RewardOf(const PageEvent& ev) {
  if (const auto reward = ev.GetObject(2).GetShared<cache::RewardCommon>()) return *reward;
  return {.type = RewardType::Item, .id = ev.GetObject(2).Get<int32_t>(), .num = ev.GetObject(3).Get<int32_t>()};
}

} // namespace

engine::Task<> CommonItemGet::OnInitialize(PageEvent& ev) {
  const cache::RewardCommon reward = RewardOf(ev);
  SetWarning(ev, reward);
  if (!ev.GetObject(2).IsNull()) ShowReward(reward);
  return CommonMessage::OnInitialize(ev);
}

void CommonItemGet::SetWarning(PageEvent& ev, const cache::RewardCommon& reward) {
  // Opened with an item's id, the event also says whether some of it went to the present box.
  const bool isItem = !ev.GetObject(2).GetShared<cache::RewardCommon>();
  const bool isInBox = isItem && ev.GetInt(1) > 0;
  const bool isPombelWarn = ev.ints.Count() == 0 || ev.GetInt(0) > 0;
  Show(go_PombelWarningText, isPombelWarn && reward.type == RewardType::PaypointFree);
  Show(go_PlayerLvMaxWarningText, ev.GetInt(isItem ? 2 : 1) > 0);
  Show(go_PresentBoxMaxWarningText, RewardView::TakePresentBoxNews() || isInBox);
  Show(go_ToPresentText, !isItem && ev.GetInt(2) > 0); // a bonus of the gacha lies in the present box
  ev.ints.Clear();

  const auto limitTime = RewardView::GetLimitTime(reward.id);
  Show(go_ToPresentText2, limitTime.has_value());
  if (limitTime && txt_PresentText2) txt_PresentText2->SetText(RewardView::LimitTimeText(*limitTime));
}

void CommonItemGet::ShowReward(const cache::RewardCommon& reward) {
  if (cmp_RewardIcon) RewardView::ShowIcon(*cmp_RewardIcon, reward);
  SetText(txt_ItemName, RewardView::GetName(reward));
}

// Given for another

void CommonItemGetDetail::DetailUIData::Show(const cache::RewardCommon& item, int32_t before, int32_t after) const {
  if (cmp_Icon) cmp_Icon->SetRewardIcon(item, nullptr);
  SetText(txt_Before, std::to_string(before));
  SetText(txt_After, std::to_string(after));
}

engine::Task<> CommonItemGetDetail::OnInitialize(PageEvent& ev) {
  if (const auto used = ev.GetObject(3).GetShared<cache::RewardCommon>()) {
    const int32_t now = RewardView::GetItemNum(used->id, used->param1);
    cmp_UseItem.Show(*used, now + used->num, now);
  }
  return CommonItemGet::OnInitialize(ev);
}

void CommonItemGetDetail::ShowReward(const cache::RewardCommon& reward) {
  CommonItemGet::ShowReward(reward);
  const int32_t now = RewardView::GetItemNum(reward.id);
  cmp_GetItem.Show(reward, now - reward.num, now);
}
