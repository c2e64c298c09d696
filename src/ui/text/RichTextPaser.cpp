/*
 * Reads a marked text once from front to back and splits it into the text to show and a list of
 * tags with their places in it. Letters are measured on the way, and where a line gets too full a
 * line feed may go in at an earlier place, which moves the places noted behind it. Three positions
 * run side by side: parsingIndex_ in the raw text, which also finds the styles, the length of
 * displayText, and the length of letters_, which leaves out tags and line feeds. An object serves
 * one Parse, and the text and settings must outlive it.
 */
#include "ui/text/RichTextPaser.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/fonts/StandardFont.h"
#include "engine/text/LineBreaks.h"
#include "engine/text/Numbers.h"
#include "engine/text/Utf.h"

using TagType = RichTextTagType;

namespace {

// In the order of RichTextTagType without Unknown: a tag's number is its index here plus one.
constexpr std::u16string_view TagNames[] = {u"ruby", u"link", u"width", u"color", u"size", u"i", u"b"};

bool IsStyle(TagType type) {
  // Holds as long as the tags of style come last in the enum.
  return type >= TagType::Color;
}

std::u16string_view NameOf(TagType type) {
  return TagNames[size_t(type) - 1];
}

} // namespace

RichTextPaser::Result RichTextPaser::Parse(std::u16string_view text, const engine::TextSettings& settings,
                                           bool hyphenation) {
  RichTextPaser paser(text, settings, hyphenation);
  paser.Read();
  paser.result_.displayCount = int(paser.letters_.size());
  // A member isn't moved by itself on return, hence the move.
  return std::move(paser.result_);
}

RichTextPaser::RichTextPaser(std::u16string_view text, const engine::TextSettings& settings, bool hyphenation)
    : rawText_(text),
      settings_(settings),
      font_(settings.font ? *settings.font : engine::StandardFont()),
      hyphenation_(hyphenation),
      room_(settings.horizontalWrap == engine::HorizontalWrap::Wrap ? settings.extents.x * settings.scaleFactor
                                                                    : std::numeric_limits<float>::infinity()) {
  const engine::TextStyle base = {settings.fontSize, settings.fontStyle, settings.color};
  styled_.Read(text, base, settings.scaleFactor, settings.richText);
}

void RichTextPaser::Read() {
  for (; parsingIndex_ < rawText_.size(); parsingIndex_++) {
    const std::u16string_view rest = rawText_.substr(parsingIndex_);
    if (!rest.starts_with(u'<') || rest.starts_with(u"<\u2060")) { // the latter AsWritten wrote
      OnStoreText(rawText_[parsingIndex_]);
      continue;
    }
    // At least one sign lies between the brackets, so tag[1] below is never the closing one.
    const size_t end = rawText_.find(u'>', parsingIndex_ + 2);
    if (end == rawText_.npos) return; // the rest is a tag without an end
    const std::u16string_view tag = rawText_.substr(parsingIndex_, end + 1 - parsingIndex_);
    if (tag[1] == u'/') {
      OnCloseTag(tag);
    } else {
      OnOpenTag(tag);
    }
    parsingIndex_ = end;
  }
}

// Tags

// A name may be cut short, and whatever follows it doesn't count.
TagType RichTextPaser::GetTagType(std::u16string_view tag) {
  // The tag is cut to the length of each name before it is compared: "ruby=かんじ" becomes "ruby" and
  // fits, and "wid" fits as the beginning of "width". The first fit in the list wins.
  const auto found = std::ranges::find_if(
      TagNames, [tag](std::u16string_view name) { return name.starts_with(tag.substr(0, name.size())); });
  return found == std::end(TagNames) ? TagType::Unknown : TagType(found - std::begin(TagNames) + 1);
}

void RichTextPaser::OnOpenTag(std::u16string_view tag) {
  const std::u16string_view content = tag.substr(1, tag.size() - 2);
  const TagType type = GetTagType(content);
  if (type == TagType::Unknown) return;
  if (IsStyle(type)) {
    result_.displayText += tag;
    return;
  }
  // In "ruby=かんじ" the value starts at 5. A name cut short ends before that and has no value.
  const size_t valueStart = NameOf(type).size() + 1; // one sign lies between them
  const std::string value = valueStart < content.size() ? engine::ToUtf8(content.substr(valueStart)) : "";
  if (type == TagType::Width) {
    // A ruby inside a ruby, or a link inside a link, isn't opened.
    OpenWidth(value);
  } else if (bool& isInside = type == TagType::Ruby ? insideRubyTag_ : insideLinkTag_; !isInside) {
    isInside = true;
    if (type == TagType::Ruby) rubyStart_ = result_.displayText.size();
    Open(type, value);
  }
}

void RichTextPaser::OpenWidth(const std::string& value) {
  const std::optional<float> width = engine::ParseFloat(value);
  if (specifiedWidth_ || !width) return;
  const float pixels = *width * settings_.scaleFactor;
  // Widths that don't fit in the rest of the line are ignored, and their letters are set as usual.
  if (currentLineWidth_ + pixels > std::ceil(room_)) return;
  specifiedWidth_ = specifiedWidthTemp_ = pixels;
  currentLineHasWidthTag_ = true;
  Open(TagType::Width, value);
  // The tag keeps the width as written, while the line is counted in pixels: 100 at a scale of 2
  // takes 200.
  open_.back().numericValue = *width;
}

