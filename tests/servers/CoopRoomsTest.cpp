#include <set>

#include "net/action/messages/ActionsvMultiMsgPackGen.h"
#include "records/methods/Competitions.h"
#include "records/methods/Rooms.h"
#include "records/player/ServerConst.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/rules/Coops.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/People.h"
#include "servers/rules/Points.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using testing::HasSubstr;

namespace {

using UserGen = ActionsvUserMsgPackGen;
using GameGen = ActionsvGameMsgPackGen;
using MultiGen = ActionsvMultiMsgPackGen;
using CardGen = ActionsvCardMsgPackGen;
using PlayerGen = ActionsvPlayerMsgPackGen;

// Stands for the quest of the rooms and for the enemies that Fill looks up. Tests pass it negated
// as the id of a room that asks for rescue, and add 1 for a battle that doesn't fit the room.
constexpr int32_t quest = 1000101;

// A member's client that shows at once whatever it is told.
class Client final : public RoomLine {
 public:
  // The member must be in the room already, as the result of FindMember is used unchecked. Packets
  // can arrive while Join still runs, which works because the fields are initialised before this
  // body begins; a test may thus read sentAway or told right after construction.
  Client(Room& room, int32_t userid) : room_(room), userid_(userid) {
    std::string& token = room.FindMember(userid)->bookingToken;
    // A token that is already there is kept, so a second Client for the same member comes back
    // with the one that the first used.
    if (token.empty()) token = "booked";
    UserGen::Join2 join;
    join.userid = userid;
    join.auth_token = token;
    room.Join(join, *this);
  }
  // Destroying a Client is how tests cut a connection: other = nullptr means a lost line, not a
  // leave. A member who has left is no longer found, and then there is nothing to lose. The room
  // must still be alive here.
  ~Client() {
    if (Room::Member* member = room_.FindMember(userid_)) room_.Lose(*member, *this);
  }

  // Counts by packet index. Reading an index that never came gives 0, so tests can compare counts
  // without looking first.
  std::map<uint32_t, int> told;
  std::vector<int32_t> met; // by user id
  // Starts at 1 because 0 is the answer for a leave that was granted; a test that expects 0 thus
  // proves that an answer came. The next field starts at -1 for the same reason.
  int32_t leaveCode = 1;
  int32_t giveUpCode = -1;
  int32_t sentAway = 0;      // by which code
  uint32_t rematchUntil = 0; // Unix time
  size_t targetsAhead = 0;   // of what was chosen before the line was lost

  template <class T>
  void Say(const T& data) {
    // Looked up anew for each message, since an earlier one may have removed the member; whatever
    // is said after that is dropped. The header stays empty, so a message that must name a card
    // goes to Receive directly.
    if (Room::Member* member = room_.FindMember(userid_)) room_.Receive(*member, {}, data);
  }
  // Reports the latest state in every round, changed or not, beginning with Match before any
  // battle. A client that a test leaves out of Gets makes no such report, and so looks connected
  // but silent.
  void Step() {
    GameGen::FinishGameState shown;
    shown.game_state = state_;
    Say(shown);
    GameGen::FinishGameStageState wave;
    wave.stage_state = GameStageState::Wave;
    // The mark is taken down before Say runs. The room can answer within that call, and a new
    // NextWave that came then would be forgotten if the mark were cleared afterwards.
    if (std::exchange(hasWave_, false)) Say(wave);
  }

  void Send(const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data) override {
    told[header.index]++;
    if (const auto* begun = As<GameGen::StartGameState>(data)) state_ = begun->game_state;
    if (const auto* left = As<UserGen::LeaveRes>(data)) leaveCode = left->res.code;
    if (const auto* givenUp = As<GameGen::GiveupRes>(data)) giveUpCode = givenUp->res.code;
    if (const auto* reason = As<UserGen::ForceLeave>(data)) sentAway = reason->res.code;
    if (const auto* limit = As<MultiGen::RematchLimitTime>(data)) rematchUntil = limit->rematch_limit_time;
    if (const auto* ahead = As<CardGen::PredictSkill2>(data)) targetsAhead = ahead->targets.size();
    // Appended without a check for duplicates, so a user shown twice would stand here twice and
    // fail the comparisons of whole lists.
    if (const auto* come = As<PlayerGen::Pop>(data)) met.push_back(come->player.userid);
    hasWave_ |= header.index == GameGen::NextWave::INDEX;
  }

