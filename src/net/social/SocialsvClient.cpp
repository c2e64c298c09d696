/*
 * Queues the requests that SocialsvProtoGen hands to its hooks and sends them with the session's
 * state. An address is fixed when a request is queued, but the session key, the cipher and the
 * counters are added in OnPreSend, just before it goes out. The reply's signals then renew the key
 * and the counters for the next request. A broken line leads to a question to the player, or for a
 * quiet request to a later attempt, which Poll starts.
 */
#include "net/social/SocialsvClient.h"

#include "engine/device/Clock.h"
#include "net/NetworkScreens.h"
#include "net/http/HttpClient.h"
#include "net/social/HttpCookieUtil.h"
#include "records/Envelope.h"
#include "records/methods/SocialMethods.h"

namespace {

// The signals point into a header that ends once the reply is read, so what is kept has to be
// copied. Null stays null, which also clears what an earlier reply left.
template <class T>
std::shared_ptr<T> CopyOf(const T* data) {
  return data ? std::make_shared<T>(*data) : nullptr;
}

// Entries of the string group "system".
constexpr int ErrorText = 1;
constexpr int TimeoutText = 2;
constexpr int DisconnectText = 3;
constexpr int BadGatewayText = 14;

constexpr double quietPause = 5; // seconds until a quiet request that met a broken line goes out again

} // namespace

SocialsvClient::SocialsvClient(const std::string& sessionKey, const std::string& url)
    : sendQueue_({this, &SocialsvClient::OnPreSend}) {
  ChangeHost(sessionKey, url);
  using Proto = SocialsvProtoGen;
  connections_[0] = Proto::onSendCall.Connect({this, &SocialsvClient::ProtoSendCall});
  connections_[1] = Proto::onSendQuietlyCall.Connect({this, &SocialsvClient::SendQuietlyCall});
  connections_[2] = Proto::onPreWarningRecvCall.Connect({this, &SocialsvClient::PreWarningReceive});
  connections_[3] = Proto::onErrorRecvCall.Connect({this, &SocialsvClient::ErrorReceive});
  connections_[4] = Proto::onCommonResultRecvCall.Connect(
      {this, [this](const proto::CommonResultReceiveData* data) { commonData_ = CopyOf(data); }});
  connections_[5] = Proto::onBodyHeaderSvRecvCall.Connect(
      {this, [this](const proto::BodyHeaderSvReceiveData* data) { bodyHeaderSvData_ = CopyOf(data); }});
}

void SocialsvClient::ChangeHost(const std::string& sessionKey, const std::string& url) {
  commonData_.reset();
  sessKey_ = sessionKey;
  apiUrl_ = url;
  sendQueue_.Clear(); // last: the pages that this frees may send at once
}

bool SocialsvClient::isBusy() const {
  return sendQueue_.isAwaited() || !HttpClient::isIdle();
}

void SocialsvClient::Poll() {
  // A quiet request that failed at 100.0 goes out again at 105.0, or at the next Poll once
  // somebody waits for a request, which would otherwise sit out the pause too.
  const bool isTime = sendQueue_.isAwaited() || engine::Clock::Current().RealTime() - later_.at >= quietPause;
  // Emptied before the call, so that a failure told during it can store a new retry without losing
  // it.
  if (later_.retry && isTime) std::exchange(later_.retry, {})();
  sendQueue_.Poll();
}

int SocialsvClient::ProtoSendCall(const std::string& json, int method, const RecvFunc& receive) {
  sendQueue_.Enqueue(MakePost(json, method, receive));
  return 0;
}

int SocialsvClient::SendQuietlyCall(const std::string& json, int method, const RecvFunc& receive) {
  HttpPost post = MakePost(json, method, receive);
  post.isQuiet = true;
  post.onFailure = {this, &SocialsvClient::OnQuietRetry};
  sendQueue_.Enqueue(std::move(post));
  return 0;
}

