/*
 * Gets a room from the social server, connects a battle to it and finds a way on when that fails.
 * Creating, matching and joining online all end in ConnectTo. When that connection fails, control
 * goes through ComebackAfterFailure and RoomFailed to ComebackRoom, which calls ConnectTo again;
 * recomebackCount_ bounds this circle while it turns without asking the player. RoomFinish reports
 * the end of a battle and spaces its own repeats with finishWait_. Recordings go another way: they
 * are decoded, checked and fed to an offline battle in portions, frame by frame.
 */
#include "battle/net/MatchingManager.h"

#include <algorithm>

#include "battle/net/InGameActionsvClient.h"
#include "battle/net/RoomMessages.h"
#include "battle/screen/BattleScreens.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameMediator.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "game/decks/DeckManager.h"
#include "game/story/StoryManager.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "net/crypt/Base64.h"
#include "net/http/HttpClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/data/Arena.h"
#include "records/player/Battles.h"
#include "shared/download/DownloadManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/navigation/PageManager.h"

namespace {

// The count starts at 0, so five comebacks run by themselves. The sixth failure in a row finds 5
// >= 5 and ends in the reset.
constexpr int32_t recomebackMax = 5;

// Validity is asked first because the manager is dereferenced right after. Without a battle the
// answer is false, and the request goes to the server.
bool IsOfflineBattle() {
  return InGameMediator::isValid() && InGameExtension::IsOffline(*InGameMediator::manager());
}

} // namespace

void MatchingManager::SetWorkerType(WorkerType type) {
  workerType = type;
  if (StoryManager::isValid()) {
    // The story manager is told Story for an event boss, while workerType and the mediator keep
    // the real type.
    StoryManager::instance()->ChooseBattle(type == WorkerType::EventBoss ? WorkerType::Story : type);
  }
  InGameMediator::OnSetWorkerType(type);
}

// Into the battle, which is made when there is none.
void MatchingManager::ConnectTo(WorkerType type, const Room& room, const RoomCallback& success, const Done& cancel) {
  InGameMediator::Create(false, InGame::ReplayType::None);
  // Callers may have set the type before there was a battle. It is set again after Create, so that
  // the mediator hears it with the battle in place.
  SetWorkerType(type);
  InGameMediator::ConnectToActionSv(room, {this, [this, type, room, success, cancel](bool is_success) {
                                             if (!is_success) return ComebackAfterFailure(type, success, cancel);
                                             success(room);
                                           }});
}

void MatchingManager::ComebackAfterFailure(WorkerType type, const RoomCallback& success, const Done& cancel) {
  const auto retry = [this, type, success, cancel](Failed reply) {
    // front() needs a room in the reply. RoomFailed keeps that rule: it calls retry only after it
    // has found comeback_res not empty.
    ComebackRoom(type, reply->comeback_res.front(), success, cancel);
  };
  RoomFailed({this, retry}, cancel);
}

void MatchingManager::CreateRoom(WorkerType type, CreateOptions options, const Callbacks& callbacks) {
  // A new request starts a new series, so comebacks of an earlier battle don't use up the five of
  // this one.
  recomebackCount_ = 0;
  SetWorkerType(type);
  // Offline there is no room to ask for, and none of the callbacks is called.
  if (IsOfflineBattle()) return CreateRoomOffline(type);

  proto::CreateActionsvRoomSendData request{.worker_type = type, .storyid = options.storyid};
  if (options.isRematch) request.is_rematch = {1};
  const auto receive = [this, type, options, callbacks](std::shared_ptr<proto::CreateActionsvRoomReceiveData> reply) {
    // Without isConnect the caller just receives the room; no battle is made or connected here.
    options.isConnect ? ConnectTo(type, reply->res, callbacks.success, callbacks.cancel)
                      : callbacks.success(reply->res);
  };
  // The order matters: `failure` first, then `cancel` for callers who wanted only the room, even
  // if they gave a `warning`. After that the caller's own `warning` replaces the standard handling
  // in OnWarning.
  const auto warn = [this, type, options, callbacks](int64_t code, const std::string& text) {
    callbacks.failure();
    if (!options.isConnect) return callbacks.cancel();
    if (callbacks.warning) return callbacks.warning(code, text);
    OnWarning(code, text, type, callbacks, {this, [this, type, options, callbacks] {
                                              CreateOptions again = options;
                                              // The second try asks for an ordinary room, since
                                              // the mark for a rematch would be sent again
                                              // otherwise.
                                              again.isRematch = false;
                                              CreateRoom(type, again, callbacks);
                                            }});
  };
  SocialsvProtoGen::Send(request, {this, receive}, {this, warn});
}

