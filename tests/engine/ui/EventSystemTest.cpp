/*
 * Plays touches, mouse moves, wheel turns and keys to the event system and compares the events
 * that widgets receive, in order, with written traces. Handlers add "name:event" to one global
 * trace, and Desk feeds the input, runs a frame and returns what was traced in it. A test can also
 * have an action run inside a chosen event, to destroy or clear things in the middle of a gesture.
 * The last tests ask what lies under a point and in what order.
 */
#include <functional>

#include <gtest/gtest.h>

#include "TestScreen.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventHandlers.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/InputModule.h"
#include "tests/LogCapture.h"

namespace engine {
namespace {

// Shared by every handler here. Desk empties it when it is built and after each frame.
std::string trace;
std::string actsAt; // the event in which `action` is run
std::function<void()> action;

// Base of the handlers that write what they hear. The event is recorded before the action runs, so
// it stays in the trace even if the action throws. The action may destroy this very object, so
// nothing after it in Write, or after Write in the handlers, may touch a member.
class EventTracer : public UiComponent {
 protected:
  void Write(std::string_view event) {
    std::string told = Name() + ":" + std::string(event);
    trace += told + " ";
    if (told == actsAt) action();
  }
  COMPONENT(EventTracer, UiComponent)
};

class Presser : public EventTracer,
                public IPointerDownHandler,
                public IPointerUpHandler,
                public IPointerClickHandler,
                public ISelectHandler,
                public IDeselectHandler,
                public ISubmitHandler {
 public:
  void OnPointerDown(PointerEventData& pointer) override {
    // Selecting comes before writing, so "select" stands ahead of "down" in the traces.
    if (selects) EventSystem::Current()->SetSelected(&Object());
    // Shares ownership of the record, so it can be read after the gesture is over. It has to be
    // kept before Write, whose action might destroy this object.
    last = pointer.shared_from_this();
    Write("down");
  }
  void OnPointerUp(PointerEventData&) override { Write("up"); }
  void OnPointerClick(PointerEventData& pointer) override { Write("click" + std::to_string(pointer.clickCount)); }
  void OnSelect() override { Write("select"); }
  void OnDeselect() override { Write("deselect"); }
  void OnSubmit() override { Write("submit"); }
  bool selects = false;
  std::shared_ptr<PointerEventData> last;
  COMPONENT(Presser, EventTracer, selects)
};

class Dragger : public EventTracer,
                public IInitializePotentialDragHandler,
                public IBeginDragHandler,
                public IDragHandler,
                public IEndDragHandler {
 public:
  void OnInitializePotentialDrag(PointerEventData& pointer) override {
    // Decided before any movement is looked at, so a drag that does without the threshold begins
    // with the first pixel.
    pointer.useDragThreshold = !atOnce;
    Write("potential");
  }
  void OnBeginDrag(PointerEventData&) override { Write("begin"); }
  void OnDrag(PointerEventData&) override { Write("drag"); }
  void OnEndDrag(PointerEventData&) override { Write("end"); }
  bool atOnce = false;
  COMPONENT(Dragger, EventTracer, atOnce)
};

class Dropper : public EventTracer, public IDropHandler {
 public:
  void OnDrop(PointerEventData& pointer) override { Write("drop(" + pointer.dragged->Name() + ")"); }
  COMPONENT(Dropper, EventTracer)
};

class Hoverer : public EventTracer, public IPointerEnterHandler, public IPointerExitHandler, public IScrollHandler {
 public:
  void OnPointerEnter(PointerEventData&) override { Write("enter"); }
  void OnPointerExit(PointerEventData&) override { Write("exit"); }
  void OnScroll(PointerEventData& pointer) override { Write("scroll" + std::to_string(int(pointer.scrollDelta.y))); }
  COMPONENT(Hoverer, EventTracer)
};

// Lets a touch through where the whole part of x is odd, so one step to the side, from 50 to 51,
// turns a miss into a hit.
class OddOnly : public UiComponent, public IRaycastFilter {
 public:
  bool IsRaycastLocationValid(const Vector2& screenPoint, Camera*) override { return int(screenPoint.x) % 2 == 1; }
  COMPONENT(OddOnly, UiComponent)
};

// A list that can be dragged, with two buttons, and beside it a place to drop things on.
struct Desk : TestScreen {
  Desk() {
    canvas->Object().Add<GraphicRaycaster>();
    SceneObject& system = SceneObject::Create("events");
    events = &system.Add<EventSystem>();
    module = &system.Add<InputModule>();
    // The list covers x 0 to 200, with a on its lowest 100 and b on the next. Above y 200 the list
    // is bare, so a touch there meets it directly. The shelf fills x 200 to 400.
    list = &Widget<Dragger>("list", canvas->Object(), {0, 0, 200, 300});
    a = &Widget<Presser>("a", *list, {0, 0, 200, 100});
    b = &Widget<Presser>("b", *list, {0, 100, 200, 100});
    shelf = &Widget<Dropper>("shelf", canvas->Object(), {200, 0, 200, 300});
    // The globals outlive a desk, so leftovers of an earlier one are dropped here. An empty
    // `actsAt` matches no event, as a written event contains at least a colon, so an old `action`
    // isn't run.
    trace.clear();
    actsAt.clear();
  }

