#include "pages/start/Opening.h"

#include "shared/backgrounds/BackGroundManager.h"

engine::Task<> Opening::OnPretreat(PageEvent& ev) {
  if (BackGroundManager::isValid()) BackGroundManager::instance()->Disable(true);
  return Page::OnPretreat(ev);
}