void RichTextPaser::Open(TagType type, const std::string& value) {
  OpenTag tag;
  tag.type = type;
  tag.value = value;
  tag.start = result_.displayText.size();
  tag.firstLetter = letters_.size();
  const engine::TextUnit& style = styled_.Units()[parsingIndex_];
  // The styles were read with the scale factor, so 48 at a scale of 2 is noted as 24.
  tag.fontSize = int(std::round(float(style.size) / settings_.scaleFactor));
  tag.fontStyle = style.style;
  open_.push_back(std::move(tag));
}

void RichTextPaser::OnCloseTag(std::u16string_view tag) {
  const TagType type = GetTagType(tag.substr(2, tag.size() - 3));
  if (IsStyle(type)) {
    result_.displayText += tag;
    return;
  }
  if (type == TagType::Ruby) {
    insideRubyTag_ = false;
    rubyWordWidth_ = 0;
  }
  if (type == TagType::Link) insideLinkTag_ = false;
  if (type == TagType::Width) {
    if (!specifiedWidth_) { // its letters were too wide, or went on in another line
      if (!open_.empty() && open_.back().type == type) open_.pop_back();
      return;
    }
    // The letters inside weren't counted as they came, so the whole width is added now: letters of
    // 60 in a width of 100 take 100.
    currentLineWidth_ += *specifiedWidth_;
    hyphenationWordWidth_ += *specifiedWidth_;
    specifiedWidth_.reset();
  }
  if (open_.empty()) return;
  OpenTag closed = std::move(open_.back());
  open_.pop_back();
  // Tags have to close in reverse order. An end of another kind has already taken the last open
  // tag off, and that tag is lost.
  if (closed.type != type) return;
  closed.end = result_.displayText.size();
  closed.text = engine::ToUtf8(std::u16string_view(letters_).substr(closed.firstLetter));
  result_.tags.push_back(std::move(closed));
}

// Letters

void RichTextPaser::OnStoreText(char16_t letter) {
  result_.displayText += letter;
  if (letter == u'\r') return;
  if (letter == u'\n') {
    currentLineWidth_ = hyphenationWordWidth_ = 0;
    // A break may not go back beyond this line feed.
    hyphenationInsertIndex_ = result_.displayText.size();
    specifiedWidth_.reset();
    currentLineHasWidthTag_ = false;
    letterBefore_ = 0;
    return;
  }
  letters_ += letter;
  const engine::TextUnit& unit = styled_.Units()[parsingIndex_];
  const float advance = unit.character ? float(font_.MeasureGlyph(unit.character, unit.size, unit.style).advance) : 0;
  // With 50 pixels given and letters of 30, 20 are left after the first, and the second ends the
  // set width.
  if (specifiedWidth_ && (specifiedWidthTemp_ -= advance) < 0) specifiedWidth_.reset();
  if (currentLineWidth_ + advance > room_) BreakLine(letter);

  if (!specifiedWidth_) {
    currentLineWidth_ += advance;
    hyphenationWordWidth_ += advance;
    // The last place where a break is allowed moves on to just before this letter, and the width
    // behind it is counted anew.
    if (letterBefore_ && !IsInWord() && engine::MayBreakBetween(letterBefore_, letter)) {
      hyphenationInsertIndex_ = result_.displayText.size() - 1;
      hyphenationWordWidth_ = advance;
    }
  }
  // Added after the checks above, so a break before the first letter of the word is still
  // possible.
  if (insideRubyTag_) rubyWordWidth_ += advance;
  letterBefore_ = letter;
}

// The line is full before the letter. Where the letter itself may begin the next one, that is left to the engine.
void RichTextPaser::BreakLine(char16_t letter) {
  // OnStoreText has already added the letter, so this is the place just before it.
  size_t at = result_.displayText.size() - 1;
  float wordWidth = 0; // of what goes to the next line together with the letter
  bool needsLineFeed = currentLineHasWidthTag_;
  if (hyphenation_ && (IsInWord() || !engine::MayBreakBetween(letterBefore_, letter))) {
    // In a room of 100 with letters of 20, five fill the line and a 。 follows. It can't begin a
    // line, so the break goes before the fifth letter, and the new line counts 20 before the 。
    // adds its own width.
    at = hyphenationInsertIndex_;
    wordWidth = hyphenationWordWidth_;
    needsLineFeed = true;
  } else if (IsInWord()) {
    // Without hyphenation only a word with a reading is kept whole: it moves down from its first
    // letter.
    at = rubyStart_;
    wordWidth = rubyWordWidth_;
    needsLineFeed = true;
  }
  specifiedWidth_.reset();
  currentLineHasWidthTag_ = false;
  if (wordWidth >= currentLineWidth_) { // it fills the line alone: another one would not help
    needsLineFeed = false;
    wordWidth = 0;
  }
  currentLineWidth_ = wordWidth;
  if (needsLineFeed) InsertLineFeed(at);
}

void RichTextPaser::InsertLineFeed(size_t at) {
  result_.displayText.insert(at, 1, u'\n');
  const auto follow = [at](RichTextTag& tag) {
    // For a line feed at 5, a tag from 5 to 8 becomes 6 to 9, while one from 2 to 5 stays, since
    // its end lies outside of it. Tags still open have an end of 0, which doesn't move.
    if (tag.start >= at) tag.start++;
    if (tag.end > at) tag.end++;
  };
  std::ranges::for_each(result_.tags, follow);
  std::ranges::for_each(open_, follow);
  // The noted places keep pointing at the same letters, for a later break in the new line.
  if (hyphenationInsertIndex_ >= at) hyphenationInsertIndex_++;
  if (rubyStart_ >= at) rubyStart_++;
}
