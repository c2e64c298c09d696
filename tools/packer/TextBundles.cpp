/*
 * Sorts the assets that the given kinds list by bundle, and packs a bundle when it is first
 * opened. Its needs of kind Loaded are opened along with it, and later calls get the same bundle
 * from open_.
 */
#include "TextBundles.h"

#include "AssetPlace.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/AssetReferences.h"

TextBundles::TextBundles(std::shared_ptr<const ContentTexts> texts, std::initializer_list<TextKind::List> kinds,
                         std::shared_ptr<const Pictures> pictures, std::string keptFolder) {
  assets_.texts = std::move(texts);
  assets_.pictures = std::move(pictures);
  assets_.keptFolder = std::move(keptFolder);
  for (TextKind::List list : kinds) list(assets_);
  complaints = assets_.complaints;
  // These are pointers into assets_.assets, so nothing may be added to that list from here on.
  for (const TextAssets::Asset& asset : assets_.assets) sources_[AssetPlace(asset.path).bundle].push_back(&asset);
}

AssetBundle* TextBundles::Open(const std::string& name) {
  if (const auto open = open_.find(name); open != open_.end()) return open->second.get();
  // The entry is made before anything is converted: when two bundles need each other, the inner
  // Open finds it, still null, and returns instead of going round forever. The reference stays
  // valid while inner calls add entries, because a std::map doesn't move its elements.
  std::shared_ptr<AssetBundle>& bundle = open_[name];
  const auto sources = sources_.find(name);
  if (sources == sources_.end()) {
    complaints.push_back("there is no bundle " + name);
    return nullptr;
  }
  AssetBundleWriter writer;
  for (const TextAssets::Asset* source : sources->second) {
    Conversion conversion(source->source);
    source->convert(conversion);
    std::ranges::move(conversion.complaints, std::back_inserter(complaints));
    for (Conversion::Asset& asset : conversion.assets) writer.Add(asset.type, asset.name, std::move(asset.bytes));
    for (const Need& need : conversion.needs) {
      const std::string needed = AssetReference(need.name).bundle;
      if (need.kind == Need::Kind::Loaded && !needed.empty()) Open(needed);
    }
  }
  bundle = AssetBundle::Open(name, SharedBytes(writer.Write()));
  return bundle.get();
}

std::vector<std::string> TextBundles::NamesIn(std::string_view folder) const {
  std::vector<std::string> names;
  for (const auto& [name, _] : sources_) {
    if (name.starts_with(folder)) names.push_back(name);
  }
  return names;
}
