/*
 * Checks small rules of the battle's widgets by calling their static functions with plain numbers,
 * without a scene or a battle.
 */
#include <gtest/gtest.h>

#include "battle/screen/InGameAutoMenu.h"
#include "battle/screen/InGameBattleStatusInformation.h"
#include "battle/screen/InGameConfigs.h"
#include "battle/screen/InGameSpGauge.h"

// What the widgets of a battle decide for themselves.

TEST(WidgetRulesTest, AButtonGoesThroughItsChoices) {
  const std::vector<int32_t> values{0, 1, 2};
  EXPECT_EQ(InGameAutoMenu::NextValue(values, 1), 2);
  EXPECT_EQ(InGameAutoMenu::NextValue(values, 2), 0);
  EXPECT_EQ(InGameAutoMenu::NextValue(values, 9), 0) << "none of them was chosen";
  EXPECT_EQ(InGameAutoMenu::NextValue({}, 9), 9);

  // The third number limits how many of the speeds may be used: with two, 1 is followed by 0. A
  // limit of 7 leaves all three, and 0 sets none.
  EXPECT_EQ(InGameConfigs::NextSpeed(2, 3, 0), 0);
  EXPECT_EQ(InGameConfigs::NextSpeed(1, 3, 2), 0);
  EXPECT_EQ(InGameConfigs::NextSpeed(1, 3, 7), 2);
  EXPECT_EQ(InGameConfigs::NextSpeed(0, 0, 0), 0);
}

TEST(WidgetRulesTest, ASingleNumberStandsBehind) {
  using Item = InGameBattleStatusItem;
  // With two numbers, the second goes to the head. A single one goes to the tail, whichever it is,
  // and a negative one counts as nothing.
  const auto both = Item::GetNumbers(2, 1);
  EXPECT_EQ(both.head, (Item::Number{1, 3, 1}));
  EXPECT_EQ(both.tail, (Item::Number{4, 2, 2}));
  EXPECT_EQ(Item::GetNumbers(2, 0).head.count, 0);
  EXPECT_EQ(Item::GetNumbers(2, 0).tail, (Item::Number{1, 2, 2}));
  EXPECT_EQ(Item::GetNumbers(0, 5).tail, (Item::Number{1, 3, 5}));
  EXPECT_EQ(Item::GetNumbers(0, -1).tail.count, 0);
}

TEST(WidgetRulesTest, OnlyTheLevelInChargeIsPartlyFull) {
  // A charge of 1.25 has passed level 0 and fills a quarter of level 1.
  EXPECT_FLOAT_EQ(InGameSpGauge::FillOf(0, 1.25f, 3), 0);
  EXPECT_FLOAT_EQ(InGameSpGauge::FillOf(1, 1.25f, 3), 0.25f);
  EXPECT_FLOAT_EQ(InGameSpGauge::FillOf(2, 1.25f, 3), 0);
  EXPECT_FLOAT_EQ(InGameSpGauge::FillOf(2, 3, 3), 1) << "all are, when no more fits";
}
