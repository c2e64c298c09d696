// Opens arbitrary bytes as a bundle and loads all of it.
#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleWriter.h"
#include "tests/fuzz/Fuzzer.h"

namespace {

void LoadBundle(std::string_view bytes) {
  // The bytes are copied, so the bundle doesn't depend on the fuzzer's buffer.
  const auto bundle = AssetBundle::Open("xor/all/test", SharedBytes(std::string(bytes)));
  if (bundle) bundle->LoadAll();
}

// Half of the inputs are sound bundles around arbitrary entries.
size_t ChangeEntries(uint8_t* data, size_t size, size_t maxSize, unsigned seed) {
  if (seed % 2 == 0) return LLVMFuzzerMutate(data, size, maxSize);
  std::string content(data, data + size);
  // Makes room for the mutator to grow the content in place; the second resize cuts it to the
  // length the mutator returned.
  content.resize(maxSize / 2);
  content.resize(
      LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(content.data()), std::min(size, maxSize / 2), maxSize / 2));
  AssetBundleWriter writer;
  // The seed is odd here, so it is halved before it picks a type: 21 gives 10, and 10 % 9 is 1.
  writer.Add(AssetType(seed / 2 % 9), "a", content);
  writer.Add(AssetType::Settings, "b", "CopyAssetBundleSettings\n{\"assetPathList\":[" + content.substr(0, 9) + "]}");
  const std::string bytes = writer.Write();
  // A bundle that doesn't fit is dropped; data is still untouched, so the plain change starts from
  // the original input.
  if (bytes.size() > maxSize) return LLVMFuzzerMutate(data, size, maxSize);
  std::copy(bytes.begin(), bytes.end(), data);
  return bytes.size();
}

const Fuzzer bundle("bundle", {.run = &LoadBundle, .longest = 4000, .change = &ChangeEntries});

} // namespace
