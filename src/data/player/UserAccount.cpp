#include "data/player/UserAccount.h"

#include "data/player/AccountScreens.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerFinders.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/GachaPieces.h"
#include "data/tables/LimitBreakPieces.h"
#include "engine/math/Scalars.h"
#include "engine/text/Numbers.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"

namespace {

const DiffResultDataManagerGen& Player() {
  return DiffResultDataManagerGen::Current();
}

bool IsAccountServiceLinked() {
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  return login && login->gavrinEnable();
}

// What one kind of the player's cards tells of a favourite.
struct OwnedCard {
  int32_t charaid = 0;
  int32_t limitBreakCount = 0;
};

template <class Table, class Record>
OwnedCard FindCard(const PlayerList<Record>& cards, int32_t Record::*idField, int32_t cardid) {
  const auto row = Table::Find(cardid);
  const auto card = std::ranges::find_if(cards, [&](const auto& record) { return (*record).*idField == cardid; });
  return row && card != cards.end() ? OwnedCard{row->charaid, (*card)->card_grow_limit_break_count} : OwnedCard();
}

// Empty when the player doesn't have it.
OwnedCard FindOwnedCard(int32_t cardid) {
  if (CardId::IsAssist(cardid)) {
    return FindCard<AssistCardContainer>(Player().user_assist_card(), &proto::UserAssistCardInfo::assist_cardid,
                                         cardid);
  }
  return FindCard<BattleCardContainer>(Player().user_battle_card(), &proto::UserBattleCardInfo::battle_cardid, cardid);
}

std::string EffectKey(int32_t index) {
  return "FAVORITE_IS_EFFECT_" + std::to_string(index);
}

} // namespace

void UserAccount::OnCreated() {
  ComponentSingleton::OnCreated();
  PlayerDataHooks::Enter<UserAccount>(this);
}

std::string UserAccount::username() const {
  return userNameInfo ? userNameInfo->name : "";
}

int32_t UserAccount::userID() const {
  return userinfo ? userinfo->userid : 0;
}

std::string UserAccount::userComment() const {
  return userinfo ? userinfo->comment : "";
}

int32_t UserAccount::userProfileCardId() const {
  return userinfo ? userinfo->profile_cardid : 0;
}

int32_t UserAccount::playerID() const {
  return engine::ParseInt(PlayerPrefsWrapper::GetInviteID("-")).value_or(0);
}

int32_t UserAccount::GetMainCharaID() const {
  return CardId::GetVoiceCharaId(userProfileCardId());
}

int64_t UserAccount::chargesPaypoint() const {
  if (!userinfo) return 0;
  if (IsAccountServiceLinked()) return userinfo->paypoint_gavrin_ref;
  return int64_t{userinfo->paypoint_appstore} + userinfo->paypoint_googleplay;
}

int64_t UserAccount::freePaypoint() const {
  if (!userinfo) return 0;
  if (IsAccountServiceLinked()) return userinfo->paypoint_gavrin_free_ref;
  return int64_t{userinfo->paypoint_appstore_free} + userinfo->paypoint_googleplay_free + userinfo->paypoint_free;
}

int64_t UserAccount::GetMoney(RewardType type, int32_t param) const {
  const auto money = Player().user_money().Find(type, param);
  return money ? money->num : 0;
}

RewardType UserAccount::GetMoneyLimitBreakPieceTypeByCardID(int32_t cardid) {
  return GachaPieces::TypeOf(cardid);
}

std::shared_ptr<proto::UserLimitedPointInfo> UserAccount::GetLimitedPointInfo(LimitedPointType type, int32_t id) const {
  return Player().user_limited_point().Find(type, id);
}

int32_t UserAccount::GetLimitedPoint(LimitedPointType type, int32_t param) const {
  const auto info = GetLimitedPointInfo(type, param);
  return info ? UserLimitedPointInfoEx::Point(*info) : 0;
}

std::shared_ptr<proto::UserLimitedPointInfo> UserAccount::staminaInfo() const {
  return GetLimitedPointInfo(LimitedPointType::Stamina, 0);
}

