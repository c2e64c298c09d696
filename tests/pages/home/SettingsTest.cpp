/*
 * Opens the settings on top of many pages, closes them and checks that each page shows what it
 * showed before. LookAtSettings does the round trip and compares a text made by the caller; the
 * tests bring a page into a state that differs from its beginning and describe that state. Some go
 * on afterwards, to see that going back or finishing the work still does the right thing.
 */
#include "cards/CardManager.h"
#include "data/tables/StoryId.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/home/ProfileManager.h"
#include "game/quests/ToPlay.h"
#include "game/story/StoryManager.h"
#include "pages/characters/CharacterDetailSkillTagEquip.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/characters/CharacterList2.h"
#include "pages/decks/DeckCallSelect.h"
#include "pages/decks/DeckQuestTop.h"
#include "pages/home/Option.h"
#include "pages/home/UserProfileFavCardList.h"
#include "pages/home/UserProfileTitle.h"
#include "pages/quests/EventQuestInfo.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/story/StorySelectTop.h"
#include "records/player/Cards.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/SwitcherGroup.h"

namespace {

// The settings take the place of all pages. Whoever closes them finds what they were looking at.
struct SettingsTest : PageTest {
  SettingsTest() { HaveBeenHome(); }

  void LookAtSettings(const std::function<std::string()>& shown) {
    // The function is called once before and once after the settings, so it should look the page
    // up through On each time and not hold on to the object from before.
    const std::string page = Front(), before = shown();
    SCOPED_TRACE(page);
    Open<Option>();
    GoBack();
    WaitUntil([&] { return Front() == page; });
    Settle();
    EXPECT_EQ(shown(), before);
  }
};

TEST_F(SettingsTest, LeadBackToTheSameCards) {
  Open<CharacterList2>();
  // Not the first tab, which a page that begins anew might show by itself.
  TapFor("Tab", 1);
  LookAtSettings([this] { return std::to_string(On<CharacterList2>().swt_Tab->activeSwitcherIndex()); });

  const auto card = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle).front();
  // The leading colons are needed: inside the fixture, plain Open would find the member of the
  // test and not the function that takes a card's details.
  Open<CharacterDetailTop>([&] { ::Open(CardDetail{.cardId = card->cardId()}); });
  Tap("btn_EquipButton");
  LookAtSettings([this] { return On<CharacterDetailSkillTagEquip>().txt_TagMaxCost->GetText(); });
  // The way back must have survived too: the page beneath the equipment is still the card.
  GoBack();
  ASSERT_EQ(Front(), "CharacterDetailTop_Quorin");

  Tap("btn_SwitchMenu");
  TapFor("ToGacha"); // it begins anew, but leads back here
  EXPECT_EQ(Front(), "GachaTop");
  GoBack();
  // The round through the gachas must lead to the same card, so its name is compared and not just
  // the page.
  EXPECT_EQ(On<CharacterDetailTop>().txt_CardName->GetText(), card->data()->name);
}

TEST_F(SettingsTest, LeadBackToTheOpenBook) {
  Open<StorySelectTop>();
  Tap("swt_StoryTypeTab/switchers", 1);
  // Category, status and title in one text, so category 1 with status 0 gives 10 and then the
  // title. A change in one of them is enough to fail.
  const auto shown = [this] {
    const auto& page = On<StorySelectTop>();
    return std::to_string(int(page.nowCategory())) + std::to_string(int(page.nowPageStatus())) +
           page.txt_StoryTitle->GetText();
  };
  Tap("btn_Base", 1); // a book beside the middle comes there first
  Tap("btn_Base", 1);
  LookAtSettings(shown);
  GoBack();
  // One step back from the open book must lead to its chapters, not out of the page.
  EXPECT_EQ(On<StorySelectTop>().nowPageStatus(), StorySelectTop::SelectStatus::Chapter);
  LookAtSettings([this] { return std::to_string(int(On<StorySelectTop>().nowCategory())); });
}

