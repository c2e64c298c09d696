#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/tasks/Task.h"

class Page;
namespace proto {
struct UserStoryInfo;
}

// The way into a story and out of it, for every page that offers one. The page is busy but for the time in which the
// story is read.
namespace StoryPlay {

struct Start {
  int32_t storyId = 0;
  int32_t deckId = 0;       // 0 for the player's usual one
  int32_t refusal = 0;      // the text of "go_home_story" that says why they are led home
  bool isPromotion = false; // it begins by itself, whatever is said of the download
};

// Asks for the download, lets the server begin the story and fetches what it shows. False when it doesn't begin: the
// player has been told, and nothing is left of it. Who calls keeps the player from home until the story is over.
engine::Task<bool> Begin(Page& page, Start start);

// Begins it, shows it to the end and lets the server end it, which may leave rewards at the RewardManager. A battle
// that belongs to it is still to come. False when it wasn't read.
engine::Task<bool> Read(Page& page, int32_t story_id);
// The server has refused to begin it since the game was started.
bool WasRefused(int32_t story_id);
// What it gave, if anything, until the player closes that.
engine::Task<> ShowRewards(Page& page);
// Offers the oldest story that can be read and is newer than the one just read; they are listed newest first. The page
// hears "SelectScenario" with its place.
void OfferNext(Page& page, std::span<const std::shared_ptr<proto::UserStoryInfo>> stories, int32_t story_id);

} // namespace StoryPlay
