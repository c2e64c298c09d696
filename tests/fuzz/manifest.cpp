// Reads arbitrary words as the table of a manifest.
#include <cstring>

#include "assets/files/AssetBundleData.h"
#include "assets/files/AssetBundleDataWriter.h"
#include "tests/fuzz/Fuzzer.h"

namespace {

// The input changes a sound table word by word: nearly every one passes the first checks then.
std::vector<uint32_t> TableFrom(std::string_view bytes) {
  // Built on the first call and kept; each run then changes a copy, so one input can't spoil the
  // table for the next.
  static const std::vector<uint32_t> sound = [] {
    AssetBundleDataWriter writer;
    writer.Add({"xor/one/background/bg_1", {1, 2, 3, 4}, {5, 6, 7, 8}, 9, {"not/all/font", "off/dir/voice/a"}});
    writer.Add({"off/dir/voice/a", {}, {}, 9, {"not/all/font"}});
    writer.Add({"not/all/font", {}, {}, 9, {}});
    return writer.Write();
  }();
  std::vector<uint32_t> words = sound;
  const auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
  // An even first byte drops the sound table, and the input alone makes up the words; an odd one
  // keeps it.
  if (!bytes.empty() && data[0] % 2 == 0) words.clear();
  // A change takes five bytes, an index and a word: 11 bytes give changes at 1 and 6, and a
  // shorter rest is ignored.
  for (size_t at = 1; at + 5 <= bytes.size(); at += 5) {
    uint32_t word;
    memcpy(&word, data + at + 1, sizeof word);
    // An index past the end appends, so a table can grow from nothing.
    if (words.empty() || data[at] >= words.size()) {
      words.push_back(word);
    } else {
      words[data[at]] = word;
    }
  }
  // Has to follow the last change, since the hash is taken from the changed words.
  if (!words.empty()) words[AssetBundleData::OFFSET_DATA_HASH] = AssetBundleData::DataHash(words);
  return words;
}

void ReadManifest(std::string_view bytes) {
  const AssetBundleData table(TableFrom(bytes));
  int count = 0;
  for (auto file = table.begin(); file.isValid(); file = file.next()) {
    // The bound also ends a walk whose links lead in a circle.
    Fuzzer::Demand(++count <= table.count());
    AsciiString name, storedName;
    file.GetAssetBundleName(name);
    file.GetFileName(storedName);
    Fuzzer::Demand(storedName.length == 59 && storedName.IndexOf('.') < 0);
    table.Get(name);
    for (int i = 0; i < file.dependencyCount(); i++) Fuzzer::Demand(file.GetDependency(i).isValid());
  }
  Fuzzer::Demand(count == table.count());
}

const Fuzzer manifest("manifest", {.run = &ReadManifest});

} // namespace
