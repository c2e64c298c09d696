/*
 * Finds an effect by its exact name; of equal names the first wins, and the pointer leads into
 * effectList, so changing that list can invalidate it.
 */
#include "stage/story/AdventurePostEffectSetting.h"

#include <algorithm>

const camera_effect::Params* AdventurePostEffectSetting::GetEffectParams(std::string_view set_name) const {
  const auto found = std::ranges::find(effectList, set_name, &EffectSet::setName);
  return found == effectList.end() ? nullptr : &found->effect;
}
