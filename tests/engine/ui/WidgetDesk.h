/*
 * Gives widget tests a canvas with an event system and turns gestures, keys and text into input
 * followed by frames. Input is told first and the world's frame then acts on it, so a test can
 * check the result as soon as a helper returns.
 */
#pragma once

#include <gtest/gtest.h>

#include "TestScreen.h"
#include "engine/device/Device.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/InputModule.h"
#include "tests/LogCapture.h"

namespace engine {

// Standard widgets made from their classes alone, on a screen that takes touches, keys and typed text. Each of the
// following lets frames of a tenth of a second pass. Nothing may be logged.
class WidgetDesk : public testing::Test, protected TestScreen {
 protected:
  WidgetDesk() {
    canvas->Object().Add<GraphicRaycaster>();
    events.Object().Add<InputModule>();
  }
  // Runs before the members go, so it judges what was logged until then. A test that expects a
  // message has to clear it.
  ~WidgetDesk() override { EXPECT_EQ(log.entries, ""); }

  // Clones a template into the canvas or the given parent. The template ends here, the clone stays
  // in the world. The place counts from the parent's lower left corner.
  template <class Widget>
  Widget& Make(const Rect& place, SceneObject* parent = nullptr) {
    std::unique_ptr<SceneObject> pattern = MakeTemplate<Widget>();
    SceneObject& made = SceneObject::Clone(*pattern, parent ? parent : &canvas->Object());
    auto& rectangle = *made.Get<RectTransform>();
    rectangle.SetAnchors({0, 0}, {0, 0});
    rectangle.SetPivot({0, 0});
    rectangle.SetAnchoredPosition(place.Min());
    rectangle.SetSizeDelta(place.Size());
    return *made.Get<Widget>();
  }

  // The input begins its next frame only after the world has seen what was told before the call.
  void Frame(double seconds = 0.1) {
    clock.Pass(seconds);
    world.Frame();
    input.BeginFrame();
  }
  void Touch(TouchPhase phase, Vector2 point, int finger = 0) {
    input.TellTouch(finger, phase, point);
    Frame();
  }
  void Tap(Vector2 point) {
    Touch(TouchPhase::Began, point);
    Touch(TouchPhase::Ended, point);
  }
  void Drag(Vector2 from, Vector2 to) {
    Touch(TouchPhase::Began, from);
    Touch(TouchPhase::Moved, to);
    Touch(TouchPhase::Ended, to);
  }
  void Press(Key key) {
    input.TellKey(key, true);
    Frame();
    input.TellKey(key, false);
    Frame();
  }
  // The held key is down through both frames of the other. Its release is seen only in the next
  // frame.
  void Press(Key held, Key key) {
    input.TellKey(held, true);
    Press(key);
    input.TellKey(held, false);
  }
  void Type(std::string_view text) {
    input.TellText(text);
    Frame();
  }

  LogCapture log;
  Device device;
  ScopedValue<Device*> usedDevice{Device::replacement, &device};
  // The base class is built before the members, so its world and input exist by now.
  EventSystem& events = SceneObject::Create("events").Add<EventSystem>();
};

} // namespace engine
