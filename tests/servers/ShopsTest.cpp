/*
 * Sends shop requests through the server rules as a client would and checks what is charged,
 * handed over, refused or put on sale. Tests usually ask for the shop list first and build their
 * purchases from the prices, places and update numbers in the reply. Purchases and exchanges
 * change the player's state behind turn, which is read back with Held and FindPoint, while
 * clock.Pass and GoOn move the time. An accepted request is answered with JSON, hence the checks
 * for "{", a refused one with text that begins with "refused", and a malformed one throws
 * ProtocolError.
 */
#include <map>
#include <set>

#include "data/tables/ItemTables.h"
#include "data/tables/LimitBreakPieces.h"
#include "game/shops/ShopUtility.h"
#include "records/methods/Shops.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Points.h"
#include "servers/rules/Shelves.h"
#include "servers/rules/Store.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using enum RewardType;
using testing::StartsWith;

namespace {

// Ids of shops. slope and moonlit are looked up among the ordinary shops of a reply and guild
// among the quantity shops, while keys and behind go into requests or the shop table.
constexpr int32_t slope = 1, keys = 2, guild = 4, moonlit = 6, behind = 111;

// Every call of List, Shop or GuildWare asks the server again, so a value kept from an earlier
// call shows the state before whatever has happened since.
struct ServerShopsTest : ServerRulesTest {
  // A refusal is not JSON, so it fails the expectation here. EXPECT is used because gtest's ASSERT
  // macros can't leave a function that returns a value.
  proto::GetShopListReceiveData List() {
    proto::GetShopListReceiveData reply;
    EXPECT_TRUE(engine::FromJson(Ask(proto::GetShopListSendData()), reply));
    return reply;
  }
  // The id must be in the reply, for the result of find is dereferenced unchecked. The shop is
  // returned as a copy because the list ends with this call.
  proto::ShopInfo Shop(int32_t id) {
    const auto shops = List().shop_info_list;
    return *std::ranges::find(shops, id, &proto::ShopInfo::shopid);
  }
  // Needs the guild's shop in the reply with at least one lineup, and returns a copy of the first.
  proto::ShopQuantityLineupInfo GuildWare() {
    const auto shops = List().quantity_shop_info_list;
    return std::ranges::find(shops, guild, &proto::ShopQuantityInfo::shopid)->lineups[0];
  }
  // Takes the number before the parameter, the other way round than AddMoney, so that the
  // parameter can be left out.
  void Give(RewardType type, int32_t num, int32_t param = 0) { AddMoney(turn, type, param, num); }
};

} // namespace

