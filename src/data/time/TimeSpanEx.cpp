#include "data/time/TimeSpanEx.h"

#include <algorithm>

#include "data/tables/TextTables.h"

namespace {

template <class... Numbers>
std::string Text(std::string_view group, int32_t entry, Numbers... numbers) {
  return StringContainerEx::Format(StringContainer::instance(), group, entry, numbers...);
}

} // namespace

std::string TimeSpanEx::AgoText(engine::TimeSpan ago) {
  if (ago.TotalDays() >= 1) return Text("ago_time", 3, ago.Days());
  if (ago.TotalHours() >= 1) return Text("ago_time", 2, ago.Hours());
  return Text("ago_time", 1, static_cast<int32_t>(ago.TotalMinutes()));
}

std::string TimeSpanEx::RemainText(engine::TimeSpan remain) {
  if (remain.Days() >= 1) return Text("remain", 1, remain.Days());
  if (remain.Hours() >= 1) return Text("remain", 2, remain.Hours());
  return Text("remain", 3, std::max(remain.Minutes(), 0));
}

std::string TimeSpanEx::GetLimitTermString(engine::TimeSpan remain) {
  const auto hours = static_cast<int32_t>(remain.TotalHours());
  return Text("remain", 11, hours, remain.Minutes(), remain.Seconds());
}
