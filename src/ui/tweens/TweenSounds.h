#pragma once

#include <memory>

struct TweenEvent;
class LoopSoundWork;

// The looping sounds that the events of one group or sender have started.
class TweenSounds {
 public:
  TweenSounds();
  ~TweenSounds();

  // Takes the events that start or stop such a sound; all others go to the default handler.
  void OnTweenEvent(TweenEvent& event);
  void Clear();

 private:
  std::unique_ptr<LoopSoundWork> work_; // made for the first event
};
