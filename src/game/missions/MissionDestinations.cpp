// Where a mission is done.

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/MissionTables.h"
#include "data/tables/StoryId.h"
#include "engine/text/Numbers.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/HomeManager.h"
#include "game/missions/MissionManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/data/Home.h"
#include "records/enums/Quests.h"
#include "records/player/Events.h"
#include "records/player/Story.h"
#include "ui/navigation/PageEvent.h"
#include "ui/navigation/PageHistory.h"

namespace {

using Destination = MissionManager::Destination;

// Negated, a positive category falls below 1, where ToStory takes a destination as open without
// looking for a story.
int32_t Tab(QuestCategory category) {
  return -int32_t(category);
}

Destination ToHome(std::string_view place) {
  return {"HomeTop", HomeManager::ToMissionDestinationEventIdFromMissionItemContentParam(place)};
}

bool IsShut(TutorialType lock, ContentType content) {
  // The instance is asked only when the manager is valid; without it, the tutorial lock alone
  // decides.
  return TutorialManager::IsContentLock(lock) ||
         (MaintenanceManager::isValid() && MaintenanceManager::instance()->IsSelectContentUnderMaintenance(content));
}

void ShutIfLocked(Destination& to, TutorialType lock, ContentType content) {
  // Only ever closes. A destination that ToStory has already found shut stays shut when the
  // content itself is unlocked.
  if (IsShut(lock, content)) to.isOpen = false;
}

// A chapter, whose own id is that of no stage, is open when one of its stages is.
bool IsOpen(int32_t storyid) {
  const int32_t stage = StoryId::SmallId(storyid);
  // A chapter's id ends in 0 for normal or in the hard group's number for hard; any other ending
  // means one stage.
  const bool isChapter = stage == 0 || stage == ConstGen::StoryIdGroupSHard;
  const auto isMeant = [=](int32_t id) {
    if (!isChapter) return id == storyid;
    // The hard flag has to match as well, or an open normal stage would open the hard chapter of
    // the same book.
    return StoryId::BookId(id) == StoryId::BookId(storyid) && StoryId::IsStoryHard(id) == StoryId::IsStoryHard(storyid);
  };
  // A story without a record among the player's stories counts as shut.
  return std::ranges::any_of(DiffResultDataManagerGen::Current().user_story(), [&](const auto& story) {
    return isMeant(story->storyid) && UserStoryInfoEx::IsOpen(*story);
  });
}

Destination ToStory(const std::string& page, int32_t storyid) {
  // Ids below 1 name no story: 0 stands for none and negative ones for a tab. They are open
  // without a search.
  return {page, storyid, storyid < 1 || IsOpen(storyid)};
}

Destination ToMainQuest(const MissionRow& mission) {
  constexpr auto type = int32_t(StoryType::MainQuest);
  const std::string& word = mission.content_param1;
  // Both words lead to the first chapter, and IsOpen treats the two ids as chapters, not stages.
  // Any other word gives 0, which opens the page without a certain story.
  const int32_t chapter = word == "NORMAL" ? StoryId::CreateStoryId(type, 1, 1, 0)
                          : word == "HARD" ? StoryId::CreateStoryId(type, 1, 1, ConstGen::StoryIdGroupSHard)
                                           : 0;
  // A number in the parameter goes before the words; the chapter is used only when the text can't
  // be read as a number.
  return ToStory("QuestSelectTop", engine::ParseInt(word).value_or(chapter));
}

Destination ToSideStory(const MissionRow& mission) {
  const std::string page = "StoryScenarioTop";
  const std::pair<std::string_view, StoryType> shelves[] = {
      {"CHARA", StoryType::Chara}, {"SIDE", StoryType::Side}, {"EVENT", StoryType::Event}};
  for (const auto& [word, type] : shelves) {
    // A shelf is returned as it is, without asking whether a story in it is open; only the
    // numbered stories below go through ToStory.
    if (mission.content_param1 == word) return {page, StoryId::BookId(int32_t(type), 0, 0)};
  }
  return ToStory(page, engine::ParseInt(mission.content_param1).value_or(0));
}

Destination ToGrowQuest(const MissionRow& mission) {
  const bool isOfBook = mission.completeCountType1 == CompleteCountType::StoryBookClearCount;
  // Used when the parameter holds no number: a mission that counts clears of a book leads to that
  // book, the others to the tab of grow quests.
  const int32_t otherwise =
      isOfBook ? StoryId::CreateStoryId(mission.completeCountParam1st1, 0) : Tab(QuestCategory::Grow);
  Destination to = ToStory("QuestSelectTop", engine::ParseInt(mission.content_param1).value_or(otherwise));
  // Comes last, so that the lock applies to whichever of the three ids was chosen.
  ShutIfLocked(to, TutorialType::StoryGrow, ContentType::StoryGrow);
  return to;
}

// What the event is about decides.
Destination ToEvent(const proto::EventTopCacheInfo& top) {
  const int32_t id = top.event_topid;
  // The first list that isn't empty decides, so the order matters: an event with both raids and
  // competitions leads to its raid.
  if (!top.raids.empty()) return {"RaidTop", id};
  if (!top.guild_battles.empty()) return {"GuildBattleTop", id};
  if (!top.worlds.empty()) return {"WorldStepupCountTop", id};
  // Competitions share one tab, so the event's own id isn't passed on here.
  if (!top.competitions.empty()) return {"QuestSelectTop", Tab(QuestCategory::Auction)};
  // An event whose story points drop is looked for among the main quests, the others among the
  // event quests; in both cases its top id goes into the story id.
  const StoryType type = top.drop_story_event_points.empty() ? StoryType::Event : StoryType::MainQuest;
  return {"QuestSelectTop", StoryId::CreateStoryId(int32_t(type), id, 0, 0)};
}

Destination ToEventStory(const MissionRow& mission) {
  Destination to{"QuestSelectTop"};
  const auto place = engine::ParseInt(mission.content_param1);
  // Text that is neither "TOP" nor a number leaves the plain quest page with no story chosen.
  if (mission.content_param1 == "TOP") {
    to.id = StoryId::CreateStoryId(int32_t(StoryType::Event), 0, 0, 0);
  } else if (place) {
    // A story, an event, or its top.
    constexpr int32_t topIds = 10000;
    // A number from CategoryNum up is a story id that carries its event. A smaller one keeps its
    // last four digits, so 20123, if below that limit, means event 123.
    const int32_t topId = *place >= StoryId::CategoryNum ? StoryId::LargeId(*place) : *place % topIds;
    // The schedule is ignored, so an event that isn't held now is still found.
    const auto top = MissionManager::GetEventTopCacheInfoToTopID(topId, true);
    if (top) to = ToEvent(*top);
    // Set after ToEvent, because that replaces the whole destination. The number is passed on
    // uncut, not as the event's id; competitions and unknown events get 0.
    to.selectEventId = top && top->competitions.empty() ? *place : 0;
  }
  ShutIfLocked(to, TutorialType::Event, ContentType::EventQuest);
  return to;
}

// The mission's own event, while it holds such a thing and events are open.
template <class Cache>
Destination ToOwnEvent(const MissionRow& mission, const std::string& page,
                       std::vector<Cache> proto::EventTopCacheInfo::*content) {
  // The event isn't named in the mission's parameters; it is the large part of the mission's own
  // id.
  const int32_t topId = MissionManager::GetMissionIDItems(mission.key).large;
  const auto top = MissionManager::GetEventTopCacheInfoToTopID(topId, true);
  // The event id is kept although the page is empty, so a shut destination still tells which event
  // it belongs to.
  if (IsShut(TutorialType::Event, ContentType::EventQuest)) return {"", topId, false};
  // The pointer to a member picks the list that must hold something, which lets flood coops and
  // limited pvps share this code. If the list is empty or the event is unknown, the page is empty.
  return {top && !((*top).*content).empty() ? page : "", topId};
}

Destination ToCompetition(const MissionRow& mission) {
  // One competition within either of its event's two schedules is enough, and it needn't be the
  // one this mission belongs to.
  const bool isOn = std::ranges::any_of(DiffResultDataManagerGen::Current().event_top_cache(), [](const auto& top) {
    return !top->competitions.empty() &&
           (ScheduleSimpleEx::Available(top->main_schedule) || ScheduleSimpleEx::Available(top->schedule));
  });
  if (!isOn) return {};
  return {"QuestSelectTop", engine::ParseInt(mission.content_param1).value_or(Tab(QuestCategory::Auction))};
}

Destination ToMenu(const MissionRow& mission) {
  if (mission.content_param1 == "PROFILE") return {"ProfileTop"};
  if (mission.content_param1 == "ITEM") return {"ItemInventoryTop"};
  // Anything that is neither a known word nor a number opens the menu with 0.
  return {"MenuTop", engine::ParseInt(mission.content_param1).value_or(0)};
}

Destination ToTower(const MissionRow& mission) {
  // A locked tower gives no destination at all, whereas Locked keeps the page and only marks it as
  // not open.
  if (TutorialManager::IsContentLock(TutorialType::StoryTower)) return {};
  const int32_t top =
      mission.content_param1 == "TOP" ? StoryId::CreateStoryId(int32_t(StoryType::TowerQuest), 0, 0, 0) : 0;
  return {"QuestSelectTop", engine::ParseInt(mission.content_param1).value_or(top)};
}

// Its number may be cut off behind what matters: the first digit tells the kind.
Destination ToStoryBase(int32_t number) {
  // The place in this list is the first digit of the number, so the order must not change. The
  // empty name at 0 stands for no kind.
  constexpr std::string_view bases[] = {"", "StoryMainBase", "StorySideBase", "StoryGrowBase", "StoryEventBase"};
  constexpr size_t digits = 9;
  std::string id = std::to_string(number);
  // Fills up with zeros on the right: 2015 becomes 201500000, whose first digit 2 leads to
  // StorySideBase. Longer numbers aren't cut.
  if (id.size() < digits) id.append(digits - id.size(), '0');
  const auto kind = size_t(id[0] - '0');
  // Turns away 0 and digits without a base. A minus sign gives a negative difference, which
  // becomes a huge size_t and fails the upper bound.
  const bool isKnown = kind > 0 && kind < std::size(bases);
  if (!isKnown) return {};
  // The base of grow stories is opened without an id; the others get the filled-up number.
  return {std::string(bases[kind]), StoryType(kind) == StoryType::Grow ? 0 : engine::ParseInt(id).value_or(0)};
}

Destination ToRecord(RecordCountType type) {
  using enum RecordCountType;
  switch (type) {
    case ArenaPlay:
    case ArenaWin:
      // While the arena is locked there is no destination at all, not one marked as shut.
      return TutorialManager::IsContentLock(TutorialType::Arena) ? Destination() : Destination{"ArenaTop"};
    case CardRankup:
    case CardStatusup:
    case CardSkillup:
      return {"CharacterGrowUpList"};
    case EventBossPlay:
    case EventGachaBoxExecute:
      return {"StoryEventBase"};
    case StorySkip:
      return {"StoryTop"};
    default:
      return {};
  }
}

// Takes and returns the destination by value, so a case can build it and apply its lock in one
// expression.
Destination Locked(Destination to, TutorialType lock, ContentType content) {
  ShutIfLocked(to, lock, content);
  return to;
}

} // namespace

