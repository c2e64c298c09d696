/*
 * Lets the player pick one reward of a day and hands the pick back on the closing event.
 * OnPretreat takes the day and fills the items, Select keeps the place of the picked one in
 * selected_, and Decide turns that place into a select_idx. Places in items, in RewardAt and in
 * select_rewards must agree, since one number is used for all three. Apart from that, ShowBox asks
 * the server what a box holds and opens another page with the answer.
 */
#include "pages/missions/LoginBonusItemSelection.h"

#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/missions/LoginBonusIcon.h"
#include "records/methods/Home.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(LoginBonusItemSelection::Item, go, icon, txt_Name, btn_InfoBtn, go_Select)
COMPONENT_FIELDS(LoginBonusItemSelection, txt_Day, items, btn_DecideBtn)

namespace {

bool IsItemBox(const cache::RewardSimple& reward) {
  // The id is looked up only for rewards of type Item; one that isn't found counts as no box.
  const auto item = reward.type == RewardType::Item ? ItemContainer::Find(reward.id) : nullptr;
  return item && item->type == ItemType::ItemBox;
}

} // namespace

engine::Task<> LoginBonusItemSelection::OnPretreat(PageEvent& ev) {
  day_ = ev.Take<proto::LoginBonusRewardInfo>();
  SetText(txt_Day, Words("loginbonus", 40, day_.day));
  for (size_t i = 0; i < items.size(); i++) {
    const cache::RewardSimple* reward = RewardAt(day_, i);
    Show(items[i].go, reward);
    if (!reward) continue;
    if (items[i].icon) items[i].icon->SetRewardIcon(*reward, {});
    SetText(items[i].txt_Name, RewardManager::instance()->GetRewardName(*reward));
    Show(items[i].btn_InfoBtn, IsItemBox(*reward));
  }
  UpdateSelect();
  return {};
}

// While selected_ is -1 no item is marked and the button is shown as disabled. Decide checks the
// choice again, as other events lead there too.
void LoginBonusItemSelection::UpdateSelect() {
  for (size_t i = 0; i < items.size(); i++) Show(items[i].go_Select, int32_t(i) == selected_);
  ZunUIUtility::ShowButtonDisable(btn_DecideBtn.Get(), selected_ < 0);
}

bool LoginBonusItemSelection::OnEvent(PageEvent& ev) {
  static const PageActions<LoginBonusItemSelection> actions{{"Select", &LoginBonusItemSelection::Select},
                                                            {"Info", &LoginBonusItemSelection::ShowBox},
                                                            {"[CLOSE]", &LoginBonusItemSelection::Decide},
                                                            {"[BACK]", &LoginBonusItemSelection::Decide},
                                                            {"BLOCKER", &LoginBonusItemSelection::Decide}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void LoginBonusItemSelection::Select(PageEvent& ev) {
  selected_ = ev.id;
  UpdateSelect();
}

bool LoginBonusItemSelection::Decide(PageEvent& ev) {
  // Only [CLOSE] with a valid choice returns false and so goes on to Page::OnEvent. [BACK] and
  // BLOCKER stop here even after a choice, and the belt appears only where none was made.
  const bool isChosen = selected_ >= 0 && size_t(selected_) < day_.select_rewards.size();
  if (isChosen && ev.name == "[CLOSE]") {
    // The opener gets the select_idx and not the place: with indexes 1, 2 and 3 the item at place
    // 1 gives 2.
    ev.id = day_.select_rewards[size_t(selected_)].select_idx;
    return false;
  }
  if (!isChosen) ShowBelt("loginbonus", 42);
  return true;
}

void LoginBonusItemSelection::ShowBox(PageEvent& ev) {
  // A negative id becomes a huge place, which RewardAt answers with null.
  const cache::RewardSimple* box = RewardAt(day_, size_t(ev.id));
  if (!box) return;
  using Reply = proto::GetItemBoxDetailReceiveData;
  SocialsvProtoGen::Send(
      proto::GetItemBoxDetailSendData{box->id},
      {this,
       [](std::shared_ptr<Reply> reply) {
         if (reply->chooses.empty()) return;
         const PageEvent::Var opening = PageEvent::Make();
         opening->Give(reply->chooses);
         // The same test picks the kind of row in LoginBonusItemBoxInfo::OnPretreat, so the two
         // have to change together.
         const bool isOne = reply->chooses.size() == 1;
         PageManager::instance()->mainContext->Change(isOne ? "LoginBonusItemBoxInfo" : "LoginBonusItemBoxInfoMultiple",
                                                      opening.obj());
       }},
      {this, [](int64_t, const std::string& text) { PageManager::instance()->OpenSystemMessage(text); }});
}
