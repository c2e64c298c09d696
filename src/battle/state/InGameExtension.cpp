/*
 * Answers questions about a battle from its mode, its game data and the player's global data, and
 * holds no state itself. Managers that may not exist are asked for with isValid() first, and a
 * fallback answer is given without them. The parsers and TryPlayScriptScene write their outputs on
 * failure too, so a caller never reads an old value. The wave look-up at the end also serves the
 * enemy names and the music.
 */
#include "battle/state/InGameExtension.h"

#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "core/collections/KavikListEx.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/BattleTables.h"
#include "data/tables/SkillTables.h"
#include "data/tables/StoryTables.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/User.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"

namespace {

template <class Table>
void LoadEffectsAhead() {
  // A table that is not there is passed over, and so are rows without an effect.
  const auto table = Table::instance();
  if (!table) return;
  for (const auto& row : table->items) {
    if (!row.effectId.empty()) EffectManager::instance()->LoadAhead(row.effectId);
  }
}

} // namespace

namespace InGameExtension {

bool IsOffline(const InGameManager& manager) {
  return manager.isReplay() || manager.isSimulator();
}

bool IsUltraSpeed(const InGameManager& manager) {
  return manager.updateSpeed > 1;
}

bool IsEnabledSkillCancelMulti(const InGameManager& manager) {
  // False as long as there is no game, so nothing can be reserved before then. Both UseSkill and
  // the handlers for targets and predictions depend on this answer.
  return manager.playerGame && manager.playerGame->config.useSkillCancelMulti();
}

bool IsAutoComplain(const InGameManager& manager) {
  return manager.workerType == WorkerType::EventLimitedPvp;
}

bool IsBossHpInfinity(const InGameManager& manager) {
  // The manager must be known to exist before its coopId is read.
  return manager.workerType == WorkerType::EventFloodCoop && CoopManager::isValid() &&
         CoopManager::ParseCoopId(CoopManager::coopId()).type == CoopType::EventFloodInfinity;
}

bool IsTimeUp(const InGameManager& manager) {
  InGamePlayer* self = manager.entities->self();
  const InGamePlayerGame* game = manager.playerGame.get();
  // A draw alone is not enough: less than a second must be left and at least one card of the own
  // party must still be working.
  return self && game && game->hasLimitTime() && game->limitTimeRemainSec() < 1 && self->result() == GameResult::Draw &&
         KavikListEx::Any(self->party(), [](const InGameCard* card) { return card->isWorking(); });
}

bool IsUnlockTension() {
  const auto tutorial = DiffResultDataManagerGen::Current().user_tutorial();
  // Without tutorial data nothing counts as locked.
  if (!tutorial || !TutorialManager::isValid()) return true;
  // Locked content is open as well while its own tutorial is being played.
  return !TutorialManager::instance()->IsContentLock(TutorialType::SkillTrigger) ||
         tutorial->play_tutorial_type == TutorialType::SkillTrigger;
}

bool IsNpcDeck() {
  const int32_t storyId = StoryManager::isValid() ? StoryManager::instance()->storyId : 0;
  return StoryContainerItemEx::HasNpcDeck(StoryContainer::Find(storyId));
}

bool TryPlayScriptScene(const InGameManager& manager, int32_t& wave) {
  const InGamePlayerGame* game = manager.playerGame.get();
  const bool isWave = game && game->stageState == GameStageState::Wave;
  // Gives the number of the coming wave: with waveNow at 2 it is 3. Outside the wave state it is
  // 0.
  wave = isWave ? game->waveNow + 1 : 0;
  return isWave;
}

int32_t GetUserID(const InGameManager& manager) {
  // The simulator has a fixed user. Otherwise the manager goes before the stored record, and 0
  // means that neither knows one.
  if (manager.isSimulator()) return 1;
  if (UserManager::isValid()) return UserManager::instance()->userID();
  const auto user = DiffResultDataManagerGen::Current().user();
  return user ? user->userid : 0;
}

std::string GetAssistSkillFxName(int32_t index) {
  const std::string number = std::to_string(index);
  // Pads to two digits: 7 ends in 07 and 12 in 12, while a longer number stays as it is.
  return "ef_btl_00000_000_002_" + std::string(number.size() < 2 ? 1 : 0, '0') + number;
}

void PreloadCondEffects() {
  // Checked here once, because LoadEffectsAhead uses the instance without asking.
  if (!EffectManager::isValid()) return;
  LoadEffectsAhead<SkillConditionContainer>();
  LoadEffectsAhead<SkillConditionBattleParamContainer>();
}

bool TryParsePositionToSideAndNumber(std::string_view text, GameSide& side, int32_t& number) {
  // B3 gives side B and 3. A5, a1 and A10 are refused and give None and 0.
  const bool isPosition = text.size() == 2 && (text[0] == 'A' || text[0] == 'B') && text[1] >= '1' && text[1] <= '4';
  side = !isPosition ? GameSide::None : text[0] == 'A' ? GameSide::A : GameSide::B;
  number = isPosition ? text[1] - '0' : 0;
  return isPosition;
}

bool TryParseSkillToCommandAndTension(std::string_view text, GameCardSelectSkill& command, bool& isTension) {
  command = GameCardSelectSkill::Unknown;
  // Tension is not a command: the result is then true although command stays Unknown, so isTension
  // has to be looked at first.
  isTension = text == "Tension";
  return isTension || TryParseEnum(text, command);
}

void ChangeBGM(WorkerType workerType, int32_t wave) {
  if (!SoundManagerEx::isValid()) return;
  const auto row = BattleWaveContainerEx::Get(BattleWaveContainer::instance(), workerType, wave);
  const int32_t usual = SoundSettings::Current().BGM.ingameDefault;
  // A wave without a row of its own plays the default music from the settings.
  SoundManagerEx::instance()->ChangeBGM(row ? row->bgm : usual, 1, 1);
}

} // namespace InGameExtension

Found<BattleWave> BattleWaveContainerEx::Get(const BattleWaveContainer* self, const InGameManager& manager) {
  // The simulator reads wave 1 of the type None, whatever its own type is. Elsewhere a battle
  // without a game asks for wave 0.
  if (manager.isSimulator()) return Get(self, WorkerType::None, 1);
  return Get(self, manager.workerType, manager.playerGame ? manager.playerGame->waveNow : 0);
}
