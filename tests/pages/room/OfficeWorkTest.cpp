/*
 * Plays the office tab of the home page: slots, orders, parties, results and the ways in and out
 * between them. The view's dispatch state tells where the player is, the office manager holds
 * parties and slots, and the list of requests shows what the server was asked. Tests open the
 * office first, which also empties that list, then tap on and compare state, party and requests.
 * Refused or silenced calls and a restart check that client and server agree again afterwards. A
 * derived fixture repeats part of it for a new player who has a single card.
 */
#include "cards/CardManager.h"
#include "data/player/UserAccount.h"
#include "engine/device/Input.h"
#include "engine/ui/graphics/Text.h"
#include "game/room/OfficeWorkManager.h"
#include "game/session/GameManager.h"
#include "pages/home/HomeTop.h"
#include "pages/room/OfficeWorkDeckAutoBuild.h"
#include "pages/room/RoomOfficeWorkOrderListItem.h"
#include "pages/room/RoomOfficeWorkTopInfo.h"
#include "pages/room/RoomOfficeWorkTopInfoList.h"
#include "pages/shops/OfficeWorkMoneyShortcut.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "shared/room/RoomStageManager.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

namespace {

struct OfficeWorkTest : PageTest {
  using State = RoomOfficeWorkTopInfo::DispatchState;

  explicit OfficeWorkTest(Player player = Player::Grown) : PageTest(player) { HaveBeenHome(); }

