/*
 * Plays cooperative rooms with two clients, the test itself and a child program that OtherClient
 * starts under its registered name. One child joins a room by number and sends a stamp, the other
 * hosts a room and leaves once a battle has its players; both then play frames until they are
 * ended from outside. The tests wait for what the other side does and check the rows, balloons and
 * stamps of QuestMultiRoom. The last test needs no second client and looks at the stamps alone.
 */
#include <chrono>
#include <thread>

#include "battle/net/CoopRooms.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/net/InGameUserHandler.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "data/tables/SceneTables.h"
#include "engine/text/Numbers.h"
#include "game/decks/DeckManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "pages/quests/QuestMultiRoom.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "shared/quests/StampBalloon.h"
#include "shared/quests/StampLog.h"
#include "shared/quests/StampRoom.h"
#include "shared/quests/StampSlideMenu.h"
#include "tests/pages/OtherClient.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr int32_t greeting = 2;

// Joins in three steps, each begun by the success of the one before: the search by number, the
// start with the first room found, and the change to the room's page with that room in its event.
// The callbacks may run after the return, so callers wait for the outcome. At least one room must
// be found, as rooms.at(0) is taken unasked.
void EnterRoom(int32_t number) {
  CoopManager& coop = *CoopManager::instance();
  const auto enter = [](const MatchingManager::Room& room) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(room);
    PageManager::instance()->mainContext->Change("QuestMultiRoom", ev.obj());
  };
  const auto start = [&coop, enter](const CoopManager::Rooms& rooms) {
    StoryManager::instance()->Choose({.battle = WorkerType::Coop, .coop = ToPlay::Coop(rooms.at(0))});
    CoopRooms::StartCoop(WorkerType::Coop, coop.coopId(), coop.recentDeckId(), {{.success = {&coop, enter}}, {}});
  };
  coop.SearchRoomByNumber(WorkerType::Coop, number, {&coop, start}, {});
}

// The friend: enters the room with that number, greets, and plays as long as nobody ends it.
int PlayAsFriend(const ChildProgram::Arguments& arguments) {
  const auto game = OtherClient::Play(arguments);
  // OneOfThemIsKilled passes the number of its own room as the word; what can't be read as a
  // number becomes 0.
  EnterRoom(engine::ParseInt<int32_t>(OtherClient::WordOf(arguments)).value_or(0));
  // Looked up anew at each call, since there is no current StampRoom before the room is entered;
  // null means not yet.
  const auto palette = [] { return StampRoom::Current() ? StampRoom::Current()->stampSlideMenu() : nullptr; };
  game->Reaches([&] { return palette() != nullptr; });
  palette()->SendStamp(greeting);
  while (true) game->Frame();
}
const ChildProgram playAsFriend("friend in a room", &PlayAsFriend);

// A host who goes as soon as somebody comes.
int LeaveFriends(const ChildProgram::Arguments& arguments) {
  const auto game = OtherClient::Play(arguments);
  constexpr int32_t quest = 1000101;
  ToPlay::Coop room;
  room.coopid = quest;
  room.mode = BattleJoinType::Create;
  StoryManager::instance()->Choose({.battle = WorkerType::Coop, .coop = room});
  CoopRooms::StartCoop(WorkerType::Coop, quest, CoopManager::instance()->recentDeckId(), {});
  constexpr int hostGuestAndEnemies = 3;
  // The battle comes into being while frames go by, so each part is asked for only when the one
  // before it exists. The enemies count as a player too: a host alone makes two, and the guest is
  // the third.
  game->Reaches([] {
    return InGameManager::isValid() && InGameManager::instance()->entities &&
           InGameManager::instance()->entities->players.Count() == hostGuestAndEnemies;
  });
  // The frames after this keep the program alive, so the guest meets a host who has left and not
  // one whose program has ended.
  InGameManager::instance()->actionsvClient->ownUserHandler->SendLeave({});
  while (true) game->Frame();
}
const ChildProgram leaveFriends("host who leaves", &LeaveFriends);

struct TwoInARoomTest : PageTest {
  void OpenRoom() {
    PageManager::instance()->mainContext->Change("QuestSelectTop", PageEvent::Make(nullptr, "ToCoop").obj());
    Settle();
    Tap("swt_CoopMode/tab", 1);
    Tap("lst_QuestList/button");
    Tap("btn_StaminaUseButton");
    Tap("btn_BtnGrpMulti");
    // A failed assertion ends only OpenRoom; the test that called it goes on.
    ASSERT_EQ(Front(), "QuestMultiRoom");
  }
  // A row without a member has the user id 0, so rows with the ids 7, 9 and 0 make two members.
  int Members() const {
    const auto& rows = On<QuestMultiRoom>().playerInfoArray;
    return int(std::ranges::count_if(rows, [](const auto& row) { return row->view().userid() != 0; }));
  }
  // One balloon in one row is enough, whoever sent it. OneOfThemIsKilled sends no stamp itself, so
  // there it must be the friend's.
  bool IsGreeted() const {
    return std::ranges::any_of(On<QuestMultiRoom>().playerInfoArray,
                               [](const auto& row) { return !row->view().cmp_StampBalloonPool->playing().empty(); });
  }
  // A friend takes their time, and the room doesn't wait for ever.
  void WaitForFriend(const std::function<bool()>& condition) {
    // The 20 ms are real time, in which the other client can act between two looks.
    WaitUntil([&condition] {
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
      return condition();
    });
  }
};

