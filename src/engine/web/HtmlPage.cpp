/*
 * Turns HTML into a flat list of blocks in one pass from front to back. At each position the
 * reader takes either a tag, which opens, ends or styles a block, or a character, which joins the
 * block being built. Blanks are held back until the next character shows whether they count.
 * Ending a block files it if it has text and clears link and emphasis, so code that needs these
 * afterwards saves them first.
 */
#include "engine/web/HtmlPage.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Utf.h"

namespace engine {
namespace {

// Checked between steps, so a page can end slightly above it: a picture may file the text before
// it and itself in one step.
constexpr size_t mostBlocks = 2000;
constexpr size_t longestBlock = 4000; // in characters; a longer text goes on in another one

struct Tag {
  std::string name; // in small letters; "/p" ends a paragraph
  std::string_view words;

  // Empty when there is none of that name.
  std::string Attribute(std::string_view name) const;
};

struct Entity {
  std::string_view name;
  char32_t character;
};
constexpr Entity entities[] = {{"amp", U'&'},   {"lt", U'<'},     {"gt", U'>'},     {"quot", U'"'},  {"apos", U'\''},
                               {"nbsp", 0xA0},  {"copy", U'©'},   {"reg", U'®'},    {"trade", U'™'}, {"yen", U'¥'},
                               {"times", U'×'}, {"middot", U'·'}, {"hellip", U'…'}, {"mdash", U'—'}, {"ndash", U'–'},
                               {"laquo", U'«'}, {"raquo", U'»'},  {"larr", U'←'},   {"rarr", U'→'},  {"bull", U'•'}};

std::optional<char32_t> CharacterOf(std::string_view name) {
  if (name.starts_with('#')) {
    // "#65" and "#x41" both give "A".
    const bool isHexadecimal = name.size() > 1 && ToLower(name[1]) == 'x';
    const std::string_view digits = name.substr(isHexadecimal ? 2 : 1);
    uint32_t number = 0;
    const auto [end, error] =
        std::from_chars(digits.data(), digits.data() + digits.size(), number, isHexadecimal ? 16 : 10);
    const bool isNumber = !digits.empty() && error == std::errc() && end == digits.data() + digits.size();
    if (!isNumber) return std::nullopt;
    // Control codes, surrogates and numbers beyond Unicode become the replacement character. A
    // number too large for 32 bits has failed above already and stays as written.
    const bool isCharacter = number >= ' ' && number <= 0x10FFFF && (number < 0xD800 || number > 0xDFFF);
    return isCharacter ? char32_t(number) : ReplacementCharacter;
  }
  const auto found = std::ranges::find(entities, name, &Entity::name);
  return found == std::end(entities) ? std::nullopt : std::optional(found->character);
}

// The next character, "&amp;" as one; the position moves behind it.
char32_t ReadCharacter(std::string_view text, size_t& position) {
  constexpr size_t longestName = 10;
  if (text[position] == '&') {
    // The semicolon must be among these ten characters, so a name has nine at most. Without one,
    // or with an unknown name, the "&" is read as itself.
    const std::string_view rest = text.substr(position + 1, longestName);
    const size_t end = rest.find(';');
    if (const auto character = end == rest.npos ? std::nullopt : CharacterOf(rest.substr(0, end))) {
      // For "&amp;" the semicolon is at 3 in the rest, so the position moves by 5.
      position += end + 2;
      return *character;
    }
  }
  return NextCharacter(text, position);
}

std::string Plain(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size();) AppendUtf8(plain, ReadCharacter(text, i));
  return plain;
}

// Goes through the words as name, "=" and value until the name fits, in capitals or not. An
// attribute without a value gives an empty text, just like a missing one.
std::string Tag::Attribute(std::string_view name) const {
  const auto skip = [&](size_t at, auto isSkipped) {
    while (at < words.size() && isSkipped(words[at])) at++;
    return at;
  };
  for (size_t at = 0; at < words.size();) {
    const size_t start = skip(at, [](char c) { return IsBlank(c) || c == '/' || c == '='; });
    const size_t end = skip(start, [](char c) { return !IsBlank(c) && c != '='; });
    const std::string_view found = words.substr(start, end - start);
    std::string_view value;
    at = skip(end, IsBlank);
    if (at < words.size() && words[at] == '=') {
      at = skip(at + 1, IsBlank);
      const char quote = at < words.size() && (words[at] == '"' || words[at] == '\'') ? words[at] : 0;
      const size_t from = quote ? at + 1 : at;
      at = skip(from, [quote](char c) { return quote ? c != quote : !IsBlank(c); });
      value = words.substr(from, at - from);
      // Steps over the closing quote. If that is missing, the position lands one past the end,
      // which ends the loop.
      if (quote) at++;
    }
    if (EqualsIgnoreCase(found, name)) return Plain(Trim(value));
  }
  return "";
}

// Signs of Japanese and Chinese stand side by side; a line break in the source puts no blank between them.
bool IsWide(char32_t character) {
  return character >= 0x2E80;
}

class HtmlReader {
 public:
  explicit HtmlReader(std::string_view html) : html_(html) {}

