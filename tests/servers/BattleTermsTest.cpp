// Battles that events fight by terms of their own, from their beginning to what is left for those who pay them out.
#include <set>

#include "data/tables/BattleTables.h"
#include "records/methods/RecaptureBattle.h"
#include "records/methods/Rooms.h"
#include "records/player/Battles.h"
#include "records/player/User.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/rules/BossWounds.h"
#include "servers/rules/Coops.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Rankings.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;

namespace {

// Who has struck the last blow, as clients hear of it.
struct Finishers final : BattleMessages::Sink {
  // The index is compared before the cast, since the data may only be read as the type that its
  // header names. The set keeps each finisher once, however many results are told.
  void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
    using Result = ActionsvPlayerMsgPackGen::UpdateResult3;
    if (header.index == Result::INDEX) objids.insert(static_cast<const Result&>(*data).finisher_objid);
  }
  std::set<int32_t> objids;
};

// Battles here run in a room of the server or, where a test builds them by hand, without one.
// FightOn takes either.
struct BattleTermsTest : ServerRulesTest {
  static constexpr int32_t location = 101;

  // The common deck 101 is copied into the deck of the recapture battle, so that this type has a
  // team to fight with before any test begins.
  BattleTermsTest() {
    common.chance = Chance(1);
    common.addresses.action = "here:1";
    const auto deck = turn.Find<proto::UserDeckInfo>(DeckType::Common, int16_t{101}).value();
    turn.Put(proto::UserDeckInfo{.deck_type = DeckType::RecaptureBattle, .deckid = 1, .decks = deck.decks});
  }

  // Begins it as the client does.
  Battle& Enter(WorkerType type, const BattleTerms& terms) {
    // The request for a room carries only the worker type, so location and terms have to be kept
    // with the play first. In the other order the room would have nothing to build the battle
    // from.
    BeginPlay(turn, BattleTypeOf(type), location, terms);
    const std::string reply = Ask(proto::CreateActionsvRoomSendData{.worker_type = type, .is_rematch = {}});
    // Throwing ends the test with the server's own words, instead of going on to a room that was
    // refused. The battle that is returned lives in the room, so the reference is good only as
    // long as the room is.
    if (reply.starts_with("refused")) throw std::runtime_error(reply);
    return common.rooms.OfUser(turn.player->userid)->battle;
  }
  // Plays both sides to the end without a client. The first wave has to be brought by hand; after
  // that GoOn says what it waits for, which is either the next wave or an order, and the battle's
  // own advice serves as the order.
  static void FightOn(Battle& battle) {
    battle.BringWave();
    for (Battle::Waits waits; (waits = battle.GoOn()) != Battle::Waits::ForNobody;) {
      waits == Battle::Waits::ForWave ? battle.BringWave() : battle.CarryOut(battle.Advise(Battle::UsualMode()));
    }
  }
};

} // namespace

