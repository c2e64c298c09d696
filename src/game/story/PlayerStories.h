#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/player/PlayerList.h"
#include "records/enums/Story.h"
#include "records/player/Events.h"
#include "records/player/Story.h"

struct CharaRow;

// What the player's records say of stories, in the order in which they came. Nothing before the player's data is there.
namespace PlayerStories {

using Story = std::shared_ptr<proto::UserStoryInfo>;

const PlayerList<proto::UserStoryInfo>& All();
// Those of a chapter, or of a book; a negative number means any.
std::vector<Story> Of(StoryType type, int32_t llll = -1, int32_t mm = -1);
Story Find(int32_t story_id); // null where the player hasn't got it

const PlayerList<proto::EventTopCacheInfo>& Events();

// The player knows a character once they own a card of it.
bool HasCardOf(int32_t chara_id);
// In hiragana.
std::string ReadingOf(const CharaRow& chara);

} // namespace PlayerStories
