// What a story needs, fetched just before it. DownloadBattles.cpp has the other battles.

#include "data/tables/StoryTables.h"
#include "engine/text/Format.h"
#include "game/story/StoryManager.h"
#include "records/methods/Story.h"
#include "shared/download/BattleFiles.h"
#include "shared/download/DownloadManager.h"

using enum DownloadManager::CheckAndLoadType;
using engine::Format;
using engine::Task;

namespace {

// A row is found only while the story manager is valid, so callers that hold one may use its
// instance.
Found<StoryRow> SelectedStory() {
  return StoryManager::isValid() ? StoryContainer::Find(StoryManager::instance()->selectStoryId()) : nullptr;
}

} // namespace

// Stories

void DownloadManager::CheckStartStory(const YesNo& callback, bool is_force_next) {
  StartTask(CheckStart(StartStory, callback, {this, &DownloadManager::DoCheckStartStoryAddFiles}, true, is_force_next));
}

// The callback and the collector are taken by value, because the task can outlive the references
// its caller was given.
Task<> DownloadManager::CheckStart(CheckAndLoadType type, YesNo callback, DoCheckDataAddFiles do_add_files,
                                   bool is_voice_confirm, bool is_force_next) {
  callback(co_await CheckData(type, do_add_files, is_voice_confirm, is_force_next));
}

Task<> DownloadManager::LoadStart(CheckAndLoadType type, Closed callback, FadeType fade_type) {
  co_await LoadData(type, fade_type);
  callback();
}

Task<> DownloadManager::DoCheckStartStoryAddFiles() {
  const Found<StoryRow> story = SelectedStory();
  if (!story) return {};
  const bool hasBattle = StoryContainerItemEx::HasBattle(*story);
  // Skipping saves the script files only if a battle remains to be played. A story of talk alone
  // needs them even then.
  if (StoryContainerItemEx::HasScript(*story) && !(StoryManager::instance()->isSkip && hasBattle)) {
    tempFiles_.Add(Format("xor/dir/story_img/{0:D9}", story->key));
    // Voices go to a list of their own, so that the player can decline them. Key 1234 gives the
    // name 000001234.
    tempFilesStoryVoice_.Add(Format("xor/dir/voice_story/{0:D9}", story->key));
  }
  if (!hasBattle) return {};
  BattleFiles battle(tempFiles_);
  if (const auto waves = StoryContainerItemEx::GetBattleWaves(*story)) {
    // Every wave can have its own stage, so all are added, not just the first.
    for (const BattleWave& wave : waves->container.items) battle.AddStage(wave.battleStageId);
  }
  battle.AddBasics();
  battle.AddSelectDeckData();
  // Without the details the enemies are left out, and the rest is still collected.
  if (const auto& detail = StoryManager::instance()->storyDetailData) battle.CheckAndFilesEnemies(detail->enemies);
  return {};
}

void DownloadManager::LoadStartStory(const Closed& callback) {
  // Talk begins on an open screen, a battle on a covered one.
  const Found<StoryRow> story = SelectedStory();
  bool beginsWithTalk = false;
  if (story) {
    const StoryManager& stories = *StoryManager::instance();
    const bool isOnlyTalk = StoryContainerItemEx::HasScript(*story) && !StoryContainerItemEx::HasBattle(*story);
    // With skipping on, a story with an intro and a battle keeps the screen covered, unless it is
    // played from the memories. One without a battle opens on talk regardless.
    beginsWithTalk = (story->hasScriptIntro && !stories.isSkip) || isOnlyTalk || stories.isMemories;
  }
  StartTask(LoadStart(StartStory, callback, beginsWithTalk ? FadeType::Disable : FadeType::Keep));
}
