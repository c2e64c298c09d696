/*
 * Leads a page through the steps before play: finding the player's id, the gate of the login
 * server, the login, and the connection to the social server. Each step is a callback started by
 * the answer to the one before, and MakeAnswer turns refusals into calls of onError_. The id comes
 * from GetUUID, which keeps it in nowUUID_ once it is known. The account service follows the same
 * pattern, but opens a web page between its requests. AuthErrorSwitchDisplay stands apart and
 * turns an error into what the player sees.
 */
#include "game/session/Auth.h"

#include "core/device/PlatformUtility.h"
#include "data/player/AccountTakeover.h"
#include "data/tables/TextTables.h"
#include "engine/files/Folders.h"
#include "engine/text/Numbers.h"
#include "game/session/MainObject.h"
#include "game/system/Websites.h"
#include "net/NetworkTmpl.h"
#include "net/crypt/HttpAESCrypt.h"
#include "net/http/HttpClient.h"
#include "net/login/LoginsvClient.h"
#include "net/login/LoginsvProtoGen.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageManager.h"

Auth::Auth(ErrorCallback on_error) : onError_(std::move(on_error)) {
  const auto tell = [this](int64_t code, const std::string& error, bool) { onError_(code, error, SvErr::None, ""); };
  socialErrors_ = SocialsvProtoGen::onErrorRecvCall.Connect({this, tell});
  // Older listeners are dropped for the login server alone, so that one Auth at a time tells of
  // its errors; the social server's other listeners stay.
  LoginsvProtoGen::onErrorRecvCall.DisconnectAll();
  loginErrors_ = LoginsvProtoGen::onErrorRecvCall.Connect({this, tell});
  if (NetworkTmpl::isValidLogin()) NetworkTmpl::ilogin()->SetOnProtoError();
}

void Auth::Dispose() {
  socialErrors_.Disconnect();
  loginErrors_.Disconnect();
}

const ServerInfo* Auth::GetServerInfo() {
  return GlobalSettings::isValid() ? &GlobalSettings::instance()->CurrentServerInfo() : nullptr;
}

// The player of this device

std::string Auth::StorageWords() {
  constexpr int64_t little = 1 << 20;
  const int64_t left = PlatformUtility::GetStorageFreeSize();
  // Below 1 << 20, that is 1,048,576 bytes, the lack of space is named. A negative size counts as
  // no knowledge of the space and gives the general words.
  return left >= 0 && left < little ? "端末の空き容量がありません" : "端末にデータを保存できません";
}

void Auth::Fail(const std::string& words) {
  onError_(DeviceError, words, SvErr::None, "");
}

// Looks in turn at the id found before, the stored one, the one prepared earlier, and at last
// makes a new one. An empty result isn't remembered as final: the next call searches again, so a
// player who has made space can go on.
std::string Auth::GetUUID() {
  if (!nowUUID_.empty()) return nowUUID_;
  const engine::FolderLock lock(engine::DataFolder()); // two clients that start at once make one player
  // Not kept here: the player may go back without having taken over an account.
  if (!PlayerPrefsWrapper::IsReadable()) return AccountTakeover::uuid;
  nowUUID_ = PlayerPrefsWrapper::GetUuid();
  // The server may have registered it, though its answer was lost.
  if (nowUUID_.empty()) nowUUID_ = PlayerPrefsWrapper::GetPreUuid();
  if (nowUUID_.empty()) nowUUID_ = PlayerPrefsWrapper::InitUUID();
  return nowUUID_;
}

// On false the error has already been told through onError_. Callers just return, and their own
// callbacks don't run.
bool Auth::FindPlayer() {
  if (!GetUUID().empty()) return true;
  Fail(PlayerPrefsWrapper::IsReadable() ? StorageWords() + "。空きを作ると、冒険を始められます"
                                        : "プレイヤーの記録を読めません。記録は端末に残っています");
  return false;
}

// The servers

Auth::Answer Auth::MakeAnswer(const Result& on_success, const Done& on_error) {
  return {this, [this, on_success, on_error](int32_t res_code, const std::string& res_str, bool regist_ok) {
            // Comes before the result is looked at, so the id is noted as registered even when the
            // same answer carries a refusal.
            if (regist_ok) PlayerPrefsWrapper::RegistUUID();
            if (res_code >= 0) return on_success(res_code);
            constexpr int64_t httpOk = 200;
            // The request itself went through, hence 200 and "OK"; the refusal is in the negative
            // res_code. onError_ hears of it before on_error runs.
            onError_(httpOk, "OK", SvErr(res_code), res_str);
            on_error();
          }};
}

void Auth::Gatein(const Result& callback) {
  const ServerInfo* info = GetServerInfo();
  if (!info) return callback(0);
  if (!FindPlayer()) return;
  // Has to stand before the handshake, which is to go by the keys of this server.
  if (HttpClient::isValid()) HttpClient::instance()->acceptAllCertificatePubKeyList = info->certificatePubKeyList;
  NetworkTmpl::instance()->HandshakeLoginsv(info->phpPath, info->phpHost, info->phpPort, GetUUID(),
                                            info->isGavrinProduction, MakeAnswer(callback), info->isHttps());
}

