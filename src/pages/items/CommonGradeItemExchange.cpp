/*
 * Lets the player choose how many of an item to make from a material, asks once more and sends the
 * exchange. One GradeItemExchange travels with the events: the first page puts the chosen number
 * into it, and the second shows it and builds the request from it. The second page is both
 * question and thanks, told apart by isComplete, which is set once the server has answered. The
 * numbers held aren't read anew here, so the thanks still show what was there before.
 */
#include "pages/items/CommonGradeItemExchange.h"

#include <cstdlib>

#include "data/tables/ItemTables.h"
#include "engine/ui/graphics/Text.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Home.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

DESCRIPTION_OF(CommonGradeItemExchange::ExchangeItemInfo, icon, name, itemNum, prevHaveItemNum, haveItemNum)
DESCRIPTION_OF(CommonGradeItemExchange::NumChangeButton, button, disable)
COMPONENT_FIELDS(CommonGradeItemExchange, cmp_exchangeItemInfos, txt_getNum, cmp_numChangeButtons, btn_SyntheticButton,
                 go_disableSyntheticButton)
COMPONENT_FIELDS(CommonGradeItemExchangeConfirmation, cmp_ItemIcon, cmp_materialItemIcon, txt_ItemName, txt_PrevNum,
                 txt_HaveNum, swt_Title, swt_Message, swt_Buttons)

namespace {

std::string NameOfItem(int32_t itemId) {
  const auto item = ItemContainer::Find(itemId);
  return item ? item->name : "";
}

} // namespace

// The count

engine::Task<> CommonGradeItemExchange::OnInitialize(PageEvent& ev) {
  exchange_ = ev.Take<GradeItemExchange>();
  // UpdateDisplay is handed over as the callback, and it is the one place where the count gets
  // into exchange_.
  count_.Start(exchange_.Highest(), {this, &CommonGradeItemExchange::UpdateDisplay});
  return {};
}

// The change has a sign: 50 held and a change of -20 show 20, 50 and 30. A side that the layout
// doesn't have is skipped.
void CommonGradeItemExchange::ShowSide(size_t side, int32_t itemId, int32_t before, int32_t change) const {
  if (side >= cmp_exchangeItemInfos.size()) return;
  const ExchangeItemInfo& info = cmp_exchangeItemInfos[side];
  if (info.icon) GradeItemExchange::ShowItem(*info.icon, itemId);
  SetText(info.name, NameOfItem(itemId));
  SetNumber(info.itemNum, std::abs(change));
  SetNumber(info.prevHaveItemNum, before);
  SetNumber(info.haveItemNum, before + change);
}

void CommonGradeItemExchange::UpdateDisplay() {
  // Must come first, since everything below reads the number from exchange_.
  exchange_.num = count_.possible();
  ShowSide(0, exchange_.materialId, exchange_.materialNum, -exchange_.usedNum());
  ShowSide(1, exchange_.itemId, exchange_.haveNum, exchange_.num);
  SetNumber(txt_getNum, exchange_.num);
  const bool up = count_.CanRaise(), down = count_.CanLower();
  // The buttons stand in pairs, with the raising one at the even places. The loop ends with the
  // shorter of the two lists.
  const std::array canPress{up, down, up, down, up, down};
  for (size_t i = 0; i < std::min(canPress.size(), cmp_numChangeButtons.size()); i++) {
    SetUsable(cmp_numChangeButtons[i].button, cmp_numChangeButtons[i].disable, canPress[i]);
  }
  SetUsable(btn_SyntheticButton, go_disableSyntheticButton, exchange_.num > 0);
}

bool CommonGradeItemExchange::OnEvent(PageEvent& ev) {
  if (count_.Take(ev.name)) return true;
  if (ev.name == "ToConfirmation") {
    // With nothing chosen the event ends here and no question is asked.
    if (exchange_.num < 1) return true;
    ev.Give(exchange_);
  }
  return Page::OnEvent(ev);
}

// The question, and the thanks

engine::Task<> CommonGradeItemExchangeConfirmation::OnInitialize(PageEvent& ev) {
  exchange_ = ev.Take<GradeItemExchange>();
  GradeItemExchange::ShowItem(*cmp_ItemIcon, exchange_.itemId, exchange_.num);
  GradeItemExchange::ShowItem(*cmp_materialItemIcon, exchange_.materialId);
  SetText(txt_ItemName, NameOfItem(exchange_.itemId));
  SetNumber(txt_PrevNum, exchange_.materialNum);
  // With 50 of the material and 20 used this reads "30 (-20)", below the 50 of the line before.
  SetText(txt_HaveNum, engine::Format("{0} (-{1})", exchange_.materialNum - exchange_.usedNum(), exchange_.usedNum()));
  for (const auto& switcher : {swt_Title, swt_Message, swt_Buttons}) switcher->SetOn(exchange_.isComplete);
  return {};
}

bool CommonGradeItemExchangeConfirmation::OnEvent(PageEvent& ev) {
  if (ev.name == "Exchange") {
    Send();
  } else if (ev.name == "ToComplete") {
    exchange_.isComplete = true;
    ev.Give(exchange_);
  } else if ((ev.name == "[CLOSE]" || ev.name == "BLOCKER") && ToItemDetail()) {
    // The change to the details has already been asked for, so Page must not handle the close as
    // well.
    return true;
  }
  return Page::OnEvent(ev);
}

// Who came from an item's details sees them again. The inventory has them beside its list.
bool CommonGradeItemExchangeConfirmation::ToItemDetail() {
  PageContextBase& context = *PageManager::instance()->mainContext;
  const bool isInInventory = context.currentSceneData && context.currentSceneData->name == "ItemInventory_Quorin";
  // False leaves the close to Page, which is also the way when no details are in the history.
  if (isInInventory || !context.history.Has("ItemDetail")) return false;
  context.Change("ItemDetail");
  return true;
}

void CommonGradeItemExchangeConfirmation::Send() {
  proto::ExchangePowerUpItemSendData request;
  request.exchange_itemid = exchange_.itemId;
  request.exchange_rate = exchange_.rate;
  // With 3 held and 2 made this is 5, whereas use_items carries the amount that is taken, not what
  // is left of it.
  request.exchange_num = exchange_.haveNum + exchange_.num; // how many there are to be
  request.use_items = {{exchange_.materialId, exchange_.usedNum()}};
  // Nothing is read from the answer. That it came is enough to post ToComplete, on which OnEvent
  // sets isComplete.
  SocialsvProtoGen::Send(request, {this, [this](const auto&) { PostEvent("ToComplete"); }}, ShowRefusal());
}
