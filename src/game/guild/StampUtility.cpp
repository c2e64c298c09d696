/*
 * Builds the lists of stamps for palettes out of the player's owned stamps, leaving out unknown
 * ids and excluded icons, and then sorts, narrows or reorders them.
 */
#include "game/guild/StampUtility.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/SceneTables.h"
#include "records/player/Items.h"
#include "settings/OutGameSettings.h"

namespace StampUtility {

namespace {

Stamps Owned() {
  Stamps stamps;
  for (const auto& owned : DiffResultDataManagerGen::Current().user_stamp()) {
    const StampRow* row = StampContainer::Find(owned->stampid);
    if (row && !isExcludeStamp(*row)) stamps.push_back(row);
  }
  return stamps;
}

} // namespace

Stamps ResetFilter() {
  Stamps stamps = Owned();
  // Stamps of equal priority keep the order of the player's data, as the sort is stable.
  std::ranges::stable_sort(stamps, {}, &StampRow::priority);
  return stamps;
}

Stamps ApplyCategory(std::string_view category) {
  Stamps stamps = ResetFilter();
  std::erase_if(stamps, [category](const StampRow* row) { return row->category != category; });
  return stamps;
}

Stamps ApplyHistory(const std::vector<int32_t>& stampHistory) {
  const Stamps owned = Owned();
  Stamps stamps;
  // An id that isn't owned is dropped, and one that comes twice in the history is also twice in
  // the result.
  for (int32_t id : stampHistory) {
    const auto found = std::ranges::find(owned, id, &StampRow::key);
    if (found != owned.end()) stamps.push_back(*found);
  }
  return stamps;
}

bool isExcludeStamp(const StampRow& item) {
  const auto& excluded = OutGameSettings::Current().guildSettings.officeWorkStampFilterIDs;
  // The settings hold the ids as text, so icon 12 matches "12" but not "012".
  return std::ranges::count(excluded, std::to_string(item.iconid)) > 0;
}

} // namespace StampUtility
