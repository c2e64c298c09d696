// A story from its start to what its first end gives. Its battle lies between: see BattleRooms.cpp.
#include "servers/rules/Stories.h"

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/methods/EventGachas.h"
#include "records/methods/Story.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "servers/rules/BossBonuses.h"
#include "servers/rules/BossWounds.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Previews.h"
#include "servers/rules/Victories.h"

namespace servers {
namespace {

proto::UserStoryInfo OpenStoryOf(const SocialTurn& turn, int32_t storyid) {
  const auto story = turn.Find<proto::UserStoryInfo>(storyid);
  // Every state from Open upwards will do, except ClearClose. The story must also still be in the
  // table; callers rely on that when they use its row without a check.
  const bool isOpen = story && story->state >= StoryState::Open && story->state != StoryState::ClearClose;
  if (!isOpen || !turn.Table<StoryContainer>().Get(storyid)) {
    Refuse(SvErr::StartStoryClosedWarn);
  }
  return *story;
}

proto::GetStoryDetailReceiveData GetStoryDetail(SocialTurn& turn, const proto::GetStoryDetailSendData& request) {
  // Refuses a closed or unknown story before anything is worked out, and makes sure of the row
  // that is read below.
  const proto::UserStoryInfo story = OpenStoryOf(turn, request.storyid);
  const BattlePreview battle = PreviewOf(turn, BattleType::Story, request.storyid);
  const VictorySamples samples = SamplesOf(turn, BattleType::Story, request.storyid);
  proto::GetStoryDetailReceiveData reply{.recommend_power = battle.need_power,
                                         .is_skip = HasAllSubgoals(story),
                                         .drop_rewards = samples.each,
                                         .subgoal_rewards = samples.subgoals,
                                         .enemies = battle.enemies,
                                         .event_boss_detail = {},
                                         .offer_detail = battle.offers};
  if (turn.Table<StoryContainer>().Get(request.storyid)->bossType != BossType::None) {
    reply.event_boss_detail = {{.past_max_chr_bonus = BestBossBonus(turn, request.storyid)}};
    // Only the first enemy marked as a boss gets the wounds. The reply has its own copy of the
    // enemies, so the preview stays as it was.
    const auto boss = std::ranges::find(reply.enemies, 1, &proto::EnemyInfo::is_boss);
    if (boss != reply.enemies.end()) boss->keep = WoundsOf(turn, request.storyid);
  }
  return reply;
}

proto::StartStoryReceiveData StartStory(SocialTurn& turn, const proto::StartStorySendData& request) {
  // Called only for its refusal; the record isn't needed. All that can refuse the start by the
  // story's state or its event comes before the deck is changed and the price is paid.
  OpenStoryOf(turn, request.storyid);
  RefuseAfterEvent(turn, request.storyid);
  if (request.has_battle_cl)
    ChooseDeck(turn, DeckType::Common, request.select_deckid, BattleType::Story, request.storyid);
  // The 1 has its counterpart in CancelStory, which passes -1 for the same story to give the price
  // back.
  PayForStory(turn, request.storyid, 1);
  BeginPlay(turn, BattleType::Story, request.storyid, TermsOfStory(turn, request.storyid));
  return {};
}

proto::CancelStoryReceiveData CancelStory(SocialTurn& turn, const proto::CancelStorySendData&) {
  const auto play = FindPlay(turn, BattleType::Story);
  // Without a play there is nothing to give back, so cancelling when none is running does no harm.
  if (!play) return {};
  // A play that waits for its rewards was won, and its price stays paid. One with an empty
  // play_story counts as not won and is paid back.
  const bool isWon = !play->play_story.empty() && play->play_story[0].state == PlayStoryState::WaitReceiveOnceReward;
  // This has to come before EndPlay, while the play still tells which story was paid for.
  if (!isWon) PayForStory(turn, play->battle_contentid, -1);
  EndPlay(turn, BattleType::Story);
  turn.common.rooms.Leave(turn.player->userid);
  return {};
}

// A won battle has cleared its story and paid for that already.
proto::ReceiveStoryOnceRewardReceiveData ReceiveStoryOnceReward(SocialTurn& turn,
                                                                const proto::ReceiveStoryOnceRewardSendData&) {
  proto::ReceiveStoryOnceRewardReceiveData reply;
  const auto play = FindPlay(turn, BattleType::Story);
  const bool isOver =
      play && !play->play_story.empty() && play->play_story[0].state == PlayStoryState::WaitReceiveOnceReward;
  // ClearStory changes the player's records, so it runs only for a play that has reached its end.
  // The rewards depend on its answer as well: if it returns false, the reply stays empty.
  if (isOver && ClearStory(turn, play->battle_contentid)) {
    // Each story has a reward set of its own, named by the common prefix and the story's id.
    const std::string set = std::string(rewardsForReading) + std::to_string(play->battle_contentid);
    reply.once_rewards = GiveAll(turn, DrawRewards(turn, set));
  }
  // Ends the play in every case, also when nothing was given.
  EndPlay(turn, BattleType::Story);
  return reply;
}

// Whoever visits an event finds the first story of each of its books open, and each day tickets for its boss.
proto::GetEventStoryTopReceiveData GetEventStoryTop(SocialTurn& turn, const proto::GetEventStoryTopSendData& request) {
  bool hasStories = false, hasBoss = false;
  for (const StoryRow& row : turn.Table<StoryContainer>().items) {
    // The event is part of the story's id, so its stories are found by going through the whole
    // table. An id of another event, or of no event, is passed over.
    if (!StoryId::IsEvent(row.key) || StoryId::LargeId(row.key) != request.event_topid) continue;
    hasStories = true;
    hasBoss |= row.bossType != BossType::None;
    // SmallId 1 is the first story of a book. The later ones are only counted as proof that the
    // event has stories.
    if (StoryId::SmallId(row.key) == 1) OpenStory(turn, row.key);
  }
  if (!hasStories) Refuse(SvErr::EventScheduleEndWarn, "このイベントは終わりました。");
  // The loop only notes that there is a boss, so tickets are asked for once per visit, however
  // many boss stories the event has. An unknown event has been refused by now, with nothing
  // opened.
  if (hasBoss) GiveTicketsOfDay(turn, RewardType::MoneyEventBossTicket, request.event_topid);
  return {};
}

// Opens a series of the main quest for whoever has chosen it.
proto::OpenStoryMainSeriesReceiveData OpenStoryMainSeries(SocialTurn& turn,
                                                          const proto::OpenStoryMainSeriesSendData& request) {
  const auto series = static_cast<int32_t>(request.series_type);
  const int32_t first = StoryId::CreateSeriesTopStoryId(series);
  // The series is the number of a bit in a signed 64-bit flag. 62 is the highest that leaves the
  // sign alone, and 0 isn't a series.
  if (series < 1 || series > 62 || !turn.Table<StoryContainer>().Get(first)) {
    Refuse(SvErr::StartStoryClosedWarn, "このシリーズは、まだひらいていません。");
  }
  auto chosen = turn.Find<proto::UserFlagInfo>(FlagType::StoryMainSeriesOpen, 0)
                    .value_or(proto::UserFlagInfo{.flag_type = FlagType::StoryMainSeriesOpen});
  // Series 3 adds the bit of value 8. The others stay set, so a player can open several series one
  // after another.
  chosen.flag |= int64_t{1} << series;
  turn.Put(chosen);
  OpenStory(turn, first);
  return {};
}

const SocialMethods stories{answers<StartStory>,     answers<CancelStory>,      answers<ReceiveStoryOnceReward>,
                            answers<GetStoryDetail>, answers<GetEventStoryTop>, answers<OpenStoryMainSeries>};

} // namespace
} // namespace servers
