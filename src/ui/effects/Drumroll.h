#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"

class ImageText;
class TextEx;

enum class DrumrollCountSEType : int32_t { None, Normal };
ENUM_NAMES(DrumrollCountSEType, None, Normal)

// Reveals a number like a slot machine: each digit runs through all of them for a while and stops at its own.
//
//   counter.Set(rank);
//   counter.SetCurrentTime(0);
//   counter.Play();
class Drumroll : public engine::Component {
 public:
  using CountSEType = DrumrollCountSEType;

  float duration = 1; // seconds, after the delay
  float delay = 0;
  int32_t rps = 5;         // turns a second
  bool fixDigit = false;   // shows zeros in front
  float fixDigitAlpha = 1; // of these, when the digits are texts
  bool realTime = false;   // whatever the speed of the game
  CountSEType countSEType = CountSEType::Normal;
  std::string countSEName; // ticks in place of the normal sound, where the type is None
  bool isRoll = false;     // the next digit slides in
  bool isReverse = false;
  bool isLooping = false;                          // rolls until End
  std::vector<engine::Ref<ImageText>> img_Numbers; // from the ones on; either these
  std::vector<engine::Ref<TextEx>> txt_Numbers;    // or these
  uint8_t barrelMin = 0;
  uint8_t barrelMax = 9;
  engine::Callback<void()> onComplete; // at the end, and each time that the end is drawn again

  void Init(); // shows 0
  void Set(int64_t value);
  int64_t value() const { return value_; }
  void SetCurrentTime(float time);
  float time() const { return time_; }
  void UpdateDisplay() { UpdateValue(false); }
  void SetEmpty(const std::string& text); // in place of each digit

  // False when there is nothing to roll: at the end of its time, or without digits.
  bool Play();
  void Stop() { isPlaying_ = false; }
  void End(); // shows the number at once
  void Advance(float dt);

  bool isPlaying() const { return isPlaying_; }
  bool isDelayTime() const { return time_ < delay; }
  bool isEnd() const { return !isLooping && time_ >= GetTotalTime(); }
  float GetTotalTime() const { return delay + duration; }
  virtual void PlayCountSE();

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT_CLASS(Drumroll, Component)

 private:
  // A digit in its holder, and the copy above it that slides in.
  struct Digit {
    engine::Ref<engine::SceneObject> holder;
    engine::Ref<engine::SceneObject> shown;
    engine::Ref<engine::SceneObject> next;
    float height = 0;
    std::vector<uint8_t> barrel;
  };

  void AddDigit(engine::SceneObject& shown);
  void UpdateValue(bool hasSound);
  void ShowEnd(bool hasSound);
  void UpdateNum(size_t place, int shown, int next, float share);
  void SetText(const engine::Ref<engine::SceneObject>& digit, const std::string& text) const;

  int64_t value_ = 0;
  int digit_ = 1; // how many the number has
  float time_ = 0;
  float rollPos_ = 0; // turns
  bool isPlaying_ = false;
  std::vector<Digit> digits_;
};
