// Pictures, each a texture and a sprite, and atlases.
#include "AtlasAssets.h"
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
  // The last dot is where the ending is cut off: "icons/sword.png" becomes "icons/sword", and its
  // settings are looked up as "icons/sword.sprite.json". Without such a file the record keeps its
  // defaults.
  const std::string stem = picturePath.substr(0, picturePath.rfind('.'));
  const auto settings = source.files.find(stem + std::string(spriteEnding));
  if (settings == source.files.end()) return record;
  const engine::ReadResult read = engine::FromJson(settings->second, record);
  // Settings that can't be read are a complaint, but the record still goes back to the caller,
  // which carries on with it.
  if (!read) conversion.Complain("its sprite: " + read.error);
  return record;
}

void ConvertPicture(const Source& source, Conversion& conversion) {
  std::string reason;
  // Decoding is only a test here: the decoded picture is dropped, and the texture gets the bytes
  // of the source as they are.
  if (!Picture::Decode(source.Bytes(), &reason)) return conversion.Complain("it is no picture: " + reason);
  conversion.Add(AssetType::Texture, source.name, source.Bytes());
  SpriteRecord sprite = SpriteOf(source, source.path, conversion);
  // Set after the settings are read, so that the sprite points to this picture's texture whatever
  // they hold.
  sprite.texture = source.name;
  conversion.Add(AssetType::Sprite, source.name, engine::ToJson(sprite));
}

// A folder of pictures that become one texture.
void ConvertAtlas(const Source& source, Conversion& conversion) {
  std::map<std::string, AtlasPart> parts;
  for (const auto& [path, bytes] : source.files) {
    // Settings lie among the pictures of the folder. SpriteOf fetches them by the path of their
    // picture; decoded here, they would be complained about.
    if (path.ends_with(spriteEnding)) continue;
    std::string reason;
    if (auto picture = Picture::Decode(bytes, &reason)) {
      parts[Kavik::Path::GetFileNameWithoutExtension(path)] = {std::move(*picture), SpriteOf(source, path, conversion)};
    } else {
      // The loop goes on, so that one run tells of each bad picture.
      conversion.Complain(Kavik::Path::GetFileName(path) + " is no picture: " + reason);
    }
  }
  if (parts.empty()) return conversion.Complain("it holds no picture");
  AddAtlas(source.name, std::move(parts), conversion);
}

const SourceKind png({.ending = ".png", .convert = ConvertPicture, .isForAnyThread = true});
const SourceKind jpg({.ending = ".jpg", .convert = ConvertPicture, .isForAnyThread = true});
const SourceKind atlases({.ending = ".atlas/", .convert = ConvertAtlas, .isForAnyThread = true});

} // namespace
