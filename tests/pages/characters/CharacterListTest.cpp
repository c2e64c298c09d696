/*
 * Tests the list of cards: sorting, filtering, the way into a card and back, and the layout in
 * windows of other sizes. Shown reads the cards from the list's elements in the order of display,
 * and the tests compare that with what the detail page tells. Much of it is about memory: the
 * filter, the scrolled place and the opened card have to outlive a change of pages, but only in
 * some cases.
 */
#include <algorithm>

#include "cards/CardManager.h"
#include "cards/lists/CardList.h"
#include "data/tables/TextTables.h"
#include "engine/device/Screen.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/characters/CharacterFilter.h"
#include "pages/characters/CharacterList2.h"
#include "pages/characters/CharacterSortFilter.h"
#include "shared/cards/CardListChoices.h"
#include "shared/icons/CardFullImage.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

namespace {

struct CharacterListTest : PageTest {
  // The cards of the list in their order.
  static std::vector<std::shared_ptr<ICardInfo>> Shown(const CharacterList2& page) {
    // An element names its list by obj and its place in that list by id. Elements that belong to
    // no CardList give null and are skipped, as are cards the player doesn't own.
    std::vector<std::shared_ptr<ICardInfo>> cards;
    for (const DynamicElement& element : page.lst_DynamicElements->elements) {
      const auto list = element.obj.GetShared<CardList>();
      if (list && list->cards()[element.id]->isHave()) cards.push_back(list->cards()[element.id]);
    }
    return cards;
  }
  static bool AreRed(const std::vector<std::shared_ptr<ICardInfo>>& cards) {
    // An empty list passes as well.
    return std::ranges::all_of(cards, [](const auto& card) { return card->data()->element == ElementType::Red; });
  }
};

TEST_F(CharacterListTest, CardsAreSortedAndFilteredAndThatIsRemembered) {
  auto& page = Open<CharacterList2>();
  Picture("list");
  const size_t all = Shown(page).size();
  ASSERT_GT(all, 3u);
  // If all cards were red from the start, the filter could not be seen to do anything.
  EXPECT_FALSE(AreRed(Shown(page)));

  Tap("btn_SortFilter");
  EXPECT_EQ(Front(), "CharacterListSortFilter");
  Picture("filter");
  Tap("btn_Toggle"); // red
  Tap("txt_filterName");
  Type("回復😀");
  // The emoji is dropped from what was typed, and the rest stays.
  EXPECT_EQ(On<CharacterSortFilter>().cmp_FilterRoot->skillTagNameItem()->inputText(), "回復");
  Tap("btn_Cancel");
  EXPECT_EQ(Shown(page).size(), all) << "nothing changes without an OK";

  Tap("btn_SortFilter");
  // The same tap again sets the tick only because the cancelled one was thrown away. Had it been
  // kept, this would clear it.
  Tap("btn_Toggle");
  Tap("btn_Sort");
  Tap("btn_Toggle"); // by level
  Picture("sort");
  Tap("btn_OK");
  Picture("sorted");
  EXPECT_TRUE(AreRed(Shown(page)));
  EXPECT_LT(Shown(page).size(), all);
  // With std::greater the highest level comes first, and cards of equal level may stand in any
  // order.
  EXPECT_TRUE(
      std::ranges::is_sorted(Shown(page), std::greater(), [](const auto& card) { return card->status()->level(); }));

  GoBack();
  // Nothing is set on this page, so the filter can only come from what was remembered.
  auto& again = Open<CharacterList2>();
  EXPECT_TRUE(AreRed(Shown(again)));
}

TEST_F(CharacterListTest, ACardOpensAndLeadsToTheNextOne) {
  auto& page = Open<CharacterList2>();
  const auto cards = Shown(page);
  Tap("btn");
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
  auto& detail = On<CharacterDetailTop>();
  const std::string first = detail.txt_CardName->GetText() + detail.txt_CardDegree->GetText();
  // The page shows name and second name in two texts, so both are joined on either side. Later
  // checks use the second name alone.
  EXPECT_EQ(first, cards[0]->data()->name + cards[0]->data()->secondName);
  Tap("btn_Right");
  EXPECT_EQ(detail.txt_CardDegree->GetText(), cards[1]->data()->secondName);
  Tap("btn_Left");
  // The first tap returns from the second card to the first, the other one goes past the
  // beginning.
  Tap("btn_Left"); // round to the last
  EXPECT_EQ(detail.txt_CardDegree->GetText(), cards.back()->data()->secondName);

  // The strip of pictures comes to rest later than a finger leaves it.
  const std::string shown = detail.txt_CardDegree->GetText();
  // Does by hand what happens when the strip comes to rest on a card, so no scrolling has to be
  // waited for.
  const auto swipeTo = [&](int32_t index) {
    detail.lst_CharaCardScroll->FocusIndex(index, true);
    detail.lst_CharaCardScroll->OnStop();
  };
  {
    // As long as this lives the page counts as busy. It ends with the block, and the same swipe
    // then works.
    const engine::Hold growing = detail.HoldBusy();
    swipeTo(1);
  }
  EXPECT_EQ(detail.txt_CardDegree->GetText(), shown) << "what was begun is about this card";
  // The strip must go back to the last card too, or picture and texts would belong to different
  // cards.
  EXPECT_EQ(detail.lst_CharaCardScroll->GetShowCenterIndex(), int32_t(cards.size()) - 1);
  swipeTo(1);
  EXPECT_EQ(detail.txt_CardDegree->GetText(), cards[1]->data()->secondName);
  Tap("btn_Illust");
  Picture("illustration");
  GoBack();
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin") << "only the illustration is closed";
  GoBack();
  EXPECT_EQ(Front(), "CharacterGrowUpList_Quorin");

  TapFor("CharacterLong", cards[0]->cardId());
  ASSERT_EQ(Front(), "CharacterDetailPopup_Quorin");
  // Leaving for home forgets the opened card, while leaving for the runes further below keeps it.
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  Open<CharacterList2>();
  EXPECT_EQ(Front(), "CharacterGrowUpList_Quorin") << "no card opens by itself";

  // A battle for what a card needs leads back to the card, whichever tab has it.
  TapFor("Tab", 1);
  TapFor("CharacterLong", Shown(On<CharacterList2>())[0]->cardId());
  ASSERT_EQ(Front(), "CharacterDetailPopup_Quorin");
  // The card is one of the second tab, so the list has to remember the tab together with the card.
  PageManager::instance()->mainContext->Change("RuneTop");
  Settle();
  Open<CharacterList2>();
  EXPECT_EQ(Front(), "CharacterDetailPopup_Quorin");
}

TEST_F(CharacterListTest, AWindowOfAnotherSizeShowsEachCardWhole) {
  engine::Screen& screen = engine::Screen::Current();
  screen.Resize(1386, 640);
  auto& page = Open<CharacterList2>();
  const DynamicElements& list = *page.lst_DynamicElements;
  // The furthest right edge among all elements, or 0 when there are none.
  const auto width = [&list] { // that the rows take
    float right = 0;
    for (const DynamicElement& element : list.elements) right = std::max(right, element.rect.Max().x);
    return right;
  };
  const float wide = width();
  screen.Resize(1136, 640);
  Settle();
  EXPECT_LT(width(), wide);
  // Rows that still had their old width would be cut off at the edge of the narrower window.
  EXPECT_LE(width(), list.viewportSize().x);
  Picture("narrower");

  Tap("btn");
  auto& detail = On<CharacterDetailTop>();
  Tap("btn_Illust");
  // The window grows while the detail page covers the list. The illustration has to follow at
  // once, and the list must have its first width again when it is seen next.
  screen.Resize(1386, 640);
  Settle();
  const auto* illustration = detail.cmp_CardImage->Get<engine::RectTransform>();
  // The picture may be fitted by its scale and not by its size alone, so both go into what is
  // seen.
  const engine::Vector2 shown = illustration->Size() * engine::Vector2(illustration->Object().LocalScale());
  EXPECT_NEAR(shown.x / shown.y, 16.0f / 9, 0.01f);
  EXPECT_EQ(detail.lst_CharaCardScroll->listInfo().cellSize,
            detail.lst_CharaCardScroll->Get<engine::RectTransform>()->Size());
  GoBack();
  GoBack();
  EXPECT_FLOAT_EQ(width(), wide);
}

TEST_F(CharacterListTest, EachFilterFindsSomebody) {
  Open<CharacterList2>();
  for (const bool isAssist : {false, true}) {
    if (isAssist) TapFor("Tab", 1);
    Tap("btn_SortFilter");
    const CharacterFilter& filter = *On<CharacterSortFilter>().cmp_FilterRoot;
    for (int i = 0; i < int(filter.items.size()); i++) {
      const CharacterFilterItem& item = *filter.items[size_t(i)];
      const bool isForWork = item.type() == CardFilterType::SkillTag_OfficeWork; // only assist cards go there
      // A filter by words needs input and is left out. Of the others, the first tab tries all but
      // office work and the second tries office work alone, as neither would find anybody in the
      // wrong tab.
      if (item.isInputWordFilter() || isForWork != isAssist) continue;
      TapFor("FilterType", i);
      EXPECT_NE(filter.txt_Result->GetText(), Words("card_filter_count", 1, 0)) << int(item.type());
      // The second tap takes the filter off again, so that the next one is tried alone and not
      // together with it.
      TapFor("FilterType", i);
    }
    Tap("btn_Cancel");
  }
}

TEST_F(CharacterListTest, AWayFarFromTheListLeadsBackToItsPlace) {
  CharacterList2& page = Open<CharacterList2>();
  constexpr float place = 100;
  page.lst_DynamicElements->SetFocus(engine::Vector2(0, place), 0);
  Settle();
  page.PostEvent("CharIcon", Shown(page).back()->cardId()); // whoever taps it would first search the list
  Settle();
  Tap("btn_Profile");
  ASSERT_EQ(Front(), "RoomCharaDetail");
  // Goes back over whatever pages lie between, until the list is in front.
  BackTo("CharacterGrowUpList_Quorin");
  EXPECT_FLOAT_EQ(On<CharacterList2>().lst_DynamicElements->elementViewPosition().y, place);
  TapFor("Tab", 1);
  EXPECT_EQ(On<CharacterList2>().lst_DynamicElements->elementViewPosition().y, 0) << "the other tab begins at its top";
}

// A new player owns few cards, so the list also has those to show that are still missing.
struct NewcomerCharacterListTest : PageTest {
  NewcomerCharacterListTest() : PageTest(Player::New) {}
};

TEST_F(NewcomerCharacterListTest, ShowsWhoIsStillToCome) {
  Open<CharacterList2>();
  Picture("still_to_come");
}

} // namespace
