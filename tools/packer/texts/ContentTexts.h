#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "TextLine.h"

// The readable sources that tell of many assets together, by their paths below content/. What a file is, its ending
// says; the folders inside are there for people.
class ContentTexts {
 public:
  // The folders of content/ that hold them.
  static constexpr std::string_view folders[] = {"look",    "pages",   "pictures", "characters", "wardrobe",
                                                 "motions", "effects", "stages",   "stories"};

  explicit ContentTexts(std::string content) : content_(std::move(content)) {}
  // Reads all of it from the disk.
  static ContentTexts Read(const std::string& content);

  bool IsEmpty() const { return files_.empty(); }
  void Add(std::string path, std::string text) { files_[std::move(path)] = std::move(text); }

  struct File {
    std::string name; // without its folder and ending
    const std::string& path;
    const std::string& text;
  };
  // Of that ending, ".kinds.txt", in the order of their paths.
  std::vector<File> Find(std::string_view ending) const;
  // All lines of such files; throws a TextError.
  std::vector<TextLine> Lines(std::string_view ending) const;
  // Tells apart all that such files say.
  std::string DigestOf(std::initializer_list<std::string_view> endings) const;

  // A table of content/tables by its name; empty when there is none.
  std::string Table(std::string_view name) const;
  // A file right below content/; empty when there is none.
  std::string Beside(std::string_view file) const;

 private:
  std::string content_;
  std::map<std::string, std::string> files_;
};
