// All that is drawn: pictures that the game asks for by their paths, and atlases.
#include "engine/describe/Json.h"
#include "tools/packer/AssetPlace.h"
#include "tools/packer/AtlasAssets.h"
#include "tools/packer/Digest.h"
#include "tools/packer/OnAllCores.h"
#include "tools/packer/TextKind.h"

namespace {

// A picture with its SVG, ready to be drawn.
struct Composed {
  // Points into the list of Pictures, which has to outlive it; the lambdas below hold a shared
  // pointer to it.
  const WantedPicture* wanted;
  Pictures::Drawing drawing;
  std::string digest;
};

SpriteRecord SpriteOf(const Pictures& pictures, const WantedPicture& wanted) {
  // The frame counts in units and the sprite in pixels: a border of 12 at a scale of 2 becomes 24.
  return {.border = pictures.FrameOf(wanted).border * wanted.scale, .pixelsPerUnit = wanted.scale};
}

// Hands the complaints on to the conversion besides testing for them, so a second call would add
// them again. One complaint is enough to leave the picture out.
bool IsSound(const Composed& picture, Conversion& conversion) {
  const std::vector<std::string>& complaints = picture.drawing.complaints;
  conversion.complaints.insert(conversion.complaints.end(), complaints.begin(), complaints.end());
  return complaints.empty();
}

void ConvertPicture(const Pictures& pictures, const Composed& picture, Conversion& conversion) {
  // The game loads the transparency of a picture from another one beside it. Here the picture has it itself.
  static const std::string opaque =
      engine::Picture{4, 4, std::vector<engine::Color32>(16, {255, 255, 255})}.EncodePng();

  if (!IsSound(picture, conversion)) return;
  std::string reason;
  std::string bytes = pictures.Draw(picture.drawing, reason);
  // Empty bytes mean that drawing failed, with the cause in reason; nothing has been added by
  // then.
  if (bytes.empty()) return conversion.Complain(reason);
  const std::string name = AssetPlace(picture.wanted->path).name;
  SpriteRecord sprite = SpriteOf(pictures, *picture.wanted);
  sprite.texture = name;
  conversion.Add(AssetType::Texture, name, std::move(bytes));
  conversion.Add(AssetType::Sprite, name, engine::ToJson(sprite));
  conversion.Add(AssetType::Texture, name + "__a", opaque);
}

void ConvertAtlas(const Pictures& pictures, std::string_view name, const std::vector<Composed>& parts,
                  Conversion& conversion) {
  std::map<std::string, AtlasPart> drawn;
  for (const Composed& part : parts) {
    // A part that fails is left out with its complaint, and the others still make the atlas.
    if (!IsSound(part, conversion)) continue;
    const std::string partName = AssetPlace(part.wanted->path).name;
    std::string reason;
    auto pixels = pictures.DrawPixels(part.drawing, reason);
    if (!pixels) {
      conversion.Complain(partName + ": " + reason);
      continue;
    }
    // Of two parts with the same name the later one stays.
    drawn[partName] = {std::move(*pixels), SpriteOf(pictures, *part.wanted)};
  }
  // With every part failed there is no atlas, only the complaints.
  if (!drawn.empty()) AddAtlas(name, std::move(drawn), conversion);
}

std::vector<Composed> ComposeAll(const Pictures& pictures) {
  const std::vector<WantedPicture>& wanted = pictures.All();
  std::vector<Composed> composed(wanted.size());
  // The vector has its full size beforehand, so each call writes only its own element and the
  // threads need no lock.
  OnAllCores(wanted.size(), [&](size_t i) {
    composed[i] = {&wanted[i], pictures.Compose(wanted[i]), ""};
    // Border and scale can change the sprite without changing the drawing, so the sprite's text
    // goes into the digest too.
    composed[i].digest = composed[i].drawing.Digest() + engine::ToJson(SpriteOf(pictures, wanted[i]));
  });
  return composed;
}

void ListPictures(TextAssets& assets) {
  const std::shared_ptr<const Pictures> pictures = assets.pictures;
  std::map<std::string, std::vector<Composed>> atlases;
  for (Composed& picture : ComposeAll(*pictures)) {
    const AssetPlace place(picture.wanted->path);
    if (place.isInAtlas) {
      atlases[place.bundle].push_back(std::move(picture));
      continue;
    }
    // Copied before the lambda takes the whole picture.
    std::string digest = picture.digest;
    assets.assets.push_back({picture.wanted->path, picture.wanted->place, std::move(digest),
                             [pictures, picture = std::move(picture)](Conversion& conversion) {
                               ConvertPicture(*pictures, picture, conversion);
                             },
                             true});
  }
  for (auto& [path, parts] : atlases) {
    Digest digest;
    // A part that is added, removed, renamed or redrawn changes the digest of the whole atlas, as
    // its parts are converted together.
    for (const Composed& part : parts) digest.Add(part.wanted->path + part.digest);
    assets.assets.push_back({path, path, digest.Text(),
                             [pictures, name = AssetPlace(path).name, parts = std::move(parts)](
                                 Conversion& conversion) { ConvertAtlas(*pictures, name, parts, conversion); },
                             true});
  }
}

const TextKind pictureKind(ListPictures);

} // namespace