int32_t UserAccount::stamina() const {
  return GetLimitedPoint(LimitedPointType::Stamina, 0);
}

std::shared_ptr<proto::UserLimitedPointInfo> UserAccount::towerQuestStaminaInfo() const {
  return GetLimitedPointInfo(LimitedPointType::StoryTowerStamina, 0);
}

int32_t UserAccount::towerQuestStamina() const {
  return GetLimitedPoint(LimitedPointType::StoryTowerStamina, 0);
}

int32_t UserAccount::GetMaxStamina() const {
  const auto rank = status ? UserRankContainer::Find(status->rank) : nullptr;
  return rank ? rank->maxStamina : 0;
}

float UserAccount::StaminaRate(int32_t now, int32_t max) const {
  if (max == 0 || !status) return 0;
  return now >= max ? 1 : static_cast<float>(now) / static_cast<float>(max);
}

float UserAccount::ExpRate() const {
  if (!status || status->rank == rankMaxInfo.user_rank_max) return 1;
  const auto rank = UserRankContainer::Find(status->rank), next = UserRankContainer::Find(status->rank + 1);
  if (!rank || !next || next->totalExp == rank->totalExp) return 1;
  return static_cast<float>(status->total_exp - rank->totalExp) / static_cast<float>(next->totalExp - rank->totalExp);
}

Found<UserRankRow> UserAccount::GetUserRank(int32_t exp) {
  const UserRankRow* reached = nullptr;
  const auto ranks = UserRankContainer::instance();
  for (int32_t rank = 0; ranks && rank <= static_cast<int32_t>(ranks->items.size()); rank++) {
    const auto row = ranks->Get(rank);
    if (!row) continue;
    if (row->totalExp > exp) break;
    reached = row;
  }
  return reached;
}

int32_t UserAccount::UpdatePrevPlayerExp() {
  return std::exchange(prevPlayerExp_, status ? status->total_exp : 0);
}

void UserAccount::ShowRankup(const Done& callback) {
  if (!rankup) return callback();
  AccountScreens::Current().OpenSystemLevelUp({this, [this, callback] {
                                                 rankup.reset();
                                                 callback();
                                               }});
}

std::vector<int32_t> UserAccount::userTitleList() const {
  std::vector<int32_t> ids;
  if (!status) return ids;
  for (const auto& title : status->select_user_titles.select_user_title_list) ids.push_back(title.select_user_title_id);
  return ids;
}

std::vector<int32_t> UserAccount::userTitleParamList() const {
  std::vector<int32_t> params;
  if (!status) return params;
  for (const auto& title : status->select_user_titles.select_user_title_list) {
    params.push_back(title.select_user_title_param);
  }
  return params;
}

int32_t UserAccount::userTitle() const {
  const std::vector<int32_t> ids = userTitleList();
  return ids.empty() ? -1 : ids[0];
}

int32_t UserAccount::userTitleParam() const {
  const std::vector<int32_t> params = userTitleParamList();
  return params.empty() ? -1 : params[0];
}

void UserAccount::ChangeUserTitle(const std::vector<int32_t>& ids) {
  if (!status) return;
  auto& titles = status->select_user_titles.select_user_title_list;
  if (titles.size() != ids.size()) return;
  for (size_t i = 0; i < std::min<size_t>(titles.size(), 2); i++) titles[i].select_user_title_id = ids[i];
}

std::shared_ptr<proto::UserUserTitleInfo> UserAccount::GetUserTitleInfo(int32_t id) const {
  return Player().user_user_title().Find(id);
}

int32_t UserAccount::GetFavoriteCount() const {
  if (!status) return 0;
  return static_cast<int32_t>(
      std::ranges::count_if(status->home_charas.home_charas, [](const auto& chara) { return chara.cardid > 0; }));
}

UserAccount::FavoriteInfo UserAccount::GetFavoriteInfo(int32_t index) const {
  return {.charaid = GetFavoriteCharaId(index),
          .cardid = GetFavoriteCardId(index),
          .is_effect = GetFavoriteIsEffect(index)};
}

