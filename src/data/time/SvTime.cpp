/*
 * Derives the present from three readings that Setup takes at once: the server's time, the
 * device's wall clock and its running real time. NowUniversal adds what the wall clock has moved
 * since then, NowRealUniversal what the real time has; the period checks compare with one of these
 * two. Game days go through DayStart, which shifts a time by the date-change hour, cuts it to its
 * date and shifts it back.
 */
#include "data/time/SvTime.h"

#include "data/player/ServerConstants.h"
#include "data/time/UnixTime.h"
#include "engine/device/Clock.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Results.h"
#include "records/player/ServerConst.h"
#include "settings/GlobalSettings.h"

using engine::DateTime;
using engine::TimeSpan;

namespace {

constexpr int32_t MinutesPerDay = 24 * 60;

// The three were taken together. Before the first reply the server's clock is the device's.
DateTime svTime(0, engine::DateTimeKind::Universal);
// Has to name the same moment as the 0 of svTime, so that adding the difference yields the
// device's own time.
double deviceTime = UnixTime::MinUnixTime;
double deviceRealTime = 0;

// When the game day of that time began, in universal time: there all days are equally long, also when the device's
// clock is set to summer time or back.
DateTime DayStart(DateTime time) {
  // With a change at 4:00 and a zone of +9 this is -5, so days change at 19:00 universal. 20:00 on
  // the 10th becomes 1:00 on the 11th, is cut to 0:00 and goes back to 19:00 on the 10th.
  const int32_t hour = SvTime::GetDateChangeHour() - GlobalSettings::Current().UtcOffsetHours;
  const TimeSpan change = std::chrono::hours(hour);
  return (time.ToUniversal() - change).Date() + change;
}

} // namespace

void SvTime::Init() {
  static engine::Connection replies;
  replies = SocialsvProtoGen::onCommonResultRecvCall.Connect([](const proto::CommonResultReceiveData* data) {
    if (data) Setup(data->server_time);
  });
}

void SvTime::Setup(int64_t sv_time) {
  svTime = DateTime::FromUnixSeconds(sv_time);
  deviceTime = engine::Clock::Current().UnixTime();
  deviceRealTime = engine::Clock::Current().RealTime();
}

DateTime SvTime::NowUniversal() {
  return svTime + std::chrono::duration<double>(engine::Clock::Current().UnixTime() - deviceTime);
}

DateTime SvTime::NowRealUniversal() {
  const double passed = engine::Clock::Current().RealTime() - deviceRealTime;
  return svTime + std::chrono::seconds(static_cast<int64_t>(passed));
}

DateTime SvTime::Now() {
  return NowUniversal().ToLocal();
}

DateTime SvTime::NowReal() {
  return NowRealUniversal().ToLocal();
}

DateTime SvTime::NowLocal() {
  return NowUniversal() + std::chrono::hours(GlobalSettings::Current().UtcOffsetHours);
}

bool SvTime::Available(int64_t end) {
  return Available(DateTime::FromUnixSeconds(end));
}

bool SvTime::Available(DateTime end) {
  // Both sides are universal, so a caller may pass local times too.
  return NowUniversal() < end.ToUniversal();
}

bool SvTime::Available(int64_t start, int64_t end) {
  return Available(DateTime::FromUnixSeconds(start), DateTime::FromUnixSeconds(end));
}

bool SvTime::Available(DateTime start, DateTime end) {
  return start.ToUniversal() <= NowUniversal() && Available(end);
}

bool SvTime::AvailableReal(int64_t end) {
  return NowRealUniversal() < DateTime::FromUnixSeconds(end);
}

bool SvTime::AvailableReal(int64_t start, int64_t end) {
  return DateTime::FromUnixSeconds(start) <= NowRealUniversal() && AvailableReal(end);
}

bool SvTime::Remain(int64_t end, TimeSpan& remain) {
  // Written whatever the answer is; at the very end it is zero and the answer false.
  remain = DateTime::FromUnixSeconds(end) - NowUniversal();
  return remain > TimeSpan();
}

bool SvTime::RemainReal(int64_t end, TimeSpan& remain) {
  remain = DateTime::FromUnixSeconds(end) - NowRealUniversal();
  return remain > TimeSpan();
}

bool SvTime::IsSameDate(DateTime time1, DateTime time2) {
  // With a change at 4:00, 3:59 and 4:00 of one date are different game days.
  return DayStart(time1) == DayStart(time2);
}

bool SvTime::IsSameDateToday(DateTime time) {
  return IsSameDate(Now(), time);
}

DateTime SvTime::GetDateStartTime(DateTime time) {
  return DayStart(time).ToLocal();
}

DateTime SvTime::GetDateEndTime(DateTime time) {
  // The day is added before the change to local time, so it stays 24 hours long even when the
  // device's clock jumps in it.
  return (DayStart(time) + std::chrono::days(1)).ToLocal();
}

DateTime SvTime::ToLocalTime(DateTime date_time) {
  return date_time + std::chrono::minutes(GetLocalTimeDiff());
}

int32_t SvTime::GetDateChangeHour() {
  // The server's constants win once they are there; until then the settings tell.
  if (ServerConstants()) return ServerConstants()->date_change_hour;
  return GlobalSettings::Current().DateChangeHour;
}

int32_t SvTime::GetLocalDateChangeTime() {
  const int32_t change = GetDateChangeHour() * 60 + GetLocalTimeDiff();
  // A remainder keeps its sign in C++, hence the added day. A change at 4:00 on a device 9 hours
  // behind gives 240 - 540 = -300, which becomes 1140, or 19:00.
  return (change % MinutesPerDay + MinutesPerDay) % MinutesPerDay;
}

void SvTime::GetLocalDateChangeTime(int32_t& h, int32_t& m) {
  const int32_t change = GetLocalDateChangeTime();
  h = change / 60;
  m = change % 60;
}

void SvTime::GetLocalDateChange1MinAgoTime(int32_t& h, int32_t& m) {
  // The added day keeps midnight from going below zero: 0 becomes 1439, or 23:59.
  const int32_t before = (GetLocalDateChangeTime() + MinutesPerDay - 1) % MinutesPerDay;
  h = before / 60;
  m = before % 60;
}

int32_t SvTime::GetLocalTimeDiff() {
  const TimeSpan offset = DateTime::Now().LocalOffset();
  // The minutes count too, for zones such as +5:30: against +9 that is (5 - 9) * 60 + 30 = -210.
  return (offset.Hours() - GlobalSettings::Current().UtcOffsetHours) * 60 + offset.Minutes();
}

void SvTime::GetLocalTimeDiff(int32_t& h, int32_t& m) {
  const int32_t difference = GetLocalTimeDiff();
  // Behind the game's time zone both parts are negative: -210 gives -3 and -30.
  h = difference / 60;
  m = difference % 60;
}

int32_t SvTime::GetRemainDateChangeTime() {
  // The game's time zone has no summer time.
  const TimeSpan passed = NowLocal().TimeOfDay() - std::chrono::hours(GetDateChangeHour());
  // Positive before today's change, else a day is added: with a change at 4:00, 1:00 leaves 3
  // hours and 22:00 leaves -18 + 24 = 6. At the change itself it is a whole day, not 0.
  const TimeSpan rest = -passed;
  return static_cast<int32_t>((rest > TimeSpan() ? rest : rest + std::chrono::days(1)).TotalSeconds());
}

void SvTime::GetRemainDateChangeTime(int32_t& h, int32_t& m, int32_t& s) {
  const int32_t rest = GetRemainDateChangeTime();
  h = rest / 3600;
  m = rest % 3600 / 60;
  s = rest % 60;
}
