/*
 * Fills the notices from data the manager already holds. Those about the guild's rank read it from
 * the top data, and the two with a gauge share ShowRate. The notice of a new difficulty uses up
 * one entry of the manager's list each time it opens, so several entries need several openings.
 * The team notice works from the event's schedule and the server's time instead.
 */
#include "pages/recapture/RecaptureBattleNotices.h"

#include "data/tables/RecaptureTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/recapture/RecaptureBattleRateGauge.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "shared/dialogs/FrontEffect.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"

using namespace GetEventRecaptureBattleTopReceiveDataEx;

COMPONENT_FIELDS(RecaptureBattleRateNotice, Gauge)
COMPONENT_FIELDS(RecaptureBattleRateMaxNotice, FX_NAME, SE_NAME, Gauge, rt_EFAnchor)
COMPONENT_FIELDS(RecaptureBattleDrinkNotice, txt_PrevRank, txt_Rank)
COMPONENT_FIELDS(RecaptureBattleOpenDifficultyNotice, go_RewardIcons, txt_Title, txt_RewardMessage)
COMPONENT_FIELDS(RecaptureBattleTeamNotice, txt_Message)

namespace {

std::shared_ptr<RecaptureBattleManager::TopData> Top() {
  return RecaptureBattleManager::instance()->topData;
}

void ShowRate(const engine::Ref<RecaptureBattleRateGauge>& gauge) {
  // Without top data the gauge stays as it is. Initialize gives it the totals each rank needs, and
  // only then is the current rate set.
  if (!gauge || !Top()) return;
  gauge->Initialize(Top()->guild_stamina_trade_rank_need_total_gauge);
  gauge->Set(GetRate(*Top()));
}

} // namespace

engine::Task<> RecaptureBattleRateNotice::OnInitialize(PageEvent& ev) {
  // The base is called before the message is set, so whatever it writes during that call is
  // replaced. Its task still goes back to the caller.
  engine::Task<> base = CommonDialog::OnInitialize(ev);
  ShowRate(Gauge);
  if (Top()) SetText(txt_Message, Words("recapture_battle_ratenotice", 1, GetRank(*Top())));
  return base;
}

engine::Task<> RecaptureBattleRateMaxNotice::OnInitialize(PageEvent& ev) {
  ShowRate(Gauge);
  return CommonDialog::OnInitialize(ev);
}

void RecaptureBattleRateMaxNotice::OnPageStart() {
  // Effect and sound are started without waiting, so the dialog's own start follows at once.
  StartTask(PlayFrontEffect(FX_NAME, &rt_EFAnchor->Object()));
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(SE_NAME);
  CommonDialog::OnPageStart();
}

engine::Task<> RecaptureBattleDrinkNotice::OnInitialize(PageEvent& ev) {
  if (Top()) {
    SetNumber(txt_PrevRank, GetPrevRank(*Top()));
    SetNumber(txt_Rank, GetRank(*Top()));
  }
  return CommonDialog::OnInitialize(ev);
}

engine::Task<> RecaptureBattleOpenDifficultyNotice::OnInitialize(PageEvent&) {
  auto& places = RecaptureBattleManager::instance()->difficultyNoticeLocationList;
  if (!places.empty() && Top()) {
    // The number is copied out before the erase, which may release the last hold on the place.
    const int32_t number = places.front()->location_base.number;
    places.erase(places.begin());
    const auto row = RecaptureBattleMapObjectContainerEx::Get(RecaptureBattleMapObjectContainer::instance(),
                                                              Top()->recapture_battle.map_layoutid, number);
    // A place without a row on the map counts as the first. The first shows icon 0 with texts 1
    // and 2; any other hides icon 0, shows the rest and uses texts 3 and 4.
    const bool isFirst = !row || row->param2 == 1;
    for (size_t i = 0; i < go_RewardIcons.size(); i++) Show(go_RewardIcons[i], (i == 0) == isFirst);
    SetText(txt_Title, Words("recapture_battle_open_notice", isFirst ? 1 : 3));
    SetText(txt_RewardMessage, Words("recapture_battle_open_notice", isFirst ? 2 : 4));
  }
  return {};
}

// On the last day they don't come back: then it says when the event ends.
engine::Task<> RecaptureBattleTeamNotice::OnInitialize(PageEvent&) {
  std::string message;
  if (const auto& event = RecaptureBattleManager::instance()->recaptureBattleCache) {
    const auto& played = event->main_schedule;
    const engine::DateTime nextDay = SvTime::GetDateEndTime(SvTime::Now());
    const engine::DateTime end = UnixTime::FromUnixTime(played.end_time);
    // An end_time of 0 means no known end, so it never makes this the last day. If the day ends at
    // midnight, an event ending at 22:00 tonight shows 22:00, and one ending tomorrow at noon
    // shows midnight. An end exactly at midnight counts as the last day too.
    const bool isLastDay = played.end_time > 0 && end <= nextDay;
    const engine::DateTime time = isLastDay ? end : nextDay;
    // The weekday comes in last: the pattern of a date would read its letters.
    const std::string date = time.ToText(Words("recapture_battle_team_notice", isLastDay ? 2 : 1));
    message = engine::Format(date, Words("day_of_week", time.DayOfWeek()));
  }
  // Without an event in the cache this clears the text.
  SetText(txt_Message, message);
  return {};
}
