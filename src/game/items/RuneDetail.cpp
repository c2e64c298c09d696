#include "game/items/RuneDetail.h"

#include "ui/navigation/PageManager.h"
#include "ui/navigation/PagesBelow.h"

RuneDetail RuneDetail::Of(const PageEvent& ev) {
  return {.uniqId = ev.GetLong(0),
          .runeId = ev.GetInt(1),
          .rarity = Rarity(ev.GetInt(2)),
          .withButtons = ev.GetInt(0) != 0};
}

void RuneDetail::WriteTo(PageEvent& ev) const {
  ev.longs.Clear();
  ev.longs.Add(uniqId);
  ev.ints.Clear();
  for (const int32_t number : {int32_t(withButtons), runeId, int32_t(rarity)}) ev.ints.Add(number);
}

void Open(const RuneDetail& with) {
  PageContextBase& context = *PageManager::instance()->mainContext;
  const char* page = with.withButtons ? "RuneDetailLongTapPopupWithButton" : "RuneDetailLongTapPopup";
  if (context.FindPage(page)) return; // it is open already
  const PageEvent::Var ev = PageEvent::Make();
  with.WriteTo(*ev.obj());
  LeadBackToFront(context);
  context.Change(page, ev.obj());
}
