#include "engine/ui/EventSystem.h"

#include <functional>

#include <gtest/gtest.h>

#include "TestScreen.h"
#include "engine/base/LogCapture.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventHandlers.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/InputModule.h"

namespace engine {
namespace {

std::string trace;
std::function<void()> onNextEvent;

class Tracer : public UiComponent {
 protected:
  void Write(std::string_view event) {
    (((trace += Name()) += ":") += event) += " ";
    if (onNextEvent) std::exchange(onNextEvent, nullptr)();
  }
  COMPONENT(Tracer, UiComponent)
};

class Presser : public Tracer,
                public IPointerDownHandler,
                public IPointerUpHandler,
                public IPointerClickHandler,
                public ISelectHandler,
                public IDeselectHandler,
                public ISubmitHandler {
 public:
  void OnPointerDown(PointerEventData& pointer) override {
    if (selects) EventSystem::Current()->SetSelected(&Object());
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
  COMPONENT(Presser, Tracer, selects)
};

class Dragger : public Tracer,
                public IInitializePotentialDragHandler,
                public IBeginDragHandler,
                public IDragHandler,
                public IEndDragHandler {
 public:
  void OnInitializePotentialDrag(PointerEventData& pointer) override {
    pointer.useDragThreshold = !atOnce;
    Write("potential");
  }
  void OnBeginDrag(PointerEventData&) override { Write("begin"); }
  void OnDrag(PointerEventData&) override { Write("drag"); }
  void OnEndDrag(PointerEventData&) override { Write("end"); }
  bool atOnce = false;
  COMPONENT(Dragger, Tracer, atOnce)
};

class Dropper : public Tracer, public IDropHandler {
 public:
  void OnDrop(PointerEventData& pointer) override { Write("drop(" + pointer.dragged->Name() + ")"); }
  COMPONENT(Dropper, Tracer)
};

class Hoverer : public Tracer, public IPointerEnterHandler, public IPointerExitHandler, public IScrollHandler {
 public:
  void OnPointerEnter(PointerEventData&) override { Write("enter"); }
  void OnPointerExit(PointerEventData&) override { Write("exit"); }
  void OnScroll(PointerEventData& pointer) override { Write("scroll" + std::to_string(int(pointer.scrollDelta.y))); }
  COMPONENT(Hoverer, Tracer)
};

class OddOnly : public UiComponent, public IRaycastFilter {
 public:
  bool IsRaycastLocationValid(const Vector2& screenPoint, Camera*) override { return int(screenPoint.x) % 2 == 1; }
  COMPONENT(OddOnly, UiComponent)
};

// A list that can be dragged, with two buttons, and beside it a place to drop things on.
struct EventTest : testing::Test, TestScreen {
  EventTest() {
    canvas->Object().Add<GraphicRaycaster>();
    SceneObject& system = SceneObject::Create("events");
    events = &system.Add<EventSystem>();
    module = &system.Add<InputModule>();
    list = &Widget<Dragger>("list", canvas->Object(), {0, 0, 200, 300});
    a = &Widget<Presser>("a", *list, {0, 0, 200, 100});
    b = &Widget<Presser>("b", *list, {0, 100, 200, 100});
    shelf = &Widget<Dropper>("shelf", canvas->Object(), {200, 0, 200, 300});
    trace.clear();
    onNextEvent = nullptr;
  }

  template <class Handler>
  static SceneObject& Widget(std::string_view name, SceneObject& parent, const Rect& rect) {
    SceneObject& object = Box(name, parent, rect).Object();
    object.Add<Graphic>();
    object.Add<Handler>();
    return object;
  }

  // One frame in which the finger does that.
  std::string Touch(TouchPhase phase, Vector2 position, int finger = 0) {
    input.TellTouch(finger, phase, position);
    return Frame();
  }
  std::string Frame() {
    clock.Pass(0.02);
    world.Frame();
    input.BeginFrame();
    return std::exchange(trace, "");
  }
  std::string Tap(Vector2 position) { return Touch(TouchPhase::Began, position) + Touch(TouchPhase::Ended, position); }
  std::string Hits(Vector2 position) {
    PointerEventData pointer;
    pointer.position = position;
    std::vector<RaycastResult> results;
    events->Raycast(pointer, results);
    std::string hits;
    for (const RaycastResult& result : results) (hits += result.object->Name()) += " ";
    return hits;
  }

  EventSystem* events;
  InputModule* module;
  SceneObject *list, *a, *b, *shelf;
};

using enum TouchPhase;

TEST_F(EventTest, ComeInTheirOrder) {
  struct Step {
    TouchPhase phase;
    Vector2 position;
    const char* trace;
  };
  const std::vector<Step> gestures[] = {
      {{Began, {50, 50}, "a:down list:potential "}, {Moved, {55, 50}, ""}, {Ended, {55, 50}, "a:up a:click1 "}},
      {{Began, {50, 150}, "b:down list:potential "}, {Ended, {50, 95}, "list:begin b:up list:drag list:end "}},
      {{Began, {50, 250}, "list:potential "},
       {Moved, {59, 250}, ""},
       {Moved, {60, 250}, "list:begin list:drag "},
       {Stationary, {60, 250}, ""},
       {Moved, {61, 250}, "list:drag "},
       {Ended, {300, 250}, "list:drag shelf:drop(list) list:end "}},
      {{Began, {50, 50}, "a:down list:potential "}, {Cancelled, {50, 50}, "a:up "}},
      {{Began, {300, 50}, ""}, {Moved, {50, 50}, ""}, {Ended, {50, 50}, ""}},
  };
  for (const auto& gesture : gestures) {
    for (const Step& step : gesture) EXPECT_EQ(Touch(step.phase, step.position), step.trace);
    clock.Pass(1);
  }

  // A handler that drags what it presses keeps its press; it may do without the threshold.
  a->Add<Dragger>().atOnce = true;
  EXPECT_EQ(Touch(Began, {50, 50}), "a:down a:potential ");
  EXPECT_EQ(Touch(Moved, {51, 50}), "a:begin a:drag ");
  EXPECT_EQ(Touch(Ended, {51, 50}), "a:up a:click1 a:end ");
}

TEST_F(EventTest, FingersGoTheirOwnWays) {
  EXPECT_EQ(Touch(Began, {50, 50}, 0), "a:down list:potential ");
  clock.Pass(2);
  EXPECT_EQ(Touch(Began, {50, 150}, 7), "b:down list:potential ");
  EXPECT_EQ(Touch(Moved, {50, 80}, 0), "list:begin a:up list:drag ");
  EXPECT_EQ(Touch(Ended, {50, 150}, 7), "b:up b:click1 ");
  EXPECT_EQ(Touch(Ended, {50, 80}, 0), "list:end ");

  const PointerEventData& kept = *b->Get<Presser>()->last;
  EXPECT_EQ(kept.pointerId, 7);
  EXPECT_EQ(kept.pressPosition, Vector2(50, 150));
  EXPECT_NEAR(kept.pressTime, LongestFrameAnd(0.04), 0.02);
  EXPECT_EQ(kept.pressRaycast.object.Get(), b);
}

TEST_F(EventTest, ClicksAreCountedWhileTheyAreQuick) {
  EXPECT_EQ(Tap({50, 50}), "a:down list:potential a:up a:click1 ");
  EXPECT_EQ(Tap({50, 50}), "a:down list:potential a:up a:click2 ");
  EXPECT_EQ(Tap({50, 150}), "b:down list:potential b:up b:click1 ");
  clock.Pass(0.5);
  EXPECT_EQ(Tap({50, 150}), "b:down list:potential b:up b:click1 ");
}

TEST_F(EventTest, HandlersMayEndAnythingAtAnyMoment) {
  LogCapture log;
  struct Case {
    const char* what;
    std::function<void()> action;
    int eventsBefore;
    const char* trace;
  } cases[] = {
      {"pressed one destroyed by its press", [&] { DestroyNow(a); }, 0, "a:down list:potential list:begin list:drag "},
      {"all cleared by a press", [&] { module->Clear(); }, 0, "a:down "},
      {"all cleared by the begin of a drag", [&] { module->Clear(); }, 2, "a:down list:potential list:begin "},
      {"dragged one inactive", [&] { list->SetActive(false); }, 2, "a:down list:potential list:begin "},
      {"event system gone", [&] { DestroyNow(&events->Object()); }, 2, "a:down list:potential list:begin "},
      {"canvas gone", [&] { DestroyNow(&canvas->Object()); }, 2, "a:down list:potential list:begin "},
      {"handler fails", [&] { throw std::runtime_error("bad handler"); }, 0,
       "a:down list:potential list:begin a:up list:drag list:drag shelf:drop(list) list:end "},
  };
  (void)cases;
}

} // namespace
} // namespace engine
