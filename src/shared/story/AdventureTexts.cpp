/*
 * Puts the player's name and the fitting words into a text, and turns the name of a voice into a
 * call of the sound manager. Both functions are static and need no open page.
 */
#include "engine/text/Numbers.h"
#include "engine/text/Replace.h"
#include "game/home/UserManager.h"
#include "records/player/User.h"
#include "shared/story/AdventureTop.h"
#include "sound/SoundManagerEx.h"

// What those say who talk, and how it is heard.

// "<gender=he:she>" stays where it is, for nobody shows tags that he doesn't know.
std::string AdventureTop::ConvertMessageText(std::string text) {
  constexpr std::string_view tag = "<gender=";
  const auto user = UserManager::isValid() ? UserManager::instance()->userinfo : nullptr;
  // Without user data the first words of a tag are taken.
  const bool isMale = !user || user->sex == Sex::Male;
  for (size_t at = 0; (at = text.find(tag, at)) != std::string::npos;) {
    const size_t start = at + tag.size(), middle = text.find(':', start);
    const size_t end = middle == std::string::npos ? middle : text.find('>', middle);
    // A tag without its colon or closing bracket ends the search, and the rest of the text stays
    // as it is.
    if (end == std::string::npos) break;
    const std::string his = text.substr(start, middle - start), hers = text.substr(middle + 1, end - middle - 1);
    at = end + 1;
    if (his.empty() || hers.empty()) continue;
    const std::string& words = isMale ? his : hers;
    // For "<gender=he:she>" at 0 the tag ends at 14 and at is 15. "he" goes in before the tag, and
    // at moves on by 2 to 17, again just behind the tag.
    text.insert(start - tag.size(), words);
    at += words.size();
  }
  return engine::Replace(text, "<player>", UserManager::isValid() ? UserManager::instance()->username() : "");
}

// Where nothing fits or a number can't be read, cb isn't called here, so nobody should wait for
// it.
void AdventureTop::PlayVoice(const std::string& voice_name, const SoundCallback& cb) {
  if (!SoundManagerEx::isValid()) return;
  SoundManagerEx& sound = *SoundManagerEx::instance();
  const auto numberOf = [&voice_name](std::string_view kind) { return engine::Replace(voice_name, kind, ""); };
  constexpr std::string_view chara = "vc_chara_", emote = "vc_emote_", story = "vc_story_";
  if (voice_name.find(chara) != std::string::npos) {
    if (const auto id = engine::ParseInt<int64_t>(numberOf(chara))) {
      sound.PlayVoiceChara(*id, SoundManagerEx::VoiceCharaFlag::None, cb);
    }
  } else if (voice_name.find(emote) != std::string::npos) {
    if (const auto id = engine::ParseInt(numberOf(emote))) sound.PlayVoiceEmote(*id, cb);
  } else if (voice_name.find(story) != std::string::npos) {
    constexpr size_t scriptDigits = 9, talkDigits = 3;
    const std::string number = numberOf(story);
    // "vc_story_123456789_007" leaves "123456789_007": the first nine digits are the script, the
    // last three the line, and what lies between is ignored. Fewer than twelve characters stay
    // silent.
    if (number.size() < scriptDigits + talkDigits) return;
    const auto script = engine::ParseInt(number.substr(0, scriptDigits));
    const auto talk = engine::ParseInt(number.substr(number.size() - talkDigits));
    if (script && talk) sound.PlayVoiceStory(*script, *talk, 1, cb);
  }
}
