#pragma once

#include <string>
#include <string_view>

namespace engine {

// How the reading of a text or of bytes went. True when all is well.
struct ReadResult {
  std::string error; // what is wrong, in which field, and where

  explicit operator bool() const { return error.empty(); }
};

// The way to a field that could not be read, put together on the way back from it: "cards[2].level".
class FieldPath {
 public:
  // These answer false, as the reader that failed does.
  bool In(std::string_view field) {
    path_ = std::string(field) + (path_.empty() || path_[0] == '[' ? "" : ".") + path_;
    return false;
  }
  bool In(size_t element) { return In("[" + std::to_string(element) + "]"); }

  // The problem with the field in front of it.
  std::string Tell(std::string_view problem) const { return (path_.empty() ? "" : path_ + ": ").append(problem); }

 private:
  std::string path_;
};

} // namespace engine
