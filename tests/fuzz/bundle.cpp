// Opens arbitrary bytes as a bundle and loads all of it. From the project's folder:
//
//   clang++-16 -std=c++20 -O1 -g -fwrapv -DMSGPACK_NO_BOOST -fsanitize=fuzzer,address,undefined \
//     -fno-sanitize-recover=all -Wno-invalid-offsetof -Isrc $(pkg-config --cflags sdl2) tests/fuzz/bundle.cpp \
//     src/assets/files/{AssetBundle{,Data,ManifestInfo,Utility,Writer},Asset{Path,Re*},[CS]*,Te*}.cpp \
//     src/core/text/{AsciiString,Hash,Jamming}.cpp src/core/device/PlatformUtility.cpp src/engine/files/F*.cpp \
//     src/engine/{describe,base,objects,tasks,text,math}/*.cpp src/engine/device/Clock.cpp \
//     -lz -lsimdjson -licuuc -licui18n -o build/fuzz-bundle
//   build/fuzz-bundle -max_total_time=600 -max_len=4000 -timeout=5 -rss_limit_mb=4000
//
// What it finds belongs into tests/assets/AssetBundleTest.cpp, as small as it gets.
#include <cstdint>

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleWriter.h"
#include "engine/base/LogCapture.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static engine::LogCapture quiet;
  quiet.entries.clear();
  const auto bundle = AssetBundle::Open("xor/all/test", SharedBytes(std::string(data, data + size)));
  if (bundle) bundle->LoadAll();
  return 0;
}

// Half of the inputs are sound bundles around arbitrary entries.
extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t maxSize);
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t maxSize, unsigned seed) {
  if (seed % 2 == 0) return LLVMFuzzerMutate(data, size, maxSize);
  std::string content(data, data + size);
  content.resize(maxSize / 2);
  content.resize(
      LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(content.data()), std::min(size, maxSize / 2), maxSize / 2));
  AssetBundleWriter writer;
  writer.Add(AssetType(seed / 2 % 9), "a", content);
  writer.Add(AssetType::Settings, "b", "CopyAssetBundleSettings\n{\"assetPathList\":[" + content.substr(0, 9) + "]}");
  const std::string bytes = writer.Write();
  if (bytes.size() > maxSize) return LLVMFuzzerMutate(data, size, maxSize);
  std::copy(bytes.begin(), bytes.end(), data);
  return bytes.size();
}
