/*
 * Plays battles from rows of text, each a command name with its parameters, and compares the
 * cards, waves and result they leave behind. The fixture fills small card, assist, skill and
 * tension tables, Begin lays out the cards, and Play feeds further rows while clock and world move
 * on together. The tests then read the state of the battle through the mediator. Others need no
 * battle: they number the waves of bare parameters, or only read commands and their values.
 */
#include "battle/net/InGameActionsvClient.h"
#include "battle/simulator/InGameSimulator.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/SkillTables.h"
#include "engine/text/Strings.h"
#include "tests/battle/BattleScript.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/net/NetworkTest.h"

namespace {

// Battles that a script plays, without any server.
struct BattleScriptTest : NetworkTest {
  // Time passes before the world moves, so each frame already sees its own thirtieth of a second.
  void Frames(int count) {
    for (int i = 0; i < count; i++) {
      clock.Pass(1.0 / 30);
      world.Frame();
    }
  }
  // The script is handed a step of one frame, so rows that take time move the clock and the world
  // themselves.
  void Play(const std::vector<std::string_view>& rows) {
    script.Play(rows, 300, [this] { Frames(1); });
  }
  // Card A1 is the same in each battle and starts with 1000 hp. The enemies have to come in these
  // rows, between the shared opening and InGameInitEnd. A param row belongs to the card row before
  // it.
  void Begin(const std::vector<std::string_view>& more) {
    Play({"InGameInitBegin", "InGameInitStage 7", "InGameInitBattleCard A1 1", "InGameInitBattleCardParam 1000 100"});
    Play(more);
    Play({"InGameInitEnd"});
  }
  static InGameManager& Battle() { return *InGameMediator::manager(); }
  // The card has to stand in the present wave, because the result of the lookup is used unchecked.
  static const InGameCard::CardParam& At(GameSide side, int32_t number) {
    return Battle().entities->GetCardFromSideAndNumber(side, number)->param();
  }

  // Members are built from top to bottom, so the tables are filled before the script exists. Card
  // 1 has a tension skill, "hot", which takes 3 points; card 3 has none.
  TableMaker<BattleCardContainer> cards{"battlecard",
                                        "key,charaid,modelid,element,attackSkillid,skillid1,skillTensionType,"
                                        "skillTensionName\n1,1,-1,Red,11,12,Special,hot\n3,3,-1,Green,11,12,None,\n"};
  TableMaker<AssistCardContainer> assists{"assistcard", "key\n5\n"};
  TableMaker<SkillContainer> skills{"skill", "key,name,type,spGauge\n11,Strike,Normal,0\n12,Storm,Special,1000\n"};
  TableMaker<SkillTensionContainer> tensions{"skilltension", "key,useTp\nhot,3\n"};
  MatchingManager& matching = engine::SceneObject::Create("Manager").Add<MatchingManager>();
  BattleScript script;
};

} // namespace

TEST_F(BattleScriptTest, OneBlowWins) {
  Begin({"InGameInitBattleCard B1 3", "InGameInitBattleCardParam 500 200"});
  Play({"InGameStateWait CanSelect", "InGameActionSkill A1 Attack", "InGameActionDefence B1 500 false"});
  const InGameCard& enemy = *Battle().entities->GetCardFromSideAndNumber(GameSide::B, 1);
  Play({"InGameActionTurn", "InGameActionTimeNext A1 300"});
  // The blow of 500 takes all that B1 has, yet after the turn the card stands at -1 and not at 0.
  EXPECT_EQ(enemy.param().hp_now, -1);
  EXPECT_TRUE(Battle().playerGame->isReceivedIsFinish);
  EXPECT_EQ(At(GameSide::A, 1).next_action_time, 300);

  const std::unique_ptr<AdvCommand> end = BattleScript::Read("InGameStateResult");
  // Started as a task of its own and not through Play, so that the test can look at the command
  // while it is still waiting.
  matching.StartTask(end->DoCommand(nullptr, nullptr, nullptr));
  Frames(5);
  EXPECT_EQ(Battle().entities->self()->result(), GameResult::Win);
  EXPECT_EQ(Battle().entities->opponent()->result(), GameResult::Lose);
  EXPECT_EQ(Battle().entities->opponent()->finisherObjid(), 200001);
  EXPECT_FALSE(end->IsEnd) << "the result page never opened";
  InGameMediator::Destroy();
  Frames(2);
  EXPECT_TRUE(end->IsEnd) << "nothing waits for a battle that has gone";
}