TEST_F(ServerShopsTest, WaresCostWhatTheyCostHere) {
  Give(Money, 100000);
  const proto::ShopInfo shop = Shop(slope);
  constexpr int32_t place = 4, next = 5; // behind those that take turns: there are many of these
  // The outer deals are shelves and the inner ones the wares on them. A request names a ware by
  // its index on the shelf.
  const cache::ShopLineupDealInfo ware = shop.deals.at(0).deals.at(place), other = shop.deals[0].deals.at(next);
  // Noted before the first request, so that the sums below also show whether a refused one took
  // something.
  const int64_t money = Held(turn, Money, 0), held = Held(turn, Item, ware.reward.id);
  using Request = proto::BuyShopLineupsSendData;
  // A request holds the shop, its update number, the places, the count for each place and the
  // price of everything together. In turn these fail for paying one ware's price for two, buying
  // none, buying a negative number at a negative price, buying eleven at once, using the update
  // number before the current one, and buying in the shop behind.
  const Request refused[] = {{slope, shop.update_idx, {place}, {2}, ware.need_price},
                             {slope, shop.update_idx, {place}, {0}, 0},
                             {slope, shop.update_idx, {place}, {-1}, -ware.need_price},
                             {slope, shop.update_idx, {place}, {11}, 11 * ware.need_price},
                             {slope, shop.update_idx - 1, {place}, {1}, ware.need_price},
                             {behind, 1, {0}, {1}, 400}};
  for (const Request& request : refused) EXPECT_THAT(Ask(request), StartsWith("refused")) << engine::ToJson(request);
  // Naming a place twice or one that isn't on the shelf is an error of the protocol and no mere
  // refusal, so it throws.
  EXPECT_THROW(Ask(Request{slope, shop.update_idx, {place, place}, {1, 1}, 2 * ware.need_price}), ProtocolError);
  EXPECT_THROW(Ask(Request{slope, shop.update_idx, {99}, {1}, 1}), ProtocolError);
  EXPECT_EQ(Held(turn, Money, 0), money);

  // Several wares can be bought in one request, with one price for the sum: at 500 and 300 this
  // would be 2 * 500 + 300 = 1300.
  const int32_t price = 2 * ware.need_price + other.need_price;
  EXPECT_THAT(Ask(Request{slope, shop.update_idx, {place, next}, {2, 1}, price}), StartsWith("{"));
  EXPECT_EQ(Held(turn, Money, 0), money - price);
  // Each purchase hands over reward.num pieces, but the remaining count falls by purchases, so two
  // of them lower it by 2 whatever reward.num is.
  EXPECT_EQ(Held(turn, Item, ware.reward.id), held + 2 * ware.reward.num);
  EXPECT_EQ(Shop(slope).deals.at(0).deals.at(place).remain_buy_count, ware.remain_buy_count - 2);
}

TEST_F(ServerShopsTest, ShopsBeginAnewAtTheirHours) {
  // Compares the shelves as JSON text, so a change in any written field counts, not just a change
  // of wares.
  const auto wares = [&](int32_t id) { return engine::ToJson(Shop(id).deals); };
  const std::string onSlope = wares(slope), byMoonlight = wares(moonlit);
  const int32_t number = Shop(slope).update_idx;
  clock.Pass(7 * 3600); // from noon to seven
  EXPECT_EQ(wares(slope), onSlope);
  // Eight hours after the start the shop on the slope changes, an hour after it was still the
  // same.
  clock.Pass(3600);
  // Sent before the list is asked for again, so the purchase itself must notice that the hour has
  // passed and the old number no longer holds.
  EXPECT_THAT(Ask(proto::BuyShopLineupsSendData{slope, number, {0}, {1}, 500}), StartsWith("refused -10100000"));
  EXPECT_NE(wares(slope), onSlope);
  EXPECT_EQ(Shop(slope).update_idx, number + 1);
  // The moonlit shop doesn't share that hour: it keeps its wares here and changes only after
  // GoOn(1).
  EXPECT_EQ(wares(moonlit), byMoonlight);
  GoOn(1);
  EXPECT_NE(wares(moonlit), byMoonlight);
}

