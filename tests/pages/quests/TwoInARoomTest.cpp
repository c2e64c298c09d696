#include <chrono>
#include <thread>

#include "battle/net/CoopRooms.h"
#include "engine/text/Numbers.h"
#include "game/decks/DeckManager.h"
#include "game/quests/CoopManager.h"
#include "pages/quests/QuestMultiRoom.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "shared/quests/StampBalloon.h"
#include "shared/quests/StampRoom.h"
#include "shared/quests/StampSlideMenu.h"
#include "tests/pages/OtherClient.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr int32_t greeting = 2;

// The friend: enters the room with that number, greets, and plays as long as nobody ends it.
int PlayAsFriend(const ChildProgram::Arguments& arguments) {
  const auto game = OtherClient::Play(arguments);

  CoopManager& coop = *CoopManager::instance();
  const auto enter = [](const MatchingManager::Room& room) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->objects.Add(std::make_shared<MatchingManager::Room>(room));
    PageManager::instance()->mainContext->Change("QuestMultiRoom", ev.obj());
  };
  const auto start = [&coop, enter](const CoopManager::Rooms& rooms) {
    coop.SetRoomInfo(rooms.at(0));
    coop.mode = BattleJoinType::Reserve;
    CoopRooms::StartCoop(WorkerType::Coop, coop.coopId(), coop.recentDeckId(), {{.success = {&coop, enter}}, {}});
  };
  const auto room = engine::ParseInt<int32_t>(OtherClient::WordOf(arguments));
  coop.SearchRoomByNumber(WorkerType::Coop, room.value_or(0), {&coop, start}, {});
  const auto palette = [] { return StampRoom::Current() ? StampRoom::Current()->stampSlideMenu() : nullptr; };
  game->Reaches([&] { return palette() != nullptr; });
  palette()->SendStamp(greeting);
  while (true) game->Frame();
}
const ChildProgram playAsFriend("friend in a room", &PlayAsFriend);

struct TwoInARoomTest : PageTest {
  int Members() const {
    const auto& rows = On<QuestMultiRoom>().playerInfoArray;
    return int(std::ranges::count_if(rows, [](const auto& row) { return row->view().userid() != 0; }));
  }
  bool IsGreeted() const {
    return std::ranges::any_of(On<QuestMultiRoom>().playerInfoArray,
                               [](const auto& row) { return !row->view().cmp_StampBalloonPool->playing().empty(); });
  }
  // A friend takes his time, and the room doesn't wait for ever.
  void WaitForFriend(const std::function<bool()>& condition) {
    WaitUntil([&condition] {
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
      return condition();
    });
  }
};

TEST_F(TwoInARoomTest, OneOfThemIsKilled) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->name = "ToCoop";
  PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
  Settle();
  Tap("swt_CoopMode/tab", 1);
  Tap("lst_QuestList/button");
  Tap("btn_StaminaUseButton");
  Tap("btn_BtnGrpMulti");
  ASSERT_EQ(Front(), "QuestMultiRoom");

  OtherClient other("friend in a room", Servers(), std::to_string(CoopManager::instance()->recentRoomNumber));
  WaitForFriend([this] { return Members() == 2 && IsGreeted(); });
  Settle();
  Picture("greeted");
  other.Kill();
  // Then there is nobody to set out with.
  WaitUntil([this] { return Members() == 1 && On<QuestMultiRoom>().go_BtnStartDisable->IsActive(); });
  Picture("alone");
  Tap("btn_Back"); // nothing holds the one who is left
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckQuestTop");
}

} // namespace