TEST_F(BattleTermsTest, EndsAfterSoManyTurnsAndKeepsWhatIsLeft) {
  const int32_t bossHp = EnemiesOf(common.tables, BattleType::RecaptureBattle, location)[1].usualHp;
  EXPECT_GT(EnemiesOf(common.tables, BattleType::RecaptureBattle, location, 2)[1].usualHp, bossHp);
  const CompetitionCondition stronger{.condType = BattleRegulationConditionType::AllyHpUp, .condValue = 1000};
  const CompetitionCondition slower{.condType = BattleRegulationConditionType::AllyChargeTurnUp, .condValue = 2};
  // Enemies are named by their index with the HP they have left: 0 has fallen, 1 lacks 7 of its
  // usual HP. Index 2 isn't named and comes whole, which makes two fighters on that side.
  const BattleTerms terms{
      .turn_max = 2, .enemies = {{0, 0, {}}, {1, bossHp - 7, {}}}, .conditions = {stronger, slower}};
  Battle& battle = Enter(WorkerType::RecaptureBattle, terms);
  const Side own = battle.Sides()[0];
  const int32_t usualHp = battle.FightersOf(own)[0]->usualHp;
  // Conditions count in thousandths on top of the usual value: 1000 adds the whole HP once more,
  // so it doubles.
  EXPECT_EQ(battle.FightersOf(own)[0]->record.param.hp_max, 2 * usualHp);
  EXPECT_EQ(battle.FightersOf(own)[0]->record.param.sp_now, 0) << "it has brought none from another place";
  EXPECT_EQ(battle.FightersOf(own)[0]->SkillOf(GameCardSelectSkill::Assist1).turnCount, 5);
  // Slower charging must not give turns to a skill that has none to wait for.
  EXPECT_EQ(battle.FightersOf(own)[0]->SkillOf(GameCardSelectSkill::Special).turnCount, 0) << "it needs no turns";
  EXPECT_EQ(battle.FightersOf(battle.Sides()[1]).size(), 2u) << "who has fallen stays away";
  EXPECT_EQ(battle.FightersOf(battle.Sides()[1])[0]->record.param.hp_now, bossHp - 7);
  FightOn(battle);

  // Finishing pays nothing by itself in a battle with its own terms. The result is put aside for
  // the event, which fetches it with TakeEnd.
  EXPECT_THAT(Ask(proto::FinishActionsvRoomSendData()), testing::HasSubstr("\"rewards\":[]"));
  const auto end = TakeEnd(turn, BattleType::RecaptureBattle);
  ASSERT_TRUE(end);
  EXPECT_FALSE(TakeEnd(turn, BattleType::RecaptureBattle)) << "it is paid once";
  // Neither side has fallen when the two turns are over, so nobody has won.
  EXPECT_EQ(end->game_result, GameResult::Draw);
  EXPECT_EQ(end->action_count, 2);
  EXPECT_GT(end->damage, 0);
  int32_t left = 0;
  // What the enemies had at the beginning, less the damage, must be what they have at the end. The
  // fallen enemy 0 isn't listed, so the first entry has index 1.
  for (const auto& enemy : end->enemies) left += enemy.bprm.nowhp;
  EXPECT_EQ(end->enemies[0].bprm.idx, 1);
  EXPECT_EQ(left,
            bossHp - 7 + EnemiesOf(common.tables, BattleType::RecaptureBattle, location)[2].usualHp - end->damage);

  // The next battle begins with the same wounds.
  auto tired = *end;
  // Decks show these points five times as large as the battle counts them: 1500 here becomes 300
  // in the fighter below.
  tired.party[0].bprm = {0, usualHp / 2, {1500}}; // as decks show it
  KeepTeam(turn, DeckType::RecaptureBattle, tired);
  const auto deck = *turn.Find<proto::UserDeckInfo>(DeckType::RecaptureBattle, int16_t{1});
  EXPECT_EQ(deck.keeps.at(0).battle_count.at(0), 1);
  // These terms are empty, so the wounds can only come from the deck, where KeepTeam has written
  // them together with the count of battles.
  Battle& next = Enter(WorkerType::RecaptureBattle, {});
  const Fighter& first = *next.FightersOf(next.Sides()[0])[0];
  EXPECT_EQ(first.record.param.hp_now, usualHp / 2);
  EXPECT_EQ(first.record.param.sp_now, 300);

  Get(proto::CancelComebackBattleSendData()); // after the client was closed
  // A cancelled battle leaves a result behind just as a finished one does, so that the event can
  // close its play. It differs in the result, which is Retire.
  EXPECT_EQ(FindPlay(turn, BattleType::RecaptureBattle)->state, PlayBattleContentState::BattleEnd);
  const auto givenUp = TakeEnd(turn, BattleType::RecaptureBattle);
  ASSERT_TRUE(givenUp);
  EXPECT_EQ(givenUp->game_result, GameResult::Retire);
}

TEST_F(BattleTermsTest, ABlowTakesNoMoreThanIsLeft) {
  Get(proto::StartEventRecaptureBattleSendData{location, 1});
  using enum BattleRegulationConditionType;
  // By the same thousandths, 9000 means ten times the usual value. Blows then far exceed what the
  // enemies have left, while the party is tough enough to stay until the end.
  const CompetitionCondition stronger{.condType = AllyAtkUp, .condValue = 9000};
  const CompetitionCondition tougher{.condType = AllyHpUp, .condValue = 9000};
  // Enter begins the play again, now with these conditions, for a location that the request above
  // has opened. The battle must be finished before the event is asked for its end.
  FightOn(Enter(WorkerType::RecaptureBattle, {.conditions = {stronger, tougher}}));
  Get(proto::FinishActionsvRoomSendData());
  const auto end = Get(proto::EndEventRecaptureBattleSendData());
  EXPECT_EQ(end.game_result, GameResult::Win);
  // If the surplus of the last blows were counted, the damage would be greater than all the HP
  // there was.
  EXPECT_EQ(end.total_damage, end.location_base.total_max_hp);
}

