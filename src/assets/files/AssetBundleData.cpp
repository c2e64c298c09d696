#include "assets/files/AssetBundleData.h"

#include <algorithm>
#include <bit>
#include <span>

#include "assets/files/AssetBundleUtility.h"
#include "core/text/Characters.h"
#include "core/text/Hash.h"
#include "engine/files/Files.h"

namespace {

using Words = std::vector<uint32_t>;
using File = AssetBundleData::File;

// The table is read where it lies.
static_assert(std::endian::native == std::endian::little);

// The text that starts at a word: its length, then its bytes.
std::string_view TextAt(const Words& words, size_t start) {
  const char* bytes = reinterpret_cast<const char*>(words.data() + start);
  return {bytes + 1, static_cast<uint8_t>(bytes[0])};
}

std::string_view NameOf(char letter, std::span<const std::string_view> names) {
  for (std::string_view name : names) {
    if (name[0] - 'a' + 'A' == letter) return name;
  }
  return {};
}

// Walks the whole table once, the way that its users will.
class Check {
 public:
  explicit Check(const Words& words) : words_(words) {}

  bool IsSound() {
    return HasSoundHead() && FindRecords() && std::ranges::is_sorted(Hashes()) &&
           std::ranges::all_of(Positions(), [this](uint32_t position) { return IsRecord(position); }) &&
           std::ranges::all_of(records_, [this](uint32_t position) { return HasSoundDependencies(position); }) &&
           !HasCircles();
  }

 private:
  size_t Count() const { return words_[AssetBundleData::OFFSET_FILE_COUNT]; }
  size_t StringIndex() const { return words_[AssetBundleData::OFFSET_STRING_INDEX]; }
  std::span<const uint32_t> Hashes() const { return {words_.data() + AssetBundleData::OFFSET_NAME_HASH, Count()}; }
  std::span<const uint32_t> Positions() const { return {Hashes().data() + Count(), Count()}; }
  bool IsRecord(uint32_t position) const { return std::ranges::binary_search(records_, position); }
  std::span<const uint32_t> DependenciesAt(uint32_t position) const {
    const uint32_t* record = words_.data() + position;
    return {record + File::OFFSET_DEPENDENCIES, record[File::OFFSET_DEPENDENCY_COUNT]};
  }

  bool HasSoundHead() const {
    return words_.size() > AssetBundleData::OFFSET_NAME_HASH && words_.size() <= INT32_MAX / 4 &&
           words_[AssetBundleData::OFFSET_FORMAT_VERSION] == AssetBundleData::FormatVersion &&
           words_[AssetBundleData::OFFSET_DATA_HASH] == AssetBundleData::DataHash(words_) &&
           StringIndex() <= words_.size() && AssetBundleData::OFFSET_NAME_HASH + 2 * Count() <= StringIndex();
  }

  bool FindRecords() {
    size_t position = AssetBundleData::OFFSET_NAME_HASH + 2 * Count();
    while (position < StringIndex()) {
      const size_t length = RecordLength(position);
      if (length == 0) return false;
      records_.push_back(static_cast<uint32_t>(position));
      position += length;
    }
    return records_.size() == Count();
  }

  // 0 for a record that reaches beyond its place or has no sound name.
  size_t RecordLength(size_t position) const {
    const size_t space = StringIndex() - position;
    size_t length = File::OFFSET_DEPENDENCIES + 2;
    if (space < length) return 0;
    const size_t dependencies = words_[position + File::OFFSET_DEPENDENCY_COUNT];
    if (dependencies > space - length) return 0;
    const size_t name = position + File::OFFSET_DEPENDENCIES + dependencies;
    const std::string_view ownName = TextAt(words_, name + 1);
    length += dependencies + ownName.size() / 4;
    return length <= space && HasSoundName(words_[name], ownName) ? length : 0;
  }

  bool HasSoundName(size_t prefixIndex, std::string_view ownName) const {
    if (prefixIndex < StringIndex() || prefixIndex >= words_.size()) return false;
    const std::string_view prefix = TextAt(words_, prefixIndex);
    if (prefix.size() >= (words_.size() - prefixIndex) * 4 || prefix.size() < 2) return false;
    // The full name is longer by 6: whole words for the first two letters.
    return prefix.size() + ownName.size() + 6 <= AsciiString::capacity && IsAscii(prefix) && IsAscii(ownName) &&
           !NameOf(prefix[0], AssetPath::encryptNames).empty() && !NameOf(prefix[1], AssetPath::packingNames).empty();
  }

  bool HasSoundDependencies(uint32_t position) const {
    return std::ranges::all_of(DependenciesAt(position), [this](uint32_t needed) { return IsRecord(needed); });
  }

  // Bundles that need each other would wait for each other for ever. Takes out, one after another, those that no other
  // one needs any more: a circle stays.
  bool HasCircles() const {
    const auto indexOf = [this](uint32_t position) {
      return std::ranges::lower_bound(records_, position) - records_.begin();
    };
    std::vector<uint32_t> askers(records_.size());
    for (uint32_t position : records_) {
      for (uint32_t needed : DependenciesAt(position)) askers[indexOf(needed)]++;
    }
    std::vector<uint32_t> free;
    for (size_t i = 0; i < records_.size(); i++) {
      if (askers[i] == 0) free.push_back(records_[i]);
    }
    for (size_t i = 0; i < free.size(); i++) {
      for (uint32_t needed : DependenciesAt(free[i])) {
        if (--askers[indexOf(needed)] == 0) free.push_back(needed);
      }
    }
    return free.size() < records_.size();
  }

