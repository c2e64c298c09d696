/*
 * Follows a story battle from its start through turns, slow motion, giving up and pausing to its
 * rewards. The server's part is played by queued messages, and Frames moves the battle on by a
 * number of frames. Many checks therefore depend on when they are made: IsQuiet tells whether
 * something is still waiting, and the clock's time scale shows slow motion and pauses. Requests go
 * the other way and are caught with Sends or by a handler.
 */
#include "battle/net/MatchingManager.h"
#include "game/rewards/RewardManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "tests/battle/BattleTest.h"

TEST_F(BattleTest, GoesFromTheRoomToTheField) {
  EXPECT_EQ(battle->config.timelineWidth, 5000);
  EXPECT_TRUE(battle->isTurn());
  Begin();
  EXPECT_EQ(Game().gameState, GameState::Stage);
  EXPECT_EQ(Game().stageState, GameStageState::Start);
  EXPECT_EQ(battle->entities->self()->objid(), OwnPlayer);
  EXPECT_EQ(battle->entities->opponent()->objid(), Enemy);
  EXPECT_EQ(battle->entities->cards.Count(), 4);
  EXPECT_EQ(battle->entities->GetNextActionCard(), &CardOf(Hero));
  EXPECT_EQ(battle->entities->GetBoss(), &CardOf(Boss));
  EXPECT_EQ(CardOf(Wolf).serial(), "A");
  // Compared last, so that anything logged since the start of the battle fails the test.
  EXPECT_EQ(log.entries, "");
}

TEST_F(BattleTest, AsksForASkillAndPlaysTheTurn) {
  Begin();
  Offer(Hero);
  InGameCard& hero = CardOf(Hero);
  EXPECT_TRUE(hero.CanUseSkill());
  // The command comes first because the targets are looked up for it, and only then is the skill
  // sent.
  hero.skillOrder.command = GameCardSelectSkill::Attack;
  EXPECT_TRUE(hero.skillOrder.SetupSkillTarget());
  EXPECT_EQ(hero.skillOrder.targets.FrontCard(), &CardOf(Wolf));
  hero.UseSkill();
  EXPECT_TRUE(Sends<CardGen::UseSkill>());
  EXPECT_TRUE(hero.isRequestingUseSkill);
  // The answer only waits in the queue here. The flag set by UseSkill, which marks the request as
  // open, falls with the next frame.
  SayCard<CardGen::UseSkillRes>(Hero);

  SayTurn(Hero, [&] { SayHit(Wolf, 40, [](auto& data) { data.dmg = 60; }); });
  // At 900 the hero falls back in the order of turns, and so the wolf is next once the turn is
  // over.
  SayCard<CardGen::UpdateNextActionTime>(Hero, [](auto& data) { data.next_action_time = 900; });
  Frames(1);
  EXPECT_FALSE(hero.isRequestingUseSkill);
  EXPECT_EQ(battle->actionsvClient->lastActionCard, &hero);
  // The state is ahead of the picture: the hit points are already 40 after one frame, while
  // showing the hit takes many more.
  EXPECT_EQ(CardOf(Wolf).param().hp_now, 40);
  EXPECT_FALSE(IsQuiet()); // the end of the action waits until the hit has been shown
  Frames(30);
  EXPECT_TRUE(IsQuiet());
  EXPECT_EQ(Game().playState, GamePlayState::After);
  EXPECT_FALSE(hero.isActiveTurn());
  EXPECT_EQ(hero.player.actionCard, nullptr);
  EXPECT_EQ(battle->entities->GetNextActionCard(), &CardOf(Wolf));
}

TEST_F(BattleTest, SlowsDownWhenTheLastEnemyFalls) {
  Begin();
  battle->ChangeSpeed(2);
  // Both enemy cards have to fall within the turn; the wolf alone would not be the last.
  SayTurn(Hero, [&] {
    SayHit(Wolf, 0);
    SayHit(Boss, 0);
  });
  Frames(12);
  EXPECT_FLOAT_EQ(clock.TimeScale(), 2); // the last blow is seen as it falls
  Frames(6);
  EXPECT_NEAR(clock.TimeScale(), 0.1f, 0.05f);
  // The pause comes in the middle of the slow motion. It must bring the time to 0 and, when
  // lifted, let the slow motion run to its end.
  battle->Pause(true);
  Frames(3);
  EXPECT_EQ(clock.TimeScale(), 0);
  battle->Pause(false);
  Frames(90);
  // Time ends at 1, not at the speed of 2 chosen before, and the fixed step has to be back at its
  // usual length as well.
  EXPECT_FLOAT_EQ(clock.TimeScale(), 1);
  EXPECT_FLOAT_EQ(clock.FixedStep(), 0.02f);
}

