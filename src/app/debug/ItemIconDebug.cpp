/*
 * Shows rewards as a list of icons with their raw values, filled from fixed samples or from a
 * server reply. The index of the drop-down picks the source in AddRewardSimple, which first
 * empties the shared viewRewardItemlist. The source then adds its rewards and ends in
 * InitItemIconDebugItems, which builds the rows. For the server sources that last step happens in
 * the reply's callback, so the list stays empty until then. Rows get the whole list of rewards and
 * pick their own by index in UpdateItem.
 */
#include "app/debug/ItemIconDebug.h"

#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "engine/objects/MakeTemplate.h"
#include "game/rewards/RewardRecords.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Competitions.h"
#include "records/methods/Shops.h"
#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/lists/FilledList.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/DropdownEx.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(ItemIconDebug, lst_ItemIconDebugItems, lst_ViewSelectDropdown, btn_UpdateListBtn)
COMPONENT_FIELDS(ItemIconDebugListItem, isSimplePop, cmp_Icon, txt_Name, txt_Message, txt_Line_1, txt_Line_2)

namespace {

// The pointer is tested before logined() is asked, so this is also false while there is no login
// object at all.
bool IsLoggedIn() {
  return NetworkTmpl::ilogin() && NetworkTmpl::ilogin()->logined();
}

} // namespace

// Names the component that the list's row template has to carry. It must be the same type that
// InitItemIconDebugItems gives to ShowRows.
void ItemIconDebug::Needs(engine::TemplateNeeds& needs) {
  needs.On<ItemIconDebugListItem>(*lst_ItemIconDebugItems->settings.itemTemplate);
}

// The first fill uses entry 0, the one InisializeUi selects. It needs no login, so the page has
// something to show at once.
engine::Task<> ItemIconDebug::OnInitialize(PageEvent&) {
  InisializeUi();
  AddRewardSimple(0);
  return {};
}

void ItemIconDebug::InisializeUi() {
  // The order is a contract with the switch in AddRewardSimple, which gets the bare index: 0 is
  // the samples, 1 the shops, 2 and 3 the debug protocol. Move an option and its case has to move
  // too.
  lst_ViewSelectDropdown->SetOptions({{DropdownLocalName, {}},
                                      {DropdownServerLimitedName, {}},
                                      {DropdownServerAllRandomName, {}},
                                      {DropdownServerRandomFromDBName, {}}});
  // Set before the handler is connected, so this can't start a fill through it.
  lst_ViewSelectDropdown->SetValue(0);
  connections_.push_back(lst_ViewSelectDropdown->onValueChanged.Connect({this, &ItemIconDebug::AddRewardSimple}));
  // Passes the current value again, so the same entry can be filled anew without a change in the
  // drop-down.
  connections_.push_back(
      btn_UpdateListBtn->onClick.Connect({this, [this] { AddRewardSimple(lst_ViewSelectDropdown->Value()); }}));
}

// Empties first, then fills. An entry outside 0 to 3 matches no case and leaves the list empty.
void ItemIconDebug::AddRewardSimple(int entry) {
  viewRewardItemlist.Clear();
  // The old rows go now and not when the reply comes. If a server source returns early for want of
  // a login, the list therefore stays empty instead of showing the former entry's rewards.
  lst_ItemIconDebugItems->DestroyList();
  switch (entry) {
    case 0:
      // Gives five rewards, with num 100 to 104, that are otherwise the same.
      for (int32_t num = 100; num < 105; num++) {
        viewRewardItemlist.Add({.type = RewardType::Item,
                                .id = 100004101,
                                .num = num,
                                .param1 = 0,
                                .param2 = 1,
                                .param3 = 3,
                                .rarity = Rarity::N,
                                .view_type = RewardViewType::Normal});
      }
      return InitItemIconDebugItems();
    case 1:
      return AddFromShops();
    case 2:
      return AddFromDebugProtocol(false);
    case 3:
      return AddFromDebugProtocol(true);
  }
}

// Collects the rewards of all deals in the matching shops. The callback only adds, because
// AddRewardSimple has already cleared the list.
void ItemIconDebug::AddFromShops() {
  if (!IsLoggedIn()) return;
  const auto onShops = [this](const std::shared_ptr<proto::GetShopListReceiveData>& reply) {
    for (const proto::ShopInfo& shop : reply->shop_info_list) {
      const auto row = ShopContainer::Find(shop.shopid);
      // The label of the drop-down is also the key that is compared with shopName. Rewording or
      // translating that constant would change which shops are found. A shop without a row in the
      // table is skipped.
      if (!row || row->shopName != DropdownServerLimitedName) continue;
      for (const auto& list : shop.deals) {
        for (const cache::ShopLineupDealInfo& deal : list.deals) viewRewardItemlist.Add(deal.reward);
      }
    }
    // Also called when no shop matched; the list is then built with a count of 0.
    InitItemIconDebugItems();
  };
  SocialsvProtoGen::Send(proto::GetShopListSendData(), {this, onShops});
}

