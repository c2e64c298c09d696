/*
 * Breaks the connection of a running battle in several ways (cut, failed, silent, refused or only
 * half opened) and checks that the client joins again, asks the player or gives up. The tests
 * speak for the server through Say and SayGame, step frames, and then look at what was sent, at
 * Game().playState and at the messages on the screen. Packets pile up in server.received, so it is
 * cleared before a test looks for a new Join2.
 */
#include "tests/battle/BattleTest.h"
#include "ui/root/Connecting.h"

TEST_F(BattleTest, JoinsAgainWhenTheLineWasLost) {
  const auto startSkill = [&] {
    SayGame<GameGen::StartGamePlayState>([](auto& data) { data.play_state = GamePlayState::Skill; });
    Frames(2);
  };
  Begin();
  for (bool isClosedInOrder : {true, false}) {
    startSkill();
    EXPECT_FALSE(IsQuiet());
    server.Cut(); // what it waits for will never come
    // The first pass only has the line cut, the second also reports an error; both must end in the
    // same Join2.
    if (!isClosedInOrder) Network::iact()->CatchException(std::runtime_error("lost"));
    server.received.clear();
    EXPECT_TRUE(Sends<UserGen::Join2>());
    // In the first pass this holds before the JoinRes2 below is said, so the token was known
    // before the line was cut.
    EXPECT_EQ(battle->actionsvClient->roomSv.auth_token, "second");
    Say<UserGen::JoinRes2>(PacketOwnerType::User, OwnId, [](auto& data) {
      data.auth_token = "second";
      data.comeback_ready = true;
    });
    EXPECT_TRUE(Sends<UserGen::ComebackReady>());
    // The Skill state from startSkill is gone: the battle starts over from Init instead of waiting
    // for an end that was lost with the line.
    EXPECT_EQ(Game().playState, GamePlayState::Init);
  }
  // What waits on the new line waits as ever.
  startSkill();
  EXPECT_FALSE(IsQuiet());
  SayGame<GameGen::EndGamePlayState>();
  Frames(2);
  EXPECT_TRUE(IsQuiet());
  EXPECT_EQ(Game().playState, GamePlayState::Skill);
  EXPECT_TRUE(screens.messages.empty());
}

TEST_F(BattleTest, NoSignAppearsWhenAnOrderStaysUnanswered) {
  Begin();
  auto& sign = Add<Connecting>();
  sign.go_Base = &engine::SceneObject::Create("sign");
  server.isSilent = true;
  Offer(Hero);
  CardOf(Hero).skillOrder.command = GameCardSelectSkill::Attack;
  ASSERT_TRUE(CardOf(Hero).skillOrder.SetupSkillTarget());
  CardOf(Hero).UseSkill();
  Frames(60);
  EXPECT_FALSE(sign.go_Base->IsActive());
}

TEST_F(BattleTest, WhatIsSaidWhileTheLineOpensIsLostAndNothingElse) {
  Begin();
  battle->actionsvClient->roomSv.host = "localhost"; // which takes a frame to find
  server.Cut();
  server.received.clear();
  EXPECT_TRUE(Reaches([&] {
    // Runs at each look while the line is down, so that packets are also given during the opening;
    // once it stands, nothing more is added.
    if (!NetworkTmpl::isConnectedAct()) Game().FinishStageState(GameStageState::Wave);
    return HasSent<UserGen::Join2>();
  }));
  EXPECT_TRUE(screens.messages.empty());
}

TEST_F(BattleTest, AsksBeforeItTriesForLonger) {
  Begin();
  server.isSilent = true;
  battle->actionsvClient->roomSv.port = 1; // nobody is there
  Network::iact()->CatchException(std::runtime_error("lost"));
  EXPECT_TRUE(Reaches([&] { return screens.messages.size() == 1; }));
  // The battle stands still while the question is open, and the answer lets time run again.
  EXPECT_EQ(clock.TimeScale(), 0);
  screens.answer(true);
  EXPECT_EQ(clock.TimeScale(), 1);
  EXPECT_TRUE(Reaches([&] { return screens.messages.size() == 2; })); // no further try is allowed
  screens.close();
  EXPECT_EQ(screens.resets, 1);
  EXPECT_FALSE(battle->actionsvClient->canReconnect());
  InGameMediator::Destroy();
  Frames();
  EXPECT_FALSE(InGameMediator::isValid());
}

TEST_F(BattleTest, LeavesNothingBehindForTheNextOne) {
  Begin();
  SayGame<GameGen::BeginAction>();
  InGameMediator::Destroy();
  InGameMediator::Create(false, InGame::ReplayType::None); // the old one still stands in this frame
  EXPECT_EQ(InGameMediator::manager(), battle);
  Frames();
  // Destroy takes effect with the frame, and the Create above, called while the old battle stood,
  // has left no battle of its own.
  EXPECT_FALSE(InGameMediator::isValid());
  EXPECT_FALSE(Network::iact()->Hub().LastQueued());
  EXPECT_FALSE(Network::iact()->onCatchException);

  server.received.clear();
  battle = StartBattle(WorkerType::Coop);
  EXPECT_TRUE(battle->isRealTime() && battle->isMultiPlay());
}

TEST_F(BattleTest, TriesToComeBackAFewTimes) {
  Begin();
  // Three refusals are each followed by another try; the fourth, after the loop, brings the
  // message and closes the line.
  for (int i = 0; i < 3; i++) {
    Say<UserGen::ComebackReadyRes>(PacketOwnerType::User, OwnId, [](auto& data) { data.res.code = -20010002; });
    Frames(25);
    EXPECT_FALSE(HasSent<UserGen::ComebackReady>()); // it gives the server a second
    Frames(10);
    EXPECT_TRUE(Sends<UserGen::ComebackReady>());
  }
  Say<UserGen::ComebackReadyRes>(PacketOwnerType::User, OwnId, [](auto& data) { data.res.code = -20010002; });
  Frames(2);
  EXPECT_EQ(screens.messages.size(), 1u);
  EXPECT_FALSE(NetworkTmpl::isConnectedAct());
}

TEST_F(BattleTest, ClosesTheLineThatItWasStillOpening) {
  InGameMediator::Destroy();
  Frames();
  InGameMediator::Create(false, InGame::ReplayType::None);
  const proto::RoomSvForkResponse room{.host = "127.0.0.1", .port = uint16_t(server.Port()), .roomid = 5};
  bool isJoined = false;
  InGameMediator::ConnectToActionSv(room, {http, [&](bool) { isJoined = true; }});
  EXPECT_TRUE(Reaches([] { return NetworkTmpl::isConnectedAct(); }));
  // The test is about the gap between an open line and a finished join, so it stops here if the
  // gap has already passed.
  ASSERT_FALSE(isJoined);
  InGameMediator::Destroy();
  Frames(10);
  EXPECT_FALSE(NetworkTmpl::isConnectedAct());
}
