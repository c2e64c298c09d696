/*
 * Sends the account's requests and takes in their answers. Each request wraps the caller's success
 * in a handler that first updates what the account keeps, where there is something to update, so
 * the caller finds it current. Both ways of logging in end in OnLogin. The rest answers from
 * stored state, or decides what follows a refusal.
 */
#include "data/player/AccountScreens.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "net/NetworkScreens.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/Account.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"

// The requests of the account.

void UserAccount::CreateUser(const Done& success, const Refused& warning) {
  auto receive = [=, this](const std::shared_ptr<proto::CreateUserReceiveData>& data) {
    OnLogin(data->user_login_info);
    success();
  };
  SocialsvProtoGen::Send(proto::CreateUserSendData(), {this, receive}, warning);
}

void UserAccount::GetUser(const Done& success, const Refused& warning) {
  auto receive = [=, this](const std::shared_ptr<proto::GetUserReceiveData>& data) {
    // IsChangeDate measures from this moment; CreateUser doesn't set it.
    lastLoginDateTime = UnixTime::Now();
    OnLogin(data->user_login_info);
    success();
  };
  SocialsvProtoGen::Send(proto::GetUserSendData(), {this, receive}, warning);
}

void UserAccount::OnLogin(const proto::UserLoginInfo& info) {
  rankMaxInfo = info.user_rank_max_info;
  PlayerDataHooks::Received<proto::UserRankMaxInfo>::Tell(rankMaxInfo);
  // An empty list leaves the former value standing; it doesn't reset it to 0.
  if (!info.link_with_vaslo_fan_authid.empty()) link_with_vaslo_fan_authid = info.link_with_vaslo_fan_authid[0];
}

void UserAccount::ChangeUserName(const std::string& name, const Done& success, const Refused& warning) {
  auto receive = [=, this](const std::shared_ptr<proto::ChangeUserNameReceiveData>&) {
    // What is saved is userinfo as it stands when the answer arrives, not the name that was passed
    // in. Without userinfo nothing is saved, yet success still runs.
    if (userinfo) PlayerPrefsWrapper::SetUserInfo(*userinfo);
    success();
  };
  SocialsvProtoGen::Send(proto::ChangeUserNameSendData{name}, {this, receive}, warning);
}

void UserAccount::ChangeUserSex(Sex sex, const Done& success, const Refused& warning) {
  auto receive = [success](const std::shared_ptr<proto::ChangeUserSexReceiveData>&) { success(); };
  SocialsvProtoGen::Send(proto::ChangeUserSexSendData{sex}, {this, receive}, warning);
}

void UserAccount::RegisterAccount(const std::string& key, const Done& callback) {
  NetworkTmpl::instance()->RegisterAccount(callback, key, key);
}

bool UserAccount::isCoopBadge() const {
  return status && status->is_coop_badge == 1;
}

bool UserAccount::IsChangeDate() const {
  const engine::DateTime lastLogin = UnixTime::FromUnixTime(lastLoginDateTime);
  // A clock that stands before the last login counts as a changed day too: with a login at 1000
  // and a present time of 900 the answer is true.
  return UnixTime::Now() < lastLoginDateTime || SvTime::GetDateEndTime(lastLogin) < SvTime::Now();
}

void UserAccount::ContentLockWarning(int64_t code, const std::string& message, int32_t sendCount, const Done& resend,
                                     const Refused& warning) {
  if (code != static_cast<int64_t>(SvErr::GuildNotLockWarn)) return warning(code, message);
  // The caller does the counting, so resend has to pass a higher sendCount next time or the limit
  // is never reached. With a limit of 3, counts 0 to 2 resend and 3 brings the message.
  if (sendCount < OutGameSettings::Current().guildSettings.contenLockWarnResendCount) return resend();
  const std::string& text = Words("guild_lock_warn", 1);
  AccountScreens::Current().OpenSystemMessage(text, [] { NetworkScreens::Current().OpenSystemReset(); });
}
