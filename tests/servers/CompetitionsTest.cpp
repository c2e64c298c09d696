/*
 * Checks how the conditions that a player chooses for a competition, and the cost of a team,
 * change what the player may do and whom they fight. Chosen ids go to the server as a request, are
 * refused or kept, and are then read back as conditions that change the values of a party on one
 * side. The same choice can limit the cost of the deck with which a battle is started, so it has
 * to be saved before the start. Bonuses of an event are tested apart from this, directly on the
 * cost of a team.
 */
#include "records/methods/Competitions.h"
#include "servers/battle/Parties.h"
#include "servers/rules/BossBonuses.h"
#include "servers/rules/Competitions.h"
#include "tests/servers/ServerRulesTest.h"

namespace {

struct CompetitionsTest : ServerRulesTest {
  static constexpr int32_t Training = 2'000'001;

  // Gives the server's reply: "{}" if the choice was taken, or a text with "refused". A later
  // choice takes the place of the earlier one.
  std::string Set(std::vector<int32_t> ids) {
    return Ask(proto::SaveTrainingCompetitionConditionSettingSendData{Training, {std::move(ids)}});
  }
};

TEST_F(CompetitionsTest, ConditionsChangeBothSides) {
  EXPECT_THAT(Set({101, 102}), testing::HasSubstr("refused")) << "two levels of one kind";
  EXPECT_THAT(Set({1}), testing::HasSubstr("refused"));
  EXPECT_EQ(Set({102, 301}), "{}"); // half as much HP for them, a tenth less for us
  const auto conditions = servers::ChosenConditions(turn, BattleType::Competition, Training);
  ASSERT_EQ(conditions.size(), 2u);
  // Builds the party anew for each side, so that the changes don't add up. With 1000 HP,
  // thousandths can be read off directly: 500 more gives 1500, 100 less gives 900.
  const auto hpWith = [&](GameSide side) {
    auto party = servers::EnemiesOf(common.tables, BattleType::Competition, Training);
    party[0].record.param.hp_max = 1000;
    servers::Apply(conditions, side, party);
    return party[0].record.param.hp_now;
  };
  EXPECT_EQ(hpWith(GameSide::B), 1500);
  EXPECT_EQ(hpWith(GameSide::A), 900);
}

TEST_F(CompetitionsTest, ARuleForAWordHoldsForWhoCarriesIt) {
  const std::vector<CompetitionCondition> rules{
      {.condType = BattleRegulationConditionType::AllyAtkUp, .condValue = 500, .skillTag = "灯守り"}};
  EXPECT_THAT(servers::TellRules(rules).at(0).tgt_skilltag, testing::ElementsAre("灯守り"));
  // Only the first of the two cards carries the word. Its attack grows by 500 thousandths, to
  // three halves, and the other must stay as it was.
  auto party = servers::PartyAt(common.tables, {{.battle_cardid = 100100101}, {.battle_cardid = 100400101}}, 10);
  const auto before = party;
  servers::Apply(rules, GameSide::A, party);
  EXPECT_EQ(party[0].atk, before[0].atk * 3 / 2);
  EXPECT_EQ(party[1].atk, before[1].atk);
}

TEST_F(CompetitionsTest, ADeckThatCostsTooMuchStaysOutside) {
  auto deck = *turn.Find<proto::UserDeckInfo>(DeckType::Common, 101);
  // The same card in every slot makes the cost of the deck independent of what the sample deck
  // holds.
  for (cache::CardDeckSlot& slot : deck.decks[0].slots) slot.battle_card_uniqid = 1;
  turn.Put(deck);
  const proto::StartBattleTrainingCompetitionSendData start{Training, deck.deckid};
  // The deck stays the same for both starts. Only the chosen condition differs, so the refusal can
  // come from nothing else.
  EXPECT_EQ(Set({803}), "{}");
  EXPECT_THAT(Ask(start), testing::HasSubstr("refused"));
  EXPECT_EQ(Set({801}), "{}");
  EXPECT_EQ(Ask(start), "{}");
}

TEST_F(CompetitionsTest, CardsThatTheEventFavoursCostLess) {
  auto card = *turn.Find<proto::UserBattleCardInfo>(int64_t{1});
  // With two limit breaks the entry of 500 counts and not that of 100, so the card costs half.
  card.card_grow_limit_break_count = 2;
  turn.Put(card);
  const int32_t cost = turn.Table<BattleCardContainer>().Get(card.battle_cardid)->cost;
  const auto costWith = [&](EventRewardBonusType type) {
    cache::CardDeckCache team;
    team.slots.resize(1);
    team.slots[0].battle_card_uniqid = 1;
    cache::EventBonusCache bonus;
    bonus.card_bonuses = {{card.battle_cardid, {{type, 100}, {type, 500}}}};
    return servers::CostOfTeam(turn, {bonus}, team);
  };
  // A cost of 1 couldn't be halved in whole numbers, and the next check would prove little.
  EXPECT_GT(cost, 1);
  EXPECT_EQ(costWith(EventRewardBonusType::SoloDeckCostDown), cost / 2);
  // A bonus of another type must leave the cost alone, even with the same numbers.
  EXPECT_EQ(costWith(EventRewardBonusType::EventBossEventPointPer), cost);
}

} // namespace
