#include "engine/device/SdlDevice.h"

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/device/Clock.h"
#include "engine/device/Screen.h"

namespace engine {

// SDL keeps the screen on and takes typed text unless it is told otherwise.
SdlDevice::SdlDevice() {
  SetKeepAwake(false);
  SetTyping(false);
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

// SDL counts in the units of the window, downwards.
void SdlDevice::SetTypingPlace(const Rect& place) {
  typingPlace = place;
  SDL_Window* window = SDL_GetKeyboardFocus();
  if (!window) return;
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  Vector2 pixels = max(Screen::Current().Size(), Vector2(1)), unit = Vector2(width, height) / pixels;
  Vector2 corner = Vector2(place.x, pixels.y - place.Max().y) * unit, size = place.Size() * unit;
  SDL_Rect area{int(corner.x), int(corner.y), int(size.x), int(size.y)};
  SDL_SetTextInputRect(&area);
}

// SDL hands the address over as one argument, without a shell.
bool SdlDevice::ShowInBrowser(const std::string& address) {
  bool shown = SDL_OpenURL(address.c_str()) == 0;
  if (!shown) LogWarning("device", std::string("can't open the browser: ") + SDL_GetError());
  return shown;
}

} // namespace engine
