/*
 * Plays battles from the tables in content/server and checks both the state of the fighters and
 * the packets that are told on the way. A battle is driven in a fixed order: sides are added,
 * BringWave is called, then GoOn runs until it names what it waits for, which is answered with an
 * order or another wave. Many tests hand in a sink of their own that picks packets by their
 * header's index, while others look at the fixture's listener or at the battle itself. Text orders
 * given to Obey bring a running battle into the state a test needs, and they are refused while
 * nobody is due to act.
 */
#include <map>
#include <set>

#include <gtest/gtest.h>

#include "data/tables/BattleTables.h"
#include "data/tables/SkillTables.h"
#include "engine/device/ManualClock.h"
#include "net/action/messages/ActionsvMultiMsgPackGen.h"
#include "servers/Common.h"
#include "servers/battle/Backstage.h"
#include "servers/battle/Battle.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Passives.h"
#include "servers/battle/Room.h"

using namespace servers;

namespace {

// Counts what is told.
struct Listener : BattleMessages::Sink {
  // Only the kind of packet is counted, not whose it is. A kind that never came reads as 0, since
  // operator[] adds it.
  void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr) override { told[header.index]++; }
  std::map<uint32_t, int> told;
};

// Holds the latest mission of each of the two places, as a new one overwrites the former in its
// place. Whatever is needed of the former has to be copied before the offer renews it.
struct OpenMissions : BattleMessages::Sink {
  using Start = ActionsvGameMsgPackGen::StartOfferMission;
  void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
    // The cast below isn't checked at run time, so the index is what proves the type of the data.
    if (header.index != Start::INDEX) return;
    for (const auto& mission : static_cast<const Start&>(*data).missions) open[size_t(mission.idx)] = mission;
  }
  std::array<Offer::Mission, 2> open;
};

// T has to be the packet that the header's index stands for. It suits packets with a single
// condition, whose kind lies one level deeper under the same name.
template <class T>
BattleConditionType ConditionIn(const Pelmo::IPacketData& data) {
  return static_cast<const T&>(data).battle_condition.battle_condition;
}

struct BattleRulesTest : testing::Test {
  // A new fixture is built for each test, so each starts from the same seed whatever ran before
  // it.
  BattleRulesTest() { common.chance = Chance(1); }

  // The first of them acts next.
  void BeginWithAllTension(Battle& battle, std::vector<Fighter> members) const {
    // The points are set on the side's record before the first wave, so the side already has them
    // when the first order is due. The function returns nothing because the ASSERT macros leave
    // with a bare return.
    battle.Add(GameSide::A, 1, "", std::move(members)).record.param.tp_now = 5;
    battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Story, 100010304));
    battle.BringWave();
    ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
    ASSERT_TRUE(battle.Obey("/full 0"));
  }

  // The players' side plays by itself to the end.
  std::unique_ptr<Battle> Fight(BattleType type, int32_t contentid, int32_t level) {
    return Fight(type, contentid, level, listener);
  }
  // Sets up one player against the enemies of a battle and answers GoOn until it waits for nobody.
  // The battle tells the sink throughout, so the sink must outlive what is returned. The offer is
  // made for the level of the battle, not for that of the party.
  std::unique_ptr<Battle> Fight(BattleType type, int32_t contentid, int32_t level, BattleMessages::Sink& sink) {
    auto battle = std::make_unique<Battle>(common.chance, sink);
    battle->Add(GameSide::A, 1, "", SampleParty(common.tables, level));
    battle->Add(GameSide::B, -1, "", EnemiesOf(common.tables, type, contentid));
    battle->offer = Offer(common.tables, true, common.chance, LevelOf(common.tables, type, contentid));
    battle->changeKinds = common.tables.Get<ChangeKindContainer>().items;
    battle->BringWave();
    ActionsvGameMsgPackGen::ChangeAutoMode mode;
    // Each of the four kinds of skill is set to Save, so these battles also try how auto play
    // holds skills back.
    mode.assist = mode.special = mode.tension_normal = mode.tension_special = GameAutoModeSkill::Save;
    // A pass is one answer, either a wave or an order, so waves count towards the 300 too. The
    // limit turns a battle without an end into a failure instead of a hanging test.
    for (int turns = 0; turns < 300; turns++) {
      switch (battle->GoOn()) {
        case Battle::Waits::ForWave:
          battle->BringWave();
          break;
        case Battle::Waits::ForOrder:
          // Auto play must not advise what the battle would refuse. As this stands in the loop,
          // each test that calls Fight checks it in every turn.
          EXPECT_TRUE(battle->CanCarryOut(battle->Advise(mode)));
          battle->CarryOut(battle->Advise(mode));
          break;
        case Battle::Waits::ForNobody:
          return battle;
      }
    }
    ADD_FAILURE() << "the battle never ends";
    // Callers use the result without a check for null, so the unfinished battle is handed back
    // after the failure as well.
    return battle;
  }

  engine::ManualClock clock;
  // The paths are relative, so the tests have to be started where content/server can be found.
  Common common{
      .addresses = {}, .state = State(""), .content = Content("content/server"), .tables = Tables("content/server")};
  Listener listener;
};

} // namespace

// content/tables/BALANCE.md: whoever is at the level of a battle nearly always wins it, in 6 to 14 turns; six levels
// below hardly ever.
TEST_F(BattleRulesTest, BattlesAreAsHardAsTheyAreMeant) {
  // The turns are those of won battles alone, which is why the bounds below are multiples of the
  // wins.
  struct Tally {
    int wins = 0;
    int turns = 0;
  };
  const auto fight = [&](int32_t storyid, int32_t level) {
    Tally tally;
    for (int i = 0; i < 40; i++) {
      const auto battle = Fight(BattleType::Story, storyid, level);
      // A lost battle may be over quickly or drag on, and its turns would blur how long a victory
      // takes.
      if (battle->ResultOf(1) != GameResult::Win) continue;
      tally.wins++;
      tally.turns += battle->Totals().actions;
    }
    return tally;
  };
  for (int32_t storyid : {100010101, 100010106, 100010182, 100010204, 100010304, 400010382, 1000010110}) {
    const auto content =
        BattleContentContainerEx::Get(&common.tables.Get<BattleContentContainer>(), BattleType::Story, storyid);
    const Tally tally = fight(storyid, content->lv);
    // At least 34 of 40 is 85 %. The bounds on the turns are for the average: with 36 wins the sum
    // has to lie between 216 and 504.
    EXPECT_GE(tally.wins, 34) << storyid;
    EXPECT_GE(tally.turns, 6 * tally.wins) << storyid;
    EXPECT_LE(tally.turns, 14 * tally.wins) << storyid;
  }
  // The same 40 battles with a party that is too weak: more than a quarter of them won would make
  // the level meaningless.
  EXPECT_LE(fight(100010204, 12).wins, 10);
}

