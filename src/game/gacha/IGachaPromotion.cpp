/*
 * Turns the name of a promotion into the path of its bundle, or into an empty string if the name
 * isn't plain or no such bundle exists.
 */
#include "game/gacha/IGachaPromotion.h"

#include <algorithm>

#include "assets/load/AssetLoadManager.h"
#include "engine/text/Strings.h"

bool IGachaPromotion::IsPlainName(const std::string& name) {
  return !name.empty() && std::ranges::all_of(name, [](char c) {
    return engine::IsLetter(c) || engine::IsDigit(c) || c == '_' || c == '-';
  });
}

std::string IGachaPromotion::PathOf(const std::string& name) {
  const std::string path = "xor/one/movie_gacha/" + name;
  // The name is tested first, so no bundle is looked up for one with a slash or a dot.
  return IsPlainName(name) && AssetLoadManager::instance()->CheckBundleExist(AsciiString(path)) ? path : "";
}
