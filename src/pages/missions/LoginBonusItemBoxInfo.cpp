#include "pages/missions/LoginBonusItemBoxInfo.h"

#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardRecords.h"
#include "shared/dialogs/CommonListItem.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicListEx.h"

COMPONENT_FIELDS(LoginBonusItemBoxInfo, lst_Items)
COMPONENT_FIELDS(LoginBonusItemBoxListItem, txt_Choice, cmp_Icons)

engine::Task<> LoginBonusItemBoxInfo::OnPretreat(PageEvent& ev) {
  std::vector<proto::ItemBoxChooseInfo> choices;
  for (int i = 0; i < ev.objects.Count(); i++) {
    if (const auto choice = ev.GetObject(i).GetShared<proto::ItemBoxChooseInfo>()) choices.push_back(*choice);
  }
  std::vector<cache::RewardCommon> rewards;
  if (choices.size() == 1) {
    for (const auto& reward : choices[0].rewards) rewards.push_back(RewardSimpleEx::convertCommon(reward));
  }
  lst_Items->OnCreateItemCallback = {this, [choices, rewards](DynamicListItemBase& item, int, int, int) {
                                       if (auto* row = item.As<CommonListItem>()) row->rewards = rewards;
                                       if (auto* row = item.As<LoginBonusItemBoxListItem>()) row->choices = choices;
                                     }};
  DynamicListEx::Initialize(*lst_Items, int(choices.size() == 1 ? rewards.size() : choices.size()));
  return {};
}

void LoginBonusItemBoxListItem::UpdateItem(int index, int, int) {
  if (index >= 0 && size_t(index) < choices.size()) {
    const proto::ItemBoxChooseInfo& choice = choices[size_t(index)];
    SetText(txt_Choice, choice.choose_name);
    for (size_t i = 0; i < cmp_Icons.size(); i++) {
      Show(cmp_Icons[i], i < choice.rewards.size());
      if (i < choice.rewards.size()) cmp_Icons[i]->SetRewardIcon(choice.rewards[i]);
    }
  }
}