// Clients let the points of a mission fly to the others, so they must have heard of them.
TEST_F(BattleRulesTest, PointsComeBeforeTheMissionThatBringsThem) {
  // Both counters run on through all battles and are compared at each update of the missions. A
  // comparison at the end alone would miss a point that is told too late, since the sums would
  // agree again by then.
  struct Listening : BattleMessages::Sink {
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
      if (header.index == ActionsvPlayerMsgPackGen::UpdateTp::INDEX) {
        // Adds 1 for an update whose is_tp_effect is 0 and nothing for the others, which don't
        // stand for a completed mission here.
        points += static_cast<const ActionsvPlayerMsgPackGen::UpdateTp&>(*data).is_tp_effect == 0;
      } else if (header.index == ActionsvGameMsgPackGen::UpdateBattleOfferMissionSimpleInfo::INDEX) {
        const auto& told = static_cast<const ActionsvGameMsgPackGen::UpdateBattleOfferMissionSimpleInfo&>(*data);
        // A mission at 500 of 500 counts as complete, and one at 499 doesn't. A completed mission
        // must not be listed again in a later update, or it would be counted twice.
        for (const auto& mission : told.missions) complete += mission.now_value >= mission.end_value;
        EXPECT_EQ(points, complete);
      }
    }
    int points = 0, complete = 0;
  } heard;
  for (int i = 0; i < 10; i++) Fight(BattleType::Story, 100010304, 24, heard);
  // Without a completed mission the comparison above would hold as 0 == 0 and prove nothing.
  EXPECT_GT(heard.complete, 0);
}

// Clients announce it, which would hold up the victory.
TEST_F(BattleRulesTest, NoMissionBeginsWithTheLastBlow) {
  struct Listening : BattleMessages::Sink {
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr) override {
      // Each action starts the count anew, so what is left after a battle are the missions begun
      // during its last action.
      if (header.index == ActionsvCardMsgPackGen::ActionStart::INDEX) begun = 0;
      // The comma makes both increments one statement, so both depend on the condition.
      if (header.index == ActionsvGameMsgPackGen::StartOfferMission::INDEX) all++, begun++;
    }
    int begun = 0, all = 0; // in this turn, and ever
  } heard;
  for (int i = 0; i < 20; i++) {
    Fight(BattleType::Story, 100010304, 24, heard);
    EXPECT_EQ(heard.begun, 0);
  }
  // Shows that missions were begun at all; otherwise the zeros above would mean nothing.
  EXPECT_GT(heard.all, 0);
}

// Completes the first of two open missions ten times and looks at what takes its place. The names
// are compared because they tell whether it is the same mission, whereas gen_id tells one opening
// from another.
TEST_F(BattleRulesTest, NoMissionIsOpenTwice) {
  OpenMissions heard;
  BattleMessages messages(heard);
  Offer offer(common.tables, true, common.chance);
  offer.Tell(messages);
  for (int i = 0; i < 10; i++) {
    EXPECT_NE(heard.open[0].name, heard.open[1].name);
    // Copied, because Renew makes the sink overwrite this place.
    const int32_t completed = heard.open[0].gen_id;
    // Counting the whole end_value at once completes the mission in a single step.
    offer.Count(heard.open[0].type, heard.open[0].end_value, 1);
    offer.TellProgress(messages);
    offer.Renew(messages);
    // If the mission weren't replaced, the two names would stay different by themselves and the
    // loop would check the first pair ten times.
    EXPECT_NE(heard.open[0].gen_id, completed);
  }
}

// What is asked for grows with the level up to 100 and stays the same above it.
TEST_F(BattleRulesTest, MissionsAskNoMoreThanAtTheHighestLevelOfEnemies) {
  const auto damageAt = [this](int32_t level) {
    OpenMissions heard;
    BattleMessages messages(heard);
    Chance chance(3); // the same missions for all levels
    // The offer is gone after this statement, but the sink has its own copies of the missions.
    Offer(common.tables, true, chance, level).Tell(messages);
    const auto damage = std::ranges::find(heard.open, BattleOfferMissionType::Damage, &Offer::Mission::type);
    // The seed has to bring a damage mission among the two. If it brought none, both levels would
    // give -1 and the first comparison below would fail, so the test can't pass without one.
    return damage != heard.open.end() ? damage->end_value : -1;
  };
  EXPECT_GT(damageAt(100), damageAt(1));
  EXPECT_EQ(damageAt(136), damageAt(100));
}

// Walks an offer through its ranks without a battle. The sink keeps each rare mission that was
// begun, the latest rank of the skill and the latest contents of the gauge.
TEST_F(BattleRulesTest, ABossBringsARareMissionOnceAndEachFullGaugeAStrongerSkill) {
  struct Listening : BattleMessages::Sink {
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
      using GameGen = ActionsvGameMsgPackGen;
      if (header.index == GameGen::StartOfferMission::INDEX) {
        for (const auto& mission : static_cast<const GameGen::StartOfferMission&>(*data).missions) {
          if (mission.rarity == BattleOfferMissionRarity::Rare) rare.push_back(mission);
        }
      } else if (header.index == GameGen::UpdateOfferSkill::INDEX) {
        // at() throws on an empty list, so a packet without skills fails the test instead of
        // reading past the end.
        rank = static_cast<const GameGen::UpdateOfferSkill&>(*data).skills.at(0).skill_rank;
      } else if (header.index == GameGen::UpdateOfferGauge::INDEX) {
        gauge = static_cast<const GameGen::UpdateOfferGauge&>(*data).gauges.at(0).details;
      }
    }
    std::vector<Offer::Mission> rare;
    std::vector<CommonMsgPackGen::BattleOfferGaugeDetailInfo> gauge;
    int32_t rank = 0;
  } heard;
  BattleMessages messages(heard);
  Offer offer(common.tables, true, common.chance);
  offer.Tell(messages);
  // The missions at the beginning must not be rare, or the count of rare ones below would not be
  // that of BeginRare.
  EXPECT_TRUE(heard.rare.empty());
  offer.BeginRare(messages);
  ASSERT_EQ(heard.rare.size(), 1u);
  // Completes the rare mission, so the gauge should hold exactly one part, which keeps the rarity
  // of the mission it came from.
  offer.Count(heard.rare[0].type, heard.rare[0].end_value, 1);
  offer.TellProgress(messages);
  ASSERT_EQ(heard.gauge.size(), 1u);
  EXPECT_EQ(heard.gauge[0].rarity, BattleOfferMissionRarity::Rare);

  // Starting from 0 also demands that the skill of rank 1 has an effect above 0.
  int32_t strength = 0;
  // Each pass checks the skill of its rank, fills the gauge and empties it, after which the next
  // rank is expected. The pass for rank 3 empties it too, and the rank must stay 3 afterwards.
  for (const int32_t rank : {1, 2, 3}) {
    EXPECT_EQ(heard.rank, rank);
    EXPECT_GT(offer.Skill().effects.at(0).value, strength);
    strength = offer.Skill().effects[0].value;
    offer.CompleteAll(1);
    offer.TellProgress(messages);
    EXPECT_TRUE(offer.IsFull());
    offer.Empty(messages);
    offer.Renew(messages);
    offer.BeginRare(messages);
  }
  EXPECT_EQ(heard.rank, 3) << "the highest";
  // BeginRare was called four times, once before the loop and three times in it, but only the
  // first call may have begun a mission.
  EXPECT_EQ(heard.rare.size(), 1u);
}

