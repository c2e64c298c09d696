/*
 * Checks how web and picture views place, order, fill and feed the device's own views. The
 * platform is replaced: a noting view writes what it is asked for into one string, and the screen,
 * input and clock are set by hand. A test makes a view on a scene object, changes something, lets
 * a frame pass where needed, and compares the notes, which are emptied by reading.
 */
#include <gtest/gtest.h>

#include "core/views/QelPictureViews.h"
#include "core/views/QelWebView.h"
#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/objects/World.h"

namespace {

// Notes what it is asked for.
class NotingView : public engine::WebView {
 public:
  static inline std::string notes;

  void PushKeyEvent(engine::Key key) override { notes += "key" + std::to_string(int(key)) + " "; }
  void PushStrKeyEvent(const std::string& character) override { notes += character + " "; }
  void CloseKeyboard() override { notes += "close "; }

  COMPONENT(NotingView, WebView)

 protected:
  // The form is address|body|html, so a page without the latter two ends in two bars.
  void Open(const Page& page) override { notes += page.address + "|" + page.body + "|" + page.html + " "; }
};

struct NotingViews : engine::WebViews {
  engine::WebView& Make(std::string_view name) override { return engine::NativeView::Create<NotingView>(name); }
};

struct QelViewsTest : testing::Test {
  QelViewsTest() { NotingView::notes.clear(); }

  template <class View>
  View& Make() {
    return engine::SceneObject::Create("view").Add<View>();
  }
  static std::string Notes() { return std::exchange(NotingView::notes, ""); }

  engine::Screen screen;
  engine::ScopedValue<engine::Screen*> usedScreen{engine::Screen::replacement, &screen};
  engine::Input input;
  engine::ScopedValue<engine::Input*> usedInput{engine::Input::replacement, &input};
  NotingViews views;
  engine::ScopedValue<engine::WebViews*> usedViews{engine::WebViews::replacement, &views};
  engine::ManualClock clock;
  // Stands last so that it is destroyed first: objects that end with it still find the replaced
  // screen, input and views.
  engine::World world;
};

} // namespace

// The scale is the smaller of 2560/1280 and 1080/720, so 1.5, and 400 by 300 becomes 600 by 450.
// The design is then 1920 wide and centred, which leaves 320 on the left: x is 320 + 100 * 1.5 =
// 470. Up is positive, so y -50 lies 75 below the top.
TEST_F(QelViewsTest, StandWhereTheDesignSays) {
  screen.Resize(2560, 1080);
  auto& view = Make<QelWebView>();
  EXPECT_TRUE(view.InitAndSettings({"https://a", 1280, 720}));
  EXPECT_FALSE(view.InitAndSettings({"https://b", 1280, 720}));
  EXPECT_EQ(view.url, "https://a");
  view.SetPosition(100, -50);
  view.SetSize(400, 300);
  EXPECT_EQ(std::tuple(view.screenX, view.screenY, view.screenW, view.screenH), std::tuple(470, 75, 600, 450));
  screen.Resize(1920, 1080);
  // Margins are pixels of the screen and aren't scaled: the width is 1920 - 10 - 30.
  view.SetMargins(10, 20, 30, 40);
  EXPECT_EQ(std::tuple(view.screenX, view.screenY, view.screenW, view.screenH), std::tuple(10, 20, 1880, 1020));

  const engine::Ref<engine::WebView> shown = view.pluginObject;
  engine::DestroyNow(&view.Object());
  world.Frame();
  EXPECT_FALSE(shown) << "the device's view goes with it";
}

// Each digit is one view's place among its siblings, in the order of making. Depths 2, 0, 1 give
// "201"; once the second view has depth 5, the first drops to 1 and the third to 0.
TEST_F(QelViewsTest, HigherOnesAreInFront) {
  std::vector<QelImageView*> images;
  for (const int depth : {2, 0, 1}) {
    images.push_back(&Make<QelImageView>());
    images.back()->depth = depth;
    images.back()->Init();
  }
  const auto order = [&] {
    std::string places;
    for (QelImageView* image : images) places += std::to_string(image->pluginObject->Object().SiblingIndex());
    return places;
  };
  EXPECT_EQ(order(), "201");
  images[1]->SetDepth(5);
  EXPECT_EQ(order(), "120");
}

// A local file wins over html and body. Html is shown on a blank page without the address, and a
// body is sent along with the address.
TEST_F(QelViewsTest, TheFirstPageIsAFileOrATextOrAnAddress) {
  using Text = std::optional<std::string>;
  const auto first = [&](bool isLocal, const Text& body, const Text& html) {
    auto& view = Make<QelWebView>();
    view.url = "/a.html";
    view.isLocalHTML = isLocal;
    view.Init({.body = body, .html = html});
    return Notes();
  };
  EXPECT_EQ(first(true, "body", "html"), "file:///a.html|| ");
  EXPECT_EQ(first(false, "body", "html"), "about:blank||html ");
  EXPECT_EQ(first(false, "body", {}), "/a.html|body| ");
  EXPECT_EQ(first(false, {}, {}), "/a.html|| ");
}

TEST_F(QelViewsTest, AnotherViewShowsThePageWhenTheBrowserEnds) {
  auto& view = Make<QelWebView>();
  view.url = "https://a";
  view.Init();
  view.LoadURL("https://b");
  view.SetScreenSize(300, 200);
  Notes();
  // Refers to the device's view and not to the wrapper, so it can be told from the replacement.
  // That one must open the page loaded last, not the first url.
  const engine::Ref<engine::WebView> lost = view.pluginObject;
  lost->onLost();
  EXPECT_EQ(Notes(), "https://b|| ");
  EXPECT_NE(view.pluginObject.Get(), lost.Get());
  EXPECT_TRUE(view.pluginObject->Object().IsActive());
}

TEST_F(QelViewsTest, GetOneKeyAFrame) {
  Make<QelWebView>();
  world.Frame();
  Notes();
  // The world runs before BeginFrame, so a key told beforehand is seen in exactly one frame.
  const auto frame = [&] {
    world.Frame();
    input.BeginFrame();
    return Notes();
  };
  // Two characters arrive at once but only one goes out per frame. Backspace then comes before the
  // waiting "a", which must be kept for the frame after.
  input.TellText("灯a");
  EXPECT_EQ(frame(), "灯 ");
  input.TellKey(engine::Key::Backspace, true);
  EXPECT_EQ(frame(), "key" + std::to_string(int(engine::Key::Backspace)) + " ");
  EXPECT_EQ(frame(), "a ") << "what was typed isn't lost";
  EXPECT_EQ(frame(), "");
}
