/*
 * Keeps the player's missions in step with the mission table, the calendar and what the player
 * does. RenewMissions opens, renews and removes the records and pays out rewards that expire.
 * Progress comes in two ways: the Count functions add to missions whose goals are counted, while
 * JudgeMissions reads the other goals off the player's data and uncovers panels. Both ways end in
 * Reach, which caps the number, keeps it from falling while the goal stays the same, and decides
 * when a mission is cleared. The kind, event and part of a mission are read from the digits of its
 * id.
 */
#include "Missions.h"

#include <numeric>

#include "Competitions.h"
#include "Days.h"
#include "Events.h"
#include "Floods.h"
#include "Goods.h"
#include "Guilds.h"
#include "Passes.h"
#include "Stars.h"
#include "Tutorials.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/MissionTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "records/player/Items.h"
#include "records/player/Story.h"
#include "records/player/User.h"

namespace servers {
namespace {

struct MissionReward {
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  int32_t card = 0; // whose limit these keys break
  DESCRIBE(MissionReward, type, id, num, card)
};
using MissionRewardContainer = IntKeyContainerBase<GroupRow<int32_t, MissionReward>>;
// Grouped by mission id; a mission without a group here simply has no rewards.
const TableClass<MissionRewardContainer> missionRewards("missionreward");

// How a mission's id begins; its event follows.
enum class MissionKind {
  Daily = 1,
  EventDaily = 2,
  Event = 3,
  Lasting = 4,
  Beginner = 5,
  EventPoints = 6,
  EventPointsWithPass = 9,
  Panel = 10,
  DailyWithPass = 11,
};
// An id is made of the kind, four digits for the event, two for the part and two for the mission:
// 302140507 is kind 3, event 214, part 5, mission 7. The weekly number stands in the event's
// place, but is never looked up among the events.
constexpr int32_t kindSize = 100'000'000, eventSize = 10'000, partSize = 100, weekly = 9001;

// The cast isn't checked: an id may give a value that MissionKind doesn't name, and Calendar::Find
// then answers nothing for it.
MissionKind KindOf(int32_t missionid) {
  return MissionKind(missionid / kindSize);
}
int32_t EventOf(int32_t missionid) {
  return missionid % kindSize / eventSize;
}

// What a mission asks for: its last parameter is how much of it, the one before names the story, rank or event.
struct Goal {
  CompleteCountType type{};
  int32_t named = 0;
  int32_t amount = 1;
};

// For these types the first parameter is the id of a thing, even though no second parameter
// follows. GoalOf would otherwise take that id for an amount.
bool NamesOneThing(CompleteCountType type) {
  using enum CompleteCountType;
  for (CompleteCountType one : {StoryClear, StoryMainQuestClear, StoryBookClear, StoryBookHardClear, StorySideClear,
                                StoryCharaClear, CardExists, RaidClear}) {
    if (type == one) return true;
  }
  return false;
}

// Three cases: StoryClear with 1234 gives that story and amount 1. Another type with 5 and 0 names
// nothing and asks for 5, or for 1 if the first parameter is 0 as well. With 4 and 3 it names 4
// and asks for 3.
Goal GoalOf(const MissionRow& mission) {
  const CompleteCountType type = mission.completeCountType1;
  if (NamesOneThing(type)) return {type, mission.completeCountParam1st1, 1};
  if (mission.completeCountParam2nd1 == 0) return {type, 0, std::max(mission.completeCountParam1st1, 1)};
  return {type, mission.completeCountParam1st1, mission.completeCountParam2nd1};
}

// Clear still has its reward waiting, Received doesn't; for progress, panels and missions about
// missions both count alike.
bool IsEarned(const proto::UserMissionInfo& mission) {
  return mission.state == MissionState::Clear || mission.state == MissionState::Received;
}

// Reads off the player's data how far a goal is reached.
class Progress {
 public:
  // Keeps references only, so the turn and the goal must outlive this object.
  Progress(const SocialTurn& turn, const Goal& goal) : turn_(turn), goal_(goal) {}

