/*
 * Collects the news of touches, keys and text into a state that holds still for one frame.
 * BeginFrame clears what lasted a frame and then replays the news that had to wait. TellTouch
 * either applies news at once or queues it, so that a touch's beginning and its end fall into
 * different frames. Keys are held in three sets, for down now, went down and went up, while the
 * strokes keep the order of typing.
 */
#include "engine/device/Input.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

bool IsOver(TouchPhase phase) {
  return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled;
}

} // namespace

void Input::BeginFrame() {
  std::erase_if(touches_, [](const Touch& touch) { return IsOver(touch.phase); });
  for (Touch& touch : touches_) {
    touch.phase = TouchPhase::Stationary;
    touch.delta = {};
  }
  wheel_ = {};
  wentDown_.reset();
  wentUp_.reset();
  strokes_.clear();
  isComposing_ = !composedText_.empty();
  // The queue is emptied first because TellTouch may queue the news again. Two quick taps told in
  // one frame thus take four: began, ended, began, ended.
  for (const TouchNews& news : std::exchange(waiting_, {})) TellTouch(news.finger, news.phase, news.position);
  for (const auto& tell : std::exchange(ofNextFrame_, {})) tell();
}

void Input::TellTouch(int finger, TouchPhase phase, Vector2 position) {
  TouchNews news{finger, phase, position};
  if (MustWait(news)) {
    waiting_.push_back(news);
  } else {
    Apply(news);
  }
}

// A quick tap begins and ends between two frames. Each phase gets a frame of its own, or nobody would see the tap. And
// a finger that moves on before a long frame is over has still pressed where it began.
bool Input::MustWait(const TouchNews& news) {
  // Once something of a finger waits, all its later news waits behind it, or an end could overtake
  // its beginning.
  if (std::ranges::find(waiting_, news.finger, &TouchNews::finger) != waiting_.end()) return true;
  const Touch* touch = Find(news.finger);
  if (!touch) return false;
  return touch->phase == TouchPhase::Began || IsOver(touch->phase);
}

void Input::Apply(const TouchNews& news) {
  // Set even when no touch is found: a mouse moved without a button changes the pointer and
  // nothing else.
  pointer_ = news.position;
  Touch* touch = Find(news.finger);
  if (!touch) {
    if (news.phase == TouchPhase::Began) touches_.push_back({news.finger, news.position});
    return;
  }
  if (IsOver(touch->phase)) return;
  touch->delta += news.position - touch->position;
  touch->position = news.position;
  if (IsOver(news.phase)) {
    touch->phase = news.phase;
  } else if (touch->phase == TouchPhase::Stationary && touch->delta != Vector2()) {
    touch->phase = TouchPhase::Moved;
  }
}

Touch* Input::Find(int finger) {
  auto found = std::ranges::find(touches_, finger, &Touch::finger);
  return found == touches_.end() ? nullptr : &*found;
}

std::string Input::TypedText() const {
  std::string text;
  for (const Stroke& stroke : strokes_) text += stroke.text;
  return text;
}

void Input::TellText(std::string_view text) {
  strokes_.push_back({.text = std::string(text)});
  composedText_.clear();
}

void Input::TellComposition(std::string_view text) {
  composedText_ = text;
  // Stays true until the next frame even if the text is emptied, so a key that confirms the
  // composition isn't also taken as a stroke.
  isComposing_ |= !text.empty();
}

void Input::TellKey(Key key, bool down) {
  if (down && isComposing_) return;
  size_t place = size_t(key);
  if (down) {
    // A repeat finds the key held already: it adds a stroke but doesn't count as going down again.
    if (!held_[place]) wentDown_.set(place);
    strokes_.push_back({.key = key, .isWithShift = IsHeld(Key::Shift), .isWithControl = IsHeld(Key::Control)});
  } else if (held_[place]) {
    wentUp_.set(place);
  }
  held_.set(place, down);
}

bool Input::Take(Key key) {
  const bool isNew = WentDown(key);
  wentDown_.reset(size_t(key));
  std::erase_if(strokes_, [key](const Stroke& stroke) { return stroke.key == key; });
  return isNew;
}

void Input::LetGo() {
  // A touch that began in this frame is cancelled in the next, through the queue. For one that has
  // ended, the queued news finds no touch any more and is dropped.
  for (const Touch& touch : std::vector(touches_)) TellTouch(touch.finger, TouchPhase::Cancelled, touch.position);
  wentUp_ |= held_;
  held_.reset();
  composedText_.clear();
}

} // namespace engine
