/*
 * Visits the shops, buys in them and compares the money, the goods held and the page before and
 * after. Visit, VisitFromArena and OpenFor choose a shop, while Ware and PlaceOfMany choose from
 * the list in the ShopManager that the pages use too. A place is at once the index in that list
 * and the index of the button on the page, so the two must keep the same order. A purchase or an
 * update can rebuild the list, so tests either hold on to a ware for its old values or look it up
 * again for the new ones.
 */
#include "data/player/UserAccount.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/device/Input.h"
#include "engine/ui/widgets/InputField.h"
#include "game/items/ItemDetail.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "pages/home/HomeTop.h"
#include "pages/shops/ShopBuyConfirm.h"
#include "pages/shops/ShopLimitBreakSort.h"
#include "pages/shops/ShopLineupItem.h"
#include "pages/shops/ShopTabListItem.h"
#include "pages/shops/ShopTop.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

// Paths for Tap, the list before the slash and the button after it. The index given with them
// counts such buttons within the list.
const std::string goods = "lst_Items/btn_Buy", tabs = "lst_Tabs/btn_Button", carts = "lst_Items/btn_CartBtn";

struct ShopPagesTest : PageTest {
  using PageTest::PageTest;

  ShopManager& shops() { return *ShopManager::instance(); }
  // The shop of that kind, by its tab.
  void Visit(ShopType type) {
    // Counts only shops that have a tab. If the second of three had none, the third would be tab
    // 1. A type that isn't found fails the test, but FAIL leaves just this function and the test
    // runs on.
    size_t tab = 0;
    for (const ShopRow* shop : shops().shopTypeList) {
      if (!ShopUtility::HasTab(*shop)) continue;
      if (shop->shopType == type) return Tap(tabs, tab);
      tab++;
    }
    FAIL() << "no such shop";
  }
  // That for three teams has no tab.
  void VisitFromArena() {
    // The page named in the event is what chooses this shop; no tab is tapped.
    const PageEvent::Var ev = PageEvent::Make();
    ev->page = "ArenaTrinityTop";
    Open<ShopTop>(ev.obj());
  }
  // Below what is told in passing.
  static std::string Page() { return PageManager::instance()->mainContext->TopPage()->hierarchyData->name; }
  // A negative result means that the reward isn't counted, so sums with it hold only from 0 on.
  int64_t Held(const ShopLineupData& ware) { return RewardManager::instance()->GetRewardHaveNum(ware.info.reward); }
  std::shared_ptr<ShopLineupData> Ware(size_t place) { return shops().lineupDataList.at(place); }
  // Of which several can be had.
  size_t PlaceOfMany() {
    // More than two, so that one less than the most is still more than one. Where no ware fits,
    // the result is the size of the list, and Ware throws on it.
    const auto isMeant = [](const auto& ware) { return ware->MostAtOnce() > 2; };
    return size_t(std::ranges::find_if(shops().lineupDataList, isMeant) - shops().lineupDataList.begin());
  }
  // As the details of an item lead there.
  void OpenFor(int32_t shop, int32_t item, int32_t param = 0) {
    // The event carries the shop's key as id and the wanted reward as ItemDetail. param takes the
    // reward's param1 when a piece is looked for and stays 0 for the plain items.
    const PageEvent::Var ev = PageEvent::Make();
    ev->page = "ItemDetail";
    ev->id = shop;
    ev->Give(ItemDetail{.itemId = item, .param = param});
    Open<ShopTop>(ev.obj());
  }
};