  // Nothing for goals that are counted.
  std::optional<int64_t> Find() const {
    using enum CompleteCountType;
    switch (goal_.type) {
      case UserRank:
        return turn_.Find<proto::UserStatusInfo>().value().rank;
      case TutorialPrologueClear:
        // The flags are bits: the shift brings the one of the prologue down to the lowest place,
        // and the mask leaves 0 or 1.
        return turn_.Find<proto::UserTutorialInfo>().value().complete_flag >> int(TutorialType::Prologue) & 1;
      case UserTitleCount:
        return Size<proto::UserUserTitleInfo>();
      case StoryClear:
      case StoryMainQuestClear:
      case StorySideClear:
      case StoryCharaClear:
        return Stories([this](int32_t id) { return id == goal_.named; });
      case StoryClearCount:
        return Stories([](int32_t) { return true; });
      case StoryMainQuestClearCount:
        return Stories([](int32_t id) { return StoryId::IsMainStory(id) && !StoryId::IsStoryHard(id); });
      case StoryMainQuestHardClearCount:
        return Stories(StoryId::IsStoryHard);
      case StoryTowerClearCount:
        return Stories(StoryId::IsTower);
      case StoryGrowClearCount:
        return Stories(StoryId::IsGrow);
      case StorySubgoalCount:
        return MainStoryStars(turn_);
      case StoryBookClear:
        return IsBookClear(false);
      case StoryBookHardClear:
        return IsBookClear(true);
      case CardCount:
        return Size<proto::UserBattleCardInfo>() + Size<proto::UserAssistCardInfo>();
      case CardExists:
        // Copies of the same card don't add up: the comparison makes it 1 or 0, which fits the
        // amount of 1 that GoalOf sets for this type.
        return Cards([this](const auto& card) { return CardId(card) == goal_.named; }) > 0;
      case CardRankNumCardCount:
        // Here the goal names the least rank, and its amount is the number of cards that must have
        // reached it. The two cases below work the same way.
        return Cards([this](const auto& card) { return card.card_grow_rank >= goal_.named; });
      case CardPowerupRankNumCardCount:
        return Cards([this](const auto& card) { return card.card_grow_powerup_rank >= goal_.named; });
      case CardLimitBreakNumCardCount:
        return Cards([this](const auto& card) { return card.card_grow_limit_break_count >= goal_.named; });
      case MissionDailyClear:
        // Depends on other missions being cleared, which is why JudgeMissions repeats its pass
        // until nothing changes.
        return Missions([](int32_t id) { return KindOf(id) == MissionKind::Daily; });
      case MissionBeginnerClear:
        return Missions([](int32_t id) { return KindOf(id) == MissionKind::Beginner; });
      case MissionEventClearTotal:
        return Missions([this](int32_t id) { return EventOf(id) == goal_.named; });
      case EventTermEventDailyMissionClearCount:
        return Missions(
            [this](int32_t id) { return KindOf(id) == MissionKind::EventDaily && EventOf(id) == goal_.named; });
      case EventCompetitionHighScore:
        return std::ranges::max(CompetitionScores());
      case EventCompetitionTotalHighScore: {
        const std::vector<int32_t> scores = CompetitionScores();
        return std::accumulate(scores.begin(), scores.end(), 0);
      }
      case EventFloodCoopScore: {
        const auto flood = FloodOfDay();
        return flood ? FloodScoreOf(turn_, *flood, turn_.player->userid) : 0;
      }
      case EventFloodCoopGuildScore:
        return OfGuild([this](const Flood& flood, const Guild& guild) { return FloodScoreOf(turn_, flood, guild); });
      case EventFloodCoopGuildClearCount:
        return OfGuild(
            [this](const Flood& flood, const Guild& guild) { return FloodVictoriesOf(turn_, flood, guild); });
      case EventPanelMissionClear:
        // The goal names event and part together, without the kind: mission 1002140507 belongs to
        // panel 21405.
        return Missions(
            [this](int32_t id) { return KindOf(id) == MissionKind::Panel && id % kindSize / partSize == goal_.named; });
      default:
        // Not the same as 0: it tells JudgeMissions to leave the mission alone, since its number
        // comes from the Count functions.
        return std::nullopt;
    }
  }

 private:
  template <class Record>
  int64_t Size() const {
    return int64_t(turn_.All<Record>().size());
  }