  void OpenOffice() {
    // The tab travels as a value of the event that opens home, so no tap on the tabs is needed.
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(HomeManager::Tab::OfficeWork);
    PageManager::instance()->mainContext->Change("HomeTop", ev.obj());
    WaitUntil([] { return !PageManager::instance()->mainContext->isChanging; }); // its stage takes long
    Settle();
    // Drops what the opening asked for, so that tests count from an open office.
    Requests();
  }
  // Found anew at each call, so that no reference is kept across a change of page or a restart.
  RoomOfficeWorkTopInfo& View() const { return *On<HomeTop>().Object().GetBelow<RoomOfficeWorkTopInfo>(true); }
  State Now() const { return View().dispatchState(); }
  static OfficeWorkManager& Office() { return *OfficeWorkManager::instance(); }
  // Null when nobody is at work in the slot, which tests use as a plain yes or no. The slots are
  // static because the pointer may lead into them and has to outlive the call; the next call
  // replaces them, so use one result before asking for another.
  static const proto::OfficeWorkWorkerInfo* Work(int32_t slot) {
    static OfficeWorkManager::Slots slots;
    slots = OfficeWorkManager::officeWorkWorkerSlots();
    return OfficeWorkManager::WorkOf(slots, slot);
  }
  // Touches the room until they have said what they have to say.
  void ListenUntil(const std::function<bool()>& condition) {
    const engine::Vector2 room(200, 320);
    const auto touch = [room](engine::TouchPhase phase) { engine::Input::Current().TellTouch(0, phase, room); };
    // Touches begin at calls 0, 20, 40 and end at 10, 30, 50. The condition counts in calls 10 to
    // 19, 30 to 39 and so on, so the wait ends after a release and the next tap starts with no
    // finger left down.
    WaitUntil([&, frame = 0]() mutable {
      constexpr int pause = 10;
      const bool isDown = frame / pause % 2 == 0;
      if (frame++ % pause == 0) touch(isDown ? engine::TouchPhase::Began : engine::TouchPhase::Ended);
      return !isDown && condition(); // without a finger on the screen
    });
    Settle();
  }
  // What the server refuses is told, and can be done after all.
  void TryTwice(const std::string& method, const std::function<void()>& act) {
    // act runs twice and must be possible twice from the same place. The first run is refused: a
    // message appears, and once it is closed the state is as before. The second goes through, and
    // its outcome is left to the caller to check.
    const State before = Now();
    Refuse(method);
    act();
    EXPECT_EQ(Front(), "SystemMessage") << method;
    Tap("btn_Button1");
    EXPECT_EQ(Now(), before) << method;
    act();
  }
  // Whoever is back has something to say; then what there is to tell, up to the question whether the slot goes on.
  void Fetch(int32_t slot) {
    On<HomeTop>().SendEvent("FinishOfficeWork", slot);
    // Waiting for the flag to rise comes first; otherwise the wait for its fall further down could
    // end before anything was said.
    WaitUntil([] { return Office().isPlayResultEffect; });
    EXPECT_EQ(Now(), State::OrderResultInfo);
    // Where the room is drawn somebody speaks there. Once all words are there, the bubble says that they wait for a
    // touch.
    const auto& bubble = On<HomeTop>().go_OfficeWorkResultMessageText;
    // Ends when the bubble waits for a touch. Where no room is drawn, or when the speech is
    // already over, that may not happen, so both end the wait as well.
    WaitUntil([&] {
      const bool isWaiting = bubble->IsActive() && bubble->FindChild("touchmark")->IsActive();
      return isWaiting || !RoomStageManager::isValid() || !Office().isPlayResultEffect;
    });
    Picture("thanks");
    ListenUntil([] { return !Office().isPlayResultEffect; });
  }
  // Closes the result on the home page, then the dialogs that follow, and stops at the yes-or-no
  // question, which the caller answers. The list of support users has to be left by going back
  // instead. HasFailure is asked in both loops, so a tap that fails can't keep them running.
  void CloseResult() {
    while (Front() == "HomeTop" && !HasFailure()) Tap("btn_Close");
    while (Front() != "SystemYesNo" && !HasFailure()) {
      Front() == "RoomOfficeWorkSupportUserList" ? GoBack() : Tap("btn_Button1");
    }
  }
  // The first order that is posted, for whoever does it best.
  void Choose() {
    // Leaves a filled party on the order's page. Nobody has set out yet: that takes
    // btn_StartOrder.
    Tap("lst_OrderList/btn_Order");
    TapFor("QuickEditParty");
    TapFor("[OK]");
  }
  void Choose(int32_t slot) {
    Tap("lst_SlotList/btn_Order", size_t(slot));
    Choose();
  }
};

TEST_F(OfficeWorkTest, FromTheChoiceOfAnOrderToItsThanks) {
  OpenOffice();
  EXPECT_EQ(Now(), State::SlotList);
  Picture("slots");
  constexpr int32_t skillHelped = 12, findsMore = 2;
  // log is a pointer, so the values written through it reach the log that UpdateSlotList reads,
  // although Work returns a look at its own copy of the slots.
  Work(0)->log->progress_eventid = skillHelped;
  Work(0)->log->skillid = {findsMore};
  View().UpdateSlotList();
  const auto& message = View().Object().GetBelow<RoomOfficeWorkOrderListItem>()->txt_Message;
  EXPECT_THAT(message->GetText(), testing::HasSubstr("おみやげも見つけてくる")) << "what the skill does";
  Tap("lst_SlotList/btn_Order", 1); // still at work
  EXPECT_EQ(Now(), State::DispatchOrderInfo);
  EXPECT_EQ(Requests(), "GetOfficeWorkProgressLog");
  Picture("at_work");
  GoBack();

  // Refused first: after the message the player is back at the slots, and the same work can still
  // be fetched.
  Refuse("FinishOfficeWork");
  TapFor("FinishOfficeWork", 0);
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Now(), State::SlotList);
  // The refused request is dropped here, so the check after Fetch counts the successful one alone.
  Requests();
  Fetch(0);
  EXPECT_EQ(Requests(), "FinishOfficeWork");
  EXPECT_FALSE(On<HomeTop>().go_LeftDoors->IsActive()) << "whoever left now would never hear the rest";
  Picture("result");
  EXPECT_FALSE(Work(0));
  CloseResult();
  // Yes to the question whether the slot goes on, which leads to its orders. No, on btn_Button2,
  // would lead back to the slots.
  Tap("btn_Button1");
  EXPECT_EQ(Now(), State::OrderList);
  Picture("orders");

