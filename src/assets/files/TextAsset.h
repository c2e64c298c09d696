#pragma once

#include <string_view>

#include "assets/files/SharedBytes.h"
#include "engine/objects/Asset.h"

// A file as it is: a text, a table of commas, an archive, a bank of sounds.
class TextAsset final : public engine::Asset {
 public:
  explicit TextAsset(SharedBytes content) : content_(std::move(content)) {}

  std::string_view bytes() const { return content_.View(); }
  // Without the mark that some editors write before a text.
  std::string_view text() const {
    constexpr std::string_view mark = "\xEF\xBB\xBF";
    return bytes().substr(bytes().starts_with(mark) ? mark.size() : 0);
  }

 private:
  SharedBytes content_;
};
