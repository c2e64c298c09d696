/*
 * Checks how HTML is cut into blocks and how web addresses are taken apart. Sketch turns the
 * blocks of a page into short text, one line for each, so that a table can hold a page next to the
 * sketch it must give. The page's title and its refresh target are read separately, as they belong
 * to no block. The second test compares origins, resolves links against a page and decodes percent
 * signs.
 */
#include <gtest/gtest.h>

#include "engine/text/Utf.h"
#include "engine/web/HtmlPage.h"
#include "engine/web/WebAddress.h"

using engine::HtmlPage;

namespace {

// One block a line: "#2 a heading", "1* an item", "![text](picture)", and [words](link) in all of them.
std::string Sketch(std::string_view html) {
  std::string sketch;
  for (const HtmlPage::Block& block : HtmlPage::Read(html).blocks) {
    // Spans count UTF-16 units, so the text is converted before it is cut. 町 is one unit here but
    // three bytes in UTF-8.
    const std::u16string text = engine::ToUtf16(block.text);
    std::string line;
    size_t at = 0;
    for (const HtmlPage::Span& span : block.spans) {
      // A span without a link still shows its brackets: bold の comes out as [の]().
      line += engine::ToUtf8(text.substr(at, span.start - at)) + "[" +
              engine::ToUtf8(text.substr(span.start, span.end - span.start)) + "](" + span.link + ")";
      // Keeps the next substr from throwing if a span ends beyond the text.
      at = std::min(span.end, text.size());
    }
    line += engine::ToUtf8(text.substr(at));
    if (block.kind == HtmlPage::Kind::Heading) line = "#" + std::to_string(block.level) + " " + line;
    // Level and mark stand side by side: level 1 with the mark "1." gives "11. a".
    if (block.kind == HtmlPage::Kind::Item) line = std::to_string(block.level) + block.mark + " " + line;
    if (block.kind == HtmlPage::Kind::Rule) line = "---";
    if (block.kind == HtmlPage::Kind::Picture) line = "!" + line + "(" + block.source + ")" + block.link;
    sketch += line + "\n";
  }
  return sketch;
}

} // namespace

TEST(HtmlPage, SaysWhatThePageSays) {
  const std::pair<const char*, const char*> cases[] = {
      {"<title>x</title><h2>A&amp;B</h2><p>one\n two<br>three &#x706f;&#39;&nope;</p>",
       "#2 A&B\none two\nthree 灯'&nope;\n"},
      {"丘の\n  町<b>の</b>灯", "丘の町[の]()灯\n"},
      {"<ol><li>a<li><p>b</p><ul><li>c</ul></ol><hr>d", "11. a\n12. b\n2・ c\n---\nd\n"},
      {"see <a href='x?a=1&amp;b=2'>this <b>page</b></a> now", "see [this](x?a=1&b=2) [page](x?a=1&b=2) now\n"},
      {"<a href=next><img src=\"1.png\" alt=\"町\"></a>", "!町(1.png)next\n"},
      {"<script>if (a<b) '</p>'</script><style>p{}</style><!-- <p>no --><p>yes", "yes\n"},
      {"<table><tr><th>a</th><td>b</td></tr></table>", "[a]()　b\n"},
      {"<pre>a  b\nc</pre>", "a  b\nc\n"},
      {"a < b <", "a < b <\n"},
      {"<p", ""},
      {"<a href=\"", ""},
      {"", ""},
  };
  for (const auto& [html, sketch] : cases) EXPECT_EQ(Sketch(html), sketch) << html;
  // The target is all that follows "url=", the comma included.
  EXPECT_EQ(HtmlPage::Read("<title> 灯 </title><meta http-equiv=refresh content='0;url=page,1'>").next, "page,1");
  EXPECT_EQ(HtmlPage::Read("<title> 灯 </title>").title, "灯");
}

TEST(WebAddress, KnowsWhoseAPageIs) {
  using engine::OriginOf, engine::ResolveLink;
  EXPECT_EQ(OriginOf("HTTPS://Host/a"), OriginOf("https://host:443/b?c"));
  EXPECT_NE(OriginOf("https://host/"), OriginOf("http://host/"));
  // What stands before the @ is a user name, so the host is evil.
  EXPECT_EQ(OriginOf("https://host@evil/"), OriginOf("https://evil"));
  for (const char* none : {"file:///a", "host", "javascript:x", ""}) EXPECT_EQ(OriginOf(none), "") << none;
  // The query and "b" fall away, ".." leaves /a/, and "d/" is added to the root.
  EXPECT_EQ(ResolveLink("https://host/a/b?c", "../d/"), "https://host/d/");
  EXPECT_EQ(ResolveLink("https://host/a/b", "http://other/"), "http://other/");
  // A percent sign without two hex digits after it stays as it is.
  EXPECT_EQ(engine::DecodeAddress("%7b%22a%22%7D 100%"), "{\"a\"} 100%");
}
