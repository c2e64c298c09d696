/*
 * Takes the script's lines, types them into the window or onto the page of text, plays their
 * voices and enters them in the log. SetMessage and SetFullMessage replace the task in message_
 * that leads the typing; DoWaitMessage waits for that task, then the voice, then the reader.
 * NextMessage steps in by completing the text, stopping the voice and setting isTapped_, which
 * those waits look at. OnLateFrame reads the same state to move mouths and to show the mark for
 * going on.
 */
#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "engine/text/Replace.h"
#include "engine/text/Strings.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/story/StoryManager.h"
#include "game/story/script/TalkMarkup.h"
#include "settings/OutGameSettings.h"
#include "shared/story/AdventureModal.h"
#include "shared/story/AdventureTop.h"
#include "sound/SoundManagerEx.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/story/IAdventureFacade.h"
#include "ui/Widgets.h"
#include "ui/text/RichText.h"

// What those say who talk: in the window below, letter by letter, or as a page of text. A line is over when its text
// and its voice are, and the player has read it.

using engine::Until;

namespace {

constexpr std::string_view playerTag = "<player>";

bool IsShown(const engine::Ref<engine::SceneObject>& object) {
  return object && object->IsActive();
}

void Empty(const engine::Ref<RichText>& text) {
  if (text) text->SetText("");
}

std::string WithoutTags(std::string text) {
  for (size_t start; (start = text.find('<')) != std::string::npos;) {
    const size_t end = text.find('>', start);
    // A "<" that is never closed ends the search; otherwise the same one would be found forever.
    if (end == std::string::npos) break;
    text.erase(start, end + 1 - start);
  }
  return text;
}

// A tutorial may speak of what lies below the window: then the window goes up.
void LeaveLightFree(const AdventureTop& page) {
  constexpr float up = 400;
  const bool isBelow = page.cmp_ModalTop && page.cmp_ModalTop->IsLightLow();
  // Runs with every late frame of a page that has a stage, so the window comes back down by itself
  // once the light has moved or gone.
  if (page.go_MessageTop) page.go_MessageTop->SetLocalPosition({0, isBelow ? up : 0, 0});
}

// The log shows no tags of its own.
std::string RemoveTag(std::string text) {
  for (const std::string_view tag : {"<gender=", "<player", "<e=", "<emote="}) {
    for (size_t start; (start = text.find(tag)) != std::string::npos;) {
      const size_t end = text.find('>', start);
      if (end == std::string::npos) break;
      text.erase(start, end + 1 - start);
    }
  }
  return text;
}

} // namespace

// "<gender=he:she>" stays where it is, for nobody shows tags that he doesn't know.
std::string AdventureTop::ConvertMessageText(std::string text) {
  constexpr std::string_view tag = "<gender=";
  const bool isMale = AdventurePlayer::GetUserSex() == Sex::Male;
  for (size_t at = 0; (at = text.find(tag, at)) != std::string::npos;) {
    const size_t start = at + tag.size(), middle = text.find(':', start);
    const size_t end = middle == std::string::npos ? middle : text.find('>', middle);
    if (end == std::string::npos) break;
    const std::string his = text.substr(start, middle - start), hers = text.substr(middle + 1, end - middle - 1);
    // The chosen word goes in before the tag, and the search moves on behind both. With the tag
    // for he and she at the start of the text, 15 characters long, at becomes 15, and 17 once "he"
    // stands before it. If either word is empty, nothing is inserted.
    at = end + 1;
    if (his.empty() || hers.empty()) continue;
    const std::string& words = isMale ? his : hers;
    text.insert(start - tag.size(), words);
    at += words.size();
  }
  return engine::Replace(text, playerTag, AdventurePlayer::GetUserName());
}

// The window

void AdventureTop::SetMessage(int32_t talk_id, const std::string& name, const std::string& text,
                              const std::string& voice_name, bool need_mouth_ctrl, const std::string& cmds) {
  const bool isPlayer = name.find(playerTag) != std::string::npos;
  const auto named = [](std::string_view words) {
    return engine::Replace(std::string(words), playerTag, AdventurePlayer::GetUserName());
  };
  // A name may hold two parts: "A,B" makes A the key by which the stage finds the speaker and
  // shows B in the window. Without a comma the whole name is the key, and the stage gives the name
  // to show.
  const size_t comma = name.find(',');
  const std::string key = WithoutTags(named(std::string_view(name).substr(0, comma)));
  const std::string shown =
      comma == std::string::npos ? stage_->GetTalkName(named(name)) : named(std::string_view(name).substr(comma + 1));
  needMouthCtrl_ = need_mouth_ctrl;
  stage_->SetTalkChara(key);
  txt_NameText->SetText(shown);
  const std::string words = ConvertMessageText(text);
  talkCmds_.Setup(cmds);
  Show(go_MainMessageTop);
  Hide(go_FullMessageTop);
  message_.Stop();
  const auto talk = std::make_shared<const TalkMarkup>(TalkMarkup::Read(words));
  // The old task has to be stopped first, or it would go on expressing cues of the former line.
  // The new one shares ownership of talk, so the cues it refers to outlive this call.
  message_ = StartTask(DoMessage(talk));
  AddAdventureLog(talk_id, shown, words, PlayLine(talk_id, voice_name), isPlayer);
}

