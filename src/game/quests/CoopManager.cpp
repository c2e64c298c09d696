/*
 * Sends the requests of co-op quests, keeps the lists they bring, and works out co-op stamina and
 * when to tell the player about it. Usual and flood quests share each call through SendEither,
 * which picks the request by worker type. What is being played comes from StoryManager's choice or
 * else from the running battle. Changes of stamina set two notice flags, which
 * OpenCommonCoopStaminaGet reads and, once its page is done, clears.
 */
#include "game/quests/CoopManager.h"

#include <algorithm>

#include "data/EnumExtensions.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerFinders.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "game/decks/DeckManager.h"
#include "game/quests/CoopPrices.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Competitions.h"
#include "records/methods/FloodCoop.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "settings/FeatureSettings.h"
#include "settings/GlobalSettings.h"
#include "ui/navigation/PageManager.h"

namespace {

// Counts the extra points as well; a missing entry counts as 0.
int32_t PointsOf(const CoopManager::Point& point) {
  return point ? point->point + point->extra_point : 0;
}

// Sends one of the two, which have the same fields.
template <class Usual, class Flood>
void SendEither(WorkerType type, auto fill, auto receive, const Refused& warning) {
  const engine::Tracked* owner = CoopManager::instance().Get();
  // fill runs before SendEither returns, so callers may let it capture by reference. receive runs
  // only with the reply and has to own what it needs.
  const auto send = [&]<class Request>(Request request) {
    fill(request);
    SocialsvProtoGen::Send(
        request, {owner, [receive](std::shared_ptr<typename Request::Reply> reply) { receive(*reply); }}, warning);
  };
  // Every type other than Coop sends the flood request.
  type == WorkerType::Coop ? send(Usual()) : send(Flood());
}

} // namespace

void CoopManager::OnCreated() {
  PlayerDataHooks::Enter<CoopManager>(this);
  ComponentSingleton::OnCreated();
}

const ToPlay::Coop& CoopManager::chosen() {
  // Static, so that the reference stays good when there is no StoryManager.
  static const ToPlay::Coop none;
  return StoryManager::isValid() ? StoryManager::instance()->toPlay().coop : none;
}

// The player's choice goes first, then a running co-op battle; 0 means neither.
int32_t CoopManager::coopId() {
  if (chosen().coopid != 0) return chosen().coopid;
  const auto battle = DiffResultDataManagerGen::Current().user_battle();
  return battle && EnumExtensions::IsCoop(battle->worker_type) ? battle->battle_contentid : 0;
}

int32_t CoopManager::recentDeckId() const {
  // 0 until the first StartSendCoop; until then the selected deck stands in.
  return recent_deckid != 0 ? recent_deckid : DeckManager::instance()->selectDeckID();
}

void CoopManager::SetComebackInfo(const proto::UserBattleInfo& battle, int32_t room_number) {
  if (!EnumExtensions::IsCoop(battle.worker_type)) return;
  recentRoomNumber = room_number;
  ToPlay::Coop coop;
  coop.coopid = battle.battle_contentid;
  coop.mode = battle.join_type;
  // From here on coopId() gives the quest of the battle that is resumed. Battles of other kinds
  // change nothing.
  StoryManager::instance()->Choose({.battle = battle.worker_type, .coop = coop});
}

// Points into the received list, so it holds only until the next ReceiveCoopList replaces that.
const proto::CoopHistoryInfo* CoopManager::GetCoopHistoryInfo(int32_t coopid) const {
  const auto found = std::ranges::find(recvCoopHistoryInfo, coopid, &proto::CoopHistoryInfo::coopid);
  return found == recvCoopHistoryInfo.end() ? nullptr : &*found;
}

void CoopManager::CheckGetFirstReward(int32_t coopid, GameResult result) {
  const auto found = std::ranges::find(recvCoopInfoList, coopid, &proto::CoopInfo::coopid);
  // Changes only the local list, so the mark goes at once after a win, without fetching the list
  // again.
  if (result == GameResult::Win && found != recvCoopInfoList.end()) found->is_new.clear();
}

void CoopManager::ReceiveCoopList(const engine::Callback<void(const CoopList& list)>& cb, const Refused& warning) {
  SocialsvProtoGen::Send(proto::GetCoopListSendData(),
                         {this,
                          [this, cb](const auto& reply) {
                            // Both lists are stored before the callback, which can then use the
                            // finders here.
                            recvCoopInfoList = reply->coops;
                            recvCoopHistoryInfo = reply->histories;
                            cb(*reply);
                          }},
                         warning);
}

// Requests

void CoopManager::StartSendCoop(WorkerType type, int32_t coopid, int32_t deck_id, const Done& cb,
                                const Refused& warning) {
  // Remembered before the reply, so it stays even when the start is refused.
  recent_deckid = deck_id;
  const auto fill = [&](auto& request) {
    request.coopid = coopid;
    request.select_deckid = deck_id;
  };
  SendEither<proto::StartCoopSendData, proto::StartEventFloodCoopSendData>(
      type, fill, [cb](const auto&) { cb(); }, warning);
}

void CoopManager::EndCoop(WorkerType type, const Done& cb, const Refused& warning) {
  SendEither<proto::EndCoopSendData, proto::EndEventFloodCoopSendData>(
      type, [](auto&) {}, [cb](const auto&) { cb(); }, warning);
}

