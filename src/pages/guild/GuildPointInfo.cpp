/*
 * Shows the player's guild experience and coins, and hands the experience to the guild.
 * UpdateAddExpButton works out hasNoExp_ and hasPenalty_, and AddExp decides by these two, so the
 * button has to be updated before a press can be judged rightly. UpdateInfo does that too, except
 * in Instant mode.
 */
#include "pages/guild/GuildPointInfo.h"

#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "records/player/Battles.h"
#include "records/player/User.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildPointInfo, txt_DaylyExp, txt_GuildPoint, txt_GuildExp, btn_AddExpButton, go_ExpBase,
                 go_StatusButton, go_PointBase, go_GuildCoin)

void GuildPointInfo::InitInfo() {
  SetText(txt_GuildExp, "0");
  SetText(txt_GuildPoint, "0");
}

void GuildPointInfo::UpdateInfo(GuildTitleMode mode) {
  const bool isInstant = mode == GuildTitleMode::Instant;
  if (!isInstant) {
    const auto given = UserAccount::instance()->GetLimitedPointInfo(LimitedPointType::UserGuildExpNumAddMax, 0);
    constexpr int32_t unknown = 999;
    // Without limit data the text gets 0 and 999.
    SetText(txt_DaylyExp, Words("guild_info", 1, given ? given->point : 0, given ? given->point_max : unknown));
    UpdateAddExpButton(mode);
  }
  SetNumber(txt_GuildPoint, UserAccount::instance()->moneyGuild());
  Show(go_ExpBase, !isInstant);
  Show(go_StatusButton);
  Show(go_GuildCoin);
}

void GuildPointInfo::UpdateAddExpButton(GuildTitleMode mode) {
  if (!GuildManager::isGuildJoined()) return;
  const auto own = GuildManager::guild();
  SetNumber(txt_GuildExp, own->user_guild_exp_point_num);
  // Instant mode counts as having no experience, whatever the number says.
  hasNoExp_ = own->user_guild_exp_point_num < 1 || mode == GuildTitleMode::Instant;
  hasPenalty_ = SvTime::Available(int64_t(own->penalty_time));
  ZunUIUtility::ShowButtonDisable(btn_AddExpButton.Get(), hasNoExp_ || hasPenalty_);
}

void GuildPointInfo::AddExp(const Refused& cb_warning, const Done& given) {
  if (!GuildManager::isGuildJoined()) return;
  // The penalty goes first: with both reasons the player sees text 1, not 3.
  if (hasPenalty_ || hasNoExp_) return ShowBelt("guild_exp", hasPenalty_ ? 1 : 3);
  const auto added = [this, given](const auto&) {
    // The mode is read when the answer comes, not at the press. The numbers are updated before
    // given() runs, so the caller can build on them.
    UpdateInfo(GuildManager::instance()->guildInfoDrawMode);
    GuildManager::instance()->RefreshGuildParam({});
    given();
  };
  GuildManager::instance()->SendAddExpGuildSendData({this, added}, cb_warning);
}