  HtmlPage Read() {
    while (at_ < html_.size() && page_.blocks.size() < mostBlocks) {
      if (const auto tag = ReadTag()) {
        Take(*tag);
      } else {
        Add(ReadCharacter(html_, at_));
      }
    }
    EndBlock();
    return std::move(page_);
  }

 private:
  // Nothing when no tag begins here. Comments are tags without a name.
  std::optional<Tag> ReadTag() {
    const std::string_view rest = html_.substr(at_);
    if (rest.starts_with("<!--")) {
      // A comment that is never closed takes the rest of the page; the position may then lie past
      // the end, which the loop in Read allows for.
      at_ = std::min(html_.size(), html_.find("-->", at_)) + 3;
      return Tag();
    }
    const bool isTag = rest.size() > 1 && rest[0] == '<' && (IsLetter(rest[1]) || rest[1] == '/' || rest[1] == '!');
    if (!isTag) return std::nullopt;
    size_t end = 1;
    // A ">" within a quoted value doesn't end the tag. A quote opens only right after "=", so a
    // stray apostrophe elsewhere in the tag can't swallow what follows.
    for (char quote = 0; end < rest.size() && (quote || rest[end] != '>'); end++) {
      if (rest[end] == quote) {
        quote = 0;
      } else if (!quote && (rest[end] == '"' || rest[end] == '\'') && rest[end - 1] == '=') {
        quote = rest[end];
      }
    }
    const std::string_view inside = rest.substr(1, end - 1);
    // The search starts at 1 to keep the slash of "/p" in the name, while "br/" is cut to "br".
    const size_t nameEnd = std::min(inside.size(), inside.find_first_of(" \t\r\n/", 1));
    at_ += end + 1;
    return Tag{ToLower(inside.substr(0, nameEnd)), inside.substr(nameEnd)};
  }

  // Goes behind the element, which holds no others, and gives what stands in it.
  std::string_view Skip(std::string_view name) {
    // An unclosed tag leaves the position one past the end, where substr would throw.
    const size_t start = std::min(at_, html_.size());
    size_t end = html_.find("</", start);
    // Passes over other end tags, such as a "</b>" written inside a script. If the right one never
    // comes, all the rest counts as the element's content.
    while (end != html_.npos && !EqualsIgnoreCase(html_.substr(end + 2, name.size()), name)) {
      end = html_.find("</", end + 2);
    }
    at_ = std::min(html_.find('>', end), html_.size() - 1) + 1;
    return html_.substr(start, end - start);
  }

