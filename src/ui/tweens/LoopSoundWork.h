#pragma once

#include <map>

#include "sound/SoundPlayer.h"

struct TweenEvent;

// The looping sounds that timed events have started for one owner, by their keys.
class LoopSoundWork {
 public:
  // Nothing when the key's sound plays already.
  void Play(int id, SoundManagerBase::Type type, SoundManagerBase::Master master, engine::Object* clip,
            float volume = 1);
  void Stop(int id);
  bool isPlaying(int id) const;
  void Clear(); // stops all of them

  // Whether the event was one of its two.
  bool OnTweenEvent(const TweenEvent& event);

 private:
  std::map<int, SoundManagerBase::Player> dict_;
};
