/*
 * Works out what each shop shows a player and until when it stays. Stock builds all wares of a
 * shop from the table of deals, LastRenewal tells when its current span began, and the player's
 * ShopShelf keeps the wares drawn, what was bought and the start of the span it belongs to.
 * ShelfOf fills a shelf anew when that start no longer matches, and WaresOn joins stock and shelf.
 * Shelves are handed out as copies, so a change to one counts once it goes through Keep.
 */
#include "Shelves.h"

#include <chrono>

#include "Days.h"
#include "Events.h"
#include "Goods.h"
#include "data/tables/OfficeTables.h"
#include "game/room/OfficeFurniture.h"
#include "game/shops/ShopUtility.h"
#include "records/player/Events.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"

namespace servers {
namespace {

// One row of a shop's group, found by the shop's key: a ware of its own, or one more price step of
// the ware in the row above.
struct ShopDeal {
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  int32_t price = 0;
  int32_t most = 0;
  int32_t lineup = 0; // those with the same one are steps of one ware's price
  // Unless 0 it puts the ware under the LimitBreak limit and goes along as param1 of the reward.
  int32_t card = 0;
  // Unless 0 the ware lies there just when Fill has drawn it; the others always do.
  int32_t turns = 0;
  DESCRIBE(ShopDeal, type, id, num, price, most, lineup, card, turns)
};
using DealsContainer = IntKeyContainerBase<GroupRow<int32_t, ShopDeal>>;
const TableClass<DealsContainer> deals("deals");

// Never gives 0 as the time of the last renewal, so such a shelf is filled once and then keeps
// matching.
enum class Renewal : int32_t { Never, Hours, Day, Month, Event };
ENUM_NAMES(Renewal, Never, Hours, Day, Month, Event)

struct ShopTimes {
  int32_t key = 0;
  Renewal renews{};
  // Day of the month, read for Month alone.
  int32_t day = 0;
  // How many wares that take turns lie there at once; those that always lie there come on top.
  int32_t shelf = 0;
  int32_t update_cost = 0;
  DESCRIBE(ShopTimes, key, renews, day, shelf, update_cost)
};
using ShopTimesContainer = IntKeyContainerBase<ShopTimes>;
const TableClass<ShopTimesContainer> times("shops");

// The shop needs a row in the table of times, since the result is used without a check.
const ShopTimes& TimesOf(const SocialTurn& turn, int32_t shopid) {
  return *turn.Table<ShopTimesContainer>().Get(shopid);
}

// Leaves room for 999 rows in a shop's group: the 1000th of shop 12 would be 13000, which ShopOf
// takes for shop 13.
constexpr int32_t waresOfShop = 1000; // their ids begin with that of the shop

struct StockedWare {
  Ware ware;
  bool takesTurns = false;
};

// All that the shop has, whether it lies there or not.
std::vector<StockedWare> Stock(const SocialTurn& turn, const ShopRow& shop) {
  std::vector<StockedWare> stock;
  const auto group = turn.Table<DealsContainer>().Get(shop.key);
  if (!group) return stock;
  int32_t lineup = 0, id = shop.key * waresOfShop;
  for (const ShopDeal& deal : group->container.items) {
    // Steps use up ids too, so a ware is named by the place of its first row: lineups 0, 5, 5, 0
    // in shop 12 give the wares 12001, 12002 and 12004. A row put in between shifts the later ids,
    // and shelves already kept would then mean other wares.
    id++;
    // Steps of one ware must be neighbours in the table. The first row always begins a ware, as
    // lineup starts at 0, so back() below has something to return.
    if (deal.lineup == 0 || deal.lineup != lineup) {
      const auto limit = deal.card != 0 ? ShopQuantityLimitType::LimitBreak : ShopQuantityLimitType::None;
      stock.push_back({{.lineupid = id,
                        .need_reward_type = shop.needRewardType,
                        .need_reward_type_param = shop.needRewardTypeParam,
                        .limit_type = limit},
                       deal.turns != 0});
    }
    lineup = deal.lineup;
    cache::RewardSimple reward = RewardOf(deal.type, deal.id, deal.num);
    if (deal.card != 0) reward.param1 = deal.card;
    stock.back().ware.deals.push_back({deal.most, deal.price, reward});
  }
  return stock;
}

// As many of a piece as can stand in the office at once. Posters hang by chance: one of each is enough.
bool HasAllThatCanStand(const SocialTurn& turn, const cache::RewardSimple& reward) {
  if (reward.type != RewardType::OfficeFurniture) return false;
  const OfficeRoomFurnitureType kind = turn.Table<OfficeRoomFurnitureContainer>().Get(reward.id)->furnitureType;
  const size_t places = kind == OfficeRoomFurnitureType::Poster ? 1 : OfficeFurniture::SlotCount(kind);
  const auto& pieces = turn.All<proto::UserOfficeFurnitureInfo>();
  return size_t(std::ranges::count(pieces, reward.id, &proto::UserOfficeFurnitureInfo::furnitureid)) >= places;
}

// Fill leaves out a stamp that the player already has.
bool HasStamp(const SocialTurn& turn, const cache::RewardSimple& reward) {
  return reward.type == RewardType::Stamp && turn.Find<proto::UserStampInfo>(reward.id);
}

// When the wares came that lie in the shop now.
int64_t LastOfHours(const SocialTurn& turn) {
  constexpr int64_t hour = 3600, hoursOfDay = 24;
  const proto::ServerConstInfo& of = turn.Constants();
  const int32_t today = GameDay(turn, turn.Now());
  int64_t last = 0;
  // Before the first of today's times the latest one is still yesterday's.
  for (const int32_t day : {today - 1, today}) {
    for (const int32_t time :
         {of.shop_lineup_normal_update_time1, of.shop_lineup_normal_update_time2, of.shop_lineup_normal_update_time3}) {
      // The times are hours of the clock, but a game day begins at date_change_hour. With a change
      // at 4, time 12 lies (12 - 4 + 24) % 24 = 8 hours after the start of the day, and time 2
      // lies 22 hours after it.
      const int64_t start = StartOfDay(turn, day) + (time - of.date_change_hour + hoursOfDay) % hoursOfDay * hour;
      if (start <= turn.Now()) last = std::max(last, start);
    }
  }
  return last;
}

// For day 15, 10 March gives 15 February, while 15 March gives that day itself.
int64_t LastOfMonths(const SocialTurn& turn, int32_t dayOfMonth) {
  using namespace std::chrono;
  const sys_days today{days(GameDay(turn, turn.Now()))};
  const year_month_day date(today);
  const year_month month = date.year() / date.month();
  // Taking a month from a year_month crosses the year by itself: January leads to December of the
  // year before.
  const sys_days first = (int32_t(unsigned(date.day())) < dayOfMonth ? month - months(1) : month) / 1;
  return StartOfDay(turn, int32_t(first.time_since_epoch().count()) + dayOfMonth - 1);
}

// Has to give the same value during a whole span, because IsRenewed compares it with the kept one
// for equality.
int64_t LastRenewal(const SocialTurn& turn, const ShopRow& shop) {
  const ShopTimes& of = TimesOf(turn, shop.key);
  switch (of.renews) {
    case Renewal::Hours:
      return LastOfHours(turn);
    case Renewal::Day:
      return StartOfDay(turn, GameDay(turn, turn.Now()));
    case Renewal::Month:
      return LastOfMonths(turn, of.day);
    case Renewal::Event:
      return ScheduleOf(turn, shop).value_or(cache::ScheduleSimple()).start_time;
    default:
      return 0;
  }
}

std::optional<ShopShelf> FindShelf(const SocialTurn& turn, int32_t shopid) {
  const auto& shelves = turn.player->shelves;
  const auto shelf = std::ranges::find(shelves, shopid, &ShopShelf::shopid);
  return shelf != shelves.end() ? std::optional(*shelf) : std::nullopt;
}

// Of those that take turns others lie there than before, as far as there are enough.
void Fill(SocialTurn& turn, const ShopRow& shop, ShopShelf& shelf) {
  // Former wares are drawn when the others have run out: with room for 4, three others and five
  // former ones, all three others come and one former.
  std::vector<int32_t> others, former;
  for (const auto& [ware, takesTurns] : Stock(turn, shop)) {
    const cache::RewardSimple& reward = ware.deals[0].reward;
    // What always lies there needs no draw, and what the player can't use more of would waste a
    // place.
    if (!takesTurns || HasAllThatCanStand(turn, reward) || HasStamp(turn, reward)) continue;
    (std::ranges::count(shelf.in_turn, ware.lineupid) > 0 ? former : others).push_back(ware.lineupid);
  }
  // Must wait until the wares are sorted above, which reads the old in_turn. Clearing the
  // purchases lets the counts of all wares of the shop begin again, also of those that don't take
  // turns.
  shelf.in_turn.clear();
  shelf.bought.clear();
  shelf.update_idx++;
  const auto room = size_t(TimesOf(turn, shop.key).shelf);
  while (shelf.in_turn.size() < room && !(others.empty() && former.empty())) {
    std::vector<int32_t>& from = others.empty() ? former : others;
    // All candidates get the same weight. The one drawn is erased below, so that no ware lies
    // there twice.
    const int drawn = turn.common.chance.Draw(std::vector<int32_t>(from.size(), 1));
    shelf.in_turn.push_back(from[size_t(drawn)]);
    from.erase(from.begin() + drawn);
  }
}

} // namespace

// Undoes the numbering in Stock: 12004 / 1000 is 12.
int32_t ShopOf(int32_t wareid) {
  return wareid / waresOfShop;
}

std::optional<cache::ScheduleSimple> ScheduleOf(const SocialTurn& turn, const ShopRow& shop) {
  const bool isRecapture = shop.shopType == ShopType::RecaptureBattle;
  if (!isRecapture && !ShopUtility::IsEventShop(shop.shopType)) return std::nullopt;
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    // The recapture shop goes with the first event that has such a battle, other event shops with
    // the event whose id is the parameter of their currency.
    if (isRecapture ? !event.recapture_battle.empty() : event.event_topid == shop.needRewardTypeParam) {
      return event.schedule;
    }
  }
  return std::nullopt;
}

