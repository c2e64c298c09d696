/*
 * Plays server messages into a battle and reads back what the state makes of them: who belongs to
 * whom, which enemies stand in the present party, which result and which offers hold. SayCard and
 * SayGame only queue a message; the state changes once Frames lets the battle work through the
 * queue, so reads come after it. Where a test writes straight into a card's cache, or looks at the
 * queue itself, it calls no Frames. The last test needs no battle and feeds strings to the
 * parsers.
 */
#include "battle/net/InGamePlayerHandler.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameExtension.h"
#include "tests/battle/BattleTest.h"

TEST_F(BattleTest, TellsTeammatesFromOpponents) {
  Begin();
  battle->OnSetWorkerType(WorkerType::Coop);
  // Users 8 and 9 become the players 100008 and 100009, holding the cards 200008 and 200009. Later
  // messages address them by these object ids, while GetPlayersFromUserid takes the short user id.
  for (int32_t user : {8, 9}) {
    SayCard<PlayerGen::Pop>(100000 + user, [&](auto& data) {
      data.player = Player(user, GameSide::A, {Card(200000 + user, 2, 1, GameCardPlace::Hand)});
    });
  }
  Frames();
  // This reference is read again after the player has left and after a namesake has joined, so the
  // battle must not destroy a player at the moment of leaving.
  InGamePlayer& ally = *battle->entities->GetPlayersFromUserid(9);
  EXPECT_TRUE(ally.isTeammate() && !ally.IsEnemyNpc());
  // User 9 joined after user 8 and so stands at 2, counted from the own player's 0. An opponent
  // has no place in the row and gives -1.
  EXPECT_EQ(ally.GetStampViewIndex(), 2);
  EXPECT_EQ(battle->entities->self()->GetStampViewIndex(), 0);
  EXPECT_EQ(battle->entities->opponent()->GetStampViewIndex(), -1);
  EXPECT_EQ(ally.GetRelativeSide(*battle->entities->self()), InGame::RelativeSide::Myside);
  // Opponent is meant as seen from the player passed in: for the ally that is the enemy's side,
  // and its first card is the wolf.
  EXPECT_EQ(*battle->entities->GetCardsByRelativeSide(&ally, InGame::RelativeSide::Opponent)->datas.data(),
            &CardOf(Wolf));

  // Leaving takes the player out of the lookup and clears its handler, but its cards stay readable
  // through the old reference.
  SayCard<PlayerGen::Out>(100009);
  Frames();
  EXPECT_EQ(battle->entities->GetPlayersFromUserid(9), nullptr);
  EXPECT_FALSE(ally.handler);
  EXPECT_FALSE(battle->isSingleMultiPlay());

  // The one who comes back is another one.
  SayCard<PlayerGen::Pop>(
      100009, [&](auto& data) { data.player = Player(9, GameSide::A, {Card(200009, 2, 1, GameCardPlace::Hand)}); });
  // The old and the new player both have a card 200009. The message has to reach the new one,
  // which drops to 5, while the card of the one who left stays at 100.
  SayCard<CardGen::UpdateHp>(200009, [](auto& data) { data.hp_now = 5; });
  Frames();
  EXPECT_EQ(battle->entities->GetPlayersFromUserid(9)->cards.Front()->param().hp_now, 5);
  EXPECT_EQ(ally.cards.Front()->param().hp_now, 100);

  // Until the battle begins, those who stay move up.
  InGamePlayer& back = *battle->entities->GetPlayersFromUserid(9);
  EXPECT_EQ(back.GetStampViewIndex(), 2);
  // User 8 gives up place 1, so user 9 goes from 2 to 1. The same reference gives both numbers,
  // which means the index is not fixed on joining.
  SayCard<PlayerGen::Out>(100008);
  Frames();
  EXPECT_EQ(back.GetStampViewIndex(), 1);
}

TEST_F(BattleTest, ShowsEnemiesWaveByWave) {
  Begin();
  InGamePlayer& enemy = *battle->entities->opponent();
  InGameCard& wolf = CardOf(Wolf);
  EXPECT_EQ(enemy.party().Count(), 2);
  // The message replaces the card's whole param. The present values are copied first, as otherwise
  // the fields other than place would be sent as defaults.
  SayCard<CardGen::Update>(Wolf, [&](auto& data) {
    data.param = wolf.param();
    data.param.place = GameCardPlace::Trash;
  });
  SayGame<GameGen::NextWave>();
  Frames(2);
  EXPECT_EQ(enemy.party().Count(), 1);
  EXPECT_EQ(battle->entities->GetCardFromObjid(Wolf), nullptr);
  EXPECT_EQ(wolf.param().place, GameCardPlace::Trash); // who still speaks of it may ask it
  // partyNum stays 2 while party() has shrunk to 1, so one can't stand in for the other.
  EXPECT_EQ(enemy.partyNum(), 2);

  battle->OnSetWorkerType(WorkerType::Arena); // all of a player's cards count
  // No message is queued here that could rebuild the party, so it is done by hand. The count
  // returns from 1 to 2 although the wolf lies in the trash.
  enemy.UpdateParty();
  EXPECT_EQ(enemy.party().Count(), 2);
}

