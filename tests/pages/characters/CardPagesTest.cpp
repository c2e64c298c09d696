/*
 * Walks through the pages around a single card: its popup and details, places for runes, bonuses
 * in events, the scene for a new card, parties and the exchange for items. Most tests open a page
 * directly or with an event that carries its argument, then tap buttons and compare the page in
 * front with the managers' data. Settle follows where a page is changed or an event posted without
 * a tap, so that the next check sees the finished change. One test uses a new player, since it
 * needs cards that aren't owned yet.
 */
#include <algorithm>
#include <numeric>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "game/decks/DeckManager.h"
#include "game/events/CharacterBonusManager.h"
#include "game/gacha/NewCard.h"
#include "game/items/ItemDetail.h"
#include "game/shops/ShopManager.h"
#include "game/story/StoryManager.h"
#include "pages/characters/CharacterBonusPopup.h"
#include "pages/characters/CharacterDetailPopup.h"
#include "pages/characters/CharacterDetailSkillDetail.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/characters/CharacterExchangeConfirm.h"
#include "pages/characters/CharacterOpenRuneSlotList.h"
#include "pages/characters/CharacterTop.h"
#include "records/player/Cards.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SkillDetail.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextEx.h"

namespace {

struct CardPagesTest : WholeGame<PageTest> {};

struct NewPlayersCardsTest : PageTest {
  NewPlayersCardsTest() : PageTest(Player::New) {}
};

TEST_F(NewPlayersCardsTest, ACardThatThePlayerLacksTellsWhatItTakes) {
  const CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::Unowned);
  // The call throws if fewer than four cards are missing, so the test fails here and not later on
  // a null card.
  const auto wanted = cards.at(3);
  // Inside the fixture a plain Open would mean the method that waits for a page. The leading
  // colons pick the free function that asks for the popup.
  const auto open = [this](const ICardInfo& card) -> const CharacterDetailPopup& {
    return Open<CharacterDetailPopup>([&card] { ::Open(CardPopup{.cardId = card.cardId()}); });
  };
  const CardArray own = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle);
  EXPECT_FALSE(open(*own.front()).go_Price->IsActive()) << "who is there costs nothing";
  Picture("popup_own");
  GoBack();
  // Reading the requests also forgets them. Without this call, those made by home would turn up in
  // the check below.
  Requests(); // of home, which was seen again
  const CharacterDetailPopup& page = open(*wanted);
  EXPECT_TRUE(page.go_Price->IsActive());
  EXPECT_EQ(page.txt_UseItemNum->GetText(),
            std::to_string(CardUtility::ExchangeNeedMaterialNum(wanted->data()->rarity)));
  Picture("popup");
  Tap("btn_RightStatus");
  Picture("popup_skills");
  Tap("btn_GetButton");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  Picture("too_few");
  // The client knows by itself that there are too few items, so the server isn't asked.
  EXPECT_EQ(Requests(), "");
  EXPECT_FALSE(wanted->isHave());
}

TEST_F(CardPagesTest, EverythingAboutACardIsToldOnItsPage) {
  const CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle);
  Open<CharacterDetailTop>([&] { ::Open(CardDetail{.cardId = cards.front()->cardId()}); });
  const std::pair<const char*, const char*> ways[] = {{"btn_StatusDetail", "CharacterDetailStatusDetail"},
                                                      {"btn_Tags", "CharacterDetailSkillTagDetail"},
                                                      {"btn_BreakLimitDetail", "CharacterDetailBreakLimitDetail"}};
  // Each page is closed before the next button is tapped, as the buttons belong to the page below.
  for (const auto& [button, page] : ways) {
    Tap(button);
    EXPECT_EQ(Front(), page);
    Picture(page);
    GoBack();
  }
  Tap("characters_skill/touch", 1);
  EXPECT_EQ(Front(), "CharacterDetailSkillDetail");
  EXPECT_FALSE(On<CharacterDetailSkillDetail>().cmp_skillDetail->cmp_TriggerExplanation->txt_Text->GetText().empty());
  Picture("special_skill");
  GoBack();
  Tap("btn_EquipButton");
  EXPECT_EQ(Front(), "CharacterDetailSkillTagEquip");
  Picture("equip");
  GoBack();
  Tap("btn_TabRank");
  Tap("btn_BonusList");
  EXPECT_EQ(Front(), "CharacterDetailRankupBonusList");
  Picture("bonus");
}

