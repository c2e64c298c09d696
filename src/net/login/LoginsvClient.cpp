/*
 * Leads the talk with the login server, in which a gate-in comes before every other method.
 * Requests leave through LoginsvProtoGen, whose send hook is connected to ProtoSendCall; this
 * queues them for the HTTP client. Good replies go to the function given with the request, errors
 * to OnProtoError, which shows a message and then resets the game. The replies are kept, and the
 * getters at the end choose among them. The native session id is shared: replies renew it, and
 * later requests send it back.
 */
#include "net/login/LoginsvClient.h"

#include <openssl/evp.h>

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "net/NetworkScreens.h"
#include "net/NetworkSettings.h"
#include "net/NetworkTmpl.h"
#include "net/http/HttpClient.h"
#include "net/login/AuthCode.h"
#include "net/login/LoginsvProtoGen.h"
#include "net/social/SocialsvClient.h"
#include "records/SvErr.h"

namespace Pelmo {
namespace {

// Entries of the string group "system".
constexpr int ErrorText = 4;
constexpr int BadGatewayText = 15;
constexpr int DisconnectText = 16;
constexpr int OtherTakeOverText = 17;

const std::string& ClientVersion() {
  return engine::Application::Current().Version();
}

// An error may come as the name or the number of a result.
SvErr ResultOf(const std::string& error) {
  if (const auto named = engine::EnumValue<SvErr>(error)) return *named;
  // A text that is neither a name nor a number counts as result 0.
  return SvErr(engine::ParseInt(error).value_or(0));
}

std::string WithoutOuterLineFeeds(const std::string& text) {
  const size_t first = text.find_first_not_of('\n');
  // Line feeds inside the text stay. With two of them before "a", one between "a" and "b" and one
  // at the end, first is 2, the last other character stands at 4, and 4 + 1 - 2 = 3 characters
  // remain. A text of line feeds alone has no first, and substr would throw.
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of('\n') + 1 - first);
}

} // namespace

// SHA-1 gives 20 bytes, which Base64 turns into 28 characters; the 29th place is for the zero that
// EVP_EncodeBlock adds and does not count in its result.
std::string GetHashToken(const std::string& uuid) {
  const std::string text = uuid + NetworkSettings::Current().hashTokenSalt;
  unsigned char digest[20];
  unsigned char token[29];
  EVP_Digest(text.data(), text.size(), digest, nullptr, EVP_sha1(), nullptr);
  const int length = EVP_EncodeBlock(token, digest, sizeof digest);
  return std::string(token, token + length);
}

LoginsvClient::LoginsvClient(const std::string& php_path, const std::string& host, const std::string& port,
                             bool is_gavrin_production, bool https) {
  ChangeHost(php_path, host, port, is_gavrin_production, https);
  sending_ = LoginsvProtoGen::onSendCall.Connect({this, &LoginsvClient::ProtoSendCall});
  SetOnProtoError();
  // A broken connection to the account service thus ends in the same message and reset as one to
  // the login server.
  gavrinClient.onFailure = {this, &LoginsvClient::OnNetworkMaxRetry};
}

void LoginsvClient::SetOnProtoError() {
  errors_ = LoginsvProtoGen::onErrorRecvCall.Connect(
      {this, [this](int64_t code, const std::string& error, bool) { OnProtoError(code, error); }});
}

void LoginsvClient::ChangeHost(const std::string& php_path, const std::string& host, const std::string& port,
                               bool is_gavrin_production, bool https) {
  const std::string url = (https ? "https://" : "http://") + host + (port.empty() ? "" : ":") + port + "/" + php_path;
  // Compared with the address as configured, not with loginUrl, which a gate-in may have replaced.
  // The same host therefore keeps its gate-in.
  if (url == hostUrl_ && is_gavrin_production == gavrinClient.isGavrinProduction) return;
  hostUrl_ = loginUrl = url;
  gavrinClient.isGavrinProduction = is_gavrin_production;
  // What the former host answered must not serve for the new one.
  GateOut();
}

int LoginsvClient::ProtoSendCall(const std::string& json, int method, const RecvFunc& receive) {
  HttpPost post;
  // The method is an index into the table of names; at() throws for one outside it.
  post.url = MethodAddress(loginUrl, engine::ToLower(proto::loginMethods.at(size_t(method)))) + ".php";
  post.body = json;
  post.receive = receive;
  post.onFailure = {this, &LoginsvClient::OnNetworkMaxRetry};
  // A negative answer refuses the request, and SendThrough then tells the receiver that it was not
  // sent.
  if (!HttpClient::isValid()) return -1;
  sendQueue_.Enqueue(std::move(post));
  // Lets the post go out in this frame if the client is free, instead of waiting for the next
  // poll.
  sendQueue_.Poll();
  return 0;
}

// A time-out comes back as an ordinary error.
bool LoginsvClient::OnNetworkMaxRetry(HttpFailure failure, const RetryFunc&) {
  if (failure == HttpFailure::Timeout) return false;
  ShowLastMessage(failure == HttpFailure::Code502 ? BadGatewayText : DisconnectText, "");
  // True leaves the post in the client and its receiver untold, so no second error follows. The
  // retry function is not used: the message leads to a reset.
  return true;
}

