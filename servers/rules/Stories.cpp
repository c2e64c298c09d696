/*
 * Keeps how far a player has come in the stories and takes what playing them costs. A record is
 * closed at first, then open, then cleared; ClearStory leads through OpenWhatFollows to OpenStory,
 * which also shows the story after the opened one as closed. Opening leaves stories alone that are
 * already open or cleared, so going over all of them again does no harm. PayForStory and
 * CountPlays reckon stamina with the same StaminaOf.
 */
#include "Stories.h"

#include "Events.h"
#include "Floods.h"
#include "Goods.h"
#include "Guilds.h"
#include "Missions.h"
#include "Plays.h"
#include "Points.h"
#include "Stars.h"
#include "Victories.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/CharaTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "game/missions/StoryCampaigns.h"
#include "game/story/StoryUtility.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"

namespace servers {
namespace {

// As the client shows it: running campaigns make some cheaper.
int32_t StaminaOf(const SocialTurn& turn, const StoryRow& row) {
  const ContentType type = StoryId::GetContentType(row.key);
  if (type != ContentType::StoryMainQuest && type != ContentType::StoryEvent) return row.stamina;
  int32_t rate = 0;
  bool isFree = false;
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    if (!IsRunning(turn, event.schedule)) continue;
    const int32_t book = StoryId::BookId(row.key);
    // Rates of events that run at the same time add up: 20 and 30 cut by 50.
    rate += StoryCampaigns::GetCutRate(event.battle_boosts, type, StoryUtility::IsHard(row.key), book);
    isFree |= StoryCampaigns::AreFree(event.battle_boosts, type, StoryUtility::IsHard(row.key), book);
  }
  // Free holds until the story is cleared. During such a campaign the result changes with
  // ClearStory, so paying and counting agree when both happen on the same side of it.
  return isFree && !IsCleared(turn, row.key) ? 0 : StoryCampaigns::Cut(row.stamina, rate);
}

// Until then the client shows what its first end gives.
void PutUncleared(SocialTurn& turn, proto::UserStoryInfo story) {
  // Replaces the rewards of the story it gets, so callers may pass an empty list.
  const bool isBattle = HasBattle(turn, BattleType::Story, story.storyid);
  story.rewards = isBattle ? SamplesOf(turn, BattleType::Story, story.storyid).first
                           : RewardsOf(turn, std::string(rewardsForReading) + std::to_string(story.storyid));
  turn.Put(story);
}

void PutClosed(SocialTurn& turn, int32_t storyid) {
  // A record of any state stays, so this can't close a story that was open.
  if (turn.Find<proto::UserStoryInfo>(storyid)) return;
  PutUncleared(turn, {.storyid = storyid, .state = StoryState::Close, .lock_index_flags = 1, .rewards = {}});
}

// The next one of its book, by day or by night; 0 at the end.
int32_t NextStory(const SocialTurn& turn, int32_t storyid) {
  const auto& rows = turn.Table<StoryContainer>().items;
  // Needs the rows sorted by key, but not without gaps: it takes the next key there is, and the
  // checks below tell whether that is still the same book and the same mode.
  const auto next = std::ranges::upper_bound(rows, storyid, {}, &StoryRow::key);
  const bool goesOn = next != rows.end() && StoryId::BookId(next->key) == StoryId::BookId(storyid) &&
                      StoryUtility::IsHard(next->key) == StoryUtility::IsHard(storyid);
  return goesOn ? next->key : 0;
}

// In a book one sees the next story, too, and what opens it.
void PutOpen(SocialTurn& turn, proto::UserStoryInfo story) {
  story.state = StoryState::Open;
  story.lock_index_flags = 0;
  PutUncleared(turn, story);
  // Goes one story ahead and no further, as PutClosed doesn't lead on.
  if (const int32_t next = NextStory(turn, story.storyid)) PutClosed(turn, next);
}

// How well one has to know somebody who then tells this story.
int32_t RankThatOpens(const SocialTurn& turn, const std::string& indexName) {
  // A story that no rank names gives 0, which any rank from 0 on reaches, so it is open at once.
  for (const CharaRankBenefitRow& rank : turn.Table<CharaRankBenefitContainer>().items) {
    for (const auto& [type, name, icon] : CharaRankBenefitContainerEx::BenefitsOf(rank)) {
      if (type == CharaRankBenefitType::Story && name == indexName) return rank.key;
    }
  }
  return 0;
}

// The next story; at the end of a chapter the next one and its own by night, and after the first chapter the quests to
// grow in and the tower.
void OpenWhatFollows(SocialTurn& turn, int32_t storyid) {
  if (const int32_t next = NextStory(turn, storyid)) {
    const bool opensByRank = StoryId::GetStoryType(storyid) == StoryType::Chara;
    // Stories of a character wait for the rank in ShowStoriesOf, others may wait for the flood.
    // Either way the method ends here, because the book isn't finished.
    if (!opensByRank && !OpensByFlood(turn, next)) OpenStory(turn, next);
    return;
  }
  const int32_t book = StoryId::BookId(storyid);
  constexpr int32_t first = 1;
  if (StoryUtility::IsHard(storyid)) return;
  // There may be no such chapter or none by night; OpenStory passes over ids without a row, so
  // this needs no check.
  OpenStory(turn, StoryId::CreateStoryId(book + 1, first));
  OpenStory(turn, StoryId::CreateStoryId(book, ConstGen::StoryIdGroupSHard + first));
  if (book != StoryId::BookId(StoryId::MainQuestDefaultStoryId)) return;
  for (const StoryRow& row : turn.Table<StoryContainer>().items) {
    const bool isOffered = StoryId::IsGrow(row.key) || StoryId::IsTower(row.key);
    // The first story of each such book is enough, the rest follow when it is cleared.
    if (isOffered && StoryId::SmallId(row.key) == first) OpenStory(turn, row.key);
  }
}

} // namespace

