/*
 * Checks how the manager picks the event that is counted and how it finds the next step from a
 * reply. The fixture receives event 7, which is over, and event 8, which has two total_beats
 * entries. SetEventTopCache looks an event up in these records, while SendGetWorldStepupCountTop
 * clears the present step and fills the lists when the answer comes.
 */
#include <gmock/gmock.h>

#include "game/events/WorldStepupCountManager.h"
#include "records/player/Events.h"
#include "tests/data/player/PlayerDataTest.h"

namespace {

using testing::ElementsAre;

struct WorldStepupCountManagerTest : PlayerDataTest {
  WorldStepupCountManagerTest() {
    engine::SceneObject::Create("Managers").Add<WorldStepupCountManager>();
    Login();
    Receive(R"("event_top_cache":[{"modify":[
      {"event_topid":7,"schedule":{"start_time":1,"end_time":2},"total_beats":[{"eventid":701}]},
      {"event_topid":8,"total_beats":[{"eventid":801,"event_type":182},{"eventid":802,"event_type":181}],
       "relation_event_tops":[{"event_topids":[3,0]},{"event_topids":[3,4]}]}]}])");
  }
  static WorldStepupCountManager& manager() { return *WorldStepupCountManager::instance(); }
  static std::vector<int32_t> StepsOf(const auto& list) {
    std::vector<int32_t> steps;
    for (const auto& entry : list) steps.push_back(entry.step);
    return steps;
  }
};

} // namespace

TEST_F(WorldStepupCountManagerTest, KnowsWhatIsCounted) {
  manager().SetEventTopCache(8);
  // Of the two entries, the one with event type 181 is taken, though it comes second.
  EXPECT_EQ(manager().eventTotalBeatCache->eventid, 802);
  // The lists of related events are joined as they come. The 0 is left out, but the 3 that occurs
  // twice stays twice.
  EXPECT_THAT(manager().bannerInfos, ElementsAre(3, 3, 4));
  EXPECT_EQ(WorldStepupCountManager::GetAvailableEventId(), 801) << "7 is over";
  // An unknown event must clear what was held for event 8.
  manager().SetEventTopCache(9);
  EXPECT_FALSE(manager().eventTopCacheInfo || manager().eventTotalBeatCache);
}

TEST_F(WorldStepupCountManagerTest, FindsTheNextStep) {
  const auto fetch = [this](const std::string& reply) {
    manager().SendGetWorldStepupCountTop(8, {}, {});
    EXPECT_EQ(manager().nowStep, 0) << "until the server has answered";
    Answer("", reply);
  };
  // Steps come in any order and are sorted by number. The second list puts cleared ones last, so
  // 2, 3, 1, and the present step is the first that isn't cleared, here 2.
  fetch(R"({"stepups":[{"step":3,"rewards":[{},{}]},{"step":1,"is_clear":1},{"step":2}],)"
        R"("received_rewards":[{"step":2},{"step":1}]})");
  EXPECT_THAT(StepsOf(manager().stepInfo), ElementsAre(1, 2, 3));
  EXPECT_THAT(StepsOf(manager().sortedStepInfo), ElementsAre(2, 3, 1));
  EXPECT_THAT(StepsOf(manager().gotRewards), ElementsAre(1, 2));
  EXPECT_EQ(manager().nowStep, 2);
  EXPECT_TRUE(manager().showGotReward && manager().showRewardButton);

  fetch(R"({"stepups":[{"step":1,"is_clear":1,"rewards":[{}]}]})");
  // With every step cleared there is no next one, which gives -1; a reply without steps gives 0
  // instead.
  EXPECT_EQ(manager().nowStep, -1);
  EXPECT_FALSE(manager().showGotReward || manager().showRewardButton);
  fetch("{}");
  EXPECT_EQ(manager().nowStep, 0);
}
