/*
 * A sound component that plays a tone, by default with the music, sync type and tone held in its
 * fields, and reports how far the note has got.
 */
#pragma once

#include "sound/drav/DravMusic.h"

// Plays notes on the beat of a music.
class DravInstrument : public DravSound {
 public:
  // The overload that takes a music ignores this field, SyncType and Tone.
  engine::Ref<DravMusic> OwnerMusic; // without one they sound at once
  DRAV::DravSyncType SyncType = DRAV::DravSyncType::NEXT_UNIT;
  int32_t Tone = 0;

  void Play(float fadeTime = 0, float seekTime = 0) override;
  void Play(const DravMusic* music, DRAV::DravSyncType syncType, int32_t tone, float fadeTime = 0);

  float PlaySec() const { return DRAV::API::dravInstrumentGetPlaySec(sound_); }
  float QuantizedPlaySec() const { return DRAV::API::dravInstrumentGetQuantizedPlaySec(sound_); }
  DravTiming QuantizedTiming() const { return DRAV::API::dravInstrumentGetQuantizedTiming(sound_); }

  COMPONENT(DravInstrument, DravSound, OwnerMusic, SyncType, Tone)
};