// The steps are written from last to first, since each needs the next one as its callback. They
// run as FindLogin, Login and then Connect; a refusal on the way ends the chain in onError_.
void Auth::LoginAndConnect(const Connected& on_success) {
  PlayerPrefsWrapper::IsReadable(); // another window may have got the code of the account meanwhile
  if (!FindPlayer()) return;
  const auto connect = [this, on_success](int32_t) { Connect(on_success); };
  const auto login = [this, connect](int32_t) { NetworkTmpl::ilogin()->Login(GetUUID(), MakeAnswer({this, connect})); };
  FindLogin({this, login});
}

// The title may not have found the way when it opened: the device was full, or its player unknown.
void Auth::FindLogin(const Result& then) {
  NetworkTmpl::isValidLogin() ? then(0) : Gatein(then);
}

void Auth::Connect(const Connected& on_success) {
  // Set before Save below, so that a new account is stored together with this mark.
  if (!PlayerPrefsWrapper::GetIsLoggedin()) PlayerPrefsWrapper::SetIsLoggedin(true);
  const Pelmo::LoginsvClient& login = *NetworkTmpl::ilogin();
  // The next login needs what this one has brought: no account before that is stored.
  if (login.isAccountCreate() && !PlayerPrefsWrapper::Save()) {
    return Fail(StorageWords() + "。空きを作ると、冒険を始められます");
  }
  // Without encryption the social handshake gets a null crypt.
  const auto crypt = login.cryptEnable() ? std::make_shared<HttpAESCrypt>(login.sharedSecurityKey) : nullptr;
  NetworkTmpl::instance()->HandshakeSocialsv(crypt, on_success);
}

void Auth::TitleMenuGet(const Done& on_complete, const Done& on_error, bool enable_mainte_error) {
  if (!FindPlayer()) return;
  // Belongs to the menu request alone. If the gate has to be passed first and refuses, onError_ is
  // told but on_error isn't called.
  const Answer answer = MakeAnswer({this, [on_complete](int32_t) { on_complete(); }}, on_error);
  const auto ask = [this, answer, enable_mainte_error](int32_t) {
    NetworkTmpl::ilogin()->TitleMenu(GetUUID(), answer, enable_mainte_error);
  };
  FindLogin({this, ask});
}

// Uses the login client straight away, without FindLogin, so the gate must have been passed
// before. The same holds for the account service below.
void Auth::ServiceClosedGet(const Done& on_complete, const Done& on_error) {
  NetworkTmpl::ilogin()->ServiceClosed(GetUUID(),
                                       MakeAnswer({this, [on_complete](int32_t) { on_complete(); }}, on_error));
}

// The account service

void Auth::IsBackupRegist(const Done& on_complete, const Done& error_callback) {
  NetworkTmpl::ilogin()->IsBackupRegist(PlayerPrefsWrapper::GetUuid(),
                                        MakeAnswer({this, [on_complete](int32_t) { on_complete(); }}, error_callback));
}

// First gets a token, then opens the page with it. When the page is closed,
// SendTrackEventIfGavrinBackup asks whether a back-up was really made, because closing says
// nothing about that.
void Auth::GavrinBackupRegist(const Done& on_complete, const Done& error_callback) {
  const auto open = [this, on_complete](int32_t) {
    const OutGameSettings& settings = OutGameSettings::Current();
    const bool isProduction = NetworkTmpl::ilogin()->gavrinClient.isGavrinProduction;
    OpenBackupPage(isProduction ? settings.gavrinBackupRegist : settings.gavrinBackupRegistTest,
                   {this, [this, on_complete] { SendTrackEventIfGavrinBackup(on_complete); }});
  };
  NetworkTmpl::ilogin()->GavrinBackupTokenRegist(PlayerPrefsWrapper::GetUuid(),
                                                 MakeAnswer({this, open}, error_callback));
}

void Auth::GavrinDataTakeOver(const Done& on_complete, const Done& error_callback) {
  if (!PlayerPrefsWrapper::GetUuid().empty()) return;
  const auto open = [this, on_complete](int32_t) {
    const OutGameSettings& settings = OutGameSettings::Current();
    const bool isProduction = NetworkTmpl::ilogin()->gavrinClient.isGavrinProduction;
    OpenBackupPage(isProduction ? settings.gavrinBackupTakeOver : settings.gavrinBackupTakeOverTest, on_complete);
  };
  NetworkTmpl::ilogin()->GavrinBackupTokenRegist("", MakeAnswer({this, open}, error_callback));
}