  int64_t Stories(auto counts) const {
    return std::ranges::count_if(turn_.All<proto::UserStoryInfo>(), [&](const proto::UserStoryInfo& story) {
      return UserStoryInfoEx::IsClear(story) && counts(story.storyid);
    });
  }

  // Compares the number of cleared stories with the number in the story table, separately for the
  // normal and the hard ones of a book.
  bool IsBookClear(bool isHard) const {
    const auto isInBook = [&](int32_t id) {
      return StoryId::BookId(id) == goal_.named && StoryId::IsStoryHard(id) == isHard;
    };
    const auto& stories = turn_.Table<StoryContainer>().items;
    const auto all = std::ranges::count_if(stories, isInBook, &StoryRow::key);
    // Without the first check a book that has no such stories would count as clear, as 0 equals 0.
    return all > 0 && Stories(isInBook) == all;
  }

  static int32_t CardId(const proto::UserBattleCardInfo& card) { return card.battle_cardid; }
  static int32_t CardId(const proto::UserAssistCardInfo& card) { return card.assist_cardid; }
  int64_t Cards(auto counts) const {
    return std::ranges::count_if(turn_.All<proto::UserBattleCardInfo>(), counts) +
           std::ranges::count_if(turn_.All<proto::UserAssistCardInfo>(), counts);
  }

  int64_t Missions(auto counts) const {
    return std::ranges::count_if(turn_.All<proto::UserMissionInfo>(), [&](const proto::UserMissionInfo& mission) {
      return IsEarned(mission) && counts(mission.missionid);
    });
  }

  // When a new day begins, its missions are still judged by the flood that may have ended since then.
  std::optional<Flood> FloodOfDay() const {
    // Goes by the player's game day and the start of the event found for it, not by the present
    // time.
    const auto event = FindEvent(turn_, goal_.named, turn_.player->day);
    return event ? FindFlood(turn_, goal_.named, event->main_schedule.start_time) : std::nullopt;
  }

  // What the guild reaches in a flood is complete only for those who have helped enough.
  int64_t OfGuild(auto count) const {
    const auto flood = FloodOfDay();
    const Guild* guild = GuildOf(turn_, turn_.player->userid);
    if (!flood || !guild) return 0;
    const auto own = turn_.Find<proto::UserFloodCoopInfo>(goal_.named);
    // Points earned for another guild don't help: after a change of guild the player has to reach
    // the needed score again for the new one.
    const bool hasHelped = own && own->guild_point_guildid == guild->info.guildid &&
                           own->guild_point_score >= turn_.Constants().flood_coop_guild_mission_need_value;
    const int64_t reached = count(*flood, *guild);
    // Without enough help the amount stops one short, so Reach can't clear the mission: with a
    // goal of 10 and 12 reached by the guild, it shows 9.
    return hasHelped ? reached : std::min<int64_t>(reached, goal_.amount - 1);
  }

  // The best of each, in the event; a 0 for none.
  std::vector<int32_t> CompetitionScores() const {
    // The 0 keeps the list from being empty, which the search for the highest score needs.
    std::vector<int32_t> scores{0};
    for (const CompetitionProgress& progress : turn_.player->competitions) {
      if (EventOfCompetition(progress.competitionid) == goal_.named) scores.push_back(progress.high_score);
    }
    return scores;
  }

