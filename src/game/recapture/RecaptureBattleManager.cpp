/*
 * Picks the present event out of the player's cached data, reports the start and end of its
 * battles to the server and opens its pages. UpdateCache has to run first, since the questions
 * about the event answer from recaptureBattleCache and fall back to a plain no or a default while
 * it is null. A battle starts at the chosen place with the selected deck; its end leaves the
 * server's answer in endData before the caller goes on. Refused battles go through
 * CancelRecaptureBattle, which picks the page that follows.
 */
#include "game/recapture/RecaptureBattleManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/tables/BattleTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/UnixTime.h"
#include "game/decks/DeckManager.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "ui/effects/Transitions.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"

// The event as a whole, its battles and its pages. RecaptureMap.cpp has the map, RecaptureLogs.cpp logs and rankings.

namespace {

// As long as nobody has explained the event to the player.
const SpecialWay way("RecaptureBattle", TransitionType::RecaptureBattle, [] {
  // Runs whenever the way is tested, so it looks up manager and event anew and copes with either
  // being absent.
  const auto manager = RecaptureBattleManager::instance();
  const auto event = manager ? manager->recaptureBattleCache : nullptr;
  return event && ScheduleSimpleEx::Available(event->main_schedule) &&
         !TutorialManager::IsPlayedEventTopIDSubTutorial(event->event_topid);
});

void Open(const std::string& page) {
  PageManager::instance()->mainContext->Change(page);
}

} // namespace

void RecaptureBattleManager::UpdateCache(int32_t event_top_id) {
  // Cleared first, so that the old event doesn't linger when no entry fits.
  recaptureBattleCache = nullptr;
  for (const auto& event : DiffResultDataManagerGen::Current().event_top_cache()) {
    // -1 asks for any event. The first entry that fits wins, so the order of the cached list
    // decides between several.
    const bool isAsked = event_top_id == -1 || event->event_topid == event_top_id;
    if (!isAsked || event->recapture_battle.empty() || !EventTopCacheInfoEx::IsAvailable(*event)) continue;
    recaptureBattleCache = event;
    return;
  }
}

bool RecaptureBattleManager::isHeld() const {
  return recaptureBattleCache && EventTopCacheInfoEx::IsHeld(*recaptureBattleCache);
}

bool RecaptureBattleManager::isOpen() const {
  return recaptureBattleCache && EventTopCacheInfoEx::IsOpen(*recaptureBattleCache);
}

int32_t RecaptureBattleManager::startMonth() const {
  // -1 can't be taken for a month, so callers can tell that there is no event.
  return recaptureBattleCache ? UnixTime::FromUnixTime(recaptureBattleCache->main_schedule.start_time).Month() : -1;
}

void RecaptureBattleManager::InitNotifyFirstStartWarnFlag() {
  if (!recaptureBattleCache) return;
  // The preference is kept under the start of the event's schedule, so having been asked once
  // counts for that event only. UpdateNotifyFirstStartWarnFlag writes under the same key; the two
  // must stay alike, or the question would come back.
  const int32_t event = ScheduleSimpleEx::StartHour(recaptureBattleCache->schedule);
  isNotifyFirstStartWarn = !PlayerPrefsWrapper::GetRecaptureBattleStart(event);
}

void RecaptureBattleManager::UpdateNotifyFirstStartWarnFlag() {
  if (!recaptureBattleCache) return;
  // Saved as well as cleared in memory, so that a later InitNotifyFirstStartWarnFlag finds it and
  // leaves the flag off.
  PlayerPrefsWrapper::SetRecaptureBattleStart(ScheduleSimpleEx::StartHour(recaptureBattleCache->schedule));
  isNotifyFirstStartWarn = false;
}

int32_t RecaptureBattleManager::DeckBattleMax() {
  return ServerConstants() ? ServerConstants()->recapture_battle_deck_battle_max_v170 : 0;
}

RecaptureBattleManager::PlaceBonus RecaptureBattleManager::GetPlaceBonus() const {
  const bool isToPlay =
      StoryManager::isValid() && StoryManager::instance()->workerType() == WorkerType::RecaptureBattle;
  // A place may still be chosen while the player is about to play something else; then it gives no
  // bonus.
  const auto location = isToPlay ? GetLocation() : nullptr;
  if (!location) return {};
  // The map's record of the event goes first; without the map, the one in the answer to the last
  // battle's end is used.
  const auto& event = topData ? topData->recapture_battle : endData->recapture_battle;
  const auto battle = BattleContentContainerEx::GetRecaptureBattleBattleContent(
      BattleContentContainer::instance(), location->location_base.recapture_battle_locationid);
  // A place without battle content in the tables gets None, but still the event's label.
  return {battle ? battle->place : FavoritePlace::None, event.favorite_place_rule_label};
}

// Battles

bool RecaptureBattleManager::IsFinishAvailable() const {
  // A no is more than an answer: the message is already open and leads home, so the caller should
  // just stop.
  if (isOpen()) return true;
  PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
  return false;
}