TEST_F(BattleTest, WaitsForWhatEndsAMessage) {
  Begin();
  SayGame<GameGen::StartGamePlayState>([](auto& data) { data.play_state = GamePlayState::Skill; });
  // The damage is larger than 32 bits can hold, so a narrower field on the way would show.
  SayGame<GameGen::UpdateTotalDamage>([](auto& data) { data.total_damage = 5'000'000'000; });
  // Nothing between the start and the end of a play state is applied until the end has arrived,
  // however many frames pass. One frame after it, both messages have taken effect.
  Frames(3);
  EXPECT_EQ(Game().playState, GamePlayState::Init);
  EXPECT_EQ(Game().totalDamage, 0);
  SayGame<GameGen::EndGamePlayState>();
  Frames(1);
  EXPECT_EQ(Game().playState, GamePlayState::Skill);
  EXPECT_EQ(Game().totalDamage, 5'000'000'000);
  EXPECT_TRUE(IsQuiet());
}

TEST_F(BattleTest, SkipsTheRestOnlyAfterAnAcceptedGiveup) {
  Begin();
  // The refusal has to come first: after the accepted one the rest of the battle is skipped, and
  // no further round could be played.
  for (int32_t refusal : {-5, 0}) {
    Game().GiveUp();
    EXPECT_TRUE(Sends<GameGen::Giveup>());
    EXPECT_TRUE(Game().isRequestGiveUpOrSkip);
    SayTurn(Hero, [] {});
    SayGame<GameGen::GiveupRes>([=](auto& data) { data.res.code = refusal; });
    Frames(3);
    EXPECT_EQ(battle->actionsvClient->needsSkipBattle, refusal == 0);
    EXPECT_EQ(Game().isRequestGiveUpOrSkip, refusal == 0);
    // After the refusal the hit counts and leaves 50. After the acceptance a hit down to 1 is
    // skipped, so the hero still has the 50 of the first round.
    SayHit(Hero, refusal == 0 ? 1 : 50);
    Frames(20);
    EXPECT_EQ(CardOf(Hero).param().hp_now, 50);
  }
}

TEST_F(BattleTest, EndsWithItsRewards) {
  RecvFunc answer;
  // Declared after answer and therefore destroyed before it, so the handler never outlives the
  // variable it writes to.
  const engine::Connection requests =
      SocialsvProtoGen::onSendCall.Connect({http, [&](const std::string&, int, const RecvFunc& receive) {
                                              answer = receive;
                                              return 0;
                                            }});
  Add<MatchingManager>();
  const RewardManager& rewards = Add<RewardManager>();
  Begin();
  battle->ChangeSpeed(2);
  SayState(GameState::End);
  SayGame<GameGen::Finish>();
  Frames(2);
  EXPECT_TRUE(IsQuiet());
  // Without a request there is nothing to call, so the test has to stop here.
  ASSERT_TRUE(answer);
  // The body has two lines of JSON, and the rewards stand in the second.
  answer({200, "{}\n{\"rewards\":[{},{}],\"subgoal_samples\":[{}]}", ""});
  EXPECT_EQ(rewards.GetBtlRewards().size(), 2u);
  EXPECT_EQ(battle->battleResultData.subgoalSamples.size(), 1u);
  // Lifting a pause sets the speed anew. It must not bring back the 2 chosen during the battle.
  for (const bool isPaused : {true, false}) battle->Pause(isPaused);
  EXPECT_EQ(clock.TimeScale(), 1) << "the result takes its time";

  server.Cut(); // nobody minds
  Frames(5);
  EXPECT_FALSE(battle->actionsvClient->canReconnect());
  EXPECT_TRUE(screens.messages.empty());
}

TEST_F(BattleTest, AChoiceMadeAheadIsKeptWhileTheCardBeforeItIsParalysed) {
  Begin();
  // The second round sends an empty list of conditions, which lifts the paralysis. The same choice
  // for the friend is then gone after the wolf's turn.
  for (const bool isParalysed : {true, false}) {
    SayCard<CardGen::UpdateBattleCondition>(Hero, [&](auto& data) {
      if (isParalysed) data.battle_conditions.emplace_back().battle_condition = BattleConditionType::Paralysis;
    });
    Offer(Friend);
    CardOf(Friend).skillOrder.command = GameCardSelectSkill::Attack;
    SayTurn(Wolf, [] {});
    Frames(5);
    EXPECT_EQ(CardOf(Friend).skillOrder.command == GameCardSelectSkill::Attack, isParalysed);
  }
}

TEST_F(BattleTest, StaysPausedWhenAMessageOfTheNetworkCloses) {
  Begin();
  // The hold and Pause are separate reasons to stand still. Pause(false) lifts only its own, and
  // time runs again once the hold is given back too.
  engine::Hold menu = battle->HoldPause();
  for (const bool isOpen : {true, false}) {
    battle->Pause(isOpen);
    EXPECT_EQ(clock.TimeScale(), 0);
  }
  menu.GiveBack();
  EXPECT_EQ(clock.TimeScale(), 1);
}
