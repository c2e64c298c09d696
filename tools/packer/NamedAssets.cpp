/*
 * Turns a bare name into a path by the first pattern that fits it, and gives an empty string when
 * none does.
 */
#include "NamedAssets.h"

#include <algorithm>

#include "engine/text/Strings.h"

namespace {

struct Rule {
  std::string_view pattern; // 0 is any digit, * the rest
  std::string_view folder;
  std::string_view ending = "";
};
constexpr Rule rules[] = {
    {"se_*", "xor/one/se/", ".sab"},
    {"ef_*", "off/one/effect/"},
    {"chr_000_000_00", "xor/one/chara_model_base/"},
    {"ene_000_000_00", "xor/one/chara_model_base/"},
    {"bg_00_000_00", "xor/one/stage/"},
};

bool Fits(std::string_view text, std::string_view pattern) {
  // Something must follow the beginning: "se_hit" fits "se_*", "se_" alone doesn't.
  if (pattern.ends_with('*')) {
    pattern.remove_suffix(1);
    return text.size() > pattern.size() && text.starts_with(pattern);
  }
  // Lengths must be equal too: "bg_00_001_01" fits "bg_00_000_00", "bg_00_001" doesn't.
  return std::ranges::equal(text, pattern,
                            [](char own, char wanted) { return wanted == '0' ? engine::IsDigit(own) : own == wanted; });
}

} // namespace

std::string PathOfNamedAsset(std::string_view text) {
  const auto isOfName = [](char c) { return (c >= 'a' && c <= 'z') || engine::IsDigit(c) || c == '_'; };
  // Refuses "ef_btl_", which "ef_*" would otherwise accept.
  if (text.ends_with('_') || !std::ranges::all_of(text, isOfName)) return "";
  const auto rule = std::ranges::find_if(rules, [&](const Rule& each) { return Fits(text, each.pattern); });
  if (rule == std::end(rules)) return "";
  return std::string(rule->folder).append(text).append(rule->ending);
}
