#include "tests/pages/ContentOnDemand.h"

#include <gtest/gtest.h>

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleDataWriter.h"
#include "assets/files/AssetBundleManifestInfo.h"
#include "assets/files/AssetBundleUtility.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/AssetReferences.h"
#include "assets/load/AssetLoadManager.h"
#include "assets/load/BundleFile.h"
#include "engine/files/Files.h"
#include "tools/packer/Digest.h"
#include "tools/packer/Packer.h"
#include "tools/packer/scenery/Scenery.h"
#include "tools/packer/sounds/FinishedSounds.h"

namespace {

constexpr engine::WriteOptions quick{.durable = false};

AssetEncrypt EncryptOf(std::string_view bundle) {
  const auto found = std::ranges::find(AssetPath::encryptNames, bundle.substr(0, 3));
  return static_cast<AssetEncrypt>(found - AssetPath::encryptNames.begin());
}

Int4 DigestOf(const std::vector<ContentFolder::Item>& items) {
  Digest digest;
  for (const ContentFolder::Item& item : items) {
    digest.Add(item.name);
    digest.Add(item.digest);
  }
  return digest.First();
}

const std::string version = "1";

std::string Platform() {
  return std::string(AssetBundleUtility::GetActivePlatformName());
}

void WriteManifest(const std::string& path, const AsciiString& name, const std::vector<uint32_t>& table) {
  AssetBundleWriter writer;
  writer.Add(AssetType::Manifest, "AssetBundleManifestInfo", AssetBundleManifestInfo::ToBytes(version, table));
  engine::WriteFile(path, AssetBundleUtility::Protect(writer.Write(), AssetEncrypt::xor_, name), quick);
}

// With photos of the places in them, which are taken once.
std::string DrawnPictures() {
  const std::string folder = "build/content/drawn";
  for (const std::string& complaint : Scenery::TakeAll("content", folder)) ADD_FAILURE() << complaint;
  return folder;
}

} // namespace

ContentOnDemand::ContentOnDemand(const std::string& folder, bool hasPictures)
    : folder_(folder + "/shipped/AssetBundles/" + Platform() + "/"),
      content_("content", hasPictures ? DrawnPictures() : "") {
  FinishedSounds::isSketch = true;
  AssetBundleDataWriter table;
  for (const auto& [name, items] : content_.bundles) {
    const Int4 hash = DigestOf(items);
    const std::string storedName = AssetBundleUtility::GetStoredFileName(AsciiString(name), hash).ToString();
    bundles_.emplace(name, Bundle{items, storedName, {}});
    names_[storedName] = name;
    table.Add({name, hash, hash, 1, {}});
  }
  const std::vector<uint32_t> bytes = table.Write();
  const AsciiString internal = AssetBundleUtility::GetInternalManifestName();
  WriteManifest(folder_ + internal.ToString(), internal, bytes);
  WriteManifest(folder + "/server/" + Platform() + "/" + version, AssetBundleUtility::GetManifestName(), bytes);
}

ContentOnDemand::~ContentOnDemand() = default;

void ContentOnDemand::Serve(AssetLoadManager& assets) {
  assets.isInternalBundleSave = false;
  assets.onDownloadURL = {&assets, [this](const AssetPath&, AssetLoadFlag&, std::string& url) {
                            if (url.starts_with(folder_)) Pack(url.substr(folder_.size()));
                          }};
}

void ContentOnDemand::Pack(const std::string& storedName) {
  const auto known = names_.find(storedName);
  if (known == names_.end()) return; // the manifest itself
  const std::string& name = known->second;
  Bundle& bundle = bundles_.at(name);
  if (!std::exchange(bundle.isPacked, true)) {
    AssetBundleWriter writer;
    std::vector<std::string> problems;
    for (const Need& need : Packer::Convert(name, bundle.items, writer, problems).needs) {
      const std::string other = AssetReference(need.name).bundle;
      if (need.kind == Need::Kind::Loaded && !other.empty() && other != name) bundle.needs.push_back(other);
    }
    for (const std::string& problem : problems) ADD_FAILURE() << problem;
    engine::WriteFile(folder_ + storedName,
                      AssetBundleUtility::Protect(writer.Write(), EncryptOf(name), AsciiString(storedName)), quick);
  }
  for (const std::string& other : bundle.needs) Open(other);
}

void ContentOnDemand::Open(const std::string& name) {
  const auto bundle = bundles_.find(name);
  if (bundle == bundles_.end() || open_.contains(name)) return;
  open_[name] = nullptr; // two may need each other
  const std::string& storedName = bundle->second.storedName;
  Pack(storedName);
  const BundleFile file{.path = folder_ + storedName, .name = AsciiString(storedName), .encrypt = EncryptOf(name)};
  if (auto bytes = file.Read({}, false)) open_[name] = AssetBundle::Open(name, *bytes);
}
