#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "data/tables/AdventureScript.h"
#include "engine/tasks/Task.h"
#include "game/story/script/AdvCommand.h"
#include "game/story/script/TalkTextData.h"
#include "records/enums/Users.h"
#include "sound/SoundHandler.h"

class AssetLoader;

// Plays one script at a time: what is told on the stage of stories, above pages, or in a battle. A step is one command
// with those that are joined to it; all of them begin together, and the next step waits for all of them.
// The page that shows the story makes it and lets it go.
class AdventurePlayer : public engine::Tracked {
 public:
  // False when it was broken off; a story that was skipped counts as told.
  using Ended = engine::Callback<void(bool is_success)>;

  explicit AdventurePlayer(AssetLoader* loader); // which also runs the tasks of its commands
  ~AdventurePlayer() override;

  void LoadAdventure(const std::string& script_name);
  void LoadAdventure(int32_t script_id);          // below 0: none
  void ReadScript(const AdventureScript* script); // one that is there already; null for none
  void DebugCreateCommandFlow();                  // adds a question with three answers, to try a screen with
  void PlayAdventure(IAdventureFacade* stage, IAdventureUIFacade* screen);
  void LoadAndPlayAdventure(const std::string& script_name, IAdventureFacade* stage, IAdventureUIFacade* screen);
  void Skip() { EndAdventure(true, false); }
  void Interruption() { EndAdventure(false, true); }
  void EndAdventure(bool is_skip, bool is_interruption);
  // Holds the next step back; what the present one does goes on.
  void Pause() { isPause_ = true; }
  void Resume() { isPause_ = false; }
  bool isPaused() const { return isPause_; }
  void SetOnEndAdventure(const Ended& on_end) { onEnd_.push_back(on_end); } // one more

  bool isLoading() const { return isLoading_; }
  bool isPlaying() const { return isPlaying_; }
  bool hasScript() const { return hasScript_; }                 // false when the last one could not be loaded
  bool isInGameAdventure() const { return isInGameAdventure_; } // it sets up a battle
  bool isPageOnAdventure() const { return isPageOnAdventure_; } // it plays above another page

  // For commands
  void GoToLabel(const std::string& label); // after the present step; one that doesn't exist changes nothing
  void GoToFlowIndex(int32_t index);
  void LoadTalkData(const std::string& asset_name, const engine::Callback<void()>& callback);
  TalkTextData::TalkItem* GetTalkItem(int32_t talk_id) { return talkData_.GetTalk(talk_id); }
  bool hasTalkData() const { return talkData_.GetDataCount() > 0; }
  void AddPlaySeList(const SoundHandler& sound); // stops with the story
  AssetLoader* loader() const { return loader_.Get(); }
  bool requestClearMemory = false; // after the present step
  // The turn of the camera that goes on, maybe from an earlier step; the next one begins where it leads.
  struct CameraRoll {
    engine::Vector3 end;
  };
  std::shared_ptr<const CameraRoll> cameraRoll;

  static std::string GetUserName(); // as lines show it; "？？？" before there is one
  static Sex GetUserSex();

 private:
  using Commands = std::vector<std::unique_ptr<AdvCommand>>;
  struct Flow { // one script; whoever finds another one in its place has been ended
    Commands commands;
    std::map<std::string, size_t, std::less<>> labels;
    size_t next = 0;
    bool hasJumped = false;
  };

  engine::Task<> Load(std::string script_name);
  void AddCommandFlow(std::string_view command_name, bool is_multi, std::span<const std::string> parameters);
  engine::Task<> Play(std::shared_ptr<Flow> flow, IAdventureFacade* stage, IAdventureUIFacade* screen);
  engine::Task<> LoadAndPlay(std::string script_name, IAdventureFacade* stage, IAdventureUIFacade* screen);
  void StopTasks();

  engine::Ref<AssetLoader> loader_;
  std::shared_ptr<Flow> flow_ = std::make_shared<Flow>();
  std::vector<Ended> onEnd_;
  std::vector<SoundHandler> sounds_;
  std::vector<engine::TaskHandle> tasks_; // of commands, some from earlier steps
  engine::TaskHandle playing_;
  TalkTextData talkData_;
  int32_t oldBGMId_ = 0;
  bool isLoading_ = false;
  bool isPlaying_ = false;
  bool isPause_ = false;
  bool hasScript_ = false;
  bool isInGameAdventure_ = false;
  bool isPageOnAdventure_ = false;
  bool existNextTutorial_ = false;
};
