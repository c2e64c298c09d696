#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "core/objects/EventSender.h"
#include "data/tables/UserTables.h"
#include "engine/text/DateTime.h"
#include "net/social/Refused.h"
#include "records/data/Account.h"
#include "records/enums/Rewards.h"
#include "records/enums/Users.h"
#include "records/player/Kinds.h"

namespace cache {
struct HomeCharaCache;
}

// The player's own account, for every screen: who the player is, what the player owns in money and points, titles and
// favourite characters, and the requests that concern the account. UserManager is it, and adds what home needs. Before
// the player's data has arrived, numbers are 0 and texts are empty.
class UserAccount : public ComponentSingleton<UserAccount> {
 public:
  using Done = engine::Callback<void()>;

  // Of the mirror, as it was last told of them; null until then.
  std::shared_ptr<proto::UserInfo> userinfo;
  std::shared_ptr<proto::UserNameInfo> userNameInfo;
  std::shared_ptr<proto::UserStatusInfo> status;
  // The player's user, status, money or presents have changed.
  EventSender<> onUserData;

  std::string username() const;
  int32_t userID() const;
  uint32_t userIDu() const { return static_cast<uint32_t>(userID()); }
  std::string userComment() const;
  int32_t userProfileCardId() const;
  // By which other players know this one; 0 until the device knows it.
  int32_t playerID() const;
  // Whose voice the card on the profile has.
  int32_t GetMainCharaID() const;

  // What was paid for, what was given, and both.
  int64_t chargesPaypoint() const;
  int64_t freePaypoint() const;
  int64_t paypoint() const { return chargesPaypoint() + freePaypoint(); }

  int64_t GetMoney(RewardType type, int32_t param = 0) const;
  int64_t money() const { return GetMoney(RewardType::Money); }
  int64_t moneyArena() const { return GetMoney(RewardType::MoneyArena); }
  int64_t moneyArenaTrinity() const { return GetMoney(RewardType::MoneyArenaTrinity); }
  int64_t moneyLimitBreakPieceBattle() const { return GetMoney(RewardType::MoneyLimitBreakPieceBattle); }
  int64_t moneyLimitBreakPieceAssist() const { return GetMoney(RewardType::MoneyLimitBreakPieceAssist); }
  int64_t moneyLimitBreakPieceBattleFestival() const {
    return GetMoney(RewardType::MoneyLimitBreakPieceBattleFestival);
  }
  int64_t moneyLimitBreakPieceAssistFestival() const {
    return GetMoney(RewardType::MoneyLimitBreakPieceAssistFestival);
  }
  int64_t moneyLimitBreakPieceBattleShopLimited() const {
    return GetMoney(RewardType::MoneyLimitBreakPieceBattleShopLimited);
  }
  int64_t moneyLimitBreakPieceAssistShopLimited() const {
    return GetMoney(RewardType::MoneyLimitBreakPieceAssistShopLimited);
  }
  int64_t moneyGuild() const { return GetMoney(RewardType::MoneyGuild); }
  int64_t moneyRecaptureBattle() const { return GetMoney(RewardType::MoneyRecaptureBattle); }
  int64_t moneyDungeon() const { return GetMoney(RewardType::None); }
  int64_t moneyQuest() const { return GetMoney(RewardType::None); }
  // The pieces that a card needs to break its limit.
  static RewardType GetMoneyLimitBreakPieceTypeByCardID(int32_t cardid);

  std::shared_ptr<proto::UserLimitedPointInfo> GetLimitedPointInfo(LimitedPointType type, int32_t id) const;
  // With what has come back until now.
  int32_t GetLimitedPoint(LimitedPointType type, int32_t param) const;
  std::shared_ptr<proto::UserLimitedPointInfo> staminaInfo() const;
  int32_t stamina() const;
  std::shared_ptr<proto::UserLimitedPointInfo> towerQuestStaminaInfo() const;
  int32_t towerQuestStamina() const;
  int32_t GetMaxStamina() const;
  // How full it is, 0 to 1.
  float StaminaRate(int32_t now, int32_t max) const;

