/*
 * Reads the colours and then the kinds files into tables that the making of pages looks things up
 * in. The constructor turns each file into a tree of lines and hands the top ones to Add, which
 * sorts them by their first word. Mistakes travel as TextError up to the constructor and end as
 * complaints, so a PageKinds always comes to be, if perhaps with gaps.
 */
#include "PageKinds.h"

#include "tools/packer/texts/TextError.h"

namespace {

// Fills each word with a lookup that knows no value, and gathers the names that Fill hands to the
// last function, from this line and all below it.
void FindAsked(const Look& look, const PageLine& line, std::set<std::string, std::less<>>& asked) {
  for (const PageLine::Word& word : line.words) {
    look.Fill(
        word.text, [](std::string_view) { return nullptr; }, [&](std::string_view name) { asked.emplace(name); });
  }
  for (const PageLine& child : line.children) FindAsked(look, child, asked);
}

} // namespace

PageKinds::PageKinds(const ContentTexts& texts) {
  try {
    // Must come before the kinds, because Add uses the look to find what a definition asks for.
    look.Read(texts.Lines(".colours.txt"));
  } catch (const TextError& error) {
    complaints.emplace_back(error.what());
  }
  for (const ContentTexts::File& file : texts.Find(".kinds.txt")) {
    try {
      // An error in Add drops the rest of its file, but the lines already added stay.
      for (PageLine& line : ReadPageLines(ReadTextLines(file.text, file.path))) Add(std::move(line));
    } catch (const TextError& error) {
      complaints.emplace_back(error.what()); // the other files may still be right
    }
  }
}

void PageKinds::Add(PageLine line) {
  if (line.words.empty()) throw TextError(line.place, "it names nothing");
  const std::string name = line.words[0].text;
  line.words.erase(line.words.begin());
  if (line.kind == "define" || line.kind == "motion") {
    if (const Definition* other = Find(name)) {
      throw TextError(line.place, "there is another '" + name + "' at " + other->line.place);
    }
    Definition definition{std::move(line), {}};
    // Reads the definition's line, as the parameter has been moved from by now.
    FindAsked(look, definition.line, definition.asked);
    definitions_.emplace(name, std::move(definition));
  } else if (line.kind == "sample") {
    Sample& sample = samples.emplace_back(name);
    for (const PageLine::Word& word : line.words) sample.values.push_back(word.text);
    if (sample.values.empty()) throw TextError(line.place, "it names no picture");
  } else if (line.kind == "behind") {
    if (line.words.empty()) throw TextError(line.place, "it names no picture");
    // A later line for the same name replaces this one.
    behind[name] = line.words[0].text;
  } else if (line.kind == "awaited") {
    awaited.insert(name);
    for (const PageLine::Word& word : line.words) awaited.insert(word.text);
  } else {
    throw TextError(line.place, "it begins with none of define, motion, sample, behind and awaited");
  }
}

bool PageKinds::HasSampleFor(std::string_view object) const {
  const auto isMeant = [object](const Sample& sample) { return object.find(sample.part) != object.npos; };
  // Only the first sample that fits decides, so the order of the lines counts: an amount hides a
  // picture further down.
  const auto sample = std::ranges::find_if(samples, isMeant);
  return sample != samples.end() && !sample->IsAmount();
}

const PageKinds::Definition* PageKinds::Find(std::string_view name) const {
  const auto found = definitions_.find(name);
  return found == definitions_.end() ? nullptr : &found->second;
}
