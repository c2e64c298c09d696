/*
 * Lists the choices of an item box and sends the chosen one to the server. Each row's button
 * carries the row's index, which comes back in the SelectChoice event and becomes selectIndex_;
 * the rows are then updated to move the mark. [YES] sends the request for that index, and the
 * rewards in the reply are shown.
 */
#include "pages/items/ItemInventoryItemBoxCfm.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Home.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(ItemInventoryItemBoxCfm, lst_ChooseList)
COMPONENT_FIELDS(ItemInventoryItemBoxCfmListItem, btn_Button, swt_Select, txt_ListText, lst_RewardList,
                 go_ScrollLeftIcon, go_ScrollRightIcon)

namespace {

constexpr size_t mostAtOnce = 6; // rewards beside each other

} // namespace

engine::Task<> ItemInventoryItemBoxCfm::OnInitialize(PageEvent&) {
  // The first choice is marked from the start, so [YES] works without a tap on a row.
  selectIndex_ = 0;
  const auto& choices = ItemManager::instance()->ItemBoxDetailList();
  FillList<ItemInventoryItemBoxCfmListItem>(lst_ChooseList, int(choices.size()), this,
                                            [this, &choices](ItemInventoryItemBoxCfmListItem& row, int index) {
                                              const proto::ItemBoxChooseInfo& choice = choices[size_t(index)];
                                              // The index is the event's id, which OnEvent stores
                                              // as selectIndex_; it must stay the place in
                                              // ItemBoxDetailList, since UseItemBox looks the
                                              // choice up there again.
                                              if (row.btn_Button) row.btn_Button->clickEventID = index;
                                              if (row.swt_Select) row.swt_Select->SetOn(index == selectIndex_);
                                              SetText(row.txt_ListText, choice.choose_name);
                                              ShowRewardIcons(row.lst_RewardList, choice.rewards);
                                              // Six rewards fit without scrolling; a seventh turns
                                              // on scrolling and the arrows.
                                              row.ShowArrows(choice.rewards.size() > mostAtOnce);
                                            });
  return {};
}

bool ItemInventoryItemBoxCfm::OnEvent(PageEvent& ev) {
  if (ev.name == "SelectChoice") {
    selectIndex_ = ev.id;
    lst_ChooseList->UpdateAllItem();
  } else if (ev.name == "[YES]") {
    UseItemBox(); // the page closes when the server has answered
  }
  return Page::OnEvent(ev);
}

void ItemInventoryItemBoxCfm::UseItemBox() {
  const proto::ItemBoxChooseInfo& choice = ItemManager::instance()->ItemBoxDetailList().at(size_t(selectIndex_));
  proto::UseItemBoxSendData request;
  request.itemid = ItemManager::instance()->itemBoxItemId();
  // The server is told one id, the first of the choice; a choice that has none is sent as 1.
  request.chooseid = choice.chooseid.empty() ? 1 : choice.chooseid.front();
  SocialsvProtoGen::Send(request,
                         {this,
                          [](const std::shared_ptr<proto::UseItemBoxReceiveData>& reply) {
                            // ShowReward is given just a title here, so the rewards have to be
                            // added before it.
                            RewardManager::instance()->AddReward(reply->rewards);
                            RewardManager::instance()->ShowReward(Words("itembox_reward", 1), {});
                          }},
                         ShowRefusal());
}

// Each end that has more behind it has an arrow.
void ItemInventoryItemBoxCfmListItem::ShowArrows(bool isScrolled) {
  lst_RewardList->horizontal = isScrolled;
  Hide(go_ScrollLeftIcon);
  Show(go_ScrollRightIcon, isScrolled);
  // A row can be filled again for another choice, so the earlier connection is given up before the
  // early return; a short list then has no handler that brings the arrows back.
  scrolled_ = {};
  if (!isScrolled) return;
  scrolled_ = lst_RewardList->onValueChanged.Connect({this, [this](const engine::Vector2& place) {
                                                        constexpr float end = 0.99f;
                                                        // The place runs from 0 to 1. At 0.5 both arrows
                                                        // show; at 0.995 the right one is already hidden, so
                                                        // a list that stops just short of its end counts as
                                                        // being there.
                                                        Show(go_ScrollLeftIcon, place.x > 0);
                                                        Show(go_ScrollRightIcon, place.x < end);
                                                      }});
}
