/*
 * Takes a player from the choice of a coop battle into a room, and back out when that fails.
 * StartCoop first registers the play with the server, and only then does GetRoom create, enter or
 * match a room, depending on the chosen mode. The room number is kept in CoopManager so that a
 * guest can look for the host's next room in a rematch. Paths that give up close the play with
 * EndCoop if one is running and destroy the InGameMediator.
 */
#include "battle/net/CoopRooms.h"

#include <optional>

#include "battle/state/InGameMediator.h"
#include "data/tables/TextTables.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "shared/download/DownloadManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Connecting.h"

namespace CoopRooms {
namespace {

// What became of one look for a room.
struct Search {
  // It is reset before each look; done without a room means that nothing was found or that the
  // request failed.
  bool isDone = false;
  std::optional<proto::CoopRoomInfo> room;
};

// The host may take some seconds to open it.
engine::Task<> ReJoinRoom(WorkerType type, Callbacks callbacks) {
  // The pause comes before every look but the first, so seven looks include 12 seconds of pauses
  // besides the time of the requests.
  constexpr int attempts = 7;
  constexpr float pause = 2;
  CoopManager& coop = *CoopManager::instance();
  // Zero means that no room number is known, so there is nothing to look for.
  if (coop.recentRoomNumber == 0) co_return callbacks.cancel();

  // The callbacks share ownership, so an answer can still be written after this task has ended.
  auto search = std::make_shared<Search>();
  {
    // The inner block ends the waiting mark and the busy display before the next step or the
    // message.
    const engine::ScopedValue waiting(coop.isWaitingRejoinRoom, true);
    const engine::Hold shown = Connecting::HoldBusy();
    for (int attempt = 0; attempt < attempts && !search->room; attempt++) {
      if (attempt > 0) co_await engine::Seconds(pause);
      search->isDone = false;
      coop.SearchRoomByNumber(type, coop.recentRoomNumber,
                              {&coop,
                               [search](const CoopManager::Rooms& rooms) {
                                 search->isDone = true;
                                 if (!rooms.empty()) search->room = rooms[0];
                               }},
                              {&coop, [search](int64_t, const std::string&) { search->isDone = true; }});
      co_await engine::Until([search] { return search->isDone; });
    }
  }
  if (search->room) {
    // The found room becomes the chosen one before StartCoop, because GetRoom reads the choice
    // again.
    StoryManager::instance()->Choose(StoryManager::instance()->toPlay().WithCoop(ToPlay::Coop(*search->room)));
    co_return StartCoop(type, search->room->coop.coopid, coop.recentDeckId(), callbacks);
  }
  PageManager::instance()->OpenSystemMessage(Words("freequest_rematch_warn", 3), callbacks.cancel);
}

// What was begun for the room ends when the player doesn't get there: a flood gives its tickets back.
Callbacks EndingPlay(WorkerType type, Callbacks callbacks) {
  CoopManager* coop = CoopManager::instance().Get();
  const auto end = [coop, type](const Done& then) {
    InGameMediator::Destroy();
    // If no play of this type is running, there is nothing to give back and the caller is told at
    // once.
    if (!CoopManager::IsPlaying(type)) return then();
    // Failure to end the play leads on as well, so the caller isn't left without an answer.
    coop->EndCoop(type, then, {coop, [then](int64_t, const std::string&) { then(); }});
  };
  // Only cancel and start are wrapped; the other callbacks reach the caller unchanged.
  callbacks.cancel = {coop, [end, then = callbacks.cancel] { end(then); }};
  callbacks.start = {coop, [coop, end, then = callbacks.start](int64_t code, const std::string& text) {
                       end({coop, [=] { then(code, text); }});
                     }};
  return callbacks;
}

void GetRoom(WorkerType type, const Callbacks& given, bool is_rematch) {
  CoopManager& coop = *CoopManager::instance();
  MatchingManager& matching = *MatchingManager::instance();
  const Callbacks callbacks = EndingPlay(type, given);
  InGameMediator::Create(false, InGame::ReplayType::None);
  MatchingManager::Callbacks numbered = callbacks;
  // The number is noted before the caller hears of the success.
  numbered.success = {&coop, [&coop, success = callbacks.success](const MatchingManager::Room& room) {
                        coop.recentRoomNumber = room.number;
                        success(room);
                      }};
  const ToPlay::Coop chosen = CoopManager::chosen(); // the battle of another kind before it may still be known
  switch (chosen.mode) {
    case BattleJoinType::Create:
      return matching.CreateRoom(type, {.isRematch = is_rematch}, numbered);
    case BattleJoinType::Reserve:
      // In a rematch, a guest can't use the old room and looks for a new one under the recent
      // number.
      if (is_rematch) return void(coop.StartTask(ReJoinRoom(type, callbacks)));
      numbered.warning = callbacks.start;
      return matching.RoomEntry(type, chosen.roomid, chosen.passwd, numbered);
    case BattleJoinType::Matching: // nobody is called into a room that the server has chosen: its number stays unknown
      numbered.success = {
          &coop, [success = callbacks.success](const MatchingManager::Room&) { success(MatchingManager::Room()); }};
      return matching.MatchingRoom(type, numbered);
    default: // the player has left: nothing may stay begun
      InGameMediator::Destroy();
      // The caller hears of the failure only after EndCoop has answered, whether that worked or
      // not.
      const auto fail = callbacks.failure;
      coop.EndCoop(type, fail, {&coop, [fail](int64_t, const std::string&) { fail(); }});
  }
}

// Whoever chooses next begins anew.
void Leave(PageBase& page, const char* to, const ToPlay& others) {
  // The new choice replaces the old one here, so whatever is needed from the old one must be read
  // before this call.
  StoryManager::instance()->Choose(others);
  InGameMediator::Destroy();
  if (AutoManager::isValid()) AutoManager::instance()->SetError();
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = page.hierarchyData->name;
  ev->id = others.event;
  page.hierarchyData->context->Change(to, ev.obj());
}

} // namespace

void CheckCoop(WorkerType type, const engine::Callback<void(bool isYes)>& cb) {
  DownloadManager& downloads = *DownloadManager::instance();
  // Every type other than Coop is handled as an event flood, here and in LoadStartCoop.
  type == WorkerType::Coop ? downloads.CheckStartCoop(cb) : downloads.CheckStartEventFloodCoop(cb);
}

void LoadStartCoop(WorkerType type, const Done& cb) {
  DownloadManager& downloads = *DownloadManager::instance();
  type == WorkerType::Coop ? downloads.LoadStartCoop(cb) : downloads.LoadStartEventFloodCoop(cb);
}

void StartCoop(WorkerType type, int32_t coopid, int32_t deck_id, const Callbacks& callbacks, bool is_rematch) {
  CoopManager& coop = *CoopManager::instance();
  // No room is sought until the server has accepted the start; a refusal goes to callbacks.start.
  coop.StartSendCoop(type, coopid, deck_id,
                     {&coop, [type, callbacks, is_rematch] { GetRoom(type, callbacks, is_rematch); }}, callbacks.start);
}

void RematchCoop(WorkerType type, const Callbacks& callbacks) {
  const CoopManager& coop = *CoopManager::instance();
  // The same battle and the same deck are used again; the flag makes GetRoom treat it as a
  // rematch.
  StartCoop(type, coop.coopId(), coop.recentDeckId(), callbacks, true);
}

void ChangePageTop(PageBase& page) {
  // The coop id is read before Leave overwrites the choice. For a flood, its large part is the
  // event whose top page opens.
  const auto id = CoopManager::ParseCoopId(CoopManager::chosen().coopid);
  const bool isFlood = id.type == CoopType::EventFlood || id.type == CoopType::EventFloodInfinity;
  isFlood ? ChangeEventFloodCoopTop(page, id.large) : ChangeQuestSelectTop(page);
}

void ChangeQuestSelectTop(PageBase& page) {
  Leave(page, "QuestSelectTop", {WorkerType::Coop});
}

void ChangeEventFloodCoopTop(PageBase& page, int32_t event_topid) {
  Leave(page, "EventFloodCoopTop", {.battle = WorkerType::EventFloodCoop, .event = event_topid});
}

void CancelRetry(WorkerType type) {
  CoopManager& coop = *CoopManager::instance();
  const Done leave(&coop, [] {
    // The page is looked up when the callback runs, as another one may be on top by then.
    if (PageBase* page = PageManager::instance()->mainContext->TopPage()) ChangePageTop(*page);
  });
  if (!CoopManager::IsPlaying(type)) return leave();
  // On failure the player sees the text first, and closing the message leads to the same page
  // change.
  coop.EndCoop(type, leave, {&coop, [leave](int64_t, const std::string& text) {
                               PageManager::instance()->OpenSystemMessage(text, leave);
                             }});
}

} // namespace CoopRooms