 private:
  template <class T>
  static const T* As(const Pelmo::IPacketData& data) {
    // The index decides the concrete type, so the cast is made only on a match; otherwise the null
    // makes the condition in Send skip the packet.
    return data.Index() == T::INDEX ? static_cast<const T*>(&data) : nullptr;
  }

  Room& room_;
  const int32_t userid_;
  GameState state_ = GameState::Match;
  bool hasWave_ = false;
};

struct CoopRoomsTest : ServerRulesTest {
  // Between the turns nobody chooses, so the server does.
  testing::AssertionResult Gets(Room& room, const std::vector<Client*>& clients, const std::function<bool()>& what) {
    // At most 3000 rounds of 2 seconds, 6000 seconds on the test's clock. The condition is asked
    // before any time passes, so what is already true costs nothing. It runs once a round and may
    // act as well as look: some tests give a command or plan a card in it.
    for (int i = 0; i < 3000; i++) {
      if (what()) return testing::AssertionSuccess();
      clock.Pass(2);
      // Clients answer before the room steps, so that the room sees their states in the same
      // round.
      for (Client* client : clients) client->Step();
      room.Step();
    }
    return testing::AssertionFailure() << "it never came to this";
  }
  // Prepares all but the players. Three neighbours stand ready, more than can come: with 3 places
  // and one player two of them fit, with 2 places one. Negative ids keep them and the enemies' -9
  // apart from players.
  void Fill(Room& room, size_t members) {
    room.memberMax = members;
    room.company = {SampleParty(common.tables, 1)};
    room.neighbours = {{.userid = -1}, {.userid = -2}, {.userid = -3}};
    room.battle.Add(GameSide::B, -9, "", EnemiesOf(common.tables, BattleType::Coop, quest));
  }
  // The first player lets only friends in.
  void LetHost(Room& room) {
    Fill(room, 3);
    room.isHosted = true;
    // While this stands, strangers need the word; the tests lift it by letting the host say
    // PermitMatching.
    room.passwd = "friends";
    room.Add({.userid = 1}, SampleParty(common.tables, 1));
  }
};

// The player's client in the room that was found for it, at the battle's first turn.
struct Fight {
  explicit Fight(CoopRoomsTest& test) : room(Found(test)), client(*room, test.turn.player->userid) {
    // A failure here is noted but doesn't end the test, as a constructor can't be left by an
    // ASSERT.
    EXPECT_TRUE(test.Gets(*room, {&client}, [this] { return room->battle.Actor() != nullptr; }));
  }
  // Declared before client, so it is built first and destroyed last; the client refers to it in
  // both moments.
  const std::shared_ptr<Room> room;
  Client client;

 private:
  static std::shared_ptr<Room> Found(CoopRoomsTest& test) {
    std::shared_ptr<Room> room = test.common.rooms.OfUser(test.turn.player->userid);
    // A fatal assertion works only in functions that return void, so an exception has to end the
    // test here.
    if (!room) throw std::runtime_error("no room was found");
    return room;
  }
};

TEST_F(CoopRoomsTest, WhoeverComesLaterHearsWhereTheRoomStands) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  LetHost(room);
  room.Add({.userid = 2}, SampleParty(common.tables, 1));
  Client host(room, 1);
  host.Say(UserGen::Leave());
  EXPECT_EQ(host.leaveCode, 0);
  // User 2 had a place but no line when the host left, so the news could not reach anyone then.
  // Join itself has to bring it.
  Client late(room, 2); // whose page was still opening
  EXPECT_EQ(late.sentAway, int32_t(SvErr::ActionsvForceLeaveHostBreak));
  EXPECT_FALSE(room.IsOpen());
  // Cleared so that the next wait ends only if the room says it again; the code from Join would
  // satisfy it at once.
  late.sentAway = 0;
  EXPECT_TRUE(Gets(room, {&late}, [&] { return late.sentAway != 0; })) << "until it goes";
  late.Say(UserGen::Leave());
  EXPECT_FALSE(room.IsOpen()) << "nobody is there any more";
}

