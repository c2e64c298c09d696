#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/collections/Dictionary.h"
#include "data/player/UserAccount.h"
#include "game/home/CharaReactionData.h"
#include "records/data/Home.h"

namespace engine {
class Texture;
}
namespace proto {
struct GetHome2ReceiveData;
struct GetHomeReceiveData;
} // namespace proto

// The player's account, with what the servers tell for the home screen: its two replies, banners and login bonuses.
// Start-up adds it to the main object.
class UserManager : public UserAccount {
 public:
  using HomeData = std::shared_ptr<proto::GetHomeReceiveData>;
  using HomeData2 = std::shared_ptr<proto::GetHome2ReceiveData>;

  static engine::Ref<UserManager> instance() { return UserAccount::instance().As<UserManager>(); }

  // What the home screen shows comes in two replies; the second is null when it was refused.
  void GetHome(const engine::Callback<void(HomeData, HomeData2)>& callback, bool is_logined_first);
  void GetHome2(const engine::Callback<void(HomeData2)>& callback, const Refused& warning, int32_t sendCount);
  HomeData getHomeData; // the home screen keeps the first one here
  HomeData2 getHomeData2;
  std::vector<proto::BannerInfo> banners;
  bool isExistsCoopRescue = false;
  bool is_logined_first_home = false; // from the login until the home screen has used it
  bool isHomeGuildBadge() const;
  bool IsInSeason(int32_t id) const;
  // What the character on the player's profile says; of a new one as soon as it is chosen.
  CharaReactionData charaMainReactionData;
  // Pictures of banners by their address. They outlive the manager, not the reset of the game.
  static Kavik::Collections::Dictionary<std::string, std::shared_ptr<engine::Texture>> bannerTextureDic;

  // Login bonuses wait here, each once, until they are shown: those of the home screen apart from all others.
  void SetupLoginBonuses(const std::vector<proto::LoginBonusInfo>& bonuses);
  bool NeedLoginBonusView() const { return HasHomeLoginBonus() || HasOtherLoginBonusList(); }
  bool HasHomeLoginBonus() const { return homeLoginBonusList.Count() > 0; }
  bool HasOtherLoginBonusList() const { return otherLoginBonusList.Count() > 0; }
  // Takes the first one out; null when there is none.
  std::shared_ptr<proto::LoginBonusInfo> GetHomeLoginBonuses() { return homeLoginBonusList.PopFront(); }
  std::shared_ptr<proto::LoginBonusInfo> GetOtherLoginBonuses() { return otherLoginBonusList.PopFront(); }
  Kavik::Collections::List<std::shared_ptr<proto::LoginBonusInfo>> homeLoginBonusList;
  Kavik::Collections::List<std::shared_ptr<proto::LoginBonusInfo>> otherLoginBonusList;

  void OnDiffUserReceive(const proto::DiffUser& diff) override;

  COMPONENT(UserManager, UserAccount)

 private:
  void LoadBannerImages();
};
