#pragma once

#include "assets/cache/AssetLoadObject.h"
#include "assets/files/AssetPath.h"
#include "assets/load/AssetLoadFlag.h"
#include "engine/base/Callback.h"
#include "records/enums/Rewards.h"

class AssetLoader;

namespace engine {
class Sprite;
class Texture;
} // namespace engine

// Pictures for widgets. The transparency of some lies in a second texture, "<name>__a", which is found when the load
// asked for all assets of the bundle.
namespace LoadSupportUtility {

// Where the pictures of a card are. Above rarity R some have a form of their own.
AssetPath GetCardAlphaImageAssetPath(int32_t imageid, bool is_limit_break_max = false, Rarity rarity = Rarity::None);
AssetPath GetCardCutinImageAssetPath(int32_t image_id, bool is_limit_break_max = false, bool is_alpha = false);

using SpriteCallback = engine::Callback<void(engine::Sprite* sprite, engine::Texture* alpha)>;
using TextureCallback = engine::Callback<void(engine::Texture* texture, engine::Texture* alpha)>;

// At once when the loader holds the picture already.
void LoadSprite(AssetLoader& loader, const AssetPath& asset_path, AssetLoadFlag load_flag,
                const SpriteCallback& on_complete);
// The loader holds the picture from then on. The callback runs within the call when it does already, and never after a
// failure.
void LoadTexture(AssetLoader& loader, const AssetPath& asset_path, AssetLoadFlag load_flag,
                 const TextureCallback& on_complete);

// Take the picture out of a finished load; null where it has none.
void cbLoadSprite(const AssetPath& asset_path, AssetLoadFlag load_flag, const SpriteCallback& on_complete,
                  const AssetLoadObject& lo);
void cdLoadTexture(AssetLoadFlag load_flag, const TextureCallback& on_complete, const AssetLoadObject& lo);

} // namespace LoadSupportUtility