TEST_F(CoopRoomsTest, AnOpenRoomGoesOnWithoutItsHost) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  LetHost(room);
  Client host(room, 1);
  host.Say(MultiGen::PermitMatching());
  room.Add({.userid = 2}, SampleParty(common.tables, 1));
  Client other(room, 2);
  constexpr uint32_t isOpen = MultiGen::EnablePermitMatching::INDEX, mayStart = MultiGen::EnableForceStart::INDEX;
  // The room was opened before user 2 was added, so this one comes from joining. The host's
  // leaving then brings a second one along with the right to start, instead of sending the guest
  // away as in a closed room.
  EXPECT_EQ(other.told[isOpen], 1);
  EXPECT_EQ(other.told[mayStart], 0);
  host.Say(UserGen::Leave());
  EXPECT_EQ(other.told[isOpen], 2) << "this shows the button";
  EXPECT_EQ(other.told[mayStart], 1);
  EXPECT_EQ(other.sentAway, 0);
  ASSERT_TRUE(Gets(room, {&other}, [&] { return !room.IsGathering(); })) << "it begins by itself";
  // Leaving works only while the room gathers. Once the battle has begun it is refused with a
  // code, and the member stays among those who fight.
  other.Say(UserGen::Leave());
  EXPECT_EQ(other.leaveCode, int32_t(SvErr::ActionsvRoomLeaveStarted));
  EXPECT_TRUE(room.IsFighting(2));
}

TEST_F(CoopRoomsTest, WhoLeftTheRoomIsInNobodysBattle) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  Fill(room, 3);
  for (const int32_t userid : {1, 2, 3}) room.Add({.userid = userid}, SampleParty(common.tables, 1));
  Client own(room, 1), away(room, 2), leaving(room, 3);
  // The line is cut by hand rather than by destroying the Client, so that the same object can join
  // again below with its counts kept. User 3 leaves while nobody can tell user 2 about it.
  room.Lose(*room.FindMember(2), away);
  leaving.Say(UserGen::Leave());
  ASSERT_TRUE(Gets(room, {&own}, [&] { return !room.IsGathering(); }));
  UserGen::Join2 again;
  again.userid = 2;
  // Once the battle has begun, the way back is by the latest of the member's tokens, not by the
  // booking token that Client used.
  again.auth_token = room.FindMember(2)->tokens.back();
  ASSERT_TRUE(room.Join(again, away));
  EXPECT_EQ(away.told[PlayerGen::Out::INDEX], 1);
}

TEST_F(CoopRoomsTest, NobodyWaitsForWhoStaysAway) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  Fill(room, 2);
  for (const int32_t userid : {1, 2}) room.Add({.userid = userid}, SampleParty(common.tables, 20));
  Client own(room, 1);
  auto other = std::make_unique<Client>(room, 2);
  // The command is itself the condition: it is given again in each round until the battle accepts
  // it, and then no more.
  ASSERT_TRUE(Gets(room, {&own, other.get()}, [&] { return room.battle.Obey("/buff_mode 1 muteki on"); }));
  // Between turns there is no actor, so the pointer is tested before its userid is read.
  const auto acts = [&](int32_t userid) { return room.battle.Actor() && room.battle.Actor()->userid == userid; };
  ASSERT_TRUE(Gets(room, {&own, other.get()}, [&] { return acts(2); }));
  other = nullptr;
  ASSERT_TRUE(Gets(room, {&own}, [&] { return acts(1); }));
  // When user 2's next turn comes, the line has been gone for at least 30 seconds. The turn must
  // then pass without a time over, which the unchanged count shows.
  clock.Pass(30);
  ASSERT_TRUE(Gets(room, {&own}, [&] { return acts(2); }));
  const int late = own.told[CardGen::ActionSelectTimeOver::INDEX];
  ASSERT_TRUE(Gets(room, {&own}, [&] { return !acts(2); }));
  EXPECT_EQ(own.told[CardGen::ActionSelectTimeOver::INDEX], late);
}

TEST_F(CoopRoomsTest, NobodyWaitsForAClientThatWasPutAside) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  Fill(room, 2);
  for (const int32_t userid : {1, 2}) room.Add({.userid = userid}, SampleParty(common.tables, 20));
  Client own(room, 1), other(room, 2);
  ASSERT_TRUE(Gets(room, {&own, &other}, [&] { return !room.IsGathering(); }));
  // Here the second client keeps its line but is no longer stepped, so it never reports that it
  // has shown the start. The battle has to reach its first turn all the same.
  EXPECT_TRUE(Gets(room, {&own}, [&] { return room.battle.Actor() != nullptr; }));
}

