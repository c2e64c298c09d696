#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "engine/base/Replaceable.h"
#include "engine/base/Signal.h"

// How the network speaks to the player and to the game that runs meanwhile. This class logs and answers at once, for
// tests and tools without pages; the page system puts one in its place. While a message is open, `isNetworkMessage` of
// the page manager is set; it is clear again when the callback runs.
class NetworkScreens : public engine::Replaceable<NetworkScreens> {
 public:
  using Closed = engine::Callback<void()>;

  virtual ~NetworkScreens() = default;

  // An entry of the string group "system" with the argument in its place.
  virtual std::string SystemText(int entry, const std::string& argument);

  virtual void OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed);
  virtual void OpenSystemScrollMessage(const std::string& text, const Closed& onClosed);
  virtual void OpenSystemTopScrollMessage(const std::string& text, const Closed& onClosed);
  virtual void OpenSystemTopYesNo(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer);
  // The same question, but whatever closes it means yes, unless it is the answer no.
  virtual void AskToGoOn(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer);

  virtual bool IsOpenWebView() { return false; }
  virtual void CloseWebView() {}
  virtual void PauseBattle(bool isPaused) { onPauseBattle.Emit(isPaused); }
  static inline engine::Signal<void(bool isPaused)> onPauseBattle;

  // Both start the game anew: at once, or by the page "SystemReset" when the page system is up.
  virtual void ForceReset();
  virtual void OpenSystemReset();
};
