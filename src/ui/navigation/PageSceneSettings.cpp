/*
 * Merges the settings that apply to a version into one and looks up template swaps in the result.
 * Versions decide both which settings count and in what order they overwrite each other.
 */
#include "ui/navigation/PageSceneSettings.h"

#include "core/objects/SettingsClass.h"
#include "data/utility/Utility.h"
#include "engine/device/Application.h"
#include "engine/math/StableSort.h"

namespace {

const SettingsClass<PageSceneSettings> registeredPageSceneSettings;

// Below 0 when the first is the older one.
int CompareVersions(std::string_view a, std::string_view b) {
  int32_t ax, ay, az, bx, by, bz;
  Utility::ConvAppVersionStr2Num(a, ax, ay, az);
  Utility::ConvAppVersionStr2Num(b, bx, by, bz);
  // The arguments go in swapped; exchanging them would turn round both the filter and the sort
  // below.
  return Utility::CompAppVersion(bx, by, bz, ax, ay, az);
}

} // namespace

const std::string& PageSceneSettings::Setting::GetTemplateSwapName(const std::string& src) const {
  auto swap = std::ranges::find(swaps, src, &TemplateSwap::src);
  // Without a swap the result refers to src itself, so src has to outlive it.
  return swap == swaps.end() ? src : swap->dest;
}

std::shared_ptr<const PageSceneSettings::Setting> PageSceneSettings::GetCombineSetting() const {
  return GetCombineSetting(engine::Application::Current().Version());
}

std::shared_ptr<const PageSceneSettings::Setting> PageSceneSettings::GetCombineSetting(std::string_view key) const {
  std::vector<const Setting*> applying;
  for (const Setting& setting : settings) {
    if (CompareVersions(setting.key, key) <= 0) applying.push_back(&setting);
  }
  if (applying.empty()) return nullptr;
  // Oldest first, since later settings overwrite earlier ones. For 1.2.5, settings 1.0.0 (A to B)
  // and 1.2.0 (A to C, D to E) give key 1.2.0 with A to C and D to E; 1.3.0 is left out.
  engine::StableSort(applying, [](const Setting* a, const Setting* b) { return CompareVersions(a->key, b->key); });

  auto combined = std::make_shared<Setting>();
  for (const Setting* setting : applying) {
    combined->key = setting->key;
    combined->useAssetBundleName = setting->useAssetBundleName;
    for (const TemplateSwap& swap : setting->swaps) {
      auto present = std::ranges::find(combined->swaps, swap.src, &TemplateSwap::src);
      if (present == combined->swaps.end()) {
        combined->swaps.push_back(swap);
      } else {
        present->dest = swap.dest;
      }
    }
  }
  return combined;
}
