#pragma once

#include <string>

#include "engine/text/Replace.h"
#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"

// What a player wrote has no tags, whatever it looks like.

// In a text of its own.
inline void SetWritten(const engine::Ref<engine::Text>& text, const std::string& written) {
  if (!text) return;
  text->SetRichText(false);
  SetText(text, written);
}

// In a sentence with tags: Words("guild_kick", 3, AsWritten(name)). Behind the unseen joiner nothing is read as a tag.
inline std::string AsWritten(const std::string& written) {
  return engine::Replace(written, "<", "<\u2060");
}

// Names and comments of guilds break at no space.
inline std::string WithoutBreaks(const std::string& written) {
  return engine::Replace(written, " ", "\u00A0");
}

inline bool IsBlank(const std::string& written) {
  return engine::Replace(written, "\u3000", " ").find_first_not_of(" \t\r\n") == written.npos;
}
