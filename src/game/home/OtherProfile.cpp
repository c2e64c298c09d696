#include "game/home/OtherProfile.h"

#include "records/methods/Account.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PagesBelow.h"

void OtherProfile::Write(PageEvent& ev) const {
  ev.ints.Add(userid);
  ev.ints.Add(isJoinRequest);
  ev.objects.Add(reply);
}

OtherProfile OtherProfile::Of(const PageEvent& ev) {
  return {.reply = ev.GetObject(0).GetShared<proto::GetUserProfileReceiveData>(),
          .userid = ev.GetInt(0),
          .isJoinRequest = ev.ints.Count() > 1 && ev.GetInt(1) == 1};
}

void Open(const OtherProfile& with) {
  const PageEvent::Var ev = PageEvent::Make();
  with.Write(*ev.obj());
  PageContextBase& context = *PageManager::instance()->mainContext;
  LeadBackToFront(context);
  context.Change("ProfileOther", ev.obj());
}
