#include "Passes.h"

#include "Points.h"
#include "Tutorials.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"

namespace servers {
namespace {

// More plays a day of each growing quest. The client knows the usual number by itself.
void RenewGrowPlays(SocialTurn& turn) {
  constexpr int32_t first = 1;
  const int32_t most = turn.Constants().limited_point_story_book_grow_play_max +
                       PassBonus(turn, PurchaseItemEffectType::AddMaxLimitedPointStoryBookGrowPlay);
  for (const StoryRow& row : turn.Table<StoryContainer>().items) {
    if (!StoryId::IsGrow(row.key) || StoryId::SmallId(row.key) != first) continue;
    auto plays = FindPoint(turn, LimitedPointType::StoryBookGrowPlay, StoryId::BookId(row.key));
    if (plays.point_max == most) continue;
    plays.point = std::max(plays.point + most - plays.point_max, 0);
    plays.point_max = most;
    turn.Put(plays);
  }
}

// The office makes a second pot of tea beside the usual one, as fast. What is left in it when the pass ends stays.
void RenewTea(SocialTurn& turn) {
  const int32_t most = PassBonus(turn, PurchaseItemEffectType::AddOfficeRoomStamina);
  auto tea = FindPoint(turn, LimitedPointType::OfficeRoomStaminaPurchase, 0);
  const auto usual = FindPoint(turn, LimitedPointType::OfficeRoomStaminaNormal, 0);
  if (tea.point_max == most) return;
  tea.point_max = most;
  tea.interval_sec = usual.interval_sec;
  tea.interval_point = usual.interval_point;
  tea.point_next_time = most > 0 ? uint32_t(turn.Now() + tea.interval_sec) : 0;
  turn.Put(tea);
}

// Until when a pass gives one more place at work; 0 for no such pass, -1 for one that never ends.
int64_t EndOfOfficeSlot(const SocialTurn& turn) {
  int64_t end = 0;
  for (const PassEffect& slot : PassEffects(turn, PurchaseItemEffectType::AddOfficeWorkAddSlot)) {
    if (slot.end == 0) return -1;
    end = std::max(end, slot.end);
  }
  return end;
}

} // namespace

std::vector<PassEffect> PassEffects(const SocialTurn& turn, PurchaseItemEffectType type) {
  std::vector<PassEffect> held;
  for (const proto::UserPurchaseItemInfo& pass : turn.All<proto::UserPurchaseItemInfo>()) {
    const int64_t end = pass.limit_time.empty() ? 0 : pass.limit_time[0];
    const auto effects = turn.Table<PurchaseItemEffectGroupContainer>().Get(pass.purchase_itemid);
    if (!effects || (end != 0 && end <= turn.Now())) continue;
    for (const PurchaseItemEffect& effect : effects->container.items) {
      if (effect.type == type) held.push_back({effect.type_value, effect.type_targetid, end});
    }
  }
  return held;
}

int32_t PassBonus(const SocialTurn& turn, PurchaseItemEffectType type, int32_t target) {
  int32_t sum = 0;
  for (const PassEffect& effect : PassEffects(turn, type)) {
    if (effect.target == 0 || effect.target == target) sum += effect.value;
  }
  return sum;
}

void RenewOfficeSlot(SocialTurn& turn) {
  auto office = turn.Find<proto::UserOfficeWorkInfo>();
  const int32_t number = turn.Constants().office_work_worker_season_pass_slot_no;
  if (!office || number < 1 || size_t(number) > office->worker_slots.size()) return;
  proto::OfficeWorkWorkerSlotInfo& slot = office->worker_slots[size_t(number - 1)];
  const int64_t end = EndOfOfficeSlot(turn);
  const auto lock = end == 0 && slot.worker_info.empty() ? std::vector<int8_t>{1} : std::vector<int8_t>();
  const auto expires = end > 0 ? std::vector{int32_t(end)} : std::vector<int32_t>();
  if (slot.is_lock == lock && slot.expired_time == expires) return;
  slot.is_lock = lock;
  slot.expired_time = expires;
  turn.Put(*office);
}

void RenewPassLimits(SocialTurn& turn) {
  RenewGrowPlays(turn);
  RenewTea(turn);
  RenewOfficeSlot(turn);
}

void GiveDailyCoopStamina(SocialTurn& turn, int32_t n) {
  if (!IsPartOpen(turn, TutorialType::Coop)) return; // until then it fills up by itself
  const auto stamina = FindPoint(turn, LimitedPointType::CoopStamina, 0);
  const int32_t given = std::min(n, stamina.point_max - stamina.point);
  if (given > 0) AddPoint(turn, LimitedPointType::CoopStamina, 0, given);
}

} // namespace servers
