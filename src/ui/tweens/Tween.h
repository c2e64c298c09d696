#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/math/Float4.h"
#include "engine/base/Callback.h"
#include "engine/describe/Description.h"
#include "engine/math/Curve.h"

// What a tween moves, and how. The number at the end counts components.
enum class TweenValueType : int32_t {
  None,
  Float = 1010,
  Vector2 = 1020,
  Vector3 = 1030,
  Vector4 = 1040,
  Quaternion = 2010,
  EulerAnglesSlerp = 2020, // from angles in degrees to a rotation
  Angle1 = 3010,           // degrees, by the shorter way
  Angle2 = 3020,
  Angle3 = 3030,
  Clamp01_1 = 4010,
  Clamp01_2 = 4020,
  Clamp01_3 = 4030,
  Clamp01_4 = 4040,
  FourKeyColor32 = 5010, // through four colours, whose times from 0 to 1 are in `to`
};
ENUM_NAMES(TweenValueType, None, Float, Vector2, Vector3, Vector4, Quaternion, EulerAnglesSlerp, Angle1, Angle2, Angle3,
           Clamp01_1, Clamp01_2, Clamp01_3, Clamp01_4, FourKeyColor32)

enum class TweenAnimType : int32_t { Once, Loop, PingPong };
ENUM_NAMES(TweenAnimType, Once, Loop, PingPong)

// Moves a value over time. Who owns it calls Update once a frame; it tells each new value and its end:
//
//   Tween alpha(Tween::ValueType::Float); // a member
//   alpha.Play(0, 1, 0.5f, 0, &Curves::linear(), {this, &Fade::OnShown}, {this, [this] { Show(alpha.value.x); }});
//   alpha.Update();
class Tween {
 public:
  using ValueType = TweenValueType;
  using AnimType = TweenAnimType;
  using Action = engine::Callback<void()>;

  static inline Tween* current = nullptr; // the one whose callback runs

  bool active = true; // only then it moves
  Float4 from, to;
  std::vector<engine::Color> keyColors; // the four of FourKeyColor32
  float duration = 1;                   // of one pass, in seconds
  float delay = 0;                      // before the first pass; a negative one starts within it
  AnimType animType = AnimType::Once;
  std::shared_ptr<engine::Curve> animationCurve; // eases the progress from 0 to 1; may leave that range
  bool realTime = false;                         // whatever the speed of the game
  Action onUpdate;                               // after each new value
  Action onComplete;                             // at the end of one that runs once
  Float4 value;
  float speed = 1;

  Tween() = default;
  explicit Tween(ValueType type) { SetValueType(type); }
  // Plays at once.
  Tween(ValueType type, const Float4& from, const Float4& to, float duration, float delay = 0);
  virtual ~Tween() = default;

  ValueType valueType() const { return valueType_; }
  void SetValueType(ValueType type); // another one rewinds it

  bool isPlaying() const { return isPlaying_; }
  bool isForward() const { return isForward_; } // false on the way back of a PingPong
  bool isDelayTime() const { return time_ < delay; }
  float time() const { return time_; } // with the delay

  // From the start. What the longer form isn't given stays as it was.
  virtual void Play();
  virtual void Play(const Float4& newFrom, const Float4& newTo, float newDuration, float newDelay = 0,
                    const engine::Curve* curve = nullptr, const Action& completeAction = {},
                    const Action& updateAction = {});
  // Leaves the value as it is.
  virtual void Stop() { isPlaying_ = false; }
  // Stops and tells the start value.
  virtual void Reset(bool applyDelayed = false);
  // Tells the value as if there were no delay: isDelayTime answers so meanwhile.
  void ApplyDelayed();
  void Init(); // stops and rewinds, telling nobody

  void Update(); // by the time of this frame
  void Update(float dt);

  // What designers set: all but callbacks, speed and progress.
  void CopyParams(const Tween& source);
  void ClearReference() { onComplete = nullptr; }

  DESCRIBE(Tween, active, from, to, keyColors, duration, delay, valueType_, animType, animationCurve, realTime)

 protected:
  // Tells a new value while this is the current tween.
  virtual void Apply() { onUpdate(); }

 private:
  using ValueFunction = void (*)(Tween& tween, float factor);
  static ValueFunction FunctionOf(ValueType type);
  Float4 StartValue() const;
  void Advance(float step, float end);

  ValueType valueType_ = ValueType::None;
  ValueFunction calcFunc_ = nullptr;
  float time_ = 0;
  bool isPlaying_ = false;
  bool isForward_ = true;
};
