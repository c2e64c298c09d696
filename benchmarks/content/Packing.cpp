#include <filesystem>
#include <fstream>

#include <benchmark/benchmark.h>

#include "tests/end_to_end/Program.h"

// What those wait for who write content: packing all of it, packing after one changed line, the picture of a page.

namespace fs = std::filesystem;

namespace {

class ContentCopy {
 public:
  ContentCopy() {
    fs::remove_all(folder_);
    fs::create_directories(folder_);
    fs::copy("content", folder_ / "content", fs::copy_options::recursive);
  }
  ~ContentCopy() { fs::remove_all(folder_); }

  void Pack() { Run("packer", {"--output", folder_ / "packed"}); }
  void Forget() { fs::remove_all(folder_ / "packed"); }
  void ChangePage() { std::ofstream(folder_ / "content/pages/home/header.page.txt", std::ios::app) << "# changed\n"; }
  void TakePicture() {
    Run("studio", {"--page", "header", "--kept", folder_ / "packed/drawn", "--output", folder_ / "pages"});
  }

 private:
  void Run(const std::string& program, std::vector<std::string> arguments) {
    arguments.insert(arguments.end(), {"--content", folder_ / "content"});
    Program run(program, arguments, folder_);
    if (run.Wait(600) != 0) throw std::runtime_error(run.Output());
  }

  fs::path folder_ = fs::temp_directory_path() / "client_content_bench";
};

void PackAnew(benchmark::State& state) {
  ContentCopy content;
  for (auto _ : state) {
    state.PauseTiming();
    content.Forget();
    state.ResumeTiming();
    content.Pack();
  }
}

void PackAfterAChangedLine(benchmark::State& state) {
  ContentCopy content;
  content.Pack();
  for (auto _ : state) {
    content.ChangePage();
    content.Pack();
  }
}

void PictureOfAChangedPage(benchmark::State& state) {
  ContentCopy content;
  content.Pack();
  for (auto _ : state) {
    content.ChangePage();
    content.TakePicture();
  }
}

BENCHMARK(PackAnew)->Name("content/all")->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(PackAfterAChangedLine)->Name("content/changed line")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(PictureOfAChangedPage)->Name("content/page's picture")->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
