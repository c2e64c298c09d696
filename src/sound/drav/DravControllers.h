#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "sound/drav/Drav.h"

// What tools hold of the sound engine's mixing. They look their handles up once: those of an engine that was started
// anew must be made again.

class DravCategoryController {
 public:
  explicit DravCategoryController(const DRAV::CategoryInfo& info);

  std::string Name() const { return info_.Name.Text(); }
  int32_t Number() const { return info_.Number; }
  float Volume() const { return volume_; } // as it was set here
  void SetVolume(float volume);
  void Stop(float fadeTime = 0) const { DRAV::API::dravCategoryStop(handle_, fadeTime); }
  void Suspend(float fadeTime = 0) const { DRAV::API::dravCategorySuspend(handle_, fadeTime); }
  void Resume(float fadeTime = 0) const { DRAV::API::dravCategoryResume(handle_, fadeTime); }

 private:
  DRAV::CategoryInfo info_;
  uint64_t handle_ = 0;
  float volume_ = 1;
};

class DravCategoryList {
 public:
  void Iniatilize(); // adds all that the engine has

  int32_t Count() const { return static_cast<int32_t>(controllers_.size()); }
  // Null when there is none.
  DravCategoryController* operator[](int32_t place);
  DravCategoryController* operator[](std::string_view name);

 private:
  std::vector<DravCategoryController> controllers_;
};

class DravEffectController {
 public:
  DravEffectController(int32_t busNumber, int32_t effectSlotNumber);

  void SetEffectParam(DRAV::DRAV_EFFECT_PARAMETER_TYPES param, float value, float fadeTime = 0) const {
    DRAV::API::dravEffectSetParameter(handle_, param, value, fadeTime);
  }
  float GetEffectParam(DRAV::DRAV_EFFECT_PARAMETER_TYPES param) const;
  void SetBypass(bool on) const { DRAV::API::dravEffectSetBypass(handle_, on); }
  void ResetParameters(float fadeTime = 0) const { DRAV::API::dravEffectResetParameters(handle_, fadeTime); }

 private:
  uint64_t handle_ = 0;
};

class DravEffectPresetList {
 public:
  void Iniatilize(); // adds all that the engine has

  int32_t Count() const { return static_cast<int32_t>(presets_.size()); }
  const DRAV::EffectPresetInfo* operator[](int32_t place) const; // null when there is none

  void ResetEffectPreset(float fadeTime = 0) const { DRAV::API::dravSetEffectPreset(-1, fadeTime); }
  void SetEffectPreset(int32_t index, float fadeTime = 0) const { DRAV::API::dravSetEffectPreset(index, fadeTime); }
  void SetEffectPreset(std::string_view name, float fadeTime = 0) const;

 private:
  std::vector<DRAV::EffectPresetInfo> presets_;
};