TEST_F(ShopPagesTest, EachShopSellsForItsOwnMoney) {
  // ArenaTrinity comes first in the loop because it is open already and has no tab; the others are
  // reached from there by theirs.
  VisitFromArena();
  using enum ShopType;
  for (const ShopType type :
       {ArenaTrinity, Normal, Limited, Coop, Arena, Guild, Competition, Event, RecaptureBattle, EventPoint}) {
    SCOPED_TRACE(int(type));
    if (type != ArenaTrinity) Visit(type);
    ASSERT_EQ(shops().selectShop(), type);
    Picture("shop_" + std::to_string(int(type)));
    // Looks for the first ware that the player can pay. Where there is none, at() throws past the
    // end, so the search can't run on.
    size_t place = 0;
    while (!Ware(place)->CanBuy(Ware(place)->GetNowMoney())) place++;
    const auto ware = Ware(place);
    const int64_t money = ware->GetNowMoney(), held = Held(*ware);
    Tap(goods, place);
    Picture("buy_" + std::to_string(int(type)));
    Tap("btn_Button1");
    EXPECT_EQ(Front(), "ShopBought");
    Picture("bought_" + std::to_string(int(type)));
    // The quantity wasn't touched, so one unit is expected: a single price less, and a single lot
    // of the reward more.
    EXPECT_EQ(ware->GetNowMoney(), money - ware->info.need_price);
    if (held >= 0) EXPECT_EQ(Held(*ware), held + ware->info.reward.num);
    Tap("btn_Button1");
    EXPECT_EQ(Page(), "ShopTop");
  }
}

TEST_F(ShopPagesTest, FurnitureIsntCounted) {
  Open<ShopTop>();
  Visit(ShopType::Arena);
  const auto isFurniture = [](const auto& ware) { return ware->info.reward.type == RewardType::OfficeFurniture; };
  const auto piece = std::ranges::find_if(shops().lineupDataList, isFurniture);
  ASSERT_NE(piece, shops().lineupDataList.end());
  // -1 stands for not counted, to be told from 0, which would mean that the player has none.
  EXPECT_EQ((*piece)->haveNum, -1);
}

// A plain ware is bought out by taps, then a key is made sold out by hand. Both must move behind
// what can still be bought.
TEST_F(ShopPagesTest, WhatIsSoldOutLiesBehindTheRest) {
  Open<ShopTop>();
  Visit(ShopType::Competition); // where keys may be sorted
  const auto placeOf = [this](auto isMeant) {
    return size_t(std::ranges::find_if(shops().lineupDataList, isMeant) - shops().lineupDataList.begin());
  };
  // btn_Max has to empty it, so the player must be able to take all that remain: with 5 left,
  // MostAtOnce must be 5 as well. cardID 0 keeps the keys out.
  const size_t place = placeOf([](const auto& ware) { // all of it can be had
    return ware->cardID() == 0 && ware->info.remain_buy_count > 1 && ware->MostAtOnce() == ware->info.remain_buy_count;
  });
  // The place changes once the ware is sold out, so it is found again by its index, which stays.
  const int32_t index = Ware(place)->index;
  Tap(goods, place);
  Tap("btn_Max");
  Tap("btn_Button1");
  Tap("btn_Button1");
  const size_t now = placeOf([index](const auto& ware) { return ware->index == index; });
  EXPECT_TRUE(Ware(now)->IsSoldOut());
  // is_limit counts too, as such wares can't be bought either and share the end of the list.
  for (size_t i = now; i < shops().lineupDataList.size(); i++) EXPECT_TRUE(Ware(i)->IsSoldOut() || Ware(i)->is_limit);

  const int32_t key = Ware(0)->cardID();
  ASSERT_NE(key, 0);
  constexpr int32_t most = 40;
  // Selected first, because the quantity info is looked up for the selected ware. With a total of
  // 40 bought and the lineup built anew, the key must count as sold out.
  shops().selectLineupData = Ware(0);
  const_cast<proto::ShopQuantityLineupInfo*>(shops().selectQuantityLineupInfo())->buy_total = most;
  shops().CreateLineup();
  const size_t last = placeOf([key](const auto& ware) { return ware->cardID() == key; });
  EXPECT_TRUE(Ware(last)->IsSoldOut());
  EXPECT_GT(last, placeOf([](const auto& ware) { return ware->cardID() == 0; })) << "also a key";
}

// The list is refused on the way in and again on the way back from QuestSelectTop, and both times
// the player ends at home. In between a second tap gets in, since a refusal holds for one request.
TEST_F(ShopPagesTest, WithoutItsListTheShopLeadsBack) {
  HaveBeenHome();
  Open<HomeTop>();
  Refuse("GetShopList");
  Tap("btn_Shop");
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");
  Tap("btn_Shop");
  EXPECT_EQ(Page(), "ShopTop");

  On<ShopTop>().SendEvent("ToCoop");
  Settle();
  ASSERT_EQ(Front(), "QuestSelectTop");
  Refuse("GetShopList");
  GoBack();
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop") << "where the way that led here is forgotten, too";
}

