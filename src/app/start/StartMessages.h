#pragma once

#include "engine/base/Hold.h"
#include "net/NetworkScreens.h"

class FirstStart;

// Shows on the start's screen what the network tells the player, while there are no pages. What it asks is answered
// with yes after a moment.
class StartMessages final : public NetworkScreens {
 public:
  explicit StartMessages(FirstStart& start) : start_(start) {}

  std::string SystemText(int entry, const std::string& argument) override;
  void OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed) override;
  void OpenSystemTopYesNo(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) override;
  void ForceReset() override;

 private:
  FirstStart& start_;
  engine::ScopedValue<NetworkScreens*> used_{replacement, this};
};
