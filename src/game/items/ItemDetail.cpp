/*
 * Opens the page with an item's details, and rebuilds what it opens with from the page history
 * after a lookup. Without such a lookup LeftForLookup gives an item id of 0, which Open ignores,
 * so its result can be handed on unchecked.
 */
#include "game/items/ItemDetail.h"

#include "cards/growth/GrowCardConditions.h"
#include "game/session/PageHistoryDataManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PagesBelow.h"

ItemDetail ItemDetail::LeftForLookup() {
  const auto histories = PageHistoryDataManager::instance();
  if (!histories || !histories->isFromLookup()) return {};
  const PageHistoryDataManager::History& left = histories->newest();
  return {.itemId = left.lookupItemId,
          .param = left.lookupItemParam,
          .growCardRewardCondition = left.growCardRewardCondition,
          .sendEventName = left.sendEventName,
          .sendEventID = left.sendEventID};
}

void Open(const ItemDetail& with) {
  if (with.itemId == 0) return;
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(with);
  PageContextBase& context = *PageManager::instance()->mainContext;
  LeadBackToFront(context);
  context.Change("ItemDetail", ev.obj());
}