TEST_F(ShopPagesTest, ManyOfAWareAreBoughtOnceTheServerAgrees) {
  Open<ShopTop>();
  const size_t place = PlaceOfMany();
  const auto ware = Ware(place);
  const int64_t money = ware->GetNowMoney(), held = Held(*ware);
  Tap(goods, place);
  EXPECT_EQ(Front(), "ShopBuyConfirm");
  Refuse("BuyShopLineups");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "SystemMessage");
  // Drops what was sent so far, so that only the reload after the message is counted.
  Requests();
  Tap("btn_Button1");
  EXPECT_EQ(Page(), "ShopTop");
  EXPECT_EQ(Requests(), "GetShopList");
  EXPECT_EQ(ware->GetNowMoney(), money);

  Tap(goods, place);
  Tap("btn_Max");
  Tap("cmp_UseNumInput");
  Type("99999999999"); // all that can be had
  // The typed number is beyond 32 bits and is cut down to the most that can be had; one less is
  // then bought. For a most of 3, the least that PlaceOfMany allows, that makes 2, which still
  // passes the check for more than one.
  Tap("btn_Minus");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ShopBought");
  const int32_t bought = shops().buyNum;
  EXPECT_GT(bought, 1);
  // Widened before the multiplication, so that the product can't overflow 32 bits.
  EXPECT_EQ(ware->GetNowMoney(), money - int64_t{bought} * ware->info.need_price);
  EXPECT_EQ(Held(*ware), held + int64_t{bought} * ware->info.reward.num);
  GoBack();
  EXPECT_EQ(Page(), "ShopTop");
  // ware is the entry from before the purchase and keeps its old remaining count, while
  // Ware(place) reads the reloaded one.
  EXPECT_EQ(Ware(place)->info.remain_buy_count, ware->info.remain_buy_count - bought);
}

TEST_F(ShopPagesTest, OnlyWhatIsChosenInTheCartIsBought) {
  Open<ShopTop>();
  for (size_t place : {0, 1, 2}) Tap(carts, place);
  // A copy that keeps the three wares and their prices at hand, since the manager's own cart is
  // cleared further down.
  const ShopLineup cart = shops().cartLineupDataList;
  ASSERT_EQ(cart.size(), 3u);
  const int64_t money = shops().GetNowMoney(), left = Held(*cart[1]);
  Tap("btn_BuyCartButton");
  EXPECT_EQ(Front(), "ShopBuyConfirmCart");
  // On this page the button takes the second ware out of the choice, so only 0 and 2 are to be
  // paid.
  Tap("lst_Items/btn_CartBtn", 1);
  Picture("cart");
  Refuse("BuyShopLineups");
  Tap("btn_Button1");
  Tap("btn_Button1");
  EXPECT_EQ(Page(), "ShopTop");
  EXPECT_EQ(shops().GetNowMoney(), money);

  Tap("btn_AllCartButton");
  EXPECT_GT(shops().cartLineupDataList.size(), 3u);
  Tap("btn_AllClearButton");
  // The same three places as before, so that the prices in cart still fit.
  for (size_t place : {0, 1, 2}) Tap(carts, place);
  Tap("btn_BuyCartButton");
  Tap("lst_Items/btn_CartBtn", 1);
  Tap("btn_Button1");
  Picture("cart_bought");
  EXPECT_EQ(shops().GetNowMoney(), money - cart[0]->info.need_price - cart[2]->info.need_price);
  EXPECT_EQ(Held(*cart[1]), left);
  Tap("btn_Button3");
  EXPECT_EQ(Page(), "ShopTop");
  // The second ware wasn't bought, yet it doesn't stay in the cart either.
  EXPECT_TRUE(shops().cartLineupDataList.empty());
}

