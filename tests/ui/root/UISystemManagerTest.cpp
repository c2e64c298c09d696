/*
 * Checks the order, reuse and visibility of canvases and what the system manager lays over them.
 * Canvases are taken from a shared container by group, and their sorting orders decide where
 * blockers go and what is hidden below a full screen or the cover. Fades need frames to pass,
 * while orders and visibility are checked right after the call.
 */
#include "tests/ui/navigation/PageDesk.h"
#include "ui/root/Blocker.h"
#include "ui/root/GraphicRaycasterEx.h"
#include "ui/root/UIUtility.h"

namespace {

struct UISystemManagerTest : PageDesk {
  UISystemManager& ui = *UISystemManager::instance();
  CanvasContainer& canvases = *ui.canvasContainer;

  CanvasItem Open(const char* name, int group, UIOnScreen::BlockerType blocker = UIOnScreen::BlockerType::None) {
    return canvases.Get(name, group, true, true, UIOnScreen::TweenType::None, blocker);
  }
};

TEST_F(UISystemManagerTest, PlacesCanvasesInTheirGroups) {
  const CanvasItem first = Open("first", 6);
  const CanvasItem second = Open("second", 6);
  // Group 6 has the orders from 6000 and hands them out in steps of 4: 6004, 6008, then 6012 for
  // the canvas moved to the front. The reused canvas gets 6016, not the 6008 it had.
  EXPECT_EQ(first.SortingOrder(), 6004);
  EXPECT_EQ(second.SortingOrder(), 6008);
  canvases.MoveFront(6004);
  EXPECT_EQ(first.SortingOrder(), 6012);
  canvases.Release(second);
  const CanvasItem reused = Open("third", 6);
  EXPECT_EQ(reused.canvas, second.canvas);
  EXPECT_EQ(reused.SortingOrder(), 6016);

  // Orders that are used up are given out anew: no canvas leaves its group.
  for (int i = 0; i < 300; i++) canvases.MoveFront(std::min(first.SortingOrder(), reused.SortingOrder()));
  // In steps of 4, 300 moves from 6016 would lead to 7216, into the next group's range, so the
  // orders must have been dealt out anew.
  EXPECT_LT(std::max(first.SortingOrder(), reused.SortingOrder()), 7000);
  EXPECT_GE(std::min(first.SortingOrder(), reused.SortingOrder()), 6004);
  // 300 canvases need 1200 orders, more than the group's thousand. The highest has to stop at
  // 9996, and none may reach 10000.
  for (int i = 0; i < 300; i++) Open("many", 9);
  CanvasItem found;
  EXPECT_TRUE(canvases.GetCanvasItem(9996, found));
  EXPECT_FALSE(canvases.GetCanvasItem(10000, found));
}

TEST_F(UISystemManagerTest, ShowsNothingOfACanvasesFormerUser) {
  CanvasItem canvas = Open("page", 6);
  engine::SceneObject& former = engine::SceneObject::Create("former", canvas.gameObject.Get());
  canvas.Release();
  const CanvasItem next = Open("next", 6); // in the same frame
  engine::SceneObject& shown = engine::SceneObject::Create("shown", next.gameObject.Get());
  // The former child still exists in this frame, so it has to be inactive and GetUI must pass over
  // it to find the new one.
  EXPECT_FALSE(former.IsActive());
  EXPECT_EQ(next.GetUI(), &shown);
}

TEST_F(UISystemManagerTest, BlocksBelowTheTopmostCanvasThatAsks) {
  using enum UIOnScreen::BlockerType;
  Open("page", 5, Clear);
  const CanvasItem dialog = Open("dialog", 6, Color);
  const CanvasItem upper = Open("upper", 7, Clear);
  // Each kind of blocker lies one order below the topmost canvas that asks for it: clear below
  // upper, colour below dialog. The clear one of page gives way to that of upper.
  EXPECT_EQ(ui.blockers->clear.SortingOrder(), upper.SortingOrder() - 1);
  EXPECT_EQ(ui.blockers->color.SortingOrder(), dialog.SortingOrder() - 1);
  Settle(10);
  EXPECT_FLOAT_EQ(ui.blockers->color.gameObject->Get<Blocker>()->GetColor().a, 0.5f);
  EXPECT_EQ(ui.blockers->GetBlockerParent(*ui.blockers->clear.gameObject), upper.GetUI());

  // With upper hidden, page is the topmost that asks for a clear blocker. It has 5004, so the
  // blocker moves to 5003.
  upper.SetVisible(false);
  dialog.CloseUIInstant();
  EXPECT_EQ(ui.blockers->clear.SortingOrder(), 5003) << "hidden and closed ones don't count";
  EXPECT_TRUE(ui.blockers->color.gameObject->IsActiveSelf()) << "it fades out";
  Settle(10);
  EXPECT_FALSE(ui.blockers->color.gameObject->IsActiveSelf());
}

TEST_F(UISystemManagerTest, DrawsNothingBelowWhatFillsTheScreen) {
  const CanvasItem page = Open("page", 5);
  // The last argument says that the canvas fills the screen, so page needn't be drawn until movie
  // closes.
  const CanvasItem movie = canvases.Get("movie", 6, true, true, UIOnScreen::TweenType::None,
                                        UIOnScreen::BlockerType::None, nullptr, nullptr, true);
  EXPECT_FALSE(page.canvas->IsEnabled());
  movie.CloseUIInstant();
  EXPECT_TRUE(page.canvas->IsEnabled());
  ui.FadeOut(true);
  EXPECT_FALSE(page.canvas->IsEnabled()) << "below the cover";
}

TEST_F(UISystemManagerTest, TheCoverLiftsWhenEverybodyLetsGo) {
  std::string told;
  const engine::Connection hears =
      ui.fader->callback.Connect({&ui, [&](bool isCovered) { told += isCovered ? "1" : "0"; }});
  // Covers are counted: two FadeOut calls need two FadeIn calls. The listener hears only the real
  // changes, one covering and one lifting, hence 10.
  ui.FadeOut(false);
  ui.FadeOut(false);
  Settle(20);
  ui.FadeIn();
  Settle(20);
  EXPECT_TRUE(ui.isFadeOut());
  ui.FadeIn();
  Settle(20);
  EXPECT_EQ(told, "10");
  EXPECT_FALSE(ui.fader->canvas.gameObject->IsActiveSelf());
  // A surplus FadeIn must not be carried over, or the next cover would be lifted at once or need a
  // different number of calls.
  ui.FadeIn(); // one too many
  ui.FadeOutStart();
  EXPECT_EQ(told, "101");
  ui.FadeIn();
  EXPECT_FALSE(ui.isFadeOut());
}

TEST_F(UISystemManagerTest, KeepsRectanglesInTheSafeArea) {
  screen.Resize(2436, 1125);
  screen.safeArea = {88, 0, 2436 - 88, 1125};
  const CanvasItem canvas = Open("page", 5);
  auto& object = engine::SceneObject::Create("page", canvas.gameObject.Get());
  auto& rectangle = object.Add<engine::RectTransform>();
  auto& anchors = object.Add<SafeAreaAnchors>();
  // Takes half of the inset at the left: 0.5 * 88 = 44 of the 2436 units of width.
  anchors.left = 0.5f;
  Settle(1);
  EXPECT_FLOAT_EQ(rectangle.AnchorMin().x, 44.0f / 2436);
  EXPECT_EQ(rectangle.AnchorMax(), engine::Vector2(1, 1));
  screen.safeArea = {};
  Settle(1);
  EXPECT_EQ(rectangle.AnchorMin(), engine::Vector2(0, 0)) << "told when it changes";
}

} // namespace
