#include "engine/device/Input.h"
#include "game/room/OfficeWorkManager.h"
#include "pages/home/HomeTop.h"
#include "pages/room/OfficeWorkDeckAutoBuild.h"
#include "pages/room/RoomOfficeWorkPartyCardList.h"
#include "pages/room/RoomOfficeWorkTopInfo.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct OfficeWorkTest : PageTest {
  using State = RoomOfficeWorkTopInfo::DispatchState;

  OfficeWorkTest() { HaveBeenHome(); }

  void OpenOffice() {
    const PageEvent::Var ev = PageEvent::Make();
    ev->ints.Add(int32_t(HomeManager::Tab::OfficeWork));
    PageManager::instance()->mainContext->Change("HomeTop", ev.obj());
    WaitUntil([] { return !PageManager::instance()->mainContext->isChanging; }); // its stage takes long
    Settle();
    Requests();
  }
  RoomOfficeWorkTopInfo& View() const { return *On<HomeTop>().Object().GetBelow<RoomOfficeWorkTopInfo>(true); }
  State Now() const { return View().dispatchState(); }
  static OfficeWorkManager& Office() { return *OfficeWorkManager::instance(); }
  static const proto::OfficeWorkWorkerInfo* Work(int32_t slot) {
    static OfficeWorkManager::Slots slots;
    slots = OfficeWorkManager::officeWorkWorkerSlots();
    return OfficeWorkManager::WorkOf(slots, slot);
  }
  // Touches the room until they have said what they have to say.
  void ListenUntil(const std::function<bool()>& condition) {
    WaitUntil([&, frame = 0]() mutable {
      constexpr int pause = 10;
      const engine::Vector2 room(200, 320);
      const auto phase = frame / pause % 2 == 0 ? engine::TouchPhase::Began : engine::TouchPhase::Ended;
      if (frame++ % pause == 0) engine::Input::Current().TellTouch(0, phase, room);
      return condition();
    });
  }
};

TEST_F(OfficeWorkTest, FromTheChoiceOfAnOrderToItsThanks) {
  OpenOffice();
  EXPECT_EQ(Now(), State::SlotList);
  Picture("slots");
  Tap("lst_SlotList/btn_Order", 1); // still at work
  EXPECT_EQ(Now(), State::DispatchOrderInfo);
  EXPECT_EQ(Requests(), "GetOfficeWorkProgressLog");
  Picture("at_work");
  GoBack();

  On<HomeTop>().SendEvent("FinishOfficeWork", 0); // back again, and who asked has something to say
  WaitUntil([] { return Office().isPlayResultEffect; });
  EXPECT_EQ(Requests(), "FinishOfficeWork");
  EXPECT_EQ(Now(), State::OrderResultInfo);
  ListenUntil([] { return !Office().isPlayResultEffect; });
  Settle();
  Picture("result");
  EXPECT_FALSE(Work(0));
  while (Front() == "HomeTop") Tap("btn_Close");
  while (Front() != "SystemYesNo") Tap("btn_Button1"); // what else there is to tell
  Tap("btn_Button1");
  EXPECT_EQ(Now(), State::OrderList);
  Picture("orders");

  Tap("lst_OrderList/btn_Order", 0);
  EXPECT_EQ(Now(), State::OrderInfo);
  Picture("order");
  Tap("btn_StartOrder");
  EXPECT_EQ(Now(), State::OrderInfo) << "nobody has been chosen";
  On<HomeTop>().SendEvent("QuickEditParty");
  Settle();
  Picture("by_itself");
  On<OfficeWorkDeckAutoBuild>().SendEvent("[OK]");
  Settle();
  const auto party = Office().editParty(0);
  EXPECT_EQ(std::ranges::count(party, 0), 0);
  Refuse("StartOfficeWork");
  Requests();
  Tap("btn_StartOrder");
  EXPECT_EQ(Front(), "SystemMessage");
  EXPECT_EQ(Office().editParty(0), party) << "the choice stays";
  Tap("btn_Button1");
  Tap("btn_StartOrder");
  EXPECT_EQ(Requests(), "StartOfficeWork StartOfficeWork");
  ASSERT_TRUE(Work(0));
  EXPECT_EQ(Now(), State::SlotList);
  EXPECT_FALSE(Office().IsInOtherParty(0, party[0]));
  EXPECT_TRUE(Office().IsInOtherParty(1, party[0]));
  Picture("sent");
}

} // namespace
