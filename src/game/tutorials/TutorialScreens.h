#pragma once

#include <cstdint>

#include "engine/tasks/Task.h"

// What tutorials show and fetch. The player of stories is one, and enters itself.
class TutorialScreens {
 public:
  using Started = engine::Callback<void()>;
  using Ended = engine::Callback<void(bool is_success)>;
  using Loaded = engine::Callback<engine::Task<>(bool is_success, bool is_reset)>;

  static inline TutorialScreens* current = nullptr;

  virtual ~TutorialScreens() = default;

  virtual bool IsPlaying() const = 0; // any story
  virtual void PlayAdventure(int32_t script_id, const Started& on_start, const Ended& on_end) = 0;
  virtual void PlayTutorialAdventure(int32_t script_id, const Started& on_start, const Ended& on_end) = 0;
  // Fetches what the game needs behind the tutorial.
  virtual void CheckAndLoadInTutorial(const Loaded& callback) = 0;
};
