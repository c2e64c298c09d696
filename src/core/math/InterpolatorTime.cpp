/*
 * Steps a clock through one delay and then through passes of endTime, and turns its place in the
 * pass into progress. Update first leaves an end where the last step stopped, then adds dt, then
 * brings an overrun back into the pass; only then is the curve evaluated.
 */
#include "core/math/InterpolatorTime.h"

#include <algorithm>
#include <cmath>
#include <limits>

void InterpolatorTime::Initialize(float time, const engine::Curve* newCurve, LoopType newLoopType, float delay) {
  delayTime = delay;
  endTime = time;
  curve = newCurve;
  loopType = newLoopType;
  nowTime = 0;
  // NaN means no update yet. It keeps isInterpolating true, so even a blend of no length and no
  // delay gets one update, which gives 1.
  normalizedTime = std::numeric_limits<float>::quiet_NaN();
  isReverse = false;
}

bool InterpolatorTime::isInterpolating() const {
  if (std::isnan(normalizedTime) || loopType != LoopType::Once) return true;
  return isReverse ? nowTime > delayTime : nowTime < delayTime + endTime;
}

float InterpolatorTime::Update(float dt) {
  if (!isInterpolating()) return normalizedTime;
  if (endTime <= 0) {
    nowTime = 0;
    return normalizedTime = 1;
  }
  LeaveSnappedEnd();
  nowTime += isReverse ? -dt : dt;
  if (!isReverse && nowTime < delayTime) return normalizedTime = -1;
  ReturnIntoPass();
  normalizedTime = (nowTime - delayTime) / endTime;
  if (curve != nullptr) normalizedTime = curve->Evaluate(normalizedTime);
  return normalizedTime;
}

void InterpolatorTime::LeaveSnappedEnd() {
  const float end = delayTime + endTime;
  // Exact comparison works here because ReturnIntoPass assigns these very values when it stops.
  const bool isAtEnd = nowTime == (isReverse ? delayTime : end);
  if (!isAtEnd) return;
  if (loopType == LoopType::SnapPingPong) isReverse = !isReverse;
  if (loopType == LoopType::SnapLoop) nowTime = isReverse ? end : delayTime;
}

void InterpolatorTime::ReturnIntoPass() {
  const float end = delayTime + endTime;
  const bool isBeyond = isReverse ? nowTime < delayTime : nowTime > end;
  if (!isBeyond) return;
  // Below 0 when running backwards.
  const float rest = std::fmod(nowTime - delayTime, endTime);
  switch (loopType) {
    case LoopType::NonSnapLoop:
      nowTime = (isReverse ? end : delayTime) + rest;
      break;
    case LoopType::NonSnapPingPong:
      // With no delay and a pass of 1, 1.25 becomes 0.75 running backwards; later -0.25 becomes
      // 0.25 running forwards.
      nowTime = (isReverse ? delayTime : end) - rest;
      isReverse = !isReverse;
      break;
    default:
      nowTime = isReverse ? delayTime : end;
  }
}
