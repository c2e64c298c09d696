#pragma once

#include "engine/base/Hold.h"
#include "net/NetworkScreens.h"

class FirstStart;

// Answers what the network would ask the player while there are no pages: yes, after a moment, and the log tells it.
class StartMessages final : public NetworkScreens {
 public:
  explicit StartMessages(FirstStart& start) : start_(start) {}

  void OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed) override;
  void OpenSystemTopYesNo(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) override;
  void ForceReset() override;

 private:
  FirstStart& start_;
  engine::ScopedValue<NetworkScreens*> used_{replacement, this};
};
