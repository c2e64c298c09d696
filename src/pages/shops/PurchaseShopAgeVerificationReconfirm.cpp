/*
 * Shows the age and limit that follow from a month of birth, then registers it with the server.
 * OnEvent holds back the button's event while the request runs: it empties the name, and the
 * success callback writes it back. After a refusal the name stays empty, so the player doesn't
 * move on.
 */
#include "pages/shops/PurchaseShopAgeVerificationReconfirm.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/PurchaseShopManager.h"
#include "pages/shops/AgeBrackets.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(PurchaseShopAgeVerificationReconfirm, txt_BirthText, txt_AgeText, txt_LimitText)

engine::Task<> PurchaseShopAgeVerificationReconfirm::OnInitialize(PageEvent& ev) {
  birth_ = ev.Take<BirthMonth>();
  const int32_t age = PurchaseShopManager::AgeOf(birth_.year, birth_.month);
  SetText(txt_BirthText, Words("purchase_confirm", 4, birth_.year, birth_.month));
  SetText(txt_AgeText, Words("purchase_confirm", 5, AgeBrackets::TextOf(age)));
  SetText(txt_LimitText, AgeBrackets::LimitOf(age));
  return {};
}

// The event goes on only when the server has registered it.
bool PurchaseShopAgeVerificationReconfirm::OnEvent(PageEvent& ev) {
  if (ev.name != "OnRegistrationButton") return Page::OnEvent(ev);
  // Keeps the event alive for the callback, which runs after this method has returned.
  const PageEvent::Var held(&ev);
  const std::string completed = std::exchange(ev.name, "");
  // The next page takes the shop data from this same event, so it must be in there before the name
  // comes back.
  ev.Give(birth_.shop);
  const engine::Hold busy = HoldBusy();
  PurchaseShopManager::instance()->SendSetBirthDate(int16_t(birth_.year), int8_t(birth_.month),
                                                    {this, [held, busy, completed] { held->name = completed; }},
                                                    ShowRefusalWithMaintenanceToHome());
  return false;
}
