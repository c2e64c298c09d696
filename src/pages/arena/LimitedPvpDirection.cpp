#include "pages/arena/LimitedPvpDirection.h"

#include "ui/navigation/PageEvent.h"

LimitedPvpDirection LimitedPvpDirection::Of(const PageEvent& ev) {
  return {.type = LimitedPvpResultType(ev.id), .isFirstVisit = ev.GetObject(0).Get<bool>()};
}

void LimitedPvpDirection::Write(PageEvent& ev) const {
  ev.id = int32_t(type);
  ev.objects.Add(isFirstVisit);
}
