/*
 * Plays the item pages by tapping and checks the result against the counts in ItemManager and the
 * money in UserAccount. Steps that ask the server follow one path: note the counts, refuse the
 * request, close the SystemMessage, see that nothing changed, then repeat and see the change. Sort
 * order, filters and the looked-up item live in managers that pages share, so several tests change
 * them on one page and look at the effect on another. The rest checks that going back leads to the
 * right page with the right item still chosen.
 */
#include "battle/result/StoryReturn.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/UserAccount.h"
#include "engine/device/Screen.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/items/ItemDetail.h"
#include "game/items/ItemManager.h"
#include "game/items/ItemSimpleDetail.h"
#include "game/items/LimitBreakSale.h"
#include "game/shops/ShopManager.h"
#include "game/story/StoryManager.h"
#include "pages/items/AcquisitionRoute.h"
#include "pages/items/CommonGradeItemExchangeSelect.h"
#include "pages/items/CommonItemDetails_2.h"
#include "pages/items/CommonItemSimpleDetail.h"
#include "pages/items/ItemInventoryLimitBreakSort.h"
#include "pages/items/ItemInventoryTop.h"
#include "pages/shops/ShopTop.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"

namespace {

using Inventory = ItemInventoryTop;
// Taps on this path take the entry's place in the list, the same number that EntryAt takes.
const std::string icons = "scr_ItemList/btn_LongDownableButton";

struct ItemPagesTest : PageTest {
  // The page with that item chosen, whose place must be in view.
  Inventory& OpenAt(int32_t itemId, ItemListType tab = ItemListType::Item) {
    auto& page = Open<Inventory>();
    if (tab != ItemListType::Item) Tap("swt_Tab/tab", size_t(tab));
    // EntryAt gives null past the end, which stops the loop. A match doesn't stop it, so among
    // several entries with the same key the last one stays chosen. Callers that need just the tab
    // pass 0 as the item.
    for (int32_t i = 0; const ItemData* entry = page.EntryAt(i); i++) {
      if (entry->item->key == itemId) Tap(icons, size_t(i));
    }
    return page;
  }
  static int32_t Held(int32_t itemId) { return ItemManager::GetHaveNum(itemId, 0); }
};

struct NewPlayersItemsTest : PageTest {
  NewPlayersItemsTest() : PageTest(Player::New) {}
};

TEST_F(NewPlayersItemsTest, AnEmptyShelfSaysSo) {
  auto& page = Open<Inventory>();
  // Even a new player holds something on the first tab, so the label has to stay hidden until the
  // empty tab is opened.
  EXPECT_FALSE(page.go_NoItemText->IsActive());
  Tap("swt_Tab/tab", size_t(ItemListType::StatusUp));
  Picture("empty");
  EXPECT_EQ(page.EntryAt(0), nullptr);
  EXPECT_TRUE(page.go_NoItemText->IsActive());
  EXPECT_FALSE(page.go_ItemView->IsActive());
}

TEST_F(ItemPagesTest, ShelvesFollowTheWindow) {
  auto& page = Open<Inventory>();
  engine::Screen& screen = engine::Screen::Current();
  const int width = screen.width, height = screen.height;
  // Settle has to follow Resize so that the page has taken in the new size before the next picture
  // or tap.
  const auto resize = [&](int newWidth, int newHeight) {
    screen.Resize(newWidth, newHeight);
    Settle();
  };
  // The window grows to twice its height and then returns to the size saved above. Tapping one
  // icon after each change shows that the cells still answer with their own index.
  resize(width, 2 * height);
  Picture("inventory_tall");
  Tap(icons, 1);
  EXPECT_EQ(page.selectIndex(), 1);
  resize(width, height);
  Picture("inventory_again");
  Tap(icons, 0);
  EXPECT_EQ(page.selectIndex(), 0);
}

TEST_F(ItemPagesTest, AWordTellsTheOrderOfTheOpenTab) {
  auto& page = Open<Inventory>();
  // The word itself isn't fixed here. It serves as the yardstick for both tabs, which therefore
  // have to start in the same direction.
  const std::string usual = page.txt_Sort->GetText();
  Tap("btn_SortDir");
  const std::string reversed = page.txt_Sort->GetText();
  EXPECT_NE(reversed, usual);
  Tap("swt_Tab/tab", size_t(ItemListType::StatusUp));
  EXPECT_EQ(page.txt_Sort->GetText(), usual) << "each tab has its own";
  Tap("swt_Tab/tab", size_t(ItemListType::Item));
  EXPECT_EQ(page.txt_Sort->GetText(), reversed);
}

TEST_F(ItemPagesTest, WhatIsSoldIsWhatWasShown) {
  constexpr int32_t tea = 1001, price = 100;
  OpenAt(tea);
  Picture("inventory");
  const int32_t held = Held(tea);
  const int64_t money = UserAccount::instance()->money();
  Tap("btn_SaleButton");
  Tap("btn_PlusButton");
  Picture("sale");
  Refuse("SellItem");
  // btn_SaleButton has two roles: the first tap opens the choice of a number, and this second one
  // sends the sale.
  Tap("btn_SaleButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ItemInventoryTop");
  EXPECT_EQ(Held(tea), held);

  // The refused sale is forgotten, so the number is chosen again from the start. It begins at one
  // and a single plus makes it two.
  Tap("btn_SaleButton");
  Tap("btn_PlusButton");
  Tap("btn_SaleButton");
  EXPECT_EQ(Front(), "ItemInventorySold");
  Picture("sold");
  // With 10 held and 500 in money, two sold at 100 each leave 8 and 700.
  EXPECT_EQ(Held(tea), held - 2);
  EXPECT_EQ(UserAccount::instance()->money(), money + 2 * price);
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ItemInventoryTop");
}

TEST_F(ItemPagesTest, ABoxGivesTheThingThatThePlayerChose) {
  constexpr int32_t box = 5001, blue = 2112;
  OpenAt(box);
  const int32_t held = Held(blue), boxes = Held(box);
  // Two requests can fail on this way: the one that reads what the box offers, before the popup
  // opens, and the one that uses the box. Each is refused once.
  Refuse("GetItemBoxDetail");
  Tap("btn_UseButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Tap("btn_UseButton");
  EXPECT_EQ(Front(), "ItemInventoryItemBoxCfm");
  Tap("lst_ChooseList/btn_Button", 1);
  Picture("box");
  Refuse("UseItemBox");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ItemInventoryTop");
  EXPECT_EQ(Held(box), boxes);
  // The refusal ended on the inventory and not on the popup, so the box is opened and the thing
  // picked once more.
  Tap("btn_UseButton");
  Tap("lst_ChooseList/btn_Button", 1);
  Tap("btn_Button1");
  Picture("box_reward");
  // One box gives three of the thing at place 1: 4 held become 7, while the boxes go from 2 to 1.
  EXPECT_EQ(Held(blue), held + 3);
  EXPECT_EQ(Held(box), boxes - 1);
}

TEST_F(ItemPagesTest, KeysOfGrownCardsAreExchangedOnceTheServerAgrees) {
  auto& page = OpenAt(0, ItemListType::LimitBreak);
  Picture("keys");
  // Both numbers are taken before the refused sale, and the later comparisons build on them.
  const int32_t listed = page.scr_ItemList->settings.itemCount, gained = Held(LimitBreakSale::GainedItem());
  Tap("btn_LimitBreakMultipleSellButton");
  EXPECT_EQ(Front(), "ItemInventoryLimitBreakMultipleSale");
  Picture("keys_sale");
  Refuse("SellItemLimitBreakMultiple");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Held(LimitBreakSale::GainedItem()), gained);

  // Those of one card by themselves, then all others.
  int32_t grown = 0;
  while (!LimitBreakSale::IsGrown(page.EntryAt(grown)->info->param)) grown++;
  // The loop stopped at the first key whose card IsGrown accepts. The player's data must have one,
  // because the loop reads each entry without a check for null.
  Tap(icons, size_t(grown));
  Tap("btn_SaleButton");
  Tap("btn_MaxButton");
  Picture("key_sale");
  Tap("btn_SaleButton");
  EXPECT_EQ(Front(), "ItemInventoryLimitBreakSale");
  Picture("key_question");
  Tap("btn_Button1");
  Picture("key_sold");
  const int32_t once = Held(LimitBreakSale::GainedItem());
  EXPECT_GT(once, gained);
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ItemInventoryTop");
  // All keys of that card were sold, so its row is gone: 8 rows become 7.
  EXPECT_EQ(page.scr_ItemList->settings.itemCount, listed - 1);

  Tap("btn_LimitBreakMultipleSellButton");
  Tap("btn_Button1");
  Picture("keys_sold");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ItemInventoryTop");
  EXPECT_GT(Held(LimitBreakSale::GainedItem()), once);
  // The bulk sale has to remove at least one more row, so the data needs a second grown card
  // besides the one sold above.
  EXPECT_LT(page.scr_ItemList->settings.itemCount, listed - 1);
  // The list is shorter now, and the chosen index has to be moved if it pointed past the new end.
  EXPECT_NE(page.EntryAt(page.selectIndex()), nullptr);
}

TEST_F(ItemPagesTest, WhoLooksAtTheSortingSellsTheKeysThatAreShown) {
  auto& page = OpenAt(0, ItemListType::LimitBreak);
  Tap("btn_SortDir"); // in another order than that in which the player got them
  int32_t grown = 0;
  while (!LimitBreakSale::IsGrown(page.EntryAt(grown)->info->param)) grown++;
  Tap(icons, size_t(grown));
  // The card is remembered by its id, since its place depends on the sort order and the filter.
  const int32_t card = page.EntryAt(grown)->info->param, held = ItemManager::GetHaveNumLimitBreak(card);
  const int32_t all = int32_t(ItemManager::FindLimitBreakItems().size());
  Tap("btn_SortFilter");
  Tap("btn_FilterTab");
  Tap("swt_Filters", 3);
  // Leaving with btn_Back drops the filter that was just set, so the list must again have as many
  // rows as the manager finds keys.
  Tap("btn_Back");
  EXPECT_EQ(page.scr_ItemList->settings.itemCount, all);
  EXPECT_EQ(page.EntryAt(page.selectIndex())->info->param, card);
  Tap("btn_SaleButton");
  // No plus was tapped, so exactly one key is sold, and it has to be of the card noted before the
  // detour: 5 held become 4.
  Tap("btn_SaleButton");
  Tap("btn_Button1");
  EXPECT_EQ(ItemManager::GetHaveNumLimitBreak(card), held - 1);
}

TEST_F(ItemPagesTest, ListsAreSortedAndFilteredOnlyWhenThePlayerAgrees) {
  auto& page = OpenAt(0, ItemListType::StatusUp);
  Picture("materials");
  // The first entry stands for the whole order: it has to stay after btn_Button2 and change after
  // btn_SortDir. The tab therefore needs different items at its two ends.
  const int32_t first = page.EntryAt(0)->item->key;
  Tap("btn_SortFilter");
  EXPECT_EQ(Front(), "ItemInventorySort");
  Picture("sort");
  Tap("cmp_sortButton/button", 3);
  Tap("btn_Button2");
  EXPECT_EQ(page.EntryAt(0)->item->key, first);
  // The direction is turned at once, without a popup to agree to.
  Tap("btn_SortDir");
  EXPECT_NE(page.EntryAt(0)->item->key, first);

  Tap("swt_Tab/tab", 2);
  Tap("btn_SortFilter");
  EXPECT_EQ(Front(), "ItemInventoryLimitBreakSort");
  Tap("btn_FilterTab");
  Tap("swt_Filters", 3);
  Tap("txt_filterName");
  // The field drops the emoji and keeps the letters before it, as the next check shows.
  Type("ミラ😀");
  EXPECT_EQ(On<ItemInventoryLimitBreakSort>().txt_filterName->GetText(), "ミラ");
  Picture("keys_filter");
  Tap("btn_OK");
  for (int32_t i = 0; const ItemData* entry = page.EntryAt(i); i++) {
    // The cast relies on this tab holding LimitBreakItemData and nothing else.
    EXPECT_FALSE(static_cast<const LimitBreakItemData*>(entry)->isAssist());
  }
}

TEST_F(ItemPagesTest, AWayToAnItemLeadsThereAndBack) {
  constexpr int32_t dust = 2101;
  // The inventory is opened first so that it lies below the detail page and can be returned to at
  // the end.
  OpenAt(dust, ItemListType::StatusUp);
  Open<CommonItemDetails_2>([] { ::Open(ItemDetail{.itemId = dust, .useNum = 600}); });
  Picture("detail");
  StoryManager::instance()->Choose({.battle = WorkerType::Coop}); // by a page below
  Tap("lst_DynamicList/btn_Base");
  EXPECT_EQ(Front(), "StoryDetail");
  GoBack();
  EXPECT_EQ(Front(), "ItemDetail");
  EXPECT_EQ(StoryManager::instance()->workerType(), WorkerType::Coop) << "a quest that was only looked at isn't chosen";
  auto& direction = ItemManager::instance()->statusUpItemSortDir; // meanwhile it comes to another place
  // With the order turned, the place remembered from before belongs to another item. The page has
  // to find its choice again by the item, which is why the last check compares keys.
  direction = direction == ItemSortDir::Up ? ItemSortDir::Down : ItemSortDir::Up;
  GoBack();
  EXPECT_EQ(Front(), "ItemInventoryTop");
  const auto& page = On<Inventory>();
  EXPECT_EQ(page.EntryAt(page.selectIndex())->item->key, dust);
}

TEST_F(ItemPagesTest, TheItemThatACardNeedsIsLookedUpUntilThePlayerGoesBack) {
  ItemManager& items = *ItemManager::instance();
  constexpr int32_t dust = 2101;
  // The id of the looked-up item is kept in the manager, not in the page, so closing the page has
  // to set it back to 0.
  auto& page = Open<CommonItemDetails_2>([&] { items.OpenLookUpItem(dust, 0, 2); });
  EXPECT_EQ(Front(), "ItemLookup");
  EXPECT_NE(page.RouteAt(0), nullptr);
  EXPECT_EQ(items.lookupItemId, dust);
  Tap("btn_Close");
  EXPECT_EQ(items.lookupItemId, 0);
}

TEST_F(ItemPagesTest, ANoteBesideAnIconTellsHowManyThePlayerHas) {
  using enum RewardType;
  const auto number = [this](const ItemSimpleDetail& detail) {
    auto& note = Open<CommonItemSimpleDetail>([&detail] { ::Open(detail, {}); });
    // The text is copied before GoBack, because note refers to a page that is being left.
    std::string text = note.txt_ItemNum->GetText();
    GoBack();
    return text;
  };
  const UserAccount& user = *UserAccount::instance();
  // With equal numbers a mix-up of charged and free points would go unnoticed below.
  ASSERT_NE(user.chargesPaypoint(), user.freePaypoint());
  EXPECT_EQ(number({{.type = PaypointFree}}), std::to_string(user.paypoint()));
  // The second member picks which points are counted: true the charged ones, false the free ones,
  // and left out the total.
  EXPECT_EQ(number({{.type = PaypointFree}, true}), std::to_string(user.chargesPaypoint()));
  EXPECT_EQ(number({{.type = PaypointFree}, false}), std::to_string(user.freePaypoint()));
  const auto card = *DiffResultDataManagerGen::Current().user_battle_card().begin();
  EXPECT_EQ(number({{.type = BattleCard, .id = card->battle_cardid}}), "1");
}

TEST_F(ItemPagesTest, MaterialsBecomeOthersOnceTheServerAgrees) {
  constexpr int32_t red = 2111;
  Open<CommonItemDetails_2>([] { ::Open(ItemDetail{.itemId = red}); });
  const int32_t held = Held(red);
  Tap("btn_Synthetic");
  EXPECT_EQ(Front(), "ItemInventoryGradeItemExchangeSelect");
  Picture("exchange_select");
  Tap("btn_Sort");
  GoBack();
  EXPECT_EQ(Front(), "ItemInventoryGradeItemExchangeSelect") << "sorted or not";
  // This is a copy, so material.num still tells the number from before the exchange when it is
  // compared at the end.
  const StatusUpItemData material = ItemManager::instance()->exchangeStatusUpItemDataList().at(0);
  Tap("lst_MaterialItems/btn_LongDownableButton");
  EXPECT_EQ(Front(), "CommonGradeItemExchange");
  Tap("cmp_numChangeButtons/button", 3);
  Picture("exchange");
  Tap("btn_SyntheticButton");
  Picture("exchange_confirm");
  GoBack();
  EXPECT_EQ(Front(), "CommonGradeItemExchange") << "for another number";
  Tap("btn_SyntheticButton");
  Refuse("ExchangePowerUpItem");
  Tap("btn_Exchange");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  // After the refusal the confirmation is still open with its number, so btn_Exchange alone asks
  // again.
  Tap("btn_Exchange");
  EXPECT_EQ(Front(), "ItemDetailGradeItemExchangeComplete");
  Picture("exchange_done");
  EXPECT_GT(Held(red), held);
  EXPECT_LT(Held(material.item->key), material.num);
  Tap("btn_Close");
  EXPECT_EQ(Front(), "ItemDetail") << "from where the player came";
}

TEST_F(ItemPagesTest, AWayThatBeganBehindAShopEndsThereToo) {
  constexpr int32_t dust = 2101;
  HaveBeenHome();
  // The pages are stacked as shop, inventory and item detail, and the way back from the quest has
  // to find them in the reverse order.
  Open<ShopTop>();
  OpenAt(dust, ItemListType::StatusUp);
  Open<CommonItemDetails_2>([] { ::Open(ItemDetail{.itemId = dust}); });
  Tap("lst_DynamicList/btn_Base");
  Tap("btn_StaminaUseButton");
  Dismiss("SystemMessage"); // the first time, news of teams
  EXPECT_EQ(Front(), "DeckQuestTop");
  // The return is called directly, without a battle being fought.
  StoryReturn::GoBack(StoryManager::instance()->storyId);
  Settle();
  BackTo("ItemInventoryTop");
  const auto& page = On<Inventory>();
  EXPECT_EQ(page.EntryAt(page.selectIndex())->item->key, dust);
  GoBack();
  EXPECT_EQ(Front(), "ShopTop");
}

TEST_F(ItemPagesTest, AKeyLeadsToTheShopThatHasItForItsCard) {
  constexpr int32_t key = 1, card = 100700103;
  HaveBeenHome();
  // The item id alone doesn't tell whose key it is; param names the card, and the offer that opens
  // has to be for that same card.
  Open<CommonItemDetails_2>([] { ::Open(ItemDetail{.itemId = key, .param = card}); });
  Picture("ways_to_a_key");
  Tap("lst_DynamicList/btn_Base");
  EXPECT_EQ(Front(), "ShopBuyQuantityConfirm");
  EXPECT_EQ(ShopManager::instance()->selectLineupData->cardID(), card);
}

struct NewcomersItemPagesTest : PageTest {
  NewcomersItemPagesTest() : PageTest(Player::New) {}
};

TEST_F(NewcomersItemPagesTest, AShopThatIsStillShutSaysSoWhereItsItemsAreLookedUp) {
  constexpr int32_t chisel = 2501; // from the arenas' shops, the guilds' and, in its weeks, an event's
  const std::vector<AcquisitionRoute> ways = AcquisitionRoute::Find(chisel, 0);
  // A lower bound leaves room for the event's shop, which comes and goes. It also keeps the loop
  // below from passing on an empty list.
  EXPECT_GE(ways.size(), 3u);
  for (const AcquisitionRoute& way : ways) EXPECT_TRUE(way.Lock()) << way.itemLookup.contentid;
}

} // namespace