cache::HomeCharaCache UserAccount::GetHomeCharaInfo(int32_t index) const {
  if (!status || static_cast<size_t>(index) >= status->home_charas.home_charas.size()) return {};
  return status->home_charas.home_charas[index];
}

int32_t UserAccount::GetFavoriteCardId(int32_t index) const {
  return GetHomeCharaInfo(index).cardid;
}

int32_t UserAccount::GetHomeCharaCardId(int32_t index) const {
  return GetHomeCharaInfo(index).cardid;
}

bool UserAccount::GetHomeCharaIsEffect(int32_t index) const {
  return GetHomeCharaInfo(index).is_card_effect_on != 0;
}

int32_t UserAccount::GetFavoriteCharaId(int32_t index) const {
  return FindOwnedCard(GetFavoriteCardId(index)).charaid;
}

bool UserAccount::GetFavoriteIsEffect(int32_t index) const {
  return GetFavoriteIsEffectFlag(index) &&
         FindOwnedCard(GetFavoriteCardId(index)).limitBreakCount == LimitBreakPieces::LastLimit;
}

bool UserAccount::GetFavoriteIsEffectFlag(int32_t index) {
  return PlayerPrefsWrapper::GetInt(EffectKey(index), 1) != 0;
}

void UserAccount::SaveFavoriteIsEffectFlag(int32_t index, bool flag) {
  PlayerPrefsWrapper::SetInt(EffectKey(index), flag);
}

void UserAccount::OnDiffUserReceive(const proto::DiffUser&) {
  userinfo = Player().user();
  onUserData.Invoke();
  if (userinfo) PlayerPrefsWrapper::SetUserInfo(*userinfo);
}

void UserAccount::OnDiffUserNameReceive(const proto::DiffUserName&) {
  userNameInfo = Player().user_name();
  if (userNameInfo) PlayerPrefsWrapper::SetUserNameInfo(*userNameInfo);
}

void UserAccount::OnDiffUserStatusReceive(const proto::DiffUserStatus&) {
  status = Player().user_status();
  onUserData.Invoke();
}

void UserAccount::OnDiffUserMoneyReceive(const proto::DiffUserMoney&) {
  onUserData.Invoke();
}

void UserAccount::OnDiffUserPresentBoxCountCacheReceive(const proto::DiffUserPresentBoxCountCache&) {
  onUserData.Invoke();
}

void UserAccount::OnDiffUserRecordReceive(const proto::DiffUserRecord& diff) {
  for (const proto::UserRecordInfo& record : diff.modify) {
    const auto type = static_cast<size_t>(record.record_count_type);
    if (type < recordList.size()) recordList[type] = record.record_total;
  }
}

void UserAccount::OnModifyUserStatus(const std::shared_ptr<proto::UserStatusInfo>& old,
                                     const std::shared_ptr<proto::UserStatusInfo>& modify) {
  prevPlayerExp_ = (old ? old : modify)->total_exp;
  if (!old || old->rank == modify->rank) return;
  if (!rankup) { // else it rises once more before the player has been told
    const auto formerRank = UserRankContainer::Find(old->rank);
    beforeRank = old->rank;
    beforeStaminaMax = formerRank ? formerRank->maxStamina : 0;
  }
  rankup = modify->rank;
}

void UserAccount::OnModifyUserDevice(const std::shared_ptr<proto::UserDeviceInfo>&,
                                     const std::shared_ptr<proto::UserDeviceInfo>& modify) {
  const auto isSet = [&](int bit) { return (modify->push_enable_flag >> bit & 1) != 0; };
  GlobalSettings::Option& option = GlobalSettings::instance()->option;
  option.systemPushAdmin = isSet(1);
  option.systemPushStamina = isSet(2);
  option.systemPushOfficeWorkComplete = isSet(3);
  option.systemPushRescueSignal = isSet(4);
  option.systemPushTowerQuestPoint = isSet(5);
}
