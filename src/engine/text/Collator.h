#pragma once

#include <string_view>

struct UCollator;

namespace engine {

// Orders texts as people of a language expect, not by their bytes.
class Collator {
 public:
  explicit Collator(const char* locale);
  ~Collator();
  Collator(const Collator&) = delete;

  // Made on first use and kept: the game speaks Japanese on every device.
  static const Collator& Japanese();

  // Below, at or above 0; texts that differ only in what the language ignores are equal.
  int Compare(std::string_view a, std::string_view b) const;

 private:
  UCollator* collator_ = nullptr;
};

} // namespace engine