// Each entry in the lists of changed values and conditions has to carry a func_id other than 0.
TEST_F(BattleRulesTest, PlayersAreToldWhatEachChangeIs) {
  struct Listening : BattleMessages::Sink {
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
      using CardGen = ActionsvCardMsgPackGen;
      if (header.index == CardGen::UpdateBattleParam::INDEX) {
        for (const auto& param : static_cast<const CardGen::UpdateBattleParam&>(*data).battle_params) {
          EXPECT_NE(param.info.func_id, 0) << int(param.battle_param);
          told.insert(param.info.func_id);
        }
      } else if (header.index == CardGen::UpdateBattleCondition::INDEX) {
        for (const auto& condition : static_cast<const CardGen::UpdateBattleCondition&>(*data).battle_conditions) {
          EXPECT_NE(condition.info.func_id, 0) << int(condition.battle_condition);
          told.insert(condition.info.func_id);
        }
      }
    }
    std::set<int32_t> told;
  } heard;
  for (int i = 0; i < 10; i++) Fight(BattleType::Story, 100010304, 24, heard);
  // A set counts each id once, so at least five different changes have to turn up in the ten
  // battles.
  EXPECT_GT(heard.told.size(), 4u);
}

TEST_F(BattleRulesTest, PassiveSkillsWorkByThemselves) {
  // What the sample party brings along is cleared first, so the sums below come only from the
  // words and passives given here.
  const auto party = [&](const std::vector<std::string>& words, int32_t limitBreaks, FavoritePlace place) {
    std::vector<Fighter> members = SampleParty(common.tables, 10);
    for (Fighter& member : members) member.passives.clear(), member.startSkills.clear();
    AddSkillTags(common.tables, members[0], words, limitBreaks, {}, place);
    return members;
  };
  // The last word isn't brought out yet, and one works in another place.
  std::vector<Fighter> members = party({"灯守り", "力持ち", "丘育ち", "早起き"}, 3, FavoritePlace::Plant);
  AddPassive(common.tables, members[1], 4002, 1, FavoritePlace::None); // for the whole party
  AddPassive(common.tables, members[1], 4001, 1, FavoritePlace::None); // for whoever is in need
  AddPassive(common.tables, members[1], 4007, 1, FavoritePlace::None); // when the battle begins
  EXPECT_TRUE(members[0].startSkills.empty());
  // Read before the party is added, since its passive skills raise hp_max in the battle.
  const int32_t hp = members[0].record.param.hp_max;
  Battle battle(common.chance, listener);
  // The ids of cards are taken to run on by one in the order of the members, with the enemies'
  // cards right after them: first + 1 is the second member, first + members.size() the first
  // enemy.
  const int32_t first = battle.RecordOf(battle.Add(GameSide::A, 1, "", members)).cards[0].objid;
  const Fighter& one = *battle.Find(first);
  const Fighter& giver = *battle.Find(first + 1);
  // Integer arithmetic that drops the fraction: 1234 becomes 1283, not 1283.36.
  EXPECT_EQ(one.record.param.hp_max, hp * 1040 / 1000);
  // The current HP have to rise along with the maximum, or whoever has such a passive would enter
  // the battle hurt.
  EXPECT_EQ(one.record.param.hp_now, one.record.param.hp_max);
  EXPECT_EQ(one.Sum(BattleParamType::Atk), 30);
  EXPECT_EQ(one.Sum(BattleParamType::Def), 50);
  EXPECT_EQ(giver.Sum(BattleParamType::Atk), 0);
  // A copy is hurt, so the fighter in the battle stays as it is. Sum works from the fighter's own
  // HP at the time of the call: 0 at full HP, 150 at half.
  Fighter hurt = giver;
  hurt.record.param.hp_now = hurt.record.param.hp_max / 2;
  EXPECT_EQ(hurt.Sum(BattleParamType::Atk), 150);

  battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Story, 100010101));
  battle.BringWave();
  battle.UseStartSkills();
  EXPECT_EQ(listener.told[ActionsvCardMsgPackGen::ActionSkill3::INDEX], 1);
  const Fighter& enemy = *battle.Find(first + int32_t(members.size()));
  // The start skill comes from one member but shows on the enemy, as a sum below 0.
  EXPECT_EQ(enemy.Sum(BattleParamType::Agi), -50);
  EXPECT_EQ(enemy.record.param.battle_params.at(0).info.turn, 0) << "until the end";
}

TEST_F(BattleRulesTest, RunesMakeBlowsStrongerAndWeakerByElement) {
  using enum BattleParamType;
  // Strikes one blow in a new battle and returns its damage. Own effects go to each member of the
  // party, the others' effects to each enemy, replacing the passives they had.
  const auto blow = [&](std::vector<SkillEffect> own, std::vector<SkillEffect> others) {
    // Seeded again for each blow, so that all of them draw the same numbers and differ by the
    // effects alone.
    common.chance = Chance(1);
    std::vector<Fighter> members = SampleParty(common.tables, 1);
    std::vector<Fighter> enemies = EnemiesOf(common.tables, BattleType::Story, 100010101);
    // The elements are fixed, gray striking blue, so it is known which effects match and which
    // don't.
    for (Fighter& member : members) member.record.param.element = ElementType::Gray, member.passives = own;
    for (Fighter& enemy : enemies) enemy.record.param.element = ElementType::Blue, enemy.passives = others;
    Battle battle(common.chance, listener);
    battle.Add(GameSide::A, 1, "", members);
    battle.Add(GameSide::B, -1, "", enemies);
    battle.BringWave();
    EXPECT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
    battle.CarryOut(battle.Advise(Battle::UsualMode()));
    return double(battle.TotalDamage());
  };
  const double usual = blow({}, {}), critical = blow({{.param = CriticalHitRate, .value = 1000}}, {});
  // The tolerance below is 2, for rounding. Above 20 a change by half is more than 10 and can't
  // hide in it.
  ASSERT_GT(usual, 20);
  // Values are in thousandths: 500 turns a blow of 100 into 150. The bonus goes by the element of
  // whoever is struck, so the one against gray must change nothing, not even by rounding.
  EXPECT_NEAR(blow({{.param = ElementBlueDamageRate, .value = 500}}, {}), usual * 1.5, 2);
  EXPECT_EQ(blow({{.param = ElementGrayDamageRate, .value = 500}}, {}), usual);
  // The cut goes by the element of whoever strikes: the one against gray halves the blow, the one
  // against blue leaves it alone.
  EXPECT_NEAR(blow({}, {{.param = DamageCutElementGray, .value = 500}}), usual * 0.5, 2);
  EXPECT_EQ(blow({}, {{.param = DamageCutElementBlue, .value = 500}}), usual);
  // A critical blow is worth 1.5 times a usual one, and 500 more makes it 2 times. A critical blow
  // of 150 therefore has to become one of 200.
  EXPECT_NEAR(blow({{.param = CriticalHitRate, .value = 1000}, {.param = CriticalDamage, .value = 500}}, {}),
              critical / 1.5 * 2, 2);
}

