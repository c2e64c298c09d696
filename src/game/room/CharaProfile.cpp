#include "game/room/CharaProfile.h"

#include "cards/info/ICardInfo.h"
#include "ui/navigation/PageEvent.h"

void CharaProfile::Write(PageEvent& ev) const {
  ev.objects.Clear();
  ev.objects.Add(card);
  ev.objects.Add(charaId);
  ev.objects.Add(isHave);
}

CharaProfile CharaProfile::Of(const PageEvent& ev) {
  return {.card = ev.GetObject(0).GetShared<ICardInfo>(),
          .charaId = ev.GetObject(1).Get<int32_t>(),
          .isHave = ev.GetObject(2).Get<bool>()};
}