TEST_F(BattleTermsTest, TheBossOfAnEventKeepsItsWounds) {
  constexpr int32_t story = 400010301;
  const auto enter = [&]() -> Battle& {
    // The terms are asked for anew at each entry, because the wounds kept from the battle before
    // reach the next one through them.
    BeginPlay(turn, BattleType::Story, story, TermsOfStory(turn, story));
    const proto::CreateActionsvRoomSendData room{.worker_type = WorkerType::EventBoss, .is_rematch = {}};
    EXPECT_THAT(Ask(room), testing::HasSubstr("here"));
    return common.rooms.OfUser(turn.player->userid)->battle;
  };
  // Gives 0 if no boss stands on the last side, so a boss that is missing also fails the check for
  // HP above 0.
  const auto hpOfBoss = [](const Battle& battle) {
    for (const Fighter* enemy : battle.FightersOf(battle.Sides().back())) {
      if (enemy->isBoss) return enemy->record.param.hp_now;
    }
    return 0;
  };
  Battle& first = enter();
  const int32_t whole = hpOfBoss(first);
  FightOn(first); // a beginner has no chance
  const int32_t left = hpOfBoss(first);
  // The boss has to be wounded but alive. Otherwise the comparison with the second battle would
  // hold even if nothing was kept.
  ASSERT_LT(left, whole);
  ASSERT_GT(left, 0);
  Get(proto::FinishActionsvRoomSendData());
  Battle& second = enter();
  EXPECT_EQ(hpOfBoss(second), left);

  second.BringWave();
  // The command below is given while the battle waits for an order. It sets the boss to 1 HP, a
  // value that the third entry can only show if cancelling keeps wounds too.
  ASSERT_EQ(second.GoOn(), Battle::Waits::ForOrder);
  const int32_t boss = second.FightersOf(second.Sides().back())[0]->Objid();
  ASSERT_TRUE(second.Obey("/hp " + std::to_string(boss) + " 1"));
  Get(proto::CancelComebackBattleSendData()); // after the client was closed
  EXPECT_EQ(turn.Find<proto::UserRecordInfo>(RecordCountType::EventBossPlay, 0)->record_total, 2) << "both are played";
  EXPECT_EQ(hpOfBoss(enter()), 1);

  // Set aside before the win wipes it, then put back, so that the passing of time is tested with
  // wounds that are really there.
  const auto kept = turn.Find<proto::UserBattleKeepEnemyInfo>(BattleType::Story, story).value();
  KeepWounds(turn, story, {.game_result = GameResult::Win});
  EXPECT_TRUE(WoundsOf(turn, story).empty());
  turn.Put(kept);
  GoOn(14);
  EXPECT_TRUE(WoundsOf(turn, story).empty()) << "the event has come again";
}

// Three parties of that level together; content/server/damageranks.csv and rankings.csv are made for these scores.
TEST_F(BattleTermsTest, EndlessBossesOnlyCount) {
  constexpr int32_t flood = 3000201, fights = 6;
  struct Case {
    int32_t level;
    double score;
    const char* rank;
  };
  for (const auto& [level, score, rank] : {Case{35, 100'000, "C"}, Case{50, 330'000, "A"}, Case{80, 600'000, "S"}}) {
    int64_t sum = 0;
    std::multiset<std::string> ranks;
    for (int i = 0; i < fights; i++) {
      Recorder nobody;
      // There is no room here, so what it would take from the terms is set by hand before the
      // fight: the limit of turns, the endlessness and the ranks of damage.
      Battle battle(common.chance, nobody);
      for (const int32_t userid : {1, 2, 3}) battle.Add(GameSide::A, userid, "", SampleParty(common.tables, level));
      battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::EventFloodCoop, flood));
      const BattleTerms terms = TermsOfCoop(flood);
      battle.turnMax = terms.turn_max;
      battle.isEndless = terms.is_endless;
      battle.damageRanks = DamageRanks(turn);
      FightOn(battle);
      // The players win in each of these fights. How well they did shows only in the damage and
      // its rank.
      EXPECT_EQ(battle.ResultOf(1), GameResult::Win);
      // A sink of its own hears the results alone, since the messages of the fight went to nobody.
      // The single id 0 means that no fighter is named as finisher.
      Finishers told;
      BattleMessages messages(told);
      battle.TellResults(messages);
      EXPECT_THAT(told.objids, testing::ElementsAre(0)) << "the boss would cheer in the players' result";
      sum += battle.TotalDamage();
      ranks.insert(battle.RankOfDamage());
    }
    // The mean of six fights may be off by a quarter: for level 35, anything from 75,000 to
    // 125,000 will do. The rank has to come up in at least four of the six, which is why the ranks
    // are kept in a multiset.
    EXPECT_NEAR(double(sum) / fights / score, 1, .25) << level;
    EXPECT_GT(ranks.count(rank), fights / 2) << level;
  }
}

