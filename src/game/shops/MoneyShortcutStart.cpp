#include "game/shops/MoneyShortcutStart.h"

#include "ui/navigation/PageEvent.h"

MoneyShortcutStart MoneyShortcutStart::Of(const PageEvent& ev) {
  MoneyShortcutStart start{.target = MoneyShortcutTarget(ev.GetInt(0)), .thing = ev.GetObject(0)};
  for (int32_t i = 1; i < ev.ints.Count(); i++) start.numbers.push_back(ev.GetInt(i));
  return start;
}

void MoneyShortcutStart::Write(PageEvent& ev) const {
  ev.ints.Clear();
  ev.ints.Add(int32_t(target));
  for (const int32_t number : numbers) ev.ints.Add(number);
  ev.objects.Clear();
  if (!thing.IsNull()) ev.objects.Add(thing);
}

bool MoneyShortcutStart::Open(PageEvent& ev, std::string_view name) const {
  Write(ev);
  ev.name = name;
  return false;
}
