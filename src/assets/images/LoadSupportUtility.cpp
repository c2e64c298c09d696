/*
 * Builds the paths of card pictures and loads sprites and textures together with their alpha
 * textures. LoadSprite and LoadTexture first ask the loader for a picture it holds and otherwise
 * start a load. Both ways end in cbLoadSprite or cdLoadTexture, which take the picture out of the
 * load object and call back.
 */
#include "assets/images/LoadSupportUtility.h"

#include "assets/load/SingleAssetLoader.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/text/Format.h"

namespace LoadSupportUtility {

// The suffixes add up in a fixed order: card 42 at its limit break maximum and above R ends in
// "card_alpha_000000042_e_na".
AssetPath GetCardAlphaImageAssetPath(int32_t imageid, bool is_limit_break_max, Rarity rarity) {
  return AssetPath(engine::Format("xor/one/card_alpha/card_alpha_{0:D9}", imageid) + (is_limit_break_max ? "_e" : "") +
                   (rarity > Rarity::R ? "_na" : ""));
}

AssetPath GetCardCutinImageAssetPath(int32_t image_id, bool is_limit_break_max, bool is_alpha) {
  return AssetPath(engine::Format("xor/one/card_cutin/card_cutin_{0:D9}", image_id) + (is_limit_break_max ? "_e" : "") +
                   (is_alpha ? "_a" : ""));
}

void LoadSprite(AssetLoader& loader, const AssetPath& asset_path, AssetLoadFlag load_flag,
                const SpriteCallback& on_complete) {
  // Matches exactly this class, not one derived from it; its own LoadSprite then does the whole
  // job.
  if (typeid(loader) == typeid(SingleAssetLoader)) {
    return static_cast<SingleAssetLoader&>(loader).LoadSprite(asset_path, load_flag, on_complete);
  }
  if (const auto held = loader.Get<engine::Sprite>(asset_path, load_flag)) {
    return cbLoadSprite(asset_path, load_flag, on_complete, *held);
  }
  // Path, flag and callback are captured by copy, because the load may end after this call has
  // returned. The finished load is read from AssetLoadManager::current, which must be set while
  // the callback runs.
  loader.Load<engine::Sprite>(
      asset_path, load_flag,
      {&loader, [=] { cbLoadSprite(asset_path, load_flag, on_complete, *AssetLoadManager::current); }});
}

void LoadTexture(AssetLoader& loader, const AssetPath& asset_path, AssetLoadFlag load_flag,
                 const TextureCallback& on_complete) {
  // One function for both ways, so a held texture and a freshly loaded one are treated alike.
  const auto read = [=](const AssetLoadObject& lo) { cdLoadTexture(load_flag, on_complete, lo); };
  if (const auto held = loader.Get<engine::Texture>(asset_path, load_flag)) return read(*held);
  loader.Load<engine::Texture>(asset_path, load_flag, {&loader, [read] { read(*AssetLoadManager::current); }});
}

void cbLoadSprite(const AssetPath& asset_path, AssetLoadFlag load_flag, const SpriteCallback& on_complete,
                  const AssetLoadObject& lo) {
  auto* sprite = lo.GetAsset<engine::Sprite>();
  const engine::Texture* texture = sprite ? sprite->GetTexture() : nullptr;
  engine::Texture* alpha = nullptr;
  if (texture && Has(load_flag, AssetLoadFlag::LoadAllAssets)) {
    // True for a category like "xor/one/ui_atlas", where "/one" stands at position 3. Elsewhere
    // the alpha texture is sought by the name of the sprite's own texture: "icons" leads to
    // "icons__a".
    const bool isAlone = asset_path.category.Bytes().find("/one") == 3;
    alpha = isAlone ? lo.FindAlphaTexture() : lo.FindAsset<engine::Texture>(texture->Name() + "__a");
  }
  // Called even without a sprite, so callbacks must expect null for both.
  on_complete(sprite, alpha);
}

void cdLoadTexture(AssetLoadFlag load_flag, const TextureCallback& on_complete, const AssetLoadObject& lo) {
  on_complete(lo.GetAsset<engine::Texture>(),
              Has(load_flag, AssetLoadFlag::LoadAllAssets) ? lo.FindAlphaTexture() : nullptr);
}

} // namespace LoadSupportUtility
