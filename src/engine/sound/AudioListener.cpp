/*
 * Each late frame hands the object's position and right direction to the current mixer.
 */
#include "engine/sound/AudioListener.h"

#include "engine/objects/SceneObject.h"
#include "engine/sound/AudioMixer.h"

namespace engine {

void AudioListener::OnLateFrame() {
  AudioMixer::Current().SetListener({.position = Object().Position(), .right = Object().Right()});
}

} // namespace engine
