/*
 * Picks the gem price of the next stamina unit out of ten prices set by the server.
 */
#include "game/quests/CoopPrices.h"

#include <algorithm>

#include "records/player/ServerConst.h"

int32_t CoopStaminaPrice(const proto::ServerConstInfo& of, int32_t bought) {
  const int32_t prices[] = {of.coop_stamina_buy_pay_point1, of.coop_stamina_buy_pay_point2,
                            of.coop_stamina_buy_pay_point3, of.coop_stamina_buy_pay_point4,
                            of.coop_stamina_buy_pay_point5, of.coop_stamina_buy_pay_point6,
                            of.coop_stamina_buy_pay_point7, of.coop_stamina_buy_pay_point8,
                            of.coop_stamina_buy_pay_point9, of.coop_stamina_buy_pay_point10};
  // The count is the index: 0 gives the first price and 9 the tenth. A count of 12 is clamped to
  // 9.
  return prices[std::clamp<int32_t>(bought, 0, int32_t(std::size(prices)) - 1)];
}