// Compares sums over ten battles, so it finds a beginning without an end but not a wrong order of
// the two.
TEST_F(BattleRulesTest, WhatBeginsAlsoEnds) {
  for (int i = 0; i < 10; i++) Fight(BattleType::Story, 100010304, 24);
  auto& told = listener.told;
  const std::pair<uint32_t, uint32_t> partners[] = {
      {ActionsvGameMsgPackGen::StartGamePlayState::INDEX, ActionsvGameMsgPackGen::EndGamePlayState::INDEX},
      {ActionsvGameMsgPackGen::BeginAction::INDEX, ActionsvGameMsgPackGen::EndAction::INDEX},
      {ActionsvGameMsgPackGen::ActionOffer::INDEX, ActionsvGameMsgPackGen::ActionEndOffer::INDEX},
      {ActionsvCardMsgPackGen::BeginBreakDownRecovery::INDEX, ActionsvCardMsgPackGen::EndBreakDownRecovery::INDEX}};
  for (const auto& [begin, end] : partners) {
    // A pair that never occurs would have equal counts as well, so each has to occur at least
    // once.
    EXPECT_GT(told[begin], 0) << begin;
    EXPECT_EQ(told[begin], told[end]) << begin;
  }
}

// What is seen of a condition lasts until its end is told.
TEST_F(BattleRulesTest, EachConditionIsToldWhenItComesAndWhenItGoes) {
  struct Listening : BattleMessages::Sink {
    using CardGen = ActionsvCardMsgPackGen;
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
      std::set<BattleConditionType>& seen = seenOn[header.owner_id];
      if (header.index == CardGen::ActionConditionGood::INDEX)
        seen.insert(ConditionIn<CardGen::ActionConditionGood>(*data));
      if (header.index == CardGen::ActionConditionBad::INDEX)
        seen.insert(ConditionIn<CardGen::ActionConditionBad>(*data));
      if (header.index == CardGen::ActionConditionDot::INDEX)
        seen.insert(ConditionIn<CardGen::ActionConditionDot>(*data));
      if (header.index == CardGen::ActionConditionErase::INDEX) {
        const BattleConditionType gone = ConditionIn<CardGen::ActionConditionErase>(*data);
        // erase returns 1 only for what was in the set, so the end of a condition that was never
        // shown fails here.
        EXPECT_EQ(seen.erase(gone), 1u);
        ended.insert(gone);
      }
      if (header.index != CardGen::UpdateBattleCondition::INDEX) return;
      std::set<BattleConditionType> held;
      for (const auto& one : static_cast<const CardGen::UpdateBattleCondition&>(*data).battle_conditions) {
        held.insert(one.battle_condition);
      }
      EXPECT_EQ(seen, held);
    }
    std::map<int32_t, std::set<BattleConditionType>> seenOn; // by card
    std::set<BattleConditionType> ended;
  } heard;
  // The first pair is spelled out to give the list its type; the braces after it follow.
  for (const auto& [storyid, level] : {std::pair(100010203, 15), {100010204, 15}, {100010301, 20}, {100010304, 24}}) {
    for (int i = 0; i < 20; i++) {
      // The ids of cards belong to one battle, and a battle may end while conditions last. What is
      // left over would be held against the cards of the next one.
      heard.seenOn.clear();
      Fight(BattleType::Story, storyid, level, heard);
    }
  }
  using enum BattleConditionType;
  // Only these four have to have ended at least once. They show that the battles chosen above are
  // varied enough for the test to mean something.
  for (const BattleConditionType condition : {BreakDown, Poison, Seal, Paralysis}) {
    EXPECT_TRUE(heard.ended.contains(condition)) << engine::EnumName(condition) << " is never met";
  }
}

TEST_F(BattleRulesTest, ConditionsKeepFromActingAndTakeHp) {
  Battle battle(common.chance, listener);
  battle.Add(GameSide::A, 1, "", SampleParty(common.tables, 20));
  battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Story, 100010304));
  battle.changeKinds = common.tables.Get<ChangeKindContainer>().items;
  battle.BringWave();
  ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
  const Fighter& actor = *battle.Actor();
  const std::string name = std::to_string(actor.Objid());
  ASSERT_TRUE(battle.Obey("/full 0"));
  // Keeps the blows of the enemies off this side, so that the HP lost further down are those of
  // the poison alone.
  ASSERT_TRUE(battle.Obey("/buff_mode 0 muteki on"));
  ActionsvGameMsgPackGen::ChangeAutoMode mode;
  mode.special = GameAutoModeSkill::On;
  // The order is made before the seal is put on. The same order that auto play has just advised
  // must then be refused.
  const Order special = battle.Advise(mode);
  ASSERT_EQ(special.command, GameCardSelectSkill::Special);
  ASSERT_TRUE(battle.Obey("/buff " + name + " 封印 0 1"));
  EXPECT_FALSE(battle.CanCarryOut(special));

  const auto enemies = battle.FightersOf(battle.Sides().back());
  // An enemy other than the one aimed at so far, so that a change of target can only come from the
  // provocation.
  const auto tank = std::ranges::find_if(
      enemies, [&](const Fighter* one) { return one->IsWorking() && one->Objid() != special.target; });
  ASSERT_NE(tank, enemies.end());
  ASSERT_TRUE(battle.Obey("/buff " + std::to_string((*tank)->Objid()) + " 挑発 0 1"));
  EXPECT_EQ(battle.Advise(mode).target, (*tank)->Objid());
  const auto aimedAt = battle.ChoiceOf(actor).skills[size_t(GameCardSelectSkill::Attack)].selects[0].objs;
  ASSERT_EQ(aimedAt.size(), 1u) << "players can choose nobody else either";
  EXPECT_EQ(aimedAt[0].objid, (*tank)->Objid());
  // The former target must also be refused when it is ordered outright, not just left out of the
  // choice.
  EXPECT_FALSE(battle.CanCarryOut({GameCardSelectSkill::Attack, false, special.target}));

  // The rest of the side is paralysed for longer than the actor's next turn is away, so the next
  // order has to be the actor's again.
  for (const Fighter* one : battle.FightersOf(battle.Sides().front())) {
    if (one != &actor) ASSERT_TRUE(battle.Obey("/buff " + std::to_string(one->Objid()) + " しびれ 0 3"));
  }
  ASSERT_TRUE(battle.Obey("/buff " + name + " 毒 100 1"));
  battle.CarryOut({GameCardSelectSkill::Attack, false, (*tank)->Objid()});
  const int32_t hpMax = actor.record.param.hp_max;
  // The 100 of the poison are thousandths of hp_max: of 1250 HP it takes 125 and leaves 1125. They
  // are gone once CarryOut returns, before GoOn is called.
  EXPECT_EQ(actor.record.param.hp_now, hpMax - hpMax / 10);
  ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
  EXPECT_EQ(battle.Actor(), &actor) << "the others miss their turns";
}