TEST_F(BattleTermsTest, FightsExactlyWhoWasShown) {
  const int32_t own = turn.player->userid;
  Player& neighbour = common.state.Add("another device");
  // Looked up again by id, so that nothing relies on a pointer from before the new player was
  // added.
  turn.player = common.state.Find(own);
  // The neighbour needs cards and decks of its own to be shown and fought. The other two ids in
  // the loop belong to no player of the state.
  neighbour.belongings = turn.player->belongings;
  for (const int32_t userid : {-20, -1005, neighbour.userid}) {
    const auto opponent = FindOpponent(turn, userid);
    ASSERT_TRUE(opponent) << userid;
    // Taken before the battle begins. The same opponent then goes into the terms, so card ids and
    // attack must agree one by one with what the client was shown.
    const auto shown = Introduce(turn, *opponent).buser.player.decks.at(0).cards;
    const Battle& battle = Enter(WorkerType::EventLimitedPvp, {.opponents = {*opponent}});
    EXPECT_TRUE(battle.isBetweenPlayers);
    const auto party = battle.FightersOf(battle.Sides()[1]);
    ASSERT_EQ(party.size(), shown.size());
    for (size_t i = 0; i < party.size(); i++) {
      EXPECT_EQ(party[i]->record.cardid, shown[i].battle_card.battle_cardid);
      EXPECT_EQ(party[i]->atk, shown[i].battle_card_status.atk);
    }
    // Without leaving, the player would still be in the old room when the next opponent's turn
    // comes.
    common.rooms.Leave(turn.player->userid);
  }
  // An unknown id gives nothing, so callers have to check before they use an opponent.
  EXPECT_FALSE(FindOpponent(turn, -999));
  EXPECT_EQ(OpponentAt(turn, 0).userid, -1);
}

TEST_F(BattleTermsTest, RankingsHavePlacesAndRewards) {
  constexpr auto type = RankingType::EventRecaptureBattleRankingGuildTotalScore;
  const auto guild = [&](int32_t id, int64_t score) { return RankingRow(turn, *FindGuild(turn, id), score); };
  const auto own = guild(4, 300);
  // The player's own guild isn't among the rows but is given apart, and the ranking puts it in its
  // place.
  const proto::RankingInfo ranking = RankingOf(turn, type, {guild(1, 300), guild(2, 50), guild(3, 400)}, &own);
  std::vector<std::pair<int64_t, int32_t>> places;
  for (const auto& row : ranking.ranking_users) {
    places.emplace_back(row.detail.ranking_guild.at(0).guildid, row.ranking_rank);
  }
  // Equal scores share a place and the next place is skipped: 400 is first, both 300s are second
  // and 50 is fourth. Among equals the own guild stands first.
  EXPECT_THAT(places, testing::ElementsAre(std::pair(3, 1), std::pair(4, 2), std::pair(1, 2), std::pair(2, 4)));
  EXPECT_THAT(ranking.ranking_rank, testing::ElementsAre(2));
  ASSERT_EQ(ranking.ranking_rewards.size(), 3u);
  EXPECT_EQ(ranking.ranking_rewards[1].min_rank, 2);
  EXPECT_EQ(RankingRewards(turn, type, 2, 4)[0].num, ranking.ranking_rewards[1].rewards[0].num);
  // With no row of one's own there is no place to tell, so the list is empty rather than holding a
  // 0.
  EXPECT_TRUE(RankingOf(turn, type, {guild(1, 9)}, nullptr).ranking_rank.empty());

  // Here the reward goes by the share of all who take part, not by the bare place: first of 100
  // gets 300, but first of 10 is only within the best tenth and gets 200.
  constexpr auto byShare = RankingType::EventFloodCoopRankingInfinitySeasonHighScore;
  EXPECT_EQ(RankingRewards(turn, byShare, 1, 100)[0].num, 300);
  const size_t people = common.tables.Get<PersonContainer>().items.size();
  // The last number is everybody in the table plus the player. If the table had too few people,
  // even the first place would miss the highest reward.
  EXPECT_EQ(RankingRewards(turn, byShare, 1, people + 1)[0].num, 300) << "somebody can win it";
  EXPECT_EQ(RankingRewards(turn, byShare, 1, 10)[0].num, 200) << "the best tenth";
  EXPECT_EQ(SampleScore(turn, byShare, 500, 0.5), 225000);
}