  const Words& words_;
  std::vector<uint32_t> records_; // their positions, ascending
};

} // namespace

AssetBundleData::AssetBundleData(std::vector<uint32_t> words) {
  if (Check(words).IsSound()) datas_ = std::make_shared<const Words>(std::move(words));
}

uint32_t AssetBundleData::DataHash(const std::vector<uint32_t>& words) {
  return Hash::FromUInts(words, 1).x;
}

File AssetBundleData::begin() const {
  return count() == 0 ? File() : At(OFFSET_NAME_HASH + 2 * count());
}

File AssetBundleData::Get(const AsciiString& bundle_name) const {
  if (!isValid()) return {};
  AsciiString shortName = bundle_name;
  ToShortAssetBundleName(shortName);
  const std::span hashes(datas_->data() + OFFSET_NAME_HASH, count());
  const std::span positions(hashes.data() + count(), count());
  const auto equal = std::ranges::equal_range(hashes, static_cast<uint32_t>(shortName.GetHashCode()));
  for (uint32_t position : positions.subspan(equal.begin() - hashes.begin(), equal.size())) {
    const File file = At(position);
    if (file.ShortNameIsSame(shortName)) return file;
  }
  return {};
}

void AssetBundleData::ToShortAssetBundleName(AsciiString& bundle_name) {
  if (bundle_name.length < 8) return;
  auto& bytes = bundle_name.buffer;
  bytes[0] -= 32;
  bytes[1] = bytes[4] - 32;
  std::copy(bytes.begin() + 8, bytes.begin() + bundle_name.length, bytes.begin() + 2);
  bundle_name.length -= 6;
}

uint32_t AssetBundleData::NameHash(const AsciiString& bundle_name) {
  AsciiString shortName = bundle_name;
  ToShortAssetBundleName(shortName);
  return shortName.GetHashCode();
}

int AssetBundleData::RemoveAllCategoryFiles(const AsciiString& category) const {
  int count = 0;
  for (File file = begin(); file.isValid(); file = file.next()) {
    AsciiString name;
    file.GetAssetBundleName(name);
    if (!name.StartsWith(category) || (name.length != category.length && name[category.length] != '/')) continue;
    // "5e/", then the digits of the bundle's name and the first of its build.
    AsciiString stored;
    file.GetFileName(stored);
    const std::string folder = AssetBundleUtility::GetStoragePath() + "/" + AsciiString(stored, 0, 3).ToString();
    for (const std::string& found : engine::ListFiles(folder, AsciiString(stored, 3, 32).Bytes())) {
      if (engine::DeleteFile(folder + found)) count++;
    }
  }
  return count;
}

Int4 File::HashAt(int offset) const {
  const auto word = [&](int i) { return static_cast<int>(Word(offset + i)); };
  return {word(0), word(1), word(2), word(3)};
}

File File::GetDependency(int index) const {
  if (index < 0 || index >= dependencyCount()) return {};
  return {datas_, static_cast<int>(Word(OFFSET_DEPENDENCIES + index))};
}

File File::next() const {
  if (!isValid()) return {};
  const int end = namePointer() + 2 + OwnName().length / 4;
  return end < static_cast<int>((*datas_)[OFFSET_STRING_INDEX]) ? File(datas_, end) : File();
}

AsciiString File::Prefix() const {
  return isValid() ? AsciiString(TextAt(*datas_, (*datas_)[namePointer()])) : AsciiString();
}

AsciiString File::OwnName() const {
  return isValid() ? AsciiString(TextAt(*datas_, namePointer() + 1)) : AsciiString();
}

void File::GetAssetBundleName(AsciiString& out_name) const {
  out_name.Clear();
  if (!isValid()) return;
  const AsciiString prefix = Prefix();
  out_name.Append(NameOf(static_cast<char>(prefix[0]), AssetPath::encryptNames));
  out_name.Append('/');
  out_name.Append(NameOf(static_cast<char>(prefix[1]), AssetPath::packingNames));
  out_name.Append('/');
  out_name.Append(AsciiString(prefix, 2));
  out_name.Append(OwnName());
}

void File::GetFileName(AsciiString& out_name) const {
  GetAssetBundleName(out_name);
  if (isValid()) out_name = AssetBundleUtility::GetStoredFileName(out_name, assetBundleHash());
}

bool File::ShortNameIsSame(const AsciiString& short_name) const {
  if (!isValid()) return false;
  const AsciiString prefix = Prefix();
  return short_name.Bytes().starts_with(prefix.Bytes()) &&
         short_name.Bytes().substr(prefix.length) == OwnName().Bytes();
}

std::string File::localStorageFilePath() const {
  if (!isValid()) return "";
  AsciiString name;
  GetFileName(name);
  return AssetBundleUtility::GetStoragePath() + "/" + name.ToString();
}

bool File::isDownloaded() const {
  return isValid() && engine::FileExists(localStorageFilePath());
}

int File::Verify(const std::string& filepath, std::optional<std::string_view> bytes) const {
  if (!isValid()) return -2;
  std::optional<std::string> read;
  if (!bytes) {
    const std::string path = filepath.empty() ? localStorageFilePath() : filepath;
    if (!engine::FileExists(path)) return 0;
    read = engine::ReadFile(path);
    if (!read) return -4;
    bytes = *read;
  }
  return Hash::FromBytes(*bytes) == fileHash() ? 1 : -1;
}

void File::Remove(const std::string& filepath) const {
  const std::string path = filepath.empty() ? localStorageFilePath() : filepath;
  if (!path.empty()) engine::DeleteFile(path);
}
