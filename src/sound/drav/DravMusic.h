/*
 * A sound component that starts a music, asks where it is and moves it between sections and modes.
 * Nearly everything is passed straight to the engine with the handle in sound_, so it has an
 * effect only once a Play method has made the sound. The engine answers questions about a handle
 * that is no music with neutral values such as 0 or -1. The methods that change something drop the
 * engine's result, so a refused change goes unnoticed by the caller.
 */
#pragma once

#include "sound/drav/DravSound.h"
#include "sound/drav/DravTiming.h"

// Plays music whose sections and modes change on the beat.
class DravMusic : public DravSound {
 public:
  int32_t EditorStreamCount = 2; // while it is streamed

  int32_t StreamCount() const override { return EditorStreamCount; }
  float ElapsedTime() const override { return PlaySec(); }
  float PlaySec() const { return DRAV::API::dravMusicGetPlaySec(sound_); }
  float TransitionPlaySec() const { return DRAV::API::dravMusicGetTransitionPlaySec(sound_); }
  // Counted in units with a fraction, from the start of the section: with 16 units to a bar, the
  // middle of the second bar is 24.
  float MusicalTime() const { return DRAV::API::dravMusicGetMusicalTime(sound_); }
  DravTiming Just() const { return DRAV::API::dravMusicGetJust(sound_); }
  // Looks half a unit further than Just, so from the middle of a unit on it can already name the
  // next one.
  DravTiming Near() const { return DRAV::API::dravMusicGetNear(sound_); }
  DravTiming CalcCurrentTiming() const { return DRAV::API::dravMusicCalcCurrentTiming(sound_); }
  int32_t UnitPerBeat() const { return DRAV::API::dravMusicGetUnitPerBeat(sound_); }
  int32_t UnitPerBar() const { return DRAV::API::dravMusicGetUnitPerBar(sound_); }
  float Tempo() const { return DRAV::API::dravMusicGetTempo(sound_); }
  DRAV::DRAV_TRANSITION_STATE TransitionState() const { return DRAV::API::dravMusicGetTransitionState(sound_); }
  DRAV::DRAV_MODE_STATE ModeState() const { return DRAV::API::dravMusicGetModeState(sound_); }
  int32_t SectionIndex() const { return DRAV::API::dravMusicGetSectionIndex(sound_); }
  int32_t NextSectionIndex() const { return DRAV::API::dravMusicGetNextSectionIndex(sound_); }
  int32_t ModeIndex() const { return DRAV::API::dravMusicGetModeIndex(sound_); }
  int32_t NumLayers() const { return DRAV::API::dravGetNumLayers(sound_); }
  int32_t NumSections() const { return DRAV::API::dravGetNumSections(sound_); }
  int32_t NumModes() const { return DRAV::API::dravGetNumModes(sound_); }
  std::string GetSectionName(int32_t index) const; // "NULL" for what there isn't
  std::string GetModeName(int32_t index) const;

  void Play(float fadeTime = 0, float seekTime = 0) override;
  void Play(int32_t sectionIndex, int32_t modeIndex, float fadeTime = 0, float seekTime = 0);
  // Not for music with a place in the world.
  void PlayFrom(int32_t sectionIndex, const DravTiming& timing, float fadeInTime = 0, int32_t modeIndex = 0);

  // All of these name a section or a mode by its number or by its name. The next section comes with the next bar.
  void SetNextSecton(int32_t section) { DRAV::API::dravMusicSetNextSection(sound_, section); }
  // The name is looked up in the list of sections. The first match counts, and an unknown name is
  // passed on as number -1.
  void SetNextSecton(const std::string& section) { DRAV::API::dravMusicSetNextSectionByName(sound_, section); }
  // Bar, beat and unit say where in the new section to enter, not when to change, which is still
  // at the next bar. With useTransitionEffect set the engine refuses the call and nothing is
  // scheduled.
  void SetNextSectonAndTiming(int32_t section, int32_t bar, int32_t beat = 0, int32_t unit = 0,
                              float fadeInOffset = -0.5f, float fadeInTime = 0, bool useTransitionEffect = false) {
    DRAV::API::dravMusicSetNextSectionAndTiming(sound_, section, bar, beat, unit, fadeInOffset, fadeInTime,
                                                useTransitionEffect);
  }
  void SetNextSectonAndTiming(const std::string& section, int32_t bar, int32_t beat = 0, int32_t unit = 0,
                              float fadeInOffset = -0.5f, float fadeInTime = 0, bool useTransitionEffect = false) {
    DRAV::API::dravMusicSetNextSectionAndTimingByName(sound_, section, bar, beat, unit, fadeInOffset, fadeInTime,
                                                      useTransitionEffect);
  }
  // Unlike the methods above, this doesn't wait for the next bar, and it uses no fade.
  void JumpTo(int32_t section, int32_t bar, int32_t beat = 0, int32_t unit = 0) {
    DRAV::API::dravMusicJumpTo(sound_, section, bar, beat, unit);
  }
  // The new section is entered at the frame the current one has reached, so the position carries
  // over.
  void SyncTo(int32_t section, float fadeInTime = 0.5f) { DRAV::API::dravMusicSyncTo(sound_, section, fadeInTime); }
  void SyncTo(const std::string& section, float fadeInTime = 0.5f) {
    DRAV::API::dravMusicSyncToByName(sound_, section, fadeInTime);
  }
  // The other music must already have its sound, since it is started here through its handle.
  // Section and mode are those of the other music, and a music can't follow itself.
  void SetNextMusic(const DravMusic& music, int32_t section = 0, int32_t mode = 0) {
    DRAV::API::dravMusicSetNextMusic(sound_, music.Handle(), section, mode);
  }
  void SetMode(int32_t mode) { DRAV::API::dravMusicSetMode(sound_, mode); }
  void SetMode(const std::string& mode) { DRAV::API::dravMusicSetModeByName(sound_, mode); }
  // A negative fade time counts as 0.
  void BlendMode(int32_t mode, float rate, float fadeTime) {
    DRAV::API::dravMusicBlendMode(sound_, mode, rate, fadeTime);
  }
  void BlendMode(const std::string& mode, float rate, float fadeTime) {
    DRAV::API::dravMusicBlendModeByName(sound_, mode, rate, fadeTime);
  }
  void SetLayerVolume(int32_t layer, float volume, float fadeTime = 0) {
    DRAV::API::dravMusicSetLayerVolume(sound_, layer, volume, fadeTime);
  }

  // Being static it has no object to work on, and CreateMusic registers it with null as the user
  // data.
  static void MusicCallback(DRAV::MusicCallbackType callbackType, const void* Args, void* userData);

  COMPONENT(DravMusic, DravSound, EditorStreamCount)

 private:
  void CreateMusic();
};
