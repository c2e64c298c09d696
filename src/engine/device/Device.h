#pragma once

#include <string>
#include <vector>

#include "engine/base/Replaceable.h"
#include "engine/math/Rect.h"

namespace engine {

// What the machine tells of itself and does for the client. This class answers at once from its own fields and leaves
// the machine alone: for tests and runs without a window. SdlDevice does it for real.
class Device : public Replaceable<Device> {
 public:
  Device();
  virtual ~Device() = default;

  virtual std::string Clipboard() { return clipboard; }
  virtual void SetClipboard(const std::string& text) { clipboard = text; }

  // 0 to 1; negative when the device has no battery.
  virtual float BatteryLevel() { return batteryLevel; }

  // Whether the screen stays on though nobody touches it. Off, the device's own setting holds.
  virtual void SetKeepAwake(bool on) { keepAwake = on; }

  // Whether somebody types a text: phones show their keyboard meanwhile.
  virtual void SetTyping(bool on) { isTyping = on; }
  // Where on the screen that is: input methods show their proposals beside it.
  virtual void SetTypingPlace(const Rect& place) { typingPlace = place; }

  // A notice of the system, shown after so many seconds even while the client is away. It replaces the one with its id.
  struct Notice {
    int id = 0;
    std::string title, text;
    double time = 0;  // of the clock's real time
    double every = 0; // seconds after which it comes again; 0 for once
  };
  void Notify(int id, std::string title, std::string text, double seconds, double every = 0);
  void CancelNotice(int id);
  void CancelNotices();
  void ShowDueNotices(); // called by the main loop, also while it makes no frames
  // While they are off, those that are due wait.
  void SetNoticesOn(bool on) { areNoticesOn_ = on; }

  // Once, where the device can.
  virtual void Vibrate(float /*seconds*/) { vibrationCount++; }

  // Whether there is any network at all, not whether a server answers.
  virtual bool HasNetwork() { return hasNetwork; }

  // Opens the address in the user's browser. Anything but a plain http or https address is refused.
  bool OpenAddress(const std::string& address);

  int memorySize;              // in megabytes
  std::string model;           // "unknown" when the device has no name
  std::string operatingSystem; // name and version

  std::string clipboard;
  float batteryLevel = -1;
  bool keepAwake = false;
  bool isTyping = false;
  Rect typingPlace;
  std::string openedAddress; // the last one
  std::vector<Notice> waitingNotices, shownNotices;
  int vibrationCount = 0;
  bool hasNetwork = true;
  // By which advertisers and the app's maker know the device; empty where it has none.
  std::string advertisingId, appSetId;

 protected:
  virtual void ShowNotice(const Notice& notice) { shownNotices.push_back(notice); }
  virtual bool ShowInBrowser(const std::string& address);

 private:
  bool areNoticesOn_ = true;
};

} // namespace engine