TEST_F(BattleScriptTest, WavesComeOneAfterTheOther) {
  // The second B1 doesn't rise above B2, so it opens wave 2. Until then only the first two enemies
  // stand there, and B1 has 100 hp, not the 300 of its successor.
  Begin({"InGameInitBattleCard B1 3", "InGameInitBattleCardParam 100 900", "InGameInitBattleCard B2 3",
         "InGameInitBattleCardParam 100 900", "InGameInitBattleCard B1 3", "InGameInitBattleCardParam 300 950"});
  EXPECT_EQ(Battle().simulator->parameters.waveMax(), 2);
  EXPECT_EQ(Battle().entities->opponent()->party().Count(), 2);
  EXPECT_EQ(At(GameSide::B, 1).hp_now, 100);
  // Several defence rows add up before the turn: B1 loses 40 + 60 = 100 and B2 loses 100, so the
  // wave falls. A negative number heals, and may go above the starting hp: 1000 + 30 = 1030.
  Play({"InGameActionSkill A1 Special", "InGameActionDefence B1 40 true", "InGameActionDefence B1 60 false",
        "InGameActionDefence B2 100 false", "InGameActionDefence A1 -30 false", "InGameActionTurn"});
  EXPECT_FALSE(Battle().playerGame->isReceivedIsFinish) << "another wave follows";
  EXPECT_EQ(At(GameSide::A, 1).hp_now, 1030);
  Play({"InGameStateNextWave"});
  EXPECT_EQ(Battle().playerGame->waveNow, 2);
  // B1 now means the card of the second wave, which stands alone.
  EXPECT_EQ(Battle().entities->opponent()->party().Count(), 1);
  EXPECT_EQ(At(GameSide::B, 1).hp_now, 300);
}

TEST(InGameSimulatorTest, WavesEndWhereTheNumbersOfASideStopRising) {
  const auto wavesOf = [](std::string_view positions) {
    InGameSimulator::Parameters parameters;
    std::string waves;
    for (std::string_view position : engine::Split(positions, ' ')) {
      // A position is one letter for the side and a single digit for the number.
      parameters.AddBattleCardParam(position[0] == 'A' ? GameSide::A : GameSide::B, position[1] - '0', 1, 0, 0);
      waves += std::to_string(parameters.battleCards.back().wave);
    }
    return waves;
  };
  // Side B climbs from 1 to 2, and its next 1 isn't higher, so both later cards get wave 2. A gap
  // doesn't matter, but going from 3 back to 2 does. Each side counts for itself: a B1 between A1
  // and A2 starts nothing new.
  EXPECT_EQ(wavesOf("A1 A2 A3 B1 B2 B1 B2"), "1111122");
  EXPECT_EQ(wavesOf("A1 A3 A2"), "112");
  EXPECT_EQ(wavesOf("A1 B1 A2"), "111");
}

