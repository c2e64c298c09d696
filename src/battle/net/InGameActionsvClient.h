#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/state/InGameDirector.h"
#include "battle/state/InGameManager.h"
#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"
#include "net/action/messages/ActionsvMsgPackGen.h"
#include "net/action/messages/ActionsvUserMsgPackGen.h"
#include "records/data/Battle.h"
#include "shared/quests/StampRoom.h"

class InGameCardHandler;
class InGameGameHandler;
class InGameMultiHandler;
class InGamePlayerHandler;
class InGameUserHandler;

// A battle's line to the action server: joins the booked room, has a handler for everybody whom the server speaks of,
// and connects again when the line was lost. A battle without a server has the same handlers, at the hub of the replay
// or of the simulator.
class InGameActionsvClient : public StampRoom {
 public:
  using Connected = engine::Callback<void(bool is_success)>;

  explicit InGameActionsvClient(InGameManager& manager);
  ~InGameActionsvClient() override;

  InGameManager& manager;
  proto::RoomSvForkResponse roomSv; // its tokens are those of the latest join
  std::unique_ptr<InGameUserHandler> ownUserHandler;
  std::unique_ptr<InGameGameHandler> ownGameHandler;
  std::unique_ptr<InGameMultiHandler> ownMultiHandler;
  std::map<int32_t, std::unique_ptr<InGameUserHandler>> userHandlers; // of the other users
  std::map<int32_t, std::unique_ptr<InGamePlayerHandler>> playerHandlers;
  std::map<int32_t, std::unique_ptr<InGameCardHandler>> cardHandlers;

  bool needsSkipDirection = false; // messages are taken in without being shown
  bool needsSkipBattle = false;    // the player has given up: they are not even taken in
  InGameCard* lastActionCard = nullptr;
  uint32_t multiRematchLimitTime = 0; // Unix time

  // Where the handlers hear and speak.
  Pelmo::PacketHub& hub() const;
  // The direction that holds back all later messages.
  InGameDirectionActor& instantPacketActor() const;
  // The message waits for another one that the lost connection will not bring any more.
  bool IsPartnerLost(const Pelmo::IPacketData& data) const;

  // Without a room it joins the last one again.
  void Connect(const proto::RoomSvForkResponse* room, const Connected& cb);
  // For good; what it has is given up.
  void Disconnect() { CloseNetwork(); }
  bool canReconnect() const;
  void Reconnect(); // a step of it

  // A player has come, with cards that may be new, or has gone for good.
  void OnPopPlayer(InGamePlayer& player);
  void OnOutPlayer(const InGamePlayer& player);

  // Answers whether the message is consumed: it may come before there is somebody to take it.
  bool OnUserJoinRes(const ActionsvUserMsgPackGen::JoinRes2& data);
  void OnRecvComebackReadyRes(const CommonMsgPackGen::Res& res);

  int32_t OwnUserId() const override;
  void SendStamps(const std::vector<int32_t>& stampids) override;
  std::optional<StampUser> FindPlayer(int32_t userid) const override;

 private:
  void OnFrame();
  void OnConnected();
  void ListenToServer();
  void Join();
  void SendComebackReady();
  engine::Task<> DoAskComebackAgain();
  void OnJoinRefused(int32_t code);
  engine::Task<> DoTellJoinError(int32_t code);
  void FailRoom(int32_t code);
  void OnUnknownHandlerOwner(const Pelmo::Packet& packet);
  void OnPingContinuousLoss();
  void OnCatchException();
  void AskReconnect();
  void PauseGame();
  void CloseNetwork();
  void CloseConnection();

  engine::Connection frame_, end_;
  engine::Hold stays_; // nobody is led home out of a battle, nor from its result
  bool isConnecting_ = false;
  bool isReconnecting_ = false; // or asking, or closing
  bool isClosed_ = false;
  bool isException_ = false;                 // the line was lost where nothing can be taken up again
  std::optional<double> reconnectTimestamp_; // when this try began
  int32_t reconnectCount_ = 0;               // tries that the player has allowed
  int32_t comebackReadyRequestNum_ = 0;
  engine::TaskHandle comebackReadyAgain_;
  engine::Ref<const Pelmo::IPacketData> lastOfOldConnection_;
};

namespace InGameMediator {

void ConnectToActionSv(const proto::RoomSvForkResponse& room, const engine::Callback<void(bool is_success)>& cb);

} // namespace InGameMediator