void MatchingManager::CreateRoomOffline(WorkerType type) {
  // DoReplay comes here without passing through CreateRoom, so the type has to be set here too.
  SetWorkerType(type);
  InGameMediator::ConnectToActionSv({}, {});
}

void MatchingManager::RoomEntry(WorkerType type, int64_t roomid, const std::string& passwd,
                                const Callbacks& callbacks) {
  SetWorkerType(type);
  const auto receive = [this, type, callbacks](std::shared_ptr<proto::ReserveActionsvRoomReceiveData> reply) {
    ConnectTo(type, reply->res, callbacks.success, callbacks.cancel);
  };
  // A refusal goes straight to the caller's `warning`; OnWarning has no part in it.
  SocialsvProtoGen::Send(proto::ReserveActionsvRoomSendData{roomid, passwd}, {this, receive}, callbacks.warning);
}

void MatchingManager::MatchingRoom(WorkerType type, const Callbacks& callbacks) {
  recomebackCount_ = 0;
  SetWorkerType(type);
  const auto receive = [this, type, callbacks](std::shared_ptr<proto::MatchingActionsvRoomReceiveData> reply) {
    ConnectTo(type, reply->res, callbacks.success, callbacks.cancel);
  };
  const auto warn = [this, type, callbacks](int64_t code, const std::string& text) {
    callbacks.failure();
    if (callbacks.warning) return callbacks.warning(code, text);
    // Trying again runs the whole method anew, which also puts the count of comebacks back to 0.
    OnWarning(code, text, type, callbacks, {this, [this, type, callbacks] { MatchingRoom(type, callbacks); }});
  };
  SocialsvProtoGen::Send(proto::MatchingActionsvRoomSendData{type}, {this, receive}, {this, warn});
}

// Chooses the way on by the server's code: a rematch that came too late ends in `cancel`, a full
// room or a failed match can be tried again, and a player who is already in a room is led back to
// it. Other codes go to `otherwise`, or to the message and reset when that is empty.
void MatchingManager::OnWarning(int64_t code, const std::string& text, WorkerType type, const Callbacks& callbacks,
                                const Done& again) {
  switch (SvErr(code)) {
    case SvErr::RoomRematchTimeOverWarn:
      return PageManager::instance()->OpenSystemMessage(Words("freequest_rematch_warn", 1), callbacks.cancel);
    case SvErr::RoomFullWarn:
    case SvErr::RoomMatchingFailedWarn:
      return RoomMessages::AskToTryAgain({this,
                                          [retry = callbacks.retry, again] {
                                            // The caller hears of the retry before the request
                                            // goes out, so it can prepare for a new answer.
                                            retry();
                                            again();
                                          }},
                                         callbacks.cancel);
    case SvErr::RoomInAlreadyWarn: // the battle goes on there
      return ComebackAfterFailure(type, callbacks.success, callbacks.cancel);
    default:
      return callbacks.otherwise ? callbacks.otherwise(code, text) : RoomMessages::OpenMessageAndReset();
  }
}

void MatchingManager::ComebackRoom(WorkerType type, const Room& room, const RoomCallback& success, const Done& cancel) {
  if (DeckManager::isValid()) DeckManager::instance()->InitDeck(DeckType::Common);
  // The count returns to 0 only once a connection stands; a failure leaves it, so failures in a
  // row add up. After a failure this callback is itself passed on as `success` and wrapped once
  // more, so the caller's own is still reached at the end.
  const auto connected = [this, success](const Room& joined) {
    recomebackCount_ = 0;
    success(joined);
  };
  ConnectTo(type, room, {this, connected}, cancel);
}