  void Take(const Tag& tag) {
    static constexpr std::array skipped = {"script", "style", "template", "select", "textarea", "svg", "noframes"};
    static constexpr std::array inLine = {"span", "font", "small", "big", "code", "label",  "ruby", "rb",
                                          "abbr", "cite", "q",     "sub", "sup",  "button", "time", "wbr",
                                          "/wbr", "u",    "s",     "kbd", "del",  "ins",    "i",    "em"};
    const std::string& name = tag.name;
    const std::string_view opened = std::string_view(name).substr(name.starts_with('/') ? 1 : 0);
    // These leave the block as it is, so a word that is partly in a span stays one word.
    if (name.empty() || name.starts_with('!') || std::ranges::count(inLine, opened)) return;
    if (std::ranges::count(skipped, name)) {
      Skip(name);
    } else if (name == "title") {
      page_.title = Trim(Plain(Skip(name)));
    } else if (name == "meta") {
      TakeMeta(tag);
    } else if (name == "br") {
      Break();
    } else if (opened == "a") {
      SetLink(name == "a" ? tag.Attribute("href") : "");
    } else if (opened == "b" || opened == "strong" || opened == "th" || opened == "dt") {
      if (opened == "dt") EndBlock();
      EndSpan();
      isStrong_ = name == opened;
      // Cells of a row share a block and are parted by a wide blank. It is added once the emphasis
      // is off; EndBlock drops it behind the last cell.
      if (name == "/th") Add(U'　');
    } else if (name == "/td") {
      Add(U'　');
    } else if (opened == "td") {
      return;
    } else if (name == "img") {
      TakePicture(tag);
    } else {
      // A paragraph within an item is the item's text.
      if (name != opened || !block_.text.empty()) EndBlock();
      BeginBlock(tag, opened);
    }
  }

  void BeginBlock(const Tag& tag, std::string_view opened) {
    const std::string& name = tag.name;
    const bool isEnd = name != opened;
    if (opened.size() == 2 && opened[0] == 'h' && opened[1] >= '1' && opened[1] <= '6') {
      if (!isEnd) block_ = {.kind = HtmlPage::Kind::Heading, .level = opened[1] - '0'};
    } else if (name == "hr") {
      page_.blocks.push_back({.kind = HtmlPage::Kind::Rule});
    } else if (opened == "ul" || opened == "ol") {
      // The innermost list is at the back. Inside "<ul><ol>" it holds {0, 1}: the first item gets
      // level 2 and the mark "1.", and the number goes on to 2.
      if (!isEnd) lists_.push_back(name == "ol" ? 1 : 0);
      if (isEnd && !lists_.empty()) lists_.pop_back();
    } else if (name == "li") {
      // An item outside any list is treated as one of a list without numbers.
      if (lists_.empty()) lists_.push_back(0);
      int& number = lists_.back();
      block_ = {.kind = HtmlPage::Kind::Item,
                .level = int(lists_.size()),
                .mark = number ? std::to_string(number) + "." : "・"};
      if (number) number++;
    } else if (opened == "pre") {
      isPlain_ = !isEnd;
    }
  }

  void TakeMeta(const Tag& tag) {
    if (!EqualsIgnoreCase(tag.Attribute("http-equiv"), "refresh")) return;
    const std::string content = tag.Attribute("content");
    // Searched in small letters but cut from the original, so that the address keeps its capitals:
    // "0; URL=/Next" gives "/Next".
    const size_t address = ToLower(content).find("url=");
    if (address != content.npos) page_.next = Trim(std::string_view(content).substr(address + 4));
  }

  void TakePicture(const Tag& tag) {
    const std::string source = tag.Attribute("src");
    if (source.empty()) return;
    // EndBlock clears the link, but the picture needs it, and so does any text behind the picture
    // in the same link.
    const std::string link = link_;
    EndBlock();
    page_.blocks.push_back(
        {.kind = HtmlPage::Kind::Picture, .text = tag.Attribute("alt"), .link = link, .source = source});
    link_ = link;
  }

