#include "game/quests/QuestDetail.h"

#include "cards/growth/GrowCardConditions.h"
#include "ui/navigation/PageEvent.h"

QuestDetail QuestDetail::Of(const PageEvent& ev) {
  QuestDetail detail{.workerType = WorkerType(ev.GetInt(0)), .isLook = ev.GetInt(1) != 0};
  detail.growCardRewardCond = ev.GetObject(0).GetShared<IGrowCardRewardCondition>();
  const engine::Value route = ev.GetObject(detail.growCardRewardCond ? 1 : 0);
  detail.isItemRoute = route.Get<bool>();
  return detail;
}

void QuestDetail::Write(PageEvent& ev) const {
  ev.ints.SetArray({int32_t(workerType), int32_t(isLook)});
  ev.objects.Clear();
  if (growCardRewardCond) ev.objects.Add(growCardRewardCond);
  if (isItemRoute) ev.objects.Add(true);
}
