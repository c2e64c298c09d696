#pragma once

#include <string_view>

#include "servers/SocialTurn.h"

// How the player gets on in the stories.
namespace servers {

// The set of rewards.csv that a story without a battle gives once.
inline constexpr std::string_view rewardsForReading = "read";

bool IsCleared(const SocialTurn& turn, int32_t storyid);

// It can be skipped.
bool HasAllSubgoals(const proto::UserStoryInfo& story);

// Lets the player begin it, if there is such a story and they haven't got it.
void OpenStory(SocialTurn& turn, int32_t storyid);

// The same for all with which a player begins.
void MeetStories(SocialTurn& turn);

// People tell their stories to those who know them well. Others see what it takes.
void ShowStoriesOf(SocialTurn& turn, const proto::UserCharaInfo& chara);

// Battles of an event can be played until it ends. Its stories can still be read then.
void RefuseAfterEvent(const SocialTurn& turn, int32_t storyid);

// Marks the story as cleared and opens what follows. Answers whether it was the first time.
bool ClearStory(SocialTurn& turn, int32_t storyid);
// What follows stories that the player has cleared may have come into the game since then.
void OpenNewStories(SocialTurn& turn);

// A further chapter of the main quest or story has opened, and the player hasn't begun it yet.
bool HasNewChapter(const SocialTurn& turn, ContentType content);

// What a play costs: stamina, the tickets of an event's boss, or a play of those that are limited. `times` is -1 to
// give it back.
void PayForStory(SocialTurn& turn, int32_t storyid, int32_t times);
// For missions and the guild: these plays are over, and what they cost isn't given back any more.
void CountPlays(SocialTurn& turn, int32_t storyid, int32_t times);

} // namespace servers