  Tap("lst_OrderList/btn_Order", 0);
  EXPECT_EQ(Now(), State::OrderInfo);
  Picture("order");
  Tap("btn_StartOrder");
  EXPECT_EQ(Now(), State::OrderInfo) << "nobody has been chosen";
  TapFor("QuickEditParty");
  Picture("by_itself");
  TapFor("[OK]");
  const auto party = Office().editParty(0);
  // 0 marks an empty place, so the automatic choice must have filled the whole party.
  EXPECT_EQ(std::ranges::count(party, 0), 0);
  Tap("btn_EditParty");
  EXPECT_EQ(Front(), "RoomOfficeWorkPartyCardList");
  // One card is taken out and the page left without [OK]; the party has to be the one noted
  // before.
  TapFor("RemoveChar");
  GoBack();
  WaitUntil([this] { return Front() == "HomeTop"; });
  Settle();
  EXPECT_EQ(Office().editParty(0), party) << "who goes back changes nothing";
  Requests();
  TryTwice("StartOfficeWork", [this] { Tap("btn_StartOrder"); });
  EXPECT_EQ(Requests(), "StartOfficeWork StartOfficeWork");
  ASSERT_TRUE(Work(0));
  EXPECT_EQ(Now(), State::SlotList);
  // The question is asked from a slot's point of view. A card at work in slot 0 is in no other
  // party for slot 0 itself, but it is for slot 1.
  EXPECT_FALSE(Office().IsInOtherParty(0, party[0]));
  EXPECT_TRUE(Office().IsInOtherParty(1, party[0]));
  Picture("sent");
}

TEST_F(OfficeWorkTest, ARefusedLogIsToldButMarksAskNothing) {
  OpenOffice();
  Refuse("GetOfficeWorkProgressLog");
  Tap("lst_SlotList/btn_Order", 1);
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Now(), State::DispatchOrderInfo) << "all else is there";
  GoBack();
  // Refused like the log above, but without a message: home stays in front and the orders open as
  // usual.
  Refuse("RemoveOfficeWorkOrderNew");
  Tap("lst_SlotList/btn_Order", 2);
  EXPECT_EQ(Front(), "HomeTop");
  EXPECT_EQ(Now(), State::OrderList);
}

TEST_F(OfficeWorkTest, ALookAtAnOrderLeavesTheListWhereItWas) {
  OpenOffice();
  Tap("lst_SlotList/btn_Order", 2);
  DynamicList& orders = *View().cmp_RoomOfficeWorkTopInfoList->lst_OrderList;
  // Going to the last order makes the list scroll. Were it too short for that, its content would
  // stay at y = 0 and the comparison at the end would hold for any list, hence the ASSERT.
  orders.FocusIndex(orders.settings.itemCount - 1, true);
  const engine::Vector2 place = orders.content->AnchoredPosition();
  ASSERT_GT(place.y, 0);
  Tap("lst_OrderList/btn_Order");
  EXPECT_EQ(Now(), State::OrderInfo);
  GoBack();
  EXPECT_EQ(Now(), State::OrderList);
  EXPECT_EQ(orders.content->AnchoredPosition(), place);
}

// Who had been chosen for it is free again, so nothing could be done with the order.
TEST_F(OfficeWorkTest, AnOrderIsLeftThoughTheOthersAreRefused) {
  OpenOffice();
  Tap("lst_SlotList/btn_Order", 2);
  Tap("lst_OrderList/btn_Order");
  // Going back from an order asks for the orders again, and that is the call refused here.
  Refuse("GetOfficeWorkOrderList");
  GoBack();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Now(), State::OrderList);
  Picture("refused_orders");
  GoBack();
  EXPECT_EQ(Now(), State::SlotList);
  // The usual way in has to work once more, down to the page of an order.
  Tap("lst_SlotList/btn_Order", 2);
  Tap("lst_OrderList/btn_Order");
  EXPECT_EQ(Now(), State::OrderInfo);
}

TEST_F(OfficeWorkTest, WithTooFewCoinsTheKeyTellsWhyItLooksShut) {
  OpenOffice();
  Tap("lst_SlotList/btn_Order", 2);
  // Twenty more than the player owns, so the price is out of reach whatever the account holds.
  Office().officeWorkOrderResetInfo.need_money = {int32_t(UserAccount::instance()->money()) + 20};
  Tap("btn_ResetOrder");
  Picture("too_few_coins");
  Requests();
  TapFor("[YES]");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  // The client itself sees that the coins don't suffice and says so; nothing is sent.
  EXPECT_EQ(Requests(), "");
}

