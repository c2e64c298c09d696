/*
 * Opens an SDL audio device whose callback, on SDL's own thread, has the mixer fill each buffer.
 * Open and Close tell the mixer whether a device plays, which decides if the world's frames must
 * move the sounds on. Follow has to be called regularly, since it alone notices a lost device and
 * opens another.
 */
#include "engine/sound/AudioOutput.h"

#include <string>
#include <utility>

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/device/Clock.h"
#include "engine/sound/AudioMixer.h"

namespace engine {

AudioOutput::AudioOutput() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) Open();
  if (!IsOpen()) LogWarning("sound", std::string("no sound device: ") + SDL_GetError());
}

void AudioOutput::Open() {
  SDL_AudioSpec wanted{};
  wanted.freq = AudioMixer::Rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024; // a fiftieth of a second
  wanted.userdata = &AudioMixer::Current();
  wanted.callback = [](void* mixer, Uint8* to, int length) {
    // The length is in bytes: 8192 of them are 1024 stereo frames.
    static_cast<AudioMixer*>(mixer)->Mix(reinterpret_cast<float*>(to), length / int(2 * sizeof(float)));
  };
  device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!IsOpen()) return;
  AudioMixer::Current().SetHasDevice(true);
  SDL_PauseAudioDevice(device_, 0);
}

void AudioOutput::Close() {
  if (IsOpen()) SDL_CloseAudioDevice(std::exchange(device_, 0));
  AudioMixer::Current().SetHasDevice(false);
}

void AudioOutput::Follow() {
  if (IsOpen() && SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_STOPPED) {
    LogInfo("sound", "the sound device is gone");
    Close();
    wasLost_ = true;
  }
  constexpr double patience = 3;
  const double now = Clock::Current().RealTime();
  if (!wasLost_ || now < triesAgainAt_) return;
  // Failed tries are at least 3 seconds apart.
  triesAgainAt_ = now + patience;
  Open();
  wasLost_ = !IsOpen();
}

AudioOutput::~AudioOutput() {
  Close();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

} // namespace engine
