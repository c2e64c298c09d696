/*
 * Leads on from a battle that several players fought, into a new room or back to the page where
 * such quests are chosen. DoRematch and DoPlayNext both ask the server first which quests are open
 * and look for this one in the reply; the state that comes out decides between a room, a message
 * and the way back. The finished battle is destroyed only after that check, right before the room
 * is asked for. The hold that keeps the page busy is copied into the callbacks, so it lasts beyond
 * the coroutine for as long as one of them is kept.
 */
#include "battle/result/InGameBattleResultTopCommonCoop.h"

#include <algorithm>

#include "battle/result/StoryReturn.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Competitions.h"
#include "records/methods/FloodCoop.h"
#include "shared/quests/QuestMultInformation.h"
#include "ui/navigation/PageManager.h"

using Coop = InGameBattleResultTopCommonCoop;

namespace {

using Coops = std::vector<proto::CoopInfo>;
using CoopList = std::optional<Coops>; // none where it was refused

// Turns both outcomes of a request into one answer, so that the caller awaits a single value. A
// list without entries isn't a refusal: the server replied, and the quest simply won't be found in
// it.
template <class Request>
void Ask(const Request& request, const engine::Tracked* asker, const engine::Answer<CoopList>& answer) {
  SocialsvProtoGen::Send(
      request, {asker, [take = answer.Taker()](std::shared_ptr<typename Request::Reply> reply) { take(reply->coops); }},
      {asker, [take = answer.Taker()](int64_t, const std::string&) { take({}); }});
}

} // namespace

// The order of the tests decides what the player is told. A refused request counts as Failed even
// if the day has changed, and a changed day goes before a quest that is missing from the list. The
// quest comes along only with Open; with the other states it is null.
engine::Task<Coop::Check> Coop::DoCheckCoop() {
  const int32_t coopId = CoopManager::coopId();
  const CoopId id = CoopManager::ParseCoopId(coopId);
  const engine::Answer<CoopList> answer;
  if (id.type == CoopType::Normal) {
    Ask(proto::GetCoopListSendData(), this, answer);
  } else if (id.type == CoopType::EventFlood || id.type == CoopType::EventFloodInfinity) {
    Ask(proto::GetEventFloodCoopTopSendData{.event_topid = id.large}, this, answer);
  } else {
    // Other types have no list to ask for here, so they fail without a request.
    co_return Check{State::Failed, nullptr};
  }
  const CoopList coops = co_await answer;
  if (!coops) co_return Check{State::Failed, nullptr};
  if (GameManager::instance()->IsCalledHome()) co_return Check{State::DateChange, nullptr};
  const auto found = std::ranges::find(*coops, coopId, &proto::CoopInfo::coopid);
  if (found == coops->end()) co_return Check{State::OutSchedule, nullptr};
  // The list ends with this coroutine, so the quest is copied into an object of its own.
  co_return Check{State::Open, std::make_shared<proto::CoopInfo>(*found)};
}

// Before the page is shown

bool Coop::NeedsGetCoopInfo() const {
  return workerType_ == WorkerType::EventFloodCoop && !CoopManager::currentCoopInfo();
}

engine::Task<> Coop::DoGetCoopInfo() {
  // When the check fails nothing is said and the story manager keeps what it had.
  const Check check = co_await DoCheckCoop();
  if (check.coop) StoryManager::instance()->coopToPlay().info = check.coop;
}

bool Coop::NeedsOpenCoopBoostEmpty(bool isEventFloodCoop) {
  return !QuestMultInformation::CanSkip(isEventFloodCoop) && CoopManager::coopStaminaTotal() < 1;
}

// On

void Coop::ChangeOutGameTopPage() {
  StoryReturn::LeaveTo(workerType_ == WorkerType::EventFloodCoop ? "EventFloodCoopTop" : "QuestSelectTop");
}

void Coop::TellError(State state) {
  // The state's number picks the text, so the order of the enum has to match the rows of the
  // table.
  const std::string text = Words("ingame_result_coop_rematch_error", int32_t(state));
  // Without a text there is no message whose closing could lead away, so the page is left at once.
  if (text.empty()) return ChangeOutGameTopPage();
  PageManager::instance()->OpenSystemMessage(text, {this, &Coop::ChangeOutGameTopPage});
}

void Coop::EnterRoom(const std::string& event, const MatchingManager::Room& room) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->name = event;
  ev->Give(room);
  PageManager::instance()->mainContext->Change("QuestMultiRoom", ev.obj());
}

CoopRooms::Callbacks Coop::RoomCallbacks(const std::string& event, const engine::Hold& busy) {
  CoopRooms::Callbacks callbacks;
  // KeepFromHome() runs when the callbacks are made, not when the room is there, so its hold
  // covers the whole wait.
  callbacks.success = {this, [this, event, busy, stays = GameManager::KeepFromHome()](
                                 const MatchingManager::Room& room) { EnterRoom(event, room); }};
  callbacks.start = {this, [this, busy](int64_t, const std::string& text) {
                       AutoManager::instance()->SetError();
                       PageManager::instance()->OpenSystemMessage(text, {this, &Coop::ChangeOutGameTopPage});
                     }};
  // No cancel is set here: the two callers differ in what they do then, and each adds its own.
  return callbacks;
}

// The battle that is over ends here: the new room makes its own.
engine::Task<> Coop::DoRematch() {
  const engine::Hold busy = page_->HoldBusy();
  const Check check = co_await DoCheckCoop();
  if (check.state != State::Open) {
    TellError(check.state);
    co_return;
  }
  // Comes after the check, so that a quest that isn't open is reported while the battle still
  // exists.
  InGameMediator::Destroy();
  CoopRooms::Callbacks callbacks = RoomCallbacks("ToRematch", busy);
  callbacks.cancel = {this, [this, busy] { ChangeOutGameTopPage(); }};
  CoopRooms::RematchCoop(workerType_, callbacks);
}

engine::Task<> Coop::DoPlayNext() {
  const engine::Hold busy = page_->HoldBusy();
  const Check check = co_await DoCheckCoop();
  AutoManager& repeats = *AutoManager::instance();
  // With max 10, a num of 9 goes on and becomes 10 below; at the next result 10 >= 10 ends the
  // series.
  const bool isDone = repeats.autoData && repeats.autoData->num >= repeats.autoData->max;
  // After the last play the way leads back anyway, so a failed check is not reported as an error
  // of the series.
  if (!isDone) {
    if (check.state == State::Failed) repeats.SetError();
    if (check.state == State::DateChange) repeats.DateChange();
    if (check.state == State::OutSchedule) repeats.OutSchedule();
  }
  if (isDone || !repeats.isPlay()) {
    AutoManager::CloseAutoCoopCancel();
    if (repeats.isPause()) repeats.Clear(); // the player was about to stop it
    ChangeOutGameTopPage();
    co_return;
  }
  repeats.autoData->num++;
  InGameMediator::Destroy();
  CoopRooms::Callbacks callbacks = RoomCallbacks("ToPlacement", busy);
  // Replaces the shared callback: the page is left at once instead of when the message is closed,
  // since nobody may be there to close it.
  callbacks.start = {this, [this, busy](int64_t, const std::string& text) {
                       AutoManager::instance()->SetError();
                       PageManager::instance()->OpenSystemMessage(text);
                       ChangeOutGameTopPage();
                     }};
  callbacks.cancel = {&repeats, [&repeats, busy] { repeats.Clear(); }}; // this page can be used again
  CoopRooms::StartCoop(workerType_, check.coop->coopid, repeats.autoData->deckID, callbacks);
}
