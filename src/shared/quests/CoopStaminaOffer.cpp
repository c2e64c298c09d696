#include "shared/quests/CoopStaminaOffer.h"

#include "game/quests/CoopManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "ui/navigation/PageManager.h"

bool OfferCoopStamina(PageEvent& ev) {
  if (CoopManager::getCoopStaminaBuyRemain() >= 1) {
    return MoneyShortcutStart{MoneyShortcutTarget::COOP_PLAY}.Open(ev);
  }
  ShowBelt("freequest_point_buy", 2);
  return true;
}