TEST_F(CoopRoomsTest, WhoChoosesHasNoMoreTimeWhenAnotherGivesUp) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  Fill(room, 2);
  for (const int32_t userid : {1, 2}) room.Add({.userid = userid}, SampleParty(common.tables, 20));
  Client own(room, 1), other(room, 2);
  ASSERT_TRUE(Gets(room, {&own, &other}, [&] { return room.battle.Actor() && room.battle.Actor()->userid == 1; }));
  const int late = own.told[CardGen::ActionSelectTimeOver::INDEX];
  // 15 seconds before the other gives up and 14 after it make 29. Were the time to begin anew with
  // the giving up, only 14 would have run, and the single step below would not yet tell of a time
  // over.
  clock.Pass(15);
  other.Say(GameGen::Giveup());
  clock.Pass(14); // clients take a while to show the first turn
  room.Step();
  EXPECT_EQ(own.told[CardGen::ActionSelectTimeOver::INDEX], late + 1);
}

// Else the client would think that its player has left those who fight again.
TEST_F(CoopRoomsTest, NobodyGivesUpABattleThatIsOver) {
  for (const bool isOver : {false, true}) {
    Room room(1, WorkerType::Coop, quest, common.chance);
    Fill(room, 2);
    for (const int32_t userid : {1, 2}) room.Add({.userid = userid}, SampleParty(common.tables, 20));
    Client own(room, 1), other(room, 2);
    ASSERT_TRUE(Gets(room, {&own, &other}, [&] { return room.battle.Actor() != nullptr; }));
    // Ends the battle but leaves room, members and lines as they are, so the two runs differ in
    // this alone.
    if (isOver) room.battle.Abandon();
    own.Say(GameGen::Giveup());
    // One line for both runs: 0 means that giving up was accepted, which is expected only while
    // the battle goes on.
    EXPECT_EQ(own.giveUpCode != 0, isOver);
  }
}

// Clients ask them again.
TEST_F(CoopRoomsTest, WhatWasChosenAheadEndsWithTheWave) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  Fill(room, 2);
  for (const int32_t userid : {1, 2}) room.Add({.userid = userid}, SampleParty(common.tables, 60));
  Client own(room, 1), other(room, 2);
  int32_t& planned = room.FindMember(1)->plannedCard;
  // Plans player 1's next card again in each round of the first wave, as carrying it out may use
  // the plan up. In the second wave nothing is written, so a 0 found there was set by the room.
  const auto choose = [&] {
    const Fighter* next = room.battle.WaveNow() == 1 ? room.battle.NextOf(1) : nullptr;
    if (next) planned = next->Objid();
    return room.battle.WaveNow() == 2;
  };
  ASSERT_TRUE(Gets(room, {&own, &other}, choose));
  EXPECT_EQ(planned, 0);
}

// All cards of the first one fall, and their player goes ahead.
TEST_F(CoopRoomsTest, TheOutcomeStaysOpenForWhoHasGoneAhead) {
  for (const bool givesUp : {true, false}) {
    SCOPED_TRACE(givesUp ? "the other gives up" : "the other never comes back");
    Room room(1, WorkerType::Coop, quest, common.chance);
    Fill(room, 2);
    std::vector<Fighter> weak = SampleParty(common.tables, 1);
    // Done before the party is handed to the room, so that these cards fall at the first hits and
    // NextOf(1) soon finds none.
    for (Fighter& fighter : weak) fighter.record.param.hp_now = 1;
    room.Add({.userid = 1}, weak);
    room.Add({.userid = 2}, SampleParty(common.tables, 60));
    Client own(room, 1);
    auto other = std::make_unique<Client>(room, 2);
    ASSERT_TRUE(Gets(room, {&own, other.get()}, [&] { return room.battle.Actor() != nullptr; }));
    room.battle.Obey("/buff_mode 1 muteki on");
    ASSERT_TRUE(Gets(room, {&own, other.get()}, [&] { return !room.battle.NextOf(1); }));
    own.Say(GameGen::Giveup());
    // None means undecided: player 1 is out, but player 2 still fights for both, and the outcome
    // must not be settled early as a defeat.
    EXPECT_EQ(room.battle.OutcomeFor(1), GameResult::None);
    ASSERT_TRUE(Gets(room, {other.get()}, [&] { return room.battle.Actor() != nullptr; }));
    room.battle.Obey("/buff_mode 1 muteki off");
    if (givesUp) other->Say(GameGen::Giveup());
    // The line goes in both runs, so only the giving up tells them apart. With no client left, the
    // wait below lets the server play the rest alone.
    other = nullptr;
    ASSERT_TRUE(Gets(room, {}, [&] { return room.battle.OutcomeFor(1) != GameResult::None; }));
    // Player 1 shares the victory of the cards that went on, even when their player gave up; that
    // giving up counts as Retire for player 2 alone.
    EXPECT_EQ(room.battle.OutcomeFor(1), GameResult::Win);
    EXPECT_EQ(room.battle.ResultOf(2), givesUp ? GameResult::Retire : GameResult::Win);
  }
}

