/*
 * Follows the choice of who stands at home, who hangs there as a picture and who is placed in the
 * room, from the tap to the player's stored status. Choices are first held by the pages or in the
 * edit data of HomeManager, and the status changes only once a ChangeHomeChara request has gone
 * through. The tests therefore compare three things: what a page shows as selected, which requests
 * were sent, and what the status says afterwards. Several of them refuse a request first, to see
 * that nothing is changed and that the player can try again.
 */
#include "app/start/Visitor.h"
#include "cards/CardManager.h"
#include "engine/draw/Sprite.h"
#include "game/home/UserManager.h"
#include "pages/home/HomeTop.h"
#include "pages/home/Option.h"
#include "pages/room/RoomCharacterSelect.h"
#include "pages/room/RoomFav2DCharaList.h"
#include "pages/room/RoomFav3DCharaCostumeList.h"
#include "pages/room/RoomFav3DCharaList.h"
#include "pages/room/RoomFavCharaList.h"
#include "records/player/User.h"
#include "shared/menus/Header.h"
#include "shared/room/RoomChara.h"
#include "shared/room/RoomCharaManager.h"
#include "shared/room/RoomStageManager.h"
#include "tests/pages/PageTest.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"

namespace {

struct FavoritesTest : PageTest {
  FavoritesTest() { HaveBeenHome(); }
  // This leads to the present record, so tests copy the numbers they need before a change and call
  // it again afterwards.
  static const proto::UserStatusInfo& Status() { return *UserManager::instance()->status; }
  // People change places on the stage, which is there where pictures are taken.
  void WaitUntilAtHome(int32_t card) {
    // Without a stage there is nobody to wait for, and the wait below would never come true.
    if (!RoomStageManager::isValid()) return;
    WaitUntil([card] {
      // Place 2 may still be empty or hold the previous character while the stage changes, so both
      // the character and its card are checked.
      const RoomChara* chara = RoomCharaManager::instance()->Find(2);
      return chara && chara->cardID == card;
    });
  }
};

TEST_F(FavoritesTest, WhoIsChosenStandsAtHomeAtOnce) {
  PageManager::instance()->mainContext->Change("HomeTop");
  WaitUntil([] { return !PageManager::instance()->mainContext->isChanging; }); // its stage takes long
  Settle();
  Open<RoomFavCharaList>();
  Picture("standing");
  // Both cards are remembered before anything is tapped, because the end of the test expects them
  // exactly exchanged.
  const int32_t home = Status().homeuitab_home_battle_cardid, quest = Status().homeuitab_quest_battle_cardid;
  Tap("tabCharaSelect", 0);
  EXPECT_EQ(Front(), "RoomFav3DCharaList");
  Picture("standing_people");
  EXPECT_FALSE(Visitor::PlacesOf("lst_DynamicElements/btn_Button").empty());
  TapFor("CharIcon", quest); // the two change places
  TapFor("[OK]");
  EXPECT_EQ(Front(), "HomeCharaFavList");

  Tap("tabCharaCostumeSelect", 0);
  Picture("costumes");
  Tap("lst_DynamicElements/btn_Button");
  GoBack();
  Refuse("ChangeHomeChara");
  // Reading the requests also empties the list, so the check below sees only what is sent from
  // here on: the refused attempt and the repeated one.
  Requests();
  TapFor("[OK]");
  EXPECT_EQ(Front(), "SystemMessage");
  EXPECT_EQ(Status().homeuitab_home_battle_cardid, home);
  Tap("btn_Button1");
  TapFor("[OK]");
  EXPECT_EQ(Requests(), "ChangeHomeChara ChangeHomeChara");
  EXPECT_EQ(Status().homeuitab_home_battle_cardid, quest);
  EXPECT_EQ(Status().homeuitab_quest_battle_cardid, home);
  EXPECT_EQ(Front(), "HomeTop");
  WaitUntilAtHome(quest);
  Picture("home");
}

TEST_F(FavoritesTest, TheRoomBehindAPictureChangesToo) {
  Open<HomeTop>();
  TapFor("ChangeCharaMode");
  Picture("home_as_picture");
  Open<RoomFavCharaList>();
  Tap("tabCharaSelect", 0);
  const int32_t quest = Status().homeuitab_quest_battle_cardid;
  TapFor("CharIcon", quest);
  // The first [OK] accepts the character in the list, the second accepts the whole page and sends
  // it.
  for (int i = 0; i < 2; i++) {
    Settle();
    TapFor("[OK]");
  }
  Settle();
  EXPECT_EQ(Front(), "HomeTop");
  EXPECT_EQ(Status().homeuitab_home_battle_cardid, quest);
  WaitUntilAtHome(quest);
  EXPECT_TRUE(On<HomeTop>().isShow2DCharaImage);
  Picture("still_a_picture");
  TapFor("ChangeCharaMode");
  EXPECT_FALSE(On<HomeTop>().isShow2DCharaImage);
  Picture("room_again");
}

TEST_F(FavoritesTest, PicturesChangePlacesAndOneStays) {
  Open<RoomFavCharaList>();
  TapFor("Tab", 1);
  Picture("frames");
  // This has to be a copy, since it is compared with the page after the pictures were moved and
  // removed. The test uses the first two and the last, hence at least three.
  const auto before = Status().home_charas.home_charas;
  ASSERT_GE(before.size(), 3u);
  TapFor("ToFav2D", 0);
  Picture("picture");
  auto& list = On<RoomFav2DCharaList>();
  // A card that already hangs somewhere isn't doubled: with place 0 selected, the card from place
  // 1 moves to 0 and the one from 0 moves to 1.
  TapFor("CharIcon", before[1].cardid);
  EXPECT_EQ(list.GetSelectPageIndex(before[1].cardid), 0);
  EXPECT_EQ(list.GetSelectPageIndex(before[0].cardid), 1);
  // Each place is selected and cleared in turn, whether or not there are five pictures. The
  // removal that would leave none is answered with a message instead.
  for (int32_t slot = 0; slot < 5; slot++) {
    TapFor("SelectSlot", slot);
    TapFor("RemoveChar");
  }
  EXPECT_EQ(Front(), "SystemMessageBelt") << "one picture stays";
  GoBack();
  EXPECT_TRUE(list.IsSelectCardIds(before.back().cardid) || list.IsSameSelectCardIds(before.back().cardid));
  for (const size_t gone : {0, 1}) EXPECT_FALSE(list.IsSameSelectCardIds(before[gone].cardid)) << gone;
  TapFor("[BACK]");
  // Forgets the requests made so far, so that only those caused by the final [OK] are searched.
  Requests();
  TapFor("[OK]");
  EXPECT_EQ(Requests().find("ChangeHomeChara"), std::string::npos) << "nothing was chosen";
}

// Another card may have left its place switched on.
TEST_F(FavoritesTest, WhoCannotShineHangsThereAsAlways) {
  const auto& pictures = Status().home_charas.home_charas;
  // A card that can't be found is passed over before its illustration is looked at, as the second
  // half of the condition runs only if GetCard succeeded.
  const auto plain = std::ranges::find_if(pictures, [](const cache::HomeCharaCache& picture) {
    std::shared_ptr<ICardInfo> card;
    return CardManager::instance()->GetCard(picture.cardid, card) && !card->illust().isEffect;
  });
  ASSERT_NE(plain, pictures.end());
  Open<RoomFavCharaList>();
  TapFor("Tab", 1);
  // The position in the stored list is also the number of the place to open.
  TapFor("ToFav2D", int32_t(plain - pictures.begin()));
  auto& page = On<RoomFav2DCharaList>();
  const auto& image = *page.img_CharaCardImage;
  const std::string usual = image.GetSprite()->GetTexture()->Name();
  page.SendEvent("ChangeEffect");
  Settle();
  EXPECT_EQ(image.GetSprite()->GetTexture()->Name(), usual);
}

TEST_F(FavoritesTest, WhatNobodyAgreedToIsNeitherShownNorSent) {
  const int32_t first = Status().home_charas.home_charas.at(0).cardid;
  // Going by way of HomeTop makes the second call build up the selection anew from the status,
  // instead of returning to a page that still holds the edits.
  const auto openPictures = [&]() -> RoomFav2DCharaList& {
    Open<HomeTop>();
    Open<RoomFavCharaList>();
    TapFor("Tab", 1);
    TapFor("ToFav2D", 1);
    return On<RoomFav2DCharaList>();
  };
  auto& list = openPictures();
  // Opening the filter and coming back must not reset the selected place to 0, or the next card
  // would land there.
  Tap("btn_SortFilter");
  GoBack();
  TapFor("CharIcon", first);
  EXPECT_EQ(list.GetSelectPageIndex(first), 1) << "the place that was chosen before";
  Tap("go_HomeButton");
  WaitUntil([this] { return Front() == "HomeTop"; });
  Settle();
  // The card was moved to place 1 but never confirmed, so it is back at place 0.
  EXPECT_EQ(openPictures().GetSelectPageIndex(first), 0);
}

TEST_F(FavoritesTest, EverybodyIsInTheRoomOnce) {
  auto& page = Open<RoomCharacterSelect>();
  Picture("room");
  const auto& group = *page.cmp_RoomCharaSelectGroup;
  Tap("lst_CharaList/btn", 1);
  EXPECT_EQ(Front(), "RoomCharacterCostumeSelect");
  Picture("clothes");
  Tap("btn_Buttton");
  EXPECT_EQ(group.setNum(), 1);
  EXPECT_EQ(group.selectIndex(), 1) << "on to the next place";
  Tap("lst_CharaList/btn", 1);
  EXPECT_EQ(Front(), "RoomCharacterSelect") << "stands there already";
  // After the first character the selection has moved on to place 1, so place 0 must be selected
  // again before anybody can be removed from it.
  TapFor("ChangeEditCharaSelect", 0);
  TapFor("RemoveChar");
  EXPECT_EQ(group.setNum(), 0);
}

TEST_F(FavoritesTest, WhoIsSentIntoTheRoomStandsThere) {
  PageManager::instance()->mainContext->Change("HomeTop");
  WaitUntil([] { return !PageManager::instance()->mainContext->isChanging; }); // its stage takes long
  Settle();
  TapFor("CharaSet");
  ASSERT_EQ(Front(), "RoomCharacterSelect");
  constexpr int32_t homeTab = 2;
  TapFor("ChangeEditCharaSelect", homeTab);
  Tap("lst_CharaList/btn", 4);
  Tap("btn_Buttton");
  Picture("sent");
  const int32_t chosen = On<RoomCharacterSelect>().cmp_RoomCharaSelectGroup->GetSelectCharacterCaraIDList()[homeTab];
  const int32_t home = Status().homeuitab_home_battle_cardid, quest = Status().homeuitab_quest_battle_cardid;
  // If the chosen card already stood at home, the checks after sending would pass without anything
  // having changed.
  ASSERT_NE(chosen, home);
  const size_t pictures = Status().home_charas.home_charas.size();
  Refuse("ChangeHomeChara");
  TapFor("OK");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "RoomCharacterSelect");
  TapFor("OK");
  WaitUntil([this] { return Front() == "HomeTop"; });
  EXPECT_EQ(Status().homeuitab_home_battle_cardid, chosen);
  EXPECT_EQ(Status().homeuitab_quest_battle_cardid, quest) << "for which nobody was chosen";
  // Sending people into the room must leave the list of pictures as long as it was.
  EXPECT_EQ(Status().home_charas.home_charas.size(), pictures);
  WaitUntilAtHome(chosen);
  Picture("room_with_them");
}

