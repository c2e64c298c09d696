/*
 * Plays the rune pages: raising, refining, taking apart, sorting, filtering and buying room.
 * Places in the list come from RuneInventoryManager and shift with sort order and filter, so tests
 * note a rune's uniqid first and look it up in RuneManager afterwards. Requests are mostly refused
 * once before they succeed, which shows that the popup or the choice survives an error. Short
 * messages that close by themselves are waited for before the next page is checked.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/UserAccount.h"
#include "game/decks/DeckManager.h"
#include "game/items/ItemDetail.h"
#include "game/items/RuneDetail.h"
#include "game/items/RuneInventoryManager.h"
#include "pages/items/RuneDetailLongTapPopup.h"
#include "pages/items/RuneStorageExtendPopup.h"
#include "pages/items/RuneTop.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "shared/icons/Icon.h"
#include "shared/icons/RuneIconListItem.h"
#include "shared/icons/SmallIconParts.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

const std::string runeIcons = "lst_RuneList/btn_LongDownableButton";

struct RunePagesTest : PageTest {
  // The runes of the lowest level stand first: nobody has made anything of them.
  RuneTop& OpenPlain() {
    // A page just opened sorts the other way, so a single tap on btn_SortDir puts the plain runes
    // on top.
    auto& page = Open<RuneTop>();
    Tap("btn_SortDir");
    return page;
  }
  // The index counts in the present order and filter, so after a change of either the same number
  // may mean another rune.
  static const proto::UserRuneInfo& At(int32_t index) {
    return *RuneInventoryManager::instance()->GetInventoryData(index)->userRune;
  }
  // Such messages close by themselves, maybe before one has looked.
  void WaitWhile(std::string_view message) {
    // At most 50 rounds are waited; if the message is still there, the caller's next check of
    // Front() fails instead of the test hanging. A message already gone costs nothing.
    for (int i = 0; i < 50 && Front() == message; i++) Settle();
  }
  // What is refused once can be asked for again.
  void TapTwice(std::string_view button, const std::string& refused) {
    // The refusal is used up by the first tap, so the second one goes through. The button must
    // still be reachable once the message is closed.
    Refuse(refused);
    Tap(button);
    EXPECT_EQ(Front(), "SystemMessage") << refused;
    Tap("btn_Button1");
    Tap(button);
  }
  // Counts all runes of the player, while GetInventoryCount tells how many the filter lets
  // through.
  static int32_t Count() { return RuneManager::userRuneInfos()->Count(); }
};

struct NewPlayersRunesTest : PageTest {
  NewPlayersRunesTest() : PageTest(Player::New) {}
};

TEST_F(RunePagesTest, ARuneIsRaisedOnceTheServerAgrees) {
  OpenPlain();
  Tap(runeIcons, 2);
  Picture("runes");
  // Both are noted now, since the raised rune may stand elsewhere in the list afterwards.
  const int64_t rune = At(2).uniqid;
  const int32_t lv = At(2).lv;
  Tap("btn_RuneReinforce");
  EXPECT_EQ(Front(), "RuneReinforcePopup");
  Tap("btn_Plus");
  ::Open(ItemDetail{.itemId = 3}); // as a long touch of a material does
  Settle();
  EXPECT_EQ(Front(), "ItemDetail");
  GoBack();
  Picture("reinforce");
  TapTwice("btn_LevelUp", "RankupRune");
  WaitWhile("RuneLevelUpMessage");
  EXPECT_EQ(Front(), "RuneTop");
  // The popup starts at one level more, and one plus adds another: level 3 becomes 5.
  EXPECT_EQ(RuneManager::instance()->GetUserRuneInfo(rune)->lv, lv + 2);
}

TEST_F(RunePagesTest, WhatIsWornIsMarked) {
  const auto& page = Open<RuneTop>();
  const std::vector<int64_t> worn = DeckManager::GetAllEquipRuneUniqIds();
  int32_t place = 0, marked = 0;
  while (std::ranges::count(worn, At(place).uniqid) == 0) place++;
  // Just the rows in use are compared below, so a worn rune has to be scrolled into view first.
  page.lst_RuneList->FocusIndex(place, true);
  Settle();
  for (const auto& row : page.lst_RuneList->GetItemList()) {
    // A row that isn't active shows no rune at present, and what it still holds mustn't be
    // compared.
    if (!row->Object().IsActive()) continue;
    const auto* rune = row->As<RuneIconListItem>();
    const bool isWorn = std::ranges::count(worn, rune->cmp_RuneIcon->uniqId()) > 0;
    EXPECT_EQ(rune->cmp_Icon->status->isVisbleEquipment(), isWorn);
    marked += isWorn;
  }
  // Without this the test would pass when no worn rune came into view.
  EXPECT_GT(marked, 0);
  Picture("worn");
}

TEST_F(RunePagesTest, OneOfTheRefinedResultsIsTaken) {
  OpenPlain();
  Tap(runeIcons);
  const int64_t rune = At(0).uniqid;
  Tap("btn_RuneRefine");
  Tap("btn_Plus");
  Picture("refine");
  // Refining takes two requests. This one brings the results to choose from, and
  // DetermineRefineRune further down keeps the chosen one, so each is refused once.
  TapTwice("btn_Ok", "RefineRune");
  WaitWhile("RuneRefineSuccessMessage");
  EXPECT_EQ(Front(), "RuneRefinePopup");
  Tap("lst_SubLotList/btn_Button", 1);
  Picture("refine_choose");
  Tap("btn_Ok");
  Picture("refine_result");
  TapTwice("btn_Ok", "DetermineRefineRune");
  EXPECT_EQ(Front(), "RuneTop");
  EXPECT_GT(RuneManager::instance()->GetUserRuneInfo(rune)->subid1, 0);
}

TEST_F(RunePagesTest, TenRunesAreTakenApartButNeverALockedOne) {
  const DynamicList& list = *OpenPlain().lst_RuneList;
  Tap(runeIcons, 1);
  // The rune may already be locked in the player's data, and then the button is left alone.
  if (At(1).is_lock == 0) Tap("btn_RuneLock");
  const int64_t locked = At(1).uniqid, plain = At(0).uniqid;
  const int32_t count = Count();
  Tap("btn_ToDisassembly");
  // A locked rune answers with a message and isn't chosen, so the count below has to be ten and
  // not eleven.
  Tap(runeIcons, 1);
  WaitWhile("SystemMessageBelt");
  const auto chooseTen = [this] {
    // Locked runes are passed over without lowering left. If place 1 is the only locked one near
    // the top, places 0 and 2 to 10 are tapped.
    for (int32_t place = 0, left = 10; left > 0; place++) {
      if (At(place).is_lock == 0) Tap(runeIcons, size_t(place)), left--;
    }
  };
  chooseTen();
  Picture("disassembly_mode");
  const auto chosen = [] { return RuneInventoryManager::instance()->GetSelectRuneList().size(); };
  EXPECT_EQ(chosen(), 10u);
  Tap("btn_SubEffectList");
  EXPECT_EQ(Front(), "RuneSubEffectListPopup");
  Picture("sub_effects");
  GoBack();
  EXPECT_EQ(chosen(), 10u);
  Tap("btn_SortFilter");
  Tap("tgl_Filter", 6);
  Tap("btn_Back");
  EXPECT_EQ(chosen(), 0u) << "the list was sorted anew";
  chooseTen();
  // With no extension bought yet there is still room for sale, so the button leads to
  // MoneyShortcut and not to the message that no more can be had.
  UserAccount::instance()->status->rune_storage_extend = 0;
  Tap("btn_RuneStorageExtend");
  EXPECT_EQ(Front(), "MoneyShortcut");
  GoBack();
  EXPECT_EQ(chosen(), 10u);
  Picture("disassembly_mode_after_looks");
  Tap("btn_Disassembly");
  EXPECT_EQ(Front(), "RuneDisassemblyPopup");
  Picture("disassembly");
  Refuse("DisassembleRune");
  Tap("btn_OkButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  // The list is scrolled down on purpose: if it stood at the top already, the later check for 0
  // would prove nothing. This needs more than 70 runes.
  On<RuneTop>().lst_RuneList->FocusIndex(70, true);
  Settle();
  Tap("btn_Disassembly");
  ASSERT_GT(list.content->AnchoredPosition().y, 0);
  Tap("btn_OkButton");
  EXPECT_EQ(list.content->AnchoredPosition().y, 0) << "the first one is chosen, and seen";
  Picture("disassembled");
  EXPECT_EQ(Count(), count - 10);
  EXPECT_NE(RuneManager::instance()->GetUserRuneInfo(locked), nullptr);
  // The plain rune stood at place 0 and was therefore among the ten.
  EXPECT_EQ(RuneManager::instance()->GetUserRuneInfo(plain), nullptr);
}

TEST_F(RunePagesTest, WhatACardAlwaysBringsAlongIsNeverChosenByItsRarity) {
  const auto choose = [this] {
    // Going home first gives each run a new page, so nothing chosen in the run before is left
    // over.
    PageManager::instance()->mainContext->Change("HomeTop");
    Settle();
    Open<RuneTop>();
    Tap("btn_ToDisassembly");
    Tap("btn_Group");
    TapFor("RARITY_R");
    Tap("btn_Ok");
    EXPECT_EQ(Front(), "RuneDisassemblyPopup");
    return RuneInventoryManager::instance()->GetSelectRuneList();
  };
  // The first run finds a rune that the choice by rarity does take. Once it is written into a
  // card's presets, the second run has to leave it out.
  const int64_t rune = choose().at(0)->uniqid();
  const auto& card = DiffResultDataManagerGen::Current().user_battle_card()[0];
  card->rune_presets.rune_presets = {{.rune_uniqids = {rune}}};
  for (const auto& plain : choose()) EXPECT_NE(plain->uniqid(), rune);
}

TEST_F(RunePagesTest, AHundredGoAtOnce) {
  OpenPlain();
  Tap("btn_ToDisassembly");
  const auto chosen = [] { return int32_t(RuneInventoryManager::instance()->GetSelectRuneList().size()); };
  int32_t place = -1;
  const auto chooseNext = [&] {
    // place starts at -1, so the first rune tried is the one at 0. It then moves on past locked
    // runes and keeps its value between calls.
    do place++;
    while (At(place).is_lock != 0);
    TapFor("SelectRune", place);
  };
  while (chosen() < RuneTop::MostSelected) chooseNext();
  const int32_t last = place;
  // One tap beyond the limit must not raise the count.
  chooseNext();
  EXPECT_EQ(chosen(), RuneTop::MostSelected);
  TapFor("SelectRune", last);
  EXPECT_EQ(chosen(), RuneTop::MostSelected);
  Tap("btn_SortDir"); // what nobody has made anything of now stands last
  TapFor("SelectRune", Count() - 1);
  // Turning the order emptied the choice, so the tap on the last row leaves one rune chosen.
  EXPECT_EQ(chosen(), 1) << "nothing lies above the last row";
}

TEST_F(RunePagesTest, TheFilterShowsAtOnceHowManyAreLeft) {
  Open<RuneTop>();
  Tap("btn_SortFilter");
  EXPECT_EQ(Front(), "RuneSortFilterPopup");
  Tap("tgl_Filter", 6);
  Picture("filter");
  // The filter works on the shared inventory while the popup is still open. That is why leaving
  // without btn_OK has to undo it.
  const int32_t left = RuneInventoryManager::instance()->GetInventoryCount();
  EXPECT_LT(left, Count());
  TapFor("SelectSetName");
  EXPECT_EQ(Front(), "RuneSelectSetNamePopup");
  GoBack();
  EXPECT_EQ(Front(), "RuneSortFilterPopup") << "the choice goes on";
  TapFor("SelectSetName");
  Tap("lst_SetNameList/btn_Button", 1);
  Tap("btn_OK");
  EXPECT_FALSE(RuneInventoryManager::instance()->GetFilterSetName().empty());
  EXPECT_LT(RuneInventoryManager::instance()->GetInventoryCount(), left);
  engine::Screen::Current().Resize(1500, 640); // the list below is made anew
  Settle();
  // btn_Back takes back both the toggle and the set name, so the inventory is whole again.
  Tap("btn_Back");
  EXPECT_EQ(RuneInventoryManager::instance()->GetInventoryCount(), Count());
  for (const auto& row : On<RuneTop>().lst_RuneList->GetItemList()) {
    if (!row->Object().IsActive()) continue;
    // The list was rebuilt while the filter was in force, so its rows could still show the
    // filtered runes. Each row in use is compared with the inventory at its own index.
    EXPECT_EQ(row->As<RuneIconListItem>()->cmp_RuneIcon->uniqId(), At(row->nowIndex).uniqid);
  }
  Tap("btn_SortFilter");
  Tap("tgl_Filter", 6);
  // This leaves the page with the popup still open, neither agreed to nor closed, and the filter
  // must not outlast it.
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  Open<RuneTop>();
  EXPECT_EQ(RuneInventoryManager::instance()->GetInventoryCount(), Count()) << "nobody has agreed to it";
  Tap("btn_SortFilter");
  Tap("tgl_Tab", 0);
  Picture("sort");
  Tap("tgl_SortElement/sort", 5);
  Tap("btn_OK");
  Picture("sorted_by_attack");
  EXPECT_EQ(RuneInventoryManager::instance()->GetSortElement(), RuneInventoryManager::SortElement::Atk);
  EXPECT_TRUE(On<RuneTop>().cmp_RuneSort);
}

TEST_F(NewPlayersRunesTest, RoomIsBoughtOnceTheServerAgrees) {
  const int32_t room = RuneManager::nowStorageMax();
  Open<RuneTop>();
  Tap("btn_RuneStorage");
  const auto& page = On<RuneStorageExtendPopup>();
  Picture("extend");
  Refuse("ExtendRuneInventoryPayPoint");
  Tap("btn_ExtendExecute");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(RuneManager::nowStorageMax(), room);
  Tap("btn_ExtendExecute");
  Picture("extended");
  EXPECT_GT(RuneManager::nowStorageMax(), room);
  EXPECT_FALSE(page.go_buttons->IsActive()) << "the popup sells once";
  Tap("btn_Close");
  // The page below was open during the purchase, so its label has to be refreshed, for example
  // from "/100" to "/110".
  EXPECT_EQ(On<RuneTop>().txt_RuneTotalMaxNum->GetText(), "/" + std::to_string(RuneManager::nowStorageMax()));
}

TEST_F(RunePagesTest, WhoCanBuyNoMoreRoomIsToldSo) {
  UserAccount::instance()->status->rune_storage_extend = 100;
  Open<RuneTop>();
  for (const char* way : {"btn_RuneStorageExtend", "btn_RuneStorage"}) {
    Tap(way);
    EXPECT_EQ(Front(), "SystemMessageBelt") << way;
    // The first message has to be gone, or it could be mistaken for the answer of the second
    // button.
    WaitWhile("SystemMessageBelt");
  }
}

TEST_F(RunePagesTest, TheQuestionOfAFullStorageOutlivesWhatIsToldAboveIt) {
  UserAccount::instance()->status->rune_storage_extend = 100; // there is no more room to buy
  PageManager::instance()->OpenSystemRuneStorageMax("full", {});
  Settle();
  ASSERT_EQ(Front(), "SystemRuneStorageMax");
  TapFor("[NO]");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  // The message lies above the question, which is in front again only after the message has
  // closed.
  WaitWhile("SystemMessageBelt");
  EXPECT_EQ(Front(), "SystemRuneStorageMax");
  GoBack();
  EXPECT_FALSE(PageManager::instance()->systemContext->TopPage());
}

TEST_F(RunePagesTest, WhatIsCarvedForGoodIsntRefined) {
  const auto refinable = [this](int32_t runeId) {
    const auto& runes = *RuneManager::userRuneInfos();
    const auto rune = std::ranges::find_if(runes, [runeId](const auto& one) { return one->runeid == runeId; });
    ::Open(RuneDetail{.uniqId = (*rune)->uniqid, .withButtons = true});
    Settle();
    Picture("rune_" + std::to_string(runeId));
    const bool is = On<RuneDetailLongTapPopup>().btn_RefineButton->IsInteractable();
    GoBack();
    return is;
  };
  constexpr int32_t nameless = 3001, carved = 4101;
  Open<RuneTop>();
  EXPECT_TRUE(refinable(nameless));
  EXPECT_FALSE(refinable(carved));
}

TEST_F(RunePagesTest, ARewardIsShownAsItWouldBeginWithoutButtons) {
  // No uniqId is given, since the rune isn't owned yet: the popup works from the id and rarity
  // alone and has nothing to lock.
  auto& page = Open<RuneDetailLongTapPopup>([] { ::Open(RuneDetail{.runeId = 101, .rarity = Rarity::Sr}); });
  Picture("rune_detail");
  EXPECT_FALSE(page.go_RuneLock->IsActive());
}

} // namespace
