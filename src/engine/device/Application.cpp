#include "engine/device/Application.h"

#include <stdexcept>
#include <utility>

namespace engine {

void Application::SetPaused(bool paused) {
  if (std::exchange(isPaused_, paused) != paused) Paused.Emit(paused);
}

void Application::SetFocused(bool focused) {
  if (std::exchange(isFocused_, focused) != focused) Focused.Emit(focused);
}

Hold Application::KeepGoing() {
  ++*reasonsToGoOn_;
  return Hold([reasons = reasonsToGoOn_] { --*reasons; });
}

void Application::Finish() {
  isQuitting_ = true;
  if (!std::exchange(isFinished_, true)) Quitting.Emit();
}

void Application::SetVersion(std::string version) {
  // Stored data counts as stale under these.
  if (version.empty() || version == "0.0") throw std::invalid_argument("no usable version: '" + version + "'");
  version_ = std::move(version);
}

} // namespace engine
