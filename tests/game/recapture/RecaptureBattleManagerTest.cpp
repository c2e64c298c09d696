#include "game/recapture/RecaptureBattleManager.h"
#include "tests/app/GameDesk.h"
#include "ui/effects/Transitions.h"

namespace {

struct RecaptureBattleManagerTest : GameDesk {
  RecaptureBattleManagerTest() : GameDesk({"HomeTop"}) {
    engine::SceneObject::Create("Managers").Add<RecaptureBattleManager>();
    Login();
  }
};

// Until somebody has explained the event to the player.
TEST_F(RecaptureBattleManagerTest, TheWayIntoRecaptureBattlesIsSpecial) {
  engine::SceneObject::Create("Transitions").Add<Transitions>();
  Receive(
      R"("event_top_cache":[{"modify":[{"event_topid":3,"recapture_battle":[{}],"sub_tutorials":[{"eventid":30}]}]}])");
  auto& context = *pages->normalContext;
  const PageSceneData town{.name = "Home"}, event{.name = "RecaptureBattle"};
  const PageData page;
  PageHierarchy::Data before;
  before.sceneData = &town;
  const auto typeOf = [&](const PageSceneData& next) {
    Transitions::OnBeforeFadeOut(context, &before, &next, &page);
    return context.TakeFadeType();
  };
  EXPECT_EQ(typeOf(event), 0) << "nobody knows of the event";
  RecaptureBattleManager::instance()->UpdateCache();
  EXPECT_EQ(typeOf(town), 0);
  EXPECT_EQ(typeOf(event), int(TransitionType::RecaptureBattle));
  Receive(R"("user_event":[{"modify":[{"eventid":30}]}])");
  EXPECT_EQ(typeOf(event), 0);
}

} // namespace
