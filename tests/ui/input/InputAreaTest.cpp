/*
 * Feeds fingers to an input area frame by frame and compares what it tells with a line of text.
 * Make() hooks a note to the area's events, which writes the event's name and the finger's number,
 * so "down0 up0" gives the order too. Frame() clears the notes, passes on the fingers, lets the
 * frames go by and returns what was noted meanwhile. The number of frames is what makes a press
 * short or long.
 */
#include "tests/ui/navigation/PageDesk.h"
#include "ui/input/InputArea.h"
#include "ui/root/Blocker.h"

namespace {

using enum InputArea::Conditions;
using engine::TouchPhase;
using engine::Vector2;

// An area that fills the screen, and notes of what it tells besides the updates.
struct InputAreaTest : PageDesk {
  InputAreaTest() {
    canvas = UISystemManager::instance()->canvasContainer->Get("area", 5, true, true);
    canvas.gameObject->Add<Blocker>();
  }
  // The body of a destructor runs before the members go, so notes is still there for the events
  // that destroying the area sets off.
  ~InputAreaTest() override { engine::DestroyNow(canvas.gameObject.Get()); } // it still notes what that ends

  template <class Area = InputArea>
  Area& Make() {
    auto& area = canvas.gameObject->Add<Area>();
    auto note = [&](InputArea::Sender& sender, const char* name) {
      // The callback outlives this lambda, so it takes the name by value. The names are literals
      // and last as long as the program.
      auto* receiver = EventReceiver<InputArea::EventData&>::Create(
          {&area, [this, name](InputArea::EventData& touch) {
             notes += name + std::to_string(touch.pointerEventData->pointerId) + " ";
           }});
      sender.Attach(receiver);
    };
    note(area.onInputFlick, "flick");
    note(area.onInputUp, "up");
    note(area.onInputEnd, "end");
    note(area.onInputDown, "down");
    note(area.onInputDragMove, "drag");
    note(area.onInputLong, "long");
    note(area.onInputPinchUpdate, "pinch");
    return area;
  }
  struct Finger {
    int finger;
    TouchPhase phase;
    Vector2 position;
  };
  // Frames of a thirtieth of a second; the first one sees the fingers. Gives the notes.
  std::string Frame(std::vector<Finger> fingers, int frames = 1) {
    // Cleared first, so the result holds nothing from earlier frames or from calls made between
    // them.
    notes.clear();
    input.BeginFrame();
    // The fingers given together fall into the same frame; the frames after the first bring no new
    // touches.
    for (const Finger& one : fingers) input.TellTouch(one.finger, one.phase, one.position);
    for (int i = 0; i < frames; i++) {
      Settle(1);
      input.BeginFrame();
    }
    return notes;
  }