bool IsCleared(const SocialTurn& turn, int32_t storyid) {
  const auto story = turn.Find<proto::UserStoryInfo>(storyid);
  return story && UserStoryInfoEx::IsClear(*story);
}

bool HasAllSubgoals(const proto::UserStoryInfo& story) {
  constexpr int32_t all = 0b111;
  return (story.subgoal_flag & all) == all;
}

void OpenStory(SocialTurn& turn, int32_t storyid) {
  const auto known = turn.Find<proto::UserStoryInfo>(storyid);
  // Stops at stories that are already open or cleared, and at ids that the table doesn't have.
  if ((known && known->state != StoryState::Close) || !turn.Table<StoryContainer>().Get(storyid)) return;
  PutOpen(turn, known.value_or(proto::UserStoryInfo{.storyid = storyid, .rewards = {}}));
  // With the first story of a chapter its steps of stars get their record, even before any star is
  // earned.
  if (StoryId::SmallId(storyid) == 1) CountStars(turn, storyid);
}

// New stories are put again, so that their rewards and the closed one after them fit the present
// tables. The copy is needed because PutOpen writes the same kind of record that the loop goes
// over.
void MeetStories(SocialTurn& turn) {
  for (const proto::UserStoryInfo& story : std::vector(turn.All<proto::UserStoryInfo>())) {
    if (UserStoryInfoEx::IsNew(story)) PutOpen(turn, story);
  }
  for (const proto::UserCharaInfo& chara : turn.All<proto::UserCharaInfo>()) ShowStoriesOf(turn, chara);
}

void ShowStoriesOf(SocialTurn& turn, const proto::UserCharaInfo& chara) {
  for (const StoryRow& row : turn.Table<StoryContainer>().items) {
    if (StoryId::GetStoryType(row.key) != StoryType::Chara || StoryId::LargeId(row.key) != chara.charaid) continue;
    // Safe to repeat after each rise in rank: neither branch touches a story that is already open.
    chara.chara_rank >= RankThatOpens(turn, row.indexName) ? OpenStory(turn, row.key) : PutClosed(turn, row.key);
  }
}

void RefuseAfterEvent(const SocialTurn& turn, int32_t storyid) {
  // Stories without a battle pass here, so they can still be read when the event is over.
  if (!StoryId::IsEvent(storyid) || !HasBattle(turn, BattleType::Story, storyid)) return;
  const auto event = FindEvent(turn, StoryId::LargeId(storyid));
  if (!event || !IsRunning(turn, event->main_schedule)) {
    Refuse(SvErr::EventScheduleEndWarn, "このイベントは終わりました。");
  }
}

