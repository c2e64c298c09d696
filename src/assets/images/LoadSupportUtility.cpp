#include "assets/images/LoadSupportUtility.h"

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

namespace LoadSupportUtility {

void cbLoadSprite(const AssetPath& asset_path, AssetLoadFlag load_flag, const SpriteCallback& on_complete,
                  const AssetLoadObject& lo) {
  auto* sprite = lo.GetAsset<engine::Sprite>();
  const engine::Texture* texture = sprite ? sprite->GetTexture() : nullptr;
  engine::Texture* alpha = nullptr;
  if (texture && Has(load_flag, AssetLoadFlag::LoadAllAssets)) {
    const bool isAlone = asset_path.category.Bytes().find("/one") == 3;
    alpha = isAlone ? lo.FindAlphaTexture() : lo.FindAsset<engine::Texture>(texture->Name() + "__a");
  }
  on_complete(sprite, alpha);
}

void cdLoadTexture(AssetLoadFlag load_flag, const TextureCallback& on_complete, const AssetLoadObject& lo) {
  on_complete(lo.GetAsset<engine::Texture>(),
              Has(load_flag, AssetLoadFlag::LoadAllAssets) ? lo.FindAlphaTexture() : nullptr);
}

} // namespace LoadSupportUtility
