/*
 * Checks how a client gets into a battle and out again: booking a room, resuming a battle,
 * retrying, reporting the end, replays and battles without a server. Two sides are simulated: web
 * requests pile up in `requests` until the test answers them, and an ActionServer accepts the
 * connection to the room. Callbacks note their names in `events`, and `screens` stands for the
 * messages and questions a player would see. A test starts an action, answers its request and
 * compares the events in order.
 */
#include "app/debug/LimitedPvpCommand.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/net/InGameUserHandler.h"
#include "battle/net/MatchingManager.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameMediator.h"
#include "game/rewards/RewardManager.h"
#include "net/action/messages/ActionsvMessages.h"
#include "net/action/messages/ActionsvUserMsgPackGen.h"
#include "net/crypt/Base64.h"
#include "records/methods/PvpAndRaids.h"
#include "settings/DebugSettings.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/net/action/ActionServer.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

struct MatchingManagerTest : PlayerDataTest {
  MatchingManagerTest() {
    // Steps the server with the world's input, so it accepts the client while frames pass.
    polling_ = world.onInput.Connect({http, [this] { server.Step(); }});
  }

  MatchingManager::Callbacks Callbacks() {
    const auto note = [this](const char* text) {
      return MatchingManager::Done(http, [this, text] { events.push_back(text); });
    };
    const auto success = [this](const proto::RoomSvForkResponse& room) {
      events.push_back("room " + std::to_string(room.roomid));
    };
    // The last callback, for warnings, stays empty. The manager then shows messages itself, unless
    // a test fills it in.
    return {{http, success}, note("cancel"), note("failure"), note("retry"), {}};
  }
  // One room as the web server describes it. The port decides whether the client can get in:
  // AnswerRoom gives that of the running server.
  std::string Room(int roomid, int port) const {
    return "{\"host\":\"127.0.0.1\",\"port\":" + std::to_string(port) + ",\"roomid\":" + std::to_string(roomid) + "}";
  }
  void AnswerRoom(int roomid) { Answer("", "{\"res\":" + Room(roomid, server.Port()) + "}"); }
  // Empties the list, so the next comparison sees just what happened since.
  std::vector<std::string> TakeEvents() { return std::exchange(events, {}); }
  testing::AssertionResult Happens() {
    return Reaches([&] { return !events.empty(); });
  }

  ActionServer server{AllActionsvMessages()};
  MatchingManager& matching = engine::SceneObject::Create("Manager").Add<MatchingManager>();
  std::vector<std::string> events;

 private:
  engine::Connection polling_;
};

} // namespace

TEST_F(MatchingManagerTest, BooksARoomAndJoinsIt) {
  matching.CreateRoom(WorkerType::Story, {.storyid = 42, .isRematch = true}, Callbacks());
  // The flag travels as a list: [1] when set, [] when not.
  EXPECT_THAT(requests.front().json, HasSubstr("\"is_rematch\":[1]"));
  AnswerRoom(3);
  ASSERT_TRUE(Happens());
  EXPECT_THAT(TakeEvents(), ElementsAre("room 3"));
  EXPECT_EQ(InGameMediator::manager()->workerType, WorkerType::Story);
  // The client must join exactly once, so the test compares the count with 1.
  EXPECT_TRUE(Reaches([&] { return std::ranges::count(server.received, ActionsvUserMsgPackGen::Join2::INDEX) == 1; }));
}

TEST_F(MatchingManagerTest, TakesUpTheBattleThatTheServerStillHas) {
  matching.isAutoReconnect = true;
  matching.MatchingRoom(WorkerType::Coop, Callbacks());
  // This refusal makes the manager look for a battle to resume instead of asking the player.
  Answer(Warning(-10050004));
  // Each of these rooms is gone when the client comes.
  for (int i = 0; i < 5; i++) {
    Answer("", "{\"comeback_res\":[" + Room(7, 1) + "]}");
    // A new request means that the manager has noticed the dead room and asks the server again by
    // itself.
    ASSERT_TRUE(Reaches([&] { return !requests.empty(); })) << i;
  }
  // The five vain attempts cause no events of their own; the one failure is that of the first
  // request.
  EXPECT_THAT(TakeEvents(), ElementsAre("failure"));
  screens.messages.clear();
  // The sixth dead room is one too many: the manager gives up with a message and a cancel. The
  // game is reset after the player has closed the message.
  Answer("", "{\"comeback_res\":[" + Room(7, 1) + "]}");
  EXPECT_THAT(TakeEvents(), ElementsAre("cancel"));
  EXPECT_EQ(screens.messages.size(), 1u);
  screens.close();
  EXPECT_EQ(screens.resets, 1);
}

