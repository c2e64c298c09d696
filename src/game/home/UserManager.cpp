/*
 * Fetches the data of home in two steps and keeps the parts that are asked for later. GetHome
 * takes the first reply, starts loading the banners and then sends for the second; its callback
 * runs only when that has been settled. Banner textures are shared through a static dictionary,
 * and login bonuses wait in two lists until they are taken out.
 */
#include "game/home/UserManager.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "data/player/PlayerDataHooks.h"
#include "data/time/UnixTime.h"
#include "engine/base/Statics.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Home.h"
#include "ui/root/UIManager.h"

// The dictionary is static and outlives the manager's object, so it has to be emptied separately
// on a reset.
static const engine::ClearedOnReset cleared([] { UserManager::bannerTextureDic.Clear(); });

Kavik::Collections::Dictionary<std::string, std::shared_ptr<engine::Texture>> UserManager::bannerTextureDic;

void UserManager::OnDiffUserReceive(const proto::DiffUser& diff) {
  // The base class takes in the diff before the main character is asked for.
  UserAccount::OnDiffUserReceive(diff);
  const int32_t chara = GetMainCharaID();
  if (chara > 0) charaMainReactionData.Load(Object().GetOrAdd<AssetLoader>(), chara);
}

// Home

void UserManager::GetHome(const engine::Callback<void(HomeData, HomeData2)>& callback, bool is_logined_first) {
  auto receive = [=, this](const HomeData& data) {
    banners = data->banners;
    lastLoginDateTime = UnixTime::Now();
    LoadBannerImages();
    isExistsCoopRescue = !data->exists_coop_rescue.empty() && data->exists_coop_rescue[0] == 1;
    // If the second reply is refused for good, the callback still gets the first, with null for
    // the second. The 1 marks the first try.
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
    // The address is copied into the callback, since the banners it comes from may be replaced
    // before the texture arrives.
    UIManager::instance()->LoadTextureFromURL(url, {this, [url](const std::shared_ptr<engine::Texture>& texture) {
                                                      // A failed load leaves no entry, so the next visit
                                                      // tries again.
                                                      if (texture) bannerTextureDic.Add(url, texture);
                                                    }});
  }
}

void UserManager::GetHome2(const engine::Callback<void(HomeData2)>& callback, const Refused& warning,
                           int32_t sendCount) {
  auto receive = [=, this](const HomeData2& data) {
    // Stored before anyone is told, so listeners can already read it here.
    getHomeData2 = data;
    PlayerDataHooks::Received<std::vector<proto::InstantGuildJoinInfo>>::Tell(data->instant_guild_join_list);
    callback(data);
  };
  auto refused = [=, this](int64_t code, const std::string& message) {
    // Each new try counts up, so the first refusal reports 1 and the next 2.
    const Done resend(this, [=, this] { GetHome2(callback, warning, sendCount + 1); });
    ContentLockWarning(code, message, sendCount, resend, warning);
  };
  SocialsvProtoGen::Send(proto::GetHome2SendData(), {this, receive}, {this, refused});
}

bool UserManager::isHomeGuildBadge() const {
  return getHomeData2 && !getHomeData2->new_guild_info.empty();
}

bool UserManager::IsInSeason(int32_t id) const {
  return getHomeData && std::ranges::find(getHomeData->seasonids, id) != getHomeData->seasonids.end();
}

// Login bonuses

void UserManager::SetupLoginBonuses(const std::vector<proto::LoginBonusInfo>& bonuses) {
  for (const proto::LoginBonusInfo& bonus : bonuses) {
    auto& list = bonus.layout_type == LoginBonusLayoutType::Normal ? homeLoginBonusList : otherLoginBonusList;
    // Only bonuses still waiting in the same list are compared; one that has been taken out can be
    // added again.
    const bool waits = std::ranges::any_of(
        list.datas, [&](const auto& waiting) { return waiting->login_bonus_id == bonus.login_bonus_id; });
    if (!waits) list.Add(std::make_shared<proto::LoginBonusInfo>(bonus));
  }
}
