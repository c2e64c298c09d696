/*
 * Speaks a character's lines one at a time with a pause between them. PlayVoice asks the sound
 * manager, OnVoiceStarted takes the handle it reports, and UpdateVoice has to be called regularly
 * to notice the end and retry a waiting line.
 */
#include "battle/stage/InGameCharacterVoice.h"

#include <utility>

#include "battle/stage/InGameCharacterObject.h"
#include "engine/device/Clock.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"

void InGameCharacterVoice::PlayVoice(int32_t voice_category_id, int voice_chara_flag, bool is_next) {
  const BattleCardRow* row = character_.cardRow();
  if (voice_category_id == 0 || !row || !SoundManagerEx::isValid()) return;
  if (is_next && (IsSpeaking() || IsPausing())) {
    // Only one line can wait; a later one replaces it.
    nextVoiceId_ = voice_category_id;
    nextVoiceFlag_ = voice_chara_flag;
    return;
  }
  nextVoiceId_ = nextVoiceFlag_ = 0;
  lastVoice_ = {};
  // Set before the request, so that a callback run from within it isn't overwritten.
  isWaitVoice_ = true;
  askedCategory_ = voice_category_id;
  SoundManagerEx::instance()->PlayVoiceCharaCard(row, voice_category_id, voice_chara_flag,
                                                 {&character_, [this, voice_category_id](const SoundHandler& voice) {
                                                    OnVoiceStarted(voice_category_id, voice);
                                                  }});
}

void InGameCharacterVoice::OnVoiceStarted(int32_t category, const SoundHandler& voice) {
  isWaitVoice_ = false;
  askedCategory_ = 0;
  lastVoice_ = voice;
  lastVoiceCategory_ = category;
  // A line that isn't playing by now starts no pause, since UpdateVoice looks for the end of heard
  // ones only.
  isHeard_ = voice.IsPlaying();
}

bool InGameCharacterVoice::IsPausing() const {
  if (lastVoiceEnd_ == 0) return false;
  const double passed = engine::Clock::Current().GameTime() - lastVoiceEnd_;
  return passed < SoundSettings::Current().ingameCharaVoiceInterval;
}

void InGameCharacterVoice::UpdateVoice() {
  if (isHeard_ && !lastVoice_.IsPlaying()) {
    isHeard_ = false;
    lastVoiceEnd_ = engine::Clock::Current().GameTime();
  }
  // The end is noted first, so the waiting line still sits out the pause.
  if (nextVoiceId_ != 0) PlayVoice(nextVoiceId_, nextVoiceFlag_, true);
}

void InGameCharacterVoice::StopLastVoice(int32_t category) {
  if (category == 0 || category == lastVoiceCategory_) lastVoice_.Stop();
}

bool InGameCharacterVoice::IsPlayingLastPlayVoice(int32_t voiceCategoryId) const {
  if (voiceCategoryId == 0) return false;
  // A category that was asked for counts even before its sound starts.
  return voiceCategoryId == askedCategory_ || (voiceCategoryId == lastVoiceCategory_ && lastVoice_.IsPlaying());
}
