#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/text/Int4.h"

// Writes the table of a manifest, which AssetBundleData reads: the same words for the same bundles.
class AssetBundleDataWriter {
 public:
  struct Bundle {
    std::string name; // the full one: "xor/one/background/bg_000000012"
    Int4 bundleHash;
    Int4 fileHash;
    int size = 0;
    std::vector<std::string> dependencies; // all that it needs, also those that its dependencies need
  };

  void Add(Bundle bundle) { bundles_.push_back(std::move(bundle)); }
  // Throws std::invalid_argument for a name that no bundle can have and for a dependency that is no bundle here.
  std::vector<uint32_t> Write() const;

 private:
  std::vector<Bundle> bundles_;
};
