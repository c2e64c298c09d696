#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fonts/StyledText.h"
#include "engine/fonts/TextLayout.h"

enum class RichTextTagType : int32_t { Unknown, Ruby, Link, Width, Color, Size, Italic, Bold };

// A reading, a link or a width, with the letters that it holds.
struct RichTextTag {
  RichTextTagType type = RichTextTagType::Unknown;
  std::string value;      // a reading may be given later
  float numericValue = 0; // of a width
  std::string text;       // its letters alone
  // Where they stand in the text that is shown, in 16-bit units; tags of style and line feeds may lie between them.
  size_t start = 0;
  size_t end = 0;
  int fontSize = 0; // where it opens
  engine::FontStyle fontStyle = engine::FontStyle::Normal;
};

// Reads the text of a RichText:
//
//   <ruby=かんじ>漢字</ruby>   a reading above a word
//   <link=town>町</link>       a link, with what its listener is told
//   <width=100>名前</width>    letters spread over a width
//
// The tags of style (color, size, i, b) stay in the text, for the engine; others vanish. Any < opens a tag, but for
// those of AsWritten. Where the rules of Japanese ask for a line break earlier than the engine would make it, the text
// gets a line feed.
class RichTextPaser {
 public:
  struct Result {
    std::u16string displayText;
    std::vector<RichTextTag> tags; // as they were closed
    int displayCount = 0;          // of its letters
  };

  // The text is to be set as the settings say. With hyphenation no line begins or ends with a sign that must not.
  static Result Parse(std::u16string_view text, const engine::TextSettings& settings, bool hyphenation);

 private:
  struct OpenTag : RichTextTag {
    size_t firstLetter = 0;
  };

  RichTextPaser(std::u16string_view text, const engine::TextSettings& settings, bool hyphenation);
  void Read();

  static RichTextTagType GetTagType(std::u16string_view tag);
  void OnOpenTag(std::u16string_view tag);
  void OnCloseTag(std::u16string_view tag);
  void Open(RichTextTagType type, const std::string& value);
  void OpenWidth(const std::string& value);

  void OnStoreText(char16_t letter);
  // Behind the first letter of a word with a reading, which is never broken.
  bool IsInWord() const { return insideRubyTag_ && rubyWordWidth_ > 0; }
  void BreakLine(char16_t letter);
  void InsertLineFeed(size_t at);

  const std::u16string_view rawText_;
  const engine::TextSettings& settings_;
  engine::Font& font_;
  const bool hyphenation_;
  const float room_;
  engine::StyledText styled_; // of the raw text
  size_t parsingIndex_ = 0;

  Result result_;
  std::u16string letters_; // without tags and line feeds
  std::vector<OpenTag> open_;

  // Widths are pixels.
  char16_t letterBefore_ = 0; // in this line
  float currentLineWidth_ = 0;
  size_t hyphenationInsertIndex_ = 0; // the last place for a line break
  float hyphenationWordWidth_ = 0;    // from there
  bool insideRubyTag_ = false;
  bool insideLinkTag_ = false;
  size_t rubyStart_ = 0;
  float rubyWordWidth_ = 0;
  std::optional<float> specifiedWidth_; // of the width tag that is open
  float specifiedWidthTemp_ = 0;        // what is left of it
  bool currentLineHasWidthTag_ = false; // the engine then breaks the line too late
};
