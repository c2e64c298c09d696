#include <benchmark/benchmark.h>

#include "core/lumo/Lumo.h"
namespace {

constexpr int Evaluations = 100000;

// A short script beside the same sum written in C++. The script's text is read anew each time, so a few hundred to one
// is its nature; what wants a look is a ratio that grows.
void EvaluateLumo(benchmark::State& state) {
  Lumo lumo;
  for (auto _ : state) {
    for (int i = 0; i < Evaluations; ++i) benchmark::DoNotOptimize(lumo.Interpret("1.5 + 2 * 3"));
  }
}
BENCHMARK(EvaluateLumo)->Unit(benchmark::kMicrosecond);

void EvaluateCpp(benchmark::State& state) {
  Fp a = Fp::FromDouble(1.5), b = Fp::FromInt(2), c = Fp::FromInt(3);
  for (auto _ : state) {
    for (int i = 0; i < Evaluations; ++i) {
      benchmark::DoNotOptimize(a);
      benchmark::DoNotOptimize(b);
      benchmark::DoNotOptimize(c);
      benchmark::DoNotOptimize(a + b * c);
    }
  }
}
BENCHMARK(EvaluateCpp)->Unit(benchmark::kMicrosecond);

} // namespace
