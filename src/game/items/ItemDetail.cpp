#include "game/items/ItemDetail.h"

#include "cards/growth/GrowCardConditions.h"
#include "game/session/PageHistoryDataManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PagesBelow.h"

ItemDetail ItemDetail::Of(const PageEvent& ev) {
  return {.itemId = ev.GetInt(0),
          .param = ev.GetInt(1),
          .useNum = ev.GetInt(2),
          .growCardRewardCondition = ev.GetObject(0).GetShared<IGrowCardRewardCondition>(),
          .sendEventName = ev.GetString(0),
          .sendEventID = ev.GetInt(3)};
}

ItemDetail ItemDetail::LeftForLookup() {
  const auto histories = PageHistoryDataManager::instance();
  if (!histories || !histories->isFromLookup()) return {};
  const PageHistoryDataManager::History& left = histories->newest();
  const auto& need = left.growCardRewardCondition;
  return {.itemId = left.lookupItemId,
          .param = left.lookupItemParam,
          .useNum = need ? need->NeedReward().num : 0,
          .growCardRewardCondition = need,
          .sendEventName = left.sendEventName,
          .sendEventID = left.sendEventID};
}

void ItemDetail::WriteTo(PageEvent& ev) const {
  ev.ints.Clear();
  for (const int32_t number : {itemId, param, useNum, sendEventID}) ev.ints.Add(number);
  ev.objects.Clear();
  if (growCardRewardCondition) {
    ev.objects.Add(std::const_pointer_cast<IGrowCardRewardCondition>(growCardRewardCondition));
  }
  ev.strings.Clear();
  if (!sendEventName.empty()) ev.strings.Add(sendEventName);
}

void Open(const ItemDetail& with) {
  if (with.itemId == 0) return;
  const PageEvent::Var ev = PageEvent::Make();
  with.WriteTo(*ev.obj());
  PageContextBase& context = *PageManager::instance()->mainContext;
  LeadBackToFront(context);
  context.Change("ItemDetail", ev.obj());
}