void RecaptureBattleManager::SendStartEventRecaptureBattle(const Done& success, const Refused& warning) {
  const auto location = GetLocation();
  // Without a chosen place nothing is sent, and neither callback runs.
  if (!location) return;
  const proto::StartEventRecaptureBattleSendData request{
      .recapture_battle_locationid = location->location_base.recapture_battle_locationid,
      .select_deckid = DeckManager::instance()->selectDeckID()};
  SocialsvProtoGen::Send(request,
                         {this,
                          [success](std::shared_ptr<proto::StartEventRecaptureBattleReceiveData> reply) {
                            // An answer can arrive and still refuse the battle. Only an empty list
                            // of reasons means that it has begun; otherwise the first reason is
                            // shown and success isn't called.
                            if (reply->cancel_reason.empty()) return success();
                            CancelRecaptureBattle(reply->cancel_reason[0], reply->battle_user.empty()
                                                                               ? ""
                                                                               : AsWritten(reply->battle_user[0].name));
                          }},
                         warning);
}

// A pending return to the home screen goes before everything else.
void RecaptureBattleManager::SendEndEventRecaptureBattle(const Done& success, const Refused& warning,
                                                         int32_t /*send_count*/) {
  const auto leavesForHome = [] { return GameManager::isValid() && GameManager::instance()->IsHomeReturn(); };
  // Neither callback runs in this case, so callers can't count on one of them to end a waiting
  // state.
  if (leavesForHome()) return;
  // The answer to an earlier battle must not be taken for this one's while the request is under
  // way.
  endData = nullptr;
  SocialsvProtoGen::Send(proto::EndEventRecaptureBattleSendData(),
                         {this,
                          [this, success, leavesForHome](auto reply) {
                            // Asked again, because the return home may have come up while the
                            // server was answering.
                            if (leavesForHome()) return;
                            // Stored before success runs, so that the callback can read it.
                            endData = std::move(reply);
                            success();
                          }},
                         warning);
}

void RecaptureBattleManager::CancelRecaptureBattle(RecaptureBattleCancelReason reason, const std::string& opponent) {
  using enum RecaptureBattleCancelReason;
  // For these three reasons the event's page is still the place to go; any other leads home.
  const bool goesOn = reason == Battle || reason == CancelBattle || reason == Complete;
  // The page changes only in the message's callback, after this function has returned, hence
  // goesOn is captured by value.
  PageManager::instance()->OpenSystemMessage(
      Words("recapture_battle_cancel", int32_t(reason), opponent),
      {PageManager::instance().Get(), [goesOn] { Open(goesOn ? std::string(RecaptureBattleTopPage) : "HomeTop"); }});
}

// Pages

// After a battle that didn't count, the map is there by its other name.
void RecaptureBattleManager::BackToMap(std::string_view ev_name, int32_t id) {
  PageContextBase& context = *PageManager::instance()->mainContext;
  // Stops at the first name that can be gone back to, so the event is delivered once. If neither
  // can, nothing happens.
  for (const std::string_view map : {RecaptureBattleTopPage, std::string_view("RecaptureBattleTop")}) {
    if (PageContextBaseEx::BackToAndSendEvent(context, map, ev_name, id)) return;
  }
}

void RecaptureBattleManager::OpenReward() {
  Open("RecaptureBattleReward");
}

void RecaptureBattleManager::OpenRewardBonus() {
  Open("RecaptureBattleRewardBonus");
}

void RecaptureBattleManager::OpenRateNotice() const {
  using namespace GetEventRecaptureBattleTopReceiveDataEx;
  if (!topData) return;
  // At the highest rank there is no next one to announce, so it has a page of its own.
  Open(GetRank(*topData) < GetRankMax(*topData) ? "RecaptureBattleRateNotice" : "RecaptureBattleRateMaxNotice");
}

void RecaptureBattleManager::OpenDrinkNotice() {
  Open("RecaptureBattleDrinkNotice");
}

void RecaptureBattleManager::OpenDifficultyNotice() {
  Open("RecaptureBattleOpenDifficultyNotice");
}

void RecaptureBattleManager::OpenLastBossCutin() {
  Open("RecaptureBattleLastBossCutin");
}

void RecaptureBattleManager::OpenModeConfirm(ModeConfirmFrom from) {
  const PageEvent::Var ev = PageEvent::Make();
  // The origin travels as the plain number in the event's id: 0 for Guild, 1 for Home. Reordering
  // the enum changes what the page receives.
  ev->id = int32_t(from);
  PageManager::instance()->mainContext->Change("RecaptureBattleModeConfirm", ev.obj());
}

bool RecaptureBattleManager::PlayCommonTutorial(const Done& end_cb, const Refused& /*warning_cb*/) {
  // The callback has already run by the time the caller sees false.
  end_cb();
  return false;
}
