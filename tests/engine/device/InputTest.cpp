/*
 * Feeds touches, keys and text to an Input and checks what a frame sees of them. The Tell methods
 * may be called several times in a frame. BeginFrame moves on to the next one: it clears presses
 * and typed text and lets waiting touch phases out one at a time. LetGo ends touches, held keys
 * and the composition together.
 */
#include <gtest/gtest.h>

#include "engine/device/Input.h"

using namespace engine;

namespace {

// The phases that one finger shows, frame by frame, until it is gone.
std::vector<TouchPhase> PhasesOf(Input& input, int finger) {
  std::vector<TouchPhase> phases;
  // -1 becomes the largest size_t, so the first frame is looked at even though the list is still
  // empty. The loop ends after the first frame that shows nothing of the finger.
  for (size_t before = -1; before != phases.size(); input.BeginFrame()) {
    before = phases.size();
    for (const Touch& touch : input.Touches()) {
      if (touch.finger == finger) phases.push_back(touch.phase);
    }
  }
  return phases;
}

bool IsTyped(const Input& input, Key key) {
  return std::ranges::count(input.Strokes(), key, &Input::Stroke::key) > 0;
}

} // namespace

TEST(Input, TouchMovesThroughItsPhases) {
  Input input;
  input.TellTouch(0, TouchPhase::Began, {10, 10});
  // A move in the same frame as the press waits for the next frame, which then shows the delta of
  // 2.
  input.TellTouch(0, TouchPhase::Moved, {12, 10});
  ASSERT_EQ(input.Touches().size(), 1u);
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Began);
  EXPECT_EQ(input.Touches()[0].position, Vector2(10, 10)) << "it presses what lies there";

  input.BeginFrame();
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Moved);
  EXPECT_EQ(input.Touches()[0].delta, Vector2(2, 0));
  input.BeginFrame();
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Stationary);
  input.TellTouch(0, TouchPhase::Moved, {13, 11});
  input.TellTouch(0, TouchPhase::Moved, {15, 12});
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Moved);
  // Moves within a frame add up: from (12, 10) to (15, 12).
  EXPECT_EQ(input.Touches()[0].delta, Vector2(3, 2));

  input.LetGo();
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Cancelled);
  input.TellTouch(0, TouchPhase::Ended, {15, 12}); // the finger itself leaves later
  input.BeginFrame();
  EXPECT_TRUE(input.Touches().empty());
}

TEST(Input, TwoTapsWithinOneFrameAreBothSeen) {
  Input input;
  for (int tap = 0; tap < 2; tap++) {
    input.TellTouch(3, TouchPhase::Began, {1, 1});
    input.TellTouch(3, TouchPhase::Ended, {1, 1});
  }
  using enum TouchPhase;
  EXPECT_EQ(PhasesOf(input, 3), (std::vector{Began, Ended, Began, Ended}));
}

TEST(Input, KeysBelongToTheInputMethodWhileItComposes) {
  Input input;
  input.TellComposition("かな");
  EXPECT_EQ(input.ComposedText(), "かな");
  input.BeginFrame();
  input.TellText("仮名"); // by the enter key, which may be told before or after
  input.TellKey(Key::Enter, true);
  EXPECT_FALSE(input.WentDown(Key::Enter) || IsTyped(input, Key::Enter));
  // Committed text takes the place of the composition, so the word isn't there twice.
  EXPECT_EQ(input.TypedText() + input.ComposedText(), "仮名");
  input.BeginFrame();
  // The press that the input method took leaves no release behind; only the new press counts.
  input.TellKey(Key::Enter, false);
  input.TellKey(Key::Enter, true);
  EXPECT_TRUE(input.WentDown(Key::Enter) && !input.WentUp(Key::Enter));

  input.TellComposition("か");
  input.LetGo();
  EXPECT_EQ(input.ComposedText(), "");
}

TEST(Input, AKeyBelongsToTheFirstWhoActsOnIt) {
  Input input;
  input.TellKey(Key::Escape, true);
  EXPECT_TRUE(input.Take(Key::Escape));
  EXPECT_FALSE(input.Take(Key::Escape) || input.WentDown(Key::Escape) || IsTyped(input, Key::Escape));
  EXPECT_TRUE(input.IsHeld(Key::Escape));
}

TEST(Input, KeysTellPressReleaseAndRepeats) {
  Input input;
  input.TellKey(Key::A, true);
  input.TellText("a\u3042");
  EXPECT_TRUE(input.WentDown(Key::A) && input.IsHeld(Key::A) && IsTyped(input, Key::A));
  EXPECT_EQ(input.TypedText(), "a\u3042");
  input.BeginFrame();
  // A second press without a release is a repeat: typed again, but not newly down.
  input.TellKey(Key::A, true);
  EXPECT_TRUE(!input.WentDown(Key::A) && input.IsHeld(Key::A) && IsTyped(input, Key::A));
  EXPECT_EQ(input.TypedText(), "");
  input.BeginFrame();
  input.LetGo();
  EXPECT_TRUE(input.WentUp(Key::A) && !input.IsHeld(Key::A));
}