TEST_F(CoopRoomsTest, WhoGaveUpHasNoShareInWhatTheirCardsGoOnToDo) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  Fill(room, 2);
  for (const int32_t userid : {1, 2}) room.Add({.userid = userid}, SampleParty(common.tables, 5));
  Client own(room, 1), other(room, 2);
  ASSERT_TRUE(Gets(room, {&own, &other}, [&] { return room.battle.Actor() != nullptr; }));
  own.Say(GameGen::Giveup());
  ASSERT_TRUE(Gets(room, {&other}, [&] { return room.battle.ResultOf(2) != GameResult::None; }));
  std::map<int32_t, int32_t> shares;
  for (const Side& side : room.battle.Sides()) {
    if (side.record.side != GameSide::A) continue;
    // Both sides must have done damage, or a share of 0 would prove nothing. Player 1's share is
    // then 0 and player 2's is 100, though the cards of both have hit.
    EXPECT_GT(side.damage, 0);
    shares[side.record.userid] = room.battle.ContributionOf(side).attack;
  }
  EXPECT_THAT(shares, testing::ElementsAre(std::pair(1, 0), std::pair(2, 100)));
}

TEST_F(CoopRoomsTest, AGuestWhoThoughtBetterOfItStaysAway) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  LetHost(room);
  Client host(room, 1);
  host.Say(MultiGen::PermitMatching());
  // 60 rounds of 4 seconds are 240 seconds of waiting. In this time -1 and -2 come and one of them
  // goes out again.
  for (int i = 0; i < 60; i++) {
    clock.Pass(4);
    room.Step();
  }
  EXPECT_EQ(host.told[PlayerGen::Out::INDEX], 1) << "nobody else goes";
  EXPECT_THAT(host.met, testing::UnorderedElementsAre(-9, 1, -1, -2));
  host.Say(MultiGen::ForceStart());
  ASSERT_TRUE(Gets(room, {&host}, [&] { return !room.IsGathering(); }));

  Room next(2, WorkerType::Coop, quest, common.chance);
  LetHost(next);
  // Has to be told before the host's client joins. Of the first two guests -1 had gone and -2
  // fought, so -2 is asked again and -3 takes the place of -1.
  next.MeetAgain(room);
  Client again(next, 1);
  ASSERT_TRUE(Gets(next, {}, [&] { return again.met.size() == 4; }));
  EXPECT_THAT(again.met, testing::UnorderedElementsAre(-9, 1, -2, -3)) << "who fought along";
}

// Their clients look for it every ten seconds.
TEST_F(CoopRoomsTest, WhoFoughtTogetherFindsAPlaceInTheNextRoom) {
  Room former(1, WorkerType::Coop, quest, common.chance), next(2, WorkerType::Coop, quest, common.chance);
  for (Room* room : {&former, &next}) {
    Fill(*room, 3);
    room->isHosted = true;
    room->Add({.userid = 1}, SampleParty(common.tables, 1));
  }
  for (const int32_t userid : {2, 3}) former.Add({.userid = userid}, SampleParty(common.tables, 1));
  next.MeetAgain(former);
  const Client host(next, 1);
  // Neighbours must not use these ten seconds to fill the places. Of 3 places players 1 and 2 hold
  // two, so the room is still open only if the last was kept for player 3.
  clock.Pass(10);
  next.Step();
  next.Add({.userid = 2}, SampleParty(common.tables, 1));
  EXPECT_TRUE(next.IsOpen()) << "for the third";
}

