#include <gmock/gmock.h>

#include "engine/device/Device.h"
#include "engine/objects/World.h"
#include "game/home/UserManager.h"
#include "game/home/ZunNotificationManager.h"
#include "pages/home/HomeTop.h"
#include "settings/GlobalSettings.h"
#include "tests/pages/PageTest.h"

namespace {

struct NotificationsTest : PageTest {
  static std::vector<int> Planned() {
    std::vector<int> ids;
    for (const auto& notice : engine::Device::Current().waitingNotices) ids.push_back(notice.id);
    return ids;
  }
};

TEST_F(NotificationsTest, WhatComesBackIsToldWhileTheClientIsAway) {
  HaveBeenHome();
  UserManager::instance()->is_logined_first_home = true;
  Open<HomeTop>();
  const int stamina = ZunNotificationManager::GetNotifyId(ZunNotificationManager::PushNtfcMsgType::StaminaRecovery);
  engine::World& world = engine::World::Current();
  world.TellFocused(false);
  ASSERT_THAT(Planned(), testing::Contains(stamina));
  EXPECT_NE(engine::Device::Current().waitingNotices[0].text, "") << "somebody tells it";
  world.TellFocused(true);
  EXPECT_THAT(Planned(), testing::IsEmpty());

  GlobalSettings::instance()->option.systemPushStamina = false;
  world.TellFocused(false);
  EXPECT_THAT(Planned(), testing::Not(testing::Contains(stamina)));
}

} // namespace