HttpPost SocialsvClient::MakePost(const std::string& json, int method, const RecvFunc& receive) {
  HttpPost post;
  post.url = MethodAddress(apiUrl_, proto::SocialMethodAt(method).name);
  post.body = json;
  post.receive = receive;
  post.onRetry = {this, &SocialsvClient::OnRetry};
  post.onFailure = {this, &SocialsvClient::OnNetworkRetry};
  return post;
}

// Only now the reply before this request is known, and with it the session key and the counters.
void SocialsvClient::OnPreSend(HttpPost& post) {
  commonData_.reset();
  post.crypt = crypt;
  if (!sessKey_.empty()) post.cookie = "sk=" + sessKey_;
  // The header is the first line and the method's record the second; OnRetry counts on this when
  // it swaps the header alone.
  post.body = BodyHeader(false) + '\n' + post.body;
}

// The server answers a marked request that it has carried out already with the reply it gave then.
void SocialsvClient::OnRetry(std::string& body) {
  body.replace(0, body.find('\n'), BodyHeader(true));
}

std::string SocialsvClient::BodyHeader(bool isRetry) const {
  proto::BodyHeaderSendData header;
  // The counters go back as the latest whole header told them; where it had none, `sv` stays
  // empty.
  if (bodyHeaderSvData_) header.sv = {{bodyHeaderSvData_->cv, bodyHeaderSvData_->rc, isRetry}};
  return engine::ToJson(header);
}

void SocialsvClient::PreWarningReceive(const HttpReply& reply, int) {
  // Runs for refused requests as well, since the signal comes before the check for a warning. A
  // reply without the cookie keeps the old key.
  if (std::string key = HttpCookieUtil::GetValue(reply.setCookie, "sk"); !key.empty()) sessKey_ = std::move(key);
}

void SocialsvClient::MakeRoomForMessage() {
  NetworkScreens& screens = NetworkScreens::Current();
  if (screens.IsOpenWebView()) screens.CloseWebView();
  screens.PauseBattle(true);
}

void SocialsvClient::ErrorReceive(int64_t, const std::string& text, bool is_simple) {
  // Nothing here ends the pause: closing the message starts the game anew.
  MakeRoomForMessage();
  NetworkScreens& screens = NetworkScreens::Current();
  const NetworkScreens::Closed onClosed = [] { NetworkScreens::Current().ForceReset(); };
  if (is_simple) {
    screens.OpenSystemSimpleMessage(text, onClosed);
  } else {
    screens.OpenSystemTopScrollMessage(screens.SystemText(ErrorText, text), onClosed);
  }
}

bool SocialsvClient::OnNetworkRetry(HttpFailure failure, const RetryFunc& retry) {
  MakeRoomForMessage();
  const int entry = failure == HttpFailure::Timeout      ? TimeoutText
                    : failure == HttpFailure::Disconnect ? DisconnectText
                                                         : BadGatewayText;
  NetworkScreens& screens = NetworkScreens::Current();
  // The pause ends before the retry: a failure told during that call would pause again, and the
  // reverse order would undo it. A No starts the game anew instead.
  screens.OpenSystemTopYesNo(screens.SystemText(entry, ""), {this, [retry](bool isYes) {
                                                               NetworkScreens& screens = NetworkScreens::Current();
                                                               if (!isYes) return screens.ForceReset();
                                                               screens.PauseBattle(false);
                                                               retry();
                                                             }});
  return true;
}

// It isn't given up: its reply may be on the way, with changes of the player's data. The player is asked once a request
// of their own has to wait for it.
bool SocialsvClient::OnQuietRetry(HttpFailure failure, const RetryFunc& retry) {
  if (sendQueue_.isAwaited()) return OnNetworkRetry(failure, retry);
  // Kept for Poll, which counts the pause from this moment.
  later_ = {retry, engine::Clock::Current().RealTime()};
  return true;
}