// The page of the result counts the seconds.
TEST_F(CoopRoomsTest, OnlyWhoFoughtToTheEndHasTimeForAnotherBattle) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  Fill(room, 2);
  for (const int32_t userid : {1, 2}) room.Add({.userid = userid}, SampleParty(common.tables, 60));
  Client own(room, 1);
  auto other = std::make_unique<Client>(room, 2);
  ASSERT_TRUE(Gets(room, {&own, other.get()}, [&] { return room.battle.Actor() != nullptr; }));
  own.Say(GameGen::Giveup());
  // The limit for who gave up is a moment that has already passed, not 0.
  EXPECT_GT(own.rematchUntil, 0u) << "which would count as no limit";
  EXPECT_LE(own.rematchUntil, clock.UnixTime());

  ASSERT_TRUE(Gets(room, {other.get()}, [&] { return room.battle.ResultOf(2) != GameResult::None; }));
  // Copied before the client is destroyed. The limit is a fixed moment: after 20 seconds away the
  // same one is told, not one counted from the return.
  const uint32_t until = other->rematchUntil;
  EXPECT_GT(until, clock.UnixTime());
  other.reset();
  clock.Pass(20);
  Client back(room, 2);
  back.Say(UserGen::ComebackReady());
  EXPECT_EQ(back.rematchUntil, until);
}

// Clients take up again only what has a target.
TEST_F(CoopRoomsTest, WhatWasChosenAheadForAllComesBackToo) {
  Room room(1, WorkerType::Coop, quest, common.chance);
  Fill(room, 2);
  for (const int32_t userid : {1, 2}) room.Add({.userid = userid}, SampleParty(common.tables, 60));
  auto own = std::make_unique<Client>(room, 1);
  Client other(room, 2);
  // It must be the other's turn, or the choice would be carried out at once rather than kept for
  // later.
  ASSERT_TRUE(Gets(room, {own.get(), &other}, [&] { return room.battle.Actor() && room.battle.Actor()->userid == 2; }));
  CardGen::UseReserveSkill choice;
  choice.skills = {
      {.skill_idx = int32_t(GameCardSelectSkill::Special), .targets = {{SkillTargetType::Party, {}, {1, 2}}}}};
  // Sent past Say because the header has to name the card that the choice is for.
  room.Receive(*room.FindMember(1), {.owner_id = room.battle.NextOf(1)->Objid()}, choice);
  own.reset();
  Client back(room, 1);
  back.Say(UserGen::ComebackReady());
  EXPECT_EQ(back.targetsAhead, 1u);
}

TEST_F(CoopRoomsTest, WhoGivesUpAWaitingRoomMayEnterAnother) {
  for (int i = 0; i < 2; i++) {
    Get(proto::StartCoopSendData{quest, 101});
    EXPECT_NE(Get(proto::MatchingActionsvRoomSendData{WorkerType::Coop}).res.number, 0) << i;
    // Ends a battle that was still waiting for its room. Without this taking the player out of it,
    // the second round could not book another.
    Get(proto::EndCoopSendData());
  }
}

TEST_F(CoopRoomsTest, OnlyWhoHasBegunItsBattleEntersARoom) {
  const std::shared_ptr<Room> room = common.rooms.Open(WorkerType::Coop, quest, common.chance);
  Fill(*room, 3);
  room->Add({.userid = turn.player->userid + 1}, SampleParty(common.tables, 1));
  const proto::ReserveActionsvRoomSendData enter{room->id, ""};
  EXPECT_THAT(Ask(enter), HasSubstr("refused"));
  Get(proto::StartCoopSendData{quest + 1, 101});
  // A battle has been begun by now, but for another quest than the room's, and that opens no door.
  // Only the third request fits.
  EXPECT_THAT(Ask(enter), HasSubstr("refused"));
  Get(proto::StartCoopSendData{quest, 101});
  EXPECT_EQ(Get(enter).res.roomid, room->id);
}

TEST_F(CoopRoomsTest, WhoDoesntComeBackHearsHowItEnded) {
  Get(proto::StartCoopSendData{quest, 101});
  Get(proto::MatchingActionsvRoomSendData{WorkerType::Coop});
  Fight fight(*this);
  // The battle still stands at its first turn when the player declines to return, yet the list
  // must already hold its history.
  Get(proto::CancelComebackBattleSendData());
  EXPECT_EQ(Get(proto::GetCoopListSendData()).histories.size(), 1u);
}

