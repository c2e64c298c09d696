/*
 * Furnishes the office and checks what is kept, sent and shown. Changes gather in the select group
 * of the page, tab by tab, and go out together when the edit button is tapped; until then, leaving
 * the page asks first. Which pieces may turn up by chance is chosen in a mode of its own with its
 * own request. After sending, the tests look at the stored furniture, at the reopened page or at
 * the objects on the stage.
 */
#include "app/start/Visitor.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "engine/device/Input.h"
#include "game/room/OfficeFurniture.h"
#include "game/session/GameManager.h"
#include "pages/home/HomeTop.h"
#include "pages/room/RoomFurnitureSelect.h"
#include "pages/room/RoomFurnitureSelectGroup.h"
#include "shared/menus/Header.h"
#include "shared/room/RoomStageManager.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

namespace {

using enum OfficeRoomFurnitureType;

struct FurnitureTest : PageTest {
  FurnitureTest() { HaveBeenHome(); }
};

TEST_F(FurnitureTest, WhatWasChangedIsSentAndStaysSo) {
  auto& page = Open<RoomFurnitureSelect>();
  Picture("table");
  constexpr int32_t firstPiece = 2, secondPiece = 3; // behind the two commands
  EXPECT_EQ(page.cmp_RoomFurnitureSelectGroup->PlaceOf(page.GetOfficeFurnitureInfo(firstPiece)->info.uniqid), 0)
      << "the desk that was always there";
  const engine::Vector2 desk = Visitor::PlacesOf("btn_LongDownableButton").at(0);
  // Holding the finger down for a second opens the details of the piece, where a short tap would
  // select it.
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Began, desk);
  PassSeconds(1);
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Ended, desk);
  Settle();
  EXPECT_EQ(Front(), "CommonItemSimpleDetail");
  GoBack();
  TapFor("SelectFurniture", secondPiece);
  TapFor("ChangeEditFurnitureTab", 1);
  TapFor("SelectFurniture", firstPiece);
  TapFor("RandomFurniture");
  Picture("ornaments");
  // One entry for each tab that was changed, in the order of the tabs: first the desk, then the
  // ornaments. Later checks index both, so the test stops here if one is missing.
  const auto chosen = page.cmp_RoomFurnitureSelectGroup->Changed();
  ASSERT_EQ(chosen.size(), 2u) << "another tab loses nothing, and wall hangings aren't touched";
  EXPECT_GT(chosen[1].uniqids[1], 0) << "nor is the plant";

  const std::function<void()> waysOut[] = {[&] { page.SendEvent("Cancel"); },
                                           [] { Header::Instance()->SendEvent("HomeTab", 2); }};
  for (const auto& leave : waysOut) {
    leave();
    Settle();
    EXPECT_EQ(Front(), "SystemYesNo");
    Tap("btn_Button2");
    EXPECT_EQ(Front(), "RoomFurnitureSelect");
  }
  // The flag that would send the player home is raised in the middle of editing and must not take
  // the page away. It is lowered again so that it can't interfere with the rest.
  GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::DateChange);
  Settle();
  EXPECT_EQ(Front(), "RoomFurnitureSelect") << "a new day waits";
  GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::None);
  Requests();
  Refuse("UpdateOfficeRoomPlacementFurniture");
  Tap("btn_EditButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  // The refused request must leave the changes marked as unsent, or the next tap would have
  // nothing to send.
  EXPECT_TRUE(page.cmp_RoomFurnitureSelectGroup->CheckUpdateSetFurniture());
  Tap("btn_EditButton");
  // By now the stored furniture equals the chosen one, so this tap sends nothing: the two requests
  // are the refused one and its repetition.
  Tap("btn_EditButton");
  EXPECT_EQ(Requests(), "UpdateOfficeRoomPlacementFurniture UpdateOfficeRoomPlacementFurniture") << "and not again";
  EXPECT_EQ(OfficeFurniture::Load(Ornament), chosen[1].uniqids);
  EXPECT_GT(OfficeFurniture::Shown(Main)[0], 0);
  EXPECT_GT(OfficeFurniture::Shown(Poster)[0], 0) << "posters hang by themselves";

  PageManager::instance()->mainContext->Change("HomeTop");
  WaitUntil([] { return !PageManager::instance()->mainContext->isChanging; }); // its stage takes long
  Settle();
  Tap("t_Tabs", 4);
  Picture("office");
  auto& again = Open<RoomFurnitureSelect>();
  EXPECT_EQ(again.cmp_RoomFurnitureSelectGroup->PlaceOf(chosen[0].uniqids[0]), 0);
}

TEST_F(FurnitureTest, TheOfficeIsFurnishedBeforeItIsSeen) {
  PageManager::instance()->mainContext->Change("HomeTop");
  // Waits only until the screen is no longer covered, without settling, because the desk must be
  // there at the first moment the player can see the room.
  WaitUntil([this] { return Front() == "HomeTop" && !UIManager::instance()->isFadeOut(); });
  const engine::SceneObject* desk = RoomStageManager::instance()->Object().FindDeep("Main_0");
  ASSERT_TRUE(desk);
  EXPECT_EQ(desk->ChildCount(), 1u);
}

TEST_F(FurnitureTest, PiecesByChanceAreChosenApart) {
  auto& page = Open<RoomFurnitureSelect>();
  const auto& pieces = DiffResultDataManagerGen::Current().user_office_furniture();
  // Counts afresh in the player's own data at each call, so it shows what the server has confirmed
  // and not what the page has marked.
  const auto flags = [&] { return std::ranges::count(pieces, 1, [](const auto& piece) { return piece->placement; }); };
  const auto before = flags();
  TapFor("RandomSetting");
  TapFor("SelectAllRandomOFF", 0); // some are in, some aren't
  TapFor("SelectAllRandomON", 0);
  Picture("by_chance");
  EXPECT_EQ(flags(), before) << "only the server changes what the player has";
  // The first step back only leaves the mode and keeps the marks; the second would leave the page
  // and therefore asks.
  Tap("btn_Back");
  EXPECT_EQ(page.GetNowEditMode(), RoomFurnitureSelect::EditMode::Defalute);
  Tap("btn_Back");
  EXPECT_EQ(Front(), "SystemYesNo") << "this would be lost";
  Tap("btn_Button2");
  // The marks made before are still there, so they can be sent without being set again.
  TapFor("RandomSetting");
  Tap("btn_EditButton");
  EXPECT_EQ(Requests(), "UpdateOfficeRoomPlacementFurnitureFlag");
  EXPECT_GT(flags(), before);
  TapFor("Cancel");
  EXPECT_EQ(page.GetNowEditMode(), RoomFurnitureSelect::EditMode::Defalute);
}

} // namespace
