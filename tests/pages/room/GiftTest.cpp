/*
 * Plays the gift pages with simulated touches and page events, then compares what the screen shows
 * with what the managers hold. The fixture starts from a visited home; its helpers open the gift
 * page from a home tab, drag a finger over the room beside it and tap through speech. Tests note
 * experience, rank and stock first, act, and look the records up again. Two tests go below the
 * page: one plays a character's line directly, the other works on a choice of gifts without any
 * page.
 */
#include "app/start/Visitor.h"
#include "cards/CardManager.h"
#include "data/player/PlayerFinders.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/room/GiftChoice.h"
#include "pages/home/HomeTop.h"
#include "pages/missions/MissionTop.h"
#include "pages/room/RoomGiftCPLevelUp.h"
#include "pages/room/RoomGiftTop.h"
#include "records/player/Cards.h"
#include "records/player/User.h"
#include "shared/room/OneWordPlayer.h"
#include "shared/room/RoomChara.h"
#include "shared/room/RoomCharaManager.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdv.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct GiftTest : PageTest {
  GiftTest() { HaveBeenHome(); }

  // For whoever stands before the player.
  RoomGiftCPLevelUp& OpenAtHome(int32_t tab = 2) {
    PageManager::instance()->mainContext->Change("HomeTop");
    WaitUntil([] { return !PageManager::instance()->mainContext->isChanging; }); // its stage takes long
    Settle();
    // Tab 2 counts as the one that home opens with, so a tap is sent for other tabs alone.
    if (tab != 2) Tap("t_Tabs", size_t(tab));
    WaitUntil([tab] { return RoomCharaManager::instance()->Find(tab); }); // people come after the page
    TapFor("Gift");
    return On<RoomGiftCPLevelUp>();
  }
  // Moves a finger sideways over the room beside the page.
  void DragRoom(float way) {
    constexpr int steps = 5;
    const engine::Vector2 room(480, 320);
    // Six touches, 0.05 seconds apart. With way = -200 the finger begins at x = 480, moves by 40
    // at a time and reaches 280; for i = 0 the offset is 0, so Began lies at the starting point.
    for (int i = 0; i <= steps; i++) {
      const auto phase = i == 0 ? engine::TouchPhase::Began : engine::TouchPhase::Moved;
      engine::Input::Current().TellTouch(0, phase, room + engine::Vector2(way * float(i) / steps, 0));
      PassSeconds(0.05);
    }
    // The release comes at the place of the last move and adds no distance of its own.
    engine::Input::Current().TellTouch(0, engine::TouchPhase::Ended, room + engine::Vector2(way, 0));
    Settle();
  }
  // Whoever speaks of a new rank waits for touches.
  void ReadUntil(const std::function<bool()>& condition) {
    // frame lives in the lambda and counts its calls. A touch goes out at each tenth: Began at 0,
    // 20, 40 and Ended at 10, 30, 50. The condition is asked in each call, whether the finger is
    // down or not.
    WaitUntil([&, frame = 0]() mutable {
      constexpr int pause = 10;
      const engine::Vector2 room(480, 320);
      const auto phase = frame / pause % 2 == 0 ? engine::TouchPhase::Began : engine::TouchPhase::Ended;
      if (frame++ % pause == 0) engine::Input::Current().TellTouch(0, phase, room);
      return condition();
    });
  }
  // Goes from the card to its character and from there to the player's record of that character.
  // The card must be one that CardManager finds, as info is read at once. The result is a shared
  // pointer, so a test that needs the earlier state copies the record or its numbers before it
  // acts.
  static std::shared_ptr<proto::UserCharaInfo> CharaAt(int32_t card) {
    std::shared_ptr<ICardInfo> info;
    CardManager::instance()->GetCard(card, info);
    return UserCharaInfoEx::GetCharaInfo(info->data()->charaid);
  }
};