// Someone leaves a room before the battle and comes back. Neither the members nor the sides of the
// battle may keep a trace of the first visit.
TEST_F(BattleRulesTest, WhoLeavesAWaitingRoomWasNeverThere) {
  struct Line : RoomLine {
    void Send(const Pelmo::PacketHeader& header, const Pelmo::IPacketData&) override { told[header.index]++; }
    std::map<uint32_t, int> told;
  } lines[3];
  Room room(1, WorkerType::Coop, 1000101, common.chance);
  room.memberMax = 3;
  // A place has to be booked with Add before Join can take it, and the token in the packet has to
  // be the booked one.
  const auto enter = [&](int32_t userid, RoomLine& line) {
    room.Add({.userid = userid}, SampleParty(common.tables, 1)).bookingToken = "booked";
    ActionsvUserMsgPackGen::Join2 join;
    join.userid = userid;
    join.auth_token = "booked";
    ASSERT_TRUE(room.Join(join, line));
  };
  const auto leave = [&](int32_t userid) {
    room.Receive(*room.FindMember(userid), {}, ActionsvUserMsgPackGen::Leave());
  };
  constexpr uint32_t out = ActionsvPlayerMsgPackGen::Out::INDEX,
                     host = ActionsvMultiMsgPackGen::EnableForceStart::INDEX;
  enter(1, lines[0]);
  enter(2, lines[1]);
  leave(2);
  EXPECT_EQ(lines[0].told[out], 1);
  EXPECT_EQ(room.Members().size(), 1u);
  // The return goes over a line of its own, whose counts start at 0 and so show only what came
  // after it.
  enter(2, lines[2]);
  // Add was called three times, but the side of whoever left is gone. The new side must not get
  // the id of the one still there.
  EXPECT_EQ(room.battle.Sides().size(), 2u);
  EXPECT_NE(room.battle.Sides()[0].objid, room.battle.Sides()[1].objid);
  // The first to enter is still there and may begin, so the second is told of this right only once
  // the first has left.
  EXPECT_EQ(lines[2].told[host], 0);
  leave(1);
  EXPECT_EQ(lines[2].told[host], 1) << "somebody else may begin";
  EXPECT_TRUE(room.IsOpen());
}

TEST_F(BattleRulesTest, DevelopersOrderWhatTheyWantToSee) {
  Battle battle(common.chance, listener);
  battle.Add(GameSide::A, 1, "", SampleParty(common.tables, 1));
  battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Story, 100010101));
  battle.offer = Offer(common.tables, true, common.chance);
  battle.changeKinds = common.tables.Get<ChangeKindContainer>().items;
  battle.BringWave();
  EXPECT_FALSE(battle.Obey("/full 0")) << "nobody's turn yet";
  while (battle.GoOn() != Battle::Waits::ForOrder) battle.BringWave();
  const Fighter& own = *battle.FightersOf(battle.Sides().front()).front();
  const Fighter& enemy = *battle.FightersOf(battle.Sides().back()).front();
  const std::string first = std::to_string(own.Objid()), other = std::to_string(enemy.Objid());

  // Fighters are addressed by their id, whereas orders such as /full and /buff_mode take the side,
  // 0 or 1.
  EXPECT_TRUE(battle.Obey("/hp_per " + first + " 50"));
  EXPECT_EQ(own.record.param.hp_now, own.record.param.hp_max / 2);
  EXPECT_TRUE(battle.Obey("/full 0"));
  EXPECT_EQ(own.HpShare(), 1);
  EXPECT_TRUE(battle.Obey("/hp " + other + " 1"));
  EXPECT_EQ(enemy.record.param.hp_now, 1);
  EXPECT_TRUE(battle.Obey("/buff " + first + " 攻撃力ダウン 100 2"));
  // The order gives 100 without a sign; the kind of change makes it count against the fighter.
  EXPECT_EQ(own.Sum(BattleParamType::Atk), -100);
  EXPECT_TRUE(battle.Obey("/offer_complete 0"));
  EXPECT_EQ(listener.told[ActionsvGameMsgPackGen::EndOfferMission::INDEX], 1);

  EXPECT_TRUE(battle.Obey("/buff_mode 1 muteki on"));
  // The enemy has 1 HP left, so any blow that took effect within these eight orders would show.
  for (int turn = 0; turn < 8; turn++) {
    battle.CarryOut(battle.Advise(Battle::UsualMode()));
    ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
  }
  EXPECT_EQ(enemy.record.param.hp_now, 1);
  EXPECT_TRUE(battle.Obey("/buff_mode 1 muteki off"));
  EXPECT_FALSE(enemy.IsIn(Fighter::Invincible));

  // Obey has to answer false to an empty text, an unknown word, missing parts and a side that
  // doesn't exist.
  for (const char* unknown :
       {"", "/dance 0", "/hp", "/hp 7 1", "/full 2", "/buff_mode 0 hungry on", "/offer_complete 1"}) {
    EXPECT_FALSE(battle.Obey(unknown)) << unknown;
  }
  EXPECT_FALSE(battle.Obey("/buff " + first + " 毒(中) 1000000 100"));
}

