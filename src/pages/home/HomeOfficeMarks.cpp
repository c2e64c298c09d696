/*
 * Fills a time text, its colour and a lock switcher for each office work slot, and shows a badge
 * when a slot is free or its worker is back. Update reads the slots anew on each call and returns
 * whether work is still running, which tells the caller if the times need another update.
 */
#include "pages/home/HomeOfficeMarks.h"

#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/room/OfficeWorkManager.h"
#include "ui/Widgets.h"
#include "ui/widgets/Switcher.h"

DESCRIPTION_OF(HomeOfficeMarks, go_OfficeWorkSlots, go_OfficeWorkBadge, officeWorkTime, officeWorkStatus,
               officeWorkStatusColor)

namespace {

// Texts of the group "office_work_badge".
enum OfficeText : int32_t { Empty = 1, Dispatched, DispatcheEnd };

// Total hours, so days are folded in: 1 day, 2 hours and 5 minutes give "26" and "05".
std::string TimeText(const engine::TimeSpan& remain) {
  return Words("office_work_badge", Dispatched, engine::Format("{0:D2}", int32_t(remain.TotalHours())),
               engine::Format("{0:D2}", remain.Minutes()));
}

} // namespace

bool HomeOfficeMarks::Update() const {
  const auto slots = OfficeWorkManager::officeWorkWorkerSlots();
  Show(go_OfficeWorkSlots, !slots.empty());
  bool isAnyAtWork = false, isAnyDue = false;
  // The shortest list sets the limit: 5 slots with 3 texts and 4 switchers update 3, and only
  // those count for the badge.
  for (size_t i = 0; i < std::min({slots.size(), officeWorkTime.size(), officeWorkStatus.size()}); i++) {
    const auto& slot = slots[i];
    const bool isLocked = slot.worker_info.empty() && OfficeWorkManager::IsShut(slot);
    engine::TimeSpan remain{};
    const bool isAtWork =
        !slot.worker_info.empty() && SvTime::RemainReal(OfficeWorkManager::EndOf(slot.worker_info[0]), remain);
    const bool isBack = !slot.worker_info.empty() && !isAtWork;
    isAnyAtWork = isAnyAtWork || isAtWork;
    isAnyDue = isAnyDue || (!isAtWork && !isLocked);

    if (officeWorkStatus[i]) officeWorkStatus[i]->SetCurrentIndex(isLocked ? 1 : 0);
    SetColor(officeWorkTime[i], officeWorkStatusColor, isBack);
    SetText(officeWorkTime[i], isLocked   ? ""
                               : isAtWork ? TimeText(remain)
                                          : Words("office_work_badge", isBack ? DispatcheEnd : Empty));
  }
  Show(go_OfficeWorkBadge, isAnyDue);
  return isAnyAtWork;
}
