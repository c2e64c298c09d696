/*
 * Offers one step of extra rune storage for paypoints. It shows room and points as they are and as
 * they would be, sends the purchase, and then swaps its buttons for a single one that closes it.
 * The price read on opening is used for the display, for the check of the points and for the
 * request.
 */
#include "pages/items/RuneStorageExtendPopup.h"

#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/RuneManager.h"
#include "records/methods/Cards.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RuneStorageExtendPopup, txt_Description, txt_StorageBefore, txt_StorageAfter, txt_PaypointBefore,
                 txt_PaypointAfter, btn_ExtendExecute, go_ExtendExecuteDisable, go_buttons, btn_Close)

using ZunUIUtility::Grouped;

engine::Task<> RuneStorageExtendPopup::OnInitialize(PageEvent&) {
  const auto* constants = ServerConstants();
  // 0 stands for an unknown price, which Buy refuses.
  price_ = constants ? constants->rune_inventory_extend_price : 0;
  const int32_t room = RuneManager::nowStorageMax();
  const int64_t points = UserAccount::instance()->paypoint();
  SetNumber(txt_StorageBefore, room);
  SetNumber(txt_StorageAfter, room + (constants ? constants->rune_inventory_extend_step : 0));
  SetText(txt_PaypointBefore, Grouped(points));
  // Goes below zero when the points don't suffice; the button is then disabled.
  SetText(txt_PaypointAfter, Grouped(points - price_));
  SetUsable(btn_ExtendExecute, go_ExtendExecuteDisable, points >= price_);
  Show(go_buttons);
  Hide(btn_Close);
  return {};
}

bool RuneStorageExtendPopup::OnEvent(PageEvent& ev) {
  if (ev.name == "Execute") {
    Buy();
    return true;
  }
  // Renamed so that the base page treats it as going back.
  if (ev.name == "Close") ev.name = "[BACK]";
  return Page::OnEvent(ev);
}

void RuneStorageExtendPopup::Buy() {
  if (price_ < 1) return; // the server hasn't said what it costs
  proto::ExtendRuneInventoryPayPointSendData request;
  request.count = 1;
  // Sends the very price that the player has seen.
  request.pay_point = price_;
  RuneManager::instance()->SendRuneStorageExtend(request, {this, &RuneStorageExtendPopup::ShowBought}, ShowRefusal());
}

// Runs only once the purchase has succeeded. The numbers stay, as they already show before and
// after.
void RuneStorageExtendPopup::ShowBought() {
  SetText(txt_Description, Words("rune_storage_extend", 1));
  Hide(go_buttons);
  Show(btn_Close);
}
