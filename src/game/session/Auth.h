#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/base/Signal.h"
#include "engine/base/Tracked.h"
#include "records/SvErr.h"
#include "settings/ServerInfo.h"

class PageBase;
struct WebViewSetting;
namespace proto {
struct ConnectReceiveData;
}

// The way of a page to the servers before the player's data is there: the title, its menus, the deletion of an account.
// The page owns it, and gives its errors to AuthErrorSwitchDisplay once it isn't busy any more. Each call answers in a
// later frame, or at once where nothing has to be asked; what the network itself tells the player has no answer.
class Auth : public engine::Tracked {
 public:
  using ErrorCallback =
      engine::Callback<void(int64_t code, const std::string& error, SvErr res_code, const std::string& res_str)>;
  using Result = engine::Callback<void(int32_t res_code)>;
  using Done = engine::Callback<void()>;
  using Connected = engine::Callback<void(std::shared_ptr<proto::ConnectReceiveData> data)>;

  static constexpr std::string_view KeyServerName = PlayerPrefsWrapper::KeyServerName;
  // This device can't read or store who plays on it. The error's text tells the player.
  static constexpr int64_t DeviceError = -1;

  // Of all that fails from now on. A newer Auth takes over what the login server tells.
  explicit Auth(ErrorCallback on_error);
  // Hears no more of errors.
  void Dispose();

  static const ServerInfo* GetServerInfo(); // null without settings
  // The id of who plays on this device; of somebody new when there is none. Empty when it can't be known or kept.
  std::string GetUUID();

  void Gatein(const Result& callback);
  // Null when the social server refused.
  void LoginAndConnect(const Connected& on_success);
  void TitleMenuGet(const Done& on_complete, const Done& on_error, bool enable_mainte_error);
  void ServiceClosedGet(const Done& on_complete, const Done& on_error);

  // The account service: whether it has a back-up of the account, and its pages to make one or to take one over.
  void IsBackupRegist(const Done& on_complete, const Done& error_callback);
  void GavrinBackupRegist(const Done& on_complete, const Done& error_callback);
  // Only on a device where nobody plays yet; otherwise nothing happens.
  void GavrinDataTakeOver(const Done& on_complete, const Done& error_callback);
  void SendTrackEventIfGavrinBackup(const Done& on_complete);

  // Shows what a failed call means for the player.
  static void AuthErrorSwitchDisplay(int64_t code, const std::string& error, SvErr res_code, const std::string& res_str,
                                     PageBase& page);

  // The server's code that an error's text may be, as its name or number; None for any other text.
  static SvErr ErrorIn(const std::string& text);

  // Why nothing can be stored, as far as that can be told.
  static std::string StorageWords();

 private:
  using Answer = engine::Callback<void(int32_t res_code, const std::string& res_str, bool regist_ok)>;

  Answer MakeAnswer(const Result& on_success, const Done& on_error = {});
  void Fail(const std::string& words);
  bool FindPlayer();
  void FindLogin(const Result& then);
  void Connect(const Connected& on_success);
  void OpenBackupPage(const WebViewSetting& setting, const Done& on_close);

  ErrorCallback onError_;
  engine::Connection socialErrors_, loginErrors_;
  std::string nowUUID_;
};

namespace Test::Auth {

// In place of a login, where the game is played without a server.
void Login(const ::Auth::Connected& onSuccess);

} // namespace Test::Auth
