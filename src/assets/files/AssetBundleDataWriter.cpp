#include "assets/files/AssetBundleDataWriter.h"

#include <algorithm>
#include <map>
#include <stdexcept>
#include <string_view>

#include "assets/files/AssetBundleData.h"
#include "assets/files/AssetPath.h"
#include "core/text/Characters.h"

namespace {

using Words = std::vector<uint32_t>;
using Bundle = AssetBundleDataWriter::Bundle;

bool IsBundleName(std::string_view name) {
  const auto isOneOf = [](std::string_view part, const auto& names) { return std::ranges::count(names, part) > 0; };
  return name.size() > 8 && name.size() <= AsciiString::capacity && IsAscii(name) && name[3] == '/' && name[7] == '/' &&
         isOneOf(name.substr(0, 3), AssetPath::encryptNames) && isOneOf(name.substr(4, 3), AssetPath::packingNames);
}

void AppendText(Words& words, std::string_view text) {
  const size_t start = words.size();
  words.resize(start + text.size() / 4 + 1);
  const auto put = [&](size_t place, uint8_t byte) { words[start + place / 4] |= uint32_t(byte) << 8 * (place % 4); };
  put(0, static_cast<uint8_t>(text.size()));
  for (size_t i = 0; i < text.size(); i++) put(i + 1, static_cast<uint8_t>(text[i]));
}

void AppendHash(Words& words, const Int4& hash) {
  for (int word : {hash.x, hash.y, hash.z, hash.w}) words.push_back(word);
}

} // namespace

Words AssetBundleDataWriter::Write() const {
  std::map<std::string_view, const Bundle*> sorted; // by name
  for (const Bundle& bundle : bundles_) {
    if (!IsBundleName(bundle.name)) throw std::invalid_argument(bundle.name + " can't be the name of a bundle");
    sorted[bundle.name] = &bundle;
  }

  const size_t count = sorted.size();
  Words words(AssetBundleData::OFFSET_NAME_HASH + 2 * count);
  std::map<std::string_view, uint32_t> positions;
  std::map<std::string, std::vector<size_t>> prefixes; // with the words that refer to them
  std::vector<std::pair<uint32_t, uint32_t>> hashes;

  for (const auto& [name, bundle] : sorted) {
    const auto position = static_cast<uint32_t>(words.size());
    positions[name] = position;
    hashes.emplace_back(AssetBundleData::NameHash(AsciiString(name)), position);

    AppendHash(words, bundle->bundleHash);
    AppendHash(words, bundle->fileHash);
    words.push_back(bundle->size);
    words.push_back(static_cast<uint32_t>(bundle->dependencies.size()));
    words.resize(words.size() + bundle->dependencies.size());

    AsciiString shortName(name);
    AssetBundleData::ToShortAssetBundleName(shortName);
    const std::string text = shortName.ToString();
    const size_t folderEnd = std::max<size_t>(text.rfind('/') + 1, 2); // the letters alone when there is no folder
    prefixes[text.substr(0, folderEnd)].push_back(words.size());
    words.push_back(0);
    AppendText(words, std::string_view(text).substr(folderEnd));
  }
  for (const auto& [name, bundle] : sorted) {
    size_t place = positions[name] + AssetBundleData::File::OFFSET_DEPENDENCIES;
    for (const std::string& needed : bundle->dependencies) {
      if (!positions.contains(needed)) throw std::invalid_argument(bundle->name + " needs the missing " + needed);
      words[place++] = positions[needed];
    }
  }

  words[AssetBundleData::OFFSET_FORMAT_VERSION] = AssetBundleData::FormatVersion;
  words[AssetBundleData::OFFSET_FILE_COUNT] = static_cast<uint32_t>(count);
  words[AssetBundleData::OFFSET_STRING_INDEX] = static_cast<uint32_t>(words.size());
  for (const auto& [prefix, users] : prefixes) {
    for (size_t user : users) words[user] = static_cast<uint32_t>(words.size());
    AppendText(words, prefix);
  }
  std::ranges::sort(hashes);
  for (size_t i = 0; i < count; i++) {
    words[AssetBundleData::OFFSET_NAME_HASH + i] = hashes[i].first;
    words[AssetBundleData::OFFSET_NAME_HASH + count + i] = hashes[i].second;
  }
  // A table is valid from its fifth word on.
  if (words.size() == AssetBundleData::OFFSET_NAME_HASH) words.push_back(0);
  words[AssetBundleData::OFFSET_DATA_HASH] = AssetBundleData::DataHash(words);
  return words;
}
