/*
 * Takes a battle through its connection to the action server and creates the handlers that receive
 * its messages. Connect does the handshake, OnConnected sets up the handlers, and Join presents
 * the tokens in roomSv; the answer renews them for a later Connect without a room. OnFrame notices
 * a lost line and drives Reconnect, while isConnecting_, isReconnecting_, isException_ and
 * isClosed_ decide whether another try may begin. CloseConnection drops the line but leaves the
 * handlers for the next one, whereas CloseNetwork gives up both for good. An offline battle takes
 * the same path without the handshake.
 */
#include "battle/net/InGameActionsvClient.h"

#include <algorithm>

#include "battle/net/InGameCardHandler.h"
#include "battle/net/InGameGameHandler.h"
#include "battle/net/InGameMultiHandler.h"
#include "battle/net/InGamePlayerHandler.h"
#include "battle/net/InGameUserHandler.h"
#include "battle/net/RoomMessages.h"
#include "battle/screen/BattleScreens.h"
#include "battle/simulator/InGameSimulator.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameLogic.h"
#include "data/tables/TextTables.h"
#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "net/NetworkLog.h"
#include "net/NetworkScreens.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "net/crypt/AESCryptBase.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/Rooms.h"
#include "shared/quests/CoopRoomPage.h"
#include "shared/quests/StampSlideMenu.h"
#include "stage/settings/InGameSettings.h"

namespace {

using AdminCmdRes = ActionsvMsgPackGen::AdminCmdRes;

enum SystemText { ReconnectFailed = 2, PingsLost = 3, AskToReconnect = 5 }; // of "ingame_system"

constexpr auto RoomIsFull = int32_t(SvErr::ActionsvRoomJoinMemberFull);
constexpr auto HasStarted = int32_t(SvErr::ActionsvRoomJoinStarted);
constexpr auto NotReadyYet = int32_t(SvErr::ActionsvPlayerComebackRetry);

// Returns true for an empty message too, so the response is consumed whether or not there is
// something to show.
bool ShowAdminCmdRes(const AdminCmdRes& data) {
  if (!data.res.message.empty()) {
    const std::string text = "code:" + std::to_string(data.res.code) + "\nmessage:" + data.res.message;
    NetworkScreens::Current().OpenSystemTopScrollMessage(text, {});
  }
  return true;
}

// Each handler is suspended while it still exists; clearing the map then destroys it.
template <class Handlers>
void SuspendAll(Handlers& handlers) {
  for (auto& [id, handler] : handlers) handler->Suspend();
  handlers.clear();
}

template <class Handler>
void SuspendOwn(std::unique_ptr<Handler>& handler) {
  if (handler) handler->Suspend();
  handler.reset();
}

// Connected during static initialization, so a battle gets its client as soon as its manager
// announces its creation.
const engine::Connection battles = InGameManager::onCreate.Connect(
    [](InGameManager& battle) { battle.actionsvClient = std::make_shared<InGameActionsvClient>(battle); });

} // namespace

void InGameMediator::ConnectToActionSv(const proto::RoomSvForkResponse& room,
                                       const engine::Callback<void(bool is_success)>& cb) {
  // Without a running battle nothing is connected and cb is not called.
  if (InGameManager::isValid()) InGameManager::instance()->actionsvClient->Connect(&room, cb);
}

InGameActionsvClient::InGameActionsvClient(InGameManager& manager)
    : manager(manager),
      frame_(manager.onFrame.Connect({this, &InGameActionsvClient::OnFrame})),
      end_(manager.onEnd.Connect({this, &InGameActionsvClient::Disconnect})),
      stays_(GameManager::KeepFromHome()) {}

// Defined here because the header only forward-declares the handlers, and unique_ptr needs their
// complete types to destroy them.
InGameActionsvClient::~InGameActionsvClient() = default;

void InGameActionsvClient::OnFrame() {
  // The simulator is updated after the connection check, and also in frames where a reconnect has
  // just been started.
  if (canReconnect() && InGameExtension::IsOnline(manager)) Reconnect();
  if (manager.simulator) manager.simulator->Update();
}

