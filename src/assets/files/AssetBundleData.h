#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/AsciiString.h"
#include "core/text/Int4.h"

// The table of a manifest: which bundles exist, what each weighs and which others it needs. One array of words, looked
// up where it lies; its copies share it. Damaged words make an invalid table, in which nothing is found.
class AssetBundleData {
 public:
  static constexpr int FormatVersion = 1;

  // The head of the table. The sorted name hashes follow, then the positions of their records, the records, and the
  // texts that names begin with, which records share. A text is its length and its bytes, packed four to a word.
  static constexpr int OFFSET_DATA_HASH = 0;
  static constexpr int OFFSET_FORMAT_VERSION = 1;
  static constexpr int OFFSET_FILE_COUNT = 2;
  static constexpr int OFFSET_STRING_INDEX = 3; // where the texts begin
  static constexpr int OFFSET_NAME_HASH = 4;

  // One bundle: a place in the table, which it keeps alive.
  class File {
   public:
    // Its record. The position of its shared text and its own name follow the dependencies.
    static constexpr int OFFSET_BUNDLE_HASH_0 = 0;
    static constexpr int OFFSET_FILE_HASH_0 = 4;
    static constexpr int OFFSET_FILE_SIZE = 8;
    static constexpr int OFFSET_DEPENDENCY_COUNT = 9;
    static constexpr int OFFSET_DEPENDENCIES = 10;

    File() = default;

    bool isValid() const { return datas_ != nullptr; }
    int size() const { return static_cast<int>(Word(OFFSET_FILE_SIZE)); } // of the stored file, in bytes
    Int4 assetBundleHash() const { return HashAt(OFFSET_BUNDLE_HASH_0); } // changes with every build
    Int4 fileHash() const { return HashAt(OFFSET_FILE_HASH_0); }
    int dependencyCount() const { return static_cast<int>(Word(OFFSET_DEPENDENCY_COUNT)); }
    File GetDependency(int index) const;
    File next() const;

    // The full name, "xor/one/background/bg_000000012", and that of the stored file below the storage folder.
    void GetAssetBundleName(AsciiString& out_name) const;
    void GetFileName(AsciiString& out_name) const;
    bool ShortNameIsSame(const AsciiString& short_name) const;

    std::string localStorageFilePath() const; // empty for an invalid record
    bool isDownloaded() const;

    // 1 when the bytes are those of this build, -1 when they are not, -2 for an invalid record. Without bytes the file
    // at the path is read, by default the stored one: 0 when there is none, -4 when it can't be read.
    int Verify(const std::string& filepath = "", std::optional<std::string_view> bytes = {}) const;
    void Remove(const std::string& filepath = "") const;

    int GetHashCode() const { return position_; }
    bool operator==(const File&) const = default;

   private:
    friend class AssetBundleData;
    using Words = std::shared_ptr<const std::vector<uint32_t>>;

    File(Words datas, int position) : datas_(std::move(datas)), position_(position) {}

    uint32_t Word(int offset) const { return datas_ ? (*datas_)[position_ + offset] : 0; }
    Int4 HashAt(int offset) const;
    int namePointer() const { return position_ + OFFSET_DEPENDENCIES + dependencyCount(); }
    AsciiString Prefix() const;
    AsciiString OwnName() const;

    Words datas_;
    int position_ = 0;
  };

  AssetBundleData() = default;
  // Checks all of it, so that nothing read later lies outside.
  explicit AssetBundleData(std::vector<uint32_t> words);

  bool isValid() const { return datas_ != nullptr; }
  int count() const { return isValid() ? static_cast<int>((*datas_)[OFFSET_FILE_COUNT]) : 0; }
  int formatVersion() const { return isValid() ? static_cast<int>((*datas_)[OFFSET_FORMAT_VERSION]) : 0; }

  // Walks the records: for (auto file = table.begin(); file.isValid(); file = file.next())
  File begin() const;
  File Get(const AsciiString& bundle_name) const; // by its full name

  // Deletes what is stored of a category, "xor/dir/voice_story"; answers the number of files.
  int RemoveAllCategoryFiles(const AsciiString& category) const;

  // Shortens a full name in its place, "xor/one/background/..." to "XObackground/...". The bytes of its old end stay
  // behind it; the name's hash counts them.
  static void ToShortAssetBundleName(AsciiString& bundle_name);
  static uint32_t NameHash(const AsciiString& bundle_name);
  // What the word OFFSET_DATA_HASH must hold.
  static uint32_t DataHash(const std::vector<uint32_t>& words);

 private:
  File At(uint32_t position) const { return {datas_, static_cast<int>(position)}; }

  File::Words datas_;
};