// A new player has the same character at each tab.
TEST_F(FavoritesTest, EachCostumeAtATabIsFramed) {
  constexpr auto edit = HomeManager::HomeCharaDataType::Edit;
  HomeManager& home = *HomeManager::instance();
  Open<RoomFavCharaList>();
  Tap("tabCharaCostumeSelect", 3);
  const int32_t before = home.GetSelectHomeTabIds(edit)[3];
  // Gives tab 2 the costume that tab 3 wears now. When tab 3 then takes another one, the old
  // costume is still in use and both have to be framed.
  home.UpdateEditSelectHomeTabIds(edit, 2, before);
  Tap("lst_DynamicElements/btn_Button", 1);
  const auto& list = On<RoomFav3DCharaCostumeList>();
  EXPECT_TRUE(list.IsSelectCardIds(home.GetSelectHomeTabIds(edit)[3]));
  EXPECT_TRUE(list.IsSelectCardIds(before)) << "another tab has it";
}

TEST_F(FavoritesTest, TheSettingsLeadBackToTheSameCharacter) {
  // Returns the ids by value, so each call is a snapshot that later taps can't alter.
  const auto dressed = [] {
    return HomeManager::instance()->GetSelectHomeTabIds(HomeManager::HomeCharaDataType::Edit);
  };
  Open<RoomFavCharaList>();
  Tap("tabCharaCostumeSelect", 3);
  const auto before = dressed();
  Tap("lst_DynamicElements/btn_Button", 1);
  const auto other = dressed();
  EXPECT_NE(other, before);
  Open<Option>();
  GoBack();
  WaitUntil([this] { return Front() == "RoomFav3DCharaCostumeList"; });
  Settle();
  // The edit was never sent, so it has to survive the way to the settings and back.
  EXPECT_EQ(dressed(), other);
  Tap("lst_DynamicElements/btn_Button", 0);
  EXPECT_EQ(dressed(), before);
}

} // namespace
