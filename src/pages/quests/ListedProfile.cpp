/*
 * Requests a profile and passes the reply on with the event that opens its page.
 */
#include "pages/quests/ListedProfile.h"

#include "game/home/OtherProfile.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "ui/navigation/Page.h"

void OpenListedProfile(Page& page, int32_t userid, const engine::Callback<bool()>& isTooLate) {
  if (userid == 0) return; // nobody; people of this machine have negative ids
  proto::GetUserProfileSendData request;
  request.userid = userid;
  SocialsvProtoGen::Send(request,
                         {&page,
                          [&page, userid, isTooLate](std::shared_ptr<proto::GetUserProfileReceiveData> reply) {
                            // Asked when the reply arrives, not when the request leaves, since the
                            // page may have moved on in between.
                            if (isTooLate()) return;
                            PageEvent& ev = page.CreateTransitionEvent("ToOtherProfile", userid);
                            // The profile must be in the event before the transition is processed.
                            ev.Give(OtherProfile{.reply = reply, .userid = userid});
                            page.ProcessTransitionEvent();
                          }},
                         page.ShowRefusal());
}
