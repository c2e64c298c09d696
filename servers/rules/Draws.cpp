/*
 * Turns the tables of gachas into odds and draws from them. DrawOfCards spreads the shares of one
 * step over the cards of each rarity, DrawOfThings weighs the things of a box by how many are
 * left, and both answer a GachaDraw. Draw then takes one lineup out of such odds and answers its
 * reward and its place. BoxOf reads the same things to tell how full a box is. Nothing here
 * remembers what was drawn: the caller hands in the counts in gone, in the order of the table's
 * rows.
 */
#include "Draws.h"

#include <algorithm>

#include "data/tables/CardTables.h"
#include "servers/rules/Goods.h"

namespace servers {
namespace {

constexpr int32_t whole = 10'000'000; // 100 percent
constexpr int32_t shares = 10'000;    // in which the tables tell them

// Shares count in ten-thousandths: an Sr of 300 is 3 percent. battleShare splits each rarity
// between battle cards and assist cards, again in ten-thousandths.
struct CardShares {
  int32_t step = 0;
  int32_t N = 0, R = 0, Sr = 0;
  int32_t festival = 0; // cards that come no other way; Sr, too
  int32_t battleShare = 0;
  int32_t pickup1 = 0, pickup2 = 0;
  Rarity least{}; // that the last of ten has
  std::string scheduleTag;
  DESCRIBE(CardShares, step, N, R, Sr, festival, battleShare, pickup1, pickup2, least, scheduleTag)
};
using DrawsContainer = IntKeyContainerBase<GroupRow<int32_t, CardShares>>;
const TableClass<DrawsContainer> draws("draws");

// The position of a row within its gacha matters, since gone is indexed by it.
struct DrawnItem {
  RewardType type{};
  int32_t id = 0;
  int32_t count = 0;
  Rarity rarity{};
  int32_t num = 0;
  int32_t last = 0;
  DESCRIBE(DrawnItem, type, id, count, rarity, num, last)
};
using DrawnItemsContainer = IntKeyContainerBase<GroupRow<int32_t, DrawnItem>>;
const TableClass<DrawnItemsContainer> drawnItems("drawnitems");

const std::vector<DrawnItem>& ThingsOf(const SocialTurn& turn, int32_t gachaid) {
  static const std::vector<DrawnItem> none;
  const auto row = turn.Table<DrawnItemsContainer>().Get(gachaid);
  return row ? row->container.items : none;
}

// More may be gone than there is by now: things of a box change.
int32_t Left(const DrawnItem& thing, const std::vector<int32_t>& gone, size_t place) {
  // A place beyond the end of gone has lost nothing yet, so a row added at the end starts full.
  return place < gone.size() ? std::max(thing.num - gone[place], 0) : thing.num;
}

// Cards of one kind and rarity share its chance evenly; one that is featured takes half of it.
template <class Table>
void AddCards(const SocialTurn& turn, Odds& odds, RewardType type, Rarity rarity, CardObtainType obtain,
              const CardShares& of, int32_t rate) {
  std::vector<int32_t> cards;
  for (const auto& card : turn.Table<Table>().items) {
    const bool isReleased = card.scheduleTag.empty() || card.scheduleTag == of.scheduleTag;
    if (card.rarity == rarity && card.obtain == obtain && isReleased) cards.push_back(card.key);
  }
  if (cards.empty() || rate == 0) return;
  const auto isPickup = [&of](int32_t card) { return card == of.pickup1 || card == of.pickup2; };
  const auto featured = std::ranges::find_if(cards, isPickup);
  // The loop below gives the half to index 0, so the featured card must come first.
  if (featured != cards.end()) std::iter_swap(cards.begin(), featured);
  // With a rate of 300000 and four cards, the featured one gets 150000 and the three others 50000
  // each. A card that is alone takes the full rate: half stays 0, and others can't become 0.
  const int32_t half = featured != cards.end() && cards.size() > 1 ? rate / 2 : 0;
  const auto others = int32_t(cards.size()) - (half > 0);

  proto::GachaDetailPlayRarityInfo& group = odds.emplace_back();
  group.gacha_rarity = {
      .gacha_rarityid = std::to_string(odds.size()), .rarity = rarity, .reward_type = type, .rate = rate};
  int32_t left = rate;
  for (size_t i = 0; i < cards.size(); i++) {
    const bool isLast = i + 1 == cards.size(); // it takes what doesn't divide
    // 100000 among three cards gives 33333, 33333 and 33334, so the lineups add up to exactly the
    // rate of their group.
    const int32_t share = isLast ? left : i == 0 && half > 0 ? half : (rate - half) / others;
    left -= share;
    group.lineups.push_back({.reward = {type, cards[i], 1}, .is_pickup = isPickup(cards[i]), .rate = share});
  }
}

} // namespace

bool HasCards(const SocialTurn& turn, int32_t gachaid) {
  return bool(turn.Table<DrawsContainer>().Get(gachaid));
}

GachaDraw DrawOfCards(const SocialTurn& turn, int32_t gachaid, int32_t step, bool isLastOfTen) {
  GachaDraw draw;
  const auto row = turn.Table<DrawsContainer>().Get(gachaid);
  if (!row) return draw;
  const auto& steps = row->container.items;
  const auto found = std::ranges::find(steps, step, &CardShares::step);
  // A step without a row of its own uses the first row.
  CardShares of = found != steps.end() ? *found : steps.at(0);
  if (isLastOfTen) { // what would be less is of the promised rarity
    // The order matters: N goes into R first, so that it can move on into Sr. With N 7000, R 2700
    // and Sr 300, a promised Sr makes Sr 10000.
    if (of.least >= Rarity::R) of.R += std::exchange(of.N, 0);
    if (of.least >= Rarity::Sr) of.Sr += std::exchange(of.R, 0);
  }
  draw.least = of.N > 0 ? Rarity::N : of.R > 0 ? Rarity::R : Rarity::Sr;

  using enum CardObtainType;
  struct Group {
    Rarity rarity;
    CardObtainType obtain;
    int32_t share;
  };
  for (const Group& group : {Group{Rarity::Sr, Festival, of.festival}, Group{Rarity::Sr, Normal, of.Sr},
                             Group{Rarity::R, Normal, of.R}, Group{Rarity::N, Normal, of.N}}) {
    const int32_t rate = group.share * (whole / shares);
    // 10000000 times 10000 doesn't fit into 32 bits. Assist cards take the rest of the rate, so
    // rounding loses nothing.
    const auto battle = int32_t(int64_t{rate} * of.battleShare / shares);
    AddCards<BattleCardContainer>(turn, draw.odds, RewardType::BattleCard, group.rarity, group.obtain, of, battle);
    AddCards<AssistCardContainer>(turn, draw.odds, RewardType::AssistCard, group.rarity, group.obtain, of,
                                  rate - battle);
  }
  return draw;
}

GachaDraw DrawOfThings(const SocialTurn& turn, int32_t gachaid, const std::vector<int32_t>& gone) {
  const std::vector<DrawnItem>& things = ThingsOf(turn, gachaid);
  GachaDraw draw;
  int64_t all = 0;
  for (size_t i = 0; i < things.size(); i++) all += Left(things[i], gone, i);
  for (size_t i = 0; i < things.size(); i++) {
    const DrawnItem& thing = things[i];
    const int32_t left = Left(thing, gone, i);
    const int32_t rate = all > 0 ? int32_t(int64_t{left} * whole / all) : 0;
    // Things with none left are listed too, at a rate of 0. With one lineup in each group, the
    // place that Draw answers is thus the row's index in the table and in gone.
    draw.odds.push_back({.gacha_rarity = {.gacha_rarityid = std::to_string(i + 1),
                                          .rarity = thing.rarity,
                                          .reward_type = thing.type,
                                          .rate = rate},
                         .lineups = {{.reward = RewardOf(thing.type, thing.id, thing.count),
                                      .box_is_reset = int8_t(thing.last),
                                      .box_remain_num = left,
                                      .rate = rate}}});
  }
  return draw;
}

GachaBox BoxOf(const SocialTurn& turn, int32_t gachaid, const std::vector<int32_t>& gone) {
  const std::vector<DrawnItem>& things = ThingsOf(turn, gachaid);
  GachaBox box{.canBeFilled = true};
  for (size_t i = 0; i < things.size(); i++) {
    const int32_t left = Left(things[i], gone, i);
    box.left += left;
    // One thing marked with last that is still there is enough to keep the box from being filled
    // again.
    if (things[i].last > 0 && left > 0) box.canBeFilled = false;
  }
  return box;
}

Drawn Draw(SocialTurn& turn, const Odds& odds) {
  std::vector<int32_t> rates;
  std::vector<const proto::GachaLineupInfo*> lineups;
  for (const proto::GachaDetailPlayRarityInfo& group : odds) {
    for (const proto::GachaLineupInfo& lineup : group.lineups) {
      rates.push_back(lineup.rate);
      lineups.push_back(&lineup);
    }
  }
  // Both lists grow in step, so a place in rates is also one in lineups. A negative place has no
  // lineup and must not get past the refusal.
  const int place = turn.common.chance.Draw(rates);
  if (place < 0) Refuse(SvErr::GachaLineupUpdatedWarn);
  return {lineups[size_t(place)]->reward, place};
}

} // namespace servers