void MatchingManager::RoomFinish(const engine::Callback<void(Finished reply)>& success, const Refused& warning) {
  if (IsOfflineBattle()) {
    // The caller gets an empty reply rather than null. As in the online case, it hears of the end
    // before the mediator does.
    success(std::make_shared<proto::FinishActionsvRoomReceiveData>());
    return InGameMediator::OnEndGame();
  }
  const auto receive = [this, success](Finished reply) {
    // The next battle that meets a busy server starts again with the shortest wait.
    finishWait_ = 0;
    success(reply);
    InGameMediator::OnEndGame();
  };
  // isHeard is fixed now, while the caller is still there. If it were tested on arrival, a
  // `warning` whose owner has gone would look like one that was not given, and the player would be
  // asked for nothing.
  const auto warn = [this, success, warning, isHeard = warning != nullptr](int64_t code, const std::string& text) {
    if (SvErr(code) == SvErr::RaidNotLockRaidRescueBoardWarn) {
      return void(StartTask(DoRoomFinishAgain(success, warning)));
    }
    if (isHeard) return warning(code, text); // nobody hears it when who asked is gone
    RoomMessages::AskToTryAgain({this, [this, success] { RoomFinish(success); }}, {}); // else it would never end
  };
  SocialsvProtoGen::Send(proto::FinishActionsvRoomSendData(), {this, receive}, {this, warn});
}

// The server is busy with the same battle of others. It is asked less and less often.
engine::Task<> MatchingManager::DoRoomFinishAgain(engine::Callback<void(Finished reply)> success, Refused warning) {
  constexpr float longestWait = 8;
  // From 0 the clamp lifts the first wait to 0.25 seconds. Then it doubles: 0.5, 1, 2, 4, 8, and
  // it stays at 8.
  finishWait_ = std::clamp(finishWait_ * 2, 0.25f, longestWait);
  // Unscaled time keeps the wait the same when the game's clock is slowed or stopped.
  co_await engine::UnscaledSeconds(finishWait_);
  RoomFinish(success, warning);
}

void MatchingManager::RoomFailed(const engine::Callback<void(Failed reply)>& retry, const Done& cancel) {
  const auto receive = [this, retry, cancel](Failed reply) {
    // Either there is no battle to return to or the automatic tries are used up. The caller's
    // `cancel` runs before the message opens.
    if (reply->comeback_res.empty() || recomebackCount_ >= recomebackMax) {
      recomebackCount_ = 0;
      cancel();
      return RoomMessages::OpenMessageAndReset();
    }
    if (isAutoReconnect) {
      recomebackCount_++;
      return retry(reply);
    }
    // Once the player is asked, the series of automatic tries is over.
    recomebackCount_ = 0;
    // The shared reply is captured so that its room still exists when the player answers, however
    // late.
    RoomMessages::AskToTryAgain({this, [retry, reply] { retry(reply); }}, cancel);
  };
  const auto warn = [this, retry, cancel](int64_t, const std::string&) {
    // Here the report itself failed, so there is no room to return to yet. A yes sends the report
    // again without touching the count.
    RoomMessages::AskToTryAgain({this, [this, retry, cancel] { RoomFailed(retry, cancel); }}, cancel);
  };
  SocialsvProtoGen::Send(proto::FailedActionsvRoomSendData(), {this, receive}, {this, warn});
}

void MatchingManager::ComebackFromFailure(const Room& room) {
  StartTask(DoComebackFromFailure(room));
}

// The room is taken by value, because the caller's reference may be gone when the wait ends.
// workerType is read after the wait as well, so the latest type counts.
engine::Task<> MatchingManager::DoComebackFromFailure(Room room) {
  co_await engine::Until(&HttpClient::isIdle);
  ComebackRoom(workerType, room, {}, {});
}

void MatchingManager::BackstageActionsvRoom(WorkerType type, const Done& success, const Refused& warning) {
  const auto receive = [success](std::shared_ptr<proto::BackstageActionsvRoomReceiveData>) { success(); };
  SocialsvProtoGen::Send(proto::BackstageActionsvRoomSendData{type}, {this, receive}, warning);
}

void MatchingManager::BackstageCheckResultActionsvRoom(WorkerType type,
                                                       const engine::Callback<void(int64_t roomid)>& success,
                                                       const Refused& warning) {
  const auto receive = [success](std::shared_ptr<proto::BackstageCheckResultActionsvRoomReceiveData> reply) {
    success(reply->roomid);
  };
  SocialsvProtoGen::Send(proto::BackstageCheckResultActionsvRoomSendData{type}, {this, receive}, warning);
}

std::shared_ptr<proto::UserBattleBstgInfo> MatchingManager::GetUserBattleBstgInfo(WorkerType type) {
  return DiffResultDataManagerGen::Current().user_battle_bstg().Find(type);
}

