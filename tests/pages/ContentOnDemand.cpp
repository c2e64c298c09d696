/*
 * Lists all content as bundles, writes the manifests for them, and packs a bundle only when a load
 * asks for its file. The constructor fills the tables, and the handler that Serve installs passes
 * stored names on to Pack. Pack takes the bytes from a folder that test programs share, or
 * converts the items and leaves the result there, then opens the bundles that this one needs.
 * Names lead from the stored form to the plain one, and from there to the bundle.
 */
#include "tests/pages/ContentOnDemand.h"

#include <filesystem>

#include <gtest/gtest.h>

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleDataWriter.h"
#include "assets/files/AssetBundleManifestInfo.h"
#include "assets/files/AssetBundleUtility.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/AssetReferences.h"
#include "assets/load/AssetLoadManager.h"
#include "assets/load/BundleFile.h"
#include "engine/describe/MessagePack.h"
#include "engine/files/Files.h"
#include "tools/packer/BuildId.h"
#include "tools/packer/Digest.h"
#include "tools/packer/Packer.h"
#include "tools/packer/scenery/Scenery.h"
#include "tools/packer/sounds/FinishedSounds.h"

namespace {

constexpr engine::WriteOptions quick{.durable = false};

// The first three letters of a bundle's name choose its protection: their position in encryptNames
// is the value of the enum, so both must keep the same order.
AssetEncrypt EncryptOf(std::string_view bundle) {
  const auto found = std::ranges::find(AssetPath::encryptNames, bundle.substr(0, 3));
  return static_cast<AssetEncrypt>(found - AssetPath::encryptNames.begin());
}

// Names go in beside the digests, so that renaming an item counts as a change too.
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

// A bundle that another test program has packed already.
struct KeptBundle {
  std::vector<std::string> needs;
  std::string bytes;

  DESCRIBE(KeptBundle, needs, bytes)
};

// The programs of one run share what they pack; that of other builds goes.
std::string KeptFolder() {
  namespace fs = std::filesystem;
  Digest build;
  build.Add(BuildId());
  const fs::path all = "build/test/packed", own = all / build.Text();
  std::error_code ignored; // another program may be at it
  fs::create_directories(own, ignored);
  for (const auto& folder : fs::directory_iterator(all, ignored)) {
    if (folder.path() != own) fs::remove_all(folder.path(), ignored);
  }
  return own.string() + "/";
}

KeptBundle MakeBundle(const std::string& name, const std::vector<ContentFolder::Item>& items,
                      std::vector<std::string>& problems) {
  AssetBundleWriter writer;
  KeptBundle bundle;
  for (const Need& need : Packer::Convert(name, items, writer, problems).needs) {
    const std::string other = AssetReference(need.name).bundle;
    // References within the bundle itself need nothing opened. The same bundle may be listed
    // twice, which does no harm, as Open passes over what it has already begun.
    if (need.kind == Need::Kind::Loaded && !other.empty() && other != name) bundle.needs.push_back(other);
  }
  bundle.bytes = writer.Write();
  return bundle;
}

// With photos of the places in them, which are taken once.
std::string DrawnPictures() {
  const std::string folder = "build/content/drawn";
  for (const std::string& complaint : Scenery::TakeAll("content", folder)) ADD_FAILURE() << complaint;
  return folder;
}

} // namespace

// "drawn_" becomes the beginning of file names and not a folder; it keeps bundles with pictures
// apart from those without. The pictures are taken before the content is read, because their
// folder is one of its arguments.
ContentOnDemand::ContentOnDemand(const std::string& folder, bool hasPictures)
    : folder_(folder + "/shipped/AssetBundles/" + Platform() + "/"),
      keptFolder_(KeptFolder() + (hasPictures ? "drawn_" : "")),
      content_("content", hasPictures ? DrawnPictures() : "") {
  // This is shared by the whole program and has to be set before the first bundle is converted;
  // nothing here sets it back.
  FinishedSounds::isSketch = true;
  AssetBundleDataWriter table;
  for (const auto& [name, items] : content_.bundles) {
    const Int4 hash = DigestOf(items);
    const std::string storedName = AssetBundleUtility::GetStoredFileName(AsciiString(name), hash).ToString();
    // The items are referred to and not copied, so content_ has to outlive bundles_, which the
    // order of the members ensures.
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
  // The address itself stays as it is. What matters is that the file has been written by the time
  // the handler returns. The handler uses this object, which must therefore live as long as loads
  // are answered.
  assets.onDownloadURL = {&assets, [this](const AssetPath&, AssetLoadFlag&, std::string& url) {
                            if (url.starts_with(folder_)) Pack(url.substr(folder_.size()));
                          }};
}

void ContentOnDemand::Pack(const std::string& storedName) {
  const auto known = names_.find(storedName);
  if (known == names_.end()) return; // the manifest itself
  const std::string& name = known->second;
  Bundle& bundle = bundles_.at(name);
  // The mark is set before the work, so a bundle is written once for each object. Later calls go
  // straight on to the needs, which Close may have let go in the meantime.
  if (!std::exchange(bundle.isPacked, true)) {
    const std::string keptAt = keptFolder_ + storedName;
    KeptBundle packed;
    const std::optional<std::string> kept = engine::ReadFile(keptAt);
    if (!kept || !engine::FromMessagePack(*kept, packed)) {
      std::vector<std::string> problems;
      packed = MakeBundle(name, bundle.items, problems);
      for (const std::string& problem : problems) ADD_FAILURE() << problem;
      // Only a bundle without problems is kept. Otherwise the next program would take it from
      // there and never report them.
      if (problems.empty()) engine::WriteFile(keptAt, engine::ToMessagePack(packed), quick);
    }
    bundle.needs = std::move(packed.needs);
    engine::WriteFile(folder_ + storedName,
                      AssetBundleUtility::Protect(std::move(packed.bytes), EncryptOf(name), AsciiString(storedName)),
                      quick);
  }
  for (const std::string& other : bundle.needs) Open(other);
}

// If a and b need each other, Open(a) marks a, packs it and comes to Open(b), whose Pack calls
// Open(a) again; that call returns at the mark. A file that can't be read leaves the null in
// place, so it isn't tried again before Close.
void ContentOnDemand::Open(const std::string& name) {
  const auto bundle = bundles_.find(name);
  if (bundle == bundles_.end() || open_.contains(name)) return;
  open_[name] = nullptr; // two may need each other
  const std::string& storedName = bundle->second.storedName;
  Pack(storedName);
  const BundleFile file{.path = folder_ + storedName, .name = AsciiString(storedName), .encrypt = EncryptOf(name)};
  if (auto bytes = file.Read({}, false)) open_[name] = AssetBundle::Open(name, *bytes);
}