Pelmo::PacketHub& InGameActionsvClient::hub() const {
  // A simulator takes precedence over the network. Without one the action client must exist, since
  // it is dereferenced unchecked; CloseNetwork tests for both before it calls this.
  return manager.simulator ? manager.simulator->Hub() : Network::iact()->Hub();
}

InGameDirectionActor& InGameActionsvClient::instantPacketActor() const {
  return manager.director->GetActor(InGame::Direction::InstantPacket);
}

bool InGameActionsvClient::IsPartnerLost(const Pelmo::IPacketData& data) const {
  // After a reconnect, the marker set in OnConnected tells which waiting messages belong to the
  // old line. Before that, an online battle can only go by whether the server has closed the
  // connection.
  if (lastOfOldConnection_ && hub().IsQueuedFrom(data, *lastOfOldConnection_)) return true;
  return InGameExtension::IsOnline(manager) && Network::iact()->IsClosedByPeer();
}

void InGameActionsvClient::Connect(const proto::RoomSvForkResponse* room, const Connected& cb) {
  // The room is copied, so that a reconnect can pass null and use the stored address, key and
  // tokens.
  if (room) roomSv = *room;
  comebackReadyAgain_.Stop();
  // Runs for success and failure alike. If the battle was closed during the handshake, no handlers
  // are made and no join is sent, but cb still hears the result of the handshake.
  const Connected finish(this, [this, cb](bool is_success) {
    isConnecting_ = false;
    if (is_success && !isClosed_) {
      OnConnected();
      Join();
    }
    cb(is_success);
  });
  // Offline there is no handshake: the handlers are created and the join is sent before Connect
  // returns.
  if (InGameExtension::IsOffline(manager)) return finish(true);
  isConnecting_ = true;
  const Pelmo::LoginsvClient* login = Network::ilogin();
  // The room's AES key is used only if the login connection has encryption enabled; otherwise a
  // null cipher is passed.
  const bool isEnciphered = login && login->cryptEnable();
  Network::instance()->HandshakeActionsv(
      roomSv.host, roomSv.port, isEnciphered ? std::make_shared<MsgPackAESCrypt>(roomSv.aes_key) : nullptr, finish);
}

void InGameActionsvClient::OnConnected() {
  hub().OnUnkownHandlerOwner = {this, [this](Pelmo::Packet& packet) { OnUnknownHandlerOwner(packet); }};
  const int32_t userid = InGameExtension::GetUserID(manager);
  // Handlers that exist already are kept, so a reconnect goes on with the same objects instead of
  // losing what they hold.
  if (!ownUserHandler) ownUserHandler = std::make_unique<InGameUserHandler>(*this, userid);
  if (!ownGameHandler) {
    InGamePlayerGame& game = manager.RegisterGameStatusEntity();
    ownGameHandler = std::make_unique<InGameGameHandler>(*this, game);
    game.handler = ownGameHandler.get();
  }
  if (InGameExtension::IsOffline(manager)) return;

  if (!ownMultiHandler) ownMultiHandler = std::make_unique<InGameMultiHandler>(*this, userid);
  ownUserHandler->OnReconnected();
  ownMultiHandler->OnReconnected();
  // Remembers where the queue ended when the new line came up, so that IsPartnerLost can tell
  // messages of the old line from later ones.
  lastOfOldConnection_ = hub().LastQueued();
  ListenToServer();
}

void InGameActionsvClient::ListenToServer() {
  constexpr float pingInterval = 5;
  constexpr int pingLossMax = 5;
  Pelmo::ActionsvClient& act = *Network::iact();
  act.onCatchException = {this, [this](const std::exception&) { OnCatchException(); }};
  // Removed first, because this runs again after every reconnect and would otherwise register the
  // consumer a second time.
  act.Handler.RemoveConsume<AdminCmdRes>();
  act.Handler.AddConsume<AdminCmdRes>(this, [](AdminCmdRes& data, bool) { return ShowAdminCmdRes(data); });
  act.CommonHandler.pingInterval = pingInterval;
  act.CommonHandler.SetPingContinuousLossMax(pingLossMax);
  act.CommonHandler.onPingContinuousLoss = {this, &InGameActionsvClient::OnPingContinuousLoss};
  NetworkLog::enablePingLog = false;
}

