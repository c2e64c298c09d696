/*
 * Answers with the first status entry of a type, else the asker's default, even without an
 * instance.
 */
#include "settings/FeatureSettings.h"

#include <algorithm>

Feature::State FeatureSettings::GetState(Feature::Type type, Feature::State defaultValue) {
  if (!isValid()) return defaultValue;
  const auto& status = instance()->status;
  const auto found = std::ranges::find(status, type, &Feature::type);
  return found != status.end() ? found->state : defaultValue;
}
