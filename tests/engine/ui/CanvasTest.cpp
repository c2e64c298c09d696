/*
 * Checks how a canvas places and scales itself, which graphics it lists and in what order, how
 * groups combine, and what gets rebuilt after a change. The graphics used here build nothing: they
 * write each call into a trace, which the tests read and empty. Changes are mostly followed by a
 * frame or a run of CanvasUpdate, because that is when dirty widgets are rebuilt. Most tests are
 * one long sequence in which later lines rely on the earlier ones.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "TestScreen.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/CanvasUpdate.h"
#include "engine/ui/Graphic.h"
#include "tests/LogCapture.h"

namespace engine {
namespace {

// Writes what it builds and hears.
class CountedPicture : public Graphic {
 public:
  // Doesn't call the base, so the trace is all that a rebuild leaves behind.
  void UpdateMaterial() override { trace += "material "; }
  void UpdateGeometry() override { trace += "geometry "; }
  // Unlike the other overrides this one passes the call on, so that Graphic can still react to a
  // changed canvas.
  void OnCanvasHierarchyChanged() override {
    Graphic::OnCanvasHierarchyChanged();
    trace += "hierarchy ";
  }
  void OnCanvasGroupChanged() override { trace += "group "; }
  // Empties the trace while returning it, so the next check sees just what came after this one.
  std::string Trace() { return std::exchange(trace, ""); }
  std::string trace;
  COMPONENT(CountedPicture, Graphic)
};

// A clipper that fails in the middle of the canvas update. It first marks the picture below it
// dirty and then throws, so the picture is rebuilt in that frame only if the update survives the
// exception. It enters itself in CanvasUpdate when enabled and has to leave it when disabled, or
// the update would be left with an object that may be gone.
class Mask : public UiComponent, public Clipper {
 public:
  void OnObjectEnabled() override { CanvasUpdate::instance().Add(*this); }
  void OnObjectDisabled() override { CanvasUpdate::instance().Remove(*this); }
  void PerformClipping() override {
    if (auto* picture = Object().GetBelow<CountedPicture>()) picture->SetMaterialDirty();
    throw std::runtime_error("broken mask");
  }
  COMPONENT(Mask, UiComponent)
};

CountedPicture& AddPicture(std::string_view name, SceneObject& parent) {
  return SceneObject::Create(name, &parent).Add<CountedPicture>();
}

// Joins the names in the order of the canvas's list, so a whole order can be compared as one short
// text.
std::string Order(Canvas& canvas) {
  std::string order;
  for (Graphic* graphic : canvas.Graphics()) order += graphic->Name();
  return order;
}

TEST(Canvas, FillsTheViewOfItsCamera) {
  TestScreen screen;
  auto& camera = SceneObject::Create("eye").Add<Camera>();
  camera.SetEnabled(false); // draws nothing here
  SceneObject& root = SceneObject::Create("canvases");
  // The canvas hangs below a scaled and shifted parent. None of that may show in the result, since
  // a canvas with a camera is placed by the camera.
  root.SetLocalScale({2, 2, 2});
  root.SetLocalPosition({5, 6, 7});
  screen.canvas->Object().SetParent(&root);
  screen.canvas->SetCamera(&camera);
  screen.canvas->SetPlaneDistance(10);
  auto& scaler = screen.canvas->Object().Add<CanvasScaler>();
  scaler.referenceResolution = {800, 800};
  RectTransform& box = screen.Box("box", {100, 200, 50, 50});

  // The camera is moved and turned in both rounds, so the canvas has to be placed anew by Run()
  // for either kind of projection.
  for (bool isOrthographic : {false, true}) {
    camera.isOrthographic = isOrthographic;
    camera.Object().SetLocalPosition({1, isOrthographic ? -10.0f : 20, 3});
    camera.Object().SetLocalEulerAngles({10, 20, 30});
    CanvasUpdate::instance().Run();
    // Corner 2 is the upper right one, at 100 + 50 and 200 + 50. With a scale of 0.5 that is 75
    // and 125 on the screen, and its depth is the plane distance of 10.
    Vector3 corner = camera.WorldToScreen(box.WorldCorners()[2]);
    EXPECT_NEAR(corner.x, 75, 0.01);
    EXPECT_NEAR(corner.y, 125, 0.01);
    EXPECT_NEAR(corner.z, 10, 0.001);
    // The way back: 60 and 110 divided by 0.5 are 120 and 220, which lie 20 and 20 from the box's
    // corner at 100 and 200.
    Vector2 point = *box.ScreenToLocal({60, 110}, &camera);
    EXPECT_NEAR(point.x, 20, 0.01);
    EXPECT_NEAR(point.y, 20, 0.01);
    EXPECT_LT(distance(box.LocalToScreen(point, &camera), Vector2(60, 110)), 0.01);
  }
}

// The screen of 800 x 1600 is 2 times as wide and 8 times as high as the reference of 400 x 200. A
// match of 0.5 gives 4, the root of 2 * 8, and not the mean of 5. Expand takes the smaller factor
// and Shrink the larger. The canvas size is the screen divided by the factor: 800 / 4 and 1600 / 4
// are 200 and 400.
TEST(Canvas, ScalesFromTheReferenceSize) {
  struct Case {
    ScreenMatchMode mode;
    float match, factor;
    Vector2 size;
  } cases[] = {
      {ScreenMatchMode::MatchWidthOrHeight, 0, 2, {400, 800}},
      {ScreenMatchMode::MatchWidthOrHeight, 1, 8, {100, 200}},
      {ScreenMatchMode::MatchWidthOrHeight, 0.5f, 4, {200, 400}},
      {ScreenMatchMode::Expand, 0, 2, {400, 800}},
      {ScreenMatchMode::Shrink, 0, 8, {100, 200}},
  };
  TestScreen screen;
  auto& scaler = screen.canvas->Object().Add<CanvasScaler>();
  scaler.referenceResolution = {400, 200};
  screen.screen.Resize(800, 1600);
  for (const Case& c : cases) {
    scaler.screenMatchMode = c.mode;
    scaler.matchWidthOrHeight = c.match;
    scaler.ForceUpdate();
    EXPECT_FLOAT_EQ(screen.canvas->ScaleFactor(), c.factor);
    EXPECT_EQ(screen.canvas->Rectangle().Size(), c.size);
  }
  // It follows the screen, also while it is switched off.
  screen.canvas->SetEnabled(false);
  // The same size as the reference, so both ratios and thus the factor are 1.
  screen.screen.Resize(400, 200);
  screen.world.Frame();
  EXPECT_EQ(screen.canvas->ScaleFactor(), 1);
}

TEST(Canvas, SnapsToPixels) {
  TestScreen screen;
  screen.screen.Resize(401, 300);
  screen.canvas->SetScaleFactor(2);
  RectTransform& box = screen.Box("box", {10.3f, 10.2f, 20.1f, 20});
  EXPECT_EQ(screen.canvas->PixelAdjusted(box), box.LocalRect());
  screen.canvas->isPixelPerfect = true;
  Rect adjusted = screen.canvas->PixelAdjusted(box);
  // At scale 2 the left edge 10.3 is pixel 20.6, which rounds to 21, or 10.5: a shift of 0.2. The
  // lower edge 10.2 is pixel 20.4, rounds to 20 and moves by -0.2. The right edge 30.4 becomes
  // 30.5, which leaves a width of 20. The result is relative to the box, not to the canvas.
  EXPECT_NEAR(adjusted.x, 0.2, 1e-4);
  EXPECT_NEAR(adjusted.y, -0.2, 1e-4);
  EXPECT_NEAR(adjusted.width, 20, 1e-4);
}

TEST(Canvas, ListsItsWidgetsFromBackToFront) {
  TestScreen screen;
  SceneObject& root = screen.canvas->Object();
  CountedPicture& a = AddPicture("a", root);
  CountedPicture& b = AddPicture("b", a.Object());
  CountedPicture& c = AddPicture("c", root);
  // A nested canvas takes over its graphics as their nearest canvas, yet the outer one goes on
  // listing them until the nested one overrides the sorting.
  auto& nested = c.Object().Add<Canvas>();
  AddPicture("d", root);
  EXPECT_EQ(Order(*screen.canvas), "abcd");
  EXPECT_EQ(c.GetCanvas(), &nested);
  // The version tells whether the list has changed. Moving a widget leaves it alone, while a new
  // sibling order must change it.
  uint32_t version = screen.canvas->GraphicsVersion();
  b.Object().SetLocalPosition({5, 5, 0});
  screen.world.Frame();
  EXPECT_EQ(screen.canvas->GraphicsVersion(), version);

  c.Object().SetSiblingIndex(0);
  EXPECT_EQ(Order(*screen.canvas), "cabd");
  EXPECT_NE(screen.canvas->GraphicsVersion(), version);
  // An object without a rectangle is no widget itself, but what lies below it is still listed at
  // its place in the hierarchy.
  SceneObject& folder = SceneObject::Create("without a rectangle", &root);
  CountedPicture& e = AddPicture("e", folder);
  EXPECT_EQ(Order(*screen.canvas), "cabde");
  folder.SetSiblingIndex(0);
  EXPECT_EQ(Order(*screen.canvas), "ecabd");
  DestroyNow(&e.Object());
  // From here the nested canvas has a list of its own, c with b below it, and the outer one keeps
  // a and d. The depth of b is its index in that list.
  nested.SetOverrideSorting(true);
  b.Object().SetParent(&c.Object());
  EXPECT_EQ(Order(*screen.canvas), "ad");
  EXPECT_EQ(Order(nested), "cb");
  EXPECT_EQ(b.Depth(), 1);
  nested.SetOverrideSorting(false);
  // Graphics below a canvas that is off don't fall back to the outer one: they are listed nowhere,
  // and their depth is -1.
  nested.SetEnabled(false);
  EXPECT_EQ(Order(*screen.canvas), "ad");
  EXPECT_EQ(b.Depth(), -1);
  nested.SetEnabled(true);
  DestroyNow(&b.Object());
  a.SetEnabled(false);
  EXPECT_EQ(Order(*screen.canvas), "cd");
  screen.canvas->SetEnabled(false);
  EXPECT_EQ(Order(*screen.canvas), "");
}

TEST(Canvas, GroupsAddUpAndTellWhatIsBelow) {
  TestScreen screen;
  auto& outer = screen.canvas->Object().Add<CanvasGroup>();
  RectTransform& box = screen.Box("box", {0, 0, 10, 10});
  auto& inner = box.Object().Add<CanvasGroup>();
  CountedPicture& picture = AddPicture("a", box.Object());
  // Throws away what was traced during the setup.
  picture.Trace();

  outer.SetAlpha(0.5f);
  inner.SetAlpha(0.5f);
  // Setting the same value again tells nobody, so the four calls give three notices.
  inner.SetAlpha(0.5f);
  outer.SetInteractable(false);
  EXPECT_EQ(picture.Trace(), "group group group ");
  EXPECT_EQ(picture.GroupAlpha(), 0.25f);
  EXPECT_FALSE(CanvasGroup::At(picture.Object()).interactable);
  // Cuts off the outer group: the alpha is no longer 0.5 * 0.5, and the outer ban on interaction
  // doesn't count.
  inner.SetIgnoresParentGroups(true);
  EXPECT_EQ(picture.GroupAlpha(), 0.5f);
  EXPECT_TRUE(CanvasGroup::At(picture.Object()).interactable);
  // A group that is off counts for nothing, not even for ignoring its parents, so the outer alpha
  // and ban are back.
  inner.SetEnabled(false);
  EXPECT_EQ(picture.GroupAlpha(), 0.5f);
  EXPECT_FALSE(CanvasGroup::At(picture.Object()).interactable);
}

TEST(Canvas, WidgetsBuildOnlyWhatChanged) {
  LogCapture log;
  TestScreen screen;
  RectTransform& box = screen.Box("box", {0, 0, 10, 10});
  CountedPicture& picture = AddPicture("a", box.Object());
  screen.world.Frame();
  EXPECT_EQ(picture.Trace(), "material geometry ");

  // The steps run in order on one picture. Moving the box above it rebuilds nothing, while a new
  // size or colour rebuilds the geometry alone. The canvas isn't switched on again after its step,
  // so the steps that follow show rebuilding without it.
  struct Case {
    const char* what;
    std::function<void()> change;
    const char* trace;
  } cases[] = {
      {"still", [] {}, ""},
      {"moved",
       [&] {
         box.SetAnchoredPosition({5, 5});
       },
       ""},
      {"sized",
       [&] {
         picture.Rectangle().SetSizeDelta({5, 5});
       },
       "geometry "},
      {"coloured", [&] { picture.SetColor(Color::Black); }, "geometry "},
      {"canvas off", [&] { screen.canvas->SetEnabled(false); }, "hierarchy "},
      {"disabled while dirty",
       [&] {
         // Being disabled cancels the pending rebuild. Enabling marks everything dirty again,
         // which is why the next step sees both parts.
         picture.SetAllDirty();
         picture.SetEnabled(false);
       },
       ""},
      {"enabled", [&] { picture.SetEnabled(true); }, "material geometry "},
      {"below a broken mask", [&] { box.Object().Add<Mask>(); }, "material "},
  };
  for (const Case& c : cases) {
    c.change();
    screen.world.Frame();
    EXPECT_EQ(picture.Trace(), c.trace) << c.what;
  }
  // The exception was caught and logged, not passed on to the frame.
  EXPECT_TRUE(log.Has("broken mask"));
}

} // namespace
} // namespace engine