void LoginsvClient::OnProtoError(int64_t, const std::string& error) {
  if (ResultOf(error) == SvErr::Php500GavrinOtherTakeOver) {
    ShowLastMessage(OtherTakeOverText, "");
  } else {
    ShowLastMessage(ErrorText, WithoutOuterLineFeeds(error));
  }
}

void LoginsvClient::ShowLastMessage(int entry, const std::string& argument) {
  NetworkScreens& screens = NetworkScreens::Current();
  // The function handed over captures nothing of this object, so it may run after the client is
  // gone.
  screens.OpenSystemScrollMessage(screens.SystemText(entry, argument),
                                  [] { NetworkScreens::Current().OpenSystemReset(); });
}

void LoginsvClient::Gatein(const std::string& uuid, const RecvCallback& recv_callback,
                           const RecvCallback& error_callback) {
  // Forgets the former gate-in, so that gateined() below judges the new reply alone.
  GateOut();
  // Captures copies, since the uuid and the callbacks are references that may have ended when the
  // reply comes.
  auto receive = [=, this](std::shared_ptr<proto::GateinReceiveData> data) {
    gateinData = data;
    // The server may send the client elsewhere; ProtoSendCall reads the address anew for each
    // request.
    if (!data->login_url.empty()) loginUrl = data->login_url;
    // A refused gate-in goes to the error callback, or to the ordinary one where none was given.
    if (!gateined()) return (error_callback ? error_callback : recv_callback)(data->res_code, data->res_str, false);
    if (!gavrinEnable()) return recv_callback(data->res_code, data->res_str, false);

    auto onSession = [=, this](int64_t res_code, const std::string& session_id, const std::string& key) {
      // After a failure both texts are empty, and ReceiveLogin later notices the missing key. The
      // caller gets the account service's code here, 200 when it went well, and not that of the
      // gate-in.
      nativeSessionId = session_id;
      sharedSecurityKey = key;
      recv_callback(int32_t(res_code), "", false);
    };
    gavrinClient.NativeSessionCreate(uuid, data->native_token, {this, onSession});
  };
  LoginsvProtoGen::Send(proto::GateinSendData{GetMarket(), ClientVersion()}, {this, receive});
}

void LoginsvClient::AfterGatein(const std::string& uuid, const RecvCallback& recv_callback,
                                std::function<void()> step) {
  // With a gate-in at hand the step runs at once, within this call.
  if (gateined()) return step();
  // Whatever the account service answered, a good gate-in is enough to go on.
  auto goOn = [=, this](int32_t, const std::string&, bool) {
    // The session's answer comes some time after the gate-in, which may have been dropped
    // meanwhile; the step is then left out.
    if (gateined()) step();
  };
  // The caller's callback serves as the error callback: it hears of a refused gate-in, and the
  // step does not run.
  Gatein(uuid, {this, goOn}, recv_callback);
}

void LoginsvClient::Login(const std::string& uuid, const RecvCallback& recv_callback, const std::string& loginid,
                          const std::string& loginpw) {
  AfterGatein(uuid, recv_callback, [=, this] { SendLogin(uuid, recv_callback, loginid, loginpw); });
}

void LoginsvClient::SendLogin(const std::string& uuid, const RecvCallback& recv_callback, const std::string& loginid,
                              const std::string& loginpw) {
  // Until the new reply comes, the getters must not answer from the former login.
  loginData.reset();
  // The native session belongs to one uuid, and a gate-in that still stands opens no other. A
  // login with a different uuid therefore ends here, through the error message and not through
  // recv_callback.
  if (gavrinEnable() && gavrinClient.nativeUUID != uuid) return OnProtoError(-1, "BAD-0010");

  const engine::Device& device = engine::Device::Current();
  NetworkSettings& settings = NetworkSettings::Current();
  proto::LoginSendData data;
  data.id = loginid;
  data.pw = loginpw;
  // Empty until a login has brought a code, which ReceiveLogin then stores.
  data.auth_code = AuthCode::Get();
  data.os = OsType::Android;
  data.carrier = CarrierType::None;
  data.market = GetMarket();
  data.lang = LangType::Jp;
  data.uuid = uuid;
  data.device = device.model;
  data.token = settings.PushToken();
  data.cl_ver = ClientVersion();
  data.os_ver = device.operatingSystem;
  data.hash_token = GetHashToken(uuid);
  data.is_first = !settings.IsUuidRegistered();
  data.native_session_id = nativeSessionId;
  data.terminal_id = settings.TerminalId();
  data.is_tracking_enabled = settings.IsTrackingEnabled();
  data.advertising_id = settings.AdvertisingId();
  LoginsvProtoGen::Send(data, {this, [=, this](std::shared_ptr<proto::LoginReceiveData> reply) {
                                 loginData = reply;
                                 ReceiveLogin(recv_callback);
                               }});
}

