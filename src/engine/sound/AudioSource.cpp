/*
 * Keeps the handle of one mixer voice and passes changes on to it. Once that voice has ended the
 * handle finds nothing, and calls with it have no effect.
 */
#include "engine/sound/AudioSource.h"

namespace engine {

void AudioSource::Play() {
  Stop();
  if (!clip || !IsRunning()) return;
  AudioMixer& mixer = AudioMixer::Current();
  voice_ = mixer.Add(clip->sound);
  // The new voice stays silent until its Play, so its first block already has the right place.
  Place();
  mixer.With(voice_, [this](AudioVoice& voice) {
    voice.SetEndless(loop);
    voice.SetVolume(volume_);
    voice.Play();
  });
}

void AudioSource::Stop() {
  AudioMixer::Current().With(voice_, [](AudioVoice& voice) { voice.Stop(); });
  voice_ = 0;
}

bool AudioSource::isPlaying() const {
  return AudioMixer::Current().IsThere(voice_);
}

void AudioSource::SetVolume(float volume) {
  volume_ = volume;
  AudioMixer::Current().With(voice_, [volume](AudioVoice& voice) { voice.SetVolume(volume); });
}

void AudioSource::Place() {
  if (spatialBlend <= 0 || !voice_) return;
  AudioMixer::Current().With(voice_, [this](AudioVoice& voice) {
    voice.SetRanges(minDistance, maxDistance);
    voice.Place(Object().Position());
  });
}

} // namespace engine
