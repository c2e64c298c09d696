#include "assets/files/AssetBundleManifestInfo.h"

#include <algorithm>
#include <stdexcept>

#include "assets/files/AssetReader.h"

namespace {

AssetMaker ReadManifest(const std::string&, SharedBytes bytes) {
  const std::string_view all = bytes.View();
  const size_t end = all.find('\0');
  if (end == std::string_view::npos) throw std::runtime_error("it has no version");
  const std::string_view table = all.substr(end + 1);
  std::vector<uint32_t> words(table.size() / 4);
  std::copy_n(table.data(), words.size() * 4, reinterpret_cast<char*>(words.data()));
  const AssetBundleData data(std::move(words));
  if (!data.isValid()) throw std::runtime_error("its table is damaged");

  return [version = std::string(all.substr(0, end)), data](AssetReferences&) {
    auto manifest = std::make_unique<AssetBundleManifestInfo>();
    manifest->version = version;
    manifest->data = data;
    return manifest;
  };
}

const AssetReading readingManifests(AssetType::Manifest, ReadManifest);

} // namespace

std::string AssetBundleManifestInfo::ToBytes(std::string_view version, const std::vector<uint32_t>& words) {
  std::string bytes(version);
  bytes += '\0';
  return bytes.append(reinterpret_cast<const char*>(words.data()), words.size() * 4);
}
