#include "assets/files/AssetBundleWriter.h"

#include <algorithm>
#include <stdexcept>
#include <tuple>

#include <zlib.h>

#include "assets/files/AssetBundleFormat.h"

namespace {

using namespace AssetBundleFormat;

template <class T>
void Append(std::string& bytes, const T& part) {
  bytes.append(reinterpret_cast<const char*>(&part), sizeof part);
}

// Packed where that saves at least an eighth; other contents are read without copying them.
std::string Pack(const std::string& bytes) {
  if (bytes.size() > maxUnpacked) return bytes;
  std::string packed(compressBound(bytes.size()), '\0');
  uLongf size = packed.size();
  const int result = compress2(reinterpret_cast<Bytef*>(packed.data()), &size,
                               reinterpret_cast<const Bytef*>(bytes.data()), bytes.size(), Z_BEST_COMPRESSION);
  if (result != Z_OK || size > bytes.size() - bytes.size() / 8) return bytes;
  packed.resize(size);
  return packed;
}

} // namespace

void AssetBundleWriter::Add(AssetType type, std::string_view name, std::string bytes) {
  const auto place = std::ranges::lower_bound(entries_, std::tuple(name, type), {}, [](const Entry& entry) {
    return std::tuple(std::string_view(entry.name), entry.type);
  });
  entries_.insert(place, {std::string(name), type, std::move(bytes)});
}

bool AssetBundleWriter::Has(AssetType type, std::string_view name) const {
  return std::ranges::any_of(entries_, [&](const Entry& entry) { return entry.type == type && entry.name == name; });
}

std::string AssetBundleWriter::Write() const {
  std::string bytes, names, contents;
  Append(bytes, Head{mark, static_cast<uint32_t>(entries_.size())});
  for (const Entry& entry : entries_) {
    const std::string stored = Pack(entry.bytes);
    Append(bytes, Record{entry.type, static_cast<uint32_t>(entry.name.size()), static_cast<uint32_t>(stored.size()),
                         static_cast<uint32_t>(entry.bytes.size())});
    names += entry.name;
    contents += stored;
    // The manifest counts the size in 31 bits.
    if (contents.size() >= 1u << 31) throw std::runtime_error("a bundle can't be larger than 2 GB");
  }
  return bytes + names + contents;
}
