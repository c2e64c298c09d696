#include <algorithm>
#include <chrono>
#include <string>

#include <benchmark/benchmark.h>

#include "engine/draw/Sprite.h"
#include "engine/objects/Template.h"
#include "engine/ui/graphics/Image.h"

namespace {

using Time = std::chrono::steady_clock;

// Panels in panels, each with rows of pictures: as large as the page of home, and as deep.
std::string Page(int depth) {
  std::string json = R"({"name":"panel","components":[{"class":"RectTransform","fields":{"sizeDelta":[200,100]}},)"
                     R"({"class":"Image","fields":{"sprite":"xor/one/ui_atlas/ui#panel","color":[1,1,1,1]}}])";
  if (depth == 0) return json + "}";
  json += ",\"children\":[";
  for (int i = 0; i < 2; i++) json += Page(depth - 1) + (i == 0 ? "," : "");
  return json + "]}";
}

double Since(Time::time_point start) {
  return std::chrono::duration<double, std::milli>(Time::now() - start).count();
}

// What the main thread does for a page: in pieces, and the end of it at once.
void ReadPage(benchmark::State& state) {
  const std::string json = Page(11); // 4,095 objects
  const auto findAsset = [](auto...) { return nullptr; };
  double beside = 0, longest = 0, end = 0;
  for (auto _ : state) {
    const Time::time_point start = Time::now();
    engine::TemplateReading reading(json);
    beside += Since(start);
    for (bool isPrepared = false; !isPrepared;) {
      const Time::time_point piece = Time::now();
      isPrepared = reading.Prepare();
      longest = std::max(longest, Since(piece));
    }
    const Time::time_point rest = Time::now();
    std::vector<std::string> errors;
    benchmark::DoNotOptimize(reading.Finish(findAsset, &errors));
    end += Since(rest);
  }
  state.counters["beside_ms"] = benchmark::Counter(beside, benchmark::Counter::kAvgIterations);
  state.counters["longest_piece_ms"] = longest;
  state.counters["end_ms"] = benchmark::Counter(end, benchmark::Counter::kAvgIterations);
}
BENCHMARK(ReadPage)->Name("template/read a page of 4095 objects")->Unit(benchmark::kMillisecond);

void ReadPageAtOnce(benchmark::State& state) {
  const std::string json = Page(11);
  for (auto _ : state) {
    std::vector<std::string> errors;
    benchmark::DoNotOptimize(engine::TemplateFromJson(json, {}, &errors));
  }
}
BENCHMARK(ReadPageAtOnce)->Name("template/the same at once")->Unit(benchmark::kMillisecond);

} // namespace
