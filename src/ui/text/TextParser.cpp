/*
 * Takes the game's own tags out of a text and records what they said as runs over the text that is
 * left. ParseRichText walks through the text, ParseTag reads a tag wherever one begins, and Apply
 * opens and closes runs or adds a line feed. Style tags stay in the text, so the positions of runs
 * count their units too: behind a <b> the first letter is at 3.
 */
#include "ui/text/TextParser.h"

#include <algorithm>

#include "engine/text/Numbers.h"
#include "engine/text/Utf.h"

namespace TextParser {
namespace {

constexpr std::u16string_view ownNames[] = {u"ruby", u"/ruby", u"tips", u"/tips", u"sub", u"/sub", u"br", u"BR"};
constexpr std::u16string_view styleNames[] = {u"b", u"/b", u"i", u"/i", u"size", u"/size", u"color", u"/color"};

void End(std::vector<Run>& runs, size_t at) {
  constexpr size_t open = 0; // an end that no run has
  // A closing tag without an open run does nothing.
  if (runs.empty() || runs.back().end != open) return;
  runs.back().end = at;
  // Dropping empty runs also keeps 0 free as the mark of an open one, since any other end lies
  // behind a start.
  if (runs.back().start == at) runs.pop_back();
}

// Neighbours that both ask the table are one word.
void Begin(std::vector<Run>& runs, size_t at, std::u16string_view argument) {
  // Runs of one kind don't nest: a new one closes the one before.
  End(runs, at);
  const bool goesOn = !runs.empty() && runs.back().end == at && runs.back().argument.empty() && argument.empty();
  if (goesOn) {
    // Opened again with its old start: two <ruby> tags around 漢 and 字 give a single run from 0 to
    // 2.
    runs.back().end = 0;
  } else {
    runs.push_back({at, 0, std::u16string(argument)});
  }
}

void Apply(const Tag& tag, MarkedText& marked) {
  const size_t at = marked.text.size();
  if (tag.name == u"ruby") Begin(marked.rubies, at, tag.argument);
  if (tag.name == u"tips") Begin(marked.tips, at, tag.argument);
  // Without a whole number no run begins, yet the tag still vanishes from the text.
  if (tag.name == u"sub" && engine::ParseInt(engine::ToUtf8(tag.argument))) Begin(marked.subs, at, tag.argument);
  if (tag.name == u"/ruby") End(marked.rubies, at);
  if (tag.name == u"/tips") End(marked.tips, at);
  if (tag.name == u"/sub") End(marked.subs, at);
  if (tag.name == u"br" || tag.name == u"BR") marked.text += u'\n';
}

} // namespace

std::optional<Tag> ParseTag(std::u16string_view text) {
  constexpr size_t longestName = 6;
  if (!text.starts_with(u'<')) return std::nullopt;
  // The search begins at 2 so that a name has at least one unit, and the window of 8 just holds
  // the < , six units of name and the sign behind them.
  const size_t nameEnd = text.substr(0, longestName + 2).find_first_of(u"=>", 2);
  if (nameEnd == text.npos) return std::nullopt;
  // A tag has to close on its own line.
  const size_t end = text.find_first_of(u">\n", nameEnd);
  if (end == text.npos || text[end] == u'\n') return std::nullopt;

  Tag tag = {.name = text.substr(1, nameEnd - 1), .length = end + 1};
  if (nameEnd < end) tag.argument = text.substr(nameEnd + 1, end - nameEnd - 1);
  tag.isStyle = std::ranges::find(styleNames, tag.name) != std::end(styleNames);
  if (!tag.isStyle && std::ranges::find(ownNames, tag.name) == std::end(ownNames)) return std::nullopt;
  return tag;
}

MarkedText ParseRichText(std::u16string_view text) {
  MarkedText marked;
  while (!text.empty()) {
    const std::optional<Tag> tag = ParseTag(text);
    // A < that begins no tag is plain text; searching from 1 steps over it, so each round takes at
    // least one unit.
    const size_t length = tag ? tag->length : std::min(text.find(u'<', 1), text.size());
    if (tag && !tag->isStyle) {
      Apply(*tag, marked);
    } else {
      marked.text += text.substr(0, length);
    }
    text.remove_prefix(length);
  }
  // Runs that were never closed reach to the end of the text.
  for (std::vector<Run>* runs : {&marked.rubies, &marked.tips, &marked.subs}) End(*runs, marked.text.size());
  return marked;
}

std::string ParsedText(const std::string& text) {
  if (text.find('<') == text.npos) return text;
  return engine::ToUtf8(ParseRichText(engine::ToUtf16(text)).text);
}

} // namespace TextParser
