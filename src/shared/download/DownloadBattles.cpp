// What a battle needs, fetched just before it.

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "game/arena/ArenaManager.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/PlayedBattle.h"
#include "records/data/Arena.h"
#include "records/data/PvpAndRaids.h"
#include "shared/download/BattleFiles.h"
#include "shared/download/DownloadManager.h"

using enum DownloadManager::CheckAndLoadType;
using engine::Task;

namespace {

// Adds the stage of wave 1 for this kind of battle. Without such a wave the list stays as it is.
void AddFirstStage(BattleFiles& battle, WorkerType type) {
  const auto wave = BattleWaveContainerEx::Get(BattleWaveContainer::instance(), type, 1);
  if (wave) battle.AddStage(wave->battleStageId);
}

bool IsArena(WorkerType type) {
  return type == WorkerType::Arena || type == WorkerType::ArenaTrinity;
}

} // namespace

// Arena

Task<> DownloadManager::DoCheckStartArenaAddFiles() {
  // BattleFiles writes straight into tempFiles_. CheckData has emptied and initialized that list
  // before it calls a collector like this one, so nothing of an earlier check is mixed in.
  BattleFiles battle(tempFiles_);
  AddFirstStage(battle, WorkerType::Arena);
  battle.AddBasics();
  battle.AddSelectDeckData();
  // The opponent may not be chosen yet. The basics and the player's own deck are collected all the
  // same.
  const auto opponent = ArenaManager::isValid() ? ArenaManager::instance()->selectOpponentData() : nullptr;
  if (opponent) battle.CheckDeckCacheAddFiles(opponent->battle_user, 1);
  return {};
}

void DownloadManager::CheckStartArena(const YesNo& callback) {
  // The callback gets the result of CheckData: true when nothing is missing, or when the player
  // agrees and there is room. The two flags say that missing story voices count, and that the
  // player is asked.
  StartTask(CheckStart(StartArena, callback, {this, &DownloadManager::DoCheckStartArenaAddFiles}, true, false));
}

void DownloadManager::LoadStartArena(const Closed& callback) {
  StartTask(LoadStart(StartArena, callback, FadeType::Keep));
}

Task<> DownloadManager::DoCheckStartReplayAddFiles(WorkerType type) {
  BattleFiles battle(tempFiles_);
  AddFirstStage(battle, type);
  battle.AddBasics();
  // The exchange takes the history out of the manager, so a later check can't collect from an old
  // replay. The local pointer keeps it alive while both sides are read.
  if (const auto history = std::exchange(tempHistoryInfo_, nullptr)) {
    // The game count serves as the deck number, counted from 1: game 2 adds the second deck of
    // both players. The player's side comes from the history too, not from the deck selected now.
    battle.CheckDeckCacheAddFiles(history->my_user.buser, tempGameCount_);
    battle.CheckDeckCacheAddFiles(history->vs_user.buser, tempGameCount_);
  }
  tempGameCount_ = 0;
  return {};
}

void DownloadManager::CheckStartReplay(WorkerType worker_type,
                                       std::shared_ptr<proto::ArenaBattleHistoryInfo> history_info, int32_t game_count,
                                       const YesNo& callback) {
  // Both values are left in members because DoCheckStartReplayAddFiles takes just the type. They
  // must be set before the task starts.
  tempHistoryInfo_ = std::move(history_info);
  tempGameCount_ = game_count;
  if (!IsArena(worker_type)) return;
  StartTask(CheckStart(worker_type == WorkerType::Arena ? StartArena : StartArenaTrinity, callback,
                       {this, [this, worker_type] { return DoCheckStartReplayAddFiles(worker_type); }}, true, false));
}

void DownloadManager::LoadStartReplay(WorkerType worker_type, const Closed& callback) {
  // There is nothing to load for other kinds of battle, so the caller may go on at once.
  if (!IsArena(worker_type)) return callback();
  StartTask(LoadStart(worker_type == WorkerType::Arena ? StartArena : StartArenaTrinity, callback, FadeType::Keep));
}