TEST_F(ServerShopsTest, OtherWaresCostMoneyOrPoints) {
  Give(Money, 100000);
  constexpr auto points = LimitedPointType::LimitedShopUpdate;
  // Brings the points to exactly 400 whatever the player began with: with 150 held it adds 250.
  // That pays for two exchanges at 200 and leaves nothing for a third.
  AddPoint(turn, points, 0, 400 - FindPoint(turn, points, 0).point);
  const int64_t money = Held(turn, Money, 0);
  // Looks only at the first four places, the ones whose wares take turns. Later places may show
  // the same ware after an exchange, so they would spoil the comparison.
  const auto seenFirst = [this] {
    std::vector<int32_t> ids;
    const proto::ShopInfo shop = Shop(slope);
    for (const auto& ware : shop.deals.at(0).deals) ids.push_back(ware.reward.id);
    ids.resize(4);
    return ids;
  };
  const std::vector<int32_t> before = seenFirst();
  // The keys shop can't be exchanged at all, and on the slope the price sent must be the real one:
  // 0 is refused and 500 accepted.
  EXPECT_THAT(Ask(proto::UpdateShopSendData{keys, -1}), StartsWith("refused"));
  EXPECT_THAT(Ask(proto::UpdateShopSendData{slope, 0}), StartsWith("refused"));
  EXPECT_THAT(Ask(proto::UpdateShopSendData{slope, 500}), StartsWith("{"));
  EXPECT_THAT(seenFirst(), testing::Each(testing::Not(testing::AnyOfArray(before))));
  EXPECT_EQ(Held(turn, Money, 0), money - 500);
  EXPECT_THAT(Ask(proto::UpdateShopSendData{moonlit, 200}), StartsWith("refused")) << "it isn't open yet";
  // Opens the shop by writing its state directly, so that from here on only the points decide.
  turn.Put(proto::UserShopInfo{moonlit, ShopState::Open});
  for (int i = 0; i < 2; i++) EXPECT_THAT(Ask(proto::UpdateShopSendData{moonlit, 200}), StartsWith("{"));
  EXPECT_EQ(FindPoint(turn, points, 0).point, 0);
  EXPECT_THAT(Ask(proto::UpdateShopSendData{moonlit, 200}), StartsWith("refused"));
  // Exchanges paid with points leave the money alone, so only the 500 for the slope are missing.
  EXPECT_EQ(Held(turn, Money, 0), money - 500);
}

// Only one desk can stand in the office, but four of a thing on its floor.
TEST_F(ServerShopsTest, NoPieceIsSoldThatCouldStandNowhere) {
  // arena is an ordinary shop and competition a quantity shop, so the two pieces are bought
  // through different requests.
  constexpr int32_t arena = 3, competition = 7, table = 3, bowStand = 108;
  constexpr int nextMonth = 31; // all wares are there again
  Give(MoneyArena, 5000);
  Give(MoneyCompetition, 5000);
  const auto isPiece = [](const cache::RewardSimple& reward) { return reward.type == OfficeFurniture; };
  // The first round buys both pieces. In the second the desk is still listed but counts as sold
  // and is refused, while the bow stand sells once more.
  for (const bool isFirst : {true, false}) {
    // Kept in a variable because shops, wares and desk all point into it until the end of the
    // round.
    const auto list = List();
    const auto& shops = list.quantity_shop_info_list;
    const auto& wares = std::ranges::find(shops, competition, &proto::ShopQuantityInfo::shopid)->lineups;
    const auto desk =
        std::ranges::find_if(wares, isPiece, [](const auto& ware) -> const auto& { return ware.deals[0].reward; });
    ASSERT_EQ(desk->deals[0].reward.id, table);
    // The bool is compared as a number: 0 sold in the first round, 1 in the second.
    EXPECT_EQ(desk->buy_total, !isFirst);
    EXPECT_THAT(Ask(proto::BuyShopLineupQuantitySendData{desk->lineupid, 1, desk->deals[0].need_price}),
                StartsWith(isFirst ? "{" : "refused"));

    const proto::ShopInfo shop = Shop(arena);
    const auto& deals = shop.deals.at(0).deals;
    const auto bow = std::ranges::find_if(deals, isPiece, &cache::ShopLineupDealInfo::reward);
    ASSERT_EQ(bow->reward.id, bowStand);
    // The request wants the index on the shelf, which is the distance from its beginning.
    const auto place = int32_t(bow - deals.begin());
    EXPECT_THAT(Ask(proto::BuyShopLineupsSendData{arena, shop.update_idx, {place}, {1}, bow->need_price}),
                StartsWith("{"));
    GoOn(nextMonth);
  }
}

