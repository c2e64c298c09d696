#include "engine/sound/AudioOutput.h"

#include <string>

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/sound/AudioMixer.h"

namespace engine {

AudioOutput::AudioOutput() {
  SDL_AudioSpec wanted{};
  wanted.freq = AudioMixer::Rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024; // a fiftieth of a second
  wanted.userdata = &AudioMixer::Current();
  wanted.callback = [](void* mixer, Uint8* to, int length) {
    static_cast<AudioMixer*>(mixer)->Mix(reinterpret_cast<float*>(to), length / int(2 * sizeof(float)));
  };
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!IsOpen()) {
    LogWarning("sound", std::string("no sound device: ") + SDL_GetError());
    return;
  }
  AudioMixer::Current().SetHasDevice(true);
  SDL_PauseAudioDevice(device_, 0);
}

AudioOutput::~AudioOutput() {
  if (IsOpen()) SDL_CloseAudioDevice(device_);
  AudioMixer::Current().SetHasDevice(false);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

} // namespace engine
