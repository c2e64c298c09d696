/*
 * Fetches the map, finds the chosen place on it, and starts or refuses a battle there. The parts
 * share topData and selectStageNo: the map has to arrive before GetLocation finds anything, and
 * both the bonus and the start of a battle go through GetLocation. While the map is being fetched
 * they therefore do nothing or give an empty result. A refusal by the server ends in a message and
 * a change of page instead of the success callback.
 */
#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/BattleTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "game/decks/DeckManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "ui/navigation/PageManager.h"

// The places of the map, and how a battle begins there.

void RecaptureBattleManager::SendGetEventRecaptureBattleTop(int32_t event_top_id, const Done& cb,
                                                            const WarningCallback& warning) {
  // Dropped before the request, so nobody works with an outdated map meanwhile; GetLocation gives
  // null until the answer is in.
  topData = nullptr;
  SocialsvProtoGen::Send(proto::GetEventRecaptureBattleTopSendData{event_top_id},
                         {this,
                          [this, cb](auto reply) {
                            topData = std::move(reply);
                            // 0 means that nothing is chosen yet, and the place of the last battle
                            // is taken. A choice already made outlasts a new fetch of the map.
                            if (selectStageNo == 0) selectStageNo = topData->last_battle_number;
                            // Comes last, so that the callback finds both the map and the chosen
                            // place set.
                            cb();
                          }},
                         warning);
}

std::shared_ptr<const proto::RecaptureBattleLocationInfo> RecaptureBattleManager::GetLocation() const {
  if (!topData) return nullptr;
  const auto location = std::ranges::find(topData->locations, selectStageNo,
                                          [](const auto& place) { return place.location_base.number; });
  // The result points at one place but shares ownership of the whole map, so it stays valid after
  // topData is replaced. For an unknown number the pointer inside is null and the result tests
  // false, though it still holds the map.
  return {topData, location != topData->locations.end() ? &*location : nullptr};
}

RecaptureBattleManager::PlaceBonus RecaptureBattleManager::GetPlaceBonus() const {
  const bool isToPlay =
      StoryManager::isValid() && StoryManager::instance()->workerType() == WorkerType::RecaptureBattle;
  // The choice of a place outlives the battle, so the kind of battle is checked before the place
  // is looked at.
  const auto location = isToPlay ? GetLocation() : nullptr;
  if (!location) return {};
  const auto battle = BattleContentContainerEx::GetRecaptureBattleBattleContent(
      BattleContentContainer::instance(), location->location_base.recapture_battle_locationid);
  // topData needs no check here: GetLocation finds a place only on a map that is there.
  return {battle ? battle->place : FavoritePlace::None, topData->recapture_battle.favorite_place_rule_label};
}

bool RecaptureBattleManager::IsFinishAvailable() const {
  // The main schedule decides. Once it is over, or without an event, the message is opened here
  // and the caller only has to stop.
  if (recaptureBattleCache && ScheduleSimpleEx::Available(recaptureBattleCache->main_schedule)) return true;
  PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
  return false;
}

void RecaptureBattleManager::SendStartEventRecaptureBattle(const Done& success, const WarningCallback& warning) {
  const auto location = GetLocation();
  if (!location) return;
  // selectStageNo is the number on the map; the server is told the id of the place, which is read
  // from its record.
  const proto::StartEventRecaptureBattleSendData request{
      .recapture_battle_locationid = location->location_base.recapture_battle_locationid,
      .select_deckid = DeckManager::instance()->selectDeckID};
  SocialsvProtoGen::Send(request,
                         {this,
                          [success](std::shared_ptr<proto::StartEventRecaptureBattleReceiveData> reply) {
                            // Success runs only without a reason to cancel. When there are
                            // several, the first decides.
                            if (reply->cancel_reason.empty()) return success();
                            CancelRecaptureBattle(reply->cancel_reason[0],
                                                  reply->battle_user.empty() ? "" : reply->battle_user[0].name);
                          }},
                         warning);
}

void RecaptureBattleManager::CancelRecaptureBattle(RecaptureBattleCancelReason reason, const std::string& opponent) {
  using enum RecaptureBattleCancelReason;
  // Decides where the message leads: to the event's page for these three reasons, else home.
  const bool goesOn = reason == Battle || reason == CancelBattle || reason == Complete;
  const engine::Ref<PageManager> pages = PageManager::instance();
  pages->OpenSystemMessage(
      Words("recapture_battle_cancel", int32_t(reason), opponent),
      {pages.Get(), [pages, goesOn] { pages->mainContext->Change(goesOn ? "RecaptureBattleInfoTop" : "HomeTop"); }});
}