engine::Task<> AdventureTop::DoMessage(std::shared_ptr<const TalkMarkup> talk) {
  txt_TalkText_01->SetText(talk->text);
  Empty(txt_TalkText_02);
  // A text in two parts has a single cue: the second part and its expression wait until the first
  // part is typed out.
  if (talk->restCue) {
    co_await Until([this] { return !IsTyping(txt_TalkText_01); });
    txt_TalkText_02->SetText(talk->rest);
    Express(*talk->restCue);
    co_return;
  }
  for (const TalkMarkup::Cue& cue : talk->cues) {
    const auto isReached = [this, &cue] { return txt_TalkText_01->displayedTextIndex() >= cue.position; };
    // Typing that ends early also ends this wait; the cue waited for is still expressed, and then
    // the task is over.
    co_await Until([this, isReached] { return !IsTyping(txt_TalkText_01) || isReached(); });
    Express(cue);
    if (!IsTyping(txt_TalkText_01)) co_return; // after a touch the others are left out
    co_await engine::NextFrame();
  }
}

void AdventureTop::Express(const TalkMarkup::Cue& cue) {
  const std::string& actor = stage_->currentActorKey();
  if (cue.motion) stage_->PlayMotion(actor, *cue.motion, 0, {});
  if (cue.face) stage_->SetCharacterFace(actor, *cue.face, false, 1);
}

void AdventureTop::ShowMessage(bool is_show) {
  Show(go_MessageTop, is_show);
  Show(go_MainMessageTop, is_show);
  // Keeps what the script asked for. DoWaitTapOrTime compares it with what is in sight, to tell a
  // window that the player has hidden from one that the script has closed.
  isShowMessage_ = is_show;
  if (is_show) return;
  for (const auto& text : {txt_NameText, txt_TalkText_01, txt_TalkText_02, txt_RoomTalkText}) Empty(text);
}

// A page of text

void AdventureTop::SetFullMessage(int32_t talk_id, const std::string& text, const std::string& voice_name) {
  constexpr std::string_view lineTag = "<line>";
  std::string words = engine::Replace(text, playerTag, AdventurePlayer::GetUserName());
  words = engine::Replace(words, "\r", "");
  // The longer forms go first, so that a tag beside a line break makes one break and not two.
  // Carriage returns are gone by now, as they would stand between the two.
  for (const std::string_view lineEnd : {"<line>\n", "\n<line>", "<line>"})
    words = engine::Replace(words, lineEnd, "\n");
  const std::vector<std::string_view> pieces = engine::Split(words, '\n');

  auto& lines = txt_FullTextLineList;
  const auto isFree = [](const auto& line) { return !line || line->GetText().empty(); };
  size_t first = size_t(std::ranges::find_if(lines, isFree) - lines.begin());
  if (lines.size() - first < pieces.size()) {
    ClearFullMessage();
    first = 0;
  }
  const size_t count = std::min(pieces.size(), lines.size() - first);
  for (size_t i = 0; i < count; i++) {
    // A blank stands for an empty piece, because an empty line counts as free and the next text
    // would start in it.
    if (lines[first + i]) lines[first + i]->SetText(pieces[i].empty() ? " " : pieces[i]);
  }
  Hide(go_MainMessageTop);
  Hide(go_RoomTalkTextTop);
  Show(go_FullMessageTop);
  message_.Stop();
  message_ = StartTask(DoFullMessage(first, count));

  // From here on words is changed for the log. The pieces point into it, so they must not be used
  // any more.
  const std::string voice = PlayLine(talk_id, voice_name);
  if (text.find(lineTag) != std::string::npos) {
    while (words.find("\n\n") != std::string::npos) words = engine::Replace(words, "\n\n", "\n");
    if (words.starts_with('\n')) words.erase(0, 1);
  }
  AddAdventureLog(talk_id, "", words, voice, false);
}

// One line after the other.
engine::Task<> AdventureTop::DoFullMessage(size_t start, size_t count) {
  // Lines that still type are halted first; then those of the new text are resumed in turn, each
  // after the one before it is complete.
  for (const auto& line : txt_FullTextLineList) {
    if (IsTyping(line)) line->Pause();
  }
  for (size_t i = start; i < start + count; i++) {
    const engine::Ref<RichText> line = txt_FullTextLineList[i];
    if (!IsTyping(line)) continue;
    line->Resume();
    co_await Until([this, line] { return !IsTyping(line); });
  }
}