  const SocialTurn& turn_;
  const Goal& goal_;
};

std::vector<cache::RewardSimple> RewardsOfMission(const SocialTurn& turn, int32_t missionid) {
  std::vector<cache::RewardSimple> all;
  const auto rewards = turn.Table<MissionRewardContainer>().Get(missionid);
  if (!rewards) return all;
  for (const MissionReward& reward : rewards->container.items) {
    cache::RewardSimple& simple = all.emplace_back(RewardOf(reward.type, reward.id, reward.num));
    simple.rarity = RarityOf(turn, simple);
    // Written only when a card is named; otherwise param1 stays as RewardOf has set it.
    if (reward.card != 0) simple.param1 = reward.card;
  }
  return all;
}

bool HasDailyPass(const SocialTurn& turn) {
  return std::ranges::any_of(turn.All<proto::UserPurchaseItemInfo>(), [&](const proto::UserPurchaseItemInfo& pass) {
    // A pass without a limit doesn't run out; one with a limit is no longer valid in the very
    // second it names.
    const bool isValid = pass.limit_time.empty() || turn.Now() < pass.limit_time[0];
    const auto row = turn.Table<PurchaseItemContainer>().Get(pass.purchase_itemid);
    return isValid && row && row->seasonPassType == SeasonPassType::DailyMission;
  });
}
// Passes open all missions of one part of an event.
bool HasPassFor(const SocialTurn& turn, int32_t missionid) {
  // The target is compared with the id less its last two digits, so the kind is part of it: a pass
  // with target 9021405 opens mission 902140507.
  return std::ranges::count(PassEffects(turn, PurchaseItemEffectType::Mission), missionid / partSize,
                            &PassEffect::target) > 0;
}

// Everybody sees what there is to win; without its pass it is never cleared.
bool LacksPass(const SocialTurn& turn, int32_t missionid) {
  // Concerns this one kind only. DailyWithPass missions aren't there at all without their pass,
  // which Calendar sees to.
  return KindOf(missionid) == MissionKind::EventPointsWithPass && !HasPassFor(turn, missionid);
}

// A panel stays covered until all of the one before it is complete.
bool IsCovered(const SocialTurn& turn, int32_t missionid) {
  // Taking 1 from kind, event and part gives the panel before: for 1002140201 it is 10021401. If
  // the player has no missions of that panel, nothing covers this one, so the first panel is open.
  // For the same reason the missions of a panel must be opened before those of the next.
  const int32_t former = missionid / partSize - 1;
  return KindOf(missionid) == MissionKind::Panel &&
         std::ranges::any_of(turn.All<proto::UserMissionInfo>(), [former](const proto::UserMissionInfo& mission) {
           return mission.missionid / partSize == former && !IsEarned(mission);
         });
}

// What is done for a covered panel counts; it is cleared once that opens.
void Reach(SocialTurn& turn, proto::UserMissionInfo mission, int64_t amount) {
  // The amount is the new total, not what is added. Earned missions are never touched again.
  if (IsEarned(mission)) return;
  amount = std::min(amount, mission.num_max);
  const bool isOpen = mission.state == MissionState::Open;
  const bool isClear = isOpen && amount == mission.num_max && !LacksPass(turn, mission.missionid);
  // Goes on without any gain if the mission can be cleared now: its number may have been full
  // while it was covered or lacked its pass.
  if (amount <= mission.num && !isClear) return;
  mission.num = amount;
  if (isClear) mission.state = MissionState::Clear;
  turn.Put(mission);
}

void Uncover(SocialTurn& turn, proto::UserMissionInfo mission) {
  mission.state = MissionState::Open;
  turn.Put(mission);
  // Reach judges by the state of the record it is given, so that must be Open by now. A panel
  // mission that stood covered at 5 of 5 is cleared here at once.
  Reach(turn, mission, mission.num);
}

void CountFor(SocialTurn& turn, int64_t n, auto isMeant) {
  const auto& rows = turn.Table<MissionContainer>();
  // Walks over a copy, because Reach puts records into the list being read.
  for (const proto::UserMissionInfo& mission : std::vector(turn.All<proto::UserMissionInfo>())) {
    const auto row = rows.Get(mission.missionid);
    // Covered missions are counted as well. Missions that depend on one cleared here wait for
    // JudgeMissions.
    if (row && isMeant(*row)) Reach(turn, mission, mission.num + n);
  }
}

// From its first day until its end; 0 and 0 for ever.
struct Period {
  int32_t firstDay = 0;
  int64_t end = 0;
};

// Tells when missions are there.
class Calendar {
 public:
  // Events and pass are read once, so that checking each row of the mission table doesn't look
  // them up again.
  explicit Calendar(const SocialTurn& turn) : turn_(turn), events_(Events(turn)), hasDailyPass_(HasDailyPass(turn)) {}