void InGameActionsvClient::Join() {
  auto* data = ActionsvUserMsgPackGen::Join2::Get();
  // Without a UserManager the join goes out with user id 0.
  data->userid = UserManager::isValid() ? UserManager::instance()->userID() : 0;
  data->roomid = roomSv.roomid;
  data->auth_token = roomSv.auth_token;
  data->signature = roomSv.signature;
  data->comeback_token = roomSv.comeback_token;
  data->cl_ver = engine::Application::Current().Version();
  ownUserHandler->SendPacket(data);
}

bool InGameActionsvClient::OnUserJoinRes(const ActionsvUserMsgPackGen::JoinRes2& data) {
  if (data.res.code != 0) {
    OnJoinRefused(data.res.code);
    return true;
  }
  // A comeback needs the own user handler, and a fresh join needs the game entity. Until the one
  // in question exists, false leaves the message unconsumed.
  if (data.comeback_ready ? !ownUserHandler : !manager.playerGame) return false;
  // The renewed tokens replace the used ones, and the next Join sends them.
  roomSv.auth_token = data.auth_token;
  roomSv.signature = data.signature;
  roomSv.comeback_token = data.comeback_token;
  if (data.comeback_ready) {
    SendComebackReady();
  } else {
    manager.playerGame->FinishGameState(GameState::Match);
  }
  return true;
}

void InGameActionsvClient::SendComebackReady() {
  auto* data = ActionsvUserMsgPackGen::ComebackReady::Get();
  ownUserHandler->SendPacket(data);
}

// The server needs a while to get the battle ready.
engine::Task<> InGameActionsvClient::DoAskComebackAgain() {
  co_await engine::UnscaledSeconds(1);
  // The handler may have been given up by CloseNetwork during the wait.
  if (ownUserHandler) SendComebackReady();
}

void InGameActionsvClient::OnJoinRefused(int32_t code) {
  if (Pelmo::ActionsvClient* act = Network::iact()) act->CommonHandler.pingInterval = 0;
  // A battle that has already started is reported once the screens are quiet, a full room at once.
  // Any other code does not lead to a new search but to a message and a reset.
  if (code == HasStarted) {
    manager.StartTask(DoTellJoinError(code));
  } else if (code == RoomIsFull) {
    FailRoom(code);
  } else {
    RoomMessages::OpenMessageAndReset();
  }
}

engine::Task<> InGameActionsvClient::DoTellJoinError(int32_t code) {
  co_await engine::Until([] { return BattleScreens::IsQuiet(); });
  FailRoom(code);
}

// Reports the failed room to the social server first and goes on only with its answer. If that
// request fails, the player is asked to try again, which calls this once more with the same code.
void InGameActionsvClient::FailRoom(int32_t code) {
  const bool isReserve = CoopManager::chosen().mode == BattleJoinType::Reserve;
  const std::string text = Words(isReserve ? "ingame_join2_reserve_error" : "ingame_join2_error", code);
  const auto retry = [text, code](std::shared_ptr<proto::FailedActionsvRoomReceiveData>) {
    // A full room without an open room page ends in a reset; the other cases go back to matching
    // with the text chosen above.
    if (code == RoomIsFull && !BattleScreens::FindQuestMultiRoom()) {
      RoomMessages::OpenMessageAndReset();
    } else {
      RoomMessages::RetryMatching(text);
    }
  };
  const auto warn = [this, code](int64_t, const std::string&) {
    RoomMessages::AskToTryAgain({this, [this, code] { FailRoom(code); }}, {});
  };
  SocialsvProtoGen::Send(proto::FailedActionsvRoomSendData(), {this, retry}, {this, warn});
}

void InGameActionsvClient::OnRecvComebackReadyRes(const CommonMsgPackGen::Res& res) {
  // The counter grows only for NotReadyYet, as && stops before it for other codes. With
  // comebackRetry at 3, the answers that find it at 0, 1 and 2 each cause another request, and the
  // next one falls through to the failure below.
  if (res.code == NotReadyYet && comebackReadyRequestNum_++ < InGameSettings::Current().network.comebackRetry) {
    comebackReadyAgain_ = manager.StartTask(DoAskComebackAgain());
    return;
  }
  if (res.code == 0) {
    comebackReadyRequestNum_ = 0;
    return;
  }
  PauseGame();
  isException_ = true; // nothing to connect to again
  CloseConnection();
  RoomMessages::OpenMessageAndReset();
}

