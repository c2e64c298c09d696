#pragma once

#include <string>

#include "assets/files/AssetPath.h"

// What belongs to an atlas of the pages.
namespace UIAtlas {

inline AssetPath SpriteListPath(const std::string& bundleName) {
  return AssetPath(AsciiString("xor/one/ui_atlas"), AsciiString(bundleName), AsciiString(bundleName + "__list"));
}
inline AssetPath AlphaTexturePath(const std::string& bundleName) {
  return AssetPath(AsciiString("xor/one/ui_atlas"), AsciiString(bundleName), AsciiString(bundleName + "__a"));
}

} // namespace UIAtlas
