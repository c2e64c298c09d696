/*
 * Draws the guild battle's entry in a list. Each update reads the event and the mode afresh from
 * the manager and sets the button, the two marks and the logo from them; the three arguments
 * aren't used.
 */
#include "pages/guild/GuildTopEvenBannerListItem.h"

#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "game/guild/GuildBattleManager.h"
#include "records/player/Events.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildTopEvenBannerListItem, btn_GuildBattle, img_GuildBattle, img_GuildBattleLogo, go_GuildBattleOpen,
                 go_GuildBattleClose, go_GuildBattleBadge)

void GuildTopEvenBannerListItem::UpdateItem(int, int, int) {
  const auto event = GuildBattles().currentEventTopInfo;
  const bool isOpen =
      event && ScheduleSimpleEx::Available(event->schedule) && !SvTime::Available(event->main_schedule.start_time);
  Show(btn_GuildBattle);
  ZunUIUtility::ShowButtonDisable(btn_GuildBattle.Get(), !isOpen);
  Show(go_GuildBattleOpen, isOpen);
  Show(go_GuildBattleClose, !isOpen);
  const auto mode = size_t(GuildBattles().mode());
  // A mode beyond the logos falls back to the first one: with two logos, mode 2 shows logo 0.
  const size_t shown = mode < img_GuildBattleLogo.size() ? mode : 0;
  for (size_t i = 0; i < img_GuildBattleLogo.size(); i++) Show(img_GuildBattleLogo[i], i == shown);
}
