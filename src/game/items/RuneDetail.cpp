/*
 * Opens the rune dialog in one of two variants; while that same variant is open, a further call
 * changes nothing, even for another rune.
 */
#include "game/items/RuneDetail.h"

#include "ui/navigation/PageManager.h"
#include "ui/navigation/PagesBelow.h"

void Open(const RuneDetail& with) {
  PageContextBase& context = *PageManager::instance()->mainContext;
  const char* page = with.withButtons ? "RuneDetailLongTapPopupWithButton" : "RuneDetailLongTapPopup";
  if (context.FindPage(page)) return; // it is open already
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(with);
  LeadBackToFront(context);
  context.Change(page, ev.obj());
}
