/*
 * Pairs the request of a login server method with the reply it gets. A SendData struct holds the
 * request's fields, and two static members lead on from it: Method is the index of its name in
 * loginMethods, and Reply is the struct its answer is read into. Code that knows just the request
 * type can thus find both the address and the reply type. A struct's fields are named a second
 * time in its DESCRIBE line, so a new field goes in both places. Numbers start at 0 and enums at
 * their first member, so a field that nobody fills still has a defined value.
 */
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/describe/Description.h"

// The login server's methods. Switches are on when they are greater than 0.

enum class OsType : int8_t { Ios, Android };
ENUM_NAMES(OsType, Ios, Android)

enum class CarrierType : int8_t { None, Docomo, Au, Softbank, Willcom, Emobile };
ENUM_NAMES(CarrierType, None, Docomo, Au, Softbank, Willcom, Emobile)

enum class MarketType : int8_t {
  // Value 0, so MarketType{} in a request names no store. The others count up from here: Apple is
  // 1, Steam 5 and NintendoSwitch 11. A member put in the middle would renumber those after it.
  None,
  Apple,
  GooglePlay,
  Psn,
  WindowsStore,
  Steam,
  AuGame,
  YahooGamePlus,
  AmazonAppliStore,
  YahooGamePlayer,
  Mirevane,
  NintendoSwitch,
};
ENUM_NAMES(MarketType, None, Apple, GooglePlay, Psn, WindowsStore, Steam, AuGame, YahooGamePlus, AmazonAppliStore,
           YahooGamePlayer, Mirevane, NintendoSwitch)

enum class LangType : int8_t { Jp, En, Ch, De, Fr, It, Es, Ko };
// There is no None here, so a LangType that is left alone means Jp.
ENUM_NAMES(LangType, Jp, En, Ch, De, Fr, It, Es, Ko)

enum class RefundState : int8_t { NotStarted, InAppEnable, InAppClosed };
ENUM_NAMES(RefundState, NotStarted, InAppEnable, InAppClosed)

