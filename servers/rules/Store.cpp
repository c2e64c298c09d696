/*
 * Shows a player the store as it is now, delivers what was bought, and tells offers and ending
 * passes at home. StoreLineups reads the content anew and fills in this turn's times, the
 * purchases so far and what remains; the other methods work on lineups filled in that way. Deliver
 * wants one from before the purchase, because it reckons the new count and the bonus from its
 * numbers. TellStore looks at what the home answer already holds, so other news has to be put
 * there first.
 */
#include "Store.h"

#include <algorithm>
#include <chrono>

#include "data/tables/ShopTables.h"
#include "records/methods/Home.h"
#include "records/methods/Shops.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Points.h"

namespace servers {
namespace {

using Lineup = proto::PurchaseShopLineupOneInfo;
// CountPurchase stores under this type and StoreLineups reads it back, both with the lineup's id.
constexpr auto countOfLineup = LimitedPointType::PaypointShopLineupBuyCount;

// One reward of that kind in one product is enough; a purchase item without a row counts as none.
bool IsDailyPass(const SocialTurn& turn, const Lineup& lineup) {
  return std::ranges::any_of(lineup.purchase_product, [&](const proto::PurchaseProductInfo& product) {
    return std::ranges::any_of(product.rewards, [&](const cache::RewardSimple& reward) {
      if (reward.type != RewardType::PurchaseItem) return false;
      const auto row = turn.Table<PurchaseItemContainer>().Get(reward.id);
      return row && row->seasonPassType == SeasonPassType::DailyMission;
    });
  });
}

// Days are counted as sys_days does, from 1 January 1970. The step by a month crosses the year:
// any day of December gives 1 January.
int32_t FirstDayOfNextMonth(int32_t day) {
  using namespace std::chrono;
  const year_month_day date{sys_days(days(day))};
  return int32_t(sys_days((date.year() / date.month() + months(1)) / 1).time_since_epoch().count());
}

// When the player may buy it again; 0 for never. What comes back with its turn begins anew then.
int64_t EndOfCount(const SocialTurn& turn, const Lineup& lineup) {
  const int32_t today = GameDay(turn, turn.Now());
  const auto interval =
      lineup.buy_count_interval_type.empty() ? LimitedPointIntervalType::None : lineup.buy_count_interval_type[0];
  // 0 stands for no end until one is found; after that the earliest wins. A monthly lineup whose
  // schedule ends on the 20th ends then, and without a schedule on the 1st of the next month.
  int64_t end = lineup.schedule.empty() ? 0 : lineup.schedule[0].end_time;
  const auto endWith = [&](int32_t day) {
    const int64_t time = StartOfDay(turn, day);
    end = end == 0 ? time : std::min(end, time);
  };
  if (interval == LimitedPointIntervalType::Daily) endWith(today + 1);
  if (interval == LimitedPointIntervalType::Weekly) endWith(NextWeek(today));
  if (interval == LimitedPointIntervalType::Monthly) endWith(FirstDayOfNextMonth(today));
  return end;
}

void CountPurchase(SocialTurn& turn, const Lineup& lineup) {
  // One entry for each purchase, also without a limit: StoreLineups gets buy_count by counting
  // them.
  turn.player->store.bought.push_back(lineup.id);
  if (lineup.remain_num.empty()) return;
  // The point is what remains, not what was bought: 3 left before this purchase are stored as 2.
  turn.Put(proto::UserLimitedPointInfo{.type = countOfLineup,
                                       .id = lineup.id,
                                       .point = std::max(lineup.remain_num[0] - 1, 0),
                                       .point_next_time = uint32_t(EndOfCount(turn, lineup)),
                                       .point_max = lineup.num_max.empty() ? 0 : lineup.num_max[0]});
}

// Each step counts some purchases on from the one before; one that counts none is for all that follow.
std::vector<cache::RewardSimple> BonusOf(const Lineup& lineup, int32_t purchase) {
  int32_t reached = 0;
  for (const proto::PurchaseShopBonusInfo& bonus : lineup.bonus_infos) {
    // With the steps 1, 2 and 0, purchase 1 gets the first bonus, purchase 2 none, purchase 3 the
    // second, and all from purchase 4 on get the third.
    reached += bonus.switch_count;
    const bool isForAll = bonus.switch_count == 0 && purchase > reached;
    if (isForAll || (bonus.switch_count > 0 && purchase == reached)) return bonus.bonus_rewards;
  }
  return {};
}

// Passes for an event last until the next one: what they bring can be received when they are no longer on offer.
void EndPassesWith(SocialTurn& turn, const Lineup& lineup, const std::vector<cache::RewardSimple>& rewards) {
  // The schedule that StoreLineups makes for a reset sets just an end, so it doesn't make the
  // lineup one of an event.
  const bool isOfEvent = !lineup.schedule.empty() && lineup.schedule[0].start_time != 0;
  if (!isOfEvent) return;
  const auto end = uint32_t(StartOfDay(turn, FirstDayOfNextTurn(turn, "Store", lineup.id, GameDay(turn, turn.Now()))));
  for (const cache::RewardSimple& reward : rewards) {
    // Looks among what the player owns, so Grant has to come first.
    auto pass =
        reward.type == RewardType::PurchaseItem ? turn.Find<proto::UserPurchaseItemInfo>(reward.id) : std::nullopt;
    if (!pass || pass->limit_time.empty()) continue;
    // Can shorten a pass but not lengthen it.
    pass->limit_time[0] = std::min(pass->limit_time[0], end);
    turn.Put(*pass);
  }
}

// One a day, that which waits longest; none to who has just begun to play.
void TellOffer(SocialTurn& turn, proto::GetHomeReceiveData& home) {
  constexpr int32_t firstDays = 4;
  // With an arrival on day 100, day 103 still brings nothing and day 104 may bring the first
  // offer.
  if (turn.player->home_day - LastTold(turn, arrival) < firstDays) return;
  std::vector<int32_t>& offered = turn.player->store.offered;
  // Not a time but the place in offered, where the one told longest ago stands first.
  const auto lastTime = [&](const Lineup& lineup) { // -1 for never
    const auto found = std::ranges::find(offered, lineup.id);
    return found != offered.end() ? found - offered.begin() : -1;
  };
  std::vector<Lineup> lineups = StoreLineups(turn);
  std::erase_if(lineups, [&](const Lineup& lineup) {
    if (lineup.popup_info.empty() || !CanBuy(turn, lineup)) return true;
    return lineup.popup_info[0].home_popup_type == HomePopupType::OnlyOnce && lastTime(lineup) >= 0;
  });
  // Those never offered have -1 and come first; among equals the order of the store decides.
  const auto next = std::ranges::min_element(lineups, {}, lastTime);
  if (next == lineups.end()) return;
  // Moves the id to the end and keeps it there once, so that places still tell the order: {7, 3,
  // 9} becomes {3, 9, 7} after 7 was offered.
  std::erase(offered, next->id);
  offered.push_back(next->id);
  home.sale_lineups = {*next};
}

// What has ended is told once, and gone.
void TellEndingPasses(SocialTurn& turn, proto::GetHomeReceiveData& home, bool isNewDay) {
  using enum SeasonPassExpiredNotifyType;
  constexpr int64_t soon = 3 * 24 * 60 * 60;
  // Goes over a copy, since passes are removed on the way.
  for (const proto::UserPurchaseItemInfo& pass : std::vector(turn.All<proto::UserPurchaseItemInfo>())) {
    // A pass without a limit gets one second more than soon, so it is neither over nor ending.
    const int64_t left = pass.limit_time.empty() ? soon + 1 : pass.limit_time[0] - turn.Now();
    // The end is told at whichever visit finds it, the warning just on a new day, so on up to
    // three days it may come again.
    const bool isOver = left <= 0, isEnding = left <= soon && isNewDay;
    // Done before the kind is checked: other purchase items that have run out go as well, but
    // without a word.
    if (isOver) turn.Remove<proto::UserPurchaseItemInfo>(pass.purchase_itemid);
    const auto row = turn.Table<PurchaseItemContainer>().Get(pass.purchase_itemid);
    if (!row || row->purchaseItemType != PurchaseItemType::SeasonPass || !(isOver || isEnding)) continue;
    home.season_pass_expired_notifies.push_back({pass.purchase_itemid, isOver ? Expired : ExpiredSoon});
  }
}

} // namespace

std::vector<Lineup> StoreLineups(const SocialTurn& turn) {
  auto lineups = turn.common.content.Read<proto::GetPurchaseShopLineupReceiveData>("store").lineups;
  for (Lineup& lineup : lineups) {
    // Has to come before EndOfCount, which reads the schedule moved here.
    MoveToThisTurn(turn, lineup, "Store", lineup.id);
    lineup.buy_count = int32_t(std::ranges::count(turn.player->store.bought, lineup.id));
    const auto count = turn.Find<proto::UserLimitedPointInfo>(countOfLineup, lineup.id);
    // Before the first purchase nothing is stored, and the number from the content stands.
    if (count && !lineup.remain_num.empty()) lineup.remain_num[0] = PointNow(turn, *count);
    // A schedule of its own is left as it is; without one, the next reset is shown as the
    // deadline.
    if (const int64_t end = EndOfCount(turn, lineup); end != 0 && lineup.schedule.empty()) {
      lineup.schedule = {{.end_time = end}}; // then it can be bought again
      lineup.deadline_show_type = {PurchaseDeadlineShowType::Reset};
    }
    if (IsDailyPass(turn, lineup)) lineup.missionpass_mission_info = {{MissionsOfDailyPass(turn)}};
  }
  return lineups;
}

std::optional<Lineup> FindStoreLineup(const SocialTurn& turn, int32_t lineupid) {
  const std::vector<Lineup> lineups = StoreLineups(turn);
  const auto found = std::ranges::find(lineups, lineupid, &Lineup::id);
  return found != lineups.end() ? std::optional(*found) : std::nullopt;
}

// An empty remain_num means no limit. The lineup should come from StoreLineups, as the bare
// content doesn't know what the player has bought.
bool CanBuy(const SocialTurn& turn, const Lineup& lineup) {
  const bool isClosed = !lineup.is_close.empty() && lineup.is_close[0] == 1;
  const bool isRunning = lineup.schedule.empty() || IsRunning(turn, lineup.schedule[0]);
  return !isClosed && isRunning && (lineup.remain_num.empty() || lineup.remain_num[0] > 0);
}

void Deliver(SocialTurn& turn, const Lineup& lineup) {
  for (const proto::PurchaseProductInfo& product : lineup.purchase_product) {
    // Read anew for each product and put back before Grant, so that an old copy can't overwrite
    // what Grant may change in the user.
    auto user = turn.Find<proto::UserInfo>().value();
    user.paypoint_googleplay += product.product_type_num;
    user.paypoint_googleplay_free += product.free_product_type_num;
    turn.Put(user);
    NotePoints(turn, lineup.name, product.product_type_num + product.free_product_type_num);
    Grant(turn, product.rewards);
    EndPassesWith(turn, lineup, product.rewards);
  }
  for (const proto::PaypointProductInfo& product : lineup.paypoint_product) {
    Grant(turn, product.rewards);
    EndPassesWith(turn, lineup, product.rewards);
  }
  CountPurchase(turn, lineup);
  // buy_count is still from before this purchase: with 4 bought, the bonus is that of the fifth.
  Grant(turn, BonusOf(lineup, lineup.buy_count + 1));
}

void TellStore(SocialTurn& turn, proto::GetHomeReceiveData& home, int32_t formerDay) {
  const bool isNewDay = formerDay != 0 && turn.player->home_day != formerDay;
  const bool isQuiet = home.info.empty() && home.notices.empty(); // one thing a day is enough
  if (isNewDay && isQuiet) TellOffer(turn, home);
  // Not bound to a new day or to quiet, since passes that are over have to go at any visit.
  TellEndingPasses(turn, home, isNewDay);
}

// Empties the player's list while handing it over, so an entry is told once.
void TellLongerPasses(SocialTurn& turn, proto::GetHome2ReceiveData& home) {
  home.purchase_item_cover_infos = std::exchange(turn.player->store.longer_passes, {});
}

} // namespace servers
