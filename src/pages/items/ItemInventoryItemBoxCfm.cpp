#include "pages/items/ItemInventoryItemBoxCfm.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Home.h"
#include "shared/icons/RewardIconListItem.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(ItemInventoryItemBoxCfm, lst_ChooseList)
COMPONENT_FIELDS(ItemInventoryItemBoxCfmListItem, btn_Button, swt_Select, txt_ListText, lst_RewardList)

namespace {

const proto::ItemBoxChooseInfo* ChoiceAt(int32_t index) {
  const auto& choices = ItemManager::instance()->ItemBoxDetailList();
  return index >= 0 && size_t(index) < choices.size() ? &choices[index] : nullptr;
}

} // namespace

engine::Task<> ItemInventoryItemBoxCfm::OnInitialize(PageEvent& ev) {
  selectIndex_ = 0;
  isOpened_ = false;
  ShowRows<ItemInventoryItemBoxCfmListItem>(lst_ChooseList, int(ItemManager::instance()->ItemBoxDetailList().size()),
                                            this,
                                            [this](ItemInventoryItemBoxCfmListItem& choice) { choice.page = this; });
  return Page::OnInitialize(ev);
}

bool ItemInventoryItemBoxCfm::OnEvent(PageEvent& ev) {
  if (ev.name == "SelectChoice") {
    selectIndex_ = ev.id;
    lst_ChooseList->UpdateAllItem();
  } else if (ev.name == "[YES]" && !isOpened_) {
    UseItemBox();
    return true;
  }
  return Page::OnEvent(ev);
}

void ItemInventoryItemBoxCfm::UseItemBox() {
  const proto::ItemBoxChooseInfo* choice = ChoiceAt(selectIndex_);
  if (!choice) return;
  proto::UseItemBoxSendData request;
  request.itemid = ItemManager::instance()->itemBoxItemId();
  request.chooseid = choice->chooseid.empty() ? 1 : choice->chooseid.front();
  SocialsvProtoGen::Send(
      request,
      {this,
       [this](const std::shared_ptr<proto::UseItemBoxReceiveData>& reply) {
         isOpened_ = true;
         RewardManager::instance()->AddReward(reply->rewards);
         RewardManager::instance()->ShowReward(Words("itembox_reward", 1), {this, [this] { PostEvent("[YES]"); }});
       }},
      ShowRefusal());
}

// A choice

void ItemInventoryItemBoxCfmListItem::UpdateItem(int index, int x, int y) {
  BaseUpdate(index, x, y);
  const proto::ItemBoxChooseInfo* choice = ChoiceAt(index);
  if (!choice) return;
  if (btn_Button) btn_Button->clickEventID = index;
  if (swt_Select) swt_Select->SetOn(page && page->selectIndex() == index);
  SetText(txt_ListText, choice->choose_name);
  ShowRows<RewardIconListItem>(lst_RewardList, int(choice->rewards.size()), this, [this](RewardIconListItem& reward) {
    reward.getRewardFunc = {this, [this](int place) { return ChoiceAt(nowIndex)->rewards.at(place); }};
    reward.getButtonClickEventFunc = [](int) { return std::string("OpenItemSimpleDetail"); };
    reward.getLongButtonClickEventFunc = reward.getButtonClickEventFunc;
  });
}
