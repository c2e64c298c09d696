/*
 * Owns the clients of the login, social and action servers and leads through their handshakes. The
 * login comes first: the social handshake takes its session key, address and one-time key from the
 * login client, and refusals are reported through it. Clients are made on first use and then
 * reused, polled once per frame and freed at teardown.
 */
#include "net/NetworkTmpl.h"

#include "net/action/ActionsvClient.h"
#include "net/login/AuthCode.h"
#include "net/login/LoginsvClient.h"
#include "net/login/LoginsvProtoGen.h"
#include "net/social/SocialsvClient.h"
#include "records/methods/Account.h"

namespace {

// The player hears why there is no session, the caller only that there is none.
Refused TellRefusal(Pelmo::LoginsvClient* login, const NetworkTmpl::ConnectCallback& cb) {
  // The message goes out before the null, so the reason is reported by the time the caller reacts.
  // The lambda keeps a plain pointer, which holds because login_ is made once and freed only with
  // this component.
  return {login, [login, cb](int64_t code, const std::string& text) {
            login->OnProtoError(code, text);
            cb(nullptr);
          }};
}

} // namespace

// Defined here because the unique_ptr members need the complete client types, which the header
// only declares.
NetworkTmpl::NetworkTmpl() = default;
NetworkTmpl::~NetworkTmpl() = default;

void NetworkTmpl::HandshakeLoginsv(const std::string& phpPath, const std::string& phpHost, const std::string& phpPort,
                                   const std::string& uuid, bool is_gavrin_production, const LoginCallback& cb,
                                   bool https) {
  // A later handshake changes the host inside the same object, so pointers obtained from ilogin()
  // stay valid.
  if (login_) {
    login_->ChangeHost(phpPath, phpHost, phpPort, is_gavrin_production, https);
  } else {
    login_ = std::make_unique<Pelmo::LoginsvClient>(phpPath, phpHost, phpPort, is_gavrin_production, https);
  }
  // Already logged in: the callback runs before this call returns, with code 0 and no new request.
  if (login_->gateined()) return cb(0, "", false);
  login_->Gatein(uuid, cb);
}

void NetworkTmpl::HandshakeSocialsv(std::shared_ptr<HttpAESCrypt> crypt, const ConnectCallback& cb) {
  // Needs a login client, so HandshakeLoginsv must have run before. A new account has no session
  // key to pass yet; it identifies itself by the one-time key instead.
  const bool isNew = login_->isAccountCreate();
  const std::string sessionKey = isNew ? "" : login_->sessionKey();
  if (soc_) {
    soc_->ChangeHost(sessionKey, login_->apiUrl());
  } else {
    soc_ = std::make_unique<SocialsvClient>(sessionKey, login_->apiUrl());
  }
  // Set before either request below is sent, since both go to this server.
  soc_->crypt = std::move(crypt);
  if (!isNew) return ConnectSocialsv(cb);

  // The content of the answer is not used; its arrival is the signal to connect. If creation is
  // refused, no connect is sent and cb gets null.
  auto connect = [this, cb](std::shared_ptr<proto::CreateAccountReceiveData>) { ConnectSocialsv(cb); };
  SocialsvProtoGen::Send(proto::CreateAccountSendData{login_->authCodeOneTimeKey()}, {this, connect},
                         TellRefusal(login_.get(), cb));
}

void NetworkTmpl::ConnectSocialsv(const ConnectCallback& cb) {
  SocialsvProtoGen::Send(proto::ConnectSendData(), cb, TellRefusal(login_.get(), cb));
}

void NetworkTmpl::HandshakeActionsv(const std::string& host, int port, std::shared_ptr<MsgPackAESCrypt> crypt,
                                    const engine::Callback<void(bool is_success)>& cb) {
  // In milliseconds, so 30 seconds.
  constexpr int sendTimeout = 30'000;
  PrepareActionsv(std::move(crypt), false);
  // Returns while the attempt is still running; cb hears the result from the task.
  StartTask(act_->TryConnectEx(host, port, cb, sendTimeout));
}

void NetworkTmpl::HandshakeActionsvOffline() {
  PrepareActionsv(nullptr, true);
}

// The client is kept between battles, so all three values are set each time. Otherwise an online
// battle after an offline one would inherit offlineMode, or a pause of polling left from before.
void NetworkTmpl::PrepareActionsv(std::shared_ptr<MsgPackAESCrypt> crypt, bool isOffline) {
  if (!act_) act_ = std::make_unique<Pelmo::ActionsvClient>();
  act_->SetCrypt(std::move(crypt));
  act_->offlineMode = isOffline;
  act_->pausePolling = false;
}

bool NetworkTmpl::isConnectedAct() {
  return iact() && iact()->connected();
}

void NetworkTmpl::RegisterAccount(const engine::Callback<void()>& recv_callback, const std::string& registerid,
                                  const std::string& registerpw) {
  // There are three outcomes. A negative code is reported with its number as text, -3 as "-3", and
  // recv_callback never runs. An empty one-time key means that the login server's part was all, so
  // the callback runs at once. Otherwise the key goes on to the social server, and the callback
  // waits for that answer.
  auto receive = [this, recv_callback](std::shared_ptr<proto::RegisterReceiveData> data) {
    if (data->res_code < 0) return login_->OnProtoError(data->res_code, std::to_string(data->res_code));
    if (data->register_one_time_key.empty()) return recv_callback();
    RegisterSocialAccount(recv_callback, data->register_one_time_key);
  };
  LoginsvProtoGen::Send(proto::RegisterSendData{login_->sessionKey(), AuthCode::Get(), registerid, registerpw},
                        {this, receive});
}

void NetworkTmpl::RegisterSocialAccount(const engine::Callback<void()>& recv_callback,
                                        const std::string& register_one_time_key) {
  auto receive = [recv_callback](std::shared_ptr<proto::RegisterAccountReceiveData>) { recv_callback(); };
  auto refused = [this](int64_t code, const std::string& text) { login_->OnProtoError(code, text); };
  SocialsvProtoGen::Send(proto::RegisterAccountSendData{register_one_time_key}, {this, receive}, {this, refused});
}

void NetworkTmpl::OnFrame() {
  if (login_) login_->Poll();
  if (soc_) soc_->Poll();
  if (act_) act_->Poll();
}

// Once the clients are reset, the static getters yield null even while the instance is still
// valid.
void NetworkTmpl::OnTeardown() {
  login_.reset();
  soc_.reset();
  act_.reset();
  ComponentSingleton::OnTeardown();
}
