#pragma once

#include <string>
#include <vector>

#include "tools/packer/texts/ContentTexts.h"

// A story as people write it, in content/stories/*.story.txt; content/README.md tells how.
struct WrittenStory {
  struct Line {
    std::string text;
    int number = 0;
  };
  std::string name; // by which the game knows it: nine digits, or a word
  std::string title;
  std::string path;
  int number = 0; // of its first line
  std::vector<Line> lines;

  std::string Place(int line) const { return path + ":" + std::to_string(line); }

  // All that there are, in the order of their files.
  static std::vector<WrittenStory> ReadAll(const ContentTexts& texts, std::vector<std::string>& complaints);
};
