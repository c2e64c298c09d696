/*
 * Numbers the kinds of stories and the progress of stories, dungeons, quests and spot events.
 * Progress enums mostly climb in the order of play, but their steps differ, so a number from one
 * must not be read with another.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of stories, quests and dungeons.

enum class StoryType : int32_t {
  None,
  MainQuest,
  Side,
  Grow,
  Event,
  Chara,
  // The main story kinds are 1, 6 and 7, so they need checks by name.
  MainAnimeQuest,
  MainStory,
  SideAnime,
  Other,
  TowerQuest,
  SizeofStoryType,
};
ENUM_NAMES(StoryType, None, MainQuest, Side, Grow, Event, Chara, MainAnimeQuest, MainStory, SideAnime, Other,
           TowerQuest, SizeofStoryType)

enum class StoryState : int32_t {
  None,
  Close,
  Open,
  Played,
  OnceRewardWait,
  OnceRewardReceived,
  OnceRewardNone,
  // The highest value, 7, yet a closed state: a test for values from Open (2) up would count it as
  // open.
  ClearClose,
};
ENUM_NAMES(StoryState, None, Close, Open, Played, OnceRewardWait, OnceRewardReceived, OnceRewardNone, ClearClose)

enum class PlayStoryState : int32_t {
  None,
  BattleBefore,
  BattleNow,
  WaitReceiveOnceReward,
};
ENUM_NAMES(PlayStoryState, None, BattleBefore, BattleNow, WaitReceiveOnceReward)

enum class StoryMainSeriesType : int32_t {
  None,
};
ENUM_NAMES(StoryMainSeriesType, None)

enum class StoryBookSubgoalTotalRewardState : int32_t {
  None,
  Close,
  Open,
  // Received is 3 here, the number that means Played in StoryState and DungeonState.
  Received,
};
ENUM_NAMES(StoryBookSubgoalTotalRewardState, None, Close, Open, Received)

enum class DungeonState : int32_t {
  None,
  Close,
  Open,
  Played,
  Clear,
};
ENUM_NAMES(DungeonState, None, Close, Open, Played, Clear)

enum class LegionType : int32_t {
  None,
  Dungeon,
  EventDungeon,
  EventGuildBattle,
  SizeofLegionType,
};
ENUM_NAMES(LegionType, None, Dungeon, EventDungeon, EventGuildBattle, SizeofLegionType)

enum class PlayQuestState : int32_t {
  None,
  Start,
  BattleStart,
  BattleEnd,
};
ENUM_NAMES(PlayQuestState, None, Start, BattleStart, BattleEnd)

enum class SpotEventState : int32_t {
  None,
  // Start to End climb from 1 to 4, so Cleared (3) still comes before the event has ended.
  Start,
  Searched,
  Cleared,
  End,
};
ENUM_NAMES(SpotEventState, None, Start, Searched, Cleared, End)

enum class SpotEventType : int32_t {
  None,
  Reward,
  EmergencyStory,
  TalkStory,
};
ENUM_NAMES(SpotEventType, None, Reward, EmergencyStory, TalkStory)
