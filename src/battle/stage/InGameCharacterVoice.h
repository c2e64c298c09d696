#pragma once

#include <cstdint>

#include "sound/SoundHandler.h"

class InGameCharacterObject;

// What a battle character says, one line at a time. A part of InGameCharacterObject.
class InGameCharacterVoice {
 public:
  explicit InGameCharacterVoice(InGameCharacterObject& character) : character_(character) {}

  // A category of SoundSettings::charaVoiceId and flags of SoundManagerEx. With is_next it waits until the last line is
  // over, and takes the place of another one that waits.
  void PlayVoice(int32_t voice_category_id, int voice_chara_flag = 0, bool is_next = false);
  void StopLastVoice(int32_t category = 0); // 0: whatever it says
  // It is about to say that, or says it.
  bool IsPlayingLastPlayVoice(int32_t voiceCategoryId) const;

 protected:
  bool IsSaying(int32_t category) const { return IsSpeaking() && category == lastVoiceCategory_; }
  void UpdateVoice();

 private:
  bool IsSpeaking() const { return isWaitVoice_ || lastVoice_.IsPlaying(); }
  bool IsPausing() const;
  void OnVoiceStarted(int32_t category, const SoundHandler& voice);

  InGameCharacterObject& character_;
  SoundHandler lastVoice_;
  int32_t lastVoiceCategory_ = -1;
  bool isHeard_ = false;     // it hasn't been over yet
  double lastVoiceEnd_ = 0;  // when it was; 0 until then
  bool isWaitVoice_ = false; // a line is on its way
  int32_t askedCategory_ = 0;
  int32_t nextVoiceId_ = 0; // that waits; 0 for none
  int nextVoiceFlag_ = 0;
};