// Asks for GetReawrdSimpleNum rewards, but shows however many the reply holds.
void ItemIconDebug::AddFromDebugProtocol(bool isFromDatabase) {
  if (!IsLoggedIn()) return;
  proto::GetRandomRewardSimpleSendData request;
  request.num = GetReawrdSimpleNum;
  request.is_all_random = isFromDatabase;
  const auto onRewards = [this](const std::shared_ptr<proto::GetRandomRewardSimpleReceiveData>& reply) {
    for (const cache::RewardSimple& reward : reply->rewards) viewRewardItemlist.Add(reward);
    InitItemIconDebugItems();
  };
  SocialsvProtoGen::Send(request, {this, onRewards});
}

void ItemIconDebug::InitItemIconDebugItems() {
  // The callback hands a row all rewards, not just its own, since the row learns its index only in
  // UpdateItem. The count and the copies come from the same list and so agree.
  ShowRows<ItemIconDebugListItem>(lst_ItemIconDebugItems, viewRewardItemlist.Count(), this,
                                  [this](ItemIconDebugListItem& row) { row.rewards = viewRewardItemlist.datas; });
  lst_ItemIconDebugItems->UpdateAllItem();
}

// An index outside the rewards leaves the row as it was, which also covers a row that has no
// rewards yet.
void ItemIconDebugListItem::UpdateItem(int index, int, int) {
  if (index >= 0 && index < static_cast<int>(rewards.size())) {
    const cache::RewardSimple& reward = rewards[size_t(index)];
    txt_Line_1->SetText(engine::Format("報酬タイプ:[{0}]  ID:[{1}]  数:[{2}]  param1:[{3}]  param2:[{4}]",
                                       engine::EnumName(reward.type), reward.id, reward.num, reward.param1,
                                       reward.param2));
    txt_Line_2->SetText(engine::Format("param3:[{0}]  レアリティ:[{1}]  報酬表示タイプ:[{2}]", reward.param3,
                                       engine::EnumName(reward.rarity), engine::EnumName(reward.view_type)));
    SetRewardIcon(reward);
    // The icon's long-press button is optional, and so is the button inside it, hence the tests
    // from the outside in. The event name is set before the button is made visible.
    if (isSimplePop && cmp_Icon->longDownButton && cmp_Icon->longDownButton->button()) {
      cmp_Icon->longDownButton->button()->longDownEventName = "OpenItemSimpleDetail";
      cmp_Icon->longDownButton->SetVisble(true);
    }
    txt_Name->SetText(RewardView::GetName(RewardSimpleEx::convertCommon(reward)));
    // Without messages the text is disabled. With fewer messages than rewards the later rows get
    // an empty text: with 3 messages, the row of index 3 shows none.
    txt_Message->SetEnabled(!messages.empty());
    txt_Message->SetText(size_t(index) < messages.size() ? messages[size_t(index)] : "");
  }
}

void ItemIconDebugListItem::SetRewardIcon(const cache::RewardSimple& reward) {
  if (reward.type != RewardType::None) SetStatusUp(reward);
  RewardView::ShowIcon(*cmp_Icon, RewardSimpleEx::convertCommon(reward));
}

// Shows the rarity on the icon for items that raise a character's status. The rarity comes from
// the item table, not from the reward. Rewards that aren't items, or whose id isn't in the table,
// leave that part of the icon untouched here.
void ItemIconDebugListItem::SetStatusUp(const cache::RewardSimple& reward) {
  const auto item = reward.type == RewardType::Item ? ItemContainer::Find(reward.id) : nullptr;
  if (!item || !cmp_Icon->rarity) return;
  // A range over the enum: it relies on the status types standing next to each other, from
  // CharaStatusHp to CharaStatusAgi. A type put between them counts as one of them.
  const bool isForCharacters = item->type >= ItemType::CharaStatusHp && item->type <= ItemType::CharaStatusAgi;
  const bool isRated = isForCharacters && item->rarity != Rarity::None;
  // Called for both outcomes, so that a rarity shown for an earlier reward is hidden again when
  // the icon is reused.
  cmp_Icon->rarity->SetVisble(isRated);
  if (isRated) cmp_Icon->rarity->SetRarity(item->rarity);
}
