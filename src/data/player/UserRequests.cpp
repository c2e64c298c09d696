#include "data/player/AccountScreens.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/UserManager.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/base/Statics.h"
#include "net/NetworkScreens.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/Account.h"
#include "records/methods/Home.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "ui/root/UIManager.h"

// The requests of the account, and what they leave for the home screen.

namespace {

const engine::ClearedOnReset cleared([] { UserManager::bannerTextureDic.Clear(); });

} // namespace

void UserManager::CreateUser(const Done& success, const WarningCallback& warning) {
  auto receive = [=, this](const std::shared_ptr<proto::CreateUserReceiveData>& data) {
    OnLogin(data->user_login_info);
    success();
  };
  SocialsvProtoGen::Send(proto::CreateUserSendData(), {this, receive}, warning);
}

void UserManager::GetUser(const Done& success, const WarningCallback& warning) {
  auto receive = [=, this](const std::shared_ptr<proto::GetUserReceiveData>& data) {
    lastLoginDateTime = UnixTime::Now();
    OnLogin(data->user_login_info);
    success();
  };
  SocialsvProtoGen::Send(proto::GetUserSendData(), {this, receive}, warning);
}

void UserManager::OnLogin(const proto::UserLoginInfo& info) {
  rankMaxInfo = info.user_rank_max_info;
  PlayerDataHooks::Received<proto::UserRankMaxInfo>::Tell(rankMaxInfo);
  if (!info.link_with_vaslo_fan_authid.empty()) link_with_vaslo_fan_authid = info.link_with_vaslo_fan_authid[0];
}

void UserManager::ChangeUserName(const std::string& name, const Done& success, const WarningCallback& warning) {
  auto receive = [=, this](const std::shared_ptr<proto::ChangeUserNameReceiveData>&) {
    if (userinfo) PlayerPrefsWrapper::SetUserInfo(*userinfo);
    success();
  };
  SocialsvProtoGen::Send(proto::ChangeUserNameSendData{name}, {this, receive}, warning);
}

void UserManager::ChangeUserSex(Sex sex, const Done& success, const WarningCallback& warning) {
  auto receive = [success](const std::shared_ptr<proto::ChangeUserSexReceiveData>&) { success(); };
  SocialsvProtoGen::Send(proto::ChangeUserSexSendData{sex}, {this, receive}, warning);
}

void UserManager::RegisterAccount(const std::string& key, const Done& callback) {
  NetworkTmpl::instance()->RegisterAccount(callback, key, key);
}

void UserManager::GetHome(const engine::Callback<void(HomeData, HomeData2)>& callback, bool is_logined_first) {
  auto receive = [=, this](const HomeData& data) {
    banners = data->banners;
    lastLoginDateTime = UnixTime::Now();
    LoadBannerImages();
    isExistsCoopRescue = !data->exists_coop_rescue.empty() && data->exists_coop_rescue[0] == 1;
    GetHome2({this, [=](const HomeData2& data2) { callback(data, data2); }},
             {this, [=](int64_t, const std::string&) { callback(data, nullptr); }}, 1);
  };
  SocialsvProtoGen::Send(proto::GetHomeSendData{{is_logined_first}}, {this, receive});
}

void UserManager::LoadBannerImages() {
  if (!UIManager::isValid()) return;
  for (const proto::BannerInfo& banner : banners) {
    const std::string& url = banner.image_url;
    if (bannerTextureDic.ContainsKey(url)) continue;
    UIManager::instance()->LoadTextureFromURL(url, {this, [url](const std::shared_ptr<engine::Texture>& texture) {
                                                      if (texture) bannerTextureDic.Add(url, texture);
                                                    }});
  }
}

void UserManager::GetHome2(const engine::Callback<void(HomeData2)>& callback, const WarningCallback& warning,
                           int32_t sendCount) {
  auto receive = [=, this](const HomeData2& data) {
    getHomeData2 = data;
    getHomeData2ReceivedDateTime = SvTime::Now();
    PlayerDataHooks::Received<std::vector<proto::InstantGuildJoinInfo>>::Tell(data->instant_guild_join_list);
    callback(data);
  };
  auto refused = [=, this](int64_t code, const std::string& message) {
    const Done resend(this, [=, this] { GetHome2(callback, warning, sendCount + 1); });
    ContentLockWarning(code, message, sendCount, resend, warning);
  };
  SocialsvProtoGen::Send(proto::GetHome2SendData(), {this, receive}, {this, refused});
}

bool UserManager::isHomeGuildBadge() const {
  return getHomeData2 && !getHomeData2->new_guild_info.empty();
}

bool UserManager::isCoopBadge() const {
  return status && status->is_coop_badge == 1;
}

bool UserManager::IsInSeason(int32_t id) const {
  return getHomeData && std::ranges::find(getHomeData->seasonids, id) != getHomeData->seasonids.end();
}

bool UserManager::IsChangeDate() const {
  const engine::DateTime lastLogin = UnixTime::FromUnixTime(lastLoginDateTime);
  return UnixTime::Now() < lastLoginDateTime || SvTime::GetDateEndTime(lastLogin) < SvTime::Now();
}

void UserManager::ContentLockWarning(int64_t code, const std::string& message, int32_t sendCount, const Done& resend,
                                     const WarningCallback& warning) {
  if (code != static_cast<int64_t>(SvErr::GuildNotLockWarn)) return warning(code, message);
  if (sendCount < OutGameSettings::instance()->guildSettings.contenLockWarnResendCount) return resend();
  const std::string& text = StringContainerEx::Get(StringContainer::instance(), "guild_lock_warn", 1);
  AccountScreens::Current().OpenSystemMessage(text, [] { NetworkScreens::Current().OpenSystemReset(); });
}

void UserManager::SetupLoginBonuses(const std::vector<proto::LoginBonusInfo>& bonuses) {
  for (const proto::LoginBonusInfo& bonus : bonuses) {
    auto& list = bonus.layout_type == LoginBonusLayoutType::Normal ? homeLoginBonusList : otherLoginBonusList;
    const bool waits = std::ranges::any_of(
        list.datas, [&](const auto& waiting) { return waiting->login_bonus_id == bonus.login_bonus_id; });
    if (!waits) list.Add(std::make_shared<proto::LoginBonusInfo>(bonus));
  }
}
