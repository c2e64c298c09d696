#include "battle/state/InGameExtension.h"

#include "battle/net/InGameActionsvPackGenExtension.h"
#include "battle/screen/InGameTop.h"
#include "battle/simulator/InGameSimulator.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameCardEx.h"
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
#include "settings/FeatureSettings.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/settings/InGameSettings.h"

namespace {

template <class Table>
void LoadEffectsAhead() {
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

bool IsSkipMajorDirection(const InGameManager& manager) {
  return manager.hasComeback() || (manager.simulator && manager.simulator->parameters.isSkipMajorDirection);
}

bool IsHideUI(const InGameManager& manager) {
  return manager.simulator && manager.simulator->parameters.isHideUI;
}

bool IsPauseRecvActionCanSelect(const InGameManager& manager) {
  return manager.simulator && manager.simulator->parameters.isPauseRecvActionCanSelect;
}

bool IsUltraSpeed(const InGameManager& manager) {
  return manager.pageTop && manager.pageTop->updateSpeed() > 1;
}

bool IsEnabledSkillCancelMulti(const InGameManager& manager) {
  return manager.playerGame && manager.playerGame->config.useSkillCancelMulti();
}

bool IsAutoComplain(const InGameManager& manager) {
  return manager.workerType == WorkerType::EventLimitedPvp;
}

bool IsBossHpInfinity(const InGameManager& manager) {
  return manager.workerType == WorkerType::EventFloodCoop && CoopManager::isValid() &&
         CoopManager::ParseCoopId(CoopManager::instance()->coopId()).type == CoopType::EventFloodInfinity;
}

bool IsTimeUp(const InGameManager& manager) {
  InGamePlayer* self = manager.entities->self();
  const InGamePlayerGame* game = manager.playerGame.get();
  return self && game && game->hasLimitTime() && game->limitTimeRemainSec() < 1 && self->result() == GameResult::Draw &&
         KavikListEx::Any(self->party(), [](const InGameCard* card) { return card->isWorking(); });
}

bool IsUnlockTension() {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto tutorial = player ? player->user_tutorial() : nullptr;
  if (!tutorial || !TutorialManager::isValid()) return true;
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
  wave = isWave ? game->waveNow + 1 : 0;
  return isWave;
}

int32_t GetUserID(const InGameManager& manager) {
  if (manager.isSimulator()) return 1;
  if (UserManager::isValid()) return UserManager::instance()->userID();
  const auto* player = DiffResultDataManagerGen::Current();
  const auto user = player ? player->user() : nullptr;
  return user ? user->userid : 0;
}

int32_t GetStageID(const InGameManager& manager, int32_t wave) {
  if (manager.simulator && manager.simulator->parameters.stageid != 0) return manager.simulator->parameters.stageid;
  const auto row = manager.simulator
                       ? nullptr
                       : BattleWaveContainerEx::Get(BattleWaveContainer::instance(), manager.workerType, wave);
  return row && row->battleStageId != 0 ? row->battleStageId
                                        : InGameSettings::instance()->inGameBattle.defaultStageSceneID;
}

std::string GetAssistSkillFxName(int32_t index) {
  const std::string number = std::to_string(index);
  return "ef_btl_00000_000_002_" + std::string(number.size() < 2 ? 1 : 0, '0') + number;
}

void PreloadCondEffects() {
  if (!EffectManager::isValid()) return;
  LoadEffectsAhead<SkillConditionContainer>();
  LoadEffectsAhead<SkillConditionBattleParamContainer>();
}

bool TryParsePositionToSideAndNumber(std::string_view text, GameSide& side, int32_t& number) {
  const bool isPosition = text.size() == 2 && (text[0] == 'A' || text[0] == 'B') && text[1] >= '1' && text[1] <= '4';
  side = !isPosition ? GameSide::None : text[0] == 'A' ? GameSide::A : GameSide::B;
  number = isPosition ? text[1] - '0' : 0;
  return isPosition;
}

bool TryParseSkillToCommandAndTension(std::string_view text, GameCardSelectSkill& command, bool& isTension) {
  command = GameCardSelectSkill::Unknown;
  isTension = text == "Tension";
  return isTension || TryParseEnum(text, command);
}

void ChangeBGM(WorkerType workerType, int32_t wave) {
  if (!SoundManagerEx::isValid()) return;
  const auto row = BattleWaveContainerEx::Get(BattleWaveContainer::instance(), workerType, wave);
  const int32_t usual = SoundSettings::isValid() ? SoundSettings::instance()->BGM.ingameDefault : 0;
  SoundManagerEx::instance()->ChangeBGM(row ? row->bgm : usual, 1, 1);
}

void HideWaitingCoopIf(const InGameManager& manager) {
  InGameOverlay* overlay = manager.overlay();
  const InGamePlayerGame* game = manager.playerGame.get();
  if (!overlay || !game) return;
  const bool isStage = game->gameState == GameState::Stage;
  if (isStage ? game->stageState > GameStageState::Wave : game->gameState > GameState::Stage) {
    overlay->SetVisibleWaiting(false);
  }
}

InGameCardImageLoadData GetAssistImageData(const InGameCard& card, const InGameCard::ActionSkill& skill) {
  if (skill.assist_cardid != 0 && FeatureSettings::IsFix(Feature::Type::InGameFixTeammateCutinAssist)) {
    return InGameCardEx::GetAssistCardImageLoadData(card, skill.assist_cardid);
  }
  const GameCardSelectSkill command = InGameActionsvPackGenExtension::ToSelectSkill(skill.skill_idx);
  return InGameActionsvPackGenExtension::GetImageLoadData(InGameSkillOrder::GetAssistCardFromCommand(&card, command));
}

void PlaySkillNameCutin(InGameCard& card, const InGameCard::ActionSkill& skill, bool showsCards) {
  const auto row = SkillContainer::Find(skill.skillid);
  InGameOverlay* overlay = card.manager.overlay();
  if (!row || !overlay) return;
  const InGameCardImageLoadData none;
  overlay->PushMultiLogCutin(row->name, showsCards ? card.imageLoadData() : none,
                             showsCards ? GetAssistImageData(card, skill) : none, skill.is_tension,
                             InGameCardEx::IsFestivalPassive(skill));
}

engine::Task<> DoPlaySkillNameCutin(InGameCard& card, InGameCard::ActionSkill skill) {
  PlaySkillNameCutin(card, skill, false);
  co_await engine::Seconds(InGameSettings::instance()->times.waitTimeSkillNameCutin);
}

engine::Task<> DoPlaySkillNameCutinTeammate(InGameCard& card, InGameCard::ActionSkill skill) {
  PlaySkillNameCutin(card, skill, true);
  co_await engine::Seconds(InGameSettings::instance()->times.waitTimeFriendlySkillCutin);
}

engine::Task<> DoPlayAssistSkillCutin(InGameCard& card, InGameCard::ActionSkill skill) {
  const auto row = SkillContainer::Find(skill.skillid);
  const auto cutin = EnemySkillCutinContainer::Find(row ? row->cutinid : 0);
  const InGameCardImageLoadData image = cutin ? InGameCardImageLoadData(cutin->imageid, 0, false)
                                              : InGameSkillOrder::GetImageLoadDataFromCommand(&card, skill.skill_idx);
  if (!InGameVoicePlayer::TryPlayEnemySkill(card, cutin)) InGameVoicePlayer::PlayAssistSkill(card, skill.skill_idx);
  if (card.isEnemy() && !cutin) {
    co_await DoPlaySkillNameCutin(card, skill);
    co_return;
  }
  if (InGameOverlay* overlay = card.manager.overlay()) {
    card.isEnemy() ? overlay->PlayAssistCutin(image, row ? row->name : "")
                   : overlay->PlayAssistCutin(image, skill.skillid);
  }
  co_await engine::Until([&card] {
    const InGameOverlay* overlay = card.manager.overlay();
    return !overlay || !overlay->IsPlayingAssistCutin();
  });
}

} // namespace InGameExtension

Found<BattleWave> BattleWaveContainerEx::Get(const BattleWaveContainer* self, const InGameManager& manager) {
  if (manager.isSimulator()) return Get(self, WorkerType::None, 1);
  return Get(self, manager.workerType, manager.playerGame ? manager.playerGame->waveNow : 0);
}
