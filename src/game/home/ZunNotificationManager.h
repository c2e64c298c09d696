#pragma once

#include <cstdint>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"
#include "game/home/CharaReactionData.h"

class AssetLoader;

// While the client is away, the device tells the player when stamina, the points of the tower or somebody at work are
// back. Each is told in the words of who lives at home. The notices are planned whenever the client goes, and taken
// back when it comes. Start-up adds it to the main object.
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
  std::string GetMessageText(PushNtfcMsgType type) const; // one of those that whoever lives at home may say
  void OnHomeLoginFirst();                                // the player has come home for the first time after a login

  void OnCreated() override;
  void OnAppFocused(bool focused) override;

  COMPONENT(ZunNotificationManager, ComponentSingleton<ZunNotificationManager>)

 private:
  engine::Ref<AssetLoader> loader_;
  CharaReactionData lines_;
  engine::Connection quitting_;
};
ENUM_NAMES(ZunNotificationManager::PushNtfcMsgType, None, System, StaminaRecovery, OfficeWorkComplete,
           RescueRequestEventRaid, TowerQuestPointRecovery)
