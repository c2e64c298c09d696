/*
 * Switches off the shared background, if its manager exists, while the page is pretreated.
 */
#include "pages/start/Opening.h"

#include "shared/backgrounds/BackGroundManager.h"

engine::Task<> Opening::OnPretreat(PageEvent&) {
  if (BackGroundManager::isValid()) BackGroundManager::instance()->Disable(true);
  return {};
}
