/*
 * Packs the pictures of an atlas into one texture and describes where each of them landed. The
 * layout is computed first, then each place and size goes into the designer's sprite record, and a
 * list of all sprite names is added last.
 */
#include "AtlasAssets.h"

#include "AtlasLayout.h"
#include "engine/describe/Json.h"

void AddAtlas(std::string_view name, std::map<std::string, AtlasPart> parts, Conversion& conversion) {
  std::map<std::string, engine::Picture> pictures;
  // Moves the pictures out of parts, so sizes must be read from this map from here on.
  for (auto& [part, content] : parts) pictures.emplace(part, std::move(content.picture));
  const AtlasLayout layout(pictures);
  conversion.Add(AssetType::Texture, name, layout.picture.EncodePng());

  std::string items;
  for (const auto& [part, place] : layout.places) {
    SpriteRecord& sprite = parts.at(part).sprite;
    sprite.texture = name;
    sprite.x = place.x;
    sprite.y = place.y;
    sprite.width = pictures.at(part).width;
    sprite.height = pictures.at(part).height;
    conversion.Add(AssetType::Sprite, part, engine::ToJson(sprite));

    items += items.empty() ? "{\"key\":" : ",{\"key\":";
    engine::AppendJsonText(items, part);
    items += ",\"sprite\":";
    engine::AppendJsonText(items, part);
    items += '}';
  }
  conversion.Add(AssetType::Settings, std::string(name) + "__list", "TextureSpriteList\n{\"items\":[" + items + "]}");
}