TEST_F(OfficeWorkTest, CardsAreChosenOneByOne) {
  OpenOffice();
  Tap("lst_SlotList/btn_Order", 2);
  Tap("lst_OrderList/btn_Order", 0);
  Tap("btn_EditParty");
  Picture("cards");
  size_t card = 0; // those who are at work can't go
  // A card that can't go leaves the place at 0, and the next one is tried. card isn't reset
  // between the places: the second search starts behind the card that filled place 0, so
  // afterwards card - 1 is the button of the one in place 1.
  for (const int place : {0, 1}) {
    while (Office().editParty(2)[size_t(place)] == 0 && !HasFailure()) Tap("lst_DynamicElements/btn_Button", card++);
  }
  const auto party = Office().editParty(2);
  EXPECT_EQ(party[2], 0);
  // Place 0 is selected and the card of place 1 tapped. A party of {a, b, 0} becomes {b, a, 0};
  // nobody stands in it twice.
  TapFor("SelectSlot", 0);
  Tap("lst_DynamicElements/btn_Button", card - 1);
  EXPECT_EQ(Office().editParty(2)[0], party[1]) << "they change places";
  EXPECT_EQ(Office().editParty(2)[1], party[0]);
  TapFor("AllCheckSkillTag");
  Picture("good_at_it");
  TapFor("[OK]");
  WaitUntil([this] { return Front() == "HomeTop"; });
  Settle();
  EXPECT_EQ(Now(), State::OrderInfo) << "back at the same order";
  EXPECT_EQ(Office().editParty(2)[0], party[1]);
  Picture("chosen");
  Tap("btn_StartOrder");
  ASSERT_TRUE(Work(2));
  // The order of the party goes to the server as it is, so the card that was moved to the front
  // comes first.
  EXPECT_EQ(Work(2)->worker.assist_cards.at(0).assist_card_uniqid, party[1]);
}

TEST_F(OfficeWorkTest, TheChoiceOutlivesALookAroundButNotHomesKey) {
  OpenOffice();
  Tap("lst_SlotList/btn_Order", 2);
  Tap("lst_OrderList/btn_Order", 0);
  Tap("btn_EditParty");
  // Selected before the look at the filter. The card taken afterwards must land at index 2 and not
  // in the first empty place.
  TapFor("SelectSlot", 2);
  Tap("btn_SortFilter");
  EXPECT_EQ(Front(), "CharacterListSortFilter");
  GoBack();
  // Party{} is a party of zeros. Cards are tapped in turn until one is accepted.
  for (size_t card = 0; Office().editParty(2) == OfficeWorkManager::Party{} && !HasFailure(); card++) {
    Tap("lst_DynamicElements/btn_Button", card);
  }
  const auto party = Office().editParty(2);
  EXPECT_GT(party[2], 0) << "the place that was chosen before";

  std::shared_ptr<AssistCardInfo> card;
  // The party holds the player's own numbers of cards, while the event for the details wants the
  // card's general id, so it is looked up.
  ASSERT_TRUE(CardManager::instance()->GetCard(party[2], card));
  TapFor("CharacterLong", card->cardId());
  WaitUntil([this] { return Front() == "CharacterDetailTop_Quorin"; });
  Settle();
  GoBack();
  WaitUntil([this] { return Front() == "RoomOfficeWorkPartyCardList"; });
  Settle();
  EXPECT_EQ(Office().editParty(2), party);

  // Unlike the pages visited before, going home gives the choice up: the party is empty and the
  // office starts at its slots again.
  TapFor("HomeTab", int32_t(HomeManager::Tab::Home));
  WaitUntil([this] { return Front() == "HomeTop"; });
  Settle();
  EXPECT_TRUE(On<HomeTop>().go_Tab->IsActive());
  Tap("t_Tabs", 4);
  EXPECT_EQ(Office().editParty(2), OfficeWorkManager::Party{});
  EXPECT_EQ(Now(), State::SlotList);
}

