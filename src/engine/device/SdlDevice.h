#pragma once

#include "engine/base/Hold.h"
#include "engine/device/Device.h"

namespace engine {

// The real machine, as everybody's Device while it stands. Made once the window is open.
class SdlDevice final : public Device {
 public:
  SdlDevice();

  std::string Clipboard() override;
  void SetClipboard(const std::string& text) override;
  float BatteryLevel() override;
  void SetKeepAwake(bool on) override;
  void SetTyping(bool on) override;
  void SetTypingPlace(const Rect& place) override;
  void Vibrate(float seconds) override;
  bool HasNetwork() override;

 private:
  void ShowNotice(const Notice& notice) override;
  bool ShowInBrowser(const std::string& address) override;

  double batteryReadAgain_ = 0;
  ScopedValue<Device*> used_{replacement, this};
};

} // namespace engine
