#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioMixer.h"

namespace engine {

// Plays a clip, flat or from where its object is. Falls silent when it is disabled.
class AudioSource : public Component {
 public:
  Ref<AudioClip> clip;
  bool loop = false;
  float spatialBlend = 0; // 0 flat, above it from its place
  float minDistance = 1, maxDistance = 500;

  void Play(); // from the start
  void Stop();
  bool isPlaying() const;

  float volume() const { return volume_; }
  void SetVolume(float volume);

  void OnLateFrame() override { Place(); }
  void OnObjectDisabled() override { Stop(); }

  COMPONENT(AudioSource, Component, loop, spatialBlend, minDistance, maxDistance, volume_)

 private:
  void Place();

  float volume_ = 1;
  AudioMixer::Handle voice_ = 0;
};

} // namespace engine
