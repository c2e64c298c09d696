#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A small text that must not get lost, for its user's eyes only. The file ends with a check sum and has a copy beside
// it, "<path>.copy", which takes its place when it is missing or damaged; a damaged one is kept as "<path>.damaged".
// A file without a sum, as somebody writes it by hand, counts as long as it looks whole.
// Who reads and then writes holds a FolderLock.
class LastingFile {
 public:
  enum class State {
    Whole,
    Missing,
    Damaged,    // and so is its copy: both stay as they are
    Unreadable, // at the moment; it stays as it is
  };
  struct Content {
    State state;
    std::string text; // only of a whole one
  };
  using Check = std::function<bool(const std::string& text)>;

  LastingFile(std::string path, Check looksWhole) : path_(std::move(path)), looksWhole_(std::move(looksWhole)) {}

  Content Read() const;
  bool Write(std::string_view text) const;
  // Puts what can't be used out of the way: the next one to read finds nothing.
  bool SetAside() const;
  bool KeepDamaged() const;
  void Delete() const; // with its copy

  const std::string& Path() const { return path_; }

 private:
  std::optional<std::string> WholeText(const std::optional<std::string>& bytes) const;
  std::string CopyPath() const { return path_ + ".copy"; }
  std::string DamagedPath() const { return path_ + ".damaged"; }

  std::string path_;
  Check looksWhole_;
};

} // namespace engine