MissionManager::Destination MissionManager::GetDestination(const MissionRow* mission) {
  using enum ContentType;
  // Callers may pass null; they get the same empty destination as for content that leads nowhere.
  if (!mission) return {};
  const std::string& param = mission->content_param1;
  switch (mission->contentType) {
    case Home:
      return param.empty() ? Destination() : ToHome(param);
    case OfficeWork:
      return ToHome("OfficeWork");
    case StoryMainQuest:
    case StoryMainAnimeQuest:
      return ToMainQuest(*mission);
    case StoryMainStory:
      return ToStory("StoryScenarioTop", engine::ParseInt(param).value_or(0));
    case StorySide:
      return ToSideStory(*mission);
    case StoryGrow:
      return ToGrowQuest(*mission);
    case StoryEvent:
      return ToEventStory(*mission);
    case Coop:
      return Locked({"QuestSelectTop", Tab(QuestCategory::Coop)}, TutorialType::Coop, Coop);
    case Arena:
      return Locked({"QuestSelectTop", Tab(QuestCategory::Arena)}, TutorialType::Arena, Arena);
    case Shop:
      return {"ShopTop", engine::ParseInt(param).value_or(0)};
    case Gacha:
      // The gacha is named by what the mission counts, not by its content parameter as in most
      // other cases.
      return {"GachaTop", mission->completeCountParam1st1};
    case Chara:
      return {"CharacterGrowUpList_Quorin", param == "ASSIST" ? 1 : 0};
    case Menu:
      return ToMenu(*mission);
    case Guild:
      return Locked({"GuildTop"}, TutorialType::Guild, Guild);
    case EventCompetition:
      return ToCompetition(*mission);
    case EventRecaptureBattle:
      return {"RecaptureBattleInfoTop"};
    case Rune:
      return Locked({"RuneTop"}, TutorialType::ItemRune, Rune);
    case EventFloodCoop:
      return ToOwnEvent(*mission, "EventFloodCoopTop", &proto::EventTopCacheInfo::flood_coops);
    case EventLimitedPvp:
      return ToOwnEvent(*mission, "LimitedPvpTop", &proto::EventTopCacheInfo::limited_pvps);
    case StoryTower:
      return ToTower(*mission);
    default:
      return {};
  }
}

