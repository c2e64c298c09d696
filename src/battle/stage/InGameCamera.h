#pragma once

// Which moment of a battle its camera shows.
class InGameCamera {
 public:
  enum class Type { None, Default, BattleStart, Entry, WaveStart };

  static void Change(Type /*type*/) {}
};
