/*
 * Plays the explanations of the sub-tutorial table on the pages they belong to and holds them
 * against their own scripts. A script is first read as data to learn which objects it lights up
 * and how many buttons it asks for; then the page is opened as a player would reach it, the
 * objects are looked up and the explanation is touched through to its end. The later tests clear
 * bits in the player's flags, so that an explanation counts as unseen, and watch when the page
 * plays it.
 */
#include <optional>

#include "app/start/Visitor.h"
#include "assets/load/AssetLoader.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/AdventureScript.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "game/characters/CardDetail.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/User.h"
#include "shared/menus/HeaderTopics.h"
#include "tests/LogCapture.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// What explains a page when it is first seen, above the page itself.
struct ExplanationsTest : BattlePageTest {
  ExplanationsTest() { HaveBeenHome(); }

  // As a player comes there. What only the header's leaf tells belongs to the place where its short line plays.
  void Open(const SubTutorialRow& told) {
    // A row whose key plus 100 is also in the table is opened by that second row's page and param.
    // Key 5 would look for 105; without such a row, 5 is used itself. Both leave 5 as the
    // remainder by 100, so the leaf below is the same either way.
    constexpr int32_t fromShortLine = 100;
    const auto shortLine = SubTutorialContainer::Find(told.key + fromShortLine);
    const SubTutorialRow& row = shortLine ? *shortLine : told;
    constexpr int32_t anyBattle = 100010101;
    // A battle that is already in front is kept, and no second one is started.
    if (row.page == "InGameTop") return Front() == row.page ? void() : StartStory(anyBattle);
    if (row.page == "CharacterDetailTop_Quorin") {
      constexpr int32_t hardlyGrown = 100200102;
      ::Open(CardDetail{.cardId = hardlyGrown});
      Settle();
      // The table counts tabs from 1, the event from 0: param 1 sends 0.
      PageManager::instance()->mainContext->SendEvent("DetailTab", row.param - 1);
    } else {
      PageContextBase& pages = *PageManager::instance()->mainContext;
      pages.Change(row.page);
      Settle();
      Dismiss("SystemYesNo"); // the team's page gives up a chosen opponent
      Settle();
      if (row.page == "HomeTop") pages.SendEvent("tab", row.param - 1); // to one of its places
      const int32_t leaf = row.key % fromShortLine;
      if (leaf == int32_t(HeaderSubTutorial::Quest_Coop)) pages.SendEvent("ToCoop");
      if (leaf == int32_t(HeaderSubTutorial::Quest_Hard)) pages.SendEvent("ToMainStory");
      if (leaf == int32_t(HeaderSubTutorial::Quest_Event)) pages.SendEvent("ToEvent");
    }
    Settle();
    Dismiss("SystemMessage"); // news of the page itself
  }

  struct Pointers {
    std::vector<std::string> shown; // objects that stay light while they are explained
    int pressed = 0;                // buttons that the player is to touch
  };
  // Reads the script without playing it. The rows belong to the loaded asset, so they are gone
  // through before the loader's object is destroyed; only copied names and a count leave the
  // method. The number is padded to nine digits in the path, so 12345 becomes 000012345.
  Pointers PointersIn(int32_t script) {
    AssetLoader& loader = engine::SceneObject::Create("Loader").Add<AssetLoader>();
    const auto load =
        loader.Load<AdventureScript>(AssetPath(engine::Format("xor/one/adv_script/adv_script_{0:D9}", script)));
    WaitUntil([&loader] { return !loader.isLoading(); });
    const auto* rows = load->GetAsset<AdventureScript>();
    Pointers pointers;
    for (int32_t i = 0; i < rows->length(); i++) {
      AsciiString command;
      rows->At(i).command(command);
      if (command.ToString() == "FocusBegin") pointers.shown.push_back(rows->At(i).param1());
      if (command.ToString() == "ModalButton") pointers.pressed++;
    }
    engine::Destroy(&loader.Object());
    return pointers;
  }

  // To its end by touches. How many buttons it asked for?
  int Read(int32_t id) {
    const auto isThere = [](std::string_view button) { return !Visitor::PlacesOf(button).empty(); };
    bool isOver = false;
    int pressed = 0;
    TutorialManager::instance()->PlaySubTutorial(id, false, {PageManager::instance().Get(), [&] { isOver = true; }});
    // Fifty touches bound an explanation that never ends; the check of isOver after the loop then
    // fails instead of the test hanging.
    for (int touches = 0; !isOver && touches < 50; touches++) {
      WaitUntil([&] { return isOver || isThere("btn_Dummy") || isThere("go_Blocker"); });
      if (isOver) break;
      Picture("explained_" + std::to_string(id) + "_" + std::to_string(touches));
      // Counted before the touch, since that may take the button away. Where both are there, the
      // button goes before the blocker.
      pressed += isThere("btn_Dummy");
      Tap(isThere("btn_Dummy") ? "btn_Dummy" : "go_Blocker");
    }
    Settle();
    EXPECT_TRUE(isOver);
    return pressed;
  }
};

