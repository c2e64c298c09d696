// Readers of textures and sprites.
#include <stdexcept>

#include "assets/files/AssetReader.h"
#include "assets/files/AssetReferences.h"
#include "assets/files/SpriteRecord.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

namespace {

// Decoding is done here, so broken data fails on reading, with the decoder's own reason. The maker
// holds the pixels by shared pointer: a copy of it shares them, and each call builds a new Texture
// from the same picture.
AssetMaker ReadTexture(const std::string&, SharedBytes bytes) {
  std::string reason;
  std::optional<engine::Picture> decoded = engine::Picture::Decode(bytes.View(), &reason);
  if (!decoded) throw std::runtime_error(reason);
  return [picture = std::make_shared<engine::Picture>(std::move(*decoded))](AssetReferences&) {
    return std::make_unique<engine::Texture>(*picture);
  };
}

AssetMaker ReadSprite(const std::string&, SharedBytes bytes) {
  SpriteRecord record;
  const engine::ReadResult result = engine::FromJson(bytes.View(), record);
  if (!result) throw std::runtime_error(result.error);
  // Written as a negation so that NaN is refused too; `<= 0` would let it through.
  if (!(record.pixelsPerUnit > 0)) throw std::runtime_error("its pixelsPerUnit must be above 0");
  // The texture is looked up only here, because the references come with the call of the maker.
  return [record](AssetReferences& references) {
    auto* texture = references.Find<engine::Texture>(record.texture);
    if (!texture) throw std::runtime_error("its texture '" + record.texture + "' is missing");
    engine::Rect rect{float(record.x), float(record.y), float(record.width), float(record.height)};
    // The width alone decides: with width 0, x, y and height are ignored, so a 256 by 128 texture
    // gives {0, 0, 256, 128}.
    if (record.width == 0) rect = {0, 0, texture->Size().x, texture->Size().y};
    auto sprite = std::make_unique<engine::Sprite>(texture, rect, record.border, record.padding);
    sprite->pivot = record.pivot;
    sprite->pixelsPerUnit = record.pixelsPerUnit;
    return sprite;
  };
}

const AssetReading textures(AssetType::Texture, ReadTexture);
const AssetReading sprites(AssetType::Sprite, ReadSprite);

} // namespace