// True just for the first end, so a caller can tell it from a repeat; a repeat changes nothing.
bool ClearStory(SocialTurn& turn, int32_t storyid) {
  if (IsCleared(turn, storyid)) return false;
  auto story = turn.Find<proto::UserStoryInfo>(storyid).value_or(proto::UserStoryInfo{.storyid = storyid});
  story.state = StoryState::OnceRewardReceived;
  // They showed what the first end gives, and that has now been reached.
  story.rewards.clear();
  turn.Put(story);
  OpenWhatFollows(turn, storyid);
  return true;
}

// Lets stories open that have come into the tables since the player cleared the ones before them.
// It also goes over a copy, as opening adds records.
void OpenNewStories(SocialTurn& turn) {
  for (const proto::UserStoryInfo& story : std::vector(turn.All<proto::UserStoryInfo>())) {
    if (UserStoryInfoEx::IsClear(story)) OpenWhatFollows(turn, story.storyid);
  }
}

bool HasNewChapter(const SocialTurn& turn, ContentType content) {
  constexpr int32_t first = 1;
  return std::ranges::any_of(turn.All<proto::UserStoryInfo>(), [content](const proto::UserStoryInfo& story) {
    // The first chapter doesn't count as a new one, and of later ones just the first story is
    // looked at.
    return UserStoryInfoEx::IsNew(story) && StoryId::GetContentType(story.storyid) == content &&
           StoryId::MiddleId(story.storyid) > first && StoryId::SmallId(story.storyid) == first;
  });
}

// Negative points are what is taken. Towers take their own stamina and end there; the others may
// first use up a number of plays, and then cost tickets for bosses or stamina for the rest.
void PayForStory(SocialTurn& turn, int32_t storyid, int32_t times) {
  if (StoryId::IsTower(storyid)) {
    return AddPoint(turn, LimitedPointType::StoryTowerStamina, 0, -times * turn.Constants().story_tower_stamina_use);
  }
  if (StoryId::IsGrow(storyid)) {
    // Doesn't end here: if the row has stamina, that is taken below as well.
    AddPoint(turn, LimitedPointType::StoryBookGrowPlay, StoryId::BookId(storyid), -times);
  }
  const auto row = turn.Table<StoryContainer>().Get(storyid);
  if (row && row->bossType == BossType::VeryHard) {
    AddPoint(turn, LimitedPointType::EventBossVeryHardModePlay, storyid, -times);
  } else if (StoryId::IsStoryHard(storyid) || StoryId::IsEventHard(storyid)) {
    AddPoint(turn, LimitedPointType::StoryHardModePlay, storyid, -times);
  }
  if (row && row->bossType != BossType::None) {
    const int32_t event = StoryId::LargeId(storyid),
                  tickets = times * StoryUtility::GetUsualBossTicketNum(turn.Constants(), row->bossType);
    // A negative number means that the boss brings tickets: -3 for 2 times makes -6, so 6 are
    // added.
    if (tickets < 0) return AddMoney(turn, RewardType::MoneyEventBossTicket, event, -tickets);
    return Spend(turn, {{RewardType::MoneyEventBossTicket, 0, tickets, event}});
  }
  const int32_t stamina = row ? StaminaOf(turn, *row) : 0;
  // Free stories, and ids without a row, take no stamina.
  if (stamina <= 0) return;
  AddPoint(turn, LimitedPointType::Stamina, 0, -times * stamina);
}

void CountPlays(SocialTurn& turn, int32_t storyid, int32_t times) {
  const auto row = turn.Table<StoryContainer>().Get(storyid);
  if (!row || StoryId::IsTower(storyid)) return;
  // Bosses cost tickets, so their plays are counted instead of stamina, and they bring the guild
  // nothing here.
  if (row->bossType != BossType::None) return Count(turn, RecordCountType::EventBossPlay, 0, times);
  // The same sum goes to the record and to the guild: 3 times a story of 8 gives 24 to both, and a
  // story that is free gives 0.
  const int32_t stamina = times * StaminaOf(turn, *row);
  Count(turn, RecordCountType::Stamina, 0, stamina);
  EarnGuildExp(turn, stamina);
}

} // namespace servers
