/*
 * Times how long it takes to lay out Japanese text and to get glyphs from a font. NextText feeds
 * the two layout benchmarks with strings of a fixed length, and its static counter runs on across
 * them. The two glyph benchmarks differ in their font: FindGlyph goes round a small set in the
 * shared one, DrawNewGlyph asks a fresh one for each character once.
 */
#include <string>
#include <vector>

#include <benchmark/benchmark.h>

#include "engine/fonts/StandardFont.h"
#include "engine/fonts/TextLayout.h"

namespace engine {
namespace {

constexpr size_t TextLength = 20;

// Japanese and digits, another one each time.
std::u16string NextText() {
  static uint32_t number = 0;
  std::u16string text = u"経験値があと必要です残り時間：";
  // The label has 15 characters, which leaves five for digits, lowest first: number 123 ends in
  // 32100. Texts therefore repeat only after 100,000 calls.
  for (uint32_t rest = number++; text.size() < TextLength; rest /= 10) text += static_cast<char16_t>(u'0' + rest % 10);
  return text;
}

// A frame in which every label of a full screen shows something new.
void Layout500ChangingTexts(benchmark::State& state) {
  std::vector<TextLayout> layouts(500);
  TextSettings settings = {.font = &StandardFont(), .fontSize = 24, .extents = {300, 60}};
  settings.bestFit = state.range(0) != 0;
  for (auto _ : state) {
    for (TextLayout& layout : layouts) {
      layout.Populate(NextText(), settings);
      benchmark::DoNotOptimize(layout.Vertices().data());
    }
  }
  state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(layouts.size() * TextLength));
}
BENCHMARK(Layout500ChangingTexts)->ArgName("bestFit")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void LayoutSameTextAgain(benchmark::State& state) {
  TextLayout layout;
  TextSettings settings = {.font = &StandardFont(), .fontSize = 24, .extents = {300, 60}};
  std::u16string text = NextText();
  for (auto _ : state) layout.Populate(text, settings);
}
BENCHMARK(LayoutSameTextAgain);

void FindGlyph(benchmark::State& state) {
  Font& font = StandardFont();
  char32_t character = 0;
  for (auto _ : state) benchmark::DoNotOptimize(font.GetGlyph(U'一' + character++ % 1024, 24));
}
BENCHMARK(FindGlyph);

// What the first text with a new character pays.
void DrawNewGlyph(benchmark::State& state) {
  Font font;
  char32_t character = 0;
  // The 4,000 iterations registered below stay under 8192, so no character comes up twice in a
  // run.
  for (auto _ : state) benchmark::DoNotOptimize(font.GetGlyph(U'一' + character++ % 8192, 24));
}
BENCHMARK(DrawNewGlyph)->Iterations(4000)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace engine
