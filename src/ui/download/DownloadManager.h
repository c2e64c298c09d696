#pragma once

#include "core/objects/ComponentSingleton.h"
#include "engine/tasks/Task.h"

// Fetches new data of the game when it is needed, and tells the player. Start-up adds it to the main object.
class DownloadManager : public ComponentSingleton<DownloadManager> {
 public:
  // Once, right after it was added.
  void Initialize() {}
  // Where the data was fetched from last time: the game goes on with it until a login tells more.
  engine::Task<> LoadTemporaryAssetBundleURL() { return {}; }

  // What is needed from the end of the prologue on. The manager runs the task that the callback gives.
  using OnCheckAndLoadComplete = engine::Callback<engine::Task<>(bool is_success, bool is_reset)>;
  void CheckAndLoadInTutorial(const OnCheckAndLoadComplete& completion) { StartTask(completion(true, false)); }

  COMPONENT(DownloadManager, ComponentSingleton<DownloadManager>)
};
