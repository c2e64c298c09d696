#pragma once

// An asset that its class knows as its one instance while the cache holds it. The cache calls both.
class ISingletonAsset {
 public:
  virtual void _SetInstance() = 0;
  virtual void _ClearInstance() = 0;

 protected:
  ~ISingletonAsset() = default;
};