  // A blank counts once, and not at all at the ends of lines.
  void Add(char32_t character) {
    const bool isBlank = character < 0x80 && IsBlank(char(character));
    if (isPlain_ && character == '\n') return Break();
    if (isBlank && !isPlain_) {
      // Notes whether the present run of blanks holds a line feed; the first blank of a run starts
      // the note anew.
      isAfterBreak_ = !hasBlank_ ? character == '\n' : isAfterBreak_ || character == '\n';
      hasBlank_ = true;
      return;
    }
    if (character < ' ') character = ' ';
    const bool isBetweenWide = isAfterBreak_ && IsWide(last_) && IsWide(character);
    // The held blank is written only now, so none is left at a block's start or after a line feed.
    // A line feed in the source between two wide characters vanishes, between "a" and "b" it
    // becomes a blank.
    if (hasBlank_ && last_ && last_ != '\n' && !isBetweenWide) Append(' ');
    hasBlank_ = isAfterBreak_ = false;
    // Comes after the blank, which thus stays outside: in "see <a>this</a>" the span runs from 4
    // to 8.
    if ((isStrong_ || !link_.empty()) && !spanStart_) spanStart_ = length_;
    Append(character);
    if (length_ >= longestBlock) Cut();
  }

  void Break() {
    // Breaks at a block's start are dropped; later ones add up, so two in a row leave an empty
    // line.
    if (last_) Append('\n');
    hasBlank_ = isAfterBreak_ = false;
  }

  void Append(char32_t character) {
    AppendUtf8(block_.text, character);
    // A character above 0xFFFF takes two units in UTF-16, whatever its length in UTF-8.
    length_ += character > 0xFFFF ? 2 : 1;
    last_ = character;
  }

  void SetLink(std::string link) {
    // Must come first, as the span takes the link that is still set.
    EndSpan();
    link_ = std::move(link);
  }

  void EndSpan() {
    if (spanStart_ && *spanStart_ < length_) block_.spans.push_back({*spanStart_, length_, link_});
    spanStart_.reset();
  }

  void Cut() {
    // The mark is left out, so an item that goes on in a second block isn't marked twice. Link and
    // emphasis carry over, and a new span begins there.
    const HtmlPage::Block next = {.kind = block_.kind, .level = block_.level};
    const std::string link = link_;
    const bool isStrong = isStrong_;
    EndBlock();
    block_ = next;
    link_ = link;
    isStrong_ = isStrong;
  }

  void EndBlock() {
    // Needs the link and length that are cleared below.
    EndSpan();
    while (!block_.text.empty() && (IsBlank(block_.text.back()) || block_.text.ends_with("　"))) {
      block_.text.erase(block_.text.size() - (IsBlank(block_.text.back()) ? 1 : std::string_view("　").size()));
    }
    if (!block_.text.empty()) page_.blocks.push_back(std::move(block_));
    // The list stack and isPlain_ are left alone, since they belong to elements around the block.
    block_ = {};
    length_ = 0;
    last_ = 0;
    hasBlank_ = isAfterBreak_ = isStrong_ = false;
    link_.clear();
  }

  // Only a view, like the words of a Tag: the source must outlive the reader. The finished page
  // holds copies.
  std::string_view html_;
  size_t at_ = 0;
  HtmlPage page_;

  HtmlPage::Block block_;
  size_t length_ = 0;     // of its text, in 16-bit units
  char32_t last_ = 0;     // 0 at its start
  bool hasBlank_ = false; // before the next character
  bool isAfterBreak_ = false;
  bool isPlain_ = false; // blanks count as they stand
  bool isStrong_ = false;
  std::string link_;
  std::optional<size_t> spanStart_;
  std::vector<int> lists_; // the number of the next item, 0 in a list without numbers
};

} // namespace

HtmlPage HtmlPage::Read(std::string_view html) {
  return HtmlReader(html).Read();
}

} // namespace engine