TEST_F(ShopPagesTest, PiecesGetDearerAndAreNeverTooMany) {
  Open<ShopTop>();
  Visit(ShopType::LimitBreak);
  Picture("keys");
  const auto ware = Ware(0);
  const int64_t money = ware->GetNowMoney(), held = Held(*ware);
  Tap(goods);
  EXPECT_EQ(Front(), "ShopBuyLimitBreakConfirm");
  Tap("btn_Max");
  Picture("keys_buy");
  Tap("btn_Cost");
  Picture("keys_cost");
  EXPECT_EQ(Front(), "ShopBuyLimitBreakCost");
  GoBack();
  // After this refusal the confirming page stays open and the purchase can be tried again at once.
  // BuyShopLineups differs: its refusal leads back to ShopTop.
  Refuse("BuyShopLineupLimitBreak");
  Tap("btn_Button1");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ShopBuyLimitBreakConfirm");
  EXPECT_EQ(Held(*ware), held);
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ShopBought");
  EXPECT_EQ(Held(*ware), held + shops().buyNum);
  EXPECT_EQ(ware->GetNowMoney(), money - int64_t{shops().buyNum} * ware->info.need_price);
  // btn_Max must stop at what the card can still take, whatever the money would allow.
  EXPECT_LE(Held(*ware), ShopManager::GetNeedMaxLimitBreak(ware->cardID()));
  Tap("btn_Button1");

  Tap("btn_SortButton");
  EXPECT_EQ(Front(), "ShopLimitBreakSort");
  Tap("btn_FilterTab");
  // Filter 4 leaves only the assist cards, once btn_OK applies it.
  Tap("swt_Filters", 4);
  Picture("keys_filter");
  Tap("btn_OK");
  for (const auto& piece : shops().lineupDataList) EXPECT_TRUE(CardId::IsAssist(piece->cardID()));
  Tap("btn_SortButton");
  EXPECT_TRUE(On<ShopLimitBreakSort>().go_Filter->IsActive()) << "where the player was last";
}

TEST_F(ShopPagesTest, OtherWaresComeForMoneyAndForPoints) {
  Open<ShopTop>();
  // Gives the ids in the order of the list, so the comparisons below notice another order as well
  // as other wares.
  const auto wares = [this] {
    std::vector<int32_t> ids;
    for (const auto& ware : shops().lineupDataList) ids.push_back(ware->info.reward.id);
    return ids;
  };
  auto before = wares();
  const int64_t money = shops().GetNowMoney();
  Tap("btn_UpdateButton");
  EXPECT_EQ(Front(), "ShopResetConfirm");
  Picture("reset");
  // The first tap confirms, the second closes the message. The question is still open then, and
  // leaving it must send nothing.
  Refuse("UpdateShop");
  Tap("btn_Button1");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ShopResetConfirm");
  Requests();
  GoBack();
  EXPECT_EQ(Requests(), "");
  Tap("btn_UpdateButton");
  Tap("btn_Button1");
  EXPECT_EQ(Page(), "ShopTop");
  EXPECT_NE(wares(), before);
  EXPECT_LT(shops().GetNowMoney(), money);

  Visit(ShopType::Limited);
  before = wares();
  Tap("btn_LimitedShopUpdateButton");
  Picture("limited_update");
  Tap("btn_Button1");
  EXPECT_EQ(Page(), "ShopTop");
  EXPECT_NE(wares(), before);
  // Counts the updates that are left: 1 after this one and 0 after the next, which is when the
  // badge has to go.
  EXPECT_EQ(ShopManager::limitedShopUpdateCount(), 1);

  // Looks at all tabs, not just at the one of this shop. The cast relies on the list holding
  // nothing but ShopTabListItem.
  const auto hasBadge = [this] {
    return std::ranges::any_of(On<ShopTop>().lst_Tabs->elementInstances(), [](const auto& tab) {
      return static_cast<const ShopTabListItem&>(*tab.second).go_Badge->IsActive();
    });
  };
  EXPECT_TRUE(hasBadge());
  Tap("btn_LimitedShopUpdateButton");
  Tap("btn_Button1");
  EXPECT_EQ(ShopManager::limitedShopUpdateCount(), 0);
  EXPECT_FALSE(hasBadge()) << "no points are left for other wares";
}