TEST_F(BattleRulesTest, WhatIsKeptForTheStrongIsntSpentOnTheWeak) {
  std::vector<Fighter> members = SampleParty(common.tables, 20);
  members.back().record.param.hp_now = 0; // a tension skill of the others strikes for the fallen
  Battle battle(common.chance, listener);
  battle.Add(GameSide::A, 1, "", std::move(members)).record.param.tp_now = 5;
  std::vector<Fighter> strong = EnemiesOf(common.tables, BattleType::Story, 100010304);
  // So many HP that spending tension points and assists on these enemies is worth it even when
  // saving.
  for (Fighter& enemy : strong) enemy.record.param.hp_now = enemy.record.param.hp_max = 100000;
  battle.Add(GameSide::B, -1, "", std::move(strong));
  battle.BringWave();
  ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
  ASSERT_TRUE(battle.Obey("/full 0"));
  using enum GameAutoModeSkill;
  // Asks for advice on every standing member, not just on the one who acts next. It is asked once
  // for tension skills and once for assists, and both have to give the same answer under the same
  // setting.
  const auto spends = [&battle](GameAutoModeSkill use) {
    ActionsvGameMsgPackGen::ChangeAutoMode mode;
    mode.special = On;
    mode.tension_special = use;
    std::vector<const Fighter*> party = battle.FightersOf(battle.Sides().front());
    std::erase_if(party, [](const Fighter* one) { return !one->IsWorking(); });
    const bool isTension = std::ranges::any_of(party, [&](auto* one) { return battle.Advise(*one, mode).isTension; });
    // With special skills off, any command other than Attack must be an assist.
    mode.special = Off;
    mode.assist = use;
    const bool isAssisted = std::ranges::any_of(
        party, [&](auto* one) { return battle.Advise(*one, mode).command != GameCardSelectSkill::Attack; });
    EXPECT_EQ(isTension, isAssisted);
    return isTension;
  };
  EXPECT_TRUE(spends(Save));
  for (const Fighter* enemy : battle.FightersOf(battle.Sides().back())) {
    // The HP are the only thing that changes, so the different answer to Save below comes from
    // them. On must spend as before.
    if (enemy->IsWorking()) ASSERT_TRUE(battle.Obey("/hp " + std::to_string(enemy->Objid()) + " 1"));
  }
  EXPECT_FALSE(spends(Save));
  EXPECT_TRUE(spends(On));
}

TEST_F(BattleRulesTest, WhoeverIsShownAsTheWeakestGetsAllOfTheHelp) {
  constexpr int32_t healsAndCuresOne = 2212;
  std::vector<Fighter> members = SampleParty(common.tables, 20);
  // Everybody gets the skill, as it isn't known here who acts first.
  for (Fighter& member : members) {
    member.SkillOf(GameCardSelectSkill::Special) = FindSkill(common.tables, healsAndCuresOne, 1);
  }
  Battle battle(common.chance, listener);
  battle.Add(GameSide::A, 1, "", std::move(members));
  battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Story, 100010304));
  battle.changeKinds = common.tables.Get<ChangeKindContainer>().items;
  battle.BringWave();
  ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
  const auto party = battle.FightersOf(battle.Sides().front());
  const Fighter& weakest = *party[0];
  const std::string name = std::to_string(weakest.Objid());
  ASSERT_TRUE(battle.Obey("/full 0"));
  // The two weakest are only one percent apart. As soon as the first is healed, the other one is
  // the weakest, and a cure that looked for its target anew would go to the wrong fighter.
  ASSERT_TRUE(battle.Obey("/hp_per " + name + " 60"));
  ASSERT_TRUE(battle.Obey("/hp_per " + std::to_string(party[1]->Objid()) + " 61"));
  ASSERT_TRUE(battle.Obey("/buff " + name + " 毒 10 9"));
  const auto shown = battle.ChoiceOf(*battle.Actor()).skills.back().selects[0].objs;
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_EQ(shown[0].objid, weakest.Objid());
  // No target is named, so the skill has to find the one that the choice has shown.
  battle.CarryOut({GameCardSelectSkill::Special});
  EXPECT_GT(weakest.HpShare(), 0.61);
  EXPECT_FALSE(weakest.Has(BattleConditionType::Poison));
}

// The first member can heal only itself and the second can heal all, so the same wound must lead
// them to different advice.
TEST_F(BattleRulesTest, AutoPlayHealsWhoNeedsIt) {
  constexpr int32_t healsItself = 3003, healsAll = 3011;
  std::vector<Fighter> members = SampleParty(common.tables, 20);
  members[0].SkillOf(GameCardSelectSkill::Assist1) = FindSkill(common.tables, healsItself, 1);
  members[1].SkillOf(GameCardSelectSkill::Assist1) = FindSkill(common.tables, healsAll, 1);
  Battle battle(common.chance, listener);
  battle.Add(GameSide::A, 1, "", std::move(members));
  battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Story, 100010304));
  battle.BringWave();
  ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
  ASSERT_TRUE(battle.Obey("/full 0"));
  const auto party = battle.FightersOf(battle.Sides().front());
  const auto setHp = [&](size_t member, int32_t percent) {
    return battle.Obey("/hp_per " + std::to_string(party[member]->Objid()) + ' ' + std::to_string(percent));
  };
  ActionsvGameMsgPackGen::ChangeAutoMode mode;
  mode.assist = GameAutoModeSkill::On;
  const auto heals = [&](size_t member) {
    return battle.Advise(*party[member], mode).command == GameCardSelectSkill::Assist1;
  };
  // Somebody else is hurt: a skill that heals its user would be wasted, and one for all wouldn't.
  ASSERT_TRUE(setHp(2, 30));
  EXPECT_FALSE(heals(0));
  EXPECT_TRUE(heals(1));
  ASSERT_TRUE(setHp(0, 30));
  EXPECT_TRUE(heals(0));
}

TEST_F(BattleRulesTest, WhoHasMoreLeftWinsWhatWouldNeverEnd) {
  // In place of the attack and with all other skills removed, it leaves both sides without a way
  // to take HP, so nobody can be felled.
  constexpr int32_t onlyHelps = 3002;
  const auto party = [&](bool isHurt) {
    std::vector<Fighter> members = SampleParty(common.tables, 20);
    for (Fighter& member : members) {
      member.skills = {};
      member.SkillOf(GameCardSelectSkill::Attack) = FindSkill(common.tables, onlyHelps, 1);
      if (isHurt) member.record.param.hp_now /= 2;
    }
    return members;
  };
  // The parties change places, so the result can't come from which side is named first. It is the
  // first side's result: the hurt party loses as first and the unhurt one wins.
  for (const bool isHurt : {false, true}) {
    const BackstageGame game = FightBackstage({1, "", party(isHurt)}, {2, "", party(!isHurt)}, 0, {}, common.chance);
    EXPECT_EQ(game.end.game_result, isHurt ? GameResult::Lose : GameResult::Win);
  }
}

// It strikes the harder the more of them there are.
TEST_F(BattleRulesTest, AutoPlayKeepsATensionSkillForTheFallenUntilSomebodyHasFallen) {
  for (const bool hasFallen : {false, true}) {
    std::vector<Fighter> members = SampleParty(common.tables, 20);
    // Set before the battle begins. The test counts on /full 0 filling up the standing without
    // raising the fallen.
    if (hasFallen) members.back().record.param.hp_now = 0;
    Battle battle(common.chance, listener);
    BeginWithAllTension(battle, std::move(members));
    ActionsvGameMsgPackGen::ChangeAutoMode mode;
    mode.special = mode.tension_special = GameAutoModeSkill::On;
    EXPECT_EQ(battle.Advise(*battle.FightersOf(battle.Sides().front()).front(), mode).isTension, hasFallen);
  }
}