// With both posters owned, neither may turn up on any of the four shelves looked at. Four
// exchanges at 500 take 2000 of the 100000, so money never ends the loop early.
TEST_F(ServerShopsTest, NobodyPaysForPiecesThatTheyHave) {
  constexpr int32_t posters[] = {301, 304};
  for (const int32_t poster : posters) Grant(turn, std::vector<cache::RewardSimple>{{OfficeFurniture, poster, 1}});
  Give(Money, 100000);
  for (int exchanges = 0; exchanges < 4; exchanges++) {
    const proto::ShopInfo shop = Shop(slope);
    for (const auto& ware : shop.deals.at(0).deals) {
      EXPECT_FALSE(ware.reward.type == OfficeFurniture && std::ranges::count(posters, ware.reward.id)) << exchanges;
    }
    EXPECT_THAT(Ask(proto::UpdateShopSendData{slope, 500}), StartsWith("{"));
  }
}

TEST_F(ServerShopsTest, AStampThatOneHasLeavesItsPlaceToOthers) {
  constexpr int32_t stamp = 11;
  const ShopRow& shop = *turn.Table<ShopContainer>().Get(moonlit);
  // Fills the shelf directly, without requests or payment, and counts stamps over twenty fillings,
  // since a single one might hold none by chance.
  const auto timesSeen = [&] {
    int64_t times = 0;
    for (int i = 0; i < 20; i++) {
      FillAnew(turn, shop);
      const std::vector<Ware> wares = WaresOn(turn, shop, ShelfOf(turn, shop));
      times += std::ranges::count(wares, Stamp, [](const Ware& ware) { return ware.deals[0].reward.type; });
    }
    return times;
  };
  // Without this the zero below would prove nothing, as the shop might have no stamps to offer.
  EXPECT_GT(timesSeen(), 0);
  Grant(turn, std::vector<cache::RewardSimple>{{Stamp, stamp, 1}});
  EXPECT_EQ(timesSeen(), 0);
}

// The deals of a lineup are price steps: the first holds for buy_count_max pieces, then the
// second. If that were 3, buying 4 at the first price is refused, buying 3 works, and the fourth
// piece sells only at the second price.
TEST_F(ServerShopsTest, NobodyBuysAtTwoPricesAtOnce) {
  Give(MoneyGuild, 100000);
  proto::ShopQuantityLineupInfo ware = GuildWare();
  ASSERT_GT(ware.deals.size(), 1u);
  const auto buy = [&](int32_t num, int32_t price) {
    return Ask(proto::BuyShopLineupQuantitySendData{ware.lineupid, num, price});
  };
  const auto first = ware.deals[0], second = ware.deals[1];
  EXPECT_THAT(buy(first.buy_count_max + 1, (first.buy_count_max + 1) * first.need_price), StartsWith("refused"));
  EXPECT_THAT(buy(first.buy_count_max, first.buy_count_max * first.need_price), StartsWith("{"));
  EXPECT_THAT(buy(1, first.need_price), StartsWith("refused"));
  EXPECT_THAT(buy(1, second.need_price), StartsWith("{"));
  // Asked for anew, because the earlier copy doesn't know of the purchases.
  ware = GuildWare();
  EXPECT_EQ(ware.buy_total, first.buy_count_max + 1);
  EXPECT_EQ(ShopUtility::NowQuantityLineupDealInfo(ware)->need_price, second.need_price);
}

TEST_F(ServerShopsTest, PiecesAreForCardsThatNeedThem) {
  Give(MoneyLimitBreakPieceBattle, 100000);
  List();
  const auto step = LimitBreakPieces::PriceAfter(turn.Constants(), 0);
  // Always offers the price of the first step, so the calls below differ only in the card, the
  // number and how many were bought before.
  const auto buy = [&](int32_t card, int32_t num) {
    return Ask(proto::BuyShopLineupLimitBreakSendData{keys, card, num, num * step.price});
  };
  EXPECT_THAT(buy(newCard, 1), StartsWith("refused")) << "nobody's";
  EXPECT_THAT(buy(ownCard, step.left + 1), StartsWith("refused")) << "at two prices";
  const int64_t held = Held(turn, Item, 1, ownCard);
  // step.left is exactly what the first step still holds, so this uses it up and the next piece
  // costs more.
  EXPECT_EQ(buy(ownCard, step.left), "{}");
  EXPECT_EQ(Held(turn, Item, 1, ownCard), held + step.left);
  EXPECT_THAT(buy(ownCard, 1), StartsWith("refused")) << "dearer now";
}