namespace proto {

// By their id. In lower case and with ".php" a name is the last part of the method's address.
inline constexpr std::array<std::string_view, 7> loginMethods{
    "GetBackupToken", "IsBackupRegist", "Gatein", "Login", "Register", "GetTitleMenu", "GetRefundInfo"};

// Its Reply alias also declares the reply struct in namespace proto, which is why a request can
// stand above the reply that it names.
struct GetBackupTokenSendData {
  // Index into loginMethods: 0 picks "GetBackupToken", so the address ends in getbackuptoken.php.
  // Reordering that array would send requests to the wrong method.
  static constexpr int Method = 0;
  using Reply = struct GetBackupTokenReceiveData;
  MarketType market{};
  std::string cl_ver;
  std::string native_session_id;
  std::string session_key;
  DESCRIBE(GetBackupTokenSendData, market, cl_ver, native_session_id, session_key)
};

struct GetBackupTokenReceiveData {
  int32_t res_code = 0;
  std::string res_str;
  std::string backup_token;
  std::string native_session_id;
  DESCRIBE(GetBackupTokenReceiveData, res_code, res_str, backup_token, native_session_id)
};

struct IsBackupRegistSendData {
  static constexpr int Method = 1;
  using Reply = struct IsBackupRegistReceiveData;
  std::string native_session_id;
  std::string session_key;
  DESCRIBE(IsBackupRegistSendData, native_session_id, session_key)
};

struct IsBackupRegistReceiveData {
  int32_t res_code = 0;
  std::string res_str;
  int8_t is_backup_regist = 0;
  std::string native_session_id;
  DESCRIBE(IsBackupRegistReceiveData, res_code, res_str, is_backup_regist, native_session_id)
};

// Carries nothing that identifies a session or a player, just the store and the client's version.
struct GateinSendData {
  static constexpr int Method = 2;
  using Reply = struct GateinReceiveData;
  MarketType market{};
  std::string cl_ver;
  DESCRIBE(GateinSendData, market, cl_ver)
};

struct GateinReceiveData {
  int32_t res_code = 0;
  std::string res_str;
  std::string login_url; // when not empty, where all later requests go
  // A plain string, unlike the resource_url of LoginReceiveData: left out and empty look the same
  // here.
  std::string resource_url;
  std::string web_url;
  int32_t patch_version = 0;
  std::string native_token; // when not empty, the account service is in use
  int8_t smartbeat_enable = 0;
  int8_t cdn_enable = 0;
  int8_t specialbg_enable = 0;
  int32_t titleid = 0;
  int8_t title_background_enable = 0;
  int8_t cbt_enable = 0;
  RefundState refund_state{};
  DESCRIBE(GateinReceiveData, res_code, res_str, login_url, resource_url, web_url, patch_version, native_token,
           smartbeat_enable, cdn_enable, specialbg_enable, titleid, title_background_enable, cbt_enable, refund_state)
};

struct LoginSendData {
  static constexpr int Method = 3;
  using Reply = struct LoginReceiveData;
  std::string id;
  std::string pw;
  std::string auth_code;
  // OsType has no None, so a request that does not set this says Ios.
  OsType os{};
  CarrierType carrier{};
  MarketType market{};
  LangType lang{};
  std::string uuid;
  std::string device;
  std::string token;
  std::string cl_ver;
  std::string os_ver;
  std::string hash_token;
  int8_t is_first = 0;
  std::string native_session_id;
  std::string terminal_id;
  int8_t is_tracking_enabled = 0;
  std::string advertising_id;
  DESCRIBE(LoginSendData, id, pw, auth_code, os, carrier, market, lang, uuid, device, token, cl_ver, os_ver, hash_token,
           is_first, native_session_id, terminal_id, is_tracking_enabled, advertising_id)
};

// A text that the server leaves out lets an earlier reply's count; an empty one does not.
struct LoginReceiveData {
  int32_t res_code = 0;
  std::string res_str;
  int8_t regist_ok = 0;
  std::string sess_key;
  std::string api_url;
  // Test it with has_value() and not with empty(): an empty text is a value that counts, and
  // reading through an optional without a value is undefined.
  std::optional<std::string> resource_url;
  std::string auth_code;
  std::string auth_code_one_time_key;
  std::optional<std::string> native_tag_name;
  std::string native_session_id;
  int32_t patch_version = 0;
  int8_t is_crypt = 0;
  int8_t is_backup_regist = 0;
  int8_t is_manga_tutorial = 0;
  DESCRIBE(LoginReceiveData, res_code, res_str, regist_ok, sess_key, api_url, resource_url, auth_code,
           auth_code_one_time_key, native_tag_name, native_session_id, patch_version, is_crypt, is_backup_regist,
           is_manga_tutorial)
};

// Of the replies here, LoginReceiveData alone has a sess_key and an auth_code to fill these from.
struct RegisterSendData {
  static constexpr int Method = 4;
  using Reply = struct RegisterReceiveData;
  std::string sess_key;
  std::string auth_code;
  std::string register_id;
  std::string register_pw;
  DESCRIBE(RegisterSendData, sess_key, auth_code, register_id, register_pw)
};

// Unlike the other replies here it has no res_str, so code shared by all replies cannot count on
// that field.
struct RegisterReceiveData {
  int32_t res_code = 0;
  std::string register_one_time_key;
  DESCRIBE(RegisterReceiveData, res_code, register_one_time_key)
};

struct GetTitleMenuSendData {
  static constexpr int Method = 5;
  using Reply = struct GetTitleMenuReceiveData;
  MarketType market{};
  std::string native_session_id;
  int8_t enable_mainte_error = 0;
  DESCRIBE(GetTitleMenuSendData, market, native_session_id, enable_mainte_error)
};

struct GetTitleMenuReceiveData {
  int32_t res_code = 0;
  std::string res_str;
  std::string native_session_id;
  std::optional<std::string> native_tag_name;
  int32_t patch_version = 0;
  int8_t is_maintenance = 0;
  DESCRIBE(GetTitleMenuReceiveData, res_code, res_str, native_session_id, native_tag_name, patch_version,
           is_maintenance)
};

struct GetRefundInfoSendData {
  // The last index of the array of seven. One more method needs a larger array, its name at the
  // end and an entry in REPLY_READERS.
  static constexpr int Method = 6;
  using Reply = struct GetRefundInfoReceiveData;
  MarketType market{};
  std::string cl_ver;
  std::string native_session_id;
  DESCRIBE(GetRefundInfoSendData, market, cl_ver, native_session_id)
};

struct GetRefundInfoReceiveData {
  int32_t res_code = 0;
  std::string res_str;
  std::string native_session_id;
  // Not optional, unlike the field of this name in LoginReceiveData and GetTitleMenuReceiveData,
  // so a tag that was left out reads as an empty one.
  std::string native_tag_name;
  int32_t native_coin = 0;
  DESCRIBE(GetRefundInfoReceiveData, res_code, res_str, native_session_id, native_tag_name, native_coin)
};

} // namespace proto
