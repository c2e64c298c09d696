#include "app/start/Visitor.h"
#include "engine/objects/World.h"
#include "pages/home/HomeTop.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct WanderTest : PageTest {
  WanderTest() { HaveBeenHome(); }

  // Where no further key helps, the way ends at home or at the title.
  void GoBackToTheDoor() {
    constexpr int betweenKeys = 20;
    int frames = 0;
    WaitUntil([&] {
      if (Front() == "HomeTop" || Front() == "TitleTop") return true;
      if (++frames % betweenKeys == 0) PageManager::instance()->OnBackKey();
      return false;
    });
  }
};

} // namespace

// However impatient the guest is, and though the servers refuse every second request.
TEST_F(WanderTest, ThereIsAWayBackFromEverywhere) {
  Open<HomeTop>();
  RefuseEverySecond();
  for (const std::string guest : {"wander=20:1", "wander=20:2", "wander=20:3"}) {
    SCOPED_TRACE(guest);
    Visitor::Send(guest);
    WaitUntil([] { return engine::World::Current().GetAll<Visitor>().empty(); });
    GoBackToTheDoor();
  }
}