void AdventureTop::ClearFullMessage() {
  Hide(go_FullMessageTop);
  std::ranges::for_each(txt_FullTextLineList, Empty);
}

// Reading

// A text that nobody sees doesn't go on. What the player has hidden waits for them, what the script hides is over.
bool AdventureTop::IsTyping(const engine::Ref<RichText>& text) const {
  return text && !text->GetText().empty() && !text->compelete() && (text->Object().IsActive() || IsWindowHidden());
}

bool AdventureTop::IsTypingPage() const {
  return std::ranges::any_of(txt_FullTextLineList, [this](const auto& line) { return IsTyping(line); });
}

engine::Task<> AdventureTop::DoWaitMessage() {
  // message_ is asked as well as the texts, since between two lines, or before the second part of
  // a text, nothing may be typing although more is to come.
  co_await Until(
      [this] { return !message_ && !IsTyping(txt_TalkText_01) && !IsTyping(txt_TalkText_02) && !IsTypingPage(); });
  co_await Until([this] { return !voice_.IsPlayingOrLoadingAny(); });
  // Without this OnLateFrame would set the mouths moving again in the next frame.
  needMouthCtrl_ = false;
  stage_->SetRandomMouth(false, false);
  co_await DoWaitTapOrTime();
  talkCmds_.Cleanup(stage_, this);
}

// A touch ends the pause of a story that goes on by itself only for what comes later: this line has its time.
engine::Task<> AdventureTop::DoWaitTapOrTime() {
  waits_++;
  // Takes the count back on both ways out. While it is above zero, NextMessage counts a touch as
  // read and the mark for going on may show.
  const engine::Hold waiting([this] { waits_--; });
  if (!isAuto_) {
    co_await Until([this] { return isTapped_ || isAuto_; });
    isTapped_ = false;
    co_return;
  }
  const auto& story = OutGameSettings::Current().story;
  const float pause = isFullVoice_ ? story.AutoWaitSecond_full : story.AutoWaitSecond_other;
  double end = engine::Clock::Current().GameTime() + double(pause);
  co_await Until([this, &end, pause] {
    const double now = engine::Clock::Current().GameTime();
    // What is hidden, or lies below the log or a question, is still to be read.
    const bool isTextHidden = isShowMessage_ && !IsShown(go_MessageTop);
    // The end is moved ahead for as long as the reader is kept away, so the full pause starts anew
    // afterwards: with 2 seconds, a log closed after a minute still leaves 2 seconds.
    if (player_->isPaused() || isTextHidden) end = now + double(pause);
    return now >= end;
  });
}

// The first touch shows the whole text, the next one goes on. A picture or an item beside the text goes with either.
void AdventureTop::NextMessage() {
  SetAuto(false);
  StopVoice();
  const bool isFullText = IsShown(go_FullMessageTop);
  const bool isTyping = isFullText ? IsTypingPage() : IsTyping(txt_TalkText_01) && !IsTyping(txt_TalkText_02);
  // A touch also counts when the text is complete but its voice still plays. StopVoice has just
  // ended that wait, and the wait for a tap that follows finds isTapped_ set and passes at once.
  // While text is typing and nobody waits, the touch only completes the text.
  isTapped_ |= waits_ > 0 || (!isTyping && (isFullText || IsShown(go_MainMessageTop)));
  if (isTyping && isFullText) {
    for (const auto& line : txt_FullTextLineList) {
      if (line) line->ShowImmediately();
    }
  } else if (isTyping) {
    txt_TalkText_01->ShowImmediately();
  }
}

// Voices

// The voice that the script names, or that of the line; the name of the one that plays.
std::string AdventureTop::PlayLine(int32_t talk_id, const std::string& voice_name) {
  if (!voice_name.empty()) {
    PlayVoice(voice_name);
    return voice_name;
  }
  const std::string path = PlayStoryVoice(StoryManager::instance()->storyId, talk_id);
  // With talk data the log entry copies the line's voiceId and needs no name. Otherwise the last
  // part of the path is kept, by which the log can play the voice again.
  return player_->hasTalkData() ? "" : path.substr(path.rfind('/') + 1);
}

