#pragma once

#include <memory>
#include <string>

#include "engine/base/Hold.h"
#include "engine/base/Replaceable.h"
#include "engine/base/Signal.h"

namespace engine {

// The client as the device sees it: in front or away, and when it ends. The event pump and the frame loop tell it,
// everybody else listens.
class Application : public Replaceable<Application> {
 public:
  Signal<void(bool paused)> Paused;
  Signal<void(bool focused)> Focused;
  Signal<void()> LowMemory;
  Signal<void()> Quitting; // the last chance to save; frames are over

  // Only changes are passed on.
  void SetPaused(bool paused);
  void SetFocused(bool focused);
  bool IsPaused() const { return isPaused_; }
  bool IsFocused() const { return isFocused_; }
  // Frames go on as long as somebody holds this, also while the client is away: something shall be ready by then.
  [[nodiscard]] Hold KeepGoing();
  bool HasFrames() const { return !isPaused_ || *reasonsToGoOn_ > 0; }

  // Asks the frame loop to leave after this frame. It then calls Finish, once.
  void Quit() { isQuitting_ = true; }
  bool IsQuitting() const { return isQuitting_; }
  void Finish();

  // The client's version as servers and stored files know it; an empty one or "0.0" is refused.
  const std::string& Version() const { return version_; }
  void SetVersion(std::string version);

 private:
  bool isPaused_ = false;
  bool isFocused_ = true;
  bool isQuitting_ = false;
  bool isFinished_ = false;
  std::shared_ptr<int> reasonsToGoOn_ = std::make_shared<int>(0);
  std::string version_ = "1.0.1";
};

} // namespace engine
