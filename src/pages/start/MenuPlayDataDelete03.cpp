/*
 * Sends the request that deletes the play data; the reply itself counts as success, its content
 * unread, while a refusal goes straight to on_refusal.
 */
#include "pages/start/MenuPlayDataDelete03.h"

#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"

void MenuPlayDataDelete03::SendDelete(const engine::Callback<void()>& on_success, const Refused& on_refusal) {
  SocialsvProtoGen::Send(proto::DeletePlayDataSendData(),
                         {this, [on_success](std::shared_ptr<proto::DeletePlayDataReceiveData>) { on_success(); }},
                         on_refusal);
}
