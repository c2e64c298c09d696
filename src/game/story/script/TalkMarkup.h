#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "records/enums/Adventure.h"

// A line of a story with what its speaker does meanwhile.
//
// "Well ...\n<emote=12:Smile>Welcome!" pauses for that gesture: what follows appears once the beginning is there. With
// "Well ... <e=12:Smile>Welcome!" the letters go on. Either half of a tag may be empty.
struct TalkMarkup {
  struct Cue {
    int position = 0; // the letter of `text` with which it comes
    std::optional<int32_t> motion;
    std::optional<FaceType> face;
  };

  std::string text;
  std::vector<Cue> cues; // in their order
  // After the pause.
  std::string rest;
  std::optional<Cue> restCue;

  static TalkMarkup Read(const std::string& line);
};
