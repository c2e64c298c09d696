/*
 * Moves the client's focus away and back and reads which local notices the device then holds. A
 * lost focus plans the notices, and a regained one empties the list again. Requests sent in
 * between change what the next loss of focus plans, so each test reads the list right after such a
 * step.
 */
#include <gmock/gmock.h>

#include "engine/device/Device.h"
#include "engine/objects/World.h"
#include "game/home/UserManager.h"
#include "game/home/ZunNotificationManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/HomeTop.h"
#include "records/methods/Account.h"
#include "settings/GlobalSettings.h"
#include "tests/pages/PageTest.h"

namespace {

struct NotificationsTest : PageTest {
  // Goes by id because the texts change with the player's settings. The ids keep the order in
  // which the device holds its notices.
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
  // The assertion above has already stopped the test if nothing is planned, so index 0 exists
  // here.
  const std::string before = engine::Device::Current().waitingNotices[0].text;
  EXPECT_NE(before, "") << "somebody tells it";
  world.TellFocused(true);
  EXPECT_THAT(Planned(), testing::IsEmpty());

  SocialsvProtoGen::Send(proto::ChangeUserProfileCardSendData{100300101}, {});
  // The new profile card has to reach the player's data before the next loss of focus, since the
  // text is chosen when the notice is planned.
  Settle();
  world.TellFocused(false);
  EXPECT_NE(engine::Device::Current().waitingNotices[0].text, before) << "by now somebody else does";
  world.TellFocused(true);

  GlobalSettings::instance()->option.systemPushStamina = false;
  world.TellFocused(false);
  // Looks for the one id and not for an empty list, because the switch concerns stamina and other
  // notices may stay.
  EXPECT_THAT(Planned(), testing::Not(testing::Contains(stamina)));
}

TEST_F(NotificationsTest, NobodyHearsOfAPlayerWhoIsDeleted) {
  HaveBeenHome();
  Open<HomeTop>();
  engine::World::Current().TellFocused(false);
  ASSERT_THAT(Planned(), testing::Not(testing::IsEmpty()));
  // Sent while the client is still away: the list has to be emptied by the deletion itself, as no
  // regained focus could do it here.
  SocialsvProtoGen::Send(proto::DeletePlayDataSendData(), {});
  Settle();
  EXPECT_THAT(Planned(), testing::IsEmpty());
}

} // namespace
