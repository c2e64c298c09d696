/*
 * Compares reading 1,000 small files one by one with opening one bundle and loading the same texts
 * out of it. Both benchmarks put the same texts on disk before their timed loop and remove them at
 * the end, so writing isn't measured. Each text is stored twice under its number, as a file and as
 * an entry of the bundle.
 */
#include <filesystem>
#include <string>

#include <benchmark/benchmark.h>

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/TextAsset.h"
#include "engine/files/Files.h"

namespace {

constexpr int count = 1000;

// 1,000 small texts, in one bundle and as files of their own.
class SmallAssets {
 public:
  SmallAssets() {
    AssetBundleWriter bundle;
    for (int i = 0; i < count; i++) {
      std::string text;
      for (int line = 0; line < 20; line++)
        text += "line " + std::to_string(line * i) + " of text " + std::to_string(i);
      bundle.Add(AssetType::Text, std::to_string(i), text);
      engine::WriteFile(FileOf(i), text, {.durable = false});
    }
    engine::WriteFile(BundlePath(), bundle.Write(), {.durable = false});
  }
  ~SmallAssets() { std::filesystem::remove_all(folder_); }

  std::string BundlePath() const { return folder_ + "/bundle"; }
  std::string FileOf(int i) const { return folder_ + "/" + std::to_string(i); }

 private:
  std::string folder_ = std::filesystem::temp_directory_path().string() + "/small-assets";
};

void ReadFiles(benchmark::State& state) {
  SmallAssets assets;
  for (auto _ : state) {
    for (int i = 0; i < count; i++) benchmark::DoNotOptimize(engine::ReadFile(assets.FileOf(i)));
  }
}
BENCHMARK(ReadFiles)->Name("assets/read 1000 files");

void LoadFromBundle(benchmark::State& state) {
  SmallAssets assets;
  for (auto _ : state) {
    // Opened anew in each iteration, so reading and opening the bundle counts along with the 1,000
    // loads.
    const auto bundle = AssetBundle::Open("xor/all/texts", *BundleBytes::FromFile(assets.BundlePath()));
    for (int i = 0; i < count; i++) benchmark::DoNotOptimize(bundle->Load<TextAsset>(std::to_string(i))->text());
  }
}
BENCHMARK(LoadFromBundle)->Name("assets/load 1000 of a bundle");

} // namespace