TEST_F(MatchingManagerTest, AsksWhetherToTryAgain) {
  matching.CreateRoom(WorkerType::Story, {.isRematch = true}, Callbacks());
  Answer(Warning(-10050001));
  EXPECT_EQ(screens.messages.size(), 1u);
  screens.answer(true);
  EXPECT_THAT(TakeEvents(), ElementsAre("failure", "retry"));
  // The second try is no longer a rematch, although the first one was.
  EXPECT_THAT(requests.front().json, HasSubstr("\"is_rematch\":[]"));
  Answer(Warning(-10050001));
  screens.answer(false);
  // Saying no is also a failure first, then a cancel, and it resets the game.
  EXPECT_THAT(TakeEvents(), ElementsAre("failure", "cancel"));
  EXPECT_EQ(screens.resets, 1);

  // Whoever wants to hear of warnings is the only one to do so.
  MatchingManager::Callbacks callbacks = Callbacks();
  // With this callback set, the code goes to the caller and no message appears. The failure is
  // still told first.
  callbacks.warning = {http, [this](int64_t code, const std::string&) { events.push_back(std::to_string(code)); }};
  screens.messages.clear();
  matching.CreateRoom(WorkerType::Story, {}, callbacks);
  Answer(Warning(-10050001));
  EXPECT_THAT(TakeEvents(), ElementsAre("failure", "-10050001"));
  EXPECT_THAT(screens.messages, IsEmpty());
}

TEST_F(MatchingManagerTest, TellsTheEndUntilTheServerHasHeardIt) {
  matching.RoomFinish({http, [this](MatchingManager::Finished reply) {
                         events.push_back(std::to_string(reply->rewards.size()) + " rewards");
                       }});
  for (int i = 0; i < 3; i++) {
    // This warning means a later try, without a question to the player. The next request goes out
    // after ten seconds on the game's clock, and the loop shows that it keeps doing so.
    Answer(Warning(-10150001));
    EXPECT_TRUE(requests.empty()); // not at once
    clock.Pass(10);
    world.Frame();
    ASSERT_EQ(requests.size(), 1u);
  }
  // One empty entry is enough to show that the reply reaches the callback, as "1 rewards".
  Answer("", "{\"rewards\":[{}]}");
  EXPECT_THAT(TakeEvents(), ElementsAre("1 rewards"));
}

TEST_F(MatchingManagerTest, ARefusedEndCanBeToldAgain) {
  const auto over = [this](MatchingManager::Finished) { events.push_back("over"); };
  matching.RoomFinish({http, over});
  // Unlike the warning in the test above, this one asks the player, and a yes sends the report
  // again.
  Answer(Warning(-1));
  screens.answer(true);
  Answer("", "{}");
  EXPECT_THAT(TakeEvents(), ElementsAre("over"));

  // The same for a battle that has failed.
  matching.RoomFailed({}, {http, [this] { events.push_back("cancel"); }});
  Answer(Warning(-1));
  // No cancel as long as the question is open; it comes with the answer.
  EXPECT_THAT(TakeEvents(), IsEmpty());
  screens.answer(false);
  EXPECT_THAT(TakeEvents(), ElementsAre("cancel"));
  EXPECT_EQ(screens.resets, 1);
}