TEST_F(BattleTest, TreatsThePartsOfAnEnemyAsOne) {
  Begin();
  InGameCard& wolf = CardOf(Wolf);
  InGameCard& boss = CardOf(Boss);
  // Only the part names its main card; the boss holds no link back. That is why IsSameOrParts is
  // asked in both directions below.
  wolf.cache.region_main_objid = Boss;
  EXPECT_EQ(wolf.partsMainCard(), &boss);
  EXPECT_EQ(wolf.actorCard(), &boss);
  // The single part gets number 1. The main card is not a part and answers -1.
  EXPECT_EQ(wolf.partsNumber(), 1);
  EXPECT_EQ(boss.partsNumber(), -1);
  EXPECT_TRUE(InGameCardEx::IsSameOrParts(&wolf, &boss) && InGameCardEx::IsSameOrParts(&boss, &wolf));
  EXPECT_TRUE(InGameCardEx::IsEnabledPredictSkill(&wolf)); // it acts first
  EXPECT_FALSE(InGameCardEx::IsEnabledPredictSkill(&boss));

  // Servers may err.
  boss.cache.region_main_objid = Wolf;
  EXPECT_EQ(wolf.serial(), "A");
  // The shortest ring is a card that names itself; it then acts for itself.
  wolf.cache.region_main_objid = Wolf;
  EXPECT_EQ(wolf.actorCard(), &wolf);
}

TEST_F(BattleTest, KeepsTheLastResult) {
  Begin();
  SayCard<PlayerGen::UpdateResult3>(OwnPlayer, [](auto& data) {
    data.result = GameResult::Win;
    data.result_battle_rank = "S";
    // The two damages differ so that a mix-up would show: the expected "S9" joins the rank with
    // total_damage, not with attack_damage.
    data.total_damage = 9;
    data.attack_damage = 8;
  });
  Frames();
  const InGamePlayer& self = *battle->entities->self();
  EXPECT_EQ(self.resultInfo.battleRank + std::to_string(self.resultInfo.totalDamage), "S9");
  // A new result replaces the old one whole. Win is gone, since this message doesn't set it, and
  // the rank sent this way is not taken over either: battleRank ends up empty, not "A".
  SayCard<PlayerGen::UpdateResult>(OwnPlayer, [](auto& data) { data.result_battle_rank = "A"; });
  Frames();
  EXPECT_EQ(self.resultInfo.battleRank, "");
  EXPECT_EQ(self.result(), GameResult::None);
}

TEST_F(BattleTest, KeepsTheOffersOfBothSides) {
  Begin();
  InGameBattleOffer& offer = *battle->entities->GetBattleOfferBySide(GameSide::B);
  // Side B's gauge is shared out as 3 units for user 7 and 2 for user 8, which is what the lookups
  // by unit further down rely on.
  SayGame<GameGen::UpdateOfferGauge>([](auto& data) {
    data.gauges = {
        {GameSide::B, 5, 10, {{3, BattleOfferMissionRarity::Normal, 7}, {2, BattleOfferMissionRarity::Rare, 8}}}};
  });
  const auto start = [&](int32_t gen_id, int64_t end) {
    SayGame<GameGen::StartOfferMission>([=](auto& data) {
      auto& mission = data.missions.emplace_back();
      mission.gen_id = gen_id;
      mission.side = GameSide::B;
      mission.end_value = end;
    });
  };
  start(1, 10);
  start(2, 20);
  // Mission 1 is started twice. The second start overwrites the first in its place, so there are
  // still two missions and the first one now ends at 30 instead of 10.
  start(1, 30);
  // Mission 2 was started with an end of 20 and now stands at 20, so it is complete. This matters
  // when it ends below.
  SayGame<GameGen::UpdateBattleOfferMissionSimpleInfo>([](auto& data) { data.missions = {{2, 20, 20, {7}, 7}}; });
  Frames();
  EXPECT_EQ(offer.missions.size(), 2u);
  EXPECT_EQ(offer.missions[0].end_value, 30);
  EXPECT_EQ(offer.GetMission(2)->now_value, 20);
  // These are the edges of the shares: units 0 to 2 belong to user 7, and 3 and 4 to user 8. Unit
  // 5 is one past the 3 + 2 units and has no owner.
  const std::pair<int32_t, int32_t> users[] = {{0, 7}, {2, 7}, {3, 8}, {4, 8}};
  for (auto [unit, user] : users) EXPECT_EQ(offer.GetGaugeDetailInfo(unit)->userid, user);
  EXPECT_EQ(offer.GetGaugeDetailInfo(5), nullptr);

  // No mission has the id 77. It must be passed over without keeping mission 2 from ending.
  SayGame<GameGen::EndOfferMission>([](auto& data) { data.gen_ids = {2, 77}; });
  Frames(2);
  EXPECT_FALSE(IsQuiet()); // a completed one is seen for a moment
  Frames(31);
  EXPECT_TRUE(IsQuiet());
  EXPECT_FALSE(offer.HasMission(2));
}

