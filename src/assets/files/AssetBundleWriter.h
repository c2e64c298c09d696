#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "assets/files/AssetReader.h"

// Gathers assets and writes them as one bundle: the same bytes for the same assets, in whatever order they came.
class AssetBundleWriter {
 public:
  void Add(AssetType type, std::string_view name, std::string bytes);
  bool Has(AssetType type, std::string_view name) const;
  std::string Write() const;

 private:
  struct Entry {
    std::string name;
    AssetType type;
    std::string bytes;
  };
  std::vector<Entry> entries_; // sorted by name and type
};
