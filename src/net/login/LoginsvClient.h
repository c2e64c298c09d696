#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/Signal.h"
#include "net/http/HttpSendQueue.h"
#include "net/login/GavrinClient.h"
#include "records/Login.h"

namespace Pelmo {

// By it the login server tells its own clients from others.
std::string GetHashToken(const std::string& uuid);

// Speaks to the login server before the game begins: gate-in tells where everything is, the login opens the session.
// The rest of the game asks here for the servers' addresses, the patch version and the server's switches. The network
// facade makes it at the first handshake and ends it with itself. Its errors are shown and end in a new start of the
// game; the callback of the failed request is not called then.
class LoginsvClient : public engine::Tracked {
 public:
  // A negative result is a refusal; `regist_ok` tells that the server now knows this device.
  using RecvCallback = engine::Callback<void(int32_t res_code, const std::string& res_str, bool regist_ok)>;

  LoginsvClient(const std::string& php_path, const std::string& host, const std::string& port,
                bool is_gavrin_production, bool https);

  // Where another server is meant than before, the next request gates in anew.
  void ChangeHost(const std::string& php_path, const std::string& host, const std::string& port,
                  bool is_gavrin_production, bool https);
  // From now on the methods are asked for there, with what gate-in has told.
  void ChangeHost(const std::string& url) { loginUrl = url; }
  // Once a frame.
  void Poll() { sendQueue_.Poll(); }
  // The next request gates in again.
  void GateOut() { gateinData.reset(); }
  // The next title menu is asked for again.
  void TitleDataOut() { titleData.reset(); }

  void Gatein(const std::string& uuid, const RecvCallback& recv_callback, const RecvCallback& error_callback = {});
  // These gate in first where that is due; when it is refused, they end with its result.
  void Login(const std::string& uuid, const RecvCallback& recv_callback, const std::string& loginid = "",
             const std::string& loginpw = "");
  // With an account of the server's own; its id also stands for the device.
  void Login(const std::string& loginid, const std::string& loginpw, const RecvCallback& recv_callback) {
    Login(loginid, recv_callback, loginid, loginpw);
  }
  void TitleMenu(const std::string& uuid, const RecvCallback& recv_callback, bool enable_mainte_error);
  void ServiceClosed(const std::string& uuid, const RecvCallback& recv_callback);
  void GavrinBackupTokenRegist(const std::string& uuid, const RecvCallback& recv_callback);
  void IsBackupRegist(const std::string& uuid, const RecvCallback& recv_callback);

  // The store that this client is made for.
  static MarketType GetMarket() { return MarketType::GooglePlay; }

  // Puts the message for errors behind all that listen to them by now.
  void SetOnProtoError();
  void OnProtoError(int64_t code, const std::string& error);

  bool gateined() const { return gateinData && gateinData->res_code >= 0; }
  bool logined() const { return loginData && loginData->res_code >= 0; }
  bool isAccountCreate() const; // the login made a new account; the social server has to follow
  std::string authCodeOneTimeKey() const { return loginData ? loginData->auth_code_one_time_key : ""; }
  std::string sessionKey() const { return loginData ? loginData->sess_key : ""; }
  std::string apiUrl() const { return loginData ? loginData->api_url : ""; }
  std::string webUrl() const { return gateinData ? gateinData->web_url : ""; }
  std::string resourceUrl() const;
  int32_t patchVersion() const;
  std::string nativeTagName() const;
  bool isNativeTagName() const { return !nativeTagName().empty(); }

  bool cdnEnable() const { return gateinData && gateinData->cdn_enable > 0; }
  bool cbtEnable() const { return gateinData && gateinData->cbt_enable > 0; } // closed test
  bool specialbgEnable() const { return gateinData && gateinData->specialbg_enable > 0; }
  bool titleBackgroundEnable() const { return gateinData && gateinData->title_background_enable > 0; }
  int32_t titleBackgroundId() const { return gateinData ? gateinData->titleid : 0; }
  bool gavrinEnable() const { return gateinData && !gateinData->native_token.empty(); }
  RefundState refundState() const { return gateinData ? gateinData->refund_state : RefundState::NotStarted; }
  bool cryptEnable() const { return loginData && loginData->is_crypt > 0; }
  bool mangaTutorialEnable() const { return loginData && loginData->is_manga_tutorial > 0; }
  bool isPlayMangaTutorial() const { return loginData && loginData->is_manga_tutorial != 0; }

  GavrinClient gavrinClient;
  // The last replies; none before the first and while a new one is awaited.
  std::shared_ptr<proto::GateinReceiveData> gateinData;
  std::shared_ptr<proto::LoginReceiveData> loginData;
  std::shared_ptr<proto::GetTitleMenuReceiveData> titleData;
  std::shared_ptr<proto::GetRefundInfoReceiveData> refundData;

  std::string loginUrl;          // a method's address is this, "/" and the method's file
  std::string sharedSecurityKey; // of the account service; keys the social server's cipher
  std::string nativeSessionId;   // the account service's session, as the last reply told it
  std::string backupToken;       // opens the account service's pages
  bool isBackupRegist = false;   // a back-up of this account exists
  bool isGetBackupRegist = false;

 private:
  int ProtoSendCall(const std::string& json, int method, const RecvFunc& receive);
  bool OnNetworkMaxRetry(HttpFailure failure, const RetryFunc& retry);
  void ShowLastMessage(int entry, const std::string& argument);

  void AfterGatein(const std::string& uuid, const RecvCallback& recv_callback, std::function<void()> step);
  void SendLogin(const std::string& uuid, const RecvCallback& recv_callback, const std::string& loginid,
                 const std::string& loginpw);
  void ReceiveLogin(const RecvCallback& recv_callback);
  std::string SocialSessionKey() const;

  HttpSendQueue sendQueue_{nullptr}; // behind the requests to the social server
  std::string hostUrl_;              // as it was set; gate-in may send elsewhere
  engine::Connection sending_;
  engine::Connection errors_;
};

} // namespace Pelmo
