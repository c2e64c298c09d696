// Pictures, each a texture and a sprite, and atlases.
#include <stdexcept>

#include "AtlasLayout.h"
#include "Conversion.h"
#include "SourceKind.h"
#include "assets/files/SpriteRecord.h"
#include "core/utility/Path.h"
#include "engine/describe/Json.h"
#include "engine/draw/Picture.h"

using engine::Picture;

namespace {

// The sprite of a picture, with what designers set for it.
SpriteRecord SpriteOf(const Source& source, const std::string& picturePath, Conversion& conversion) {
  SpriteRecord record;
  const std::string stem = picturePath.substr(0, picturePath.rfind('.'));
  const auto settings = source.files.find(stem + std::string(spriteEnding));
  if (settings == source.files.end()) return record;
  const engine::ReadResult read = engine::FromJson(settings->second, record);
  if (!read) conversion.Complain("its sprite: " + read.error);
  return record;
}

void ConvertPicture(const Source& source, Conversion& conversion) {
  std::string reason;
  if (!Picture::Decode(source.Bytes(), &reason)) return conversion.Complain("it is no picture: " + reason);
  conversion.Add(AssetType::Texture, source.name, source.Bytes());
  SpriteRecord sprite = SpriteOf(source, source.path, conversion);
  sprite.texture = source.name;
  conversion.Add(AssetType::Sprite, source.name, engine::ToJson(sprite));
}

std::map<std::string, Picture> PicturesOf(const Source& source, Conversion& conversion) {
  std::map<std::string, Picture> pictures;
  for (const auto& [path, bytes] : source.files) {
    if (path.ends_with(spriteEnding)) continue;
    std::string reason;
    if (auto picture = Picture::Decode(bytes, &reason)) {
      pictures.emplace(path, std::move(*picture));
    } else {
      conversion.Complain(Kavik::Path::GetFileName(path) + " is no picture: " + reason);
    }
  }
  return pictures;
}

// Gives the texture, a sprite for each picture, and their list under the name that the game asks for.
void ConvertAtlas(const Source& source, Conversion& conversion) {
  const std::map<std::string, Picture> pictures = PicturesOf(source, conversion);
  if (pictures.empty()) return conversion.Complain("it holds no picture");
  const AtlasLayout layout(pictures);
  conversion.Add(AssetType::Texture, source.name, layout.picture.EncodePng());

  std::string items;
  for (const auto& [path, place] : layout.places) {
    const std::string name = Kavik::Path::GetFileNameWithoutExtension(path);
    SpriteRecord sprite = SpriteOf(source, path, conversion);
    sprite.texture = source.name;
    sprite.x = place.x;
    sprite.y = place.y;
    sprite.width = pictures.at(path).width;
    sprite.height = pictures.at(path).height;
    conversion.Add(AssetType::Sprite, name, engine::ToJson(sprite));

    items += items.empty() ? "{\"key\":" : ",{\"key\":";
    engine::AppendJsonText(items, name);
    items += ",\"sprite\":";
    engine::AppendJsonText(items, name);
    items += '}';
  }
  conversion.Add(AssetType::Settings, source.name + "__list", "TextureSpriteList\n{\"items\":[" + items + "]}");
}

const SourceKind png({.ending = ".png", .convert = ConvertPicture});
const SourceKind jpg({.ending = ".jpg", .convert = ConvertPicture});
const SourceKind atlases({.ending = ".atlas/", .convert = ConvertAtlas});

} // namespace
