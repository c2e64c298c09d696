/*
 * Tests whether the page that a transition leads to has a registered component class, and tells
 * the player where it hasn't.
 */
#include "ui/navigation/PageWays.h"

#include "ui/navigation/PageData.h"
#include "ui/navigation/PageManager.h"

bool IsThere(const PageBase& page, const std::string& event) {
  const PageData::TransitionData* way = page.hierarchyData->pageData->FindTransition(event);
  const PageData* next = way ? PageManager::instance()->sceneContainer->FindPage(way->nextPage) : nullptr;
  return next && engine::ComponentClass::Find(next->className.empty() ? next->name : next->className);
}

bool IsComingSoon(const PageBase& page, const std::string& event) {
  // An event without any transition gives false too, and no dialog opens.
  if (!page.hierarchyData->pageData->FindTransition(event) || IsThere(page, event)) return false;
  PageManager::instance()->OpenComingSoon();
  return true;
}