TEST_F(OfficeWorkTest, ThreeComeHomeAtOnce) {
  OpenOffice();
  // Slots 0 and 1 are at work from the start, so with this one all three are.
  Choose(2);
  Tap("btn_StartOrder");
  ASSERT_TRUE(Work(1) && Work(2));
  // The hold needs a name, as a temporary one would be gone at the end of this line.
  const engine::Hold stays = GameManager::KeepFromHome(); // a new day may begin meanwhile
  // 5 * 60 minutes are five hours, enough for all three orders to be over.
  PassMinutes(5 * 60);
  Tap("lst_SlotList/btn_Order", 1); // the client hears of the time
  GoBack();
  Requests();
  Tap("btn_RecvAll");
  // One request fetches all three results.
  EXPECT_EQ(Requests(), "FinishOfficeWork");
  EXPECT_EQ(Now(), State::OrderResultInfo);
  Picture("all_results");
  for (int32_t slot = 0; slot < 3; slot++) EXPECT_FALSE(Work(slot));
  // Each success has its words for a while. What else these hours have brought is told later.
  const auto hearAll = [this] {
    WaitUntil([this] { return Front() == "HomeTop"; });
    Settle();
    EXPECT_EQ(Front(), "HomeTop");
    EXPECT_FALSE(GlobalMenu::Instance()->go_ControlMenu->IsActive());
  };
  hearAll();
  // Goes from the first result to the second, so the index moves from 0 to 1.
  TapFor("NextReward");
  hearAll();
  EXPECT_EQ(View().cmp_RoomOfficeWorkDispatchResultInfo->rewardIndex(), 1);
  Picture("next_result");
  CloseResult();
  Tap("btn_Button2");
  EXPECT_EQ(Now(), State::SlotList);
}

TEST_F(OfficeWorkTest, WhoIsCalledBackAndOrdersThatAreExchanged) {
  OpenOffice();
  const int64_t worker = Work(1)->worker.assist_cards.at(0).assist_card_uniqid;
  Tap("lst_SlotList/btn_Order", 1);
  // After a refusal the player is back at the work itself, so each try goes through the question
  // again.
  TryTwice("StopOfficeWork", [this] {
    Tap("btn_CancelButton");
    Picture("call_back");
    Tap("btn_Button1");
  });
  EXPECT_FALSE(Work(1));
  EXPECT_FALSE(Office().IsInOtherParty(0, worker));

  // The slot is free now, so the same button asks for orders where it had shown the work before.
  TryTwice("GetOfficeWorkOrderList", [this] { Tap("lst_SlotList/btn_Order", 1); });
  const auto ids = [] {
    std::vector<int64_t> orders;
    for (const auto& info : Office().officeWorkOrders) orders.push_back(info.order.office_work_orderid);
    return orders;
  };
  const std::vector<int64_t> before = ids();
  const int64_t money = UserAccount::instance()->money();
  Tap("btn_ResetOrder");
  ASSERT_EQ(Front(), "OfficeWorkMoneyShortcut");
  Picture("exchange");
  // The exchange stays open under the message, so the second try needs no more than the key
  // itself. It also stays open after the success, which is why GoBack follows.
  TryTwice("ResetOfficeWorkOrder", [this] { TapFor("[YES]"); });
  Picture("exchanged");
  GoBack();
  // Paid once: the refused try must not cost anything.
  EXPECT_EQ(UserAccount::instance()->money(), money - 500);
  EXPECT_NE(ids(), before);
  EXPECT_EQ(Now(), State::OrderList);

  Choose();
  // A party that is merely being chosen already blocks its cards for other slots. Leaving the tab
  // has to release them.
  const int64_t agreed = Office().editParty(1)[0];
  EXPECT_TRUE(Office().IsInOtherParty(0, agreed));
  TapFor("tab", int32_t(HomeManager::Tab::Home));
  EXPECT_FALSE(Office().IsInOtherParty(0, agreed)) << "who hasn't left is free for other slots";
}

TEST_F(OfficeWorkTest, TheWayBackIsThereAgainAfterAnotherPage) {
  OpenOffice();
  Tap("lst_SlotList/btn_Order", 1);
  // A copy, since the header shows another title while the other page is open.
  const std::string title = Header::Instance()->headerTitle;
  TapFor("CharaSet");
  EXPECT_NE(Header::Instance()->headerTitle, title);
  GoBack();
  EXPECT_EQ(Header::Instance()->headerTitle, title);
  Tap("btn_Back");
  EXPECT_EQ(Now(), State::SlotList);
}

struct NewPlayersOfficeWorkTest : OfficeWorkTest {
  NewPlayersOfficeWorkTest() : OfficeWorkTest(Player::New) {}
};

