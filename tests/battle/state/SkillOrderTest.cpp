/*
 * Examines how a card picks a skill and its targets, and the rules for elements and the special
 * gauge beside it. An order is built in steps: choose a command, let SetupSkillTarget find targets
 * among those the server offered, then read them from targets. Whether a command can be used
 * depends on the card's points, conditions and skills, which these tests mostly write straight
 * into its cache. Points of the player come by message and so need Frames before they count.
 */
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameLogic.h"
#include "cards/info/ICardInfo.h"
#include "tests/battle/BattleTest.h"

using Command = GameCardSelectSkill;

TEST_F(BattleTest, KnowsWhichSkillsCanBeUsed) {
  Begin();
  InGameCard& hero = CardOf(Hero);
  // Gives one digit for each command, in the order of Commands, so a single comparison shows the
  // whole picture: "1001" means only the first and the last can be used.
  const auto usable = [&] {
    std::string text;
    for (Command command : InGameSkillOrder::Commands) {
      text += InGameSkillOrder::IsActiveSkillFromCommand(&hero, command) ? '1' : '0';
    }
    return text;
  };
  // The list is replaced, not extended: paralysis doesn't come on top of the seal, and each
  // condition is seen alone.
  const auto suffer = [&](BattleConditionType type) { hero.cache.param.battle_conditions = {{type, 0, {}}}; };
  EXPECT_EQ(usable(), "1000"); // no assist cards, no special points
  hero.cache.param.sp_now = 1000;
  EXPECT_EQ(usable(), "1001");
  // A seal takes away the special skill but leaves the attack; paralysis takes both.
  suffer(BattleConditionType::Seal);
  EXPECT_EQ(usable(), "1000");
  suffer(BattleConditionType::Paralysis);
  EXPECT_EQ(usable(), "0000");
  hero.cache.param.battle_conditions.clear();
  // With the conditions gone and 1000 points still there this would be "1001" again. One turn left
  // to wait stops the first skill, and no uses left stop the last.
  hero.cache.param.skills[0].remain_turn = 1;
  hero.cache.param.skills[3].remain_use_count = 0;
  EXPECT_EQ(usable(), "0000");
  // A card may have no skills at all, so no command may count on finding an entry at its place.
  hero.cache.param.skills.clear();
  EXPECT_EQ(usable(), "0000");
  EXPECT_FALSE(InGameSkillOrder::IsActiveSkillFromCommand(&CardOf(Wolf), Command::Attack));
}

TEST_F(BattleTest, FiresTheTensionSkillOfTheCard) {
  Begin();
  InGameCard& hero = CardOf(Hero);
  hero.cache.param.sp_now = 1000;
  EXPECT_FALSE(InGameSkillOrder::CanUseTrigger(&hero));
  // Tp belongs to the player, so the message goes to OwnPlayer. The special points were full
  // before and didn't suffice; 3 tp make the difference.
  SayCard<PlayerGen::UpdateTp>(OwnPlayer, [](auto& data) { data.tp_now = 3; });
  Frames();
  EXPECT_TRUE(InGameSkillOrder::CanUseTrigger(&hero));
  EXPECT_EQ(InGameSkillOrder::GetUseTp(&hero), 3);
  hero.skillOrder.trigger = true;
  EXPECT_FALSE(hero.skillOrder.IsActiveSkillFromCommand(Command::Attack)); // its tension skill is the special one
  EXPECT_TRUE(hero.skillOrder.IsActiveSkillFromCommand(Command::Special));
  EXPECT_FALSE(InGameSkillOrder::CanUseTrigger(&CardOf(Friend)));
  EXPECT_EQ(CardOf(Hero).cardInfo().cardId(), 1);
  EXPECT_TRUE(CardOf(Hero).cardInfo().HaveSkillTension(CardOf(Hero).cardItem.skillTensionType));
}

