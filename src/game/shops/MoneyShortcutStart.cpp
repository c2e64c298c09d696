/*
 * Gives itself to the event and renames that, so that the route of this name takes over.
 */
#include "game/shops/MoneyShortcutStart.h"

#include "ui/navigation/PageEvent.h"

bool MoneyShortcutStart::Open(PageEvent& ev, std::string_view name) const {
  ev.Give(*this);
  ev.name = name;
  return false;
}
