#pragma once

#include <string>

#include "assets/cache/AssetLoadObject.h"
#include "assets/files/AssetPath.h"
#include "assets/load/AssetLoadFlag.h"
#include "engine/base/Callback.h"

class AssetLoader;
class TextureSpriteList;

namespace engine {
class Sprite;
class Texture;
} // namespace engine

// Loads pictures with the loader of a screen or widget, which holds them from then on. ImagePaths.h tells where they
// lie, shared/icons/WidgetPictures.h shows them.
//
// The callback runs within the call when the loader holds the picture already. After a failure it doesn't run, or
// without a picture where the loader is one for a single asset. The transparency of some pictures lies in a second
// texture, "<name>__a", which is found when the load asked for all assets of the bundle.
namespace LoadSupportUtility {

using SpriteCallback = engine::Callback<void(engine::Sprite* sprite, engine::Texture* alpha)>;
using TextureCallback = engine::Callback<void(engine::Texture* texture, engine::Texture* alpha)>;
using AtlasCallback = engine::Callback<void(TextureSpriteList* sprites)>;

// A single-asset loader cancels its picture under way.
void LoadSprite(AssetLoader& loader, const AssetPath& asset_path, AssetLoadFlag load_flag,
                const SpriteCallback& on_complete);
void LoadTexture(AssetLoader& loader, const AssetPath& asset_path, AssetLoadFlag load_flag,
                 const TextureCallback& on_complete);
// Of one atlas, all sprites or one. Without a name there is none, and nothing is loaded.
void LoadAtlas(AssetLoader& loader, const std::string& atlas_name, AssetLoadFlag load_flag,
               const AtlasCallback& on_complete);
void LoadSpriteFromAtlas(AssetLoader& loader, const std::string& atlas_name, const std::string& sprite_name,
                         AssetLoadFlag load_flag, const SpriteCallback& on_complete);

// Without the transparency unless it is asked for.
constexpr AssetLoadFlag WithAlpha(bool find_alpha) {
  return find_alpha ? AssetLoadFlag::LoadAllAssets : AssetLoadFlag::None;
}
inline void LoadSprite(AssetLoader& loader, const AssetPath& asset_path, bool find_alpha,
                       const SpriteCallback& on_complete) {
  LoadSprite(loader, asset_path, WithAlpha(find_alpha), on_complete);
}
inline void LoadTexture(AssetLoader& loader, const AssetPath& asset_path, bool find_alpha,
                        const TextureCallback& on_complete) {
  LoadTexture(loader, asset_path, WithAlpha(find_alpha), on_complete);
}
inline void LoadSpriteFromAtlas(AssetLoader& loader, const std::string& atlas_name, const std::string& sprite_name,
                                bool find_alpha, const SpriteCallback& on_complete) {
  LoadSpriteFromAtlas(loader, atlas_name, sprite_name, WithAlpha(find_alpha), on_complete);
}

// Take the picture out of a finished load; null where it has none.
void cbLoadSprite(const AssetPath& asset_path, AssetLoadFlag load_flag, const SpriteCallback& on_complete,
                  const AssetLoadObject& lo);
void cdLoadTexture(AssetLoadFlag load_flag, const TextureCallback& on_complete, const AssetLoadObject& lo);
void cdLoadSpriteFromAtlas(const std::string& sprite_name, AssetLoadFlag load_flag, const SpriteCallback& on_complete,
                           const AssetLoadObject& lo);

} // namespace LoadSupportUtility