TEST_F(CoopRoomsTest, EachGuestBringsCardsOfTheirOwn) {
  auto status = Status();
  status.rank = 20;
  turn.Put(status);
  const auto host = Get(proto::GetCoopRescueRoomListSendData()).rooms.at(0).host_member;
  Get(proto::StartCoopSendData{quest, 101});
  Get(proto::ReserveActionsvRoomSendData{-quest, ""});
  const Fight fight(*this);
  const Battle& battle = fight.room->battle;
  // A set of sets: two guests with the same cards would fall together into one entry, so a size of
  // 2 proves that their parties differ.
  std::set<std::set<int32_t>> parties;
  for (const Side& side : battle.Sides()) {
    if (side.record.side != GameSide::A || side.record.userid == turn.player->userid) continue;
    std::set<int32_t> cards;
    for (const auto& card : battle.RecordOf(side).cards) cards.insert(card.cardid);
    parties.insert(cards);
    if (side.record.userid == host.userid) EXPECT_EQ(MemberOf(battle, side).deck_power, host.deck_power) << "as told";
  }
  EXPECT_EQ(parties.size(), 2u);
}

TEST_F(CoopRoomsTest, NobodyAsksANewcomerForMoreThanTheyCanDo) {
  const auto rooms = Get(proto::GetCoopRescueRoomListSendData()).rooms;
  ASSERT_EQ(rooms.size(), 1u);
  EXPECT_EQ(rooms[0].coop.coopid, quest);
}

TEST_F(CoopRoomsTest, WhoWasHelpedCallsAgain) {
  const auto isMarked = [this] { return Status().is_coop_badge == 1; };
  Get(proto::StartCoopSendData{quest, 101});
  const auto booked = Get(proto::ReserveActionsvRoomSendData{-quest, ""}).res;
  Fight fight(*this);
  EXPECT_THAT(Ask(proto::SearchCoopRoomSendData{booked.number}), HasSubstr("refused")) << "nobody waits there yet";
  // Kept now to be compared with the same place in the next room.
  const int32_t companion = fight.room->neighbours[1].userid;
  fight.client.Say(GameGen::SkipGame());
  // Ending the battle isn't enough; the mark comes with the request that finishes the room.
  EXPECT_FALSE(isMarked());
  Get(proto::FinishActionsvRoomSendData());
  EXPECT_TRUE(isMarked());

  const auto found = Get(proto::SearchCoopRoomSendData{booked.number}).rooms;
  ASSERT_EQ(found.size(), 1u);
  // Another room opened in between must not take the number that was promised to the player.
  common.rooms.Open(WorkerType::Coop, quest, common.chance); // somebody else's
  Get(proto::StartCoopSendData{quest, 101});
  EXPECT_EQ(Get(proto::ReserveActionsvRoomSendData{found[0].roomid, found[0].passwd}).res.number, booked.number);
  EXPECT_EQ(common.rooms.OfUser(turn.player->userid)->neighbours[1].userid, companion) << "who fought along";

  const auto histories = Get(proto::GetCoopListSendData()).histories;
  ASSERT_EQ(histories.size(), 1u);
  const auto received = Get(proto::ReceiveCoopRewardListSendData{{histories[0].history_time}}).receive_histories;
  EXPECT_FALSE(isMarked());
  for (const proto::CoopHistoryMemberInfo& one : received.at(0).members) {
    // Companions have negative ids. The player's own entry is passed over, since its strength was
    // not the one told in the search.
    if (one.member.userid > 0) continue;
    EXPECT_FALSE(one.member.user.select_user_titles.select_user_title_list.empty());
    EXPECT_EQ(one.member.deck_power, found[0].host_member.deck_power) << "who waits is as strong as was told";
  }
}

TEST_F(CoopRoomsTest, ARoomThatWasOpenToAllStaysSo) {
  for (const bool isOpened : {false, true}) {
    Get(proto::StartCoopSendData{quest, 101});
    Get(proto::CreateActionsvRoomSendData{WorkerType::Coop, 0, {}});
    {
      const std::shared_ptr<Room> room = common.rooms.OfUser(turn.player->userid);
      ASSERT_FALSE(room->passwd.empty());
      Client host(*room, turn.player->userid);
      if (isOpened) host.Say(MultiGen::PermitMatching());
      host.Say(MultiGen::ForceStart());
      ASSERT_TRUE(Gets(*room, {&host}, [&] { return room->battle.Actor() != nullptr; }));
      host.Say(GameGen::SkipGame());
    }
    Get(proto::FinishActionsvRoomSendData());
    Get(proto::StartCoopSendData{quest, 101});
    Get(proto::CreateActionsvRoomSendData{WorkerType::Coop, 0, {1}});
    // Booked as a rematch, the new room has no password exactly when the host had opened the
    // former one to all.
    EXPECT_EQ(common.rooms.OfUser(turn.player->userid)->passwd.empty(), isOpened);
    Get(proto::EndCoopSendData());
  }
}