TEST_F(CardPagesTest, FurtherPlacesForRunesAreOpenedFromTheirList) {
  Open<CharacterOpenRuneSlotList>();
  Picture("rune_slots");
  const CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle);
  // Sums over all owned cards, because the test doesn't know which card the list puts first.
  // Opening one place must raise the sum by exactly one.
  const auto open = [&cards] {
    return std::accumulate(cards.begin(), cards.end(), 0,
                           [](int32_t sum, const auto& card) { return sum + card->GetTotalRuneSlotNum(); });
  };
  const int32_t before = open();
  Tap("btn"); // whose next place can be opened stands first
  EXPECT_EQ(Front(), "CharacterOpenRuneSlotPopup");
  Picture("rune_slot");
  ::Open(ItemDetail{.itemId = 2501}); // as a long touch does
  // The detail of an item was opened by a call and not by a tap, so the test has to wait for it
  // itself.
  Settle();
  EXPECT_EQ(Front(), "ItemDetail");
  GoBack();
  ASSERT_EQ(Front(), "CharacterOpenRuneSlotPopup");
  Tap("btn_ToShop");
  ASSERT_EQ(Front(), "ShopTop");
  EXPECT_EQ(ShopManager::instance()->selectShop(), ShopType::Arena) << "where the item for it is sold";
  // The way back from the shop must restore the popup and the card it was about, or the next
  // button would open a place for nobody.
  GoBack();
  ASSERT_EQ(Front(), "CharacterOpenRuneSlotPopup") << "of the same card";
  // The refused request must leave the number of places as it was and the popup in front, so that
  // the same button works the second time.
  Refuse("OpenRuneSlotCard");
  Tap("btn_Open");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(open(), before);
  Tap("btn_Open");
  EXPECT_EQ(Front(), "CharacterOpenRuneSlotList");
  EXPECT_EQ(open(), before + 1);
  Picture("rune_slot_opened");
  // The shop is entered from a card's popup this time. Going back must restore that popup,
  // although the one for rune places was restored on this list before.
  On<CharacterOpenRuneSlotList>().PostEvent("CharacterLong", cards.front()->cardId());
  Settle();
  PageManager::instance()->mainContext->Change("ShopTop");
  Settle();
  GoBack();
  EXPECT_EQ(Front(), "CharacterDetailPopup_Quorin") << "not the dialog that was closed before";
}

TEST_F(CardPagesTest, WhatCardsEarnMoreInAnEventIsToldForADeck) {
  Open<CharacterTop>();
  CharacterBonusManager& bonuses = *CharacterBonusManager::instance();
  bonuses.UpdateBonus(1);
  const PageEvent::Var ev = PageEvent::Make();
  // The deck to count for travels in the event, and the popup's second tab tells its bonuses.
  ev->Give(DiffResultDataManagerGen::Current().user_deck()[0]);
  auto& page = Open<CharacterBonusPopup>(ev.obj());
  Picture("bonus_cards");
  Tap("cmp_TabSwitcherGroup/tab", 1);
  Picture("bonus_deck");
  EXPECT_EQ(page.lst_Info_TotalBonusList->settings.itemCount, int32_t(bonuses.currentDeckBonus.size()));
  // Without this the comparison above would also hold for an empty list and no bonuses.
  EXPECT_FALSE(bonuses.currentDeckBonus.empty());
  // Index 1 is the second card, so the check can't be met by a first one that is selected from the
  // start.
  Tap("lst_Info_List/btn_Button", 1);
  EXPECT_TRUE(page.IsSelected(*page.CardAt(1)));
  EXPECT_EQ(page.txt_Name->GetText(), page.CardAt(1)->data()->name);
  Tap("btn_Close");
  // The manager keeps its own note of the open popup, which closing has to clear.
  EXPECT_FALSE(bonuses.isOpenPopup());
}

