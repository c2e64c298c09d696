/*
 * Tests how a character in the room picks its next line. Lines sit in numbered groups and may
 * carry conditions; a reaction turns through those that fit the tap, the news, the season and the
 * kind of view, and gives an invalid row when it finds none. The tests call it many times and
 * compare the set of lines heard, so the order of the draw doesn't matter.
 */
#include <set>

#include <gtest/gtest.h>

#include "game/room/RoomCharaReaction.h"

namespace {

using Reaction = RoomCharaReaction;

struct Line {
  int32_t group = 0;
  int32_t key = 0;
  std::string conditions;
};

CharaOneWordList Table(const std::vector<Line>& lines) {
  std::vector<CharaOneWordList::Row> groups;
  for (const Line& line : lines) {
    // Only the group before is compared, so the lines of one group must stand together; otherwise
    // the same key would get a second row.
    if (groups.empty() || groups.back().key != line.group) groups.push_back({line.group, {}});
    CharaOneWordRow row;
    row.key = line.key;
    row.conditions = line.conditions;
    groups.back().container.items.push_back(row);
  }
  CharaOneWordList table;
  table.Fill(std::move(groups));
  return table;
}

// All that comes in many turns, as group and key.
std::set<std::pair<int32_t, std::string>> Said(const CharaOneWordList& table, bool isTap, const RoomNews& news = {},
                                               bool is2D = false, const std::vector<int32_t>& seasons = {}) {
  Reaction reaction(12, &table, is2D, RoomSeasons(seasons));
  std::set<std::pair<int32_t, std::string>> said;
  // Forty turns are far more than any table here has lines. Invalid rows are skipped, since a turn
  // may end in silence.
  for (int i = 0; i < 40; i++) {
    const Reaction::Row row = reaction.Pop(isTap, news);
    if (row.isValid()) said.emplace(row.key(), row.conditions());
  }
  return said;
}

TEST(RoomCharaReactionTest, LinesComeWhenTheirConditionsHold) {
  const CharaOneWordList table = Table({{-220, 1, ""},
                                        {-210, 2, ""},
                                        {-100, 3, ""},
                                        {-100, 4, "tap"},
                                        {-100, 5, "card:99"},
                                        {-100, 6, "card:123"},
                                        {-100, 7, "<3>"},
                                        {-100, 8, "[3]"},
                                        {-80, 9, ""},
                                        {-70, 10, "cp:00"},
                                        {-70, 11, "cp:30"},
                                        {0, 12, ""}});
  const auto keys = [&](auto... arguments) {
    std::string all;
    for (const auto& [key, conditions] : Said(table, arguments...)) all += std::to_string(key) + " ";
    return all;
  };
  EXPECT_EQ(keys(false), "3 6 7 10 ");
  EXPECT_EQ(keys(true), "3 4 6 7 10 ");
  EXPECT_EQ(keys(false, RoomNews{.hasPresents = true}), "2 3 6 7 10 ");
  EXPECT_EQ(keys(false, RoomNews{}, false, std::vector{3}), "3 6 8 10 ");
  // In the 2D view only the group -80 speaks.
  EXPECT_EQ(keys(false, RoomNews{}, true), "9 ");
}

// One full turn, then silence: never the same line twice in a row.
TEST(RoomCharaReactionTest, ASearchThatFindsNothingEnds) {
  const CharaOneWordList shut = Table({{-210, 1, ""}});
  EXPECT_FALSE(Reaction(0, &shut, false, {}).Pop(true, {}).isValid());
  EXPECT_FALSE(Reaction(0, nullptr, false, {}).Pop(true, {}).isValid());

  const CharaOneWordList one = Table({{-100, 1, ""}});
  Reaction reaction(0, &one, false, {});
  EXPECT_TRUE(reaction.Pop(false, {}).isValid());
  EXPECT_FALSE(reaction.Pop(false, {}).isValid());
  EXPECT_TRUE(reaction.Pop(false, {}).isValid());
}

TEST(RoomCharaReactionTest, ALineOfAGroupIsAskedForByItsCondition) {
  const CharaOneWordList table = Table({{-250, 1, "item:5"}, {-250, 2, "item:7"}, {-250, 3, ""}});
  Reaction reaction(0, &table, false, {});
  EXPECT_FALSE(reaction.Get(-300, {}).isValid());
  for (int i = 0; i < 10; i++) EXPECT_NE(reaction.Get(-250, {"item:", "7"}).key(), 1);
}

TEST(RoomCharaReactionTest, TimesAndRanksAreNamedByTheirSteps) {
  // The span of -20 runs across midnight: it covers both 22 and 4.
  for (const auto& [hour, id] : {std::pair(4, -20), {5, -50}, {10, -50}, {11, -40}, {16, -30}, {21, -30}, {22, -20}}) {
    EXPECT_EQ(Reaction::GetTimeReactID(hour), id) << hour;
  }
  // The rank is lowered to its step, 37 to 30, and 72 is held at the limit of 50. Two digits are
  // kept, as in the condition cp:00.
  for (const auto& [rank, text] : {std::pair(5, "00"), {37, "30"}, {72, "50"}}) {
    EXPECT_EQ(Reaction::Condistion::GetCpEqualOrGreater(rank, 50), text);
  }
}

} // namespace
