/*
 * Checks how TalkMarkup::Read splits a line into the shown text, the cues for motion and face, and
 * a rest with a cue of its own. Each result is written as one string and compared.
 */
#include <gtest/gtest.h>

#include "game/story/script/TalkMarkup.h"

namespace {

// A part that isn't set becomes "-": a cue at 3 with a face alone gives "@3 - Smile".
std::string Told(const TalkMarkup::Cue& cue) {
  return "@" + std::to_string(cue.position) + " " + (cue.motion ? std::to_string(*cue.motion) : "-") + " " +
         (cue.face ? std::string(engine::EnumName(*cue.face)) : "-");
}

// Positions count letters, not bytes: 灯り takes six bytes in UTF-8, yet the cue after it stands at
// 2.
TEST(TalkMarkupTest, GesturesComeWithTheirLetters) {
  const struct {
    const char *line, *shown;
  } cases[] = {
      {"Well.", "Well."},
      {"<e=3:Angry>No!<e=:Smile> Yes.", "No! Yes. @0 3 Angry @3 - Smile"},
      {"灯り<e=1:Laugh>だ<e=2:>。", "灯りだ。 @2 1 Laugh @3 2 Normal"},
      {"a<e=1:Laugh", "a<e=1:Laugh"},
      {"One\nTwo\n<emote=12:Smile>Three", "OneTwo | Three @0 12 Smile"},
      {"<emote=12:Smile>Three", "Three @0 12 Smile"},
      {"灯りだ<emote=12:Smile>よ", "灯り | だよ @0 12 Smile"},
      {"a<emote=:Nobody>b", "a<emote=:Nobody>b"},
  };
  for (const auto& [line, shown] : cases) {
    const TalkMarkup talk = TalkMarkup::Read(line);
    std::string told = talk.text;
    if (talk.restCue) told += " | " + talk.rest + " " + Told(*talk.restCue);
    for (const auto& cue : talk.cues) told += " " + Told(cue);
    EXPECT_EQ(told, shown);
  }
}

} // namespace
