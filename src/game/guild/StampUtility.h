#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

struct StampRow;

// The stamps that palettes offer: those that the player owns, without the ones that only office work gives away.
namespace StampUtility {

using Stamps = std::vector<const StampRow*>;

Stamps ApplyCategory(std::string_view category);               // by their priority
Stamps ResetFilter();                                          // all of them
Stamps ApplyHistory(const std::vector<int32_t>& stampHistory); // in the order of the history
bool isExcludeStamp(const StampRow& item);

} // namespace StampUtility
