// Stamina for gems. It gets dearer with each purchase of a day.
#include "game/quests/CoopPrices.h"
#include "records/methods/Account.h"
#include "records/methods/Competitions.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/Days.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Points.h"

namespace servers {
namespace {

// How many were bought today, for one more: refuses when that isn't possible.
int32_t CountPurchase(SocialTurn& turn, LimitedPointType type) {
  // The point here is what is left of today's purchases, so it falls by one with each. The result
  // comes from the values read before AddPoint and leaves out the purchase being made: with 3 of 5
  // left it is 2.
  const proto::UserLimitedPointInfo left = FindPoint(turn, type, 0);
  if (left.point < 1) Refuse(SvErr::Generic, "今日はもう回復できません。");
  AddPoint(turn, type, 0, -1);
  return left.point_max - left.point;
}

proto::HealStaminaPayPointReceiveData HealStaminaPayPoint(SocialTurn& turn,
                                                          const proto::HealStaminaPayPointSendData& request) {
  constexpr int32_t healed = 120;
  // This goes before CountPurchase, so that a request from before the change of day uses up none
  // of the new day's purchases.
  if (IsFirstOfDay(turn)) return {{HealStaminaPayPointCancelReason::DateChange}};
  const int32_t number = CountPurchase(turn, LimitedPointType::StaminaHeal) + 1;
  const proto::ServerConstInfo& of = turn.Constants();
  int32_t price = of.stamina_heal_need_pay_point1;
  // A later match replaces an earlier one, so the counts must rise from count2 to count4. If they
  // were 2, 4 and 6, the 5th purchase would pass the first two and cost
  // stamina_heal_need_pay_point3.
  for (const auto& [first, dearer] : {std::pair(of.stamina_heal_count2, of.stamina_heal_need_pay_point2),
                                      std::pair(of.stamina_heal_count3, of.stamina_heal_need_pay_point3),
                                      std::pair(of.stamina_heal_count4, of.stamina_heal_need_pay_point4)}) {
    if (number >= first) price = dearer;
  }
  PayPoints(turn, price, request.pay_point, "スタミナの回復");
  cache::RewardSimple stamina{RewardType::Stamina, 0, healed};
  // Give returns its problem instead of refusing, so it has to be checked here.
  if (const SvErr problem = Give(turn, stamina); problem != SvErr::None) Refuse(problem);
  return {};
}

proto::BuyCoopStaminaReceiveData BuyCoopStamina(SocialTurn& turn, const proto::BuyCoopStaminaSendData& request) {
  if (IsFirstOfDay(turn)) return {{HealCoopStaminaPayPointCancelReason::DateChange}};
  // Without the 1 that HealStaminaPayPoint adds: CoopStaminaPrice takes the purchases made before,
  // 0 for the first.
  const int32_t bought = CountPurchase(turn, LimitedPointType::CoopStaminaBuyCount);
  PayPoints(turn, CoopStaminaPrice(turn.Constants(), bought), request.pay_point, "協力スタミナ");
  const proto::UserLimitedPointInfo stamina = FindPoint(turn, LimitedPointType::CoopStaminaPurchase, 0);
  // A unit must fit as a whole. If it were 30 and the maximum 100, a player with 80 would be
  // refused, not filled up to 100.
  if (stamina.point + coopStaminaUnit > stamina.point_max) Refuse(SvErr::UserLimitedPointStaminaOver);
  AddPoint(turn, LimitedPointType::CoopStaminaPurchase, 0, coopStaminaUnit);
  return {};
}

// The handlers have no name outside this file, so a new one has to be listed here to be reached.
const SocialMethods stamina{answers<HealStaminaPayPoint>, answers<BuyCoopStamina>};

} // namespace
} // namespace servers
