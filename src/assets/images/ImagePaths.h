#pragma once

#include <cstdint>

#include "assets/files/AssetPath.h"

// Where each kind of picture lies among the assets. An id without a picture gives a path, too: loading it fails then.
namespace LoadSupportUtility {

AssetPath GetPMCLogoFullScreenAssetPath(int32_t image_id);
AssetPath GetTipsAssetPath(int32_t image_id);
AssetPath GetCardFullAssetPath(int32_t image_id, bool is_limit_break_max = false);

} // namespace LoadSupportUtility