TEST_F(BattleScriptTest, OffersPointsAndEffects) {
  Begin({"InGameInitBattleCard B1 3", "InGameInitBattleCardParam 500 900",
         "InGameInitSkillCustomFunc 9 power Atk_200 4", "InGameOfferMission strike 2 3", "InGameInitHideUI true"});
  const InGamePlayer& self = *Battle().entities->self();
  const InGameBattleOffer& offer = *self.battleOffer();
  Play({"InGameOfferStart Normal 12", "InGameOfferMissionUpdate 1 2", "InGameOfferMissionUpdate 5 2",
        "InGameActionTp 4", "InGameStateWait CanSelect", "InGameActionSkill A1 Tension", "InGameActionBattleParam A1 9",
        "InGameActionTurn"});
  // Only one mission was set up, so the row for number 5 is reported, and the rows after it still
  // play.
  EXPECT_TRUE(log.Has("there is no offer mission 5"));
  EXPECT_EQ(offer.offerGauge, std::pair(1, 2));
  EXPECT_EQ(self.tensionPoint().first, 1) << "the 4 from before the turn, less the 3 that the skill takes";
  ASSERT_EQ(At(GameSide::A, 1).battle_params.size(), 1u);
  // The row names function 9, and the value is the number at the end of its Atk_200.
  EXPECT_EQ(At(GameSide::A, 1).battle_params[0].value, 200);
  // This time the offer's action carries out the defence, without a turn row: 500 - 500 = 0. The
  // missions are gone afterwards.
  Play({"InGameActionDefence B1 500 false", "InGameOfferAction"});
  EXPECT_EQ(At(GameSide::B, 1).hp_now, 0);
  EXPECT_TRUE(offer.missions.empty());
}

TEST_F(BattleScriptTest, LeavesOutRowsWithOddParameters) {
  // Reading a row needs the tables but no battle. Refused are a side C, a fifth place, card 2,
  // which the table lacks, and a param row with one number. Names count by case, so "attack" isn't
  // Attack, and an effect takes exactly one number after its name: neither Atk nor Atk_1_2 will
  // do.
  for (const char* row : {"InGameInitBattleCard C1 1", "InGameInitBattleCard A5 1", "InGameInitBattleCard A1 2",
                          "InGameInitBattleCard A1 1 6", "InGameInitBattleCardParam 5", "InGameActionSkill A1 attack",
                          "InGameInitSkillCustomFunc 1 x Atk 4", "InGameInitSkillCustomFunc 1 x Atk_1_2 4",
                          "InGameInitHideUI yes", "InGameOfferStart Odd 1"}) {
    EXPECT_FALSE(BattleScript::Read(row)) << row;
  }
  // A number may stand in for a name, as in the skill 3 or the offer type 3, and a script's truth
  // values may be in capitals.
  for (const char* row : {"InGameInitBattleCard B4 1 0 5", "InGameActionSkill A1 3", "InGameInitHideUI TRUE",
                          "InGameInitBattleCardSkillTarget Tension Object Rival All", "InGameOfferStart 3 1"}) {
    EXPECT_TRUE(BattleScript::Read(row)) << row;
  }
  EXPECT_FALSE(AdvCommand::Create("NoSuchCommand"));
}

TEST(AdvCommandTest, ReadsMotionsAndTruthValues) {
  // A # moves the number 100000 further from zero: 12 becomes 100012 and -3 becomes -100003. As a
  // whole number can't hold a negative zero, "-0" has -99 of its own, and "#-0" gives -100099.
  // Text without a number counts as 0.
  const std::pair<const char*, int32_t> motions[] = {{"", 0},     {"12", 12},       {"#12", 100012}, {"#-3", -100003},
                                                     {"-0", -99}, {"#-0", -100099}, {"abc", 0},      {"#abc", 100000}};
  for (const auto& [text, id] : motions) EXPECT_EQ(AdvCommand::ToMotionID(text), id) << text;
  EXPECT_FLOAT_EQ(AdvCommand::ToMotionParam("*"), 0.4f);
  EXPECT_FLOAT_EQ(AdvCommand::ToMotionParam("1.5"), 1.5f);
  EXPECT_EQ(AdvCommand::ToMotionParam("x"), 0);
  // The word "true" inside a longer one is enough here, but capitals are not, unlike in the rows
  // of a script.
  EXPECT_TRUE(AdvCommand::ToBool("untrue"));
  EXPECT_FALSE(AdvCommand::ToBool("TRUE"));
}
