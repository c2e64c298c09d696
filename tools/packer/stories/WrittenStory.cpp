/*
 * Cuts the story files into stories: a line with "== " opens one, and the lines up to the next
 * such line or the end of the file belong to it. Lines are trimmed, and empty ones and remarks are
 * left out but still counted, so the numbers are those of the file.
 */
#include "WrittenStory.h"

#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

std::vector<WrittenStory> WrittenStory::ReadAll(const ContentTexts& texts, std::vector<std::string>& complaints) {
  constexpr std::string_view head = "== ";
  std::vector<WrittenStory> stories;
  for (const ContentTexts::File& file : texts.Find(".story.txt")) {
    // Shows whether this file has opened a story yet; without it, lines before the first head
    // would go to the last story of the file before.
    const size_t firstOfFile = stories.size();
    int number = 0;
    for (std::string_view written : engine::Split(file.text, '\n')) {
      number++;
      const std::string_view line = engine::Trim(written);
      if (line.empty() || line.starts_with("# ")) continue;
      if (line.starts_with(head)) {
        const std::string_view rest = line.substr(head.size());
        const size_t space = std::min(rest.find(' '), rest.size());
        const std::string_view name = rest.substr(0, space);
        const auto id = engine::ParseInt(name);
        // A number is filled up to nine digits, so 12 becomes 000000012.
        stories.push_back({id ? engine::Format("{0:D9}", *id) : std::string(name),
                           std::string(engine::Trim(rest.substr(space))),
                           file.path,
                           number,
                           {}});
      } else if (stories.size() == firstOfFile) {
        complaints.push_back(file.path + ":" + std::to_string(number) + ": a story begins with == and its number");
        break;
      } else {
        stories.back().lines.push_back({std::string(line), number});
      }
    }
  }
  return stories;
}