// Guild battles

Task<> DownloadManager::DoCheckStartGuildBattleAddFiles() {
  BattleFiles battle(tempFiles_);
  // The stage is the content id of the guild battle in the player's data, not that of a wave as in
  // the arena. AddStage passes over an id of 0.
  battle.AddStage(UserPlayBattleContentInfoListEx::GetContentId(
      DiffResultDataManagerGen::Current().user_play_battle_content(), BattleType::GuildBattle));
  battle.AddBasics();
  battle.AddSelectDeckData();
  return {};
}

void DownloadManager::CheckStartGuildBattle(const YesNo& callback, bool is_voice_confirm) {
  StartTask(CheckStart(StartGuildBattle, callback, {this, &DownloadManager::DoCheckStartGuildBattleAddFiles},
                       is_voice_confirm, false));
}

void DownloadManager::LoadStartGuildBattle(const Closed& callback) {
  StartTask(LoadStart(StartGuildBattle, callback, FadeType::Disable));
}

// Co-op quests

Task<> DownloadManager::DoCheckStartCoopAddFiles(WorkerType type) {
  BattleFiles battle(tempFiles_);
  // With no co-op chosen there is no stage to add, but the basics and the player's deck are still
  // collected.
  if (CoopManager::coopId() != 0) AddFirstStage(battle, type);
  battle.AddBasics();
  battle.AddSelectDeckData();
  // Enemies come from the chosen co-op and bring both their battle and assist cards.
  if (const auto chosen = CoopManager::currentCoopInfo()) battle.CheckAndFilesEnemies(chosen->enemies);
  return {};
}

void DownloadManager::CheckStartCoop(const YesNo& callback) {
  StartTask(CheckStart(StartCoop, callback, {this, [this] { return DoCheckStartCoopAddFiles(WorkerType::Coop); }},
                       false, false));
}

void DownloadManager::LoadStartCoop(const Closed& callback) {
  StartTask(LoadStart(StartCoop, callback, FadeType::Disable));
}

void DownloadManager::CheckStartEventFloodCoop(const YesNo& callback) {
  // Shares its collector with the usual co-op. The worker type decides which wave gives the stage,
  // and the check type goes on to CheckData.
  StartTask(CheckStart(StartEventFloodCoop, callback,
                       {this, [this] { return DoCheckStartCoopAddFiles(WorkerType::EventFloodCoop); }}, false, false));
}

void DownloadManager::LoadStartEventFloodCoop(const Closed& callback) {
  StartTask(LoadStart(StartEventFloodCoop, callback, FadeType::Disable));
}

// The cup

Task<> DownloadManager::DoCheckStartEventLimitedPvpAddFiles() {
  BattleFiles battle(tempFiles_);
  const auto pvp = LimitedPvpManager::instance();
  // The wave is looked up by the event as well as by the kind of battle, so an event id of 0 can't
  // lead to a stage.
  if (pvp && pvp->selectEventTopid != 0) {
    const auto wave =
        BattleWaveContainerEx::Get(BattleWaveContainer::instance(), BattleType::LimitedPvp, pvp->selectEventTopid, 1);
    if (wave) battle.AddStage(wave->battleStageId);
  }
  battle.AddBasics();
  battle.AddSelectDeckData();
  const auto opponent = pvp ? pvp->selectOpponentData() : nullptr;
  // Deck 1 is decks[0] of the opponent. Without a manager or an opponent this step is left out,
  // and the rest stays in the list.
  if (opponent) battle.CheckDeckCacheAddFiles(opponent->b.battle_user, 1);
  return {};
}

void DownloadManager::CheckStartEventLimitedPvp(const YesNo& callback) {
  StartTask(CheckStart(StartEventLimitedPvp, callback, {this, &DownloadManager::DoCheckStartEventLimitedPvpAddFiles},
                       false, false));
}

void DownloadManager::LoadStartEventLimitedPvp(const Closed& callback) {
  StartTask(LoadStart(StartEventLimitedPvp, callback, FadeType::Disable));
}
