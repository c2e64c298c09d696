/*
 * Opens a session at the account service by posting a JSON record and turns the reply into a call
 * of on_res. The post goes straight to the HTTP client and not through a queue, so a busy client
 * means failure at once. When onFailure takes a lost connection in hand, on_res hears nothing.
 */
#include "net/login/GavrinClient.h"

#include "engine/describe/Json.h"
#include "net/NetworkSettings.h"
#include "net/http/HttpClient.h"
#include "net/http/ServerReply.h"
#include "records/Gavrin.h"

namespace {

void Receive(const HttpReply& reply, const GavrinClient::OnRes& on_res) {
  // An empty text counts as an empty reply whatever the status. A time-out brings a text, so it
  // keeps its code 1000408.
  if (reply.text.empty()) return on_res(ServerError::EmptyReply, "", "");
  if (reply.status != 200) return on_res(reply.status, "", "");
  proto::NativeSessionCreateReceiveData session;
  if (!engine::FromJson(reply.text, session)) return on_res(ServerError::BadRecord, "", "");
  on_res(reply.status, session.nativeSessionId, session.sharedSecurityKey);
}

} // namespace

void GavrinClient::NativeSessionCreate(const std::string& uuid, const std::string& native_token, const OnRes& on_res) {
  // Remembered before any answer; LoginsvClient refuses a login with another uuid.
  nativeUUID = uuid;
  const NetworkSettings& settings = NetworkSettings::Current();
  HttpPost post;
  post.url = MethodAddress(isGavrinProduction ? settings.accountServiceAddress : settings.accountServiceTestAddress,
                           "native/session");
  post.body = engine::ToJson(proto::NativeSessionCreateSendData{.UUID = uuid, .nativeToken = native_token});
  post.contentType = "application/json; charset=UTF-8";
  post.receive = [on_res](const HttpReply& reply) {
    HttpClient::instance()->ClearUndecided(); // after a time-out the login goes on, and must not wait behind this post
    Receive(reply, on_res);
  };
  post.onFailure = onFailure;
  // A post that isn't taken never reaches its receiver, so on_res is called here, still within
  // this call.
  if (!HttpClient::isValid() || HttpClient::instance()->SendPost(std::move(post)) < 0) {
    on_res(HttpReply::NotSent, "", "");
  }
}