  // Nothing when the player can't have this mission now.
  std::optional<Period> Find(int32_t missionid) const {
    const int32_t today = turn_.player->day;
    const Period daily{today, StartOfDay(turn_, today + 1)};
    switch (KindOf(missionid)) {
      case MissionKind::Daily:
        return daily;
      case MissionKind::DailyWithPass:
        return hasDailyPass_ ? std::optional(daily) : std::nullopt;
      case MissionKind::Lasting:
      case MissionKind::Beginner:
        // With first day 0 these never count as begun anew in RenewMissions, so their progress
        // lasts.
        return Period();
      case MissionKind::EventDaily:
        return IsPlayedOn(daily, missionid) ? std::optional(daily) : std::nullopt;
      case MissionKind::Event:
      case MissionKind::EventPoints:
      case MissionKind::EventPointsWithPass:
      case MissionKind::Panel:
        return OfEvent(missionid);
    }
    return std::nullopt;
  }

 private:
  std::optional<Period> OfEvent(int32_t missionid) const {
    const int32_t id = EventOf(missionid), today = turn_.player->day;
    // The week runs from seven days before the next one: if that begins on day 107, the first day
    // is 100, and the mission ends as day 107 starts. No event has to be running.
    if (id == weekly) return Period{NextWeek(today) - 7, StartOfDay(turn_, NextWeek(today))};
    const proto::EventTopCacheInfo* event = FindRunning(id);
    if (!event) return std::nullopt;
    // When an event comes again, its new turn has a later first day, by which RenewMissions knows
    // to open the mission afresh. The end is that of the whole schedule, so missions stay through
    // the days of results.
    return Period{FirstDayOfTurn(turn_, "Event", id, today), event->schedule.end_time};
  }

  // Events are announced some days before, and tell their results for some days after.
  bool IsPlayedOn(const Period& day, int32_t missionid) const {
    const proto::EventTopCacheInfo* event = FindRunning(EventOf(missionid));
    if (!event) return false;
    const cache::ScheduleSimple& played = event->main_schedule;
    // An end of 0 means none. For a day from 1000 to 2000, an event that ends at 1000 is over, one
    // that ends at 1001 still counts, and so does one that starts at 1999.
    const bool isOver = played.end_time != 0 && played.end_time <= StartOfDay(turn_, day.firstDay);
    return played.start_time < day.end && !isOver;
  }

  // The pointer leads into events_ and is valid only as long as the calendar.
  const proto::EventTopCacheInfo* FindRunning(int32_t event_topid) const {
    const auto event = std::ranges::find(events_, event_topid, &proto::EventTopCacheInfo::event_topid);
    return event != events_.end() && IsRunning(turn_, event->schedule) ? &*event : nullptr;
  }

