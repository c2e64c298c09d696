#pragma once

#include <cstdint>
#include <memory>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "records/enums/Battle.h"
#include "records/enums/Story.h"

namespace proto {
struct GetStoryDetailReceiveData;
struct UserStoryInfo;
} // namespace proto

// Which stories the player has, and the one being played. Start-up adds it to the main object.
class StoryManager : public ComponentSingleton<StoryManager> {
 public:
  // What a play of a story costs.
  enum class StaminaType : int32_t { None, Main, Grow, EventBoss, Tower };

  int32_t selectStoryId = 0;                                         // the one that the player has chosen
  int32_t storyId = 0;                                               // the one being played
  std::shared_ptr<proto::GetStoryDetailReceiveData> storyDetailData; // of that one, once the server has told it
  bool isSkip = false;                                               // the player skips the talk of stories
  bool isMemories = false;                                           // stories are watched again
  WorkerType workerType{};                                           // what kind of battle the story leads to
  int32_t unlockEffectStoryId = 0;                                   // newly unlocked, its effect has yet to be shown

  // The player has a story of that type, series and book. 0 means any. `costsStamina` leaves out those that are free.
  static bool IsExistStory(StoryType type, int32_t large, int32_t middle, bool costsStamina);

  // How often the stories of that book for growth can still be played.
  static int32_t GetStoryGrowRemainPlayCount(int32_t story_bookid);

  // A story that the player has begun; null when there is none. Takes it up where there is one.
  using Story = std::shared_ptr<proto::UserStoryInfo>;
  void GetStory(int32_t story_id, PlayStoryState state, const engine::Callback<void(Story story)>& callback);
  void CancelStory(const engine::Callback<void()>& callback);
  // Takes what the story gives once, and ends it.
  void EndStory(const engine::Callback<void()>& callback);

  COMPONENT(StoryManager, ComponentSingleton<StoryManager>)
};