// Handlers for others are made on demand, when a packet arrives for an owner that the hub does not
// know. The own user is left out, since ownUserHandler already serves that id.
void InGameActionsvClient::OnUnknownHandlerOwner(const Pelmo::Packet& packet) {
  const int32_t id = packet.OwnerId();
  if (packet.OwnerType() == PacketOwnerType::Object && InGameLogic::ObjectIdToType(id) == ObjectType::Player) {
    InGamePlayer& player = manager.RegisterPlayerEntity(id);
    auto handler = std::make_unique<InGamePlayerHandler>(*this, player, id);
    // The raw pointer stays valid after the move below, because moving a unique_ptr does not move
    // the object it owns.
    player.handler = handler.get();
    playerHandlers.insert_or_assign(id, std::move(handler));
  }
  if (packet.OwnerType() == PacketOwnerType::User && ownUserHandler && id != ownUserHandler->OwnerId()) {
    userHandlers.insert_or_assign(id, std::make_unique<InGameUserHandler>(*this, id));
  }
}

void InGameActionsvClient::OnPopPlayer(InGamePlayer& player) {
  for (InGameCard* card : player.cards) {
    // The lookup creates an empty slot for a new card. A card that already has a handler keeps it,
    // so this can be called again for the same player.
    std::unique_ptr<InGameCardHandler>& handler = cardHandlers[card->objid()];
    if (handler) continue;
    handler = std::make_unique<InGameCardHandler>(*this, *card, card->objid());
    card->handler = handler.get();
  }
  if (StampSlideMenu* menu = stampSlideMenu()) menu->OnPopOrOutPlayer();
}

void InGameActionsvClient::OnOutPlayer(const InGamePlayer& player) {
  for (const InGameCard* card : player.cards) cardHandlers.erase(card->objid());
  playerHandlers.erase(player.objid());
  if (StampSlideMenu* menu = stampSlideMenu()) menu->OnPopOrOutPlayer();
}

int32_t InGameActionsvClient::OwnUserId() const {
  return InGameExtension::GetUserID(manager);
}

void InGameActionsvClient::SendStamps(const std::vector<int32_t>& stampids) {
  if (ownUserHandler && InGameExtension::IsOnline(manager)) ownUserHandler->SendStamp(stampids);
}

std::optional<StampRoom::StampUser> InGameActionsvClient::FindPlayer(int32_t userid) const {
  InGamePlayer* player = manager.entities->GetPlayersFromUserid(userid);
  if (!player) return std::nullopt;
  return StampUser{player->name(), player->cache.profile_cardid, player->GetPlayerColor()};
}

// ownUserHandler is missing before the first successful connection and after CloseNetwork, so
// neither state leads to a reconnect. isReconnecting_ stays set while the player is being asked,
// which keeps OnFrame from starting a second try.
bool InGameActionsvClient::canReconnect() const {
  return ownUserHandler && !isConnecting_ && !isReconnecting_ && !isException_ && !Network::isConnectedAct();
}

void InGameActionsvClient::Reconnect() {
  if (std::exchange(isReconnecting_, true)) return;
  const double now = engine::Clock::Current().RealTime();
  const double timeout = InGameSettings::Current().network.reconnectTimeout;
  if (!reconnectTimestamp_) reconnectTimestamp_ = now;
  // A failed try moves the start back by the whole timeout, so the next step asks the player. With
  // a timeout of 30, a try begun at 100 and failed at 104 leaves 70, and any time after 100 is
  // then past the limit.
  if (now > *reconnectTimestamp_ + timeout) return AskReconnect();

  const auto connect = [this, timeout] {
    Connect(nullptr, {this, [this, timeout](bool is_success) {
                        BattleScreens::CloseIndicator();
                        if (is_success) {
                          reconnectCount_ = 0;
                          reconnectTimestamp_.reset();
                        } else if (reconnectTimestamp_) {
                          *reconnectTimestamp_ -= timeout; // the player decides what is next
                        }
                        isReconnecting_ = false;
                      }});
  };
  BattleScreens::OpenIndicator({this, connect});
}