void MatchingManager::GetReplayActionsvRoom(WorkerType type, std::shared_ptr<proto::ArenaBattleHistoryInfo> history,
                                            int32_t game_count, const engine::Callback<void(bool is_success)>& result,
                                            const Refused& warning) {
  // The callbacks are written in reverse order. At run time `fetch` sends the request, `receive`
  // decodes the reply, and `play` starts the battle after the download manager has loaded what is
  // needed.
  const auto receive = [this, type, result](std::shared_ptr<proto::ReplayActionsvRoomReceiveData> reply) {
    const auto replay = ReadReplay(reply->data);
    if (!replay) return result(false);
    const auto play = [this, type, result, replay] {
      result(true);
      StartTask(DoReplay(replay, type, InGame::ReplayType::Normal));
    };
    DownloadManager::isValid() ? DownloadManager::instance()->LoadStartReplay(type, {this, play}) : play();
  };
  // Built before `history` is moved away below, since it takes the roomid from there.
  const proto::ReplayActionsvRoomSendData request{history->roomid, game_count};
  const auto fetch = [this, request, result, warning, receive](bool isReady) {
    if (!isReady) return result(false);
    SocialsvProtoGen::Send(request, {this, receive}, warning);
  };
  if (!DownloadManager::isValid()) return fetch(true);
  DownloadManager::instance()->CheckStartReplay(type, std::move(history), game_count, {this, fetch});
}

// Null when it holds no recording.
std::shared_ptr<const MatchingManager::Replay> MatchingManager::ReadReplay(const std::string& data) {
  auto replay = std::make_shared<Replay>();
  if (!engine::FromMessagePack(Base64::Decode(data), *replay)) return nullptr;
  // The cast turns a negative position into a huge one, so one comparison covers both ends: with 3
  // pieces, 0 to 2 pass, 3 and -1 fail. DoReplay relies on this and indexes without a check. An
  // empty order passes.
  const auto isPosition = [&](int32_t position) { return size_t(position) < replay->pack_dict.size(); };
  return std::ranges::all_of(replay->play_order_for_pack_dict, isPosition) ? replay : nullptr;
}

bool MatchingManager::PlayReplay(WorkerType type, const std::string& data, InGame::ReplayType replayType) {
  const auto replay = ReadReplay(data);
  // The task runs on its own, so the result says that the data could be read, not that the replay
  // has ended.
  if (replay) StartTask(DoReplay(replay, type, replayType));
  return replay != nullptr;
}

engine::Task<> MatchingManager::DoReplay(std::shared_ptr<const Replay> replay, WorkerType type,
                                         InGame::ReplayType replayType) {
  const engine::Hold pages = BattleScreens::BlockPageChange();
  Network::instance()->HandshakeActionsvOffline();
  InGameMediator::CreateReplay(replayType);
  // Becomes false when the battle goes away, which can happen during any wait for a frame below.
  const engine::Ref<InGameManager> battle = InGameManager::instance();
  CreateRoomOffline(type);

  // Nothing is handed out before everything is there.
  const engine::Hold polling([] {
    // Runs on each way out of the coroutine, also when the battle has gone, so the connection is
    // looked up anew and may be null. It is set up before the pause begins, so that no exit leaves
    // polling stopped.
    if (Pelmo::ActionsvClient* act = Network::iact()) act->pausePolling = false;
  });
  Network::iact()->pausePolling = true;
  const int32_t most = InGameSettings::Current().network.replayUnpackFrameMax;
  // A setting of 0 or less falls back to 200, which also keeps the remainder below from dividing
  // by 0.
  const int32_t piecesAFrame = most > 0 ? most : 200;
  int32_t count = 0;
  for (int32_t position : replay->play_order_for_pack_dict) {
    // Waits before the first piece and then after every full portion: with 200 a frame, 450 pieces
    // take three waits, before pieces 0, 200 and 400.
    if (count++ % piecesAFrame == 0) co_await engine::NextFrame();
    if (!battle) co_return;
    const std::vector<uint8_t>& piece = replay->pack_dict[position];
    const std::string_view bytes(reinterpret_cast<const char*>(piece.data()), piece.size());
    // A result of 0 ends the feeding early. Polling then resumes with the pieces that were taken
    // up to there.
    if (Network::iact()->UnpackStream(bytes, false) == 0) break;
  }
}
