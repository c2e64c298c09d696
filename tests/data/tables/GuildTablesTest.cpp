/*
 * Checks how a guild's experience turns into a rank and how gained experience turns into money.
 * Both calculations read the rank table they are given and also limits from the player's data,
 * which exist only after Login() and are set anew through Limit() for each case.
 */
#include "TableMaker.h"
#include "data/tables/GuildTables.h"
#include "tests/data/player/PlayerDataTest.h"

struct GuildTables : PlayerDataTest {
  void Limit(int rank, int money) {
    Receive(R"("server_const":[{"modify":[{"guild_rank_max":)" + std::to_string(rank) + R"(,"money_guild_max":)" +
            std::to_string(money) + "}]}]");
  }

  const TableMaker<GuildRankContainer> ranks{"guildrank", R"(key,totalExp,moneyGuildRate
1,0,1000
2,100,500
3,300,100
)"};
};

TEST_F(GuildTables, RankGuildsByTheirExperience) {
  using GuildRankContainerEx::GetRankByTotalExp;
  EXPECT_EQ(GetRankByTotalExp(ranks.Get(), 5000), 1); // no limit known yet
  Login();
  // The rank is the last one whose totalExp is reached, cut off at the received maximum; a maximum
  // of 9 still ends at 3, the last row.
  for (auto [max, exp, rank] : {std::tuple(3, 99, 1), {3, 100, 2}, {3, 5000, 3}, {9, 5000, 3}, {1, 5000, 1}}) {
    Limit(max, 0);
    EXPECT_EQ(GetRankByTotalExp(ranks.Get(), exp), rank) << max << " " << exp;
  }
}

TEST_F(GuildTables, PayForExperienceAtTheRateOfEachRank) {
  using GuildRankContainerEx::CalcMoneyGuildNum;
  EXPECT_EQ(CalcMoneyGuildNum(ranks.Get(), 0, 50), 0);
  Login();
  const int much = 2000000000;
  // The rate is money per 1000 experience. From 50, a gain of 150 pays 50 in full up to 100, then
  // 100 at half: 50 + 50 = 100. The sum is cut at the most money allowed.
  const std::tuple<int, int, int, int, int> cases[] = {
      // highest rank, most money, experience before, gained, money
      {3, much, 50, 150, 100},
      {3, much, 0, 1000, 100 + 100 + 70},
      {3, 60, 50, 150, 60},
      {3, 0, 50, 150, 0},
      {3, much, 50, 0, 0},
      {3, much, 50, -5, 0},
      {2, much, 5000, 100, 50},       // past the next rank, which the guild can't reach
      {1, much, 0, 3000000, 3000000}, // the product takes more than 32 bits
  };
  for (auto [rank, most, before, gained, money] : cases) {
    Limit(rank, most);
    EXPECT_EQ(CalcMoneyGuildNum(ranks.Get(), before, gained), money) << before << " + " << gained;
  }
}
