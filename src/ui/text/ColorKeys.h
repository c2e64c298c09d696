#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/math/Color.h"

// Texts that name colours by their keys in the table of text colours: "<$fire:火$>の玉".
namespace ColorKeys {

std::optional<engine::Color> Find(std::string_view key);

// With the engine's colour tags in place of the keys. What has an unknown key stays without a colour.
std::string ConvertColorTagText(std::string_view text, float alpha);
// Gives each colour tag that has an opacity this one.
std::string UpdateColorTagAlpha(std::string text, float alpha);

} // namespace ColorKeys