TEST_F(ShopPagesTest, TellsHowManyThereAreAfterAPurchaseInTheStoreAbove) {
  static constexpr int32_t bottle = 110001003;
  VisitFromArena();
  // Searched anew at each call, because the list may have been rebuilt while the other shop lay
  // above.
  const auto ware = [this] {
    return *std::ranges::find(shops().lineupDataList, bottle, [](const auto& any) { return any->info.reward.id; });
  };
  // haveNum is kept with the ware, unlike Held, which asks the RewardManager. So the shop has to
  // refresh it after the purchase above.
  const int64_t before = ware()->haveNum;
  Tap("cmp_PayPointButtons");
  Tap("swt_Tab", 3);
  Tap("btn_BuyButton", 3);
  Tap("go_Buttons", 1);
  Tap("btn_Button1");
  GoBack();
  EXPECT_EQ(Front(), "ShopTop");
  EXPECT_EQ(ware()->haveNum, before + 10);
}

// The tests begin at 22 o'clock.
TEST_F(ShopPagesTest, WaresAreOutdatedWhenTheirHourHasComeAlsoOverMidnight) {
  Open<ShopTop>();
  const auto find = [this](ShopType type) {
    return (*std::ranges::find(shops().shopTypeList, type, &ShopRow::shopType))->key;
  };
  const int32_t normal = find(ShopType::Normal), arena = find(ShopType::Arena);
  const engine::Hold stays = GameManager::KeepFromHome();
  const struct {
    // Counted from 22, the first case looks at 1 o'clock, when neither is outdated, and the second
    // at 6, when both are. The third fetches at 22 + 21 = 43, which is 19 o'clock, and looks at 1
    // again: Normal is outdated now, as its hour between 19 and 22 has passed, and Arena isn't.
    int32_t wait, open; // hours until the list is fetched, and from then on
    bool isNormal, isArena;
  } cases[]{{0, 3, false, false}, {0, 8, true, true}, {21, 6, true, false}};
  for (const auto& [wait, open, isNormal, isArena] : cases) {
    SCOPED_TRACE(SvTime::NowLocal().Hour() + wait);
    PassMinutes(wait * 60);
    for (int i = 0; i < 2; i++) { // the first reply tells the time
      shops().SendGetShopList({}, {});
      Settle();
    }
    const int64_t fetched = UnixTime::Now();
    // Moves only the clock and fetches nothing, so the list ages by that many hours.
    SvTime::Setup(fetched + open * 3600);
    // IsUpdateTime judges the selected shop, so each has to be selected by its key first.
    shops().SetupSelectShop(normal);
    EXPECT_EQ(shops().IsUpdateTime(), isNormal);
    shops().SetupSelectShop(arena);
    EXPECT_EQ(shops().IsUpdateTime(), isArena);
    // Back to the hour of the fetching, from which the next wait counts.
    SvTime::Setup(fetched);
  }
}

TEST_F(ShopPagesTest, AnItemIsOfferedToWhomItLedHere) {
  constexpr int32_t slope = 1, tea = 1001;
  OpenFor(slope, tea);
  EXPECT_EQ(Front(), "ShopBuyConfirm");
  EXPECT_EQ(shops().selectLineupData->info.reward.id, tea);
  // Home comes between the two, so that the next shop is opened anew and not above the confirming
  // page.
  BackTo("HomeTop");

  constexpr int32_t ofThreeTeams = 8, tooDear = 2501;
  OpenFor(ofThreeTeams, tooDear);
  // The confirming page opens even for what the player can't pay; only its button doesn't react.
  ASSERT_EQ(Front(), "ShopBuyConfirm");
  Picture("too_dear");
  EXPECT_FALSE(On<ShopBuyConfirm>().btn_Button1->IsInteractable());
}

TEST_F(ShopPagesTest, AFilterStaysForWhoLooksForWhatItHides) {
  Open<ShopTop>();
  Visit(ShopType::LimitBreak);
  const auto isMeant = [](const auto& ware) { return !CardId::IsAssist(ware->cardID()) && !ware->is_limit; };
  // Copied before the filter is set, since the piece that is meant is gone from the manager's list
  // afterwards.
  const ShopLineup all = shops().lineupDataList;
  const auto meant = std::ranges::find_if(all, isMeant);
  ASSERT_NE(meant, all.end());
  Tap("btn_SortButton");
  Tap("btn_FilterTab");
  Tap("swt_Filters", 4);
  Tap("btn_OK");
  ASSERT_TRUE(std::ranges::none_of(shops().lineupDataList, isMeant));
  const int32_t shop = shops().selectShopID();
  BackTo("HomeTop");
  OpenFor(shop, (*meant)->info.reward.id, (*meant)->info.reward.param1);
  // No confirming page opens, as the filter hides the piece, and the filter must not be dropped to
  // show it.
  EXPECT_EQ(Front(), "ShopTop");
  EXPECT_EQ(shops().limitBreakChoice().CountFilters(), 1);
}

