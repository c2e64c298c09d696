/*
 * Checks how monitors borrow scenes from a limited stock and fade their picture. A monitor takes
 * an item with a camera and a root object, and its destruction gives the item back for the next
 * one. Show and Hide work over several frames.
 */
#include "tests/ui/navigation/PageDesk.h"
#include "ui/root/Monitor.h"

namespace {

struct MonitorTest : PageDesk {
  Monitor& Make() {
    auto& object = engine::SceneObject::Create("monitor", canvas.gameObject.Get());
    object.Add<engine::RectTransform>().SetSizeDelta({40, 30});
    return object.Add<Monitor>();
  }
  CanvasItem canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
};

TEST_F(MonitorTest, BorrowsASceneOfItsOwn) {
  std::vector<Monitor*> monitors;
  for (int i = 0; i < MonitorSceneContainer::capacity; i++) monitors.push_back(&Make());
  // Copied, because the monitor that holds the item is destroyed below and the values are compared
  // afterwards.
  const MonitorItem tenth = monitors[9]->GetMonitorItem();
  EXPECT_EQ(tenth.rootObject->LocalPosition(), engine::Vector3(25, -75, 0));
  EXPECT_EQ(tenth.camera->Object().Layer(), 7);
  EXPECT_FALSE(Make().IsEnabled()) << "there are no more";

  // What was put into the borrowed scene goes with its monitor, so the next borrower gets the same
  // root object, number 9, without it.
  const engine::Ref<engine::SceneObject> shown = &engine::SceneObject::Create("shown", tenth.rootObject.Get());
  engine::DestroyNow(&monitors[9]->Object());
  EXPECT_FALSE(shown);
  const MonitorItem& next = Make().GetMonitorItem();
  EXPECT_EQ(next.rootObject, tenth.rootObject);
  EXPECT_EQ(next.id, 9);
}

TEST_F(MonitorTest, FadesInAndOut) {
  Monitor& monitor = Make();
  const auto& camera = monitor.GetMonitorItem().camera;
  monitor.Show();
  EXPECT_EQ(camera->target.Get(), monitor.renderTexture());
  EXPECT_EQ(monitor.renderTexture()->Size(), engine::Vector2(40, 30));
  Settle(2);
  EXPECT_LT(monitor.GetColor().a, 1);
  Settle(10);
  EXPECT_EQ(monitor.GetColor().a, 1);

  int hidden = 0;
  monitor.Hide({&monitor, [&] { hidden++; }});
  Settle(1);
  // A running fade-out isn't turned back by this: the monitor ends hidden and the callback runs
  // once.
  monitor.Show(); // it still counts as shown
  Settle(10);
  EXPECT_EQ(hidden, 1);
  EXPECT_FALSE(monitor.isShow());
  EXPECT_FALSE(camera->IsEnabled());
  monitor.Hide({&monitor, [&] { hidden++; }});
  EXPECT_EQ(hidden, 2) << "nobody waits for what is hidden";

  monitor.Show(true);
  // Going inactive drops the texture but not the wish to be shown, so activation brings the
  // picture back without another Show.
  monitor.Object().SetActive(false);
  EXPECT_FALSE(monitor.renderTexture());
  monitor.Object().SetActive(true);
  EXPECT_TRUE(monitor.isShow());
  EXPECT_TRUE(camera->IsEnabled());
  EXPECT_GT(monitor.GetColor().a, 0.9f);
}

} // namespace
