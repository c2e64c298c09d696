#pragma once

// Something whose strength goes from 0, not at all, to 1.
struct IRate {
  virtual ~IRate() = default;
  virtual void SetRate(float rate) = 0;
  virtual float GetRate() const = 0;
  virtual void Refresh() = 0;
};
