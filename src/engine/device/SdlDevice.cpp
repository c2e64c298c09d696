#include "engine/device/SdlDevice.h"

#include <thread>

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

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

// Phones show their motor as a haptic device. It stays open: closing it would end the vibration.
void SdlDevice::Vibrate(float seconds) {
  static SDL_Haptic* const motor = [] {
    if (SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0) return static_cast<SDL_Haptic*>(nullptr);
    SDL_Haptic* found = SDL_HapticOpen(0);
    return found && SDL_HapticRumbleInit(found) == 0 ? found : nullptr;
  }();
  if (motor) SDL_HapticRumblePlay(motor, 1, Uint32(seconds * 1000));
}

bool SdlDevice::HasNetwork() {
  ifaddrs* interfaces = nullptr;
  if (getifaddrs(&interfaces) != 0) return true; // nobody knows
  bool isFound = false;
  for (const ifaddrs* one = interfaces; one; one = one->ifa_next) {
    const bool isUp = (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
    const int family = one->ifa_addr ? one->ifa_addr->sa_family : AF_UNSPEC;
    isFound = isFound || (isUp && (family == AF_INET || family == AF_INET6));
  }
  freeifaddrs(interfaces);
  return isFound;
}

// The desktop's own program shows it, where there is one. It gets the texts as arguments, without a shell.
void SdlDevice::ShowNotice(const Notice& notice) {
  std::string title = notice.title.empty() ? notice.text : notice.title;
  std::string text = notice.title.empty() ? "" : notice.text;
  char program[] = "notify-send", end[] = "--";
  char* arguments[] = {program, end, title.data(), text.data(), nullptr};
  pid_t process = 0;
  if (posix_spawnp(&process, program, nullptr, nullptr, arguments, environ) != 0) {
    LogInfo("device", "nothing here shows notices");
    return;
  }
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

// SDL hands the address over as one argument, without a shell.
bool SdlDevice::ShowInBrowser(const std::string& address) {
  bool shown = SDL_OpenURL(address.c_str()) == 0;
  if (!shown) LogWarning("device", std::string("can't open the browser: ") + SDL_GetError());
  return shown;
}

} // namespace engine