std::vector<const ShopRow*> Shops(const SocialTurn& turn) {
  std::vector<const ShopRow*> shops;
  for (const ShopRow& shop : turn.Table<ShopContainer>().items) {
    const auto schedule = ScheduleOf(turn, shop);
    if (!schedule || IsRunning(turn, *schedule)) shops.push_back(&shop);
  }
  return shops;
}

// A player without a shelf for this shop counts as renewed, and so does any other start time, be
// it earlier or later.
bool IsRenewed(const SocialTurn& turn, const ShopRow& shop) {
  const auto shelf = FindShelf(turn, shop.key);
  return !shelf || shelf->start_time != LastRenewal(turn, shop);
}

ShopShelf ShelfOf(SocialTurn& turn, const ShopRow& shop) {
  if (const auto shelf = FindShelf(turn, shop.key); shelf && !IsRenewed(turn, shop)) return *shelf;
  // Stores a shelf under the shop's id, so the search below finds one.
  FillAnew(turn, shop);
  return *FindShelf(turn, shop.key);
}

void FillAnew(SocialTurn& turn, const ShopRow& shop) {
  // The old shelf is the starting point, since Fill needs its wares to avoid them and counts its
  // update_idx on.
  ShopShelf shelf = FindShelf(turn, shop.key).value_or(ShopShelf{.shopid = shop.key});
  Fill(turn, shop, shelf);
  // The start stays that of the regular span even when the player asks for other wares early, so
  // those last until the next regular renewal.
  shelf.start_time = LastRenewal(turn, shop);
  Keep(turn, shelf);
}

