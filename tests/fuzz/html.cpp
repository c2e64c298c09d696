// Reads arbitrary text as a web page.
#include "engine/web/HtmlPage.h"
#include "tests/fuzz/Fuzzer.h"

namespace {

void ReadPage(std::string_view text) {
  using engine::HtmlPage;
  for (const HtmlPage::Block& block : HtmlPage::Read(text).blocks) {
    size_t end = 0;
    for (const HtmlPage::Span& span : block.spans) {
      // Spans must not be empty, overlap or run backwards, but may touch: after one ending at 3
      // the next may start at 3.
      Fuzzer::Demand(end <= span.start && span.start < span.end);
      end = span.end;
    }
  }
}

const Fuzzer html("html", {.run = &ReadPage, .longest = 500});

} // namespace