// Clients show what one takes as 100 %.
TEST_F(BattleRulesTest, EachSpecialSkillTakesAFullGauge) {
  // Goes through the whole table, so a new special skill with another gauge fails here by its
  // name.
  for (const SkillRow& skill : common.tables.Get<SkillContainer>().items) {
    if (skill.type == SkillType::Special) EXPECT_EQ(skill.spGauge, Battle::SpGaugeUse) << skill.name;
  }
}

TEST_F(BattleRulesTest, TheChoiceShowsWhomTheTensionSkillReachesToo) {
  constexpr int32_t strikesTheWeakest = 2312;
  std::vector<Fighter> members = SampleParty(common.tables, 20);
  for (Fighter& member : members) {
    member.SkillOf(GameCardSelectSkill::Special) =
        FindSkill(common.tables, strikesTheWeakest, 1, "雨あがりの路地"); // and delays all
  }
  Battle battle(common.chance, listener);
  battle.Add(GameSide::A, 1, "", std::move(members));
  battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Story, 100010304));
  battle.BringWave();
  ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
  const BattleMessages::Choice choice = battle.ChoiceOf(*battle.Actor());
  // The skill itself aims at one enemy, while with its tension skill the list has to grow by those
  // whom only the latter reaches.
  EXPECT_EQ(choice.skills.back().selects[0].objs.size(), 1u);
  EXPECT_GT(choice.tensionSkills.back().selects[0].objs.size(), 1u);
}

// The list of targets has no room for the cards of three.
TEST_F(BattleRulesTest, WhatHelpsAllShowsTheCardsOfOnePlayerOrSeveralPlayers) {
  constexpr int32_t healsAll = 3011, healsTheWeakest = 1004;
  // One player's members are listed card by card. With three players the list of cards is empty
  // and names three parties instead.
  for (const size_t players : {1, 3}) {
    Battle battle(common.chance, listener);
    std::vector<Fighter> members = SampleParty(common.tables, 20);
    for (Fighter& member : members) {
      member.SkillOf(GameCardSelectSkill::Attack) = FindSkill(common.tables, healsTheWeakest, 1);
      member.SkillOf(GameCardSelectSkill::Assist1) = FindSkill(common.tables, healsAll, 1);
    }
    for (size_t userid = 1; userid <= players; userid++) battle.Add(GameSide::A, int32_t(userid), "", members);
    battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Story, 100010304));
    battle.BringWave();
    ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
    const BattleMessages::Choice choice = battle.ChoiceOf(*battle.Actor());
    const auto& all = choice.skills[size_t(GameCardSelectSkill::Assist1)].selects[0];
    EXPECT_EQ(all.target_type, players > 1 ? SkillTargetType::Party : SkillTargetType::Object);
    EXPECT_EQ(all.parties.size(), players > 1 ? players : 0);
    EXPECT_EQ(all.objs.size(), players > 1 ? 0 : members.size());
    // What helps a single fighter is shown as one card, however many players there are.
    EXPECT_EQ(choice.skills[size_t(GameCardSelectSkill::Attack)].selects[0].objs.size(), 1u);
  }
}

TEST_F(BattleRulesTest, WhoeverHasAllTensionPointsKeepsWhatATensionSkillBrings) {
  std::vector<Fighter> members = SampleParty(common.tables, 20);
  for (Fighter& member : members) {
    member.SkillOf(GameCardSelectSkill::Special) = FindSkill(common.tables, 2001, 1, "灯火の誓い");
  }
  Battle battle(common.chance, listener);
  BeginWithAllTension(battle, std::move(members));
  const Fighter& enemy = *battle.FightersOf(battle.Sides().back())[0];
  ASSERT_TRUE(battle.Obey("/hp " + std::to_string(enemy.Objid()) + " 1"));
  const Order order{GameCardSelectSkill::Special, true, enemy.Objid()};
  ASSERT_TRUE(battle.CanCarryOut(order));
  // Read before the order is carried out, as it is needed for the sum at the end.
  const int32_t taken = battle.Actor()->SkillOf(order.command).useTp;
  battle.CarryOut(order);
  ASSERT_FALSE(enemy.IsWorking());
  // The cost has to be taken before the gain is added. With a cost of 3, 5 - 3 + 1 leaves 3; if
  // the gain came first and were cut off at 5, only 2 would be left.
  EXPECT_EQ(battle.Sides().front().record.param.tp_now, 5 - taken + 1);
}

TEST_F(BattleRulesTest, WhoWithstandsLastBlowsShowsHowManyMore) {
  constexpr int32_t guts = 3115, blows = 2;
  std::vector<Fighter> enemies = EnemiesOf(common.tables, BattleType::Story, 100010304);
  // Given to the enemy before the battle, so it lasts from the first turn on without anybody
  // having to cast it.
  enemies[0].changes.push_back({.condition = BattleConditionType::Guts, .value = blows});
  Battle battle(common.chance, listener);
  battle.changeKinds = common.tables.Get<ChangeKindContainer>().items;
  battle.Add(GameSide::A, 1, "", SampleParty(common.tables, 20));
  battle.Add(GameSide::B, -1, "", std::move(enemies));
  battle.BringWave();
  const Fighter& enemy = *battle.FightersOf(battle.Sides().back())[0];
  // References into a map stay valid when other keys are added, so this one follows the count as
  // the battle goes on.
  const int& withstood = listener.told[ActionsvCardMsgPackGen::ActionGuts::INDEX];
  for (int turns = 0; turns < 30 && enemy.IsWorking(); turns++) {
    ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
    int32_t shown = 0;
    for (const auto& condition : enemy.record.param.battle_conditions) {
      if (condition.info.func_id == guts) shown = condition.info.use_count;
    }
    // Runs 2, 1, 0. Once none is left, shown stays 0 if the condition is no longer listed.
    EXPECT_EQ(shown, blows - withstood);
    // Brought down to 1 HP before each attack, so that each blow that strikes home would be the
    // last. The first two must be withstood and the next one must fell the enemy.
    ASSERT_TRUE(battle.Obey("/hp " + std::to_string(enemy.Objid()) + " 1"));
    battle.CarryOut({GameCardSelectSkill::Attack, false, enemy.Objid()});
  }
  EXPECT_FALSE(enemy.IsWorking());
  EXPECT_EQ(withstood, blows);
}

