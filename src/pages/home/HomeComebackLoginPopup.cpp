/*
 * Fills a dialog with the days of absence and the summed present, then leaves the rest to
 * CommonDialog; without login data the dialog opens as a plain one.
 */
#include "pages/home/HomeComebackLoginPopup.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "records/data/Home.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(HomeComebackLoginPopup, txt_Name, cmp_Icon)

// What is given is of one kind, in as many parts as there are.
engine::Task<> HomeComebackLoginPopup::OnInitialize(PageEvent& ev) {
  if (!ev.Has<proto::ShortComebackLoginInfo>()) return CommonDialog::OnInitialize(ev);
  const auto login = ev.Take<proto::ShortComebackLoginInfo>();
  SetText(txt_Message, Words("comeback_login", 1, login.login_interval_day));
  if (!login.rewards.empty()) {
    cache::RewardCommon reward = RewardManager::ConvertCommon(login.rewards[0]);
    // Only the first part's kind is used: parts of 100, 50 and 50 show one icon with 200.
    for (size_t i = 1; i < login.rewards.size(); i++) reward.num += login.rewards[i].num;
    cmp_Icon->SetRewardIcon(reward);
    const std::string name = RewardManager::instance()->GetRewardName(reward);
    // A count below 1 shows just the name.
    SetText(txt_Name, reward.num < 1 ? name : Words("item_num", 1, name, reward.num));
  }
  return CommonDialog::OnInitialize(ev);
}
