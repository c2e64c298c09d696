/*
 * Pairs each request about the account and player with the reply that answers it. A request struct
 * holds the call's number in Method and its answer's type in Reply, so generic code given only the
 * request type can find both. DESCRIBE then lists the fields in declaration order. Many replies
 * are empty and merely give the call a Reply type; those with fields are also named in the
 * REPLY_READERS list of the matching source file, which must grow when an empty reply gains its
 * first field.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Account.h"
#include "records/data/Common.h"
#include "records/data/Users.h"
#include "records/enums/Guilds.h"
#include "records/enums/Users.h"

// Connection, account, player, tutorial and options.

namespace proto {

struct ConnectSendData {
  // Method is static, so it belongs to the type and takes no room in an instance, and it isn't
  // among the fields given to DESCRIBE. Each request needs a number of its own. The `struct` in
  // the Reply line declares the reply type in the namespace before its definition below. A
  // misspelt name therefore still compiles here as a new, incomplete type, and fails only where
  // the complete reply is needed.
  static constexpr int Method = 33;
  using Reply = struct ConnectReceiveData;
  DESCRIBE(ConnectSendData)
};

struct ConnectReceiveData {
  // The same handshake type comes back from CreateAccount, so both ways of starting a session can
  // share its handling.
  HandsShakeInfo hand_shake;
  // Numbers get an initializer, since a default-made struct would otherwise hold indeterminate
  // values; class-type members such as hand_shake and the vectors construct themselves.
  int8_t do_create_user = 0;
  int8_t tutorial_download_idx = 0;
  int32_t inviteid = 0;
  std::vector<SvVerInfo> sv_ver_info;
  int8_t is_comeback_battle = 0;
  DESCRIBE(ConnectReceiveData, hand_shake, do_create_user, tutorial_download_idx, inviteid, sv_ver_info,
           is_comeback_battle)
};

struct CreateAccountSendData {
  static constexpr int Method = 34;
  using Reply = struct CreateAccountReceiveData;
  std::string auth_code_one_time_key;
  DESCRIBE(CreateAccountSendData, auth_code_one_time_key)
};

struct CreateAccountReceiveData {
  HandsShakeInfo hand_shake;
  DESCRIBE(CreateAccountReceiveData, hand_shake)
};

struct RegisterAccountSendData {
  static constexpr int Method = 35;
  using Reply = struct RegisterAccountReceiveData;
  std::string register_one_time_key;
  DESCRIBE(RegisterAccountSendData, register_one_time_key)
};

struct RegisterAccountReceiveData {
  // With no fields DESCRIBE gets only the type name. The struct must still exist, because Reply
  // refers to it.
  DESCRIBE(RegisterAccountReceiveData)
};

struct DeletePlayDataSendData {
  static constexpr int Method = 36;
  using Reply = struct DeletePlayDataReceiveData;
  DESCRIBE(DeletePlayDataSendData)
};

struct DeletePlayDataReceiveData {
  DESCRIBE(DeletePlayDataReceiveData)
};

struct DeleteAccountSendData {
  static constexpr int Method = 37;
  using Reply = struct DeleteAccountReceiveData;
  DESCRIBE(DeleteAccountSendData)
};

struct DeleteAccountReceiveData {
  DESCRIBE(DeleteAccountReceiveData)
};

struct AdminCmdSendData {
  static constexpr int Method = 38;
  using Reply = struct AdminCmdReceiveData;
  std::string cmd;
  DESCRIBE(AdminCmdSendData, cmd)
};

struct AdminCmdReceiveData {
  DESCRIBE(AdminCmdReceiveData)
};

struct ActiveSendData {
  static constexpr int Method = 39;
  using Reply = struct ActiveReceiveData;
  DESCRIBE(ActiveSendData)
};

struct ActiveReceiveData {
  DESCRIBE(ActiveReceiveData)
};

struct DebugLogSendData {
  static constexpr int Method = 40;
  using Reply = struct DebugLogReceiveData;
  // One request can carry several log entries, so they can be gathered and sent together.
  std::vector<ClDebugLogInfo> logs;
  DESCRIBE(DebugLogSendData, logs)
};

struct DebugLogReceiveData {
  DESCRIBE(DebugLogReceiveData)
};

struct GetGavrinPeopleSendData {
  static constexpr int Method = 41;
  using Reply = struct GetGavrinPeopleReceiveData;
  DESCRIBE(GetGavrinPeopleSendData)
};

struct GetGavrinPeopleReceiveData {
  int32_t gavrin_userid = 0;
  DESCRIBE(GetGavrinPeopleReceiveData, gavrin_userid)
};

struct GetOnceDiffResultAllSendData {
  static constexpr int Method = 80;
  using Reply = struct GetOnceDiffResultAllReceiveData;
  // Starts at 0 for the first request. The reply has a next_idx of the same type to carry on from,
  // and holds nothing else, so the results themselves are not among its fields.
  int32_t idx = 0;
  DESCRIBE(GetOnceDiffResultAllSendData, idx)
};

struct GetOnceDiffResultAllReceiveData {
  int32_t next_idx = 0;
  DESCRIBE(GetOnceDiffResultAllReceiveData, next_idx)
};

struct ShowPushOptionSendData {
  static constexpr int Method = 241;
  using Reply = struct ShowPushOptionReceiveData;
  DESCRIBE(ShowPushOptionSendData)
};

struct ShowPushOptionReceiveData {
  PushOption option;
  DESCRIBE(ShowPushOptionReceiveData, option)
};

struct UpdPushOptionSendData {
  static constexpr int Method = 242;
  using Reply = struct UpdPushOptionReceiveData;
  // The request holds a whole PushOption, the type ShowPushOption returns. To change one setting,
  // begin with the option received there; a freshly made one would send its defaults for all the
  // others.
  PushOption option;
  DESCRIBE(UpdPushOptionSendData, option)
};

struct UpdPushOptionReceiveData {
  DESCRIBE(UpdPushOptionReceiveData)
};

struct NextTutorialSendData {
  static constexpr int Method = 271;
  using Reply = struct NextTutorialReceiveData;
  DESCRIBE(NextTutorialSendData)
};

struct NextTutorialReceiveData {
  DESCRIBE(NextTutorialReceiveData)
};

struct DownloadTutorialSendData {
  static constexpr int Method = 272;
  using Reply = struct DownloadTutorialReceiveData;
  DESCRIBE(DownloadTutorialSendData)
};

struct DownloadTutorialReceiveData {
  DESCRIBE(DownloadTutorialReceiveData)
};

struct CompleteSubTutorialSendData {
  static constexpr int Method = 273;
  using Reply = struct CompleteSubTutorialReceiveData;
  // The only one of the three tutorial calls with a field: NextTutorial and DownloadTutorial don't
  // say which step they mean.
  int32_t sub_tutorial_idx = 0;
  DESCRIBE(CompleteSubTutorialSendData, sub_tutorial_idx)
};

struct CompleteSubTutorialReceiveData {
  DESCRIBE(CompleteSubTutorialReceiveData)
};

struct CreateUserSendData {
  static constexpr int Method = 274;
  using Reply = struct CreateUserReceiveData;
  DESCRIBE(CreateUserSendData)
};

struct CreateUserReceiveData {
  // The same content as in the reply to GetUser, but the two replies are separate types, so code
  // chosen by type can still tell a new player from a loaded one.
  UserLoginInfo user_login_info;
  DESCRIBE(CreateUserReceiveData, user_login_info)
};

struct GetUserSendData {
  static constexpr int Method = 275;
  using Reply = struct GetUserReceiveData;
  DESCRIBE(GetUserSendData)
};

struct GetUserReceiveData {
  UserLoginInfo user_login_info;
  DESCRIBE(GetUserReceiveData, user_login_info)
};

struct ChangeUserNameSendData {
  static constexpr int Method = 276;
  using Reply = struct ChangeUserNameReceiveData;
  std::string name;
  DESCRIBE(ChangeUserNameSendData, name)
};

struct ChangeUserNameReceiveData {
  DESCRIBE(ChangeUserNameReceiveData)
};

struct ChangeUserSexSendData {
  static constexpr int Method = 277;
  using Reply = struct ChangeUserSexReceiveData;
  // The braces set the enum to 0, which is Sex::None. Without them a default-made request would
  // hold an indeterminate value.
  Sex sex{};
  DESCRIBE(ChangeUserSexSendData, sex)
};

struct ChangeUserSexReceiveData {
  DESCRIBE(ChangeUserSexReceiveData)
};

struct ChangeUserCommentSendData {
  static constexpr int Method = 278;
  using Reply = struct ChangeUserCommentReceiveData;
  std::string comment;
  DESCRIBE(ChangeUserCommentSendData, comment)
};

struct ChangeUserCommentReceiveData {
  DESCRIBE(ChangeUserCommentReceiveData)
};

struct ChangeUserProfileCardSendData {
  static constexpr int Method = 279;
  using Reply = struct ChangeUserProfileCardReceiveData;
  int32_t profile_cardid = 0;
  DESCRIBE(ChangeUserProfileCardSendData, profile_cardid)
};

struct ChangeUserProfileCardReceiveData {
  DESCRIBE(ChangeUserProfileCardReceiveData)
};

struct HealStaminaPayPointSendData {
  static constexpr int Method = 280;
  using Reply = struct HealStaminaPayPointReceiveData;
  // Left at 0 if the caller doesn't fill it in.
  int32_t pay_point = 0;
  DESCRIBE(HealStaminaPayPointSendData, pay_point)
};

struct HealStaminaPayPointReceiveData {
  // Why the heal was called off, for instance DateChange. An answer that arrives is thus no proof
  // that the stamina was healed: look at this list first.
  std::vector<HealStaminaPayPointCancelReason> cancel_reason;
  DESCRIBE(HealStaminaPayPointReceiveData, cancel_reason)
};

struct GetUserProfileSendData {
  static constexpr int Method = 281;
  using Reply = struct GetUserProfileReceiveData;
  int32_t userid = 0;
  DESCRIBE(GetUserProfileSendData, userid)
};

struct GetUserProfileReceiveData {
  rocache::ReadOnlyUser user;
  // A list, so a player without a guild can be shown by an empty one. Check for that before taking
  // the first element.
  std::vector<GuildProfileInfo> guild;
  UserGuildScoutState scout_state{};
  DESCRIBE(GetUserProfileReceiveData, user, guild, scout_state)
};

struct SearchUserSendData {
  static constexpr int Method = 282;
  using Reply = struct SearchUserReceiveData;
  // Same type as the inviteid in the reply to Connect, and distinct from the userid that
  // GetUserProfile takes; both are int32_t, so the compiler won't catch a mix-up.
  int32_t inviteid = 0;
  DESCRIBE(SearchUserSendData, inviteid)
};

struct SearchUserReceiveData {
  // A list even though a single id is searched for, which lets a search without a hit come back
  // empty.
  std::vector<FollowUser> search_user;
  DESCRIBE(SearchUserReceiveData, search_user)
};

struct AskedReviewUserSendData {
  static constexpr int Method = 283;
  using Reply = struct AskedReviewUserReceiveData;
  DESCRIBE(AskedReviewUserSendData)
};

struct AskedReviewUserReceiveData {
  DESCRIBE(AskedReviewUserReceiveData)
};

struct SetUserTitleSendData {
  static constexpr int Method = 284;
  using Reply = struct SetUserTitleReceiveData;
  // Sends the selection as one list object, not as a change to a single title.
  cache::SelectUserTitleCacheList select_user_titles;
  DESCRIBE(SetUserTitleSendData, select_user_titles)
};

struct SetUserTitleReceiveData {
  DESCRIBE(SetUserTitleReceiveData)
};

struct CheckUserTitleSendData {
  static constexpr int Method = 285;
  using Reply = struct CheckUserTitleReceiveData;
  // Takes several titles at once, so titles seen together need only one call.
  std::vector<int32_t> user_titleids;
  DESCRIBE(CheckUserTitleSendData, user_titleids)
};

struct CheckUserTitleReceiveData {
  DESCRIBE(CheckUserTitleReceiveData)
};

struct WebRequestSendData {
  static constexpr int Method = 286;
  using Reply = struct WebRequestReceiveData;
  // Plain text in both directions; these types give it no structure, so its form is up to whoever
  // builds and reads it.
  std::string str;
  DESCRIBE(WebRequestSendData, str)
};

struct WebRequestReceiveData {
  std::string str;
  DESCRIBE(WebRequestReceiveData, str)
};

} // namespace proto
