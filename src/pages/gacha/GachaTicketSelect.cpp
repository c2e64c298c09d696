/*
 * Lets the player choose a kind of ticket and a number of draws, then hands both to the money
 * shortcut. The page makes a row for each way to pay in GachaManager, and every row counts with
 * its own stepper. A press is traced from its sender up to the row, which takes plus and minus
 * itself; "[YES]" stores the row's way and opens the shortcut.
 */
#include "pages/gacha/GachaTicketSelect.h"

#include "data/tables/ItemTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaManager.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/widgets/RepeatableButton.h"

COMPONENT_FIELDS(GachaTicketSelect, txt_Title, lst_Items, listFixedNum)
COMPONENT_FIELDS(GachaTicketSelectListItem, btn_Button, txt_Name, txt_DescriptionText, img_IconImage, txt_BeforeNum,
                 txt_AfterNum, txt_ExecNum, btn_Plus, btn_Minus)

namespace {

// The row on which the player has pressed something.
GachaTicketSelectListItem* RowOf(const PageEvent& ev) {
  // Climbs from the pressed object to the row that holds it. A press outside the rows, or one
  // without a sender, gives null.
  for (engine::SceneObject* object = ev.sender.Get(); object; object = object->Parent()) {
    if (auto* row = object->Get<GachaTicketSelectListItem>()) return row;
  }
  return nullptr;
}

} // namespace

engine::Task<> GachaTicketSelect::OnInitialize(PageEvent&) {
  if (Gachas().selectGachaInfo) SetText(txt_Title, Gachas().selectGachaInfo->gacha_base.name);
  const auto count = int32_t(Gachas().payInfos.size());
  FillList(lst_Items, Gachas().payInfos, this, &GachaTicketSelectListItem::ShowWay);
  lst_Items->vertical = count > listFixedNum;
  // The dialog is as high as its rows need.
  auto* body = lst_Items->Object().Parent()->Get<engine::RectTransform>();
  // With two fixed rows and one way, the body loses the height of one cell; with two ways or more
  // it keeps its size.
  const auto missing = float(std::max(listFixedNum - count, 0));
  body->SetSize(engine::AxisY, body->Size().y - missing * lst_Items->listInfo().cellSize.y);
  return {};
}

bool GachaTicketSelect::OnEvent(PageEvent& ev) {
  GachaTicketSelectListItem* row = RowOf(ev);
  // The row's stepper is asked first, so plus and minus do not reach the page's own events.
  if (row && row->Take(ev.name)) return true;
  if (ev.name != "[YES]" || !row) return Page::OnEvent(ev);
  // The choice is stored before the shortcut opens; the number of draws travels with it as a
  // parameter.
  Gachas().selectPayIndex = row->nowIndex;
  Gachas().RememberPayment();
  return MoneyShortcutStart{MoneyShortcutTarget::GACHA, {Gachas().playIndex, row->execNum()}}.Open(ev,
                                                                                                   "ToMoneyShortcut");
}

void GachaTicketSelectListItem::ShowWay(const GachaPay::Info& way) {
  // A way that is no item, or an item without a row, leaves the texts empty and all numbers 0.
  const ItemRow* item = way.type == GachaPayType::Item ? ItemContainer::Find(way.id) : nullptr;
  SetText(txt_Name, item ? item->name : "");
  SetText(txt_DescriptionText, item ? item->description : "");
  Hide(img_IconImage); // it comes with its picture
  if (item)
    ShowPicture(img_IconImage, RewardManager::instance()->GetRewardIconAssetPath(RewardType::Item, item->key, 0));
  btn_Button->clickEventID = nowIndex;
  // Both numbers must be set before the stepper starts, as ShowCount reckons with them.
  payNum_ = item ? way.num : 0;
  itemNum_ = item ? ItemManager::GetHaveNum(item, 0) : 0;
  SetNumber(txt_BeforeNum, itemNum_);
  const int32_t highest = item ? way.count : 0;
  execNum_.Start(highest, {this, &GachaTicketSelectListItem::ShowCount});
  // The count begins at the most that can be paid, and the player lowers it from there.
  execNum_.Set(highest);
}

void GachaTicketSelectListItem::ShowCount() {
  SetUsable(btn_Button, execNum_.possible() > 0);
  SetUsable(btn_Plus, execNum_.CanRaise());
  SetUsable(btn_Minus, execNum_.CanLower());
  SetNumber(txt_ExecNum, execNum_.count());
  // With 25 tickets, 10 for a draw and a count of 2, this shows 5.
  SetNumber(txt_AfterNum, itemNum_ - payNum_ * execNum_.count());
}
