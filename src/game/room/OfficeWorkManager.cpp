#include "game/room/OfficeWorkManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/SvTime.h"
#include "records/player/Items.h"

std::vector<proto::OfficeWorkWorkerSlotInfo> OfficeWorkManager::officeWorkWorkerSlots() {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto office = player ? player->user_office_work() : nullptr;
  return office ? office->worker_slots : std::vector<proto::OfficeWorkWorkerSlotInfo>();
}

int64_t OfficeWorkManager::EndOf(const proto::OfficeWorkWorkerInfo& work) {
  return int64_t{work.worker.start_time} + int64_t{work.worker.order_base.work_minute} * 60;
}

int32_t OfficeWorkManager::GetOfficeWorkRemainTime() {
  int32_t first = 0;
  for (const auto& slot : officeWorkWorkerSlots()) {
    engine::TimeSpan remain{};
    if (slot.worker_info.empty() || !SvTime::RemainReal(EndOf(slot.worker_info[0]), remain)) continue;
    const auto seconds = int32_t(remain.TotalSeconds());
    if (first == 0 || seconds < first) first = seconds;
  }
  return first;
}
