/*
 * Sends touches to a page whose drag area shares its ground with a button, to see which gestures
 * become drags and which stay clicks. The fixture counts both: clicks through the button's
 * onClick, drags through a receiver on the area's move event. FullScreenDrag::Setup ties page and
 * area together, and Cleanup undoes it. A gesture is a row of Touch calls that starts with Began.
 */
#include "tests/ui/navigation/PageDesk.h"
#include "ui/effects/FullScreenDrag.h"
#include "ui/input/InputArea.h"
#include "ui/root/Blocker.h"
#include "ui/widgets/ButtonEx.h"

namespace {

// A page that can be dragged, with a button in the middle of its ground.
struct FullScreenDragTest : PageDesk {
  FullScreenDragTest() {
    canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
    canvas.gameObject->Add<Blocker>();
    area = &canvas.gameObject->Add<InputArea>();
    page = &canvas.gameObject->Add<NotingPage>();
    auto& object = engine::SceneObject::Create("button", canvas.gameObject.Get());
    object.Add<engine::RectTransform>().SetSizeDelta({200, 200});
    object.Add<Blocker>();
    button = &object.Add<ButtonEx>();
    button->tweenType = ButtonEx::TweenType::None;
    clicks = button->onClick.Connect({button, [this] { clicked++; }});
    dragged = EventReceiver<InputArea::EventData&>::Create({area, [this](InputArea::EventData&) { drags++; }});
    area->onInputDragMove.Attach(dragged);
    FullScreenDrag::Setup(*page, true, true, *area, false);
    Settle(2); // until the button has been seen
  }
  // The page is destroyed at once, and the area on it, before the receiver attached to that area
  // is released.
  ~FullScreenDragTest() override {
    engine::DestroyNow(canvas.gameObject.Get());
    EventReceiver<InputArea::EventData&>::Release(dragged);
  }
  // One phase takes one frame, and y stays at 320, so the gestures run sideways.
  void Touch(engine::TouchPhase phase, float x, int finger = 0) {
    input.BeginFrame();
    input.TellTouch(finger, phase, {x, 320});
    Settle(1);
    input.BeginFrame();
  }

  CanvasItem canvas;
  InputArea* area;
  NotingPage* page;
  ButtonEx* button;
  EventReceiver<InputArea::EventData&>* dragged;
  engine::Connection clicks;
  int clicked = 0, drags = 0;
};

TEST_F(FullScreenDragTest, ADragFromAButtonMovesThePage) {
  Touch(engine::TouchPhase::Began, 568);
  // Nine steps of 12 lead from 568 to 676, where the touch ends.
  for (int i = 1; i < 10; i++) Touch(engine::TouchPhase::Moved, 568 + float(i) * 12);
  Touch(engine::TouchPhase::Ended, 676);
  EXPECT_GT(drags, 0);
  EXPECT_EQ(clicked, 0);
}

TEST_F(FullScreenDragTest, ATapStillClicks) {
  Touch(engine::TouchPhase::Began, 568);
  Touch(engine::TouchPhase::Ended, 569);
  EXPECT_EQ(clicked, 1);
  EXPECT_EQ(drags, 0);
  FullScreenDrag::Cleanup(*page);
  Settle(1);
  Touch(engine::TouchPhase::Began, 568);
  // The same way counted as a drag while the hooks were there; without them a press on the button
  // does not move the page.
  for (int i = 1; i < 10; i++) Touch(engine::TouchPhase::Moved, 568 + float(i) * 12);
  EXPECT_EQ(drags, 0) << "it has taken its hooks away";
}

TEST_F(FullScreenDragTest, AMouseThatLetsGoBesideTheButtonDragsNothing) {
  // The button is 200 wide around 568: 660 is 92 from its middle and on it, 670 is 102 away and
  // beside it.
  Touch(engine::TouchPhase::Began, 660, engine::MouseFinger);
  Touch(engine::TouchPhase::Moved, 670, engine::MouseFinger);
  Touch(engine::TouchPhase::Ended, 670, engine::MouseFinger);
  // A mouse goes on reporting moves with nothing pressed, which a finger does not, so these must
  // not be taken for a drag.
  for (int i = 1; i < 10; i++) Touch(engine::TouchPhase::Moved, 670 + float(i) * 12, engine::MouseFinger);
  EXPECT_EQ(clicked, 0);
  EXPECT_EQ(drags, 0);
}

} // namespace
