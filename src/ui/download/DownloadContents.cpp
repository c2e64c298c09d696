// What a story or a battle needs, fetched just before it.

#include "data/tables/CardTables.h"
#include "data/tables/StoryTables.h"
#include "engine/text/Format.h"
#include "features/quest/CoopManager.h"
#include "features/story/StoryManager.h"
#include "records/data/Arena.h"
#include "sound/SoundManagerEx.h"
#include "ui/download/DownloadManager.h"

using enum DownloadManager::CheckAndLoadType;
using engine::Format;
using engine::Task;

namespace {

// Null stands for both a missing manager and an unknown story, so one test is enough for the
// callers.
Found<StoryRow> SelectedStory() {
  return StoryManager::isValid() ? StoryContainer::Find(StoryManager::instance()->selectStoryId) : nullptr;
}

// The stage 1234567 is the bundle "bg_12_345_67".
void AddStage(AssetBundleFiles& files, int32_t id) {
  if (id == 0) return;
  // Short parts are padded with zeros: 100203 splits into 1, 2 and 3 and gives "bg_01_002_03". The
  // id 0, for no stage, has been dropped before.
  files.Add(Format("xor/one/stage/bg_{0:D2}_{1:D3}_{2:D2}", id / 100000, id / 100 % 1000, id % 100), true, true, true);
}

// Who fights on the other side.
void CheckAndFilesEnemies(AssetBundleFiles& files, const std::vector<proto::EnemyInfo>& enemies) {
  // The two cards of an enemy are looked up separately, so an unknown one doesn't keep the other's
  // files out.
  for (const proto::EnemyInfo& enemy : enemies) {
    if (const auto card = BattleCardContainer::Find(enemy.battle_cardid)) {
      SoundManagerEx::CheckAddFilesCard(files, card);
    }
    if (const auto card = AssistCardContainer::Find(enemy.assist_cardid)) {
      SoundManagerEx::CheckAddFilesCard(files, card);
    }
  }
}

} // namespace

// Stories

void DownloadManager::CheckStartStory(const YesNo& callback, bool is_force_next) {
  // Voice confirmation is asked for here and not for co-op quests: of the starts below, only a
  // story puts files into tempFilesStoryVoice_.
  StartTask(CheckStart(StartStory, callback, {this, &DownloadManager::DoCheckStartStoryAddFiles}, true, is_force_next));
}

// The callbacks are taken by value because the task outlives the call that started it; references
// to the caller's arguments could dangle after the first wait.
Task<> DownloadManager::CheckStart(CheckAndLoadType type, YesNo callback, DoCheckDataAddFiles do_add_files,
                                   bool is_voice_confirm, bool is_force_next) {
  callback(co_await CheckData(type, do_add_files, is_voice_confirm, is_force_next));
}

// The callback runs only once LoadData has finished, and is a copy for the same reason as in
// CheckStart.
Task<> DownloadManager::LoadStart(CheckAndLoadType type, Closed callback, FadeType fade_type) {
  co_await LoadData(type, fade_type);
  callback();
}

// Nothing is awaited here: the files are added during the call itself, and the task returned has
// no work left.
Task<> DownloadManager::DoCheckStartStoryAddFiles() {
  const Found<StoryRow> story = SelectedStory();
  if (!story) return {};
  const bool hasBattle = StoryContainerItemEx::HasBattle(*story);
  // Skipping saves the script only when a battle follows. A story of talk alone still gets its
  // script with isSkip set, since it has nothing else to play.
  if (StoryContainerItemEx::HasScript(*story) && !(StoryManager::instance()->isSkip && hasBattle)) {
    tempFiles_.Add(Format("xor/dir/story_img/{0:D9}", story->key), true, true, true);
    tempFilesStoryVoice_.Add(Format("xor/dir/voice_story/{0:D9}", story->key), true, true, true);
  }
  if (!hasBattle) return {};
  if (const auto waves = StoryContainerItemEx::GetBattleWaves(*story)) {
    // Waves can differ in their stages, so all of them are gone through.
    for (const BattleWave& wave : waves->container.items) AddStage(tempFiles_, wave.battleStageId);
  }
  return {};
}

void DownloadManager::LoadStartStory(const Closed& callback) {
  // Talk begins on an open screen, a battle on a covered one.
  const Found<StoryRow> story = SelectedStory();
  bool beginsWithTalk = false;
  if (story) {
    // A story was found, which proves that the manager exists: SelectedStory gives null without
    // one.
    const StoryManager& stories = *StoryManager::instance();
    const bool isOnlyTalk = StoryContainerItemEx::HasScript(*story) && !StoryContainerItemEx::HasBattle(*story);
    // For example, a story with an intro and a battle begins with talk, but with isSkip set it
    // begins with the battle, unless it is played from the memories. Without a story the flag
    // stays false and the fade is kept.
    beginsWithTalk = (story->hasScriptIntro && !stories.isSkip) || isOnlyTalk || stories.isMemories;
  }
  StartTask(LoadStart(StartStory, callback, beginsWithTalk ? FadeType::Disable : FadeType::Keep));
}

// Co-op quests

Task<> DownloadManager::DoCheckStartCoopAddFiles(WorkerType type) {
  if (!CoopManager::isValid()) return {};
  const CoopManager& coop = *CoopManager::instance();
  if (coop.coopId() != 0) {
    // One wave is looked up, so at most one stage is added, where a story adds those of all its
    // waves.
    const auto wave = BattleWaveContainerEx::Get(BattleWaveContainer::instance(), type, 1);
    if (wave) AddStage(tempFiles_, wave->battleStageId);
  }
  // The enemies depend on currentCoopInfo alone and are added even when coopId() is 0.
  if (coop.currentCoopInfo) CheckAndFilesEnemies(tempFiles_, coop.currentCoopInfo->enemies);
  return {};
}

// The lambda fixes the worker type, because the function that adds files is called without
// arguments.
void DownloadManager::CheckStartCoop(const YesNo& callback) {
  StartTask(CheckStart(StartCoop, callback, {this, [this] { return DoCheckStartCoopAddFiles(WorkerType::Coop); }},
                       false, false));
}

void DownloadManager::LoadStartCoop(const Closed& callback) {
  StartTask(LoadStart(StartCoop, callback, FadeType::Disable));
}

// Takes the same path as CheckStartCoop, but the worker type makes it look up the wave of the
// flood event.
void DownloadManager::CheckStartEventFloodCoop(const YesNo& callback) {
  StartTask(CheckStart(StartEventFloodCoop, callback,
                       {this, [this] { return DoCheckStartCoopAddFiles(WorkerType::EventFloodCoop); }}, false, false));
}

void DownloadManager::LoadStartEventFloodCoop(const Closed& callback) {
  StartTask(LoadStart(StartEventFloodCoop, callback, FadeType::Disable));
}