// Finds the place from a bare condition, without a mission row, so it leads to broader pages and
// relies on the type and its first parameter.
MissionManager::Destination MissionManager::GetDestination(const cache::CompleteCountCommon& condition) {
  using enum CompleteCountType;
  switch (condition.type) {
    case UserRank:
      return {"StoryTop"};
    case StoryClear:
    case StoryClearCount:
    case StorySubgoalCount:
    case StoryMainQuestClear:
    case StoryMainQuestClearCount:
    case StoryMainQuestHardClearCount:
    case StoryBookClear:
    case StoryBookClearCount:
    case StoryBookHardClear:
    case StoryBookHardClearCount:
    case StoryEventClearCount:
    case StoryEventTopidClearCount:
    case MoneyEventPointTotal:
    case EventGachaBoxResetNum:
      // All of these share one reading of the first parameter, where the leading digit picks the
      // page, whether it names a story, a book or an event.
      return ToStoryBase(condition.param_1st);
    case StoryMainQuestLClear:
      // The type already tells the page, so the id is passed on as it is, without the zeros
      // ToStoryBase would add.
      return {"StoryMainBase", condition.param_1st};
    case GachaExecute:
    case GachaExecuteCount:
    case CardCount:
    case CardExists:
      return {"GachaTop", condition.param_1st};
    case CardPowerupRankNumCardCount:
    case CardLimitBreakNumCardCount:
    case CardLimitBreakNumCardid:
      return {"CharacterGrowUpList"};
    case ArenaPointTotal:
    case ArenaRanking:
    case MoneyArenaTotal:
      // Goes through the record case for its check of the arena's lock, so both ways to the arena
      // behave alike.
      return ToRecord(RecordCountType::ArenaPlay);
    default:
      // Types not named above are judged by their record count type; if that is unknown too, the
      // destination is empty.
      return ToRecord(condition.record_count_type);
  }
}

void MissionManager::ResetHistoryIfTransitionkMissionTop(PageHistory& history, const PageEvent& ev) {
  // Entering any other page leaves the history untouched.
  if (ev.page != "MissionTop_Quorin") return;
  history.Replace({"QuestSelectTop"});
}
