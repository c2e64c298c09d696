#include "Points.h"

#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

using Point = proto::UserLimitedPointInfo;

bool ComesBackInSteps(const Point& point) {
  return point.interval_sec > 0 && point.interval_point > 0;
}

// The client shows these as it was last told. The others it reckons by itself.
bool IsShownAsTold(LimitedPointType type) {
  return type == LimitedPointType::CoopStamina || type == LimitedPointType::OfficeRoomStaminaNormal ||
         type == LimitedPointType::OfficeRoomStaminaPurchase;
}

// Counts what was done on this day, where the others count what is left.
bool CountsUp(LimitedPointType type) {
  return type == LimitedPointType::UserGuildExpNumAddMax;
}

bool IsDaily(const Point& point) {
  switch (point.type) {
    case LimitedPointType::CoopStaminaPurchase: // were bought
    case LimitedPointType::OfficeRoomStaminaPurchase:
    case LimitedPointType::RaidRescueTicket:
    case LimitedPointType::PaypointShopLineupBuyCount: // have their own day, week or month
      return false;
    default:
      return !ComesBackInSteps(point);
  }
}

int32_t MostADay(const proto::ServerConstInfo& constants, LimitedPointType type, int32_t id) {
  switch (type) {
    case LimitedPointType::StaminaHeal:
      return constants.stamina_heal_count4;
    case LimitedPointType::StoryHardModePlay:
      return StoryId::IsEvent(id) ? constants.limited_point_event_story_hard_mode_play_max
                                  : constants.limited_point_story_hard_mode_play_max;
    case LimitedPointType::StoryBookGrowPlay:
      return constants.limited_point_story_book_grow_play_max;
    case LimitedPointType::CoopStaminaBuyCount:
      return constants.coop_stamina_buy_paypoint_count_max;
    case LimitedPointType::EventBossVeryHardModePlay:
      return constants.limited_point_event_boss_very_hard_mode_play_max;
    default:
      return 0;
  }
}

// Moves what has come back into the record. What has passed of the next point goes on counting.
void Settle(const SocialTurn& turn, Point& point) {
  const int64_t now = turn.Now();
  const int32_t left = UserLimitedPointInfoEx::PointAt(point, now);
  if (point.point_next_time != 0 && ComesBackInSteps(point)) {
    const int64_t passed = now - point.point_next_time + point.interval_sec;
    const int64_t rest =
        std::max<int64_t>(passed, 0) * point.interval_point % point.interval_sec / point.interval_point;
    if (passed >= 0) point.point_next_time = uint32_t(now - rest + point.interval_sec);
  }
  point.point = left;
  if (point.point >= point.point_max) point.point_next_time = 0;
}

} // namespace

int32_t PointNow(const SocialTurn& turn, const Point& point) {
  return UserLimitedPointInfoEx::PointAt(point, turn.Now());
}

Point FindPoint(const SocialTurn& turn, LimitedPointType type, int32_t id) {
  auto point = turn.Find<Point>(type, id);
  if (!point) {
    const int32_t most = MostADay(turn.Constants(), type, id);
    return {.type = type, .id = id, .point = most, .point_max = most};
  }
  Settle(turn, *point);
  return *point;
}

void AddPoint(SocialTurn& turn, LimitedPointType type, int32_t id, int32_t n) {
  Point point = FindPoint(turn, type, id);
  point.point += n;
  if (point.point < 0) { // what was bought lies apart
    point.extra_point += point.point;
    point.point = 0;
  }
  if (point.extra_point < 0) Refuse(SvErr::Generic, "残りの回数やスタミナが足りません。");
  if (point.point >= point.point_max || !ComesBackInSteps(point)) {
    point.point_next_time = 0;
  } else if (point.point_next_time == 0) {
    point.point_next_time = uint32_t(turn.Now() + point.interval_sec);
  }
  turn.Put(point);
}

void SettlePoints(SocialTurn& turn) {
  for (Point point : std::vector(turn.All<Point>())) {
    const int32_t told = point.point;
    Settle(turn, point);
    const bool begins = ComesBackInSteps(point) && point.point < point.point_max && point.point_next_time == 0;
    if (begins) point.point_next_time = uint32_t(turn.Now() + point.interval_sec);
    // Told of more stamina, the client invites to co-op.
    const bool isTooEarly = point.type == LimitedPointType::CoopStamina && !IsPartOpen(turn, TutorialType::Coop);
    if (begins || (IsShownAsTold(point.type) && point.point != told && !isTooEarly)) turn.Put(point);
  }
}

void RefillPoints(SocialTurn& turn) {
  // Shops tell how often a day still sells stamina, also to who has never bought any.
  if (!turn.Find<Point>(LimitedPointType::StaminaHeal, 0)) turn.Put(FindPoint(turn, LimitedPointType::StaminaHeal, 0));
  for (Point point : std::vector(turn.All<Point>())) {
    const int32_t full = CountsUp(point.type) ? 0 : std::max(point.point, point.point_max);
    if (!IsDaily(point) || point.point == full) continue;
    point.point = full;
    point.point_next_time = 0;
    turn.Put(point);
  }
}

} // namespace servers
