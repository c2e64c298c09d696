#pragma once

#include "engine/base/Replaceable.h"

namespace engine {

// All time there is for the client. The frame loop begins each frame here; what a frame sees of its own time
// stays the same until the next. Tests put a ManualClock in its place.
class Clock : public Replaceable<Clock> {
 public:
  Clock();
  virtual ~Clock() = default;
  Clock(const Clock&) = delete;
  Clock& operator=(const Clock&) = delete;

  void BeginFrame();
  int FrameNumber() const { return frameNumber_; } // 1 in the first frame

  // Seconds since the frame before; 0 in the first. The scaled ones follow the time scale, and for them a long stall
  // counts as LongestFrame.
  float FrameTime() const { return frameTime_; }
  float SmoothedFrameTime() const { return smoothedFrameTime_; } // without the jitter of single frames
  float UnscaledFrameTime() const { return unscaledFrameTime_; }

  // The sums of these: seconds since the first frame.
  double GameTime() const { return gameTime_; }
  double UnscaledGameTime() const { return unscaledGameTime_; }

  // Speed of the game: 0 stands still, 1 is normal, 100 the most. Counts from the next frame on.
  float TimeScale() const { return timeScale_; }
  void SetTimeScale(float scale);

  // Length of a physics step, and how many of them this frame makes.
  float FixedStep() const { return fixedStep_; }
  void SetFixedStep(float seconds);
  int PhysicsSteps() const { return physicsSteps_; }

  // Frames a second; 0 or less for as many as possible. RestOfFrame tells the seconds until the next one is due.
  int TargetFrameRate() const { return targetFrameRate_; }
  void SetTargetFrameRate(int framesASecond) { targetFrameRate_ = framesASecond; }
  double RestOfFrame() const;

  // Seconds since the start of the client, at this very moment. Goes on while the device sleeps, and takes no notice
  // when somebody sets its date.
  virtual double RealTime() const;

  // The device's date: seconds since 1970 in universal time, and how far its time zone is ahead of that then.
  virtual double UnixTime() const;
  virtual int ZoneOffset(double unixTime) const;

  static constexpr float LongestFrame = 1.0f / 3;
  static constexpr int MostPhysicsSteps = 20;

 private:
  double started_;
  double frameBegan_ = 0;
  int frameNumber_ = 0;
  float frameTime_ = 0;
  float unscaledFrameTime_ = 0;
  float smoothedFrameTime_ = 0;
  float steadyFrameTime_ = 0; // unscaled
  double gameTime_ = 0;
  double unscaledGameTime_ = 0;
  float timeScale_ = 1;
  float fixedStep_ = 0.02f;
  double physicsTime_ = 0; // not yet made into steps
  int physicsSteps_ = 0;
  int targetFrameRate_ = 60;
};

} // namespace engine