void LoginsvClient::ReceiveLogin(const RecvCallback& recv_callback) {
  // Holds the reply while it is used, as loginData may be reset below or by the callback.
  const std::shared_ptr<proto::LoginReceiveData> data = loginData;
  nativeSessionId = data->native_session_id;
  isBackupRegist = data->is_backup_regist > 0;
  // Repeated logins do no harm here, because Set keeps the first code.
  if (logined()) AuthCode::Set(data->auth_code);
  // The account service owes the cipher's key. Without it the game would speak in the open.
  if (logined() && cryptEnable() && gavrinEnable() && sharedSecurityKey.empty()) {
    // The reply is dropped before the message appears, so that nothing takes this login for a
    // finished one.
    loginData.reset();
    return OnProtoError(-1, "The account service has given no key.");
  }
  recv_callback(data->res_code, data->res_str, data->regist_ok > 0);
}

void LoginsvClient::TitleMenu(const std::string& uuid, const RecvCallback& recv_callback, bool enable_mainte_error) {
  AfterGatein(uuid, recv_callback, [=, this] {
    // Once fetched, the title data is not asked for again: the callback gets code 0 at once,
    // within this call.
    if (titleData) return recv_callback(0, "", false);
    auto receive = [=, this](std::shared_ptr<proto::GetTitleMenuReceiveData> data) {
      titleData = data;
      nativeSessionId = data->native_session_id;
      recv_callback(data->res_code, data->res_str, false);
    };
    LoginsvProtoGen::Send(proto::GetTitleMenuSendData{GetMarket(), nativeSessionId, enable_mainte_error},
                          {this, receive});
  });
}

void LoginsvClient::ServiceClosed(const std::string& uuid, const RecvCallback& recv_callback) {
  // Unlike the title data, this is asked for anew each time, and a failed request leaves nothing
  // old behind.
  refundData.reset();
  AfterGatein(uuid, recv_callback, [=, this] {
    auto receive = [=, this](std::shared_ptr<proto::GetRefundInfoReceiveData> data) {
      refundData = data;
      recv_callback(data->res_code, data->res_str, false);
    };
    LoginsvProtoGen::Send(proto::GetRefundInfoSendData{GetMarket(), ClientVersion(), nativeSessionId}, {this, receive});
  });
}

void LoginsvClient::GavrinBackupTokenRegist(const std::string& uuid, const RecvCallback& recv_callback) {
  AfterGatein(uuid, recv_callback, [=, this] {
    // This -1 is made here, without a request: there is no back-up where the account service isn't
    // used.
    if (!gavrinEnable()) return recv_callback(-1, "", false);
    auto receive = [=, this](std::shared_ptr<proto::GetBackupTokenReceiveData> data) {
      nativeSessionId = data->native_session_id;
      backupToken = data->backup_token;
      // After a new token, the last answer of IsBackupRegist no longer counts as fetched.
      isGetBackupRegist = false;
      recv_callback(data->res_code, data->res_str, false);
    };
    LoginsvProtoGen::Send(
        proto::GetBackupTokenSendData{GetMarket(), ClientVersion(), nativeSessionId, SocialSessionKey()},
        {this, receive});
  });
}

void LoginsvClient::IsBackupRegist(const std::string& uuid, const RecvCallback& recv_callback) {
  AfterGatein(uuid, recv_callback, [=, this] {
    if (!gavrinEnable()) return recv_callback(-1, "", false);
    auto receive = [=, this](std::shared_ptr<proto::IsBackupRegistReceiveData> data) {
      nativeSessionId = data->native_session_id;
      isGetBackupRegist = true;
      isBackupRegist = data->is_backup_regist > 0;
      recv_callback(data->res_code, data->res_str, false);
    };
    LoginsvProtoGen::Send(proto::IsBackupRegistSendData{nativeSessionId, SocialSessionKey()}, {this, receive});
  });
}

std::string LoginsvClient::SocialSessionKey() const {
  const SocialsvClient* social = NetworkTmpl::isoc();
  // The key of the login stands in while there is no social client or it has no session yet.
  return social && !social->sessKey().empty() ? social->sessKey() : sessionKey();
}

bool LoginsvClient::isAccountCreate() const {
  return loginData && SvErr(loginData->res_code) == SvErr::LoginNewAccount;
}

std::string LoginsvClient::resourceUrl() const {
  // A field missing from the login reply falls back to the gate-in, while one that is there but
  // empty is returned as it is.
  if (loginData && loginData->resource_url) return *loginData->resource_url;
  return gateinData ? gateinData->resource_url : "";
}

int32_t LoginsvClient::patchVersion() const {
  // This number can't be missing, so the login reply wins even with 0.
  if (loginData) return loginData->patch_version;
  return gateinData ? gateinData->patch_version : 0;
}

std::string LoginsvClient::nativeTagName() const {
  if (loginData && loginData->native_tag_name) return *loginData->native_tag_name;
  // Before a login the title menu's name serves, and the refund reply's where neither has one, as
  // after ServiceClosed.
  if (titleData && titleData->native_tag_name) return *titleData->native_tag_name;
  return refundData ? refundData->native_tag_name : "";
}

} // namespace Pelmo
