/*
 * Checks the announcement page of running events: after a return to home it comes up once for an
 * event, and its button leads to the page that fits the event's story type. Both tests take the
 * open events from the player's cached list. The first deletes the remembered marks, builds the
 * list of news and counts the pages that follow; the second opens the announcement directly by
 * event id.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/HomeManager.h"
#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/events/EventInformation.h"
#include "pages/home/HomeTop.h"
#include "records/methods/Account.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

using EventTop = std::shared_ptr<proto::EventTopCacheInfo>;

struct EventInformationTest : PageTest {
  EventInformationTest() { HaveBeenHome(); }

  static std::vector<EventTop> Running() {
    std::vector<EventTop> running;
    for (const EventTop& event : DiffResultDataManagerGen::Current().event_top_cache()) {
      if (EventTopCacheInfoEx::IsOpen(*event)) running.push_back(event);
    }
    return running;
  }
  // Gives the first open event of this type in the order of the cache, or null when none is open,
  // so the caller has to check before use.
  static EventTop Find(EventStoryType type) {
    for (const EventTop& event : Running()) {
      if (EventTopCacheInfoEx::GetEventStoryType(event.get()) == type) return event;
    }
    return nullptr;
  }
  EventInformation& Announce(const EventTop& event) {
    return Open<EventInformation>([&event] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->id = event->event_topid;
      PageManager::instance()->mainContext->Change("EventInformation", ev.obj());
    });
  }
};

} // namespace

TEST_F(EventInformationTest, HomeTellsOfEachEventOnce) {
  Open<HomeTop>();
  EXPECT_EQ(Front(), "HomeTop") << "everything has been told";
  // The marks must go before the list is built, or no event would be news and the count of told
  // pages would stay at zero.
  for (const EventTop& event : Running()) {
    PlayerPrefsWrapper::DeleteKey(EventTopCacheInfoEx::GetEventInformationCheckedTypeKey(*event));
  }
  PageManager::instance()->mainContext->Change("ProfileTop");
  Settle();
  HomeManager::instance()->CreateEventInformationList();
  const size_t news = HomeManager::instance()->eventInformations.size();
  GoBack();
  size_t told = 0;
  // Closing one announcement brings up the next and, after the last, home, so the loop ends by
  // itself.
  for (; Front() == "EventInformation"; told++) {
    Picture("told_" + std::to_string(told));
    Tap("btn_Close");
  }
  EXPECT_EQ(told, news);
  EXPECT_GT(told, 0u);
  EXPECT_EQ(Front(), "HomeTop");
  HomeManager::instance()->CreateEventInformationList();
  EXPECT_TRUE(HomeManager::instance()->eventInformations.empty());

  // Held until the test ends, since the days that pass below would otherwise lead home.
  const engine::Hold stays = GameManager::KeepFromHome();
  PassDays(28); // all events stand as they did, but have begun anew
  SocialsvProtoGen::SendQuietly(proto::ActiveSendData());
  Settle();
  HomeManager::instance()->CreateEventInformationList();
  // A mark from an event's earlier run must not silence its next one.
  EXPECT_EQ(HomeManager::instance()->eventInformations.size(), news);
}

TEST_F(EventInformationTest, TheEventIsOneTouchAway) {
  Open<HomeTop>();
  const struct {
    EventStoryType type;
    const char* page;
  } doors[]{{EventStoryType::StoryEventPoint, "QuestSelectTop"},
            {EventStoryType::PanelMission, "MissionTop_Quorin"},
            {EventStoryType::Story, "QuestSelectTop"}};
  for (const auto& [type, page] : doors) {
    const EventTop event = Find(type);
    ASSERT_TRUE(event) << page;
    Announce(event);
    Tap("btn_ToEvent");
    EXPECT_EQ(Front(), page) << event->name;
    Picture(event->name);
    // Back to home, so that the next announcement starts from the same place.
    PageManager::instance()->mainContext->Change("HomeTop");
    Settle();
  }
}
