#include "game/characters/RuneSlotOpening.h"

#include "cards/info/CardInfos.h"
#include "ui/navigation/PageEvent.h"

RuneSlotOpening RuneSlotOpening::Of(const PageEvent& ev) {
  return {.card = ev.GetObject(0).GetShared<BattleCardInfo>()};
}

void RuneSlotOpening::WriteTo(PageEvent& ev) const {
  ev.objects.Clear();
  ev.objects.Add(card);
}
