#include <benchmark/benchmark.h>

#include "core/lumo/Lumo.h"

namespace Kavik {
namespace {

constexpr int Evaluations = 100000;

// What one evaluation of a short script costs, and how often the same sum written in C++ fits into that time.
// A ratio above 100 wants a look.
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
} // namespace Kavik