TEST_F(ExplanationsTest, EachPointsAtWhatIsThere) {
  for (const SubTutorialRow& row : SubTutorialContainer::instance()->items) {
    SCOPED_TRACE(row.page + " " + std::to_string(row.param));
    const Pointers pointers = PointersIn(row.script);
    // Scripts that light up nothing and ask for no button are passed over before their page is
    // opened.
    if (pointers.shown.empty() && pointers.pressed == 0) continue;
    // Pages of events open only in their weeks.
    if (row.page.starts_with("Event") || row.page == "LimitedPvpTop") continue;
    Open(row);
    for (const std::string& name : pointers.shown) {
      const engine::SceneObject* object = engine::World::Current().Find(name);
      EXPECT_TRUE(object && object->Get<engine::RectTransform>()) << name << " isn't there";
    }
    // Filled for one page only; it lives to the end of this turn of the loop, so it is still there
    // while Read plays the explanation.
    std::optional<engine::LogCapture> unheard;
    if (row.page == "QuestMultiRoom") unheard.emplace(); // opened alone, it has no quest to show
    EXPECT_EQ(Read(row.key), pointers.pressed);
  }
}

// The leaf stays while a book is open.
TEST_F(ExplanationsTest, ThoseOfStoriesHoldForAnOpenBook) {
  PageContextBase& pages = *PageManager::instance()->mainContext;
  pages.Change("StoryScenarioTop");
  Settle();
  pages.SendEvent("SelectChapter", 0);
  Settle();
  for (const SubTutorialRow& row : SubTutorialContainer::instance()->items) {
    if (row.page != "StoryScenarioTop") continue;
    for (const std::string& name : PointersIn(row.script).shown) {
      EXPECT_TRUE(engine::World::Current().Find(name)) << row.key << " " << name;
    }
  }
  Read(int32_t(HeaderSubTutorial::Story_Main));
}

// Each tab of the quests has its own.
TEST_F(ExplanationsTest, SharedBattlesAreExplainedToWhoFirstComesThere) {
  // One flag record holds 64 explanations: the quotient picks the record, the remainder the bit.
  constexpr int32_t shortLine = 100 + int32_t(HeaderSubTutorial::Quest_Coop), flags = 64;
  const auto seen = DiffResultDataManagerGen::Current().user_flag().Find(FlagType::SubTutorial, shortLine / flags);
  seen->flag &= ~(int64_t{1} << shortLine % flags);
  PageContextBase& pages = *PageManager::instance()->mainContext;
  pages.Change("QuestSelectTop");
  Settle();
  // The page alone plays nothing; the step to the shared battles below is what brings the
  // explanation to the front.
  EXPECT_EQ(Front(), "QuestSelectTop");
  pages.SendEvent("ToCoop");
  Settle();
  EXPECT_EQ(Front(), "AdventureTop");
}

// Before the eyes of who comes there.
TEST_F(ExplanationsTest, WhatHasJustOpenedLosesItsLockOnce) {
  struct Opening {
    int32_t explanation;
    std::string page;
    std::vector<std::string_view> locks;
  };
  const Opening openings[] = {{200, "HomeTop", {"go_LockGuildFrame"}},
                              {201, "QuestSelectTop", {"go_TabGrowLock", "go_TabArenaLock", "go_TabTowerLock"}},
                              {202, "CharacterTop", {"go_LockItemRune"}}};
  constexpr int32_t flags = 64;
  PageContextBase& pages = *PageManager::instance()->mainContext;
  for (const auto& [explanation, page, locks] : openings) {
    // Looks the page up at each call, because it may not exist until Change has done its work; a
    // missing page or lock counts as not shown.
    const auto shown = [&pages, &page, &locks] {
      PageBase* open = pages.FindPage(page);
      return std::ranges::count_if(locks, [open](std::string_view name) {
        const engine::SceneObject* lock = open ? open->Object().FindDeep(name) : nullptr;
        return lock && lock->IsActive();
      });
    };
    const auto seen = DiffResultDataManagerGen::Current().user_flag().Find(FlagType::SubTutorial, explanation / flags);
    ASSERT_TRUE(seen);
    // 200 / 64 is 3 and 200 % 64 is 8, so 200, 201 and 202 are bits 8, 9 and 10 of record 3.
    seen->flag &= ~(int64_t{1} << explanation % flags);
    pages.Change(page);
    // The order of the two waits matters: before the page is there the count is 0 too, so the
    // second one alone would pass at once.
    WaitUntil([&] { return shown() == std::ssize(locks); });
    Picture("opens_" + page);
    WaitUntil([&] { return shown() == 0; });
    // Touches the explanation away. A failed check ends the loop, which would otherwise go on for
    // as long as the page stays covered.
    while (Front() != page && !HasFailure()) {
      WaitUntil([&] { return Front() == page || !Visitor::PlacesOf("go_Blocker").empty(); });
      if (Front() != page) Tap("go_Blocker");
    }
    EXPECT_EQ(Front(), page);
  }
  // A second visit home has the page itself in front, so explanation 200 isn't played again.
  pages.Change("HomeTop");
  Settle();
  EXPECT_EQ(Front(), "HomeTop");
}

} // namespace
