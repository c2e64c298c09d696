/*
 * Sends the request that deletes the account and calls on_success when the reply comes, its
 * content unread; a refusal goes straight to on_refusal.
 */
#include "pages/start/MenuAccountDelete03.h"

#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"

void MenuAccountDelete03::SendDelete(const engine::Callback<void()>& on_success, const Refused& on_refusal) {
  SocialsvProtoGen::Send(proto::DeleteAccountSendData(),
                         {this, [on_success](std::shared_ptr<proto::DeleteAccountReceiveData>) { on_success(); }},
                         on_refusal);
}