std::string AdventureTop::PlayStoryVoice(int32_t story_id, int32_t talk_id) {
  StopVoice();
  const TalkTextData::TalkItem* line = player_->GetTalkItem(talk_id);
  // The line's own voiceId decides. Without talk data a positive id is taken as kind 1, and what
  // remains is 0.
  const int32_t kind = line ? line->voiceId : !player_->hasTalkData() && talk_id > 0 ? 1 : 0;
  return SoundManagerEx::instance()->PlayVoiceStory(story_id, talk_id, kind,
                                                    voice_.Next({this, [this] { isFullVoice_ = voice_.IsPlaying(); }}));
}

void AdventureTop::PlayVoice(const std::string& voice_name) {
  StopVoice();
  const bool isOfStory = voice_name.find("vc_story_") != std::string::npos;
  // StopVoice has cleared isFullVoice_, and the callback sets it for the new voice. It decides
  // which of the two pauses a story that goes on by itself makes.
  PlayVoice(voice_name, voice_.Next({this, [this, isOfStory] { isFullVoice_ = isOfStory; }}));
}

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
    // The first 9 characters are the script and the last 3 the talk: "vc_story_100200300_045"
    // gives 100200300 and 45. A shorter or unreadable number plays nothing, and cb is not called.
    if (number.size() < scriptDigits + talkDigits) return;
    const auto script = engine::ParseInt(number.substr(0, scriptDigits));
    const auto talk = engine::ParseInt(number.substr(number.size() - talkDigits));
    if (script && talk) sound.PlayVoiceStory(*script, *talk, 1, cb);
  }
}

void AdventureTop::StopVoice() {
  voice_.Stop();
  isFullVoice_ = false;
}

// Mouths move with the voice, and without one with the letters.
void AdventureTop::OnLateFrame() {
  if (!stage_) return;
  LeaveLightFree(*this);
  Show(go_TalkNext, waits_ > 0 && !isAuto_ && !isTapped_);
  talkCmds_.Update(stage_, this);
  if (!needMouthCtrl_) return;
  constexpr float audible = 0.0001f;
  bool isSpeaking = voice_.GetNowSourceVolume() > audible;
  // Letters count only while no voice plays, so a pause within a voice closes the mouth even if
  // text is still being typed.
  if (!voice_.IsPlaying() && !IsWindowHidden() && IsTyping(txt_TalkText_01)) {
    const char16_t letter = txt_TalkText_01->lastDisplayedChar();
    const std::u16string silent = engine::ToUtf16(OutGameSettings::Current().advSettings.noRandomMouthChars);
    isSpeaking = letter != 0 && silent.find(letter) == std::u16string::npos;
  }
  stage_->SetRandomMouth(true, isSpeaking);
}

void AdventureTop::SetRandomMouthWeightScale(const std::string& chara_name, float scale) {
  needMouthCtrl_ = scale > 0;
  // A scale of zero or less stops the mouth and hands the stage a scale of 1, so no earlier scale
  // stays behind.
  if (!needMouthCtrl_) stage_->SetRandomMouth(false, false);
  stage_->SetRandomMouthWeightScale(chara_name, needMouthCtrl_ ? scale : 1);
}

// The log

void AdventureTop::AddAdventureLog(int32_t talk_id, const std::string& name, const std::string& text,
                                   const std::string& voice_name, bool is_player) {
  TalkTextData::TalkItem* line = player_->GetTalkItem(talk_id);
  // The entry is a copy, so the name and the cleaned text set below leave the script's line as it
  // was. Without such a line a new item holds just the id.
  TalkTextData::TalkItem& item = log_->emplace_back(line ? *line : TalkTextData::TalkItem{.talkId = talk_id});
  item.name = name;
  item.message = RemoveTag(text);
  item.voiceName = voice_name;
  if (is_player) {
    item.charaId = TalkTextData::PlayerId;
  } else if (talk_id < 1 || item.charaId <= 0) {
    FindSpeaker(item);
  }
  if (line) line->charaId = item.charaId; // whose face the script shows beside the line
}

// The picture that the script shows tells who it is, or the one who stands there and speaks.
void AdventureTop::FindSpeaker(TalkTextData::TalkItem& item) const {
  // logImage_ chooses the way: 0 goes by name, 1 or more is the picture itself, and below 0 the
  // model on the stage is asked if there is no faceImage_. With logImage_ -1, faceImage_ 7 and
  // neither charaId nor imageId in the item, no branch applies and the last line sets imageId to
  // 7.
  if (logImage_ == 0) {
    item.SetCharaNameToCharaId(item.name);
  } else if (logImage_ >= 1) {
    item.imageId = logImage_;
  } else if (faceImage_ < 1) {
    item.charaId = QuorinResourceUtility::ModelIDToCharaID(stage_->GetTalkCharaModelID());
    if (item.charaId == 0) item.SetCharaNameToCharaId(item.name);
  }
  if (item.charaId <= 0 && (logImage_ == 0 || item.imageId == 0)) item.imageId = faceImage_;
}
