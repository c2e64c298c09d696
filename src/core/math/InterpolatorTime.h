#pragma once

#include <cstdint>

#include "engine/math/Curve.h"

// The progress of a blend over time, stepped by its owner: after an optional delay, one pass or any number of them.
struct InterpolatorTime {
  enum class LoopType : std::int32_t {
    Once,
    SnapLoop,     // stops exactly at the end for one update, then begins again
    SnapPingPong, // stops exactly at each end for one update, then turns
    NonSnapLoop,  // these two carry the time beyond an end into the next pass
    NonSnapPingPong,
  };

  float delayTime = 0;                  // waited for once, not by each pass
  float endTime = 0;                    // the length of a pass
  const engine::Curve* curve = nullptr; // from linear to eased progress; has to outlive this
  LoopType loopType = LoopType::Once;
  float nowTime = 0;        // counted from the start of the delay
  float normalizedTime = 0; // what the last update gave; NaN before the first one
  bool isReverse = false;

  InterpolatorTime() = default;
  explicit InterpolatorTime(float time, const engine::Curve* curve = nullptr, LoopType loopType = LoopType::Once,
                            float delay = 0) {
    Initialize(time, curve, loopType, delay);
  }
  void Initialize(float time, const engine::Curve* curve, LoopType loopType, float delay);

  bool isInterpolating() const;
  // Gives the eased progress, -1 during the delay.
  float Update(float dt);

 private:
  // Turns or jumps when the last update stopped at the end of a pass.
  void LeaveSnappedEnd();
  void ReturnIntoPass();
};
