#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "ContentFolder.h"
#include "Conversion.h"
#include "core/text/Int4.h"
#include "engine/describe/Description.h"

class AssetBundleWriter;

// What is known of a bundle from one run to the next.
struct PackedBundle {
  std::string name;
  std::string digest; // of its sources and the packer
  std::vector<PackedAsset> assets;
  std::vector<Need> needs;
  std::vector<std::string> definitions;
  std::vector<int32_t> bundleHash;
  std::vector<int32_t> fileHash;
  int32_t size = 0;

  DESCRIBE(PackedBundle, name, digest, assets, needs, definitions, bundleHash, fileHash, size)
};

// Turns content/ into bundles and manifests:
//   <output>/server/and/              what the bundle server gives out; the main manifest is named after its version
//   <output>/server/version           that one, which the servers announce: it counts up whenever a bundle has changed
//   <output>/shipped/AssetBundles/and/  what the application carries: the bundles of shipped.txt and all that they need
//   <output>/shipped/icon.png         by which a desktop shows its window: the picture "appicon"
//   <output>/packed.json              what is there, so that only changed bundles are packed again
// The same content always gives the same bytes. When anything is wrong with it, the manifests stay as they were.
class Packer {
 public:
  struct Options {
    std::string content;
    std::string output;
    int version = 0;     // 0: the next one when something has changed
    std::string digest;  // of the program: another one packs everything again
    bool sketch = false; // pictures are plain, music is silent: for tests, which heed neither
  };

  explicit Packer(Options options) : options_(std::move(options)) {}

  bool Run();

  // Makes the assets of one bundle; what is wrong with them goes to the problems.
  static PackedBundle Convert(const std::string& name, const std::vector<ContentFolder::Item>& items,
                              AssetBundleWriter& writer, std::vector<std::string>& problems);

  std::vector<std::string> complaints; // with the file and line, where there is one
  int bundleCount = 0;
  int packedCount = 0; // those that were packed in this run
  int64_t size = 0;

 private:
  using Names = std::vector<std::string>;

  void LoadState();
  bool SaveState();
  void PackChanged(const ContentFolder& content);
  PackedBundle Pack(const std::string& name, const std::vector<ContentFolder::Item>& items, Names& problems) const;
  std::string DigestOf(const std::vector<ContentFolder::Item>& items) const;

  void CheckNeeds();
  std::string Missing(const PackedBundle& asking, const Need& need) const;
  // All bundles that this one needs, also those that its needs need; complains about circles.
  const Names& DependenciesOf(const std::string& name);

  Names ShippedBundles();
  bool WriteVersion(const Names& bundles);
  std::string ManifestOf(const Names& bundles, const std::string& storedName);
  bool ShipBundles(const Names& bundles);
  bool ShipIcon(const Pictures& pictures);
  bool Write(const std::string& path, const std::string& bytes);
  void DeleteOld();

  std::string VersionFile() const { return options_.output + "/server/version"; }
  std::string ServerFolder() const;
  std::string ShippedFolder() const;

  Options options_;
  std::map<std::string, PackedBundle> bundles_;
  std::vector<PackedBundle> passedOver_; // without assets: their texts are for classes that the game doesn't have yet
  std::map<std::string, Names> dependencies_;
  Names way_;                     // the bundles whose dependencies are being gathered, each for the next
  std::set<std::string> written_; // files that belong to the output
};
