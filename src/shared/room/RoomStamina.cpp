/*
 * Shows the stamina waiting in the room, has the server hand it over and tells the player what
 * came. Initialize copies the waiting amounts of both kinds into normal_point_ and pass_point_,
 * and the button and the limit check in GetStamina work from these copies. After the reply
 * ShowResult plays a reaction, opens the result page, and takes the received amounts off the
 * copies when that page closes.
 */
#include "shared/room/RoomStamina.h"

#include "data/player/ServerConstants.h"
#include "data/tables/ShopTables.h"
#include "data/tables/TextTables.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/OfficeWork.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "shared/room/RoomCharaManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(RoomStamina, go_Base, swt_Status)

namespace {

// A type for which there is no info counts as 0.
int32_t WaitingPoint(LimitedPointType type) {
  const auto info = UserManager::instance()->GetLimitedPointInfo(type, 0);
  return info ? info->point : 0;
}

bool HasPass() {
  return !HomeManager::IsExpiredSeasonPass(SeasonPassType::QuorinCity);
}

} // namespace

void RoomStamina::Initialize() {
  normal_point_ = WaitingPoint(LimitedPointType::OfficeRoomStaminaNormal);
  pass_point_ = WaitingPoint(LimitedPointType::OfficeRoomStaminaPurchase);
  // A tutorial may show the room without anybody at home.
  const auto tutorials = TutorialManager::instance();
  const auto charas = RoomCharaManager::instance();
  // In such a room the button stays hidden even if points wait.
  const bool isTutorialRoom = tutorials && tutorials->isPlayTutorial() && charas && !charas->Find(2);
  Show(go_Base, !isTutorialRoom && normal_point_ + pass_point_ > 0);
  const int status = !HasPass() ? 0 : normal_point_ == 0 && pass_point_ > 0 ? 1 : 2;
  swt_Status->SetCurrentIndex(status);
}

void RoomStamina::GetStamina(PageBase& page) {
  const auto* constants = ServerConstants();
  if (!constants) return;
  // Reaching the limit exactly is allowed: with a limit of 100 and 90 in hand, 6 + 4 goes through,
  // while 6 + 5 makes 101 and only shows the belt.
  if (constants->stamina_point_max < UserManager::instance()->stamina() + normal_point_ + pass_point_) {
    return ShowBelt("room_stamina", 7);
  }
  // Both handlers carry a copy of the hold, so the page stays busy until the request has let go of
  // them, whether it succeeds or fails.
  const engine::Hold busy = page.HoldBusy();
  const auto receive = [this, page = engine::Ref<PageBase>(&page),
                        busy](const std::shared_ptr<proto::ReceiveOfficeRoomStaminaReceiveData>& reply) {
    const int32_t normal = reply->receive_stamina_normal, pass = reply->receive_stamina_purchase;
    if (normal + pass > 0) StartTask(ShowResult(page, normal, pass));
  };
  SocialsvProtoGen::Send(
      proto::ReceiveOfficeRoomStaminaSendData(), {this, receive},
      {this, [busy](int64_t, const std::string& text) { PageManager::instance()->OpenSystemMessage(text); }});
}

// Somebody says thanks first.
engine::Task<> RoomStamina::ShowResult(engine::Ref<PageBase> page, int32_t normal, int32_t pass) {
  const auto charas = RoomCharaManager::instance();
  if (charas && charas->React(RoomCharaReaction::ReactIDGetStamina, RoomCharaManager::ReactType::AdvInstantAutoEnd)) {
    const engine::Hold busy = page->HoldBusy();
    co_await engine::Until([charas] { return !charas || !charas->isReacting(); });
  }
  const auto closed = [this, normal, pass](PageEvent&) {
    // The copies may be older than the reply. If 30 were noted and 35 came, only 30 are taken off,
    // so the rest is 0 and not -5.
    normal_point_ -= std::min(normal, normal_point_);
    pass_point_ -= std::min(pass, pass_point_);
    Show(go_Base, normal_point_ + pass_point_ > 0);
    swt_Status->SetCurrentIndex(HasPass());
  };
  PageManager::instance()->OpenSystemPage(
      "RoomStaminaGet", {this, closed},
      {.strings = {Words("room_stamina", 2)}, .objects = {Words("room_stamina", 1), normal, pass}});
}
