#pragma once

#include <string>
#include <string_view>
#include <vector>

// How the clips of battles are named, for the tables that link them.
namespace BattleLinkNames {

// Puts the numbers from 0 to 10 in the place of {0}, in each of the texts.
std::vector<std::string> Steps(const std::vector<std::string_view>& names);

// "skill_spX_0" in the table of the special skill sp3, "motion_battle_100100101_sp3": "skill_sp3_0".
std::string OfTable(std::string_view linkName, std::string_view tableName);

// What follows the beginning of a file's name, "camera_battle_000000123_": that is as long as the pattern and begins
// with the prefix in small or large letters. Empty when there is no such beginning, or nothing behind it.
std::string_view AfterPattern(std::string_view fileName, std::string_view prefix, std::string_view pattern);

} // namespace BattleLinkNames
