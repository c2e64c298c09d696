#pragma once

#include <cstdint>

// The great moments of a battle for its camera.
class InGameCamera {
 public:
  enum class Type : int32_t { None, Default, BattleStart, Entry, WaveStart };

  void Change(Type type);
  bool isPlaying() const; // it is on its way
};
