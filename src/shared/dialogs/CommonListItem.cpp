#include "shared/dialogs/CommonListItem.h"

#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/quests/QuestDropListItem.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(CommonListItem, isSimplePop, cmp_Icon, txt_Name, txt_Message)
COMPONENT_FIELDS(CommonListRewardIconItem, rewardIcon)

namespace {

LongDownableButton* ButtonOf(const engine::Ref<Icon>& icon) {
  return icon && icon->longDownButton ? icon->longDownButton->button() : nullptr;
}

} // namespace

void CommonListItem::UpdateItem(int index, int, int) {
  if (index >= 0 && index < static_cast<int>(rewards.size())) {
    RewardView::ShowIcon(*cmp_Icon, rewards[index]);
    auto* button = ButtonOf(cmp_Icon);
    if (isSimplePop && button) {
      button->longDownEventName = "OpenItemSimpleDetail";
      cmp_Icon->longDownButton->SetVisble(true);
    }
    SetText(txt_Name, RewardView::GetName(rewards[index]));
    if (txt_Message) {
      txt_Message->SetEnabled(!messages.empty());
      txt_Message->SetText(index < static_cast<int>(messages.size()) ? messages[index] : "");
    }
  }
}

void CommonListRewardIconItem::Fill(const engine::Ref<DynamicList>& list,
                                    const std::vector<cache::RewardSimple>& rewards, size_t seen) {
  if (!list) return;
  const auto rewardAt = [rewards](int index) {
    return size_t(index) < rewards.size() ? std::make_shared<cache::RewardSimple>(rewards[size_t(index)]) : nullptr;
  };
  const auto detailOf = [rewardAt](int index) {
    const auto reward = rewardAt(index);
    return reward ? QuestDropListItem::DetailEventOf(reward->type) : std::string();
  };
  list->horizontal = rewards.size() > seen;
  ShowRows<CommonListRewardIconItem>(list, int(rewards.size()), list.Get(),
                                     [rewardAt, detailOf](CommonListRewardIconItem& icon) {
                                       icon.getRewardFunc = {&icon, rewardAt};
                                       icon.getLongButtonClickEventFunc = {&icon, detailOf};
                                     });
  list->UpdateAllItem(true);
}

void CommonListRewardIconItem::UpdateItem(int index, int, int) {
  _UpdateItem(index);
}

void CommonListRewardIconItem::_UpdateItem(int index) {
  if (const auto reward = getRewardFunc(index)) {
    rewardIcon->SetRewardIcon(*reward);
  } else {
    rewardIcon->SetEmpty();
  }
  auto* button = ButtonOf(rewardIcon);
  if (button && getLongButtonClickEventFunc) button->longDownEventName = getLongButtonClickEventFunc(index);
}

void CommonListRewardIconItem::SetButtonEvent(const std::string& eventName, int32_t id) {
  auto* button = ButtonOf(rewardIcon);
  if (!button) return;
  button->clickEventName = eventName;
  button->clickEventID = id;
}

void CommonListRewardIconItem::SetLongButtonEvent(const std::string& eventName, int32_t id) {
  auto* button = ButtonOf(rewardIcon);
  if (!button) return;
  button->longDownEventName = eventName;
  button->longDownEventID = id;
}