TEST_F(ShopPagesTest, TheArenaOfThreeTeamsHasItsShop) {
  HaveBeenHome();
  VisitFromArena();
  Picture("trinity");
  const auto ware = Ware(0);
  const int64_t coins = UserAccount::instance()->moneyArenaTrinity();
  Tap(goods);
  Tap("btn_Button1");
  Tap("btn_Button1");
  EXPECT_EQ(UserAccount::instance()->moneyArenaTrinity(), coins - ware->info.need_price);
  Tap("btn_GotoButton");
  EXPECT_GE(PageManager::instance()->mainContext->hierarchy.GetIndex("ArenaTrinityTop"), 0) << Front();
}

TEST_F(ShopPagesTest, EachShopLeadsToWhereItsMoneyIsEarned) {
  const std::pair<ShopType, const char*> ways[]{{ShopType::RecaptureBattle, "RecaptureBattleInfoTop"},
                                                {ShopType::Guild, "GuildTop"},
                                                {ShopType::Competition, "QuestSelectTop"},
                                                {ShopType::EventPoint, "QuestSelectTop"}};
  HaveBeenHome();
  const auto tickets = [] { return UserAccount::instance()->GetMoney(RewardType::MoneyEventBossTicket, 1); };
  // Noted before the first way, so that tickets given on any of the visits count.
  const int64_t before = tickets();
  for (const auto& [shop, page] : ways) {
    Open<ShopTop>();
    Visit(shop);
    Tap("btn_GotoButton");
    EXPECT_GE(PageManager::instance()->mainContext->hierarchy.GetIndex(page), 0) << Front(); // news may lie above it
    BackTo("HomeTop");
  }
  // Comes in as from the quests of an event. As event 6 has none, the button must lead to
  // RecaptureBattleInfoTop instead of back to QuestSelectTop.
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "QuestSelectTop";
  ev->name = "ToEventShop";
  ev->id = 6; // an event without quests
  Open<ShopTop>(ev.obj());
  Tap("btn_GotoButton");
  EXPECT_GE(PageManager::instance()->mainContext->hierarchy.GetIndex("RecaptureBattleInfoTop"), 0) << Front();
  BackTo("HomeTop");
  EXPECT_GT(tickets(), before) << "the event gives them to whoever comes by";
}

TEST_F(ShopPagesTest, AStallBehindTheOthersNeedsAnInvitation) {
  Open<ShopTop>();
  Visit(ShopType::EventPoint);
  Tap("cmp_EventTabs", 1);
  EXPECT_EQ(Front(), "SystemMessageBelt") << "it tells where to get one";
  Picture("stalls");
  // 0 shows that the shut stall is the selected one: its tab can be chosen although nothing is
  // sold there. A whole shop that is shut, like Limited for a new player, leaves Normal selected
  // instead.
  EXPECT_EQ(shops().selectShopData->isPurchase, 0);
}

struct NewPlayersShopTest : ShopPagesTest {
  NewPlayersShopTest() : ShopPagesTest(Player::New) {}
};

TEST_F(NewPlayersShopTest, AShutStallTellsHowItOpens) {
  Open<ShopTop>();
  Visit(ShopType::Limited);
  EXPECT_EQ(Front(), "SystemMessageBelt");
  Picture("shut_stall");
  EXPECT_EQ(shops().selectShop(), ShopType::Normal);
}

TEST_F(ShopPagesTest, TheWayBackLeadsToTheShopThatWasLeft) {
  HaveBeenHome();
  Open<HomeTop>();
  Tap("btn_Shop");
  for (const ShopType shop : {ShopType::Arena, ShopType::EventPoint}) {
    Visit(shop);
    Tap("btn_GotoButton");
    EXPECT_NE(Page(), "ShopTop");
    const PageHistory& way = PageManager::instance()->mainContext->history;
    // The last entry is the page that the button led to, so the one before it must be the shop.
    // With three entries that is Get(1).
    EXPECT_EQ(way.Get(way.count() - 2), "ShopTop") << "nothing that the player hasn't seen";
    BackTo("ShopTop");
    EXPECT_EQ(shops().selectShop(), shop);
  }
  BackTo("HomeTop");
  Tap("btn_Shop");
  EXPECT_EQ(shops().selectShop(), ShopType::Normal) << "another visit";
}

