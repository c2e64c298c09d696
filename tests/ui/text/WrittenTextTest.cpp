/*
 * Puts names that look like tags through AsWritten, into a sentence with real tags, and counts the
 * letters that TextEx and RichText draw. A name must show all its characters while the tags around
 * it show none.
 */
#include "engine/text/Utf.h"
#include "tests/engine/ui/WidgetDesk.h"
#include "ui/text/RichText.h"
#include "ui/text/RichTextEx.h"
#include "ui/text/WrittenText.h"

namespace {

struct WrittenTextTest : engine::WidgetDesk {
  template <class T>
  size_t CountLetters(const std::string& words) {
    T& text = Make<T>({0, 0, 900, 100});
    text.SetText(words);
    Frame();
    const auto& vertices = text.Drawing().vertices;
    size_t count = 0;
    // What is not shown still has a quad, but one whose opposite corners meet, so it is not
    // counted.
    for (size_t i = 0; i < vertices.size(); i += 4) count += vertices[i].position != vertices[i + 2].position;
    return count;
  }
};

// In a sentence whose own tags still count.
TEST_F(WrittenTextTest, ShowsWhatLooksLikeATag) {
  RichTextEx::Init();
  for (const std::string name : {"<size=9>灯", "<b>灯</b>", "</color>", "<ruby=x>灯</ruby>", "<br>", "<灯", "<"}) {
    const std::string sentence = "<b>" + AsWritten(name) + "</b>さん";
    // The 2 are for "さん": "<b>灯</b>" has 8 units and must give 10 letters.
    const size_t letters = engine::Utf16Length(name) + 2;
    EXPECT_EQ(CountLetters<TextEx>(sentence), letters) << name;
    EXPECT_EQ(CountLetters<RichText>(sentence), letters) << name;
  }
}

} // namespace