// Clients look them up by their place in the card's row.
TEST_F(BattleRulesTest, ABossUsesAllItsSkillsByTheirPlaces) {
  constexpr int32_t storyid = 100010204, bossid = 1090400102;
  struct Listening : BattleMessages::Sink {
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
      // Both packets have these two fields, so one generic lambda takes either. The skills of the
      // party land in the set as well, which does no harm because place and id have to match
      // together.
      const auto take = [&](const auto& skill) { told.insert({skill.skill_idx, skill.skillid}); };
      using CardGen = ActionsvCardMsgPackGen;
      if (header.index == CardGen::ActionSkill::INDEX) take(static_cast<const CardGen::ActionSkill&>(*data));
      if (header.index == CardGen::ActionSpecial2::INDEX) take(static_cast<const CardGen::ActionSpecial2&>(*data));
    }
    std::set<std::pair<int32_t, int32_t>> told;
  } heard;
  for (int i = 0; i < 10; i++) Fight(BattleType::Story, storyid, 12, heard); // too weak to fell it soon
  const auto boss = common.tables.Get<BattleCardContainer>().Get(bossid);
  for (const int32_t place : {0, 1, 2}) {
    // The table tells which id belongs to each of the places 0 to 2. A skill told with the wrong
    // place doesn't count, even if it was used.
    EXPECT_TRUE(heard.told.contains({place, BattleCardContainerEx::activeSkillID(*boss, place)})) << place;
  }
}

// Whoever still reels from the first blow doesn't flinch anew.
TEST_F(BattleRulesTest, TheBlowForTheFallenIsToldAsAnAdditionalOne) {
  struct Listening : BattleMessages::Sink {
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
      using Hit = ActionsvCardMsgPackGen::ActionDefence;
      if (header.index == Hit::INDEX) additional.push_back(static_cast<const Hit&>(*data).is_add_damage);
    }
    std::vector<int> additional;
  } heard;
  std::vector<Fighter> members = SampleParty(common.tables, 20);
  for (Fighter& member : members) {
    member.SkillOf(GameCardSelectSkill::Special) = FindSkill(common.tables, 2001, 1, "灯火の誓い");
  }
  members.back().record.param.hp_now = 0;
  Battle battle(common.chance, heard);
  BeginWithAllTension(battle, std::move(members));
  const Fighter& enemy = *battle.FightersOf(battle.Sides().back())[0];
  // An enemy felled by the first blow might not get the second, so it has to withstand both.
  ASSERT_TRUE(battle.Obey("/buff_mode 1 muteki on"));
  heard.additional.clear();
  battle.CarryOut({GameCardSelectSkill::Special, true, enemy.Objid()});
  // The order matters: first the usual blow, then the additional one. The inner parentheses keep
  // the macro from splitting the list at its comma.
  EXPECT_EQ(heard.additional, (std::vector{0, 1}));
}

// It flashes in the colours of these, and whoever completes it gets its points: also by an offer that they have fired.
TEST_F(BattleRulesTest, AMissionNamesWhoHasJustContributed) {
  // Gathers who acted and who earned points since the last update of the missions, then holds that
  // update against both lists.
  struct Listening : BattleMessages::Sink {
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
      if (header.index == ActionsvCardMsgPackGen::ActionStart::INDEX) {
        acting.push_back(battle->Find(header.owner_id)->userid);
      } else if (header.index == ActionsvGameMsgPackGen::UpdateBattleOfferMissionSimpleInfo::INDEX) {
        const auto& told = static_cast<const ActionsvGameMsgPackGen::UpdateBattleOfferMissionSimpleInfo&>(*data);
        std::vector<int32_t> completedBy;
        for (const auto& mission : told.missions) {
          EXPECT_THAT(mission.userids, testing::IsSubsetOf(acting));
          if (mission.now_value >= mission.end_value) completedBy.push_back(mission.top_contribution_userid);
        }
        // The two lists have to agree in order too. If player 2 completes a mission, a point for 2
        // must have been told before; if nothing is complete, both are empty. The exchange also
        // clears the list for the next update.
        EXPECT_EQ(std::exchange(earning, {}), completedBy);
        // The last to act stays on the list, so an action must have started before the first
        // update is told.
        acting = {acting.back()}; // who may still fire the offer
        count++;
      } else if (header.index == ActionsvPlayerMsgPackGen::UpdateTp::INDEX) {
        if (static_cast<const ActionsvPlayerMsgPackGen::UpdateTp&>(*data).is_tp_effect) return;
        // The points belong to a side, so their owner is looked up among the sides, unlike the
        // owner of an action, who is a fighter.
        const auto side = std::ranges::find(battle->Sides(), header.owner_id, &Side::objid);
        earning.push_back(side->record.userid);
      }
    }
    const Battle* battle = nullptr;
    std::vector<int32_t> acting;  // since it was told last
    std::vector<int32_t> earning; // the same
    int count = 0;
  } heard;
  Battle battle(common.chance, heard);
  // Battle and sink need each other. The battle takes the sink when it is built, so the sink gets
  // its pointer afterwards, before anything is told that makes it look somebody up.
  heard.battle = &battle;
  for (const int32_t userid : {1, 2, 3}) battle.Add(GameSide::A, userid, "", SampleParty(common.tables, 20));
  battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, BattleType::Coop, 1000102));
  battle.offer = Offer(common.tables, true, common.chance);
  battle.BringWave();
  for (Battle::Waits waits; (waits = battle.GoOn()) != Battle::Waits::ForNobody;) {
    waits == Battle::Waits::ForWave ? battle.BringWave() : battle.CarryOut(battle.Advise(Battle::UsualMode()));
  }
  EXPECT_GT(heard.count, 5);
}

TEST_F(BattleRulesTest, TheFirstBattlesHaveWhatTheirMissionsAskFor) {
  using Start = ActionsvGameMsgPackGen::StartOfferMission;
  struct Listening : BattleMessages::Sink {
    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
      if (header.index != Start::INDEX) return;
      for (const auto& mission : static_cast<const Start&>(*data).missions) asked[mission.type] = mission.end_value;
    }
    std::map<BattleOfferMissionType, int64_t> asked;
  } heard;
  BattleMessages messages(heard);
  int64_t former = 0;
  for (const auto& [storyid, level] : {std::pair(100010101, 1), {100010102, 2}, {100010104, 4}, {100010106, 5}}) {
    // Many offers are drawn so that a damage mission is among them. If none came for this level,
    // the former value would remain and the comparison below would fail, as it demands more than
    // before.
    for (int i = 0; i < 30; i++) Offer(common.tables, true, common.chance, level).Tell(messages);
    const int64_t damage = heard.asked[BattleOfferMissionType::Damage];
    // exchange gives back the value of the battle before and keeps this one for the next, so the
    // demand has to rise from each battle to the next, starting above 0.
    EXPECT_GT(damage, std::exchange(former, damage)) << storyid;
    // A single battle at its own level has to bring at least the damage asked for, or the mission
    // couldn't be relied on to be completed in it.
    EXPECT_GE(Fight(BattleType::Story, storyid, level)->TotalDamage(), damage) << storyid;
  }
}