TEST_F(NewPlayersOfficeWorkTest, TheOnlyCardGoesToOnePlace) {
  OpenOffice();
  TapFor("LockOrderList", 2);
  EXPECT_EQ(Front(), "SystemMessageBelt") << "a locked place tells why";
  GoBack();
  TapFor("SelectOrderList", 0);
  constexpr int64_t onlyCard = 3;
  // The only card is put at place 1 first. The automatic choice has to move it, so {0, 3, 0}
  // becomes {3, 0, 0} and the card isn't counted at both places.
  Office().SetEditPartyAssistCard(0, 1, onlyCard); // as the player had chosen before
  Choose();
  EXPECT_EQ(Office().editParty(0), (OfficeWorkManager::Party{onlyCard}));
  Tap("btn_StartOrder");
  EXPECT_TRUE(Work(0));
}

// The room may still slide on to the next tab when a list begins to change.
TEST_F(OfficeWorkTest, WhoLeavesTheTabMeanwhileCanGoOn) {
  OpenOffice();
  TapFor("SelectOrderList", 2);
  // The state alone is awaited, without Settle, so that the change of tab falls into the movement.
  // No check follows, as the test is passed if everything comes to rest.
  WaitUntil([this] { return Now() == State::OrderList; });
  On<HomeTop>().SetActiveButton(int32_t(HomeManager::Tab::Home));
  Settle();
}

// The server has let them go, but the client never heard of it.
TEST_F(OfficeWorkTest, TheClientEndsWhileTheyLeave) {
  OpenOffice();
  Choose(2);
  const auto party = Office().editParty(2);
  KeepSilent("StartOfficeWork");
  On<HomeTop>().SendEvent("StartOfficeWork");
  // No answer will come that could be awaited, so the wait simply lasts for 31 calls.
  WaitUntil([frames = 0]() mutable { return ++frames > 30; });
  Restart();
  ASSERT_TRUE(Work(2));
  // After the restart the client knows of this work from the server alone, and the party must be
  // the one that was sent.
  EXPECT_EQ(Work(2)->worker.assist_cards.at(0).assist_card_uniqid, party[0]);
  OpenOffice();
  EXPECT_EQ(Now(), State::SlotList);
  EXPECT_TRUE(Office().IsInOtherParty(0, party[0]));

  Fetch(0);
  // The header is hidden while a result is shown. Leaving for another page with the result still
  // open has to bring it back.
  EXPECT_FALSE(Header::Instance()->isVisible());
  On<HomeTop>().SendEvent("ToFurniture"); // without a look at what they bring
  Settle();
  EXPECT_EQ(Front(), "RoomFurnitureSelect");
  EXPECT_TRUE(Header::Instance()->isVisible());
}

TEST_F(OfficeWorkTest, AllMenusLeadBackToTheChoice) {
  OpenOffice();
  Tap("lst_SlotList/btn_Order", 2);
  Tap("lst_OrderList/btn_Order", 0);
  Tap("btn_EditParty");
  for (size_t card = 0; Office().editParty(2) == OfficeWorkManager::Party{} && !HasFailure(); card++) {
    Tap("lst_DynamicElements/btn_Button", card);
  }
  const auto party = Office().editParty(2);
  // Opens the menu, goes to one of its entries and returns. The party must not have changed,
  // although it was never confirmed.
  const auto lookAt = [&](std::string_view menu, size_t index) {
    Tap("btn_SwitchMenu");
    Tap(menu, index);
    EXPECT_NE(Front(), "RoomOfficeWorkPartyCardList");
    GoBack();
    WaitUntil([this] { return Front() == "RoomOfficeWorkPartyCardList"; });
    Settle();
    EXPECT_EQ(Office().editParty(2), party);
  };
  lookAt("btn_Option", 0);
  constexpr size_t missions = 2;
  lookAt("feature", missions);
}

TEST_F(OfficeWorkTest, WhatIsHiddenHearsNoBackKey) {
  OpenOffice();
  Tap("lst_SlotList/btn_Order", 2);
  // With its display hidden the list must not take the back key, so the question about quitting
  // comes instead. Button2 declines it, and the list is still at the orders.
  TapFor("HideUI");
  GoBack();
  EXPECT_EQ(Front(), "SystemYesNo") << "whether to quit";
  Tap("btn_Button2");
  TapFor("HideBlocker");
  EXPECT_EQ(Now(), State::OrderList);
  // Shown again, the list does hear the key: it goes back to the slots, where the button of slot 2
  // can be tapped once more.
  GoBack();
  Tap("lst_SlotList/btn_Order", 2);
  EXPECT_EQ(Now(), State::OrderList);
}

} // namespace
