#include "pages/quests/ListedProfile.h"

#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "ui/navigation/Page.h"

void OpenListedProfile(Page& page, int32_t userid) {
  if (userid <= 0) return; // nobody with a profile
  proto::GetUserProfileSendData request;
  request.userid = userid;
  SocialsvProtoGen::Send(
      request,
      {&page,
       [&page, userid](std::shared_ptr<proto::GetUserProfileReceiveData> reply) {
         PageEvent& ev = page.CreateTransitionEvent("ToOtherProfile", userid);
         ev.ints.Add(userid);
         ev.objects.Add(reply);
         page.ProcessTransitionEvent();
       }},
      {&page, [&page](int64_t code, const std::string& text) { page.CommonWarningCallback(code, text); }});
}
