#pragma once

#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"

class HttpAESCrypt;
class MsgPackAESCrypt;
class SocialsvClient;
namespace Pelmo {
class ActionsvClient;
class LoginsvClient;
} // namespace Pelmo
namespace proto {
struct ConnectReceiveData;
}

// The game's way to its three servers. Start-up adds it to the resident object, behind the HTTP client. Each server's
// client is made by the first handshake and lives as long as this; a later handshake points it elsewhere.
class NetworkTmpl : public ComponentSingleton<NetworkTmpl> {
 public:
  using LoginCallback = engine::Callback<void(int32_t res_code, const std::string& res_str, bool regist_ok)>;
  // Null after a warning.
  using ConnectCallback = engine::Callback<void(std::shared_ptr<proto::ConnectReceiveData> data)>;

  NetworkTmpl();
  ~NetworkTmpl() override;

  // Null until the first handshake with that server.
  static Pelmo::LoginsvClient* ilogin() { return isValid() ? instance()->login_.get() : nullptr; }
  static SocialsvClient* isoc() { return isValid() ? instance()->soc_.get() : nullptr; }
  static Pelmo::ActionsvClient* iact() { return isValid() ? instance()->act_.get() : nullptr; }
  static bool isValidLogin() { return ilogin(); }
  static bool isValidSoc() { return isoc(); }
  static bool isValidAct() { return iact(); }
  static bool isConnectedAct();

  void HandshakeLoginsv(const std::string& phpPath, const std::string& phpHost, const std::string& phpPort,
                        const std::string& uuid, bool is_gavrin_production, const LoginCallback& cb, bool https);
  // Opens the session that the login has given; a new account is made first. Without a cipher the bodies are plain.
  void HandshakeSocialsv(std::shared_ptr<HttpAESCrypt> crypt, const ConnectCallback& cb);
  void ConnectSocialsv(const ConnectCallback& cb);
  void HandshakeActionsv(const std::string& host, int port, std::shared_ptr<MsgPackAESCrypt> crypt,
                         const engine::Callback<void(bool is_success)>& cb);
  // For a battle without a server.
  void HandshakeActionsvOffline();

  // Gives the account a name and a password of the player's own. A refusal is shown; the callback hears of success
  // only.
  void RegisterAccount(const engine::Callback<void()>& recv_callback, const std::string& registerid,
                       const std::string& registerpw);

  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(NetworkTmpl, ComponentSingleton<NetworkTmpl>)

 private:
  void PrepareActionsv(std::shared_ptr<MsgPackAESCrypt> crypt, bool isOffline);
  void RegisterSocialAccount(const engine::Callback<void()>& recv_callback, const std::string& register_one_time_key);

  std::unique_ptr<Pelmo::LoginsvClient> login_;
  std::unique_ptr<SocialsvClient> soc_;
  std::unique_ptr<Pelmo::ActionsvClient> act_;
};

using Network = NetworkTmpl;