// Checks both directions: whatever the item lookup says a shop sells must be in that shop, and
// whatever is sold for a particular card must be found through the lookup.
TEST_F(ServerShopsTest, WaysToItemsLeadToShopsThatAlwaysHaveThem) {
  using Thing = std::pair<int32_t, int32_t>; // an item, and the card that it is for
  std::map<int32_t, std::set<Thing>> wares;
  const auto add = [&wares](int32_t shop, const cache::RewardSimple& reward) {
    wares[shop].insert({reward.id, reward.param1});
  };
  const auto list = List();
  for (const proto::ShopInfo& shop : list.shop_info_list) {
    for (const auto& shelf : shop.deals) {
      for (const auto& deal : shelf.deals) add(shop.shopid, deal.reward);
    }
  }
  for (const proto::ShopQuantityInfo& shop : list.quantity_shop_info_list) {
    // The first deal stands for the whole lineup, as the later ones are price steps.
    for (const auto& ware : shop.lineups) add(shop.shopid, ware.deals.at(0).reward);
  }
  std::set<Thing> led;
  for (const auto& item : turn.Table<ItemLookupContainer>().items) {
    for (const ItemLookup& place : item.container.items) {
      const Thing thing(item.key, place.param1);
      // Skips places that aren't shops and shops that the reply doesn't list. The contains check
      // also keeps wares[...] below from adding empty entries.
      if (place.contentType != ContentType::Shop || !wares.contains(place.contentid)) continue;
      EXPECT_TRUE(wares[place.contentid].contains(thing)) << item.key << " in " << place.contentid;
      led.insert(thing);
    }
  }
  for (const auto& [shop, things] : wares) {
    for (const Thing& thing : things) {
      // Things with parameter 0 belong to no card and need no way that leads to them.
      if (thing.second != 0) EXPECT_TRUE(led.contains(thing)) << "nothing leads to the keys for " << thing.second;
    }
  }
}

// The pass that lets in ends with its offer.
TEST_F(ServerShopsTest, AnInvitationHoldsAsLongAsItsStallIsThere) {
  constexpr int32_t invitation = 204;
  const auto offer = FindStoreLineup(turn, invitation);
  const auto stall = ScheduleOf(turn, *turn.Table<ShopContainer>().Get(behind));
  // Either may be absent, and both are dereferenced next.
  ASSERT_TRUE(offer && stall);
  EXPECT_EQ(offer->schedule.at(0).end_time, stall->end_time);
}

// The steps hold 3, 3, 4 and 5 pieces, so they end at 3, 6, 10 and 15 bought, and each adds 5 to
// the price. After 9 pieces the third step applies: 10 + 2 * 5 = 20, with 10 - 9 = 1 left.
TEST(LimitBreakPiecesTest, TheirPriceRisesInSteps) {
  proto::ServerConstInfo of;
  of.shop_limit_break_start_price = 10;
  of.shop_limit_break_add_price = 5;
  of.shop_limit_break_buy_count1 = of.shop_limit_break_buy_count2 = 3;
  of.shop_limit_break_buy_count3 = 4;
  of.shop_limit_break_buy_count4 = 5;
  struct Case {
    int32_t bought, price, left;
  };
  for (const auto& [bought, price, left] : {Case{0, 10, 3}, {2, 10, 1}, {3, 15, 3}, {9, 20, 1}, {14, 25, 1}}) {
    const auto step = LimitBreakPieces::PriceAfter(of, bought);
    EXPECT_EQ(std::pair(step.price, step.left), std::pair(price, left)) << bought;
  }
  // Past the fourth step the price has risen once more, to 10 + 4 * 5.
  EXPECT_EQ(LimitBreakPieces::PriceAfter(of, 15).price, 30);
}
