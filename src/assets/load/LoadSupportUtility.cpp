/*
 * Fetches sprites, textures and atlas lists through a loader and hands them to a callback, with an
 * alpha texture beside them where LoadAllAssets asks for the whole bundle. LoadSprite and
 * LoadTexture leave the work to a SingleAssetLoader if they get one; otherwise requests go through
 * LoadAndRead, which picks the results out of the finished load. A callback may run before the
 * function that took it returns.
 */
#include "assets/load/LoadSupportUtility.h"

#include <typeinfo>

#include "assets/files/TextureSpriteList.h"
#include "assets/files/UIAtlas.h"
#include "assets/load/SingleAssetLoader.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

namespace LoadSupportUtility {

namespace {

// Reads the finished load: at once when the loader holds it already.
template <class Asset, class Read>
void LoadAndRead(AssetLoader& loader, const AssetPath& path, AssetLoadFlag flags, Read read) {
  // With LoadAllAssets, Get refuses a held load that lacks the others of its bundle, so that one
  // is loaded again.
  if (const auto held = loader.Get<Asset>(path, flags)) return read(*held);
  // The load is taken from current inside the callback, since it is set there for the load that
  // has just succeeded.
  loader.Load<Asset>(path, flags, {&loader, [read] { read(*AssetLoadManager::current); }});
}

// Compares the exact type: a class derived from SingleAssetLoader gets null here and takes the
// general way.
SingleAssetLoader* AsSingle(AssetLoader& loader) {
  return typeid(loader) == typeid(SingleAssetLoader) ? static_cast<SingleAssetLoader*>(&loader) : nullptr;
}

} // namespace

void LoadSprite(AssetLoader& loader, const AssetPath& asset_path, AssetLoadFlag load_flag,
                const SpriteCallback& on_complete) {
  if (auto* single = AsSingle(loader)) return single->LoadSprite(asset_path, load_flag, on_complete);
  // Captures by copy, because the parameters are references and the load may finish long after
  // this call.
  LoadAndRead<engine::Sprite>(loader, asset_path, load_flag,
                              [=](const AssetLoadObject& lo) { cbLoadSprite(asset_path, load_flag, on_complete, lo); });
}

void LoadTexture(AssetLoader& loader, const AssetPath& asset_path, AssetLoadFlag load_flag,
                 const TextureCallback& on_complete) {
  if (auto* single = AsSingle(loader)) return single->LoadTexture(asset_path, load_flag, on_complete);
  LoadAndRead<engine::Texture>(loader, asset_path, load_flag,
                               [=](const AssetLoadObject& lo) { cdLoadTexture(load_flag, on_complete, lo); });
}

void LoadAtlas(AssetLoader& loader, const std::string& atlas_name, AssetLoadFlag load_flag,
               const AtlasCallback& on_complete) {
  if (atlas_name.empty()) return on_complete(nullptr);
  LoadAndRead<TextureSpriteList>(loader, UIAtlas::SpriteListPath(atlas_name), load_flag,
                                 [=](const AssetLoadObject& lo) { on_complete(lo.GetAsset<TextureSpriteList>()); });
}

void LoadSpriteFromAtlas(AssetLoader& loader, const std::string& atlas_name, const std::string& sprite_name,
                         AssetLoadFlag load_flag, const SpriteCallback& on_complete) {
  // Without both names no load starts, and the callback gets its nulls at once.
  if (atlas_name.empty() || sprite_name.empty()) return on_complete(nullptr, nullptr);
  LoadAndRead<TextureSpriteList>(
      loader, UIAtlas::SpriteListPath(atlas_name), load_flag,
      [=](const AssetLoadObject& lo) { cdLoadSpriteFromAtlas(sprite_name, load_flag, on_complete, lo); });
}

void cbLoadSprite(const AssetPath& asset_path, AssetLoadFlag load_flag, const SpriteCallback& on_complete,
                  const AssetLoadObject& lo) {
  auto* sprite = lo.GetAsset<engine::Sprite>();
  const engine::Texture* texture = sprite ? sprite->GetTexture() : nullptr;
  engine::Texture* alpha = nullptr;
  if (texture && Has(load_flag, AssetLoadFlag::LoadAllAssets)) {
    // True only when the first "/one" follows exactly three bytes: "abc/one" fits, "ab/one"
    // doesn't. Then the load's own search finds the alpha texture; elsewhere it goes by name, so a
    // texture "hero" needs "hero__a".
    const bool isAlone = asset_path.category.Bytes().find("/one") == 3;
    alpha = isAlone ? lo.FindAlphaTexture() : lo.FindAsset<engine::Texture>(texture->Name() + "__a");
  }
  on_complete(sprite, alpha);
}

void cdLoadTexture(AssetLoadFlag load_flag, const TextureCallback& on_complete, const AssetLoadObject& lo) {
  on_complete(lo.GetAsset<engine::Texture>(),
              Has(load_flag, AssetLoadFlag::LoadAllAssets) ? lo.FindAlphaTexture() : nullptr);
}

void cdLoadSpriteFromAtlas(const std::string& sprite_name, AssetLoadFlag load_flag, const SpriteCallback& on_complete,
                           const AssetLoadObject& lo) {
  const auto* sprites = lo.GetAsset<TextureSpriteList>();
  // A missing list gives a null sprite, but the alpha texture is still looked for.
  on_complete(sprites ? sprites->Get(sprite_name) : nullptr,
              Has(load_flag, AssetLoadFlag::LoadAllAssets) ? lo.FindAlphaTexture() : nullptr);
}

} // namespace LoadSupportUtility
