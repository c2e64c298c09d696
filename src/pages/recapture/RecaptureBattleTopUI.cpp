/*
 * Draws the panel for the whole event from what the recapture manager holds: the time left, rank
 * and gauge, rankings, teams and the log. UpdateUI redraws it all, but does nothing until both
 * topData and the event are there, and some of the methods it calls rely on that check. OnFrame
 * renews only the clock. The drink message is opened by a static method that needs no panel, and
 * each log row turns one record into a sentence and its age.
 */
#include "pages/recapture/RecaptureBattleTopUI.h"

#include <algorithm>

#include "core/collections/ItemAt.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/home/UserManager.h"
#include "game/missions/MissionManager.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/recapture/RecaptureBattleRateGauge.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"

DESCRIPTION_OF(RecaptureBattleTopUI::SchedualGroup, go_Obj, txt_Term, txt_Day, txt_RemainTime)
DESCRIPTION_OF(RecaptureBattleTopUI::RankGroup, go_Obj, txt_Rank)
DESCRIPTION_OF(RecaptureBattleTopUI::RateGroup, go_Obj, txt_NextRate, Gauge)
DESCRIPTION_OF(RecaptureBattleTopUI::TeamGroup, go_Obj, txt_TeamNum, clr_Nums, go_lines, go_lamp01s, go_lamp02s,
               go_Overlays)
DESCRIPTION_OF(RecaptureBattleTopUI::LogGroup, go_Obj, lst_LogList, go_Blank)
COMPONENT_FIELDS(RecaptureBattleTopUI, img_Logo, grp_Schedual, grp_Rank, grp_Rate, grp_Team, grp_Log, go_RefreshButton,
                 go_RecaptureBonusButton, go_GuildBadge, go_TotalRanking, txt_TotalRanking, txt_GroupRanking,
                 go_LetsRanking, go_MissionBadge, go_MissionBadge2, txt_MissionBadgeNum, txt_EventPoint)
COMPONENT_FIELDS(RecaptureBattleLogSimpleListItem, txt_Message, txt_Time)

void RecaptureBattleTopUI::UpdateUI() {
  const auto& event = Recapture().recaptureBattleCache;
  const bool isOpenNow = Recapture().isOpen();
  // Guards the whole redraw. UpdateRank reads topData without a check of its own, so it must not
  // be called ahead of this line.
  if (!Recapture().topData || !event) return;
  ::Show(grp_Schedual.go_Obj, isOpenNow);
  SetText(grp_Schedual.txt_Term,
          isOpenNow ? ScheduleSimpleEx::GetTermString(event->main_schedule, false) : ::Words("recapture_battle", 11));
  // Has to come after the schedule group is shown or hidden, because UpdateTime returns at once
  // while that group is inactive.
  UpdateTime();
  UpdateRank();
  UpdateRankings();
  UpdateTeam();
  UpdateLog();
  ::Show(go_GuildBadge, Recapture().isNewChat());
  MissionManager::SetBadgeEvent(event->event_topid, {go_MissionBadge, go_MissionBadge2, txt_MissionBadgeNum});
  ShowPicture(img_Logo, LoadSupportUtility::GetEventTopBigBannerAssetPath(event->imageid));
  SetNumber(txt_EventPoint, UserManager::instance()->GetMoney(RewardType::MoneyEventPoint, event->event_topid));
  ::Show(go_RefreshButton, isOpenNow);
  ::Show(go_RecaptureBonusButton, isOpenNow);
}

void RecaptureBattleTopUI::OnFrame() {
  // isOpen is the panel's own member here, not the manager's isOpen(), which tells whether the
  // event is running.
  if (isOpen) UpdateTime();
}

void RecaptureBattleTopUI::UpdateTime() const {
  const auto& event = Recapture().recaptureBattleCache;
  // Checked again because OnFrame comes here directly, perhaps before there is an event.
  if (!event || !grp_Schedual.go_Obj || !grp_Schedual.go_Obj->IsActive()) return;
  int64_t left = 0;
  if (Recapture().isOpen()) {
    const int64_t now = UnixTime::Now();
    SetText(grp_Schedual.txt_Day, ::Words("recapture_battle", 10, Recapture().DayOf(now)));
    left = SvTime::GetRemainDateChangeTime();
    // An end_time of 0 or less sets no limit. With 18000 seconds to the change of day and 7200 to
    // the end of the event, 7200 is shown.
    const int64_t end = event->main_schedule.end_time;
    if (end > 0) left = std::min(left, end - now); // the last day ends with the event, before the others do
  }
  // left is still 0 when the event is closed, and an end that has just passed would make it
  // negative; both are shown as 0.
  SetText(grp_Schedual.txt_RemainTime,
          TimeSpanEx::GetLimitTermString(std::chrono::seconds(std::max<int64_t>(left, 0))));
}

// At the highest one there is nothing left to light: the ranking of all guilds stands in its place.
void RecaptureBattleTopUI::UpdateRank() const {
  using namespace GetEventRecaptureBattleTopReceiveDataEx;
  const auto& top = *Recapture().topData;
  const int32_t rank = GetRank(top);
  // With a highest rank of 5, rank 4 still shows the gauge and rank 5 shows the total ranking
  // instead.
  const bool isRising = rank < GetRankMax(top);
  SetNumber(grp_Rank.txt_Rank, rank);
  if (isRising && grp_Rate.Gauge) {
    // The gauge must know what each rank needs before Set can place the current rate on it.
    grp_Rate.Gauge->Initialize(top.guild_stamina_trade_rank_need_total_gauge);
    grp_Rate.Gauge->Set(GetRate(top));
  }
  // Also written at the highest rank, where rank + 1 doesn't exist; the group around it is hidden
  // then, so nobody sees it.
  SetText(grp_Rate.txt_NextRate, ::Words("recapture_battle", 2, rank + 1, GetNextRankNeedRate(top, rank)));
  ::Show(grp_Rate.go_Obj, isRising);
  ::Show(go_TotalRanking, !isRising);
}

