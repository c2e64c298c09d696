/*
 * Chooses the guild battle event that pages are about, decides what happens on the way to its
 * page, and prepares what that page shows. Events come from the player's cache and the choice is
 * kept in currentEventTopInfo, on which later questions such as mode() depend, so it has to be set
 * before they are asked. The gate for GuildBattleTop calls OnBeforeChangeCancel, which either
 * sends for the page's data or leads to the ranking instead. The functions at the end read
 * guildBattleTopData and have to cope with there being none yet.
 */
#include "game/guild/GuildBattleManager.h"

#include <algorithm>
#include <vector>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/text/HtmlColor.h"
#include "game/guild/GuildManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "records/ConstGen.h"
#include "records/SvErr.h"
#include "records/methods/GuildBattle.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageGate.h"
#include "ui/navigation/PageManager.h"

// The event's choice, and its page. GuildBattleState.cpp tells what follows from the event and its times.

namespace {

using Event = std::shared_ptr<const proto::EventTopCacheInfo>;

// The list shares ownership of its events, so they stay alive for the caller even if the cache
// lets go of them.
std::vector<Event> AllGuildBattles() {
  std::vector<Event> events;
  for (const auto& event : DiffResultDataManagerGen::Current().event_top_cache()) {
    if (!event->guild_battles.empty()) events.push_back(event);
  }
  return events;
}

} // namespace

void GuildBattleManager::FindEventTopInfo() {
  const std::vector<Event> events = AllGuildBattles();
  // The main schedule is tried on all events before the wider one is tried on any, so an event
  // being played wins over one that can merely be seen, wherever they stand in the cache. If both
  // passes fail, the former choice stays.
  for (const auto period : {&proto::EventTopCacheInfo::main_schedule, &proto::EventTopCacheInfo::schedule}) {
    const auto found = std::ranges::find_if(
        events, [period](const Event& event) { return ScheduleSimpleEx::Available((*event).*period); });
    if (found == events.end()) continue;
    currentEventTopInfo = *found;
    return;
  }
}

int32_t GuildBattleManager::GetPrimaryGuildBattleID() {
  const std::vector<Event> events = AllGuildBattles();
  // Picks the event with the latest main start among those meant; with equal starts the higher
  // event_topid wins, so the answer doesn't depend on the order of the cache. Null if none is
  // meant.
  const auto latest = [&events](const auto& isMeant) {
    Event best;
    const auto order = [](const Event& event) {
      return std::pair(event->main_schedule.start_time, event->event_topid);
    };
    for (const Event& event : events) {
      if (isMeant(*event) && (!best || order(event) > order(best))) best = event;
    }
    return best;
  };
  Event event = latest([](const auto& info) { return ScheduleSimpleEx::Available(info.main_schedule); });
  if (!event) {
    // Over, but still to be seen.
    event = latest([](const auto& info) {
      return ScheduleSimpleEx::Available(info.schedule) && !SvTime::Available(info.main_schedule.start_time);
    });
  }
  return event ? event->event_topid : -1;
}

void GuildBattleManager::SetEventTopCache(int32_t event_topid) {
  // Has to be read before currentEventTopInfo is cleared below, because EventTopId() tells the id
  // of that very event.
  const int32_t id = event_topid < 1 ? EventTopId() : event_topid;
  const auto& player = DiffResultDataManagerGen::Current();
  currentEventTopInfo = nullptr;
  const auto& events = player.event_top_cache();
  const auto found = std::ranges::find_if(events, [id](const auto& event) { return event->event_topid == id; });
  if (found != events.end()) currentEventTopInfo = *found;
}

void GuildBattleManager::FindEventTopInfoFromBattleInfo() {
  const auto& player = DiffResultDataManagerGen::Current();
  const int32_t content =
      UserPlayBattleContentInfoListEx::GetContentId(player.user_play_battle_content(), BattleType::GuildBattle);
  const std::vector<Event> events = AllGuildBattles();
  // The content id holds more than the event: its remainder by GuildBattleIdGroupMNum is what is
  // compared with event_topid. Without a match the current event stays.
  const auto found = std::ranges::find(events, content % ConstGen::GuildBattleIdGroupMNum,
                                       [](const Event& event) { return event->event_topid; });
  if (found != events.end()) currentEventTopInfo = *found;
}

// The way to its page