TEST_F(MatchingManagerTest, PlaysARecordedBattle) {
  Pelmo::MessageFrames frames(AllActionsvMessages());
  const auto record = [&](int32_t objid, int32_t userid) {
    ActionsvPlayerMsgPackGen::Pop pop;
    pop.player.userid = userid;
    const std::string_view bytes = frames.Pack({.owner_type = PacketOwnerType::Object, .owner_id = objid}, pop);
    // A packed message starts with its length in four bytes. The recording holds messages without
    // it.
    return std::vector<uint8_t>(bytes.begin() + 4, bytes.end()); // without its length
  };
  // The second list gives the order of play as positions in the first. {1, 0, 1} plays the message
  // of user 2, then that of user 1, then the first one again.
  CommonMsgPackGen::Replay replay{{record(100001, 1), record(100002, 2)}, {1, 0, 1}, {}};
  const auto play = [&](const std::string& bytes) {
    return matching.PlayReplay(WorkerType::ArenaTrinity, Base64::Encode(bytes), InGame::ReplayType::Normal);
  };
  EXPECT_FALSE(play("no recording"));
  const std::string good = engine::ToMessagePack(replay);
  // The recording has two messages, at 0 and 1, so position 2 points past the end and the whole
  // replay is refused. `good` was packed before this change.
  replay.play_order_for_pack_dict.push_back(2);
  EXPECT_FALSE(play(engine::ToMessagePack(replay)));
  // A refused replay leaves no battle behind.
  EXPECT_FALSE(InGameMediator::isValid());

  EXPECT_TRUE(play(good));
  for (int i = 0; i < 3; i++) world.Frame();
  const InGameManager& battle = *InGameMediator::manager();
  const auto& players = battle.entities->players;
  // The message played twice does not add a third player, and user 2 stands first because position
  // 1 came first.
  ASSERT_EQ(players.Count(), 2);
  EXPECT_EQ(players.datas[0]->userid(), 2);
  EXPECT_TRUE(battle.isReplay());
  EXPECT_TRUE(battle.isRealTime() && battle.isMultiPlay()) << "it is played as its kind was";
  EXPECT_FALSE(battle.isBattlePvP());
}

TEST_F(MatchingManagerTest, DevelopersFightWithoutTheEventsPages) {
  Login();
  const auto fight = [] { DebugCommandPlayLimitedPvp(7, 1, true, 5); };
  fight();
  // Without DebugSettings the command does nothing, even for a user who is logged in.
  EXPECT_TRUE(requests.empty()) << "nobody else does";
  engine::SceneObject::Create("Settings").Add<DebugSettings>().enableAdminCommand = true;
  fight();
  EXPECT_THAT(requests.front().json, HasSubstr("\"event_topid\":7"));
  Answer("", "{\"reason\":1}");
  // Reason 1 ends the attempt with its name in a message, and no battle follows.
  EXPECT_THAT(screens.messages, ElementsAre("failed. reason:TimeOver"));
  screens.messages.clear();

  fight();
  Answer("", "{\"reason\":0}");
  Answer(""); // the battle has begun
  const std::string done = "Backstage Battle Complete!";
  // The battle is still running at 1 and over at 0. The command asks for this state again once six
  // seconds have passed.
  for (const char* state : {"1", "0"}) {
    clock.Pass(6);
    for (int i = 0; i < 3; i++) world.Frame();
    ASSERT_EQ(requests.size(), 1u);
    Answer(Diff("\"user_battle_bstg\":[{\"modify\":[{\"worker_type\":12,\"play_state\":" + std::string(state) + "}]}]"),
           "{\"roomid\":0}");
    // The reply alone does not finish the battle, as the command looks at the new state in a later
    // frame. In the second round this also proves that state 1 has not ended it.
    EXPECT_THAT(screens.messages, Not(Contains(done)));
    for (int i = 0; i < 3; i++) world.Frame();
  }
  EXPECT_THAT(screens.messages, Contains(done));
  // When the battle is over, the command reports its end to the server by itself.
  EXPECT_EQ(requests.front().method, proto::EndEventLimitedPvpBattleSendData::Method);
}

TEST_F(MatchingManagerTest, AsksNoServerForABattleOfAScript) {
  // Has to come before CreateRoom, which then sets up the battle locally instead of asking for a
  // room.
  InGameMediator::CreateSimulator();
  matching.CreateRoom(WorkerType::Story, {}, Callbacks());
  EXPECT_TRUE(requests.empty());
  const InGameManager& battle = *InGameMediator::manager();
  ASSERT_TRUE(battle.playerGame);
  EXPECT_EQ(battle.actionsvClient->ownUserHandler->OwnerId(), 1);
  for (int i = 0; i < 3; i++) world.Frame();
  // Even after some frames there is no connection to an action server, and the battle does not
  // count as one that could reconnect.
  EXPECT_FALSE(Network::iact());
  EXPECT_FALSE(battle.actionsvClient->canReconnect() && InGameExtension::IsOnline(battle));

  matching.RoomFinish({http, [this](MatchingManager::Finished) { events.push_back("over"); }});
  // The callback runs within the call, as there is no server to wait for.
  EXPECT_THAT(TakeEvents(), ElementsAre("over"));
  EXPECT_TRUE(requests.empty());
}
