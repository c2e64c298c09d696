#include <chrono>
#include <csignal>
#include <cstdlib>
#include <thread>

#include <spawn.h>
#include <sys/wait.h>

#include "battle/net/CoopRooms.h"
#include "engine/text/Numbers.h"
#include "game/decks/DeckManager.h"
#include "game/quests/CoopManager.h"
#include "pages/quests/QuestMultiRoom.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "shared/quests/StampBalloon.h"
#include "shared/quests/StampRoom.h"
#include "shared/quests/StampSlideMenu.h"
#include "tests/ChildProgram.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr int32_t greeting = 2;

// The friend: enters the room with that number, greets, and plays as long as nobody ends it.
int PlayAsFriend(const ChildProgram::Arguments& arguments) {
  setenv("TEST_TMPDIR", arguments[0].c_str(), 1);
  servers::Addresses servers;
  servers.login = arguments[1];
  servers.accounts = arguments[2];
  RunningGame game(RunningGame::Player::Grown, servers);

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
  coop.SearchRoomByNumber(WorkerType::Coop, engine::ParseInt<int32_t>(arguments[3]).value_or(0), {&coop, start}, {});
  const auto palette = [] { return StampRoom::Current() ? StampRoom::Current()->stampSlideMenu() : nullptr; };
  game.Reaches([&] { return palette() != nullptr; });
  palette()->SendStamp(greeting);
  while (true) game.Frame();
}
const ChildProgram playAsFriend("friend in a room", &PlayAsFriend);

// A client in a process of its own.
class Friend {
 public:
  Friend(const servers::Addresses& servers, int32_t room) {
    std::string words[] = {"tests",       "--child",        "friend in a room",  testing::TempDir() + "friend/",
                           servers.login, servers.accounts, std::to_string(room)};
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    posix_spawn(&process_, "/proc/self/exe", nullptr, nullptr, arguments.data(), environ);
  }
  ~Friend() { Kill(); }
  void Kill() {
    if (process_ == 0) return;
    kill(process_, SIGKILL);
    waitpid(std::exchange(process_, 0), nullptr, 0);
  }

 private:
  pid_t process_ = 0;
};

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

  Friend other(Servers(), CoopManager::instance()->recentRoomNumber);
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
