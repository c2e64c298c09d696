/*
 * Walks the content folder once, in its constructor, and sorts each source into a bundle, together
 * with a digest and a function that converts it later. The path decides: protection, way of
 * packing, category, then files or folders. The ways through files end in the two Add methods,
 * which make the digest and check the names. What the texts yield is added last, since files found
 * before take precedence. Problems are gathered in complaints and don't stop the walk.
 */
#include "ContentFolder.h"

#include <algorithm>
#include <filesystem>

#include "AssetPlace.h"
#include "Conversion.h"
#include "Digest.h"
#include "TextKind.h"
#include "assets/files/AssetPath.h"
#include "core/text/Characters.h"
#include "engine/files/Files.h"

namespace fs = std::filesystem;

namespace {

// Without the ending that its rule names, else without the last one.
std::string NameOf(std::string_view fileName, const SourceKind::Rule& rule) {
  // With the ending ".template.json", "a.template.json" gives "a". With none, "a.b.png" gives
  // "a.b". Rules for folders end in '/', which the listed name lacks.
  std::string_view ending = rule.ending;
  if (ending.ends_with('/')) ending.remove_suffix(1);
  return std::string(ending.empty() ? fileName.substr(0, fileName.rfind('.'))
                                    : fileName.substr(0, fileName.size() - ending.size()));
}

// A picture "icon__a" carries the transparency of "icon" and lies in its bundle.
std::string_view BundleOf(std::string_view asset) {
  constexpr std::string_view alpha = "__a";
  if (asset.ends_with(alpha)) asset.remove_suffix(alpha.size());
  return asset;
}

} // namespace

// The order of the members in the class matters here: the texts are read by way of path_, and the
// pictures are made from the texts.
ContentFolder::ContentFolder(std::string path, const std::string& keptFolder)
    : path_(std::move(path)),
      texts_(std::make_shared<const ContentTexts>(ContentTexts::Read(path_))),
      pictures_(std::make_shared<const Pictures>(*texts_, keptFolder)) {
  for (const std::string& top : Folders("")) {
    if (top == "shaders" || top == "server") continue; // read as they lie there
    if (std::ranges::count(ContentTexts::folders, top) > 0) continue;
    if (SourceKind::HasFolder(top)) {
      ReadOwnFolder(top);
      continue;
    }
    if (!std::ranges::count(AssetPath::encryptNames, top)) {
      complaints.push_back(top + ": the folders here are not, off and xor, the protection of what lies in them");
      continue;
    }
    for (const std::string& packing : Folders(top)) {
      if (!std::ranges::count(AssetPath::packingNames, packing)) {
        complaints.push_back(top + "/" + packing + ": the folders here are one, dir and all, the way of packing");
        continue;
      }
      for (const std::string& folder : Folders(top + "/" + packing)) {
        ReadCategory(top + "/" + packing + "/" + folder, packing);
      }
    }
  }
  // Must come after the walk, because ListTexts looks in bundles for files that replace its
  // assets.
  if (!texts_->IsEmpty()) ListTexts(keptFolder);
}

void ContentFolder::ListTexts(const std::string& keptFolder) {
  // An empty folder for kept drawings also means that pictures are only sketched.
  TextAssets made{.texts = texts_, .pictures = pictures_, .keptFolder = keptFolder, .isSketch = keptFolder.empty()};
  made.complaints = made.pictures->complaints;
  TextKind::ListAll(made);
  complaints.insert(complaints.end(), made.complaints.begin(), made.complaints.end());
  for (TextAssets::Asset& asset : made.assets) {
    AssetPlace place(asset.path);
    // A file at the same path goes before what texts tell.
    const auto bundle = bundles.find(place.bundle);
    if (bundle != bundles.end() && std::ranges::count(bundle->second, place.name, &Item::name) > 0) continue;
    // The digest and the function come ready from the text kinds, so this goes straight to the
    // second Add.
    Add(place.bundle,
        {asset.source, std::move(place.name), std::move(asset.digest), std::move(asset.convert), asset.isForAnyThread});
  }
}

void ContentFolder::ReadOwnFolder(const std::string& folder) {
  for (const std::string& file : Files(folder)) {
    const SourceKind::Rule* rule = SourceKind::Find(file, folder);
    if (!rule) continue;
    const std::string path = folder + "/" + file, name = file.substr(0, file.rfind('.'));
    // Whatever is put into files counts for the digest, so a change in the file beside it converts
    // this source again too.
    Source source{path, name, {{path, Read(path)}}};
    if (const std::string beside(rule->beside); !beside.empty()) source.files[beside] = Read(beside);
    Add(std::string(rule->category) + "/" + name, std::move(source), *rule);
  }
}

void ContentFolder::ReadCategory(const std::string& category, std::string_view packing) {
  // The whole category is one bundle here, with all folders below it.
  if (packing == "all") return ReadBundle(category, category);
  for (const std::string& file : Files(category)) {
    if (packing == "one") {
      // "icon__a.png" keeps the asset name "icon__a" but goes into the bundle "icon", next to its
      // picture.
      const std::string name = NameOf(file, *SourceKind::Find(file));
      AddFile(category + "/" + std::string(BundleOf(name)), category + "/" + file);
    } else {
      complaints.push_back(category + "/" + file + ": belongs in a folder, which becomes one bundle");
    }
  }
  for (const std::string& folder : Folders(category)) {
    const std::string path = category + "/" + folder;
    // A folder whose name has the ending of a rule is itself one source. The rule with an empty
    // ending marks an ordinary folder.
    if (const SourceKind::Rule* rule = SourceKind::Find(folder + "/"); !rule->ending.empty()) {
      AddFolder(category + "/" + NameOf(folder, *rule), path, *rule);
    } else if (category.ends_with("/one/ui_prefab")) {
      complaints.push_back(path + ": templates are found by their name alone, so none may lie in a folder below");
    } else {
      ReadBundle(path, path);
    }
  }
}