TEST_F(BattleTest, AimsAtTheLastTargetAgain) {
  Begin();
  Offer(Hero);
  InGameSkillOrder& order = CardOf(Hero).skillOrder;
  // The old selection is dropped each time, so the target that comes out is the one
  // SetupSkillTarget picks by itself: the cached choice, or else the first card offered.
  const auto aim = [&] {
    order.ResetSelection();
    order.command = Command::Attack;
    EXPECT_TRUE(order.SetupSkillTarget());
    return order.targets.FrontCard()->objid();
  };
  EXPECT_EQ(aim(), Wolf);
  order.CacheChooseTarget(SkillTargetSide::Rival, &CardOf(Boss));
  EXPECT_EQ(aim(), Boss);
  EXPECT_TRUE(order.IsValidSkillTargetChoose(false));

  // The next time only the wolf can be chosen.
  CommonMsgPackGen::SkillTargetInfo onlyWolf = AgainstEnemies(0);
  onlyWolf.selects[0].objs.pop_back();
  order.SetSkillTargetSelects({onlyWolf}, {});
  // The targets still hold the boss from the last aim, and the new offer no longer has it. The
  // order stays invalid until it is aimed again.
  EXPECT_FALSE(order.IsValidSkillTargetChoose(false));
  EXPECT_EQ(aim(), Wolf);
  // Falling back to the wolf also overwrites the cached choice, so the boss would not return by
  // itself if it were offered again.
  EXPECT_EQ(order.GetChooseTargetCacheCard(SkillTargetSide::Rival), &CardOf(Wolf));
  order.command = Command::Special;
  EXPECT_FALSE(order.SetupSkillTarget()); // the server said nothing of it

  // What the server predicts is taken over.
  const CommonMsgPackGen::SkillTarget prediction{SkillTargetType::Object, {Wolf}, {}};
  order.ResetSelection();
  // Here the skill's id is given instead of a command. An id that was not offered is refused even
  // with a prediction; 11 belongs to the attack, and the command follows from it.
  EXPECT_FALSE(order.SetupSkillTarget(99, false, &prediction));
  EXPECT_TRUE(order.SetupSkillTarget(11, false, &prediction));
  EXPECT_EQ(order.command, Command::Attack);
  EXPECT_TRUE(order.targets.Contains(CardOf(Wolf)));
}

TEST_F(BattleTest, CountsAPartyAsATarget) {
  Begin();
  InGameSkillTargets targets, others;
  InGamePlayer& enemy = *battle->entities->opponent();
  // Only the player is added, yet each question about its cards is answered for them: the boss is
  // contained and the wolf comes first.
  EXPECT_TRUE(targets.Add(enemy));
  EXPECT_FALSE(targets.Add(enemy));
  EXPECT_TRUE(targets.Contains(CardOf(Boss)));
  EXPECT_EQ(targets.FrontCard(), &CardOf(Wolf));
  targets.CopyTo(others);
  EXPECT_TRUE(others == targets);
  // The boss is a target only through its party and has no entry of its own, so there is nothing
  // to remove.
  EXPECT_FALSE(targets.Remove(CardOf(Boss)));
  targets.Clear();
  EXPECT_EQ(targets.FrontCard(), nullptr);
  // The copy keeps its targets when the original is cleared.
  EXPECT_FALSE(others == targets);
}

TEST(InGameLogic, KnowsWhichElementBeatsWhich) {
  using enum ElementType;
  const std::vector<std::pair<ElementType, ElementType>> wins = {{Red, Green},   {Green, Blue}, {Blue, Red},
                                                                 {White, Black}, {Black, Gray}, {Gray, White}};
  // Eight values are tried though the table names six elements, so values without wins or losses
  // are covered too and must give 0.
  for (int a = 0; a <= 7; a++) {
    for (int b = 0; b <= 7; b++) {
      const auto isWin = [&](int one, int other) {
        return std::ranges::count(wins, std::make_pair(ElementType(one), ElementType(other)));
      };
      // A win gives 1, a loss -1 and anything else 0. Red against green is 1 - 0, green against
      // red 0 - 1.
      EXPECT_EQ(InGameLogic::CompElement(ElementType(a), ElementType(b)), isWin(a, b) - isWin(b, a)) << a << b;
    }
  }
}

TEST_F(BattleTest, TellsHowFullTheSpecialGaugeIs) {
  Begin();
  InGameCard& hero = CardOf(Hero);
  // The percentage is not capped: 1050 points give 105, not 100.
  hero.cache.param.sp_now = 1050;
  EXPECT_EQ(InGameCardEx::GetSpPercent(hero), 105);
}