void CoopManager::SearchRoomByNumber(WorkerType type, int32_t room_number,
                                     const engine::Callback<void(const Rooms& rooms)>& cb, const Refused& warning) {
  SendEither<proto::SearchCoopRoomSendData, proto::SearchEventFloodCoopRoomSendData>(
      type, [&](auto& request) { request.room_number = room_number; }, [cb](const auto& reply) { cb(reply.rooms); },
      warning);
}

bool CoopManager::IsPlaying(WorkerType type) {
  const BattleType battle = type == WorkerType::Coop ? BattleType::Coop : BattleType::EventFloodCoop;
  return UserPlayBattleContentInfoListEx::GetState(battle) != PlayBattleContentState::None;
}

// Stamina

CoopManager::Point CoopManager::GetLimitedPointInfo(LimitedPointType type) {
  return DiffResultDataManagerGen::Current().user_limited_point().Find(type, 0);
}

int32_t CoopManager::coopStaminaPointPurchase() {
  return PointsOf(coopStaminaPurchaseInfo());
}

int32_t CoopManager::coopStaminaPointTotal() {
  return PointsOf(coopStaminaInfo()) + coopStaminaPointPurchase();
}

int32_t CoopManager::coopStaminaPointMax() {
  const Point stamina = coopStaminaInfo();
  return stamina ? stamina->point_max : 0;
}

int32_t CoopManager::coopStaminaTotal() {
  // Points short of a whole unit are dropped here, before the purchased part is added.
  return PointsOf(coopStaminaInfo()) / StaminaUnit + coopStaminaPurchase();
}

int32_t CoopManager::getCoopStaminaBuyRemain() {
  // Only whole units count: room for less than one gives 0.
  return coopStaminaInfo() ? (coopStaminaPointMax() - coopStaminaPointTotal()) / StaminaUnit : 0;
}

int32_t CoopManager::StaminaPrice() {
  const auto* constants = ServerConstants();
  const Point left = coopStaminaBuyCountInfo();
  // The entry counts down, so the difference is how many were bought already: 3 left of 5 asks for
  // the price after 2.
  return constants && left ? CoopStaminaPrice(*constants, left->point_max - left->point) : 0;
}

// The notice

void CoopManager::OnDiffUserLimitedPointReceive(const Point& old, const Point& point) {
  constexpr int32_t nearlyFull = 15 * StaminaUnit;
  // Goes by the plain points alone, without the extra ones.
  const auto isNearlyFull = [](const Point& stamina) { return stamina && stamina->point >= nearlyFull; };
  if (old->type == LimitedPointType::Stamina) {
    // Spending usual stamina while co-op stamina is nearly full forces the notice; gaining it
    // doesn't.
    if (point->point < old->point && isNearlyFull(coopStaminaInfo())) isNeedNotice = isNeedNoticeForce = true;
  } else if (old->type == LimitedPointType::CoopStamina) {
    if (isNearlyFull(point)) {
      isNeedNotice = isNeedNoticeForce = true;
    } else if (!std::exchange(isAddMoneyLimitedPoint_, false)) {
      // Only a newly completed unit counts: if one were 100 points, 190 to 210 would ask for the
      // notice and 110 to 190 would take it back.
      isNeedNotice = point->point / StaminaUnit > old->point / StaminaUnit;
    }
  }
}

// Marks the next gain as bought. The callback in the returned Hold takes the mark away again, in
// case no change has used it.
engine::Hold CoopManager::AddMoneyLimitedPoint() {
  isAddMoneyLimitedPoint_ = true;
  return engine::Hold(engine::Callback<void()>(this, [this] { isAddMoneyLimitedPoint_ = false; }));
}

bool CoopManager::GetCheckDailyCoopStaminaGet() {
  return PlayerPrefsWrapper::GetCheckDaily(KeyCheckDailyCoopStaminaGet);
}

void CoopManager::SetCheckDailyCoopStaminaGet(bool on) {
  PlayerPrefsWrapper::SetCheckDaily(KeyCheckDailyCoopStaminaGet, on);
}

bool CoopManager::IsSkipOpenCommonCoopStaminaGet() const {
  // Goes first, so a forced notice passes over both the player's option and the daily check.
  if (isNeedNoticeForce) return false;
  if (!isNeedNotice || !GlobalSettings::Current().option.systemNoticeCoopStamina) return true;
  // The daily check counts only while its feature is on; otherwise the notice is opened.
  return FeatureEx::IsFix(Feature::Type::CoopStaminaGetDailyCheck) && GetCheckDailyCoopStaminaGet();
}

void CoopManager::OpenCommonCoopStaminaGet(const Done& on_complete) {
  // Skipping still completes at once, so the caller's flow never waits for a page that isn't
  // opened. The flags stay as they are.
  if (IsSkipOpenCommonCoopStaminaGet()) return on_complete();
  PageManager::instance()->OpenCommonCoopStaminaGet({this, [this, on_complete] {
                                                       // Cleared before going on, so that a call from
                                                       // on_complete doesn't open the same notice again.
                                                       ClearCoopStaminaGetNotice();
                                                       on_complete();
                                                     }});
}

void CoopManager::ClearCoopStaminaGetNotice() {
  isNeedNotice = isNeedNoticeForce = false;
}