TEST_F(GiftTest, PresentsGoOutAsShownAndANewRankIsCelebrated) {
  auto& page = OpenAtHome();
  Picture("presents");
  const auto before = *CharaAt(RoomCharaManager::GetCardID(2));
  const int32_t first = page.FindGift(0)->itemId, held = page.FindGift(0)->haveItemNum;
  // The first gift is raised once and has to stand at 1. The second goes to 1, back to 0 and then
  // to its maximum, so a number above 1 can come from the last tap alone.
  Tap("lst_GiftList/btn_Plus");
  Tap("lst_GiftList/btn_Plus", 1);
  Tap("lst_GiftList/btn_Minus", 1);
  Tap("lst_GiftList/btn_Max", 1);
  EXPECT_EQ(page.FindGift(0)->useItemNum, 1);
  EXPECT_GT(page.FindGift(1)->useItemNum, 1);
  Picture("chosen");

  // Called for its effect: the names gathered so far are dropped, and the check below sees what
  // the giving itself asked for.
  Requests();
  Refuse("UseCharaPresentItem");
  Tap("btn_Gift");
  EXPECT_EQ(Front(), "SystemMessage");
  EXPECT_EQ(Requests(), "UseCharaPresentItem") << "a refusal ends it";
  EXPECT_EQ(ItemManager::GetHaveNum(first, 0), held);
  Tap("btn_Button1");

  // The choice has outlived the refusal, so the same event is enough and nothing is chosen anew.
  page.SendEvent("Gift");
  ReadUntil([this] { return Front() != "HomeGiftCPLevelUp"; });
  Picture("rewards");
  // Two kinds were chosen and each takes a request of its own. After the refusal above there was
  // just one, because the second kind was not tried any more.
  EXPECT_EQ(Requests(), "UseCharaPresentItem UseCharaPresentItem");
  EXPECT_EQ(ItemManager::GetHaveNum(first, 0), held - 1);
  const auto now = *CharaAt(RoomCharaManager::GetCardID(2));
  EXPECT_GT(now.chara_rank, before.chara_rank);
  EXPECT_EQ(page.txt_CPRank->GetText(), std::to_string(now.chara_rank));
  EXPECT_EQ(page.FindGift(0)->useItemNum, 0) << "nothing is given twice";
}

TEST_F(GiftTest, AnotherPlaceChangesWhoGetsThem) {
  OpenAtHome(3);
  // A drag to the left leads one tab up, so from 3 it reaches the office at 4 and the gift page
  // closes.
  DragRoom(-200);
  EXPECT_EQ(Front(), "HomeTop") << "nobody is given anything in the office";
  Tap("t_Tabs", 2);
  TapFor("Gift");
  // Done before the drag, which leads from tab 2 down to tab 1: a cardID of 0 stands for a
  // character without a card.
  RoomCharaManager::instance()->Find(1)->cardID = 0;
  DragRoom(200);
  EXPECT_EQ(Front(), "HomeTop") << "nor is somebody whose card the player hasn't";
  Tap("t_Tabs", 2);
  TapFor("Gift");
  DragRoom(-200);
  const auto first = CharaAt(RoomCharaManager::GetCardID(2)), other = CharaAt(RoomCharaManager::GetCardID(3));
  EXPECT_EQ(On<RoomGiftCPLevelUp>().txt_CPRank->GetText(), std::to_string(other->chara_rank));
  Picture("another");
  // first and other are pointers to records, so the numbers to compare with are kept apart.
  const int32_t exp = first->chara_exp, otherExp = other->chara_exp;
  Tap("lst_GiftList/btn_Plus");
  Tap("btn_Gift");
  // The record is looked up anew while waiting. Once tab 3 has gained experience, tab 2, where the
  // page had been opened, must still have its old number.
  WaitUntil([=] { return CharaAt(RoomCharaManager::GetCardID(3))->chara_exp > otherExp; }, 60);
  EXPECT_EQ(CharaAt(RoomCharaManager::GetCardID(2))->chara_exp, exp);
}

TEST_F(GiftTest, ALineThatEndsBeforeItsGestureTakesItAlong) {
  OpenAtHome();
  const RoomChara& chara = *RoomCharaManager::instance()->Find(2);
  const CharaModelAdv& model = *chara.charaModel->adv;
  const int atRest = model.playingAnimID();
  const engine::Ref<engine::SceneObject> bubble = &engine::SceneObject::Create("bubble");
  // Hidden at first, so that its appearance marks the moment when the line has begun.
  bubble->SetActive(false);
  constexpr int32_t glad = 4;
  chara.oneWordPlayer->Play({.motionID = glad}, {.object = bubble}, {}, false, {});
  WaitUntil([&] { return bubble->IsActive(); });
  // The gesture must not have started yet when the bubble is there. Otherwise the stop would come
  // too late to show anything, so the test ends here.
  ASSERT_EQ(model.playingAnimID(), atRest);
  chara.oneWordPlayer->Stop();
  // A gesture that outlived the stop would have these six seconds to begin.
  PassSeconds(6);
  EXPECT_EQ(model.playingAnimID(), atRest);
}

