#pragma once

#include <bitset>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Replaceable.h"
#include "engine/math/Vectors.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int finger = 0;     // stays the same from Began to Ended
  Vector2 position{}; // in pixels from the lower left corner of the screen
  Vector2 delta{};    // since the frame before
  TouchPhase phase = TouchPhase::Began;
};

// The left mouse button is a finger too.
inline constexpr int MouseFinger = -1;

// The keys that the client may ask for. The back key of a phone is Escape.
// clang-format off
enum class Key {
  Unknown, Escape, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown,
  Shift, Control, Alt,
  Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
  A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Count
};
// clang-format on

// What fingers, mouse and keyboard did in this frame. The event pump tells it; so may a test.
class Input : public Replaceable<Input> {
 public:
  // In the order in which they began. A touch that ended is still here in the frame of its end.
  const std::vector<Touch>& Touches() const { return touches_; }
  // Where the mouse is, or the finger that moved last.
  Vector2 Pointer() const { return pointer_; }
  Vector2 Wheel() const { return wheel_; } // turned in this frame; up and right are positive

  bool IsHeld(Key key) const { return held_[size_t(key)]; }
  bool WentDown(Key key) const { return wentDown_[size_t(key)]; }
  bool WentUp(Key key) const { return wentUp_[size_t(key)]; }
  // Whether it went down and nobody has acted on it yet. From now on it is the caller's: others see nothing of it.
  bool Take(Key key);

  // A key that went down, or repeats while it is held, or a text in UTF-8.
  struct Stroke {
    Key key = Key::Unknown;
    std::string text = {};
    bool isWithShift = false, isWithControl = false; // held at that moment: at the end of a long frame they may not be
  };
  // What was typed in this frame, in its order: a long frame has much of it, and an input method changes a word by some
  // keys and a text at once.
  const std::vector<Stroke>& Strokes() const { return strokes_; }
  std::string TypedText() const;
  // What an input method makes of the keys until its user decides: then it is typed. The keys that go down meanwhile
  // are for the method alone.
  const std::string& ComposedText() const { return composedText_; }
  // Gives that text to whoever has it typed as it stands.
  std::string EndComposition() { return std::exchange(composedText_, {}); }

  // What follows is told by the event pump, after it began the frame. A mouse moved without a button tells Moved.
  void BeginFrame();
  void TellTouch(int finger, TouchPhase phase, Vector2 position);
  void TellWheel(Vector2 turned) { wheel_ += turned; }
  void TellKey(Key key, bool down);
  void TellText(std::string_view text);
  void TellComposition(std::string_view text);
  // For who tells something from within a frame: some have looked already.
  void TellNextFrame(std::function<void()> news) { ofNextFrame_.push_back(std::move(news)); }
  // All touches are cancelled and all keys let go: the client went away.
  void LetGo();

 private:
  struct TouchNews {
    int finger;
    TouchPhase phase;
    Vector2 position;
  };
  using Keys = std::bitset<size_t(Key::Count)>;

  Touch* Find(int finger);
  bool MustWait(const TouchNews& news);
  void Apply(const TouchNews& news);

  std::vector<Touch> touches_;
  std::vector<TouchNews> waiting_; // came too fast for one frame to show
  std::vector<std::function<void()>> ofNextFrame_;
  Vector2 pointer_{};
  Vector2 wheel_{};
  Keys held_, wentDown_, wentUp_;
  std::vector<Stroke> strokes_;
  std::string composedText_;
  bool isComposing_ = false; // at any time of this frame
};

} // namespace engine
