// Home: what is new whenever the player comes there.
#include "records/methods/Home.h"

#include "records/methods/OfficeWork.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/ContentFiles.h"
#include "servers/rules/Days.h"
#include "servers/rules/Gachas.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/LoginBonuses.h"
#include "servers/rules/Points.h"
#include "servers/rules/Store.h"

namespace servers {
namespace {

constexpr int32_t lamps = 5;
constexpr const char* seenHome = "home"; // a client that has heard GetHome's reply goes on with GetHome2

void TellBanners(SocialTurn& turn, proto::GetHomeReceiveData& home) {
  const std::string& web = turn.common.addresses.web;
  for (HomeBanner& banner : turn.common.content.Read<Banners>("home").banners) {
    if (banner.seasonid != 0 && !std::ranges::count(home.seasonids, banner.seasonid)) continue;
    banner.image_url.insert(0, web);
    for (std::string& page : banner.open_url) page.insert(0, web);
    home.banners.push_back(std::move(banner));
  }
  turn.Notes(); // the badges of the menus go with them
}

// Three months each, spring from March on. In the last week of the year the lamps have their festival.
std::vector<int32_t> Seasons(int32_t month, int32_t day) {
  std::vector<int32_t> seasons{(month + 9) % 12 / 3 + 1};
  if (month == 12 && day >= 25) seasons.push_back(lamps);
  return seasons;
}

proto::GetHomeReceiveData GetHome(SocialTurn& turn, const proto::GetHomeSendData& request) {
  proto::GetHomeReceiveData home;
  turn.player->last_home_time = turn.Now();
  const int32_t today = GameDay(turn, turn.Now()), former = std::exchange(turn.player->home_day, today);
  const bool isNewDay = former != 0 && former != today;
  home.date_changed = {isNewDay};
  // The answer may have been lost, or the game closed, before home had opened.
  const bool isNewStart = !request.is_logined_first.empty() && request.is_logined_first[0] != 0;
  home.login_bonuses = ReceiveLoginBonuses(turn, isNewStart && LastTold(turn, seenHome) != today);
  home.gacha_point_resets = TakeMedalResets(turn);
  const engine::DateTime now = ClockTime(turn);
  home.seasonids = Seasons(now.Month(), now.Day());
  home.mission_expired_reward = std::exchange(turn.player->expired_rewards, {});
  if (isNewDay) TellNewDay(turn, home, today - former);
  TellBanners(turn, home);
  HomeNews<proto::GetHomeReceiveData>::TellAll(turn, home);
  TellStore(turn, home, former);
  return home;
}

proto::GetHome2ReceiveData GetHome2(SocialTurn& turn, const proto::GetHome2SendData&) {
  proto::GetHome2ReceiveData home;
  IsNews(turn, seenHome, turn.player->day);
  HomeNews<proto::GetHome2ReceiveData>::TellAll(turn, home);
  TellLongerPasses(turn, home);
  return home;
}

// What the office has made goes to the player's own stamina.
proto::ReceiveOfficeRoomStaminaReceiveData ReceiveOfficeRoomStamina(SocialTurn& turn,
                                                                    const proto::ReceiveOfficeRoomStaminaSendData&) {
  const auto take = [&turn](LimitedPointType type) {
    const int32_t point = PointNow(turn, FindPoint(turn, type, 0));
    if (point > 0) AddPoint(turn, type, 0, -point);
    return point;
  };
  const int32_t normal = take(LimitedPointType::OfficeRoomStaminaNormal);
  const int32_t pass = take(LimitedPointType::OfficeRoomStaminaPurchase);
  if (PointNow(turn, FindPoint(turn, LimitedPointType::Stamina, 0)) + normal + pass >
      turn.Constants().stamina_point_max) {
    Refuse(SvErr::UserLimitedPointStaminaOver);
  }
  if (normal + pass > 0) AddPoint(turn, LimitedPointType::Stamina, 0, normal + pass);
  return {normal, pass};
}

const SocialMethods home{answers<GetHome>, answers<GetHome2>, answers<ReceiveOfficeRoomStamina>};

} // namespace
} // namespace servers
