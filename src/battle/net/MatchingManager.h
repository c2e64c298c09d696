#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "battle/state/InGame.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/tasks/Task.h"
#include "net/action/messages/CommonMsgPackGen.h"
#include "net/social/Refused.h"
#include "records/methods/Rooms.h"

namespace proto {
struct ArenaBattleHistoryInfo;
struct UserBattleBstgInfo;
} // namespace proto

// Gets rooms on action servers from the social server, for battles of every kind, and tells it how they ended. Start-up
// adds it to the main object.
//
// Without a callback for warnings it tells the player what is wrong and asks whether to try again.
class MatchingManager : public ComponentSingleton<MatchingManager> {
 public:
  using Room = proto::RoomSvForkResponse;
  using Done = engine::Callback<void()>;
  using RoomCallback = engine::Callback<void(const Room& room)>;
  using Failed = std::shared_ptr<proto::FailedActionsvRoomReceiveData>;
  using Finished = std::shared_ptr<proto::FinishActionsvRoomReceiveData>;

  struct Callbacks {
    RoomCallback success;
    Done cancel;  // the player won't go on
    Done failure; // at any warning, before all else
    Done retry;   // the same request goes out again
    Refused warning;
    Refused otherwise{}; // for what has no way of its own; without it that leads to the title
  };

  WorkerType workerType{};      // of the latest room
  bool isAutoReconnect = false; // an interrupted battle is taken up without asking

  struct CreateOptions {
    int32_t storyid = 0;
    bool isRematch = false;
    bool isConnect = true;
  };
  void CreateRoom(WorkerType type, CreateOptions options, const Callbacks& callbacks);
  void CreateRoomOffline(WorkerType type);
  // A place in somebody's room.
  void RoomEntry(WorkerType type, int64_t roomid, const std::string& passwd, const Callbacks& callbacks);
  // The server chooses the room.
  void MatchingRoom(WorkerType type, const Callbacks& callbacks);
  // Takes up an interrupted battle.
  void ComebackRoom(WorkerType type, const Room& room, const RoomCallback& success, const Done& cancel);

  void RoomFinish(const engine::Callback<void(Finished reply)>& success, const Refused& warning = {});
  // Retry may take up the battle that the server still has; there is a room in the reply.
  void RoomFailed(const engine::Callback<void(Failed reply)>& retry, const Done& cancel);
  void ComebackFromFailure(const Room& room); // as soon as no request is under way

  // Battles that the server plays alone.
  void BackstageActionsvRoom(WorkerType type, const Done& success, const Refused& warning);
  void BackstageCheckResultActionsvRoom(WorkerType type, const engine::Callback<void(int64_t roomid)>& success,
                                        const Refused& warning);

  // Null while the server has none of that kind.
  static std::shared_ptr<proto::UserBattleBstgInfo> GetUserBattleBstgInfo(WorkerType type);

  // Fetches the recording of a game of an arena battle, counted from 1, with all that it shows, and plays it. The
  // callback hears whether there is something to see: the player may not want to load it.
  void GetReplayActionsvRoom(WorkerType type, std::shared_ptr<proto::ArenaBattleHistoryInfo> history,
                             int32_t game_count, const engine::Callback<void(bool is_success)>& result,
                             const Refused& warning);
  // Of the text that the server sends; false when it holds no recording.
  bool PlayReplay(WorkerType type, const std::string& data, InGame::ReplayType replayType);

  COMPONENT(MatchingManager, ComponentSingleton<MatchingManager>)

 private:
  using Replay = CommonMsgPackGen::Replay;

  static std::shared_ptr<const Replay> ReadReplay(const std::string& data);

  void SetWorkerType(WorkerType type);
  void ConnectTo(WorkerType type, const Room& room, const RoomCallback& success, const Done& cancel);
  void ComebackAfterFailure(WorkerType type, const RoomCallback& success, const Done& cancel);
  void OnWarning(int64_t code, const std::string& text, WorkerType type, const Callbacks& callbacks, const Done& again);
  engine::Task<> DoComebackFromFailure(Room room);
  engine::Task<> DoRoomFinishAgain(engine::Callback<void(Finished reply)> success, Refused warning);
  engine::Task<> DoReplay(std::shared_ptr<const Replay> replay, WorkerType type, InGame::ReplayType replayType);

  int32_t recomebackCount_ = 0; // battles taken up by themselves, in a row
  float finishWait_ = 0;        // seconds until the server is told again
};