  template <class Handler>
  static SceneObject& Widget(std::string_view name, SceneObject& parent, const Rect& rect) {
    SceneObject& object = Box(name, parent, rect).Object();
    // The graphic gives the raycaster something to hit; the handler alone has no area.
    object.Add<Graphic>();
    object.Add<Handler>();
    return object;
  }

  // One frame in which the finger does that.
  std::string Touch(TouchPhase phase, Vector2 position, int finger = 0) {
    input.TellTouch(finger, phase, position);
    return Frame();
  }
  // The input is told before the frame and BeginFrame comes after it, so a touch or key press
  // counts as new in exactly one frame. Time passes by 0.02, which the click counting depends on.
  std::string Frame() {
    clock.Pass(0.02);
    world.Frame();
    input.BeginFrame();
    return std::exchange(trace, "");
  }
  std::string Tap(Vector2 position) { return Touch(TouchPhase::Began, position) + Touch(TouchPhase::Ended, position); }
  // Asks the event system directly, without a touch, and returns the names from front to back.
  std::string Hits(Vector2 position) {
    PointerEventData pointer;
    pointer.position = position;
    std::vector<RaycastResult> results;
    events->Raycast(pointer, results);
    std::string hits;
    for (const RaycastResult& result : results) (hits += result.object->Name()) += " ";
    return hits;
  }

