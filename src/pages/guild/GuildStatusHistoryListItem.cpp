/*
 * Fills one row of a guild's event history with the event's name, schedule, banner and the guild's
 * place. Name, schedule and banner come as lists that may be empty, and the first entry is used.
 */
#include "pages/guild/GuildStatusHistoryListItem.h"

#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "records/methods/Guilds.h"
#include "shared/icons/RankLabel.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildStatusHistoryListItem, txt_EventName, txt_Schedule, btn_RankingButton, img_EventLogo, go_Ranking,
                 img_Ranking, txt_Rank, rankingLabels)

void GuildStatusHistoryListItem::ShowEvent(const proto::GuildPlayRankingInfo& event) {
  const auto date = [](int64_t time) { return UnixTime::FromUnixTime(time).ToText(Words("guild_time", 12)); };
  // The page with the event's ranking takes this number as the place in play_rankings, so the rows
  // must keep that order.
  btn_RankingButton->clickEventID = nowIndex;
  if (!event.event_name.empty()) SetText(txt_EventName, event.event_name[0]);
  if (!event.main_schedule.empty()) {
    const cache::ScheduleSimple& schedule = event.main_schedule[0];
    SetText(txt_Schedule, Words("event_information_schedule", 1, date(schedule.open_time), date(schedule.close_time)));
  }
  if (!event.imageid.empty()) {
    ShowRowPicture(img_EventLogo, LoadSupportUtility::GetEventTopBigBannerAssetPath(event.imageid[0]));
  }
  // Places count from 1. With a rank of 0 the whole ranking part is hidden and no label is chosen.
  Show(go_Ranking, event.rank >= 1);
  if (event.rank >= 1) ShowRankLabel(img_Ranking, rankingLabels, event.rank);
  SetText(txt_Rank, Words("arena", 1, event.rank));
}
