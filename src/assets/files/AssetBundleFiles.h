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

  // Adds a bundle of the main table by its full name or record, and with it those that it lists as needed.
  // Left out are what is stored already and what the application carries in the same build, where asked for.
  void Add(std::string_view bundle_name, bool exclude_downlodead, bool exclude_internal, bool include_dependencies) {
    Add(AsciiString(bundle_name), exclude_downlodead, exclude_internal, include_dependencies);
  }
  void Add(const AsciiString& bundle_name, bool exclude_downlodead, bool exclude_internal, bool include_dependencies) {
    Add(mainData.Get(bundle_name), exclude_downlodead, exclude_internal, include_dependencies);
  }
  void Add(const AssetBundleData::File& file, bool exclude_downlodead, bool exclude_internal,
           bool include_dependencies);

  // All that is not stored yet.
  void AddNeedDownloadAll(bool exclude_internal);
  // Newer builds of what the application carries.
  void AddNeedDownloadInternal();

  int count() const { return fileDict ? fileDict->list.Count() : 0; }
  int64_t totalSize() const;
  Iterator iterator() const { return {.files = fileDict}; }

 private:
  bool IsLeftOut(const AssetBundleData::File& file, bool exclude_downlodead, bool exclude_internal) const;
};
