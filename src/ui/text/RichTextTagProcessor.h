#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/ui/graphics/UiMesh.h"
#include "ui/text/RichTextPaser.h"

class RichText;

// Gives the tags of a RichText their shape, and knows where its links lie.
class RichTextTagProcessor {
 public:
  struct LinkData {
    engine::Rect rect; // in the space of the text
    std::string value;
  };

  explicit RichTextTagProcessor(RichText& text) : text_(text) {}

  // One for each line of a link, as of the last time that the text was drawn.
  std::vector<LinkData> links;
  const LinkData* LinkAt(const engine::Vector2& point) const;

  // Spreads the letters of the tag over its width; the rest of the line moves along.
  void ProcessWidth(const RichTextTag& tag, std::span<engine::UiVertex> textVertices) const;
  // These add quads of their own.
  void ProcessRuby(const RichTextTag& tag, std::span<const engine::UiVertex> textVertices,
                   std::vector<engine::UiVertex>& tagVertices) const;
  void ProcessLink(const RichTextTag& tag, std::span<const engine::UiVertex> textVertices,
                   std::vector<engine::UiVertex>& tagVertices);

 private:
  size_t LineEnd(size_t line) const;
  std::vector<engine::UiVertex> Underline(const engine::Rect& words, const engine::TextStyle& style) const;

  RichText& text_;
};
