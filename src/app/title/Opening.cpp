/*
 * Calls Disable on the background manager, if there is one, before the base page's OnPretreat.
 */
#include "app/title/Opening.h"

#include "home/BackGroundManager.h"

engine::Task<> Opening::OnPretreat(PageEvent& ev) {
  if (BackGroundManager::isValid()) BackGroundManager::instance()->Disable(true);
  return Page::OnPretreat(ev);
}