  // Plain pointers into the scene. A test that destroys one of these objects must not use its
  // pointer afterwards.
  EventSystem* events;
  InputModule* module;
  SceneObject *list, *a, *b, *shelf;
};

using enum TouchPhase;

TEST(EventSystem, TellsGesturesInOrder) {
  struct Step {
    TouchPhase phase;
    Vector2 position;
    const char* trace;
  };
  // A drag begins 10 pixels from the press: at x 59 nothing happens, at 60 it starts. It takes the
  // press away from the button, which hears "up" but no click, even if the whole way is covered by
  // the release itself. From 99 to 101 is too short for a drag, yet the finger leaves a for b, so
  // there is no click either. A cancelled touch gives "up" alone, and a press on the shelf starts
  // nothing, even when the finger moves onto a.
  const std::vector<Step> gestures[] = {
      {{Began, {50, 50}, "a:down list:potential "}, {Moved, {55, 50}, ""}, {Ended, {55, 50}, "a:up a:click1 "}},
      {{Began, {50, 150}, "b:down list:potential "}, {Ended, {50, 95}, "list:begin b:up list:drag list:end "}},
      {{Began, {50, 250}, "list:potential "},
       {Moved, {59, 250}, ""},
       {Moved, {60, 250}, "list:begin list:drag "},
       {Stationary, {60, 250}, ""},
       {Moved, {61, 250}, "list:drag "},
       {Ended, {300, 250}, "list:drag shelf:drop(list) list:end "}},
      {{Began, {50, 150}, "b:down list:potential "}, {Ended, {45, 99}, "list:begin b:up list:drag list:end "}},
      {{Began, {50, 99}, "a:down list:potential "}, {Ended, {50, 101}, "a:up "}},
      {{Began, {50, 50}, "a:down list:potential "}, {Cancelled, {50, 50}, "a:up "}},
      {{Began, {300, 50}, ""}, {Moved, {50, 50}, ""}, {Ended, {50, 50}, ""}},
  };
  Desk desk;
  for (const auto& gesture : gestures) {
    for (const Step& step : gesture) EXPECT_EQ(desk.Touch(step.phase, step.position), step.trace);
    // Long enough that the next gesture's click isn't counted as a second one.
    desk.clock.Pass(1);
  }

  // Who drags what it pressed keeps the press. It may do without the threshold.
  desk.a->Add<Dragger>().atOnce = true;
  // Now a is the nearest object that can be dragged, so the list is no longer told.
  EXPECT_EQ(desk.Touch(Began, {50, 50}), "a:down a:potential ");
  EXPECT_EQ(desk.Touch(Moved, {51, 50}), "a:begin a:drag ");
  // Pressed and dragged object are the same, so the press wasn't taken away: the click still
  // comes, and the drag ends after it.
  EXPECT_EQ(desk.Touch(Ended, {51, 50}), "a:up a:click1 a:end ");
}

TEST(EventSystem, FollowsEachFingerAlone) {
  Desk desk;
  EXPECT_EQ(desk.Touch(Began, {50, 50}, 0), "a:down list:potential ");
  EXPECT_EQ(desk.Touch(Began, {50, 150}, 7), "b:down list:potential ");
  // The clock has stood still since that frame, so this is the time the press of finger 7 was
  // recorded with.
  double pressTime = desk.clock.GameTime();
  // The drag of finger 0 takes only its own press from a. Finger 7 keeps b and still clicks below.
  EXPECT_EQ(desk.Touch(Moved, {50, 80}, 0), "list:begin a:up list:drag ");
  EXPECT_EQ(desk.Touch(Ended, {50, 155}, 7), "b:up b:click1 ");
  EXPECT_EQ(desk.Touch(Ended, {50, 80}, 0), "list:end ");

  // Whoever keeps the record still reads it.
  const PointerEventData& kept = *desk.b->Get<Presser>()->last;
  // The record went on being updated until the release: it has the last position, 155, beside the
  // one pressed, 150.
  EXPECT_EQ(kept.pointerId, 7);
  EXPECT_EQ(kept.pressTime, pressTime);
  EXPECT_EQ(kept.pressPosition, Vector2(50, 150));
  EXPECT_EQ(kept.position, Vector2(50, 155));
  EXPECT_EQ(kept.pressRaycast.object.Get(), desk.b);
}

TEST(EventSystem, CountsQuickClicks) {
  Desk desk;
  EXPECT_EQ(desk.Tap({50, 50}), "a:down list:potential a:up a:click1 ");
  // A second tap on the same object soon after the first counts on. Another object starts again at
  // 1, and so does the same one after half a second.
  EXPECT_EQ(desk.Tap({50, 50}), "a:down list:potential a:up a:click2 ");
  EXPECT_EQ(desk.Tap({50, 150}), "b:down list:potential b:up b:click1 ");
  desk.clock.Pass(0.5);
  EXPECT_EQ(desk.Tap({50, 150}), "b:down list:potential b:up b:click1 ");
}

// A press on a, a drag to the shelf and its end, while a handler does its worst.
TEST(EventSystem, HandlersMayEndAnythingAtAnyMoment) {
  // The trace covers the whole gesture, up to the point where the action cuts it short. DestroyNow
  // on a ends everything at once, while Destroy takes effect later, so the list is still dragged
  // and just the "up" of a is missing. Switching the list off stops its own events and those of a
  // inside it, but the shelf still gets the drop. Clearing the module or destroying the event
  // system silences the rest. A handler that throws changes nothing for the others.
  struct Case {
    const char* event;
    std::function<void(Desk&)> action;
    const char* trace;
  } cases[] = {
      {"a:down", [](Desk& desk) { DestroyNow(desk.a); }, "a:down "},
      {"a:down", [](Desk& desk) { Destroy(desk.a); },
       "a:down list:potential list:begin list:drag shelf:drop(list) list:end "},
      {"a:down", [](Desk& desk) { desk.module->Clear(); }, "a:down "},
      {"list:potential", [](Desk& desk) { DestroyNow(desk.list); }, "a:down list:potential "},
      {"list:begin", [](Desk& desk) { desk.module->Clear(); }, "a:down list:potential list:begin "},
      {"list:begin", [](Desk& desk) { desk.list->SetActive(false); },
       "a:down list:potential list:begin shelf:drop(list) "},
      {"list:drag", [](Desk& desk) { DestroyNow(&desk.events->Object()); },
       "a:down list:potential list:begin a:up list:drag "},
      {"list:drag", [](Desk& desk) { DestroyNow(&desk.canvas->Object()); },
       "a:down list:potential list:begin a:up list:drag "},
      {"shelf:drop(list)", [](Desk& desk) { DestroyNow(desk.list); },
       "a:down list:potential list:begin a:up list:drag shelf:drop(list) "},
      {"a:down", [](Desk&) { throw std::runtime_error("bad handler"); },
       "a:down list:potential list:begin a:up list:drag shelf:drop(list) list:end "},
  };
  LogCapture log;
  for (const Case& c : cases) {
    // Built anew for every case, since an action may have destroyed any part of it.
    Desk desk;
    // Has to follow the desk, whose constructor clears it.
    actsAt = c.event;
    action = [&] { c.action(desk); };
    std::string all = desk.Touch(Began, {50, 50}) + desk.Touch(Moved, {300, 50}) + desk.Touch(Ended, {300, 50});
    EXPECT_EQ(all, c.trace) << c.event;
  }
  // The exception ended in the log and not in the frame.
  EXPECT_TRUE(log.Has("bad handler"));
}

TEST(EventSystem, TellsWhatAPointerIsOver) {
  Desk desk;
  desk.list->Add<Hoverer>();
  desk.a->Add<Hoverer>();
  desk.b->Add<Hoverer>();
  // A mouse is seen before it presses, and stays when it lets go.
  EXPECT_EQ(desk.Touch(Moved, {50, 50}, MouseFinger), "a:enter list:enter ");
  // The list isn't left, because b lies inside it as well.
  EXPECT_EQ(desk.Touch(Moved, {50, 150}, MouseFinger), "a:exit b:enter ");
  desk.input.TellWheel({0, 3});
  // The wheel goes to the innermost object that handles it. The list could scroll too but isn't
  // told.
  EXPECT_EQ(desk.Frame(), "b:scroll3 ");
  EXPECT_EQ(desk.Touch(Began, {50, 150}, MouseFinger), "b:down list:potential ");
  EXPECT_EQ(desk.Touch(Ended, {50, 150}, MouseFinger), "b:up b:click1 ");
  DestroyNow(desk.b);
  // A destroyed object hears no exit, and the list isn't entered a second time, since the pointer
  // never left it.
  EXPECT_EQ(desk.Frame(), "");
  EXPECT_EQ(desk.Touch(Moved, {300, 50}, MouseFinger), "list:exit ");
  // A finger is only there while it touches.
  EXPECT_EQ(desk.Touch(Began, {50, 50}), "a:enter list:enter a:down list:potential ");
  EXPECT_EQ(desk.Touch(Ended, {50, 50}), "a:up a:click1 a:exit list:exit ");
  EXPECT_EQ(desk.Frame(), "");
  // What is cleared meanwhile stays so.
  actsAt = "a:enter";
  action = [&] { desk.module->Clear(); };
  // Clearing in the middle of entering sends the exits at once. The press that came with the same
  // touch is dropped, so no "down" follows.
  EXPECT_EQ(desk.Touch(Began, {50, 50}), "a:enter a:exit list:exit ");
}

TEST(EventSystem, SelectsOneObject) {
  Desk desk;
  desk.a->Get<Presser>()->selects = desk.b->Get<Presser>()->selects = true;
  EXPECT_EQ(desk.Tap({50, 50}), "a:select a:down list:potential a:up a:click1 ");
  desk.input.TellKey(Key::Enter, true);
  // The key goes to the selected object, wherever the last touch was.
  EXPECT_EQ(desk.Frame(), "a:submit ");
  // The old selection is given up before the new one is told, and both come before the press.
  EXPECT_EQ(desk.Touch(Began, {50, 150}), "a:deselect b:select b:down list:potential ");
  // What is cleared is forgotten: the finger must come anew.
  desk.module->Clear();
  EXPECT_EQ(desk.events->Selected(), nullptr);
  // The release brings no "up", because the press was forgotten. The deselect in this trace
  // belongs to the clearing above.
  EXPECT_EQ(desk.Touch(Ended, {50, 150}), "b:deselect ");
  desk.Tap({50, 150});
  // The shelf takes no selection, so a press on it leaves nothing selected.
  EXPECT_EQ(desk.Tap({300, 50}), "b:deselect ");
}

TEST(EventSystem, HitsWhatIsInFront) {
  Desk desk;
  SceneObject& near = SceneObject::Create("near");
  // A second canvas, made later than the desk's. Its cover lies over the left half of a and of the
  // list.
  auto& nearCanvas = near.Add<Canvas>();
  near.Add<GraphicRaycaster>();
  auto& cover = Desk::Widget<Hoverer>("cover", near, {0, 0, 100, 300});
  auto& graphic = *cover.Get<Graphic>();
  auto& group = cover.Add<CanvasGroup>();
  auto& camera = SceneObject::Create("eye").Add<Camera>();
  camera.SetEnabled(false);
  RenderTexture texture(40, 30);

  // The steps build on one another and raise one canvas above the other by ever stronger rules. Of
  // equals the later one is in front; a higher order beats that, and a higher layer beats the
  // order. A canvas without a camera lies before one with a camera, and between two cameras the
  // depth decides.
  struct Case {
    const char* what;
    std::function<void()> change;
    Vector2 position;
    const char* hits;
  } cases[] = {
      {"the later of two alike", [] {}, {50, 50}, "cover a list "},
      {"higher order", [&] { desk.canvas->sortingOrder = 1; }, {50, 50}, "a list cover "},
      {"higher layer", [&] { nearCanvas.sortingLayer = 1; }, {50, 50}, "cover a list "},
      {"cameras lie below the screen itself", [&] { nearCanvas.SetCamera(&camera); }, {50, 50}, "a list cover "},
      {"higher camera",
       [&] {
         // A clone, so that each canvas has a camera of its own. It is made before the depth is
         // raised, and so keeps the lower one.
         desk.canvas->SetCamera(SceneObject::Clone(camera.Object()).Get<Camera>());
         camera.depth = 5;
       },
       {50, 50},
       "cover a list "},
      {"beyond the edge", [] {}, {105, 50}, "a list "},
      {"with a wider area",
       [&] {
         // Widens the right side by 10, so the cover reaches to 110 and the point at 105 now hits
         // it.
         graphic.raycastPadding = {0, 0, 10, 0};
       },
       {105, 50},
       "cover a list "},
      {"not a target", [&] { graphic.raycastTarget = false; }, {50, 50}, "a list "},
      {"behind a filter",
       [&] {
         graphic.raycastTarget = true;
         // The filter sits on the canvas object and still decides for the cover below it. 50 is
         // even, so the touch is refused there; the next step uses 51.
         near.Add<OddOnly>();
       },
       {50, 50},
       "a list "},
      {"let through", [] {}, {51, 50}, "cover a list "},
      {"in a group that lets touches through", [&] { group.SetBlocksRaycasts(false); }, {51, 50}, "a list "},
      {"outside the camera's part of the screen",
       [&] {
         camera.viewportCorner = {0.5f, 0};
       },
       {51, 50},
       "a list "},
      {"of a camera whose texture fills the screen",
       [&] {
         camera.viewportCorner = {0, 0};
         // The texture is 40 wide, yet the hit is expected at 51: the point is in screen pixels
         // and has to be converted for the camera.
         camera.target = &texture;
         group.SetBlocksRaycasts(true);
       },
       {51, 50},
       "cover a list "},
      {"canvas switched off", [&] { desk.canvas->SetEnabled(false); }, {51, 50}, "cover "},
  };
  for (const Case& c : cases) {
    c.change();
    // Lets the canvases follow their changed cameras before the point is tested.
    desk.world.Frame();
    EXPECT_EQ(desk.Hits(c.position), c.hits) << c.what;
  }
}

// A raycaster that keeps a widget under the finger, as it was when it was pressed.
class StickyRaycaster : public GraphicRaycaster {
 public:
  void Raycast(const PointerEventData& pointer, std::vector<RaycastResult>& results) override {
    GraphicRaycaster::Raycast(pointer, results);
    // An empty result adds nothing, so until `sticks` is set this behaves like its base.
    if (sticks) results.push_back(sticks);
  }
  RaycastResult sticks;
  COMPONENT(StickyRaycaster, GraphicRaycaster)
};

TEST(EventSystem, TakesResultsThatARaycasterAdds) {
  Desk desk;
  SceneObject& dialog = SceneObject::Create("dialog");
  dialog.Add<Canvas>().sortingOrder = 5;
  auto& raycaster = dialog.Add<StickyRaycaster>();
  SceneObject& button = Desk::Widget<Presser>("ok", dialog, {0, 0, 400, 300});
  EXPECT_EQ(desk.Touch(Began, {50, 50}), "ok:down ");
  // The press recorded its own hit, which is now handed back as if it were found again.
  raycaster.sticks = button.Get<Presser>()->last->pressRaycast;
  // The usual raycast no longer finds the button, so the click below can come only from the result
  // that was added.
  button.Get<Graphic>()->raycastTarget = false;
  EXPECT_EQ(desk.Touch(Ended, {50, 50}), "ok:up ok:click1 ");
  DestroyNow(&button); // its old result hides nothing
  EXPECT_EQ(desk.Touch(Began, {50, 50}), "a:down list:potential ");
}

} // namespace
} // namespace engine
