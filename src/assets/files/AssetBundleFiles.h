#pragma once

#include <cstdint>
#include <memory>

#include "assets/files/AssetBundleData.h"
#include "core/collections/Dictionary.h"

// A set of bundle files to fetch, one entry a record. Copies share the set.
class AssetBundleFiles {
 public:
  using Files = Kavik::Collections::IntKeyDictionary<AssetBundleData::File>;

  // Steps through the set as it stands.
  struct Iterator {
    std::shared_ptr<const Files> files;
    int index = -1;
    AssetBundleData::File file;

    // Takes the next file; false, and an invalid one, at the end.
    bool Next();
  };

  AssetBundleData mainData;     // names what to fetch
  AssetBundleData internalData; // what the application carries
  std::shared_ptr<Files> fileDict;

  AssetBundleFiles() = default;
  AssetBundleFiles(const AssetBundleData& main_data, const AssetBundleData& internal_data) {
    Initialize(main_data, internal_data);
  }
  void Initialize(const AssetBundleData& main_data, const AssetBundleData& internal_data);
  // With the tables that the asset-load manager has: the main one, or the new one that it holds in reserve. False when
  // there is none to fetch from.
  bool Initialize(bool main_is_reserving);

  // What is left out: files that are stored already, and those that the application carries in the same build.
  struct Choice {
    bool exclude_downlodead = true;
    bool exclude_internal = true;
    bool include_dependencies = true; // those that a bundle lists as needed
  };
  static Choice Whatever() { return {false, false, false}; } // only the bundle itself, wherever it is

  // Adds a bundle of the main table by its full name or record.
  void Add(std::string_view bundle_name, const Choice& choice) { Add(AsciiString(bundle_name), choice); }
  void Add(const AsciiString& bundle_name, const Choice& choice) { Add(mainData.Get(bundle_name), choice); }
  void Add(const AssetBundleData::File& file, const Choice& choice);
  void Add(const auto& bundle) { Add(bundle, Choice()); }

  // All that is not stored yet.
  void AddNeedDownloadAll(bool exclude_internal);
  // Newer builds of what the application carries.
  void AddNeedDownloadInternal();

  int count() const { return fileDict ? fileDict->list.Count() : 0; }
  int64_t totalSize() const;
  Iterator iterator() const { return {.files = fileDict}; }

 private:
  bool IsLeftOut(const AssetBundleData::File& file, const Choice& choice) const;
};
