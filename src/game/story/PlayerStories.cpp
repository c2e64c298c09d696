/*
 * Reads the player's stories and events straight from the current player data and keeps no copy of
 * the lists, so each call sees what is there at that moment.
 */
#include "game/story/PlayerStories.h"

#include "cards/CardManager.h"
#include "cards/KanaSearch.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/CharaTables.h"
#include "data/tables/StoryId.h"

namespace PlayerStories {

const PlayerList<proto::UserStoryInfo>& All() {
  return DiffResultDataManagerGen::Current().user_story();
}

std::vector<Story> Of(StoryType type, int32_t llll, int32_t mm) {
  std::vector<Story> stories;
  for (const Story& story : All()) {
    const int32_t id = story->storyid;
    // Goes through all stories on each call; the order of the records is kept, and callers build
    // on it.
    if (StoryId::GetStoryType(id) == type && (llll < 0 || llll == StoryId::LargeId(id)) &&
        (mm < 0 || mm == StoryId::MiddleId(id))) {
      stories.push_back(story);
    }
  }
  return stories;
}

Story Find(int32_t story_id) {
  return All().Find(story_id);
}

const PlayerList<proto::EventTopCacheInfo>& Events() {
  return DiffResultDataManagerGen::Current().event_top_cache();
}

bool HasCardOf(int32_t chara_id) {
  CardArray cards;
  // The array is needed for the call, but only its result counts here.
  return CardManager::isValid() && CardManager::instance()->GetHaveCharacterCardArray(chara_id, cards, false, true);
}

std::string ReadingOf(const CharaRow& chara) {
  // A character without a reading is sorted by their name.
  return KanaSearch::ToHiragana(chara.kana.empty() ? chara.name : chara.kana);
}

} // namespace PlayerStories