TEST_F(CoopRoomsTest, WhatAVictoryTakesIsGoneBeforeTheNextGame) {
  const auto stamina = [this] { return FindPoint(turn, LimitedPointType::CoopStamina, 0).point; };
  const int32_t before = stamina(), now = int32_t(turn.Now());
  // A victory written straight into the player's games, without a room. Its time, now, is also the
  // key by which the reward is fetched below.
  turn.player->coop_games = {{.history = {quest, GameResult::Win, now, now}, .members = {}, .damage_battle = {}}};
  KeepCoopGames(turn);
  EXPECT_EQ(stamina(), before - coopStaminaUnit);
  constexpr int32_t certain = 3001;
  // Fills this item up to the most that can be held, so that what the reward adds has to go to the
  // present box.
  turn.Put(proto::UserItemInfo{
      .uniqid = turn.NewId(), .itemid = certain, .num = turn.Constants().inventory_item_max, .limit_time = {}});
  const auto reply = Get(proto::ReceiveCoopRewardListSendData{{now}});
  EXPECT_GT(reply.receive_histories.at(0).reward.battle_rewards.size(), 2u) << "it pays in full";
  EXPECT_THAT(reply.is_present_box, testing::ElementsAre(1)) << "no room for more of these";
  EXPECT_EQ(stamina(), before - coopStaminaUnit) << "once";
}

TEST_F(CoopRoomsTest, EachRoomHasOtherGuests) {
  constexpr size_t rooms = 6;
  std::set<int32_t> first;
  for (size_t i = 0; i < rooms; i++) {
    Get(proto::StartCoopSendData{quest, 101});
    Get(proto::CreateActionsvRoomSendData{WorkerType::Coop, 0, {}});
    // The reference lives as long as common.rooms keeps the room, so it is used up before EndCoop
    // gives the room back.
    const Room& room = *common.rooms.OfUser(turn.player->userid);
    const int32_t guest = room.neighbours[0].userid;
    EXPECT_FALSE(GuildOf(turn, guest)) << "a guild can still ask them";
    // The party follows from the id modulo the number of parties: with 5 of them, -3 and -8 would
    // bring the same one. The sign of the remainder doesn't matter, as it is compared with 0.
    EXPECT_NE((guest - room.neighbours[1].userid) % int32_t(room.company.size()), 0) << "they bring the same party";
    first.insert(guest);
    Get(proto::EndCoopSendData());
  }
  EXPECT_EQ(first.size(), rooms);
}

TEST_F(CoopRoomsTest, TheCompanyIsNeverOnePersonTwice) {
  std::vector<int32_t> free;
  for (const PersonRow& person : turn.Table<PersonContainer>().items) {
    if (!GuildOf(turn, -person.key)) free.push_back(-person.key);
  }
  ASSERT_GT(free.size(), 2u);
  // Starts at 2, so that just free[0] and free[1] stay without a guild. With so few to choose
  // from, a careless choice would soon take one of them twice.
  for (size_t i = 2; i < free.size(); i++) Join(turn, AllGuilds(turn).front(), free[i], turn.Now());
  Get(proto::StartCoopSendData{quest, 101});
  Get(proto::MatchingActionsvRoomSendData{WorkerType::Coop});
  Fight fight(*this);
  std::set<int32_t> members;
  for (const Side& side : fight.room->battle.Sides()) members.insert(side.record.userid);
  // Ids that occur twice fall together in the set, so equal sizes mean that no two sides, the
  // enemies' included, belong to the same person.
  EXPECT_EQ(members.size(), fight.room->battle.Sides().size());
  EXPECT_TRUE(members.contains(free[0]) || members.contains(free[1]))
      << "whom a guild can still ask; one may have left";
}

} // namespace