TEST_F(CardPagesTest, WhoComesForItemsIsShownWhereverTheyAreLookedAt) {
  const int32_t card =
      CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle).front()->cardId();
  HaveBeenHome();
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  // The header and the menu, in this order. Both are hidden while the new card is shown and must
  // be back afterwards.
  const auto areBarsThere = [] {
    return std::pair(Header::Instance()->isVisible(), GlobalMenu::Instance()->go_ControlMenu->IsActive());
  };
  // The page's name and the help that its header offers. The list of rune places has its own help,
  // the other two share one.
  const std::pair<std::string, HeaderHelp> lists[] = {
      {"CharacterGrowUpList_Quorin", HeaderHelp::Character_CharacterList},
      {"CharacterGrowUpList", HeaderHelp::Character_CharacterList},
      {"CharacterOpenRuneSlotList", HeaderHelp::Character_CharacterOpenRuneSlotList}};
  for (const auto& [list, help] : lists) {
    PageManager::instance()->mainContext->Change(list);
    Settle();
    ASSERT_EQ(Front(), list);
    EXPECT_EQ(Header::Instance()->help(), help);
    // Taken while the list is in front, since the events below are meant for the list and not for
    // a page that covers it.
    PageBase& page = *PageManager::instance()->GetTopPage();
    // The second event carries no card, so the popup is opened and closed first to let the list
    // know whom it is about.
    page.PostEvent("CharacterLong", card);
    Settle();
    GoBack();
    page.PostEvent("ToCharaGetDirection"); // as the card's popup does
    Settle();
    EXPECT_EQ(Front(), "CharacterDetailGetDirection");
    EXPECT_EQ(areBarsThere(), std::pair(false, false));
    // How many taps the scene takes is left open. They end as soon as another page is in front.
    TapUntil("btn_Next", [this] { return Front() != "CharacterDetailGetDirection"; });
    Settle();
    EXPECT_EQ(areBarsThere(), std::pair(true, true));
    EXPECT_EQ(Front(), "CharacterDetailPopup_Quorin");
    GoBack();
  }
}

TEST_F(CardPagesTest, ANewCardSpeaksTellsItsNameAndGoes) {
  Open<CharacterTop>();
  Picture("top");
  const PageEvent::Var ev = PageEvent::Make();
  // The scene is told which card to show by the event; here it is one the player already owns.
  ev->Give(NewCard{CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle).front()->cardId()});
  PageManager::instance()->mainContext->Change("CharacterDetailGetDirection", ev.obj());
  Settle();
  Picture("line");
  TapUntil("btn_Next", [this] { return Front() == "CharacterTop"; });
}

TEST_F(CardPagesTest, PartiesAreArrangedForNoBattle) {
  // A battle is chosen beforehand, so that finding none below shows that opening the parties from
  // here has cleared it.
  StoryManager::instance()->ChooseBattle(WorkerType::RecaptureBattle);
  Open<CharacterTop>();
  Tap("btn_Deck");
  Dismiss("SystemMessage"); // the first time, news of parties
  EXPECT_EQ(Front(), "DeckTop");
  Picture("parties");
  EXPECT_EQ(DeckManager::instance()->deckType(), DeckType::Common);
  EXPECT_EQ(StoryManager::instance()->workerType(), WorkerType::None);
  Tap("btn_Done");
  EXPECT_EQ(Front(), "CharacterTop");
}

TEST_F(CardPagesTest, WhoGetsACardForItemsIsToldHowMany) {
  Open<CharacterTop>();
  const auto card = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle).front();
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(CardView{card});
  // The page goes by exactly this spelling, which differs from that of its class. Another one
  // would not find it.
  PageManager::instance()->mainContext->Change("CharactetExchangeConfirm", ev.obj());
  Settle();
  Picture("exchange");
  // The number on the icon depends on the card's rarity, so it is computed from the same card and
  // not written down here.
  EXPECT_EQ(On<CharacterExchangeConfirm>().cmp_ItemIcon->icon().num->value(),
            CardUtility::ExchangeNeedMaterialNum(card->data()->rarity));
}

} // namespace
