/*
 * Builds asset paths from picture ids, padded with zeros to nine digits: card 42 at its limit
 * break maximum gives "xor/one/card_home/card_home_000000042_01_e".
 */
#include "assets/images/ImagePaths.h"

#include "engine/text/Format.h"

using engine::Format;

namespace LoadSupportUtility {

AssetPath GetPMCLogoFullScreenAssetPath(int32_t image_id) {
  return AssetPath(Format("xor/one/background/download_pmc_{0:D9}", image_id));
}

AssetPath GetTipsAssetPath(int32_t image_id) {
  return AssetPath(Format("xor/one/tips/tips_{0:D9}", image_id));
}

AssetPath GetCardFullAssetPath(int32_t image_id, bool is_limit_break_max) {
  return AssetPath(Format("xor/one/card_home/card_home_{0:D9}_01", image_id) + (is_limit_break_max ? "_e" : ""));
}

} // namespace LoadSupportUtility
