#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <thread>
#include <vector>

#include "app/start/Visitor.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "engine/base/Hold.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/HomeTop.h"
#include "records/methods/Account.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "tests/pages/OtherClient.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

// Guests who touch whatever they find, in a short form. MINUTES=60 ./test Wander lets each of them go on that long, and
// shows every day of the four weeks.

namespace {

int Minutes() {
  const char* minutes = std::getenv("MINUTES");
  return minutes ? std::atoi(minutes) : 0;
}

void Wander(uint64_t seed, int seconds, int rest = 0) {
  Visitor::Send(engine::Format("wander={0}:{1}:{2}", Minutes() > 0 ? Minutes() * 60 : seconds, seed, rest));
}
bool HasGone() {
  return engine::World::Current().GetAll<Visitor>().empty();
}

double Patience() {
  return 300 + Minutes() * 600; // time passes slowly where much else runs
}

struct WanderTest : PageTest {
  explicit WanderTest(Player player = Player::Grown) : PageTest(player) { HaveBeenHome(); }

  // However curious the guests are, and though from the second one on each seventh request of a kind is refused.
  void ThereIsAWayBackFromEverywhere() {
    engine::Application application;
    const engine::ScopedValue usedApplication(engine::Application::replacement, &application);
    Open<HomeTop>();
    for (const uint64_t guest : {1, 2, 3}) {
      SCOPED_TRACE(guest);
      if (guest == 2) RefuseEvery(7, true); // the start asks three times in a row
      Wander(guest, 20);
      WaitUntil(&HasGone, Patience());
      Settle();
      EXPECT_TRUE(Front() == "HomeTop" || Front() == "TitleTop") << "but on " << Front();
      EXPECT_FALSE(application.IsQuitting()) << "the guest has left the game";
    }
  }

  // The player starts the game and agrees to all that is told before home is there.
  void ComeHome() {
    Restart();
    PageManager::instance()->mainContext->Change("HomeTop");
    Settle();
    Visitor::Send("home");
    WaitUntil(&HasGone, Patience());
  }
  static std::string Possessions() {
    const auto& mine = DiffResultDataManagerGen::Current();
    int64_t things = 0;
    for (const auto& item : mine.user_item()) things += item->num;
    return engine::Format("{0} gems, {1} things, {2} presents", mine.user()->paypoint_free, things,
                          mine.user_present_box_count_cache()->count);
  }
};

struct NewcomerWanderTest : WanderTest {
  NewcomerWanderTest() : WanderTest(Player::New) {}
};

// Where all is open, much is shown for the first time: the first team of a kind, a list without rows.
struct PoorWanderTest : WanderTest {
  PoorWanderTest() : WanderTest(Player::Poor) {}
};

TEST_F(WanderTest, ThereIsAWayBackFromEverywhere) {
  ThereIsAWayBackFromEverywhere();
}
TEST_F(NewcomerWanderTest, ThereIsAWayBackFromEverywhere) {
  ThereIsAWayBackFromEverywhere();
}
TEST_F(PoorWanderTest, ThereIsAWayBackFromEverywhere) {
  ThereIsAWayBackFromEverywhere();
}

// The guest rests on each page: what blocks one that nobody touches is an error in the log.
TEST_F(WanderTest, OverASlowLineNobodyWaitsForWhatNobodyAskedFor) {
  Open<HomeTop>();
  SlowDown();
  Wander(4, 60, 3);
  WaitUntil(&HasGone, Patience());
}

TEST_F(WanderTest, AVisitorComesHomeThoughTheDayChanges) {
  Open<HomeTop>();
  PassDays(1);
  SocialsvProtoGen::SendQuietly(proto::ActiveSendData());
  WaitUntil([this] { return Front() == "SystemEditButtonMessage"; });
  Visitor::Send("home");
  WaitUntil(&HasGone, Patience());
  EXPECT_EQ(Front(), "HomeTop");
}

TEST_F(WanderTest, AVisitorGoesOnWhenTheBattleIsUnderMaintenance) {
  Open<HomeTop>();
  Refuse("StartStory", Page::MaintenanceCode);
  Visitor::Send("battle=100010101");
  WaitUntil(&HasGone, Patience());
}

// Events come and go, seasons end, passes run out.
TEST_F(WanderTest, EachDayOfFourWeeksIsPaidOnceAndLeadsHome) {
  constexpr int last = 28;
  const int step = Minutes() > 0 ? 1 : 14;
  for (int day = step; day <= last; day += step) {
    SCOPED_TRACE(day);
    PassDays(step);
    ComeHome();
    const std::string possessions = Possessions();
    ComeHome();
    EXPECT_EQ(Possessions(), possessions) << "the day has been paid";
    Visitor::Send(engine::Format("wander=10:{0}", day));
    WaitUntil(&HasGone, Patience());
  }
}

int WanderAsFriend(const ChildProgram::Arguments& arguments) {
  const auto game = OtherClient::Play(arguments);
  PageManager::instance()->mainContext->Change("HomeTop");
  Visitor::Send("home,wander=86400:" + OtherClient::WordOf(arguments));
  const Quietness quietness;
  while (!testing::Test::HasFailure()) game->Frame();
  return 1;
}
const ChildProgram wanderAsFriend("friend who wanders", &WanderAsFriend);

// Both are ended in the middle of whatever they do, and come back.
TEST_F(WanderTest, TwoClientsGoOnHoweverOftenOneOfThemEnds) {
  for (const uint64_t round : {1, 2}) {
    SCOPED_TRACE(round);
    const OtherClient other("friend who wanders", Servers(), std::to_string(round));
    Wander(round, 15);
    WaitUntil(
        [] {
          std::this_thread::sleep_for(std::chrono::milliseconds(5)); // the friend needs time, too
          return HasGone();
        },
        Patience());
    ComeHome();
  }
}

} // namespace