void GuildBattleManager::OnBeforeChangeCancel(const std::string& now_page, int32_t event_topid) {
  if (now_page == "Ads") return;
  if (event_topid < 1 && StoryManager::isValid()) {
    const int32_t chosen = StoryManager::instance()->selectEventId();
    const auto isChosen = [chosen](const Event& event) { return event->event_topid == chosen; };
    if (std::ranges::any_of(AllGuildBattles(), isChosen)) event_topid = chosen; // else it is one of the quests'
  }
  if (event_topid < 1) event_topid = EventTopId();
  PageContextBase& context = *PageManager::instance()->mainContext;
  const auto guild = GuildManager::guild();
  const bool isInGuild = guild && guild->cache_guildid > 0;
  if (isInGuild && OutGameSettings::Current().safetySettings.isShowGuildBattleRankingInHome) {
    // mode() is about the current event, so this one has to become current before it is asked.
    SetEventTopCache(event_topid);
    if (mode() == Mode::League && !isElection()) {
      OpenGuildTournamentRankingSimple(event_topid);
      // The ranking opens as a page of its own once its list has come, so the change to this one
      // is given up.
      return context.Cancel();
    }
  }
  // Whoever comes from one of these pages stays there when the server refuses; from elsewhere they
  // are led home.
  static constexpr std::string_view staysOn[] = {"QuestSelectTop", "MissionTop_Quorin", "GuildTop", "StoryScenarioTop",
                                                 "EventInformation"};
  const bool goesHome = std::ranges::count(staysOn, now_page) == 0;
  const auto refused = [&context, goesHome, waits = context.HoldBusy()](int64_t, const std::string& text) {
    PageManager::instance()->OpenSystemMessage(text);
    context.Cancel();
    if (goesHome && GameManager::isValid()) GameManager::instance()->HomeReturn();
  };
  // Both callbacks hold the page change busy for as long as they live, so the page waits for the
  // reply although the first of them does nothing else.
  SendGetGuildBattleTop(event_topid, {this, [waits = context.HoldBusy()](const auto&) {}}, {this, refused});
}

void GuildBattleManager::OpenGuildTournamentRankingSimple(int32_t event_topid) {
  SetEventTopCache(event_topid);
  // Runs only after the list has arrived, so the ranking page doesn't open without its data.
  const Done open(this, [] { PageManager::instance()->mainContext->Change("GuildTournamentRankingSimple"); });
  const auto refused = [](int64_t code, const std::string& text) {
    // This one refusal is told in words from the text table; for others the server's own text is
    // shown.
    const bool isOver = SvErr(code) == SvErr::GuildBattleLeagueEndLastDayByBattleScheduleWarn;
    PageManager::instance()->OpenSystemMessage(isOver ? Words("guild_tournament_warning", 1) : text);
  };
  SendGetEventGuildBattleRankingUserList(RankingType::EventGuildBattleLeagueUniqueRankingGuildTotalScore, TodayCount(),
                                         0, open, {this, refused});
}

namespace {

// Registers itself when the program starts, long before there may be a manager, hence the check
// for one. An id of 0 stands for no particular event and leaves the choice to
// OnBeforeChangeCancel.
const PageGate gate("GuildBattleTop", [](const PageStep& step) {
  const PageEvent::Var& ev = step.context.changingEvent;
  if (!GuildBattleManager::isValid()) return;
  GuildBattleManager::instance()->OnBeforeChangeCancel(step.from ? step.from->name : "", ev ? ev->id : 0);
});

} // namespace

// What it shows

const proto::GuildBattleEnemyInfo* GuildBattleManager::selectEnemyInfo() const {
  if (!guildBattleTopData || guildBattleTopData->enemy_infos.empty()) return nullptr;
  const auto& enemies = guildBattleTopData->enemy_infos;
  const auto chosen = std::ranges::find(enemies, selectEnemyCardId, &proto::GuildBattleEnemyInfo::enemy_cardid);
  return chosen != enemies.end() ? &*chosen : &enemies[0];
}

bool GuildBattleManager::IsExistHistoryDeckRaid() const {
  return guildBattleTopData && !guildBattleTopData->recently_used_decks.empty();
}

engine::Color GuildBattleManager::GetBossColor(ElementType elementType) {
  // Elements outside Red to Black take the colour at index 0 of the table; a text that can't be
  // read as a colour gives white.
  const bool isKnown = elementType >= ElementType::Red && elementType <= ElementType::Black;
  const auto color = engine::ParseHtmlColor(Words("event_raid_boss_color", isKnown ? int32_t(elementType) : 0));
  return color ? engine::Color(*color) : engine::Color(1, 1, 1, 1);
}

void GuildBattleManager::CreateClearRewardList() {
  // Built anew each time, so calling it twice for the same reply doesn't double anything; without
  // a reply both results are left empty.
  clearRewards.clear();
  clearRewardMoney = 0;
  if (!guildBattleTopData) return;
  for (const proto::GuildBattleRewardInfo& fall : guildBattleTopData->received_rewards) {
    for (const cache::RewardCommon& reward : fall.rewards) {
      // Money is summed apart and gets no entry in the list.
      if (reward.type == RewardType::Money) {
        clearRewardMoney += reward.num;
        continue;
      }
      const auto isSame = [&reward](const cache::RewardSimple& other) {
        return other.type == reward.type && other.id == reward.id && other.param1 == reward.param1;
      };
      const auto former = std::ranges::find_if(clearRewards, isSame);
      // Type, id and param1 have to agree: 3 and then 5 of the same thing become one entry of 8,
      // while another param1 starts its own.
      if (former != clearRewards.end()) {
        former->num += reward.num;
      } else {
        clearRewards.push_back(RewardManager::ConvertSimple(reward));
      }
    }
  }
}

bool GuildBattleManager::IsBattleStartWarning() const {
  const proto::GuildBattleEnemyInfo* enemy = selectEnemyInfo();
  return enemy && OutGameSettings::Current().guildSettings.battleStartWarning &&
         damageLog.IsFought(enemy->enemy_cardid, enemy->enemy_level);
}
