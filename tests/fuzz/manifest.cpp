// Reads arbitrary words as the table of a manifest. From the project's folder:
//
//   clang++-16 -std=c++20 -O1 -g -fwrapv -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=all -Isrc \
//     tests/fuzz/manifest.cpp src/assets/files/{AssetBundle{Data,DataWriter,Utility},AssetPath}.cpp \
//     src/core/text/{AsciiString,Hash,Jamming}.cpp src/core/device/PlatformUtility.cpp src/engine/files/F*.cpp \
//     src/engine/base/*.cpp src/engine/tasks/Task*.cpp src/engine/text/Utf.cpp src/engine/math/Random.cpp \
//     -o build/fuzz-manifest
//   build/fuzz-manifest -max_total_time=600 -max_len=2000 -timeout=2
//
// What it finds belongs into tests/assets/AssetBundleDataTest.cpp, as small as it gets.
#include <cstdint>
#include <cstdlib>
#include <cstring>

#include "assets/files/AssetBundleData.h"
#include "assets/files/AssetBundleDataWriter.h"

namespace {

void Require(bool holds) {
  if (!holds) std::abort();
}

// The input changes a sound table word by word: nearly every one passes the first checks then.
std::vector<uint32_t> TableFrom(const uint8_t* data, size_t size) {
  static const std::vector<uint32_t> sound = [] {
    AssetBundleDataWriter writer;
    writer.Add({"xor/one/background/bg_1", {1, 2, 3, 4}, {5, 6, 7, 8}, 9, {"not/all/font", "off/dir/voice/a"}});
    writer.Add({"off/dir/voice/a", {}, {}, 9, {"not/all/font"}});
    writer.Add({"not/all/font", {}, {}, 9, {}});
    return writer.Write();
  }();
  std::vector<uint32_t> words = sound;
  if (size > 0 && data[0] % 2 == 0) words.clear();
  for (size_t at = 1; at + 5 <= size; at += 5) {
    uint32_t word;
    memcpy(&word, data + at + 1, sizeof word);
    if (words.empty() || data[at] >= words.size()) {
      words.push_back(word);
    } else {
      words[data[at]] = word;
    }
  }
  if (!words.empty()) words[AssetBundleData::OFFSET_DATA_HASH] = AssetBundleData::DataHash(words);
  return words;
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const AssetBundleData table(TableFrom(data, size));
  int count = 0;
  for (auto file = table.begin(); file.isValid(); file = file.next()) {
    Require(++count <= table.count());
    AsciiString name, storedName;
    file.GetAssetBundleName(name);
    file.GetFileName(storedName);
    Require(storedName.length == 59 && storedName.IndexOf('.') < 0);
    table.Get(name);
    for (int i = 0; i < file.dependencyCount(); i++) Require(file.GetDependency(i).isValid());
  }
  Require(count == table.count());
  return 0;
}
