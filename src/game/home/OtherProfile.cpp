/*
 * Hands the profile to a new event, then calls LeadBackToFront on the main context before changing
 * to the page.
 */
#include "game/home/OtherProfile.h"

#include "records/methods/Account.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PagesBelow.h"

void Open(const OtherProfile& with) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(with);
  PageContextBase& context = *PageManager::instance()->mainContext;
  LeadBackToFront(context);
  context.Change("ProfileOther", ev.obj());
}
