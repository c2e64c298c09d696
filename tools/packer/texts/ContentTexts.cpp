/*
 * Holds the readable sources of many assets in memory, keyed and sorted by path, and hands them
 * out by ending. Read fills files_ from the disk, and Lines and DigestOf both build on Find. Table
 * and Beside pass files_ by and read the disk at each call.
 */
#include "ContentTexts.h"

#include <filesystem>

#include "engine/files/Files.h"
#include "tools/packer/Digest.h"

namespace fs = std::filesystem;

ContentTexts ContentTexts::Read(const std::string& content) {
  ContentTexts texts(content);
  for (std::string_view folder : folders) {
    const std::string path = content + "/" + std::string(folder);
    if (!fs::is_directory(path)) continue;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(path)) {
      const std::string file = entry.path().string();
      if (!entry.is_regular_file() || entry.path().filename().string().starts_with('.')) continue;
      // The path loses the content folder and its slash. A file that can't be read is kept with an
      // empty text.
      texts.Add(file.substr(content.size() + 1), engine::ReadFile(file).value_or(""));
    }
  }
  return texts;
}

std::vector<ContentTexts::File> ContentTexts::Find(std::string_view ending) const {
  std::vector<File> found;
  for (const auto& [path, text] : files_) {
    if (!path.ends_with(ending)) continue;
    // For "look/game.kinds.txt" and ".kinds.txt" start is 5 and the length 19 - 10 - 5, which
    // leaves "game". Path and text are references into files_, so the result must not outlive this
    // object.
    const size_t start = path.rfind('/') + 1;
    found.push_back({path.substr(start, path.size() - ending.size() - start), path, text});
  }
  return found;
}

std::vector<TextLine> ContentTexts::Lines(std::string_view ending) const {
  std::vector<TextLine> all;
  for (const File& file : Find(ending)) std::ranges::move(ReadTextLines(file.text, file.path), std::back_inserter(all));
  return all;
}

std::string ContentTexts::DigestOf(std::initializer_list<std::string_view> endings) const {
  Digest digest;
  for (std::string_view ending : endings) {
    for (const File& file : Find(ending)) {
      // With the path in it, a renamed file changes the digest too.
      digest.Add(file.path);
      digest.Add(file.text);
    }
  }
  return digest.Text();
}

std::string ContentTexts::Table(std::string_view name) const {
  return Beside("tables/" + std::string(name) + ".csv");
}

std::string ContentTexts::Beside(std::string_view file) const {
  return engine::ReadFile(content_ + "/" + std::string(file)).value_or("");
}
