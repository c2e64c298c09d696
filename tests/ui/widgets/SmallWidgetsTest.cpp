/*
 * Tries out small parts of the user interface one at a time: sliders, toggles, sorters, scalers,
 * fading and pictures from the web. Make creates an object below a page's canvas, unless a parent
 * is given, and each test adds the component it wants, changes some input and reads the result.
 * Some components answer at once, others only when Settle has run frames, and the checks show
 * which is which. Screen size and the state transition hook are shared by everything on the page.
 */
#include "engine/draw/Picture.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/web/WebRequest.h"
#include "tests/engine/web/LoopbackServer.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/images/MultiShift.h"
#include "ui/images/UIFollowCanvasAlpha.h"
#include "ui/root/RectScaler.h"
#include "ui/root/ScreenSizeScaler.h"
#include "ui/root/UIUtility.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ScrollbarEx.h"
#include "ui/widgets/SliderEx.h"
#include "ui/widgets/ToggleEx.h"
#include "ui/widgets/ToggleImageChanger.h"
#include "ui/widgets/ToggleTextColorChanger.h"
#include "ui/widgets/UISorter.h"
#include "ui/widgets/WebImage.h"

namespace {

using engine::Color;
using engine::SceneObject;

struct SmallWidgetsTest : PageDesk {
  SceneObject& Make(const char* name, SceneObject* parent = nullptr) {
    return SceneObject::Create(name, parent ? parent : canvas.gameObject.Get());
  }
  CanvasItem canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
};

TEST_F(SmallWidgetsTest, SlidersTellWhenTheyAreMoved) {
  auto& slider = Make("slider").Add<SliderEx>();
  int told = 0;
  // The connection is kept in a variable because the slider is heard only as long as it exists.
  const auto heard = SliderEx::onValueChangedSent.Connect({&slider, [&](SliderEx&) { told++; }});
  slider.SetValue(0.5f);
  slider.SetValue(0.5f);
  EXPECT_EQ(told, 1);
  slider.SetInteractable(false);
  // The value is still taken over when the slider isn't interactable, but nobody is told.
  slider.SetValue(0.7f);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(slider.Value(), 0.7f);
}

TEST_F(SmallWidgetsTest, TemplatesFindWidgetsByName) {
  for (const char* name : {"DropdownEx", "DynamicElements", "DynamicElementSimple", "InputAreaEx", "InputFieldEx",
                           "ScrollbarEx", "SpriteSetter", "ZunInputFieldEx"}) {
    // Templates refer to components by these texts, so a class must be registered under exactly
    // this name and with a way to create it.
    const auto* found = engine::ComponentClass::Find(name);
    EXPECT_TRUE(found && found->create) << name;
  }
}

TEST_F(SmallWidgetsTest, TheGameMayKeepAWidgetsLook) {
  // Returning false keeps the widget from applying its own look for the new state.
  UIUtility::onStateTransition = [](engine::Selectable&, engine::SelectionState, bool) { return false; };
  auto& image = Make("bar").Add<engine::Image>();
  auto& bar = image.Object().Add<ScrollbarEx>();
  bar.SetInteractable(false);
  Settle(10);
  EXPECT_EQ(image.Tint(), Color::White);
  // The hook belongs to no widget and would outlive this test, so it has to be emptied again. The
  // bar is then switched on first, so that switching it off is a change.
  UIUtility::onStateTransition = nullptr;
  bar.SetInteractable(true);
  bar.SetInteractable(false);
  Settle(10);
  EXPECT_NE(image.Tint(), Color::White);
}

TEST_F(SmallWidgetsTest, PartsFollowTheirToggle) {
  auto& toggle = Make("toggle").Add<ToggleEx>();
  toggle.SetIsOn(true);
  auto& part = Make("part", &toggle.Object());
  // Off while its components are added and filled, so that they find everything in place when the
  // part is switched on. The colors must be right from that moment, without a frame.
  part.SetActive(false);
  auto& text = part.Add<TextEx>();
  auto& colors = part.Add<ToggleTextColorChanger>();
  // The first color is for a toggle that is on, the second for one that is off.
  colors.textColor = {Color(1, 0, 0), Color(0, 0, 1)};
  colors.ms_TargetMultiShift = &part.Add<MultiShift>();
  colors.baseColor = {Color(0, 1, 0), Color(0, 0, 0)};
  part.SetActive(true);
  EXPECT_EQ(text.GetColor(), Color(1, 0, 0));
  EXPECT_EQ(colors.ms_TargetMultiShift->BaseColor(), engine::Color32(0, 255, 0));
  toggle.SetIsOn(false);
  EXPECT_EQ(text.GetColor(), Color(0, 0, 1));
}

TEST_F(SmallWidgetsTest, ChildrenAreDrawnByTheirDepth) {
  auto& parent = Make("parent");
  parent.Add<UISorter>();
  for (const float z : {0, 5, 5, 2}) {
    // Named by the number of children so far, "0" to "3", so the joined names show the order after
    // sorting.
    Make(std::to_string(parent.ChildCount()).c_str(), &parent).SetLocalPosition({0, 0, z});
  }
  Settle(1);
  std::string order;
  for (size_t i = 0; i < parent.ChildCount(); i++) order += parent.Child(i).Name();
  // The largest z comes first, and the two children at 5 keep their order: 1 and 2, then 3 at
  // depth 2, then 0.
  EXPECT_EQ(order, "1230");
}

TEST_F(SmallWidgetsTest, WhatIsDesignedForOneSizeFillsAnother) {
  auto& scaler = Make("scaler").Add<RectScaler>();
  auto& rectangle = scaler.Rectangle();
  const auto scaleFor = [&](RectScaler::Mode mode, const engine::Vector2& size) {
    scaler.scaleMode = mode;
    rectangle.SetSizeDelta(size);
    scaler.UpdateScale();
    return scaler.Object().LocalScale();
  };
  // The results fit a design of 100 by 100: the rectangle gives 300 / 100 = 3 and 200 / 100 = 2.
  // FitIn takes the smaller factor, FitOut the larger.
  EXPECT_EQ(scaleFor(RectScaler::Mode::FitIn, {300, 200}), engine::Vector3(2, 2, 1));
  EXPECT_EQ(scaleFor(RectScaler::Mode::FitOut, {300, 200}), engine::Vector3(3, 3, 1));
  // Keeps the 3 from before, where the height alone would give 2.
  EXPECT_EQ(scaleFor(RectScaler::Mode::FitOut, {0, 200}), engine::Vector3(3, 3, 1)) << "it has no size yet";
  // UpdateScale isn't called here. The mode is still FitOut, so 500 / 100 = 5 wins.
  rectangle.SetSizeDelta({500, 100});
  Settle(1);
  EXPECT_EQ(scaler.Object().LocalScale(), engine::Vector3(5, 5, 1)) << "by itself";

  // The factor compares the screen's proportions with those of 1136 by 640, the larger over the
  // smaller: 1.775 / (1024 / 768) = 1.33125, and (1386 / 640) / 1.775 is about 1.22.
  for (const auto& [width, height, scale] : {std::tuple(1136, 640, 1.0f), {1024, 768, 1.33125f}, {1386, 640, 1.22f}}) {
    screen.Resize(width, height);
    auto& object = Make("picture");
    // A scale of its own, which must be multiplied and not replaced. It is set before the scaler
    // is added, since that one works at once.
    object.SetLocalScale({2, 1, 1});
    object.Add<ScreenSizeScaler>();
    EXPECT_NEAR(object.LocalScale().x, 2 * scale, 0.001f) << width;
    EXPECT_NEAR(object.LocalScale().y, scale, 0.001f) << width;
  }
}

TEST_F(SmallWidgetsTest, PartsFadeWithWhatTheyLieOn) {
  auto& face = Make("face").Add<engine::Image>();
  auto& part = Make("part").Add<engine::Image>();
  part.SetTint({0.5f, 1, 1, 1});
  part.Object().Add<UIFollowCanvasAlpha>().target = &face;
  face.SetTint({1, 0, 1, 0.25f});
  Settle(1);
  // Only the alpha of 0.25 comes from the face. The part keeps its red of 0.5 and its green of 1,
  // though the face has other values there.
  EXPECT_EQ(part.Tint(), Color(0.5f, 1, 1, 0.25f));
}

TEST_F(SmallWidgetsTest, PicturesFromTheWebAppearWhenTheyAreThere) {
  const std::string png = engine::Picture{1, 1, {engine::Color32(255, 0, 0)}}.EncodePng();
  engine::LoopbackServer server([&](const std::string& request) {
    // Any other address is answered with success as well, but with bytes that are no picture, so
    // that decoding has to fail.
    const std::string body = request.find("/picture") != std::string::npos ? png : "no picture";
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  });
  auto& image = Make("image").Add<WebImage>();
  auto load = [&](const std::string& address) {
    image.LoadFromURL(address);
    EXPECT_FALSE(image.IsEnabled());
    // Waits for at most 100 rounds of 5 ms, about half a second. The image is switched off while
    // it loads, and being on again is the sign of success.
    for (int i = 0; i < 100 && !image.IsEnabled(); i++) {
      engine::WebRequest::Rest(0.005);
      engine::WebRequest::StepAll();
    }
    return image.IsEnabled();
  };
  EXPECT_FALSE(load("")) << "there was no address before";
  EXPECT_TRUE(load(server.Address("/picture")));
  EXPECT_TRUE(load("")) << "the same again";
  EXPECT_FALSE(load(server.Address("/other")));
}

} // namespace
