/*
 * Plays the taps at once when the page is already on top of the main context; otherwise keeps
 * them, changes the page and plays them when the popup reports its end.
 */
#include "ui/navigation/WayOn.h"

#include <utility>

#include "ui/navigation/PageManager.h"

void WayOn::To(const std::string& page, std::vector<PageBase::AutoEventData> taps) {
  PageContextBase& context = *PageManager::instance()->mainContext;
  const PageHierarchy::Data* top = context.hierarchy.last();
  if (top && top->name == page) {
    if (!taps.empty()) context.PlayAutoEvents(std::move(taps), {}, true);
    return;
  }
  taps_ = std::move(taps);
  context.Change(page);
}

void WayOn::OnFinalize() {
  if (taps_.empty()) return;
  const PageManager& pages = *PageManager::instance();
  if (pages.globalContext->FindPage("GlobalMenu")) pages.globalContext->PostEvent("MenuBlocker");
  // The exchange empties the member, so a second call plays nothing.
  pages.mainContext->PlayAutoEvents(std::exchange(taps_, {}), {}, true);
}
