#pragma once

#include <cstdint>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"
#include "engine/text/DateTime.h"

// While the client is away, the device tells the player when stamina, the points of the tower or somebody at work are
// back. Each is told in the words of who stands on the player's profile. The notices are planned whenever the client
// goes, and taken back when it comes. Start-up adds it to the main object.
class ZunNotificationManager : public ComponentSingleton<ZunNotificationManager> {
 public:
  // Also the numbers of the bits by which the server knows what the player wants to hear.
  enum class PushNtfcMsgType : int32_t {
    None,
    System,
    StaminaRecovery,
    OfficeWorkComplete,
    RescueRequestEventRaid,
    TowerQuestPointRecovery,
  };

  static constexpr int32_t GetNotifyId(PushNtfcMsgType type) { return int32_t(type) * 1000; }

  void Set();
  void CancelAllLocalNotifications();
  static std::string GetMessageText(PushNtfcMsgType type); // one of those that whoever lives at home may say
  void OnHomeLoginFirst();                                 // the player has come home for the first time after a login

  // Other notices, by the device's own clock. They are shown while the player is away.
  static void SetDailyNotification(const std::string& title, const std::string& body, int32_t hour, int32_t minute,
                                   int32_t id);
  static void SetDateNotification(const std::string& title, const std::string& body, const engine::DateTime& date,
                                  int32_t id);
  static void SetPushMessage(const std::string& text);
  static void SetEnabled(bool isEnabled);
  static const std::string& getAppVersion();

  void OnCreated() override;
  void OnAppFocused(bool focused) override;

  COMPONENT(ZunNotificationManager, ComponentSingleton<ZunNotificationManager>)

 private:
  engine::Connection quitting_, deleting_;
};
ENUM_NAMES(ZunNotificationManager::PushNtfcMsgType, None, System, StaminaRecovery, OfficeWorkComplete,
           RescueRequestEventRaid, TowerQuestPointRecovery)