void RecaptureBattleTopUI::UpdateRankings() const {
  const std::string none = ::Words("recapture_battle_ranking", 0);
  const auto& group = Recapture().groupRankingInfo;
  const auto& total = Recapture().totalRankingInfo;
  // group is only read once isJoinGroupRanking() has said yes, so that answer must imply a ranking
  // with at least one entry in ranking_rank. The total ranking below leans on isJoinTotalRanking()
  // in the same way.
  SetText(txt_GroupRanking,
          Recapture().isJoinGroupRanking()
              ? ::Words("recapture_battle_ranking", 1, group->ranking_rank[0], int32_t(group->ranking_users.size()))
              : none);
  SetText(txt_TotalRanking,
          Recapture().isJoinTotalRanking() ? ::Words("recapture_battle_ranking", 2, total->ranking_rank[0]) : none);
  ::Show(go_LetsRanking, Recapture().diff() > 1);
}

void RecaptureBattleTopUI::UpdateTeam() const {
  ::Show(grp_Team.go_Obj, Recapture().isOpen());
  constexpr size_t lines = 2; // between three teams
  // Goes through all the lines there are, so any beyond the second are switched off.
  for (size_t i = 0; i < grp_Team.go_lines.size(); i++) ::Show(grp_Team.go_lines[i], i < lines);
  const int32_t count = DeckUtility::GetDeckLength();
  int32_t fresh = 0;
  for (int32_t i = 0; i < count; i++) {
    const auto deck = DeckUtility::GetDeckInfoFromIndex(i);
    // A missing deck counts as not used: it gets the first lamp and adds to fresh. AreAllDecksUsed
    // on the map page sees it the same way.
    const bool isUsed = deck && UserDeckInfoEx::IsUsed(*deck);
    ::Show(ItemAt(grp_Team.go_lamp01s, i), !isUsed);
    ::Show(ItemAt(grp_Team.go_lamp02s, i), isUsed);
    ::Show(ItemAt(grp_Team.go_Overlays, i), isUsed);
    fresh += !isUsed;
  }
  // With three decks of which one is used, this writes 2 of 3.
  SetText(grp_Team.txt_TeamNum, ::Words("recapture_battle", 20, fresh, count));
  // The comparison gives the index: 0 while any team is fresh, 1 when none is left. If clr_Nums is
  // too short for it, the color tags in the text stay as they are.
  const size_t color = fresh < 1;
  if (grp_Team.txt_TeamNum && color < grp_Team.clr_Nums.size()) {
    ZunUIUtility::ReplaceColorTagToColorCode(*grp_Team.txt_TeamNum, grp_Team.clr_Nums[color]);
  }
}

void RecaptureBattleTopUI::UpdateLog() const {
  ::Show(grp_Log.go_Obj, Recapture().isOpen());
  const auto& log = Recapture().logAllData;
  // Missing log data becomes an empty vector, so the blank sign and the list need no case of their
  // own. An empty list also clears rows from before.
  const auto logs = log && log->logData ? log->logData->logs : std::vector<proto::RecaptureBattleLogInfo>();
  ::Show(grp_Log.go_Blank, logs.empty());
  FillList(grp_Log.lst_LogList, logs, this, &RecaptureBattleLogSimpleListItem::Show);
}

void RecaptureBattleTopUI::OpenDrinkInfo() {
  if (!Recapture().topData) return;
  const int32_t rank = GetEventRecaptureBattleTopReceiveDataEx::GetRank(*Recapture().topData);
  PageManager& pages = *PageManager::instance();
  pages.OpenSystemRichEditButtonMessage(
      std::vector<std::string>{::Words("recapture_battle", 32, rank), "", ::Words("common", 6), ::Words("common", 5)},
      {&pages,
       [&pages](const std::string& answer) {
         // The button that answers "[NO]" is the one that leads on, to the guild page. Any other
         // answer does nothing here.
         if (answer == "[NO]") pages.mainContext->Change("GuildTop");
       }},
      ::Words("recapture_battle", 30), ::Words("recapture_battle", 31));
}

void RecaptureBattleLogSimpleListItem::Show(const proto::RecaptureBattleLogInfo& log) {
  using enum RecaptureBattleDamageLogType;
  std::string message;
  if (log.damage_log_type == DefeatAgain) {
    // This kind of entry takes the enemy's name from its card. If the card isn't found the message
    // stays empty, but the row still shows its time.
    const auto enemy = BattleCardContainer::Find(log.enemy_cardid);
    if (enemy)
      message = Words("recapture_battle_log", 4, AsWritten(log.user_name), BattleCardContainerEx::shortName(*enemy));
  } else if (log.damage_log_type != None) {
    // Complete always takes text 3. Otherwise the gauge decides: a get_gauge of 5 takes text 1,
    // and 0 takes text 2.
    const int32_t id = log.damage_log_type == Complete ? 3 : log.get_gauge >= 1 ? 1 : 2;
    message = Words("recapture_battle_log", id, AsWritten(log.user_name), log.number, log.name);
  }
  // Written even when empty, as for type None, so no text from an earlier record stays in the row.
  SetText(txt_Message, message);
  SetText(txt_Time, UnixTime::AgoTextFromUnixTime(log.time));
}