// The bundle stays the same while the folder goes deeper. Files of one name from different folders
// therefore meet in one bundle, where the packer complains if their types are equal too.
void ContentFolder::ReadBundle(const std::string& bundle, const std::string& folder) {
  for (const std::string& file : Files(folder)) AddFile(bundle, folder + "/" + file);
  for (const std::string& inner : Folders(folder)) {
    const SourceKind::Rule* rule = SourceKind::Find(inner + "/");
    if (rule->ending.empty()) {
      ReadBundle(bundle, folder + "/" + inner); // only there for order
    } else {
      AddFolder(bundle, folder + "/" + inner, *rule);
    }
  }
}

void ContentFolder::AddFile(const std::string& bundle, const std::string& path) {
  if (path.ends_with(spriteEnding)) return; // read with its picture
  const std::string file = path.substr(path.rfind('/') + 1);
  const SourceKind::Rule* rule = SourceKind::Find(file);
  Source source{path, NameOf(file, *rule), {{path, Read(path)}}};
  const std::string sprite = path.substr(0, path.rfind('.')) + std::string(spriteEnding);
  if (engine::FileExists(path_ + "/" + sprite)) source.files[sprite] = Read(sprite);
  if (const std::string beside(rule->beside); !beside.empty()) source.files[beside] = Read(beside);
  // The list of names stands among the files under the atlas's path. The converter finds it there,
  // and the digest changes when the atlas gains or loses a picture.
  if (const std::string atlas(rule->atlas); !atlas.empty()) source.files[atlas] = NamesInAtlas(atlas);
  Add(bundle, std::move(source), *rule);
}

void ContentFolder::AddFolder(const std::string& bundle, const std::string& path, const SourceKind::Rule& rule) {
  Source source{path, NameOf(path.substr(path.rfind('/') + 1), rule), {}};
  // Takes the files directly in the folder; folders inside it are not read.
  for (const std::string& file : Files(path)) source.files[path + "/" + file] = Read(path + "/" + file);
  Add(bundle, std::move(source), rule);
}

void ContentFolder::Add(const std::string& bundle, Source source, const SourceKind::Rule& rule) {
  Digest digest;
  for (const auto& [path, bytes] : source.files) {
    // With the path in the digest, a source that is moved is converted again even if its bytes are
    // the same.
    digest.Add(path);
    digest.Add(bytes);
  }
  Item item{source.path, source.name, digest.Text(), {}, rule.isForAnyThread};
  // The function owns the source from here on, so the item above has to copy the path and name and
  // take the digest first.
  item.convert = [source = std::move(source), convert = rule.convert](Conversion& conversion) {
    convert(source, conversion);
  };
  Add(bundle, std::move(item));
}

void ContentFolder::Add(const std::string& bundle, Item item) {
  const std::string& asset = item.name;
  // Skips "xor/" or "off/": "off/one/effect/a" leaves "one/effect/a".
  const bool isAlone = std::string_view(bundle).substr(4).starts_with("one/"); // named like its bundle
  // Assets in shared bundles are asked for as bundle, '#' and name, hence the 1. A bundle of 60
  // letters leaves room for a name of 3.
  if (bundle.size() + (isAlone ? 0 : 1 + asset.size()) > AsciiString::capacity) {
    complaints.push_back(item.path + ": its path in the game is longer than 64 letters");
  } else if (!IsAscii(bundle + asset) || (bundle + asset).find('#') != std::string::npos) {
    complaints.push_back(item.path + ": names have letters of ASCII only, and no '#'");
  } else {
    bundles[bundle].push_back(std::move(item));
  }
}

// An unreadable file counts as empty so that the walk can go on. The complaint keeps the packer
// from writing a manifest.
std::string ContentFolder::Read(const std::string& path) {
  std::optional<std::string> bytes = engine::ReadFile(path_ + "/" + path);
  if (!bytes) complaints.push_back(path + ": can't be read");
  return std::move(bytes).value_or("");
}

std::string ContentFolder::NamesInAtlas(std::string_view atlas) const {
  std::string names;
  for (const WantedPicture& picture : pictures_->All()) {
    const AssetPlace place(picture.path);
    if (place.isInAtlas && place.bundle == atlas) names += place.name + "\n";
  }
  return names;
}

std::vector<std::string> ContentFolder::List(const std::string& folder, bool folders) {
  std::vector<std::string> names;
  std::error_code error;
  for (const fs::directory_entry& entry : fs::directory_iterator(path_ + "/" + folder, error)) {
    std::string name = entry.path().filename().string();
    if (!name.starts_with('.') && entry.is_directory() == folders) names.push_back(std::move(name));
  }
  if (error) complaints.push_back(folder + ": can't be read");
  // The system lists a folder in no certain order. Sorting keeps digests and bundles the same from
  // run to run.
  std::ranges::sort(names);
  return names;
}