namespace {

// A value of a web address's query.
std::string Escaped(std::string_view value) {
  constexpr std::string_view digits = "0123456789ABCDEF", plain = "-._~";
  std::string escaped;
  // Unsigned, so that bytes from 0x80 up give 8 to 15 as their upper digit and not a negative
  // index. "a+b/" becomes "a%2Bb%2F"; a character of several bytes is escaped byte by byte.
  for (const unsigned char c : value) {
    if ((c < 0x80 && std::isalnum(c)) || plain.find(char(c)) != plain.npos) {
      escaped += char(c);
    } else {
      ((escaped += '%') += digits[c >> 4]) += digits[c & 15];
    }
  }
  return escaped;
}

} // namespace

void Auth::OpenBackupPage(const WebViewSetting& setting, const Done& on_close) {
  WebViewSetting page = setting;
  // Joined on without a separator, so the setting's address must already end where a query value
  // may follow. The token is read when the page opens, after the request that brought it.
  page.url += "token=" + Escaped(NetworkTmpl::ilogin()->backupToken) +
              "&type=" + std::to_string(int32_t(Pelmo::LoginsvClient::GetMarket()));
  Utility::ShowWebsite(page, on_close, {.check_access = false});
}

void Auth::SendTrackEventIfGavrinBackup(const Done& on_complete) {
  const auto send = [on_complete] {
    if (NetworkTmpl::isValidSoc()) SocialsvProtoGen::SendQuietly(proto::GetGavrinPeopleSendData());
    on_complete();
  };
  // on_complete is given for both outcomes, so the caller goes on even when the check is refused.
  // The quiet message in between isn't waited for.
  IsBackupRegist({this, send}, on_complete);
}

// What failures mean

namespace {

// A message of the network: nothing else may cover it. Then the game starts anew.
engine::Callback<void()> ThenReset(PageManager& pages) {
  // Set as soon as the callback is made, not when the message opens, so call this only in the same
  // step as opening it. Closing the message is what clears the flag.
  pages.isNetworkMessage = true;
  return {&pages, [&pages] {
            pages.isNetworkMessage = false;
            if (pages.IsRunning()) pages.systemContext->Change("SystemReset");
          }};
}

} // namespace

// Tries the text as a name first, then as a number; text that is neither counts as 0.
SvErr Auth::ErrorIn(const std::string& text) {
  return engine::EnumValue<SvErr>(text).value_or(SvErr(engine::ParseInt(text).value_or(0)));
}

// res_code decides first. With None, the device's own errors and the code in the error's text are
// looked at, and the common message at the end is reached for 200 alone.
void Auth::AuthErrorSwitchDisplay(int64_t code, const std::string& error, SvErr res_code, const std::string& res_str,
                                  PageBase& page) {
  constexpr int64_t httpOk = 200;
  PageManager& pages = *PageManager::instance();
  switch (res_code) {
    case SvErr::Maintenance:
    case SvErr::MaintenanceGavrin: {
      const PageEvent::Var ev = PageEvent::Make();
      if (!res_str.empty()) ev->strings.Add(res_str);
      return pages.mainContext->Change("Maintenance", ev.obj());
    }
    case SvErr::Ban:
      return pages.OpenSystemScrollMessage(Words("system", 7, res_str));
    case SvErr::ClUpdate:
      // Noted before the question, so it stays set whatever the player answers.
      if (MainObject::isValid()) MainObject::instance()->isAppVersionError = true;
      return pages.OpenSystemYesNo(
          Words("app_version_error", 1),
          {&page, [&page](bool isYes) {
             if (!isYes) return;
             const engine::Hold busy = page.HoldBusy();
             // The callback holds busy, which keeps the page busy until the website is closed.
             Utility::ShowWebsite(OutGameSettings::Current().androidAppStore, {&page, [busy] {}});
           }});
    case SvErr::Php500GavrinBackupTakeOver:
      return;
    case SvErr::Php500GavrinBackuptokenCreate:
      return pages.OpenSystemScrollMessage(Words("system", 10, int32_t(res_code)), ThenReset(pages));
    case SvErr::Php500GavrinOtherTakeOver:
      return pages.OpenSystemMessage(Words("system", 17), ThenReset(pages));
    case SvErr::AccountDelete:
      return pages.OpenSystemScrollMessage(Words("system", 11, res_str));
    case SvErr::None: {
      if (code == DeviceError) return pages.OpenSystemMessage(error);
      const SvErr told = ErrorIn(error);
      // A code found in the text counts before the one given. 200 with "OK" goes on to the
      // message; 500 with "OK" shows nothing here.
      if ((told != SvErr::None ? int64_t(told) : code) != httpOk) return;
      break;
    }
    default:
      return pages.OpenSystemScrollMessage(Words("system", 4, int32_t(res_code)));
  }
  pages.OpenSystemScrollMessage(Words("system", 4, int32_t(httpOk)));
}

// Calls back before it returns, with user 1 and otherwise default data.
void Test::Auth::Login(const ::Auth::Connected& onSuccess) {
  auto data = std::make_shared<proto::ConnectReceiveData>();
  data->hand_shake.userid = 1;
  onSuccess(data);
}