// Holds one shelf for a shop: the old one goes before the new one is added at the end.
void Keep(SocialTurn& turn, const ShopShelf& shelf) {
  auto& shelves = turn.player->shelves;
  std::erase_if(shelves, [&](const ShopShelf& other) { return other.shopid == shelf.shopid; });
  shelves.push_back(shelf);
}

std::vector<Ware> WaresOn(const SocialTurn& turn, const ShopRow& shop, const ShopShelf& shelf) {
  std::vector<Ware> wares;
  std::vector<StockedWare> stock = Stock(turn, shop);
  std::ranges::stable_partition(stock, &StockedWare::takesTurns); // who has paid for others sees them at once
  for (StockedWare& stocked : stock) {
    Ware& ware = stocked.ware;
    if (stocked.takesTurns && std::ranges::count(shelf.in_turn, ware.lineupid) == 0) continue;
    const auto bought = std::ranges::find(shelf.bought, ware.lineupid, &ShopShelf::Purchase::wareid);
    if (bought != shelf.bought.end()) ware.buy_total = bought->count;
    // Comes after the purchases and overrides them, with the limit of the last step.
    if (HasAllThatCanStand(turn, ware.deals[0].reward)) ware.buy_total = ware.deals.back().buy_count_max; // sold out
    wares.push_back(std::move(ware));
  }
  return wares;
}

int32_t UpdateCost(const SocialTurn& turn, const ShopRow& shop) {
  return TimesOf(turn, shop.key).update_cost;
}

} // namespace servers
