#include "engine/device/SdlDevice.h"

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/device/Clock.h"

namespace engine {

// SDL keeps the screen on unless it is told otherwise.
SdlDevice::SdlDevice() {
  SetKeepAwake(false);
}

std::string SdlDevice::Clipboard() {
  char* held = SDL_GetClipboardText();
  std::string text = held ? held : "";
  SDL_free(held);
  return text;
}

void SdlDevice::SetClipboard(const std::string& text) {
  if (SDL_SetClipboardText(text.c_str()) != 0) LogWarning("device", std::string("clipboard: ") + SDL_GetError());
}

// Shown in every frame, but reading it takes a walk through system files.
float SdlDevice::BatteryLevel() {
  constexpr double interval = 10;
  double now = Clock::Current().RealTime();
  if (now >= batteryReadAgain_) {
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    batteryLevel = percent < 0 ? -1 : float(percent) / 100;
    batteryReadAgain_ = now + interval;
  }
  return batteryLevel;
}

void SdlDevice::SetKeepAwake(bool on) {
  keepAwake = on;
  if (on) {
    SDL_DisableScreenSaver();
  } else {
    SDL_EnableScreenSaver();
  }
}

void SdlDevice::SetTyping(bool on) {
  isTyping = on;
  if (on) {
    SDL_StartTextInput();
  } else {
    SDL_StopTextInput();
  }
}

// SDL hands the address over as one argument, without a shell.
bool SdlDevice::ShowInBrowser(const std::string& address) {
  bool shown = SDL_OpenURL(address.c_str()) == 0;
  if (!shown) LogWarning("device", std::string("can't open the browser: ") + SDL_GetError());
  return shown;
}

} // namespace engine
