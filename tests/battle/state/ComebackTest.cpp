/*
 * Plays the server's part when a client returns to a battle. Most tests send the state of the
 * battle between BeginComeback and EndComeback, let some frames pass, and expect the client to
 * answer with FinishComeback and come to rest. What is told before or during the comeback, such as
 * players, a chosen skill or a new wave, must hold afterwards. Others check what happens without
 * that frame: a fighter already fallen, and a battle that never began.
 */
#include "tests/battle/BattleTest.h"

// A battle that goes on after the line, or the whole client, was gone: whatever state the server names, the client must
// tell in the end that it has caught up, and nothing may wait for ever.
TEST_F(BattleTest, CatchesUpFromEveryState) {
  // The comebacks run one after another on the same battle, so each starts from what the last one
  // left. The failure text gives state and stage as numbers.
  const auto resume = [&](GameState state, GameStageState stage) {
    SayGame<GameGen::BeginComeback>();
    SayGame<GameGen::ComebackState>([=](auto& data) { data.game_state = state, data.stage_state = stage; });
    SayGame<GameGen::EndComeback>();
    Frames(5);
    EXPECT_TRUE(IsQuiet() && !battle->hasComeback()) << int(state) << " " << int(stage);
    EXPECT_TRUE(Sends<PlayerGen::FinishComeback>()) << int(state) << " " << int(stage);
  };
  const auto resumeAll = [&] {
    // The last enumerator is the number of stages, so the loop reaches each one before it.
    for (int stage = 0; stage < int(GameStageState::SizeofGameStageState); stage++) {
      resume(GameState::Stage, GameStageState(stage));
    }
    // Match isn't among these, because that state makes the client leave the battle, as a later
    // test shows.
    for (GameState state : {GameState::Lobby, GameState::Start, GameState::End, GameState::Continue}) {
      resume(state, GameStageState::Init);
    }
  };
  Begin();
  resumeAll();
  EXPECT_TRUE(Game().isReconnected);
  resume(GameState::Stage, GameStageState::Flow);
  // A comeback into Flow leaves the client at Start.
  EXPECT_EQ(Game().stageState, GameStageState::Start);
}

TEST_F(BattleTest, EntersABattleThatIsUnderWay) {
  // The client must first say that it is ready, and only after the answer do the players and the
  // state follow.
  Say<UserGen::JoinRes2>(PacketOwnerType::User, OwnId, [](auto& data) { data.comeback_ready = true; });
  EXPECT_TRUE(Sends<UserGen::ComebackReady>());
  Say<UserGen::ComebackReadyRes>(PacketOwnerType::User, OwnId);
  // Both cards must exist before the comeback, because the chosen skill below aims at the wolf by
  // its id.
  for (const auto& [player, user, objid] : {std::tuple(OwnPlayer, OwnId, Hero), std::tuple(Enemy, -1, Wolf)}) {
    SayCard<PlayerGen::Pop>(player, [&](auto& data) {
      data.player = Player(user, user == OwnId ? GameSide::A : GameSide::B, {Card(objid, 1, 1, GameCardPlace::Hand)});
    });
  }
  SayGame<GameGen::BeginComeback>();
  SayGame<GameGen::ComebackState>([](auto& data) {
    data.game_state = GameState::Stage;
    data.stage_state = GameStageState::Step;
  });
  SayGame<GameGen::SettingLogicVersion>([](auto& data) { data.version = 1; });
  SayCard<CardGen::PredictSkill2>(Hero, [](auto& data) { // what was chosen ahead
    data.skillid = 12;
    data.targets = {{SkillTargetType::Object, {Wolf}, {}}};
  });
  SayGame<GameGen::EndComeback>();
  Offer(Hero);
  Frames(5);
  EXPECT_TRUE(Sends<PlayerGen::FinishComeback>());
  // This client enters for the first time, so it isn't counted as reconnected, unlike one that was
  // already playing.
  EXPECT_FALSE(Game().isReconnected);
  EXPECT_TRUE(CardOf(Hero).CanUseSkill());
  EXPECT_EQ(CardOf(Hero).skillReservedMulti.command, GameCardSelectSkill::Special);
  // The id from the packet has been turned into the card itself.
  EXPECT_EQ(CardOf(Hero).skillReservedMulti.targets.FrontCard(), &CardOf(Wolf));
  EXPECT_TRUE(IsQuiet());
}

TEST_F(BattleTest, WhoeverFellWhileTheLineWasLostLiesThere) {
  Begin();
  std::vector<int32_t> fallen;
  battle->signals.onFallen = {battle, [&fallen](InGameCard& card) { fallen.push_back(card.objid()); }};
  CardGen::Card wolf = Card(Wolf, 3, 1, GameCardPlace::Hand);
  // The card is still in the hand; only its hp tells that it has fallen.
  wolf.param.hp_now = 0;
  for (int i = 0; i < 2; i++) { // the line is lost again
    SayCard<PlayerGen::Pop>(Enemy, [&](auto& data) {
      data.player = Player(-1, GameSide::B, {wolf, Card(Boss, 3, 2, GameCardPlace::Hand)});
    });
    Frames(2);
  }
  // The same news came twice, but the fall may be signalled only once.
  EXPECT_EQ(fallen, std::vector{Wolf});
}

TEST_F(BattleTest, LeavesABattleThatNeverBegan) {
  Begin();
  // A battle still in matching has nothing to return to, so one frame later both the battle and
  // its connection are gone.
  SayGame<GameGen::ComebackState>([](auto& data) { data.game_state = GameState::Match; });
  Frames(1);
  EXPECT_FALSE(InGameMediator::isValid());
  EXPECT_FALSE(NetworkTmpl::isConnectedAct());
}

TEST_F(BattleTest, TheOthersMayHaveReachedTheNextWave) {
  constexpr int32_t giant = 200005;
  Begin();
  SayCard<CardGen::ActionStart>(Wolf); // whose turn the lost line has cut off
  // The matching end of this area never comes, so the comeback itself has to clear it.
  SayGame<GameGen::BeginEffectArea>([](auto& data) { data.effect_area = SkillEffectArea::Party; });
  Frames(2);
  SayGame<GameGen::UpdateWaveCountNow>([](auto& data) { data.wave_count_now = 2; });
  // The old enemies come back as trash, and the giant takes the first place that the wolf had.
  SayCard<PlayerGen::Repop>(Enemy, [&](auto& data) {
    data.player = Player(-1, GameSide::B,
                         {Card(Wolf, 3, 1, GameCardPlace::Trash), Card(Boss, 3, 2, GameCardPlace::Trash),
                          Card(giant, 3, 1, GameCardPlace::Hand)});
  });
  SayGame<GameGen::BeginComeback>();
  SayGame<GameGen::ComebackState>(
      [](auto& data) { data.game_state = GameState::Stage, data.stage_state = GameStageState::Start; });
  SayGame<GameGen::EndComeback>();
  Frames(5);
  EXPECT_TRUE(IsQuiet());
  EXPECT_NE(battle->entities->GetCardFromObjid(giant), nullptr) << "nobody could aim at it";
  // Cards of the past wave can't be found any more, and the turn the wolf had begun must not stay
  // open on its side.
  EXPECT_EQ(battle->entities->GetCardFromObjid(Wolf), nullptr);
  EXPECT_EQ(battle->entities->opponent()->actionCard, nullptr);
  EXPECT_EQ(Game().GetEffectAreaStatus(), nullptr) << "each effect would show once in all that follows";
}