TEST_F(ShopPagesTest, TheCartTakesAllOnlyWhereSomethingCanBeBought) {
  Open<ShopTop>();
  EXPECT_TRUE(On<ShopTop>().btn_AllCartButton->IsInteractable());
  // Gives btn_AllClearButton something to clear. The flags below are set without the page knowing,
  // and that later tap is what makes it look at them.
  Tap(carts);
  for (const auto& ware : shops().lineupDataList) ware->is_limit = true;
  Tap("btn_AllClearButton");
  Picture("nothing_for_the_cart");
  EXPECT_FALSE(On<ShopTop>().btn_AllCartButton->IsInteractable());
}

TEST_F(ShopPagesTest, AHeldPlusCountsOn) {
  Open<ShopTop>();
  const size_t place = PlaceOfMany();
  const int32_t most = Ware(place)->MostAtOnce();
  Tap(goods, place);
  // Can be asked only now, as the button is on the confirming page that the tap has opened.
  const engine::Vector2 plus = Visitor::PlacesOf("btn_Plus").at(0);
  // A touch that began and hasn't ended is a held finger. Within two seconds the number has to
  // climb to the most and stop there.
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Began, plus);
  PassSeconds(2);
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Ended, plus);
  Settle();
  EXPECT_EQ(On<ShopBuyConfirm>().cmp_UseNumInput->GetText(), std::to_string(most));
}

TEST_F(ShopPagesTest, WhoHasACardIsSoldTheKeyThatComesForIt) {
  Open<ShopTop>();
  Visit(ShopType::EventPoint);
  const auto ware = Ware(0);
  ASSERT_EQ(ware->info.reward.type, RewardType::Item);
  // An item that bears a card's id is the key for that card. In the same shop and place a poor
  // player finds the card itself.
  ASSERT_GT(ware->cardID(), 0);
  const int64_t keys = Held(*ware);
  Tap(goods);
  Picture("key_for_card");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ShopBought");
  EXPECT_EQ(Held(*ware), keys + ware->info.reward.num);
}

struct PoorPlayersShopTest : ShopPagesTest {
  PoorPlayersShopTest() : ShopPagesTest(Player::Poor) {}
};

TEST_F(PoorPlayersShopTest, ACardBearsNoNumber) {
  HaveBeenHome();
  Open<HomeTop>();
  Dismiss("CommonCoopStaminaGet", "btn_Later");
  Open<ShopTop>();
  Visit(ShopType::EventPoint);
  ASSERT_EQ(Ware(0)->info.reward.type, RewardType::AssistCard);
  // Goes to the page directly, with 0 as the place of the ware checked above.
  On<ShopTop>().PostEvent("Buy", 0); // they can't pay it
  Settle();
  Picture("card");
  EXPECT_FALSE(On<ShopBuyConfirm>().cmp_ItemIcon->num->Object().IsActive());
  EXPECT_NE(On<ShopBuyConfirm>().txt_Message->GetText().find(" ×10を"), std::string::npos)
      << "its name tells of the keys";
}

TEST_F(ShopPagesTest, TheKeyOfAStampThatOneHasIsGrey) {
  Open<ShopTop>();
  Visit(ShopType::Competition);
  Picture("stamp");
  const auto rows = On<ShopTop>().lst_Items->GetItemList();
  // nowIndex names the ware that a row shows at the moment; the row's own position among the
  // others needn't match the list.
  const auto isStamp = [this](const auto& row) { return Ware(size_t(row->nowIndex))->isStamp(); };
  const auto stamp = std::ranges::find_if(rows, isStamp);
  ASSERT_NE(stamp, rows.end());
  const auto& row = *(*stamp)->template As<ShopLineupItem>();
  ASSERT_TRUE(row.go_Limit->IsActive());
  // Grey shows twice: in the limit mark on the row and in the Disable child of its button.
  EXPECT_TRUE(row.btn_Buy->Object().FindChild("Disable")->IsActive());
}

} // namespace