// No release is told of it.
TEST_F(GiftTest, ATouchOfTheRoomThatACallBreaksOffLeavesThePageUsable) {
  auto& page = OpenAtHome();
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Began, {480, 320});
  PassSeconds(0.2);
  // The order matters: focus is lost first, the touch is cancelled while the game is without it,
  // and then focus returns.
  engine::World::Current().TellFocused(false);
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Cancelled, {480, 320});
  engine::World::Current().TellFocused(true);
  Settle();
  Tap("lst_GiftList/btn_Plus");
  EXPECT_EQ(page.FindGift(0)->useItemNum, 1);
}

// A mission leads to whoever stands in the room, though the player has chosen a picture.
TEST_F(GiftTest, ThePictureAtHomeIsBackAfterTheMissionsPresent) {
  constexpr int32_t giveSomething = 500000009;
  // Puts home into the picture mode that each way out has to restore; the mission's visit switches
  // isShow2DCharaImage off.
  RoomTop::SetIsHome2DProtoMode(true);
  const std::pair<const char*, std::function<void()>> waysOut[] = {{"the device's key", [this] { GoBack(); }},
                                                                   {"the page's own key", [this] { TapFor("[BACK]"); }},
                                                                   {"another page", [this] {
                                                                      Open<RoomGiftTop>();
                                                                      Open<HomeTop>();
                                                                    }}};
  for (const auto& [name, leave] : waysOut) {
    SCOPED_TRACE(name);
    Open<MissionTop>().PostEvent("Exec", giveSomething);
    WaitUntil([this] { return Front() == "HomeGiftCPLevelUp"; });
    Settle();
    // Looked up at each use, as the third way out opens other pages in between.
    const auto home = [] { return PageManager::instance()->mainContext->FindPage<HomeTop>(); };
    EXPECT_FALSE(home()->isShow2DCharaImage);
    Picture("mission");
    leave();
    WaitUntil([this] { return Front() == "HomeTop"; });
    Settle();
    EXPECT_TRUE(home()->isShow2DCharaImage);
    Picture("picture_again");
  }
}

TEST_F(GiftTest, TheListLeadsToEachCharacterAndTheirRanks) {
  Open<RoomGiftTop>();
  Picture("people");
  Tap("lst_CharaList/btn", 1);
  EXPECT_EQ(Front(), "RoomGiftCPLevelUp");
  Picture("from_list");
  TapFor("ToRoomGiftCPReward");
  EXPECT_EQ(Front(), "RoomGiftCPReward");
  Picture("ranks");
  GoBack();
  EXPECT_EQ(Front(), "RoomGiftCPLevelUp");
  // The button is found by its event and tapped by its name, so the way out on the screen is tried
  // and not the device's key.
  const auto buttons = Visitor::ButtonsInReach();
  const auto close = std::ranges::find(buttons, "[BACK]", &Visitor::Button::event);
  ASSERT_NE(close, buttons.end()) << "not everybody has a key for it";
  Tap(close->name);
  EXPECT_EQ(Front(), "RoomGiftTop");
}

TEST_F(GiftTest, WhoLetsGoHasChosenWhatWasShown) {
  Open<RoomGiftTop>();
  Tap("lst_CharaList/btn", 1);
  const auto& gift = *On<RoomGiftCPLevelUp>().FindGift(1);
  const engine::Vector2 plus = Visitor::PlacesOf("lst_GiftList/btn_Plus").at(1);
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Began, plus);
  PassSeconds(0.8);
  const int32_t chosen = gift.useItemNum;
  EXPECT_GT(chosen, 1);
  // With the stock used up the number would stand still anyway, and the checks after the release
  // would prove nothing. The last tap needs room for one more, too.
  ASSERT_LT(chosen, gift.haveItemNum);
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Ended, plus);
  Settle();
  EXPECT_EQ(gift.useItemNum, chosen);
  Tap("lst_GiftList/btn_Plus", 1);
  EXPECT_EQ(gift.useItemNum, chosen + 1);
}

TEST_F(GiftTest, NothingIsLeftToGiveOnceTheHighestRankIsReached) {
  Open<RoomGiftTop>();
  const auto friendship = CharaAt(UserManager::instance()->status->homeuitab_home_battle_cardid);
  GiftChoice gifts;
  ASSERT_TRUE(gifts.Start(friendship->charaid));
  gifts.Add(0, 1);
  ASSERT_TRUE(gifts.IsAnyChosen());
  // friendship points to the record that gifts reads again in Refresh, so writing the largest
  // experience here is enough to make the chosen 1 fall away.
  friendship->chara_exp = std::numeric_limits<int32_t>::max(); // another of the chosen kinds was enough
  gifts.Refresh();
  EXPECT_FALSE(gifts.IsAnyChosen());
}

} // namespace
