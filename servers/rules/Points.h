#pragma once

#include "servers/SocialTurn.h"

// Stamina, plays, heals and other points that come back with time.
namespace servers {

// So much of it each co-op quest takes that pays in full.
constexpr int32_t coopStaminaUnit = 300;

// What is left, with what has come back until now.
int32_t PointNow(const SocialTurn& turn, const proto::UserLimitedPointInfo& point);

// The player's point as it is now; where there is no record yet, everything is left.
proto::UserLimitedPointInfo FindPoint(const SocialTurn& turn, LimitedPointType type, int32_t id);

// Gives so many, or takes them when n is negative, and refuses when fewer are left. The maximum ends only what comes
// back by itself.
void AddPoint(SocialTurn& turn, LimitedPointType type, int32_t id, int32_t n);

// With each request: lets come back what has never been spent, and tells the client of what it doesn't reckon by
// itself: co-op stamina, and the tea that the office has made.
void SettlePoints(SocialTurn& turn);

// For a new day: fills up what doesn't come back step by step.
void RefillPoints(SocialTurn& turn);

} // namespace servers