void InGameActionsvClient::AskReconnect() {
  PauseGame();
  // At least one try is offered, even with reconnectMax at 0. With 3, the player is asked with 3,
  // 2 and 1 left, and the fourth time the battle ends with an error. A successful connection sets
  // the count back to 0.
  const int32_t left = std::max(InGameSettings::Current().network.reconnectMax, 1) - reconnectCount_;
  if (left < 1) {
    CloseNetwork();
    return manager.OnErrorNetwork(ReconnectFailed);
  }
  const auto answer = [this](bool isYes) {
    manager.Pause(false);
    if (!isYes) {
      CloseNetwork();
      return NetworkScreens::Current().OpenSystemReset();
    }
    reconnectCount_++;
    reconnectTimestamp_.reset();
    // Must be cleared before the call, as Reconnect returns at once while it is set. The empty
    // timestamp gives the new try its full timeout.
    isReconnecting_ = false;
    Reconnect();
  };
  NetworkScreens::Current().AskToGoOn(Words("ingame_system", AskToReconnect, left), {this, answer});
}

void InGameActionsvClient::PauseGame() {
  BattleScreens::CloseIndicator();
  manager.Pause(true);
}

void InGameActionsvClient::OnPingContinuousLoss() {
  // The flag is left set on purpose of ending here: no reconnect starts while the error is
  // handled.
  if (InGameExtension::IsOffline(manager) || std::exchange(isReconnecting_, true)) return;
  CloseNetwork();
  manager.OnErrorNetwork(PingsLost);
}

void InGameActionsvClient::OnCatchException() {
  // Past Start the line is merely dropped, and OnFrame connects again, except at End, where
  // isException_ forbids it. Up to Start, or without a game entity, the battle cannot be taken up
  // again and the player is sent to a reset.
  const GameState state = manager.playerGame ? manager.playerGame->gameState : GameState::Init;
  if (state > GameState::Start) {
    if (state == GameState::End) isException_ = true;
    return CloseConnection();
  }
  isException_ = true;
  CloseConnection();
  if (CoopRoomPage* room = BattleScreens::FindQuestMultiRoom()) room->CloseAll(); // the message would wait behind it
  const std::string text = Words("system", 18);
  NetworkScreens::Current().OpenSystemScrollMessage(text, [] { NetworkScreens::Current().OpenSystemReset(); });
}

void InGameActionsvClient::CloseNetwork() {
  if (std::exchange(isClosed_, true)) return;
  isException_ = false;
  // Checked before hub() is used, which would dereference a null action client if there were
  // neither a simulator nor a network.
  const bool hasHub = manager.simulator || Network::iact();
  SuspendAll(cardHandlers);
  SuspendAll(playerHandlers);
  SuspendAll(userHandlers);
  SuspendOwn(ownUserHandler);
  SuspendOwn(ownGameHandler);
  SuspendOwn(ownMultiHandler);
  // The hub may by now belong to another client, whose callback and waiting messages must stay.
  if (hasHub && hub().OnUnkownHandlerOwner.Owner() == this) {
    hub().OnUnkownHandlerOwner = {};
    hub().Clear(); // nobody is left whom it could concern
  }
  CloseConnection();
}

void InGameActionsvClient::CloseConnection() {
  Pelmo::ActionsvClient* act = Network::iact();
  // The exception callback shows whose connection this is, so a line taken over by another client
  // is left alone. During a handshake the callback is not ours yet, which is why isConnecting_
  // counts as well.
  if (!act || (!isConnecting_ && act->onCatchException.Owner() != this)) return;
  // Our callbacks are removed before Close, so that closing the line cannot be reported back to
  // this client as a loss.
  act->onCatchException = {};
  act->CommonHandler.onPingContinuousLoss = {};
  act->Handler.RemoveConsume<AdminCmdRes>();
  if (isConnecting_ || act->connected()) act->Close();
}
