/*
 * Checks which directions may be drawn for a set of gacha cards. Since Create draws at random,
 * Seen runs it with a thousand seeds and collects the distinct outcomes, and the tests compare the
 * whole set. A missing outcome fails a test just as a forbidden one does.
 */
#include <set>

#include <gtest/gtest.h>

#include "data/tables/CardTables.h"
#include "engine/math/Random.h"
#include "game/gacha/GachaDirectionSettings.h"
#include "tests/data/tables/TableMaker.h"

using namespace gacah_direction_settings;

namespace {

constexpr int32_t common = 100100101, rare = 100100102, top = 100100103, festival = 300100101;

struct GachaDirectionSettingsTest : testing::Test {
  // Everything that may happen within a thousand draws.
  template <class Look>
  auto Seen(const std::vector<int32_t>& cards, const std::vector<Rarity>& least, Look look) {
    std::set<decltype(look(GachaDirectionSettings()))> seen;
    std::vector<cache::RewardCommon> rewards;
    for (const int32_t card : cards) rewards.push_back({.type = RewardType::BattleCard, .id = card, .num = 1});
    for (uint64_t seed = 0; seed < 1000; seed++) {
      // Create draws from the shared generator, so seeding it right before each call makes every
      // run give the same outcomes.
      engine::Random::instance().Seed(seed);
      seen.insert(look(GachaDirectionSettings::Create(rewards, least, true)));
    }
    return seen;
  }

  // The festival card has the same character and rarity as the top one and differs just in how it
  // is obtained, so a difference in the hints comes from that.
  const TableMaker<BattleCardContainer> rows{
      "battlecard",
      "key,charaid,rarity,obtain\n100100101,1,N,Normal\n100100102,1,R,Normal\n100100103,1,Sr,Normal\n"
      "300100101,1,Sr,Festival\n"};
};

} // namespace

TEST_F(GachaDirectionSettingsTest, CardsRiseFromNoLowerThanWasPromised) {
  using enum RarityupType;
  using Ups = std::set<RarityupType>;
  const auto up = [](const GachaDirectionSettings& settings) { return settings.rewardDetails[0].rarityup(); };
  EXPECT_EQ(Seen({common}, {}, up), Ups{None});
  // An R card may be shown as it is or rise from N. Once R is promised, as in the next line,
  // starting at N would show less than that, and no rise is left.
  EXPECT_EQ(Seen({rare}, {Rarity::N}, up), (Ups{None, N_R}));
  EXPECT_EQ(Seen({rare}, {Rarity::R}, up), Ups{None});
  // A rise has to end at the card's own rarity, so N_R never appears for an Sr card.
  EXPECT_EQ(Seen({top}, {}, up), (Ups{None, R_Sr, N_R_Sr}));
  EXPECT_EQ(Seen({top}, {Rarity::R}, up), (Ups{None, R_Sr}));
  EXPECT_EQ(Seen({top}, {Rarity::Sr}, up), Ups{None});
}

TEST_F(GachaDirectionSettingsTest, HintsAreGivenOnlyForTheTopRarity) {
  using enum BinderTapType;
  using Taps = std::set<BinderTapType>;
  const auto tap = [](const GachaDirectionSettings& settings) { return settings.binderTap; };
  const auto hints = [](const GachaDirectionSettings& settings) {
    // This adds up how many of the three hints are given together, from 0 to 3.
    return (settings.voiceType == VoiceType::Fixed) + (settings.binderLogo == BinderLogoType::Rainbow) +
           (settings.binderTap != None);
  };
  EXPECT_EQ(Seen({common, rare}, {}, hints), std::set<int>{0});
  // A single top card brings one hint at most, while four of them can bring all three at once.
  EXPECT_EQ(Seen({top, rare}, {}, hints), (std::set<int>{0, 1}));
  EXPECT_EQ(Seen({top, top, top, top}, {}, hints), (std::set<int>{0, 1, 2, 3}));
  EXPECT_EQ(Seen({top}, {}, tap), (Taps{None, Chara1s, Chara2s}));
  EXPECT_EQ(Seen({festival}, {}, tap), (Taps{None, Chara1s, Chara2s, Fes}));
}
