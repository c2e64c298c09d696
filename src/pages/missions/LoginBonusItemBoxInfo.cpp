/*
 * Lists the contents of a box, handed over with the opening event, in one of two kinds of row. A
 * single choice is turned into plain rewards for CommonListItem; any other number, zero included,
 * goes to LoginBonusItemBoxListItem, one row for each choice.
 */
#include "pages/missions/LoginBonusItemBoxInfo.h"

#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardRecords.h"
#include "shared/dialogs/CommonListItem.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(LoginBonusItemBoxInfo, lst_Items)
COMPONENT_FIELDS(LoginBonusItemBoxListItem, txt_Choice, cmp_Icons)

engine::Task<> LoginBonusItemBoxInfo::OnPretreat(PageEvent& ev) {
  const auto choices = ev.Take<std::vector<proto::ItemBoxChooseInfo>>();
  if (choices.size() != 1) {
    FillList(lst_Items, choices, this, &LoginBonusItemBoxListItem::Show);
    return {};
  }
  std::vector<cache::RewardCommon> rewards;
  for (const auto& reward : choices[0].rewards) rewards.push_back(RewardSimpleEx::convertCommon(reward));
  FillList(lst_Items, rewards, this, &CommonListItem::Show);
  return {};
}

void LoginBonusItemBoxListItem::Show(const proto::ItemBoxChooseInfo& choice) {
  SetText(txt_Choice, choice.choose_name);
  // Goes by the icons, not the rewards: spare icons are hidden and rewards beyond the last icon
  // are left out.
  for (size_t i = 0; i < cmp_Icons.size(); i++) {
    ::Show(cmp_Icons[i], i < choice.rewards.size());
    if (i < choice.rewards.size()) cmp_Icons[i]->SetRewardIcon(choice.rewards[i]);
  }
}
