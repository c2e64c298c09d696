/*
 * Takes the gesture tags out of a line of talk and leaves the text that is shown. Read looks first
 * for a pausing tag, which cuts the line in two; only where none says anything does it collect the
 * running tags, one after another. In both cases FindTag gives the place of a tag and ReadCue its
 * meaning.
 */
#include "game/story/script/TalkMarkup.h"

#include <algorithm>

#include "engine/text/Replace.h"
#include "engine/text/Strings.h"
#include "engine/text/Utf.h"
#include "game/story/script/AdvCommand.h"

namespace {

struct Tag {
  size_t start = std::string::npos, end = 0; // the tag with its brackets
  std::string_view value;
  explicit operator bool() const { return start != std::string::npos; }
};

Tag FindTag(std::string_view text, std::string_view opening) {
  const size_t start = text.find(opening), end = text.find('>', start);
  // A tag that is never closed counts as none, so its letters stay in the text.
  if (start == std::string::npos || end == std::string::npos) return {};
  const size_t value = start + opening.size();
  return {start, end + 1, text.substr(value, end - value)};
}

// "12:Smile"; a face that doesn't exist is none.
TalkMarkup::Cue ReadCue(std::string_view value) {
  TalkMarkup::Cue cue;
  const size_t colon = value.find(':');
  if (colon == std::string_view::npos) return cue;
  const std::string_view motion = engine::Trim(value.substr(0, colon)), face = engine::Trim(value.substr(colon + 1));
  FaceType type{};
  if (!motion.empty()) cue.motion = AdvCommand::ToMotionID(motion);
  if (AdvCommand::TryStringToEnum(face, type)) cue.face = type;
  return cue;
}

std::string OneLine(std::string_view text) {
  return engine::Replace(std::string(text), "\n", "");
}

// A line that begins anew at the tag is parted there; without a line end the letter before the tag waits with the rest.
size_t SplitBefore(std::string_view text, size_t tag) {
  const std::string_view before = text.substr(0, tag);
  if (before.empty() || before.ends_with('>') || before.find('\n') != std::string_view::npos) return tag;
  size_t last = 0;
  // Goes by whole characters, as a cut inside one would break its UTF-8. For "Hi<emote=1:>there"
  // it stops at 1: "H" comes first, "ithere" after the pause.
  for (size_t next = 0; next < tag; engine::NextCharacter(before, next)) last = next;
  return last;
}

} // namespace

TalkMarkup TalkMarkup::Read(const std::string& line) {
  TalkMarkup talk;
  if (const Tag pause = FindTag(line, "<emote=")) {
    const Cue cue = ReadCue(pause.value);
    if (cue.motion || cue.face) {
      const size_t split = SplitBefore(line, pause.start);
      talk.text = OneLine(std::string_view(line).substr(0, split));
      talk.rest = OneLine(line.substr(split, pause.start - split) + line.substr(pause.end));
      talk.restCue = cue;
      if (talk.text.empty()) return {.text = talk.rest, .cues = {cue}}; // there is nothing to wait for
      return talk;
    }
  }
  talk.text = line;
  bool hadFace = false;
  while (const Tag tag = FindTag(talk.text, "<e=")) {
    Cue cue = ReadCue(tag.value);
    // Counted in UTF-16 units, without earlier tags since those are already erased: "Well ...
    // <e=12:Smile>Welcome!" gives 9.
    cue.position = int(engine::Utf16Length(std::string_view(talk.text).substr(0, tag.start)));
    // Once a face was set, a tag without one brings back the normal face instead of keeping the
    // last.
    if (hadFace && !cue.face) cue.face = FaceType::Normal;
    hadFace |= cue.face.has_value();
    if (cue.motion || cue.face) talk.cues.push_back(cue);
    // Erased even when its cue is empty, or the loop would find the same tag forever.
    talk.text.erase(tag.start, tag.end - tag.start);
  }
  return talk;
}
