/*
 * Looks up the engine's categories, bus effects and effect presets, and hands the tools' calls on
 * to DRAV::API by handle or number. The lists fill only while the engine is active, so it has to
 * be started before they are initialized. Results of the engine aren't passed on: a failed lookup
 * leaves a handle at 0, and a failed read of a parameter gives 0.
 */
#include "sound/drav/DravControllers.h"

#include <algorithm>

#include "engine/base/Log.h"

using DRAV::API;

namespace {

// Logs when the engine doesn't run.
bool IsActiveFor(std::string_view list) {
  if (!API::dravIsActive()) engine::LogError("sound", std::string(list) + ".Initialize() Drav is NOT active!");
  return API::dravIsActive();
}

} // namespace

DravCategoryController::DravCategoryController(const DRAV::CategoryInfo& info) : info_(info) {
  API::dravGetCategoryHandle(handle_, info.Number);
}

void DravCategoryController::SetVolume(float volume) {
  // Kept whatever the engine answers, so Volume() tells what was last asked for here.
  volume_ = volume;
  API::dravCategorySetVolume(handle_, volume, 0);
}

void DravCategoryList::Iniatilize() {
  if (!IsActiveFor("DravCategoryList")) return;
  for (const DRAV::CategoryInfo& info : API::GetCategoryInfo()) controllers_.emplace_back(info);
}

// The pointer lasts until Iniatilize() adds more, as the vector may then move its elements.
DravCategoryController* DravCategoryList::operator[](int32_t place) {
  return place >= 0 && place < Count() ? &controllers_[place] : nullptr;
}

// Of several with the same name, the first is found.
DravCategoryController* DravCategoryList::operator[](std::string_view name) {
  const auto found = std::ranges::find(controllers_, name, &DravCategoryController::Name);
  return found == controllers_.end() ? nullptr : &*found;
}

DravEffectController::DravEffectController(int32_t busNumber, int32_t effectSlotNumber) {
  uint64_t bus = 0;
  API::dravGetBusHandle(bus, busNumber);
  API::dravGetBusEffectHandle(bus, handle_, effectSlotNumber);
}

float DravEffectController::GetEffectParam(DRAV::DRAV_EFFECT_PARAMETER_TYPES param) const {
  float value = 0;
  API::dravEffectGetParameter(handle_, value, param);
  return value;
}

void DravEffectPresetList::Iniatilize() {
  if (!IsActiveFor("DravEffectPresetList")) return;
  std::ranges::copy(API::GetEffectPresetInfo(), std::back_inserter(presets_));
}

const DRAV::EffectPresetInfo* DravEffectPresetList::operator[](int32_t place) const {
  return place >= 0 && place < Count() ? &presets_[place] : nullptr;
}

void DravEffectPresetList::SetEffectPreset(std::string_view name, float fadeTime) const {
  const auto found = std::ranges::find_if(presets_, [name](const auto& preset) { return preset.Name.Text() == name; });
  // The preset's own Number is sent, not its place in the list. An unknown name leaves the current
  // preset as it is.
  if (found != presets_.end()) API::dravSetEffectPreset(found->Number, fadeTime);
}
