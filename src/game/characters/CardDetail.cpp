/*
 * Opens the page or the popup with the details of a card, handing the caller's settings on with
 * the page event.
 */
#include "game/characters/CardDetail.h"

#include "cards/CardManager.h"
#include "cards/lists/CardListSettings.h"
#include "game/room/DispatchOrder.h"
#include "ui/navigation/PageManager.h"

namespace {

void OpenPage(const std::string& page, auto with) {
  // A card selected in the list settings takes precedence over the cardId given.
  if (with.settings) with.cardId = with.settings->selectCardId;
  std::shared_ptr<ICardInfo> card;
  // An unknown card opens nothing.
  if (!CardManager::instance()->GetCard(with.cardId, card)) return;
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(with);
  PageManager::instance()->mainContext->Change(page, ev.obj());
}

} // namespace

void Open(const CardDetail& with) {
  OpenPage("CharacterDetailTop_Quorin", with);
}
void Open(const CardPopup& with) {
  OpenPage("CharacterDetailPopup_Quorin", with);
}