  // How far the player is on the way to the next rank, 0 to 1.
  float ExpRate() const;
  // The rank that is reached with that experience; null when the table has none.
  static Found<UserRankRow> GetUserRank(int32_t exp);
  // The experience from before the latest change, once: from now on it is the present one.
  int32_t UpdatePrevPlayerExp();
  // Shows the new rank, once after it has changed.
  void ShowRankup(const Done& callback);
  std::optional<int32_t> rankup; // the new rank, until it has been shown
  int32_t beforeRank = 0;        // the one before it, and the stamina that it allowed
  int32_t beforeStaminaMax = 0;

  // The selected titles; the single ones are -1 when there is none.
  std::vector<int32_t> userTitleList() const;
  std::vector<int32_t> userTitleParamList() const;
  int32_t userTitle() const;
  int32_t userTitleParam() const;
  // Only as many as are selected now.
  void ChangeUserTitle(const std::vector<int32_t>& ids);
  std::shared_ptr<proto::UserUserTitleInfo> GetUserTitleInfo(int32_t id) const;

  // The favourite characters, which live in the player's home, by their places.
  struct FavoriteInfo {
    int32_t charaid = 0;
    int32_t cardid = 0;
    int32_t costume_id = 0;
    int8_t is_anime = 0;
    int8_t is_effect = 0;
  };
  int32_t GetFavoriteCount() const;
  FavoriteInfo GetFavoriteInfo(int32_t index) const;
  cache::HomeCharaCache GetHomeCharaInfo(int32_t index) const;
  int32_t GetFavoriteCardId(int32_t index) const;
  int32_t GetHomeCharaCardId(int32_t index) const;
  bool GetHomeCharaIsEffect(int32_t index) const;
  int32_t GetFavoriteCharaId(int32_t index) const;
  // The effect shows when it is switched on and the card has broken all its limits.
  bool GetFavoriteIsEffect(int32_t index) const;
  static bool GetFavoriteIsEffectFlag(int32_t index);
  static void SaveFavoriteIsEffectFlag(int32_t index, bool flag);

  // Totals by RecordCountType.
  std::array<int64_t, size_t(RecordCountType::SizeofRecordCountType)> recordList{};

  // After a login.
  void CreateUser(const Done& success, const Refused& warning);
  void GetUser(const Done& success, const Refused& warning);
  proto::UserRankMaxInfo rankMaxInfo;     // of the latest of these two
  int64_t link_with_vaslo_fan_authid = 0; // the fan community's account, 0 for none

  void ChangeUserName(const std::string& name, const Done& success, const Refused& warning);
  void ChangeUserSex(Sex sex, const Done& success, const Refused& warning);
  // Gives the account a key by which it can be had back on another device. Who knows the key has the account.
  void RegisterAccount(const std::string& key, const Done& callback);

  bool isCoopBadge() const;
  // The game day has changed since the player's last login.
  bool IsChangeDate() const;
  int64_t lastLoginDateTime = 0;

  // A request that was refused because the guild is locked goes out again, a few times; then the player is told and the
  // game starts anew. Any other warning is the caller's.
  static void ContentLockWarning(int64_t code, const std::string& message, int32_t sendCount, const Done& resend,
                                 const Refused& warning);

  // Called by PlayerDataHooks.
  virtual void OnDiffUserReceive(const proto::DiffUser& diff);
  void OnDiffUserNameReceive(const proto::DiffUserName& diff);
  void OnDiffUserStatusReceive(const proto::DiffUserStatus& diff);
  void OnDiffUserMoneyReceive(const proto::DiffUserMoney& diff);
  void OnDiffUserPresentBoxCountCacheReceive(const proto::DiffUserPresentBoxCountCache& diff);
  void OnDiffUserRecordReceive(const proto::DiffUserRecord& diff);
  void OnModifyUserStatus(const std::shared_ptr<proto::UserStatusInfo>& old,
                          const std::shared_ptr<proto::UserStatusInfo>& modify);
  void OnModifyUserDevice(const std::shared_ptr<proto::UserDeviceInfo>& old,
                          const std::shared_ptr<proto::UserDeviceInfo>& modify);

  void OnCreated() override;

  COMPONENT(UserAccount, ComponentSingleton<UserAccount>)

 private:
  void OnLogin(const proto::UserLoginInfo& info);

  int32_t prevPlayerExp_ = 0;
};
