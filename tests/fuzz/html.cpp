// Reads arbitrary text as a web page. From the project's folder:
//
//   clang++-16 -std=c++20 -O1 -g -fwrapv -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=all -Isrc \
//     tests/fuzz/html.cpp src/engine/web/HtmlPage.cpp src/engine/text/{Decimal,Numbers,Strings,Utf}.cpp -o
//     build/fuzz-html
//   build/fuzz-html -max_total_time=600 -max_len=500 -timeout=2
//
// What it finds belongs into tests/engine/web/HtmlPageTest.cpp, as small as it gets.
#include <cstdlib>

#include "engine/web/HtmlPage.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using engine::HtmlPage;
  for (const HtmlPage::Block& block : HtmlPage::Read({reinterpret_cast<const char*>(data), size}).blocks) {
    size_t end = 0;
    for (const HtmlPage::Span& span : block.spans) {
      if (span.start < end || span.end <= span.start) std::abort();
      end = span.end;
    }
  }
  return 0;
}
