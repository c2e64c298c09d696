/*
 * Creates the instrument's sound if called to play, then asks the engine for a note of the given
 * tone, timed by the handle of a music.
 */
#include "sound/drav/DravInstrument.h"

using DRAV::API;

void DravInstrument::Play(float fadeTime, float) {
  Play(OwnerMusic.Get(), SyncType, Tone, fadeTime);
}

void DravInstrument::Play(const DravMusic* music, DRAV::DravSyncType syncType, int32_t tone, float fadeTime) {
  Create(
      [](uint64_t bank, uint64_t& dest, int32_t number) { return API::dravBankCreateInstrument(bank, dest, number); },
      API::dravLayCreateDynamicInstrumentObject);
  // A null music becomes the invalid handle, which makes the engine skip the wait and ignore the
  // sync type.
  API::dravInstrumentPlay(sound_, music ? music->Handle() : DRAV::Define::DRAV_INVALID_HANDLE, syncType, tone,
                          fadeTime);
}
