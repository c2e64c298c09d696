#pragma once

#include <string>
#include <string_view>

#include "StoryCast.h"

// What is heard of a line, in syllables: its first word when that is written in kana, else a sound of its speaker's
// that fits the face. Empty for who has no voice, and for lines of stops alone.
std::string UtteranceOf(const StoryCast& cast, std::string_view speaker, std::string_view face, std::string_view text);
