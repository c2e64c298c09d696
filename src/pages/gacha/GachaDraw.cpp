/*
 * Records the chosen gacha and button in GachaManager, then settles how the draw goes on: true
 * ends the event here, while false passes it on under its new name, ToTicketSelect.
 */
#include "pages/gacha/GachaDraw.h"

#include "game/shops/MoneyShortcutStart.h"
#include "ui/navigation/PageManager.h"

bool StartGachaDraw(const GachaManager::Gacha& gacha, PageEvent& ev) {
  GachaManager& gachas = *GachaManager::instance();
  gachas.selectGachaInfo = gacha;
  gachas.playIndex = ev.id;
  gachas.selectPayIndex = 0;
  gachas.UpdatePayInfos(ev.id);
  gachas.RememberPayment();
  // Checked after UpdatePayInfos, which works out the ways to pay.
  if (gachas.payInfos.empty() || GachaManager::OpenEndTimePopup(*gacha)) return true;
  if (gacha->gacha_base.gacha_type == GachaType::Treasure) {
    PageManager::instance()->mainContext->Change("GachaNormalConfirmationPopup");
    return true;
  }
  if (GachaPay::GetTicketKind(gachas.payInfos) == GachaPay::TicketKindFlag::None) {
    return MoneyShortcutStart{MoneyShortcutTarget::GACHA, {ev.id}}.Open(ev, "ToMoneyShortcut");
  }
  ev.name = "ToTicketSelect";
  return false;
}