TEST_F(BattleTest, LooksAheadInTheQueue) {
  Begin();
  // The searches read the packets still waiting in the hub, so this test never calls Frames, which
  // would use them up.
  const Pelmo::PacketHub& hub = battle->actionsvClient->hub();
  const auto hit = [&](int32_t objid, bool isCritical) {
    return SayCard<CardGen::ActionDefence>(objid, [=](auto& data) { data.is_critical = isCritical; });
  };
  namespace Protocol = InGameActionsvPackGenExtension;
  // The returned pointer marks a packet's place in the queue; each search begins behind the packet
  // it is given.
  const auto* first = hit(Wolf, true);
  const auto* second = hit(Wolf, false);
  SayGame<GameGen::EndAction>();
  const auto* later = hit(Wolf, true);
  SayCard<CardGen::UpdateBreakGauge>(Wolf, [](auto& data) { data.bg_max = 5; });
  SayGame<GameGen::EndGamePlayState>();
  SayGame<GameGen::EndComeback>();
  SayGame<GameGen::BeginComeback>();
  EXPECT_TRUE(Protocol::IsContainsOtherDefenceFromPacketQueue(*first, hub, Wolf));
  EXPECT_FALSE(Protocol::IsContainsOtherDefenceFromPacketQueue(*first, hub, Boss));
  // A third hit on the wolf is waiting, but EndAction lies between. The search for defences ends
  // with the action, so the second hit finds no other.
  EXPECT_FALSE(Protocol::IsContainsOtherDefenceFromPacketQueue(*second, hub, Wolf));
  // The first hit is critical itself but doesn't count; the second is not critical, and the
  // critical one after it belongs to the next action.
  EXPECT_FALSE(Protocol::IsContainsCriticalDefenceFromPacketQueue(*first, hub));
  // The search for the break gauge does go past EndAction, as the update is queued behind it. It
  // still tells the wolf from the boss.
  EXPECT_TRUE(Protocol::IsContainsBreakGaugeFromPacketQueue(*first, hub, Wolf));
  EXPECT_FALSE(Protocol::IsContainsBreakGaugeFromPacketQueue(*first, hub, Boss));
  EXPECT_TRUE(Protocol::IsContainsComebackEndFromPacketQueue(*later, hub));
}

TEST_F(BattleTest, KnowsTheClockOfTheServer) {
  Begin();
  // Before the server has told its time nothing can run out, so the remaining time is the largest
  // number there is.
  EXPECT_EQ(Game().GetRemainTime(10), std::numeric_limits<int32_t>::max());
  SayGame<GameGen::UpdateGameTime>([](auto& data) { data.now_time = 100; });
  SayCard<CardGen::ActionSelectTime>(Hero, [](auto& data) { data.select_end_time = 102; });
  Frames();
  EXPECT_EQ(Game().GetRemainTime(101), 1);
  EXPECT_FALSE(CardOf(Hero).isOverSelectTime());
  // The server's clock goes on from 100 to 103. That is past 101, where the rest is 0 rather than
  // -2, and past the hero's limit of 102.
  clock.Pass(3);
  EXPECT_EQ(Game().GetRemainTime(101), 0);
  EXPECT_TRUE(CardOf(Hero).isOverSelectTime());
  EXPECT_FALSE(CardOf(Friend).isOverSelectTime());
}

TEST(InGameExtension, ReadsTheTextsOfScripts) {
  GameSide side;
  int32_t number;
  // An unknown side, numbers on both sides of the range, a small letter, a second digit and an
  // empty text are all refused. B4 below shows that 4 still belongs to the range.
  for (const char* text : {"C1", "A0", "A5", "a1", "A12", ""}) {
    EXPECT_FALSE(InGameExtension::TryParsePositionToSideAndNumber(text, side, number)) << text;
  }
  EXPECT_TRUE(InGameExtension::TryParsePositionToSideAndNumber("B4", side, number));
  EXPECT_TRUE(side == GameSide::B && number == 4);

  GameCardSelectSkill command;
  bool isTension;
  // "Tension" is not a command: it sets the flag and leaves the command Unknown. A digit is read
  // as the number of a command, so "3" gives Special, while 17 names none.
  EXPECT_TRUE(InGameExtension::TryParseSkillToCommandAndTension("Tension", command, isTension) && isTension);
  EXPECT_EQ(command, GameCardSelectSkill::Unknown);
  EXPECT_TRUE(InGameExtension::TryParseSkillToCommandAndTension("3", command, isTension));
  EXPECT_EQ(command, GameCardSelectSkill::Special);
  for (const char* text : {"Special2", "special", "17"}) {
    EXPECT_FALSE(InGameExtension::TryParseSkillToCommandAndTension(text, command, isTension)) << text;
  }
  // Both names share their first 20 characters, so substr(20) leaves only "_12" of the second. The
  // 3 is padded to "03".
  EXPECT_EQ(InGameExtension::GetAssistSkillFxName(3) + InGameExtension::GetAssistSkillFxName(12).substr(20),
            "ef_btl_00000_000_002_03_12");
}