TEST_F(TwoInARoomTest, OneOfThemIsKilled) {
  OpenRoom();
  OtherClient other("friend in a room", Servers(), std::to_string(CoopManager::instance()->recentRoomNumber));
  WaitForFriend([this] { return Members() == 2 && IsGreeted(); });
  Settle();
  Picture("greeted");
  // The friend sends no leave message before this, so the room has to notice the loss by itself.
  other.Kill();
  // Then there is nobody to set out with.
  WaitUntil([this] { return Members() == 1 && On<QuestMultiRoom>().go_BtnStartDisable->IsActive(); });
  Picture("alone");
  Tap("btn_Back"); // nothing holds the one who is left
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_FALSE(InGameManager::isValid());
}

// The guest's room is still opening then.
TEST_F(TwoInARoomTest, TheHostLeavesWhenSomebodyComes) {
  // The host doesn't tell the test its number, so the test counts on the first room having this
  // one.
  constexpr int32_t firstRoom = 107919;
  OtherClient host("host who leaves", Servers());
  CoopManager& coop = *CoopManager::instance();
  bool isThere = false, isAsked = false;
  WaitForFriend([&] {
    // At most one search is under way: the first look sets isAsked, and an error clears it, so
    // that the next look asks again.
    if (!isThere && !std::exchange(isAsked, true)) {
      coop.SearchRoomByNumber(WorkerType::Coop, firstRoom,
                              {&coop, [&](const CoopManager::Rooms& rooms) { isThere = !rooms.empty(); }},
                              {&coop, [&](int64_t, const std::string&) { isAsked = false; }});
    }
    return isThere;
  });
  EnterRoom(firstRoom);
  WaitForFriend([this] { return Front() == "SystemMessage"; });
  Picture("broken");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "QuestSelectTop");
  EXPECT_FALSE(InGameManager::isValid());
  OpenRoom(); // nothing keeps the guest from another one
}

TEST_F(TwoInARoomTest, WhoWaitsAloneHasStampsForAll) {
  OpenRoom();
  Tap("btn_StampButton");
  Tap("swt_Tab/tab", 2);
  Picture("thanks");
  // Each stamp takes two taps, so these four send the two that are counted below.
  for (const size_t stamp : {0, 0, 1, 1}) Tap("lst_StampSlideMenuList/cmp_btn", stamp); // the first tap chooses it
  const auto& sent = StampRoom::Current()->stampLog;
  ASSERT_EQ(sent.size(), 2u);
  for (const StampRoom::StampLog& one : sent) EXPECT_EQ(StampContainer::Find(one.stampid)->category, "お礼");

  const auto& balloons = On<QuestMultiRoom>().playerInfoArray[0]->view().cmp_StampBalloonPool->playing();
  ASSERT_EQ(balloons.size(), 2u);
  EXPECT_TRUE(balloons[0]->go_PlayerName->IsActive()) << "whose it is";
  PassSeconds(0.3);
  // Only the distance matters here, whichever side the older balloon moves to.
  EXPECT_GE(std::abs(balloons[0]->Object().LocalPosition().x - balloons[1]->Object().LocalPosition().x), 100)
      << "the older one moves aside";
  Picture("balloons");

  StampLog& log = *StampRoom::Current()->stampSlideMenu()->cmp_StampLog;
  const auto height = [&log] { return log.Get<engine::RectTransform>()->Size().y; };
  const float folded = height();
  Tap("btn_ToggleButton");
  PassSeconds(0.3);
  EXPECT_GT(height(), folded + 100);
  Picture("log");

  // Adds copies of the first entry straight to the room's log, has the list take them in, and
  // returns how far its content is scrolled. The copy is made first, so that the value doesn't lie
  // in the vector that grows.
  const auto placeAfter = [&](size_t more) {
    std::vector<StampRoom::StampLog>& stamps = StampRoom::Current()->stampLog;
    stamps.insert(stamps.end(), more, StampRoom::StampLog(stamps.front()));
    log.OnAddStampLog();
    Settle();
    return log.lst_List->content->AnchoredPosition().y;
  };
  const float newest = placeAfter(10);
  EXPECT_GT(placeAfter(1), newest) << "who reads the newest ones follows them";
  // The log holds thirteen entries by now, two sent and eleven added, so index 2 is well away from
  // the newest.
  log.lst_List->FocusIndex(2, true);
  Settle();
  const float read = log.lst_List->content->AnchoredPosition().y;
  // Were this 0, the equality below could also mean that the list had merely gone back to its
  // start.
  EXPECT_GT(read, 0);
  EXPECT_EQ(placeAfter(1), read) << "who has scrolled up stays there";
}

} // namespace
