/*
 * Shows the coins before and after a gift, and works out from the experience gained whether the
 * limit has cut them.
 */
#include "pages/guild/GuildCoinGet.h"

#include "data/player/ServerConstants.h"
#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(GuildCoinGet, txt_Message, txt_Before, txt_After, go_Warning1, go_Warning2)

engine::Task<> GuildCoinGet::OnInitialize(PageEvent& ev) {
  const auto start = ev.Take<GuildCoinGetStart>();
  const int32_t earned =
      GuildRankContainerEx::CalcMoneyGuildNum(GuildRankContainer::instance(), start.oldExp, start.exp - start.oldExp);
  const auto* constants = ServerConstants();
  // Being at the limit isn't enough: with a limit of 10000 and 300 earned, going from 9900 to
  // 10000 is cut, from 9700 to 10000 isn't.
  const bool isCut = constants && start.money >= constants->money_guild_max && start.money - start.oldMoney < earned;
  Show(go_Warning1, isCut);
  Show(go_Warning2, !isCut);
  SetNumber(txt_Before, start.oldMoney);
  SetNumber(txt_After, start.money);
  SetText(txt_Message, Words("guild_get_jc_coin", 1));
  return {};
}