  CanvasItem canvas;
  std::string notes;
};

TEST_F(InputAreaTest, TellsPressesDragsAndFlicks) {
  auto& area = Make();
  EXPECT_EQ(Frame({{0, TouchPhase::Began, {500, 300}}}), "down0 ");
  EXPECT_TRUE(area.GetEventDataByConditions(Down | MainTouch, true));
  // 5 from the start is not yet a drag, 20 is.
  EXPECT_EQ(Frame({{0, TouchPhase::Moved, {505, 300}}}), "") << "less than a drag";
  EXPECT_EQ(Frame({{0, TouchPhase::Moved, {520, 300}}}), "drag0 ");
  EXPECT_EQ(Frame({{0, TouchPhase::Moved, {560, 300}}}), "drag0 ");
  // The flick is told before the up, and the end comes last.
  EXPECT_EQ(Frame({{0, TouchPhase::Ended, {560, 600}}}), "flick0 up0 end0 ");
  EXPECT_TRUE(area.eventDataList.empty());

  // Five frames of rest and a jump of 60 with the release alone: no flick.
  Frame({{0, TouchPhase::Began, {500, 300}}}, 5);
  EXPECT_EQ(Frame({{0, TouchPhase::Ended, {560, 300}}}), "up0 end0 ") << "only slipped at its end";
}

TEST_F(InputAreaTest, KnowsWayAndSpeedOfAFlick) {
  auto& area = Make();
  Vector2 way{0};
  float speed = 0;
  area.onInputFlick.Attach(EventReceiver<InputArea::EventData&>::Create({&area, [&](InputArea::EventData& touch) {
                                                                           way = touch.flickVector;
                                                                           speed = touch.flickSpeed;
                                                                         }}));
  Frame({{0, TouchPhase::Began, {500, 300}}});
  Frame({{0, TouchPhase::Moved, {500, 310}}});
  Frame({{0, TouchPhase::Moved, {500, 340}}});
  Frame({{0, TouchPhase::Ended, {800, 340}}});
  EXPECT_EQ(way, Vector2(0, 1));
  // 300 to 340 in two frames of a thirtieth is 40 in 1/15 of a second, so 600. The jump to 800
  // comes with the release and changes neither way nor speed.
  EXPECT_NEAR(speed, 40 * 15, 1);
}

TEST_F(InputAreaTest, ALongPressEndsWithADrag) {
  auto& area = Make();
  // 20 frames, two thirds of a second, are still too short for a long press. Within the next 10 it
  // begins, and it is told again and again while the finger stays.
  EXPECT_EQ(Frame({{0, TouchPhase::Began, {500, 300}}}, 20), "down0 ");
  EXPECT_TRUE(Frame({}, 10).starts_with("long0 long0 "));
  EXPECT_EQ(Frame({{0, TouchPhase::Moved, {500, 400}}}), "drag0 ");
  EXPECT_FALSE(area.GetEventDataByConditions(Long | MainLong));
  // The last argument also finds a touch whose long press is over.
  EXPECT_TRUE(area.GetEventDataByConditions(Long, false, true)) << "but it was one";
}

TEST_F(InputAreaTest, TwoFingersPinch) {
  auto& area = Make();
  Frame({{0, TouchPhase::Began, {500, 300}}}, 6);
  Frame({{1, TouchPhase::Began, {550, 300}}});
  // The distance grows from 50 to 100, which gives the scale of 2 below. The pinch is told for the
  // finger that moved, while the scale is read from the group's owner.
  EXPECT_EQ(Frame({{1, TouchPhase::Moved, {600, 300}}}), "drag1 pinch1 ");
  const auto* leader = area.GetEventDataByConditions(GroupOwner);
  ASSERT_TRUE(leader);
  EXPECT_EQ(leader->pinchWidthScale, 2);
  EXPECT_EQ(Frame({{0, TouchPhase::Ended, {500, 300}}}), "up0 end0 ");
  EXPECT_FALSE(area.GetEventDataByConditions(Pinch | GroupOwner));
  // Both fingers have to be up before the second round begins.
  Frame({{1, TouchPhase::Ended, {600, 300}}});

  // 18 frames lie between the fingers instead of 6, so they make no pair and the second one just
  // drags.
  Frame({{0, TouchPhase::Began, {500, 300}}}, 18);
  Frame({{1, TouchPhase::Began, {550, 300}}});
  EXPECT_EQ(Frame({{1, TouchPhase::Moved, {600, 300}}}), "drag1 ") << "they came too far apart";
}

TEST_F(InputAreaTest, TakesOnlySoManyFingers) {
  auto& area = Make();
  for (int finger = 0; finger < 3; finger++) Frame({{finger, TouchPhase::Began, {500, 300}}});
  // Five fingers are taken, even if two come in one frame. The sixth is ignored from its start to
  // its end and never enters the list.
  EXPECT_EQ(Frame({{3, TouchPhase::Began, {500, 300}}, {4, TouchPhase::Began, {500, 300}}}), "down3 down4 ");
  EXPECT_EQ(Frame({{5, TouchPhase::Began, {500, 300}}}), "");
  EXPECT_EQ(Frame({{5, TouchPhase::Ended, {500, 300}}}), "");
  EXPECT_EQ(area.eventDataList.size(), 5u);
}

TEST_F(InputAreaTest, ForgetsTouchesWhoseEndItWillNotHear) {
  auto& area = Make();
  Frame({{0, TouchPhase::Began, {500, 300}}});
  // Clear() is called outside Frame(), which would otherwise empty the notes.
  notes.clear();
  area.Clear();
  // A forgotten touch ends without an up. After that, the same finger can begin anew.
  EXPECT_EQ(notes, "end0 ");
  Frame({{0, TouchPhase::Ended, {500, 300}}});
  EXPECT_EQ(Frame({{0, TouchPhase::Began, {500, 300}}}), "down0 ");
  UISystemManager::ClearInputDatas();
  // 40 frames would be enough for a long press if the touch were still held.
  EXPECT_EQ(Frame({}, 40), "end0 ") << "and no long press";
}

TEST_F(InputAreaTest, ADragMayBeATouchOfItsOwn) {
  auto& area = Make<InputAreaEx>();
  Frame({{0, TouchPhase::Began, {500, 300}}}, 3);
  // The press ends where the drag begins, and a new touch with the same number starts in its
  // place. No drag is noted for this move.
  EXPECT_EQ(Frame({{0, TouchPhase::Moved, {600, 300}}}), "end0 down0 ");
  EXPECT_EQ(Frame({{0, TouchPhase::Ended, {600, 300}}}), "up0 end0 ");

  Frame({{0, TouchPhase::Began, {500, 300}}}, 3);
  EXPECT_EQ(Frame({{0, TouchPhase::Ended, {600, 300}}}, 2), "end0 down0 up0 end0 ") << "begun and ended in one frame";
  EXPECT_TRUE(area.eventDataList.empty());
}

} // namespace
