#pragma once

#include <string>
#include <string_view>

// The pictures that the game's settings link once for all pages.
inline constexpr std::string_view commonAtlas = "xor/one/ui_atlas/common";

// OutGameSettings link the pictures of that atlas whose names are those of CommonAtlas's fields, an array NAME_0,
// NAME_1 and so on; what their source says itself goes before that. Gives the template's JSON with these links, without
// a further line. The names of the pictures stand one a line.
std::string LinkCommonAtlas(std::string_view json, std::string_view pictures);
