#pragma once

#include "assets/cache/AssetLoadObject.h"
#include "assets/files/AssetPath.h"
#include "assets/load/AssetLoadFlag.h"
#include "engine/base/Callback.h"

namespace engine {
class Sprite;
class Texture;
} // namespace engine

// Pictures for widgets. The transparency of some lies in a second texture, "<name>__a", which is found when the load
// asked for all assets of the bundle.
namespace LoadSupportUtility {

using SpriteCallback = engine::Callback<void(engine::Sprite* sprite, engine::Texture* alpha)>;
using TextureCallback = engine::Callback<void(engine::Texture* texture, engine::Texture* alpha)>;

// Take the picture out of a finished load; null where it has none.
void cbLoadSprite(const AssetPath& asset_path, AssetLoadFlag load_flag, const SpriteCallback& on_complete,
                  const AssetLoadObject& lo);
void cdLoadTexture(AssetLoadFlag load_flag, const TextureCallback& on_complete, const AssetLoadObject& lo);

} // namespace LoadSupportUtility
