/*
 * Plans the device's local notices when the client loses focus or quits, and withdraws them when
 * focus returns. Set goes through a fixed table of types, asks SecondsUntil for the delay of each
 * and hands those above 0 to the device under a number derived from the type.
 * CancelAllLocalNotifications goes through the same table, so the two stay in step. Delays and
 * texts both come from the player's data in UserManager, which is why KnowsPlayer has to be asked
 * first.
 */
#include "game/home/ZunNotificationManager.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "game/home/UserManager.h"
#include "game/room/OfficeWorkManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"

namespace {

using Type = ZunNotificationManager::PushNtfcMsgType;

// A type that is added here also needs a case in SecondsUntil, whose default gives 0, and one in
// GetMessageText, which otherwise falls back to the words for stamina.
constexpr Type types[] = {Type::StaminaRecovery, Type::OfficeWorkComplete, Type::TowerQuestPointRecovery};

int32_t SecondsUntilFull(const std::shared_ptr<proto::UserLimitedPointInfo>& points) {
  // Points that aren't there count as full, which gives 0 and so no notice.
  const bool isFull = !points || UserLimitedPointInfoEx::Point(*points) >= points->point_max;
  return isFull ? 0 : UserLimitedPointInfoEx::RemainFull(*points);
}

// 0 when there is nothing to tell, or the player doesn't want to hear it.
int32_t SecondsUntil(Type type) {
  const GlobalSettings::Option& option = GlobalSettings::Current().option;
  const UserManager& user = *UserManager::instance();
  switch (type) {
    case Type::StaminaRecovery:
      return option.systemPushStamina ? SecondsUntilFull(user.staminaInfo()) : 0;
    case Type::OfficeWorkComplete:
      // Capped before the cast, because a longer time would not fit and could turn negative, and
      // Set would then drop the notice.
      return option.systemPushOfficeWorkComplete
                 ? int32_t(std::min<int64_t>(RoomDispatchManager::GetOfficeWorkRemainTime(), INT32_MAX))
                 : 0;
    case Type::TowerQuestPointRecovery:
      return option.systemPushTowerQuestPoint ? SecondsUntilFull(user.towerQuestStaminaInfo()) : 0;
    default:
      return 0;
  }
}

bool KnowsPlayer() {
  return UserManager::isValid() && UserManager::instance()->status;
}

} // namespace

void ZunNotificationManager::OnCreated() {
  ComponentSingleton::OnCreated();
  quitting_ = engine::Application::Current().Quitting.Connect({this, &ZunNotificationManager::Set});
  // Once the play data or the account has been deleted, nothing that was planned for that player
  // may still appear.
  deleting_ = SocialsvProtoGen::onSuccessRecvCall.Connect({this, [this](const HttpReply&, int method) {
                                                             const bool isGone =
                                                                 method == proto::DeletePlayDataSendData::Method ||
                                                                 method == proto::DeleteAccountSendData::Method;
                                                             if (isGone) CancelAllLocalNotifications();
                                                           }});
}

void ZunNotificationManager::OnAppFocused(bool focused) {
  if (!KnowsPlayer()) return; // what was planned before the title stays
  focused ? CancelAllLocalNotifications() : Set();
}

void ZunNotificationManager::OnHomeLoginFirst() {
  CancelAllLocalNotifications();
}

void ZunNotificationManager::Set() {
  if (!KnowsPlayer()) return;
  // Cancelling leaves the notices switched off, so they have to be switched on again before new
  // ones are planned.
  SetEnabled(true);
  for (const Type type : types) {
    const int32_t seconds = SecondsUntil(type);
    // The ids here are 2000 for stamina, 3000 for work and 5000 for the tower.
    if (seconds > 0) engine::Device::Current().Notify(GetNotifyId(type), "", GetMessageText(type), seconds);
  }
}

void ZunNotificationManager::CancelAllLocalNotifications() {
  SetEnabled(false);
  for (const Type type : types) engine::Device::Current().CancelNotice(GetNotifyId(type));
}

std::string ZunNotificationManager::GetMessageText(Type type) {
  using enum CharaReactionData::ReactionType;
  return UserManager::instance()
      ->charaMainReactionData
      .GetRandom(type == Type::TowerQuestPointRecovery ? PUSH_TOWER_QUEST_POINT
                 : type == Type::OfficeWorkComplete    ? PUSH_OFFICE_WORK_COMPLETE
                                                       : PUSH_STAMINA)
      .text;
}

void ZunNotificationManager::SetDailyNotification(const std::string& title, const std::string& body, int32_t hour,
                                                  int32_t minute, int32_t id) {
  constexpr double day = 24 * 60 * 60;
  // At 20:00 (72000) a notice for 8:00 (28800) is 28800 - 72000 + 86400 = 43200 seconds away. If
  // it is that very second now, the wait is a whole day.
  const double now = engine::DateTime::Now().TimeOfDay().TotalSeconds(), then = (hour * 60 + minute) * 60;
  engine::Device::Current().Notify(id, title, body, then > now ? then - now : then - now + day, day);
}

void ZunNotificationManager::SetDateNotification(const std::string& title, const std::string& body,
                                                 const engine::DateTime& date, int32_t id) {
  engine::Device::Current().Notify(id, title, body, (date - engine::DateTime::Now()).TotalSeconds());
}

void ZunNotificationManager::SetPushMessage(const std::string& text) {
  // Id 0 is not among those of the table, so CancelAllLocalNotifications doesn't cancel this one
  // by its id.
  engine::Device::Current().Notify(0, "", text, 0);
}

void ZunNotificationManager::SetEnabled(bool isEnabled) {
  engine::Device::Current().SetNoticesOn(isEnabled);
}

const std::string& ZunNotificationManager::getAppVersion() {
  return engine::Application::Current().Version();
}
