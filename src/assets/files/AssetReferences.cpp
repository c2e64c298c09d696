#include "assets/files/AssetReferences.h"

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetPath.h"

AssetReference::AssetReference(std::string_view reference) {
  const size_t mark = reference.find('#');
  if (mark != std::string_view::npos) {
    bundle = reference.substr(0, mark);
    asset = reference.substr(mark + 1);
  } else if (reference.find('/') == std::string_view::npos) {
    asset = reference;
  } else {
    const AssetPath path(reference);
    AsciiString name;
    path.ToAssetBundleName(name);
    bundle = name.ToString();
    asset = (path.asset.isEmpty() ? path.bundle : path.asset).ToString();
  }
}

engine::Object* AssetReferences::Find(std::string_view reference, const std::function<bool(engine::Object&)>& fits) {
  const AssetReference wanted(reference);
  AssetBundle* bundle = wanted.bundle.empty() ? &bundle_ : AssetBundle::FindOpen(wanted.bundle);
  std::shared_ptr<engine::Object> found = bundle ? bundle->Load(wanted.asset, fits) : nullptr;
  if (found) found_.push_back(found);
  return found.get();
}

void AssetReferences::Set(const engine::Type& type, void* field, std::string_view reference) {
  const auto fits = [&](engine::Object& asset) { return type.set(field, &asset); };
  if (!Find(reference, fits)) missing_.emplace_back(reference);
}
