#include <cstdio>

#include <benchmark/benchmark.h>

#include "engine/text/Format.h"

namespace engine {
namespace {

void FormatOwn(benchmark::State& state) {
  int number = 0;
  for (auto _ : state) benchmark::DoNotOptimize(Format("{0:N0} / {1:D3}", 1234567 + number++, 42));
}
BENCHMARK(FormatOwn);

// Without groups of digits, which it can't make by itself.
void FormatByPrintf(benchmark::State& state) {
  int number = 0;
  for (auto _ : state) {
    char text[64];
    std::snprintf(text, sizeof(text), "%d / %03d", 1234567 + number++, 42);
    benchmark::DoNotOptimize(std::string(text));
  }
}
BENCHMARK(FormatByPrintf);

} // namespace
} // namespace engine