// What was to be brought here must not be overwritten then.
TEST_F(SettingsTest, LeadBackToWhatIsDoneWithTeams) {
  // The team page is opened for a story battle, as a player on the way to play would reach it.
  Open<DeckQuestTop>([] { ToPlay{.battle = WorkerType::Story, .story = 100010101}.OpenTeam(); });
  const auto chooseOther = [this] {
    Tap("btn_Menu");
    Tap("go_SelectGroup");
    LookAtSettings([this] { return On<DeckCallSelect>().txt_Title->GetText(); });
  };
  chooseOther();
  GoBack();
  EXPECT_EQ(Front(), "DeckQuestTop") << "its menu has closed";

  const auto members = [](int16_t deck) {
    return UserDeckInfoEx::GetBattleCardUniqIDs(*DeckUtility::GetDeckInfo(DeckType::Common, deck));
  };
  const auto other = members(102);
  // Two equal teams would make the copy below impossible to see.
  ASSERT_NE(members(101), other);
  chooseOther();
  Tap("btn_BaseBtn", 1);
  Tap("btn_OK");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckQuestTop");
  // Team 101 has taken over the members of 102, which must itself be unchanged. The members were
  // noted before the copy, so both are held against the old state.
  EXPECT_EQ(members(101), other);
  EXPECT_EQ(members(102), other);
}

TEST_F(SettingsTest, LeadBackToTheSameQuests) {
  StoryManager& stories = *StoryManager::instance();
  const PageEvent::Var ev = PageEvent::Make(nullptr, "ToEvent");
  Open<QuestSelectTop>(ev.obj());
  // Looks the page up for each event, because the settings have taken its place in between.
  const auto send = [this](const char* event, int32_t id = 0) {
    On<QuestSelectTop>().PostEvent(event, id);
    Settle();
  };
  const auto shown = [this] {
    const auto& page = On<QuestSelectTop>();
    return std::to_string(int(page.nowQuestCategory())) + std::to_string(int(page.nowSelectStatus())) +
           page.txt_QuestStoryTitle->GetText();
  };
  send("ToEventChapter", 1);
  LookAtSettings(shown);
  Tap("btn_Quest");
  Tap("quests_eventtab", 2);
  // The kind of event quest is held by a part of the page, so it is compared by itself and not
  // through shown.
  LookAtSettings(
      [this] { return std::to_string(int(On<QuestSelectTop>().cmp_EventQuestInfo->selectEventQuestType())); });

  // The last series and not the first, so that a page falling back to its beginning would be
  // noticed.
  const Detail::LargeItem series = stories.GetGrowLargeItems().back();
  send("ToGrow");
  send("ToGrowChapter", StoryId::CreateStoryId(series.x, series.llll, 0, 0));
  LookAtSettings(shown);
  send("ToTower");
  send("TowerLarge", stories.GetTowerQuestSeriesItems().back().llll);
  LookAtSettings(shown);
}

TEST_F(SettingsTest, LeadBackToWhatTheProfileIsToShow) {
  Open<UserProfileTitle>();
  const auto& titles = ProfileManager::instance()->userTitles.datas;
  // A title that may be worn and is not chosen yet, so that the tap below really changes
  // something.
  const auto other = std::ranges::find_if(
      titles, [this](const auto& title) { return title.enable && !On<UserProfileTitle>().IsSelected(title.id); });
  TapFor("UserTitle", other->id);
  ASSERT_TRUE(On<UserProfileTitle>().IsSelected(other->id));
  // The choice has not been confirmed, so it lives on the page alone and must still come back.
  LookAtSettings([this, id = other->id] { return std::to_string(On<UserProfileTitle>().IsSelected(id)); });

  const auto card = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveAssist).back();
  Open<UserProfileFavCardList>();
  // Chosen by the card's id through its event, so the card need not be in sight in the list.
  TapFor("CharIcon", card->cardId());
  LookAtSettings([this] { return std::to_string(On<UserProfileFavCardList>().selectCardId()); });
}

} // namespace