  const SocialTurn& turn_;
  const std::vector<proto::EventTopCacheInfo> events_;
  const bool hasDailyPass_;
};

bool AsksFor(const MissionRow& row, RecordCountType kind, int32_t param) {
  const Goal goal = GoalOf(row);
  // A goal that names 0 takes every param of its kind.
  return row.completeCountrecordCountType1 == kind && (goal.named == 0 || goal.named == param);
}

// What lasts counts all that the player has ever done, whenever it came into the game.
int64_t DoneBefore(const SocialTurn& turn, const MissionRow& row) {
  const MissionKind kind = KindOf(row.key);
  // All other kinds begin at 0 with each period, as the records hold totals without days.
  if (kind != MissionKind::Lasting && kind != MissionKind::Beginner) return 0;
  int64_t done = 0;
  for (const proto::UserRecordInfo& record : turn.All<proto::UserRecordInfo>()) {
    // Several records can add up: if the goal names nothing, totals of 3 and 4 under two params
    // make 7.
    if (AsksFor(row, record.record_count_type, record.param)) done += record.record_total;
  }
  return done;
}

void Open(SocialTurn& turn, const MissionRow& row, const Period& period) {
  proto::UserMissionInfo mission{.missionid = row.key,
                                 .state = IsCovered(turn, row.key) ? MissionState::None : MissionState::Open,
                                 .num_max = GoalOf(row).amount,
                                 .end_time = uint32_t(period.end)};
  mission.rewards = RewardsOfMission(turn, row.key);
  turn.Put(mission);
  // Comes after the record is put, since a lasting mission may already be fulfilled and is then
  // cleared as it opens.
  Reach(turn, mission, DoneBefore(turn, row));
}

// Follows its row, which may have another goal or reward by now; what was earned stays as it was promised.
void Renew(SocialTurn& turn, const MissionRow& row, const Period& period, const proto::UserMissionInfo& old) {
  proto::UserMissionInfo mission = old;
  mission.end_time = uint32_t(period.end);
  if (!IsEarned(mission)) {
    mission.num_max = GoalOf(row).amount;
    mission.rewards = RewardsOfMission(turn, row.key);
  }
  // Puts the record only if something in it differs, so an unchanged mission isn't written each
  // time.
  if (engine::ToJson(mission) != engine::ToJson(old)) turn.Put(mission);
  // With 7 done and a goal lowered from 10 to 5, Reach caps the amount at 5 and clears the
  // mission.
  Reach(turn, mission, std::max(mission.num, DoneBefore(turn, row))); // it asks for less, or a pass has come
}

// Until events open, the player doesn't see these, and misses nothing when they end.
bool IsOutOfSight(const SocialTurn& turn, int32_t missionid) {
  const MissionKind kind = KindOf(missionid);
  return (kind == MissionKind::EventDaily || kind == MissionKind::Event) && !IsPartOpen(turn, TutorialType::Event);
}

// Missions of events that count the same from their beginning.
constexpr std::pair<CompleteCountType, RecordCountType> termCounts[] = {
    {CompleteCountType::EventTermStamina, RecordCountType::Stamina},
    {CompleteCountType::EventTermStoryClearCount, RecordCountType::PveWin},
    {CompleteCountType::EventTermCoopClearCount, RecordCountType::CoopClearWithUserMatch},
    {CompleteCountType::EventTermLoginTotal, RecordCountType::DailyLogin},
    {CompleteCountType::EventTermArenaPlayCount, RecordCountType::ArenaPlay},
    {CompleteCountType::EventTermBuyShopLineupTotal, RecordCountType::ShopBuy},
    {CompleteCountType::EventTermCharaPresentItemTotal, RecordCountType::CpPresent},
    {CompleteCountType::EventTermOfficeWorkStart, RecordCountType::OfficeWorkStart},
    {CompleteCountType::EventTermOfficeWorkFinish, RecordCountType::OfficeWorkFinish},
    {CompleteCountType::EventTermRuneRankup, RecordCountType::RuneRankup},
    {CompleteCountType::EventTermRuneRefine, RecordCountType::RuneRefine},
};

} // namespace

void Count(SocialTurn& turn, RecordCountType kind, int32_t param, int64_t n) {
  // The total is kept even if no mission asks for it now, because DoneBefore reads it for missions
  // that open later.
  auto record = turn.Find<proto::UserRecordInfo>(kind, param).value_or(proto::UserRecordInfo{kind, param, 0});
  record.record_total += n;
  turn.Put(record);
  CountFor(turn, n, [&](const MissionRow& row) {
    // The kinds in termCounts match whatever the param is; for the rest AsksFor compares it. A
    // mission that fits both ways is still counted once.
    return std::ranges::count(termCounts, std::pair(row.completeCountType1, kind)) > 0 || AsksFor(row, kind, param);
  });
}

// Unlike the count of records above, this leaves no total behind: only missions the player has at
// this moment gain from it.
void Count(SocialTurn& turn, CompleteCountType kind, int32_t param, int64_t n) {
  CountFor(turn, n, [&](const MissionRow& row) {
    const Goal goal = GoalOf(row);
    return goal.type == kind && (goal.named == 0 || goal.named == param);
  });
}

// Looks at the type alone, so whatever thing or event a mission names makes no difference here.
void CountInEvents(SocialTurn& turn, CompleteCountType kind, int64_t n) {
  CountFor(turn, n, [kind](const MissionRow& row) { return row.completeCountType1 == kind; });
}

void JudgeMissions(SocialTurn& turn) {
  const auto& rows = turn.Table<MissionContainer>();
  // The loop comes to an end because another pass follows only after a mission was uncovered or
  // its number rose, and no number rises above num_max.
  for (bool isChanged = true; isChanged;) { // some missions count the others
    isChanged = false;
    for (const proto::UserMissionInfo& mission : std::vector(turn.All<proto::UserMissionInfo>())) {
      // IsCovered reads the present records, not the copy, so a panel completed earlier in this
      // pass already uncovers the next.
      if (mission.state == MissionState::None && !IsCovered(turn, mission.missionid)) {
        Uncover(turn, mission);
        isChanged = true;
      }
      const auto row = rows.Get(mission.missionid);
      // The copy still says None for a mission uncovered just above, so that one is judged in the
      // next pass.
      if (!row || mission.state != MissionState::Open) continue;
      const Goal goal = GoalOf(*row);
      const std::optional<int64_t> amount = Progress(turn, goal).Find();
      // Skips what brings no gain. This also ends the loop for a full mission that lacks its pass,
      // which Reach would leave open each time.
      if (!amount || std::min(*amount, mission.num_max) <= mission.num) continue;
      Reach(turn, mission, *amount);
      isChanged = true;
    }
  }
}

// A formerDay of 0 means that there is no day to compare with: missions then end only by leaving
// the calendar or the table.
void RenewMissions(SocialTurn& turn, int32_t formerDay) {
  const auto& rows = turn.Table<MissionContainer>();
  const Calendar calendar(turn);
  const bool hasLoggedIn = formerDay == turn.player->day; // the login of a new day is counted later
  std::vector<cache::RewardSimple> expired;
  bool isOnlyLogin = true;
  const auto payOut = [&](const proto::UserMissionInfo& mission) {
    // Only rewards earned but not yet fetched are paid; unfinished missions and received ones end
    // without a present.
    if (mission.state != MissionState::Clear || IsOutOfSight(turn, mission.missionid)) return;
    for (const auto& reward : mission.rewards) {
      if (!IsInGame(turn, reward.type, reward.id)) continue;
      SendPresent(turn, reward, PresentBoxReason::ExpiredMissionReward);
      expired.push_back(reward);
    }
    const auto row = rows.Get(mission.missionid);
    // Once a single paid mission asks for something else, or has no row any more, this stays false
    // for the rest.
    isOnlyLogin = isOnlyLogin && row &&
                  (row->completeCountrecordCountType1 == RecordCountType::DailyLogin ||
                   row->completeCountrecordCountType1 == RecordCountType::DailyLoginHourAfter18);
  };
  for (const proto::UserMissionInfo& mission : std::vector(turn.All<proto::UserMissionInfo>())) {
    if (rows.Get(mission.missionid)) continue;
    payOut(mission); // the game has it no longer
    turn.Remove<proto::UserMissionInfo>(mission.missionid);
  }
  for (const MissionRow& row : rows.items) {
    const std::optional<Period> period = calendar.Find(row.key);
    const auto old = turn.Find<proto::UserMissionInfo>(row.key);
    // Over means gone from the calendar or begun anew. From day 100 to 101 a daily mission starts
    // on 101 and is over, while a weekly one that started on 98 is kept and renewed.
    const bool isOver = old && (!period || (formerDay != 0 && period->firstDay > formerDay));
    // Must come before the removal or the reopening below, which do away with the state and
    // rewards of the old record.
    if (isOver) payOut(*old);
    if (!period) {
      if (old) turn.Remove<proto::UserMissionInfo>(row.key);
    } else if (!old || isOver) {
      Open(turn, row, *period);
      const bool asksForLogin = row.completeCountrecordCountType1 == RecordCountType::DailyLogin;
      // A mission that opens after today's login was counted would miss it, so it gets that 1
      // here. On a new day it mustn't, or the count that follows would make it 2.
      if (hasLoggedIn && asksForLogin) Reach(turn, *turn.Find<proto::UserMissionInfo>(row.key), 1);
    } else {
      Renew(turn, row, *period, *old);
    }
  }
  if (isOnlyLogin) return; // who only came home earned them without a thought: the presents say enough
  // Added to what is already there, so rewards the player hasn't been told about yet aren't lost.
  auto& told = turn.player->expired_rewards;
  told.insert(told.end(), expired.begin(), expired.end());
}

std::vector<proto::MissionPassMissionOneInfo> MissionsOfDailyPass(const SocialTurn& turn) {
  std::vector<proto::MissionPassMissionOneInfo> missions;
  for (const MissionRow& row : turn.Table<MissionContainer>().items) {
    // Taken from the table whether or not the player owns the pass, with the same rewards that the
    // opened missions carry.
    if (KindOf(row.key) == MissionKind::DailyWithPass) missions.push_back({row.key, RewardsOfMission(turn, row.key)});
  }
  return missions;
}

} // namespace servers
