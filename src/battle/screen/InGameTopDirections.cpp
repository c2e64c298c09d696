/*
 * Plays the scenes for which a battle stops, as coroutines that await one another, and settles
 * which cards each camera shows. DoPlayNextWaveDirection leads: it lets the party enter before the
 * first wave, builds the stage behind the overlay, then announces the wave or hands over to the
 * boss scene. An inner scene that plays opens the overlay itself and closes it again at its end,
 * so that places, cameras and models change unseen. Camera changes come in separately, through
 * OnChangeCameraType and OnProceduralCameraEvent.
 */
#include "battle/screen/InGameTelop.h"
#include "battle/screen/InGameTop.h"
#include "battle/simulator/InGameSimulator.h"
#include "battle/stage/InGameCamera.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "data/tables/BattleTables.h"
#include "engine/base/Hold.h"
#include "stage/settings/InGameSettings.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

// The great moments of a battle: its beginning, that of each wave, and the entrance of a boss. The battle waits for
// them.

using engine::Until;

namespace {

constexpr float toIdle = 0.1f; // seconds in which a motion goes over into standing

// Hiding works on a dead card too, but showing passes it over, so a camera change can't bring back
// a fallen character.
void ShowCard(const InGameCard& card, bool isVisible) {
  if (card.stageObjects && (!isVisible || !card.isDead())) card.stageObjects->SetVisible(isVisible);
}

// Those enemies that stand on the field.
std::vector<InGameCard*> EnemiesOf(const InGameManager& battle) {
  // Each card in the list has stageObjects, which lets the callers use them unchecked. The list is
  // a snapshot and has to be made again after a wait.
  std::vector<InGameCard*> enemies;
  for (InGameCard* card : battle.entities->cards) {
    if (!card->player.isFriendSide() && card->isArrived() && card->stageObjects) enemies.push_back(card);
  }
  return enemies;
}

} // namespace

engine::Task<> InGameTop::DoFade(bool isFadeOut) {
  return cmp_Overlay->DoFade(isFadeOut);
}

engine::Task<> InGameTop::DoPlayNextWaveDirection() {
  // The raised count lasts as long as the coroutine, early returns included.
  // DoBattleStartDirection raises it once more inside this one, say from 1 to 2, which a plain
  // flag could not express.
  const engine::ScopedValue playing(playingMajorDirectionNum_, playingMajorDirectionNum_ + 1);
  const bool isSkipped = InGameExtension::IsSkipMajorDirection(*manager);
  // Copied before the first wait, so the whole scene speaks of the same wave even if playerGame
  // moves on.
  const int32_t wave = manager->playerGame->waveNow, waveMax = manager->playerGame->waveMax;
  if (!hasScreen()) {
    InitializeStageObject();
    co_await Until([this] { return IsInitializedStageObject(); });
    co_return;
  }
  // The overlay covers the battle from here on.
  while (UISystemManager::instance()->fadeOutCount() > 0) UISystemManager::instance()->FadeIn();
  if (wave <= 1) co_await DoBattleStartDirection();
  ChangeBGM(-1);
  if (!isSkipped) co_await DoFade(true);
  co_await DoInitializeStage();
  co_await PageManager::instance()->DoClearMemoryHeavy();
  // The work may outlast the call. EnemiesOf passes over cards without stageObjects, so the wait
  // must come before the enemies are put in their places.
  InitializeStageObject();
  co_await Until([this] { return IsInitializedStageObject(); });
  for (const InGameCard* enemy : EnemiesOf(*manager)) enemy->stageObjects->SetModelPosition();
  manager->camera->Change(InGameCamera::Type::WaveStart);

  if (!isSkipped) {
    cmp_Timeline->SetVisible(false);
    if (wave > 1) {
      if (InGamePlayer* self = manager->entities->self()) InGameVoicePlayer::PlayNextWave(*self);
      co_await cmp_Overlay->DoPlayWave(wave, waveMax);
    }
    const auto row = BattleWaveContainerEx::Get(BattleWaveContainer::instance(), manager->workerType, wave);
    InGameCard* boss = manager->entities->GetBoss();
    if (row && row->isEntry && boss) co_await DoPlayBossEntryDirection(boss);
    if (wave <= 1 && cmp_Overlay->cmp_BattleStart) {
      // Started and not awaited: the widget plays on while the setting alone decides how soon the
      // overlay opens.
      manager->StartTask(cmp_Overlay->cmp_BattleStart->DoPlay());
      co_await engine::Seconds(InGameSettings::Current().times.waitTimeBattleStartAfter);
    }
  }
  co_await DoFade(false);
  // The state may have changed during the waits, so it is read here and not at the start.
  if (manager->playerGame->stageState == GameStageState::Wave) cmp_Overlay->SetVisibleWaiting(true);
}

// The own party enters.
engine::Task<> InGameTop::DoBattleStartDirection() {
  if (!hasScreen()) co_return;
  const engine::ScopedValue playing(playingMajorDirectionNum_, playingMajorDirectionNum_ + 1);
  const auto& settings = InGameSettings::Current();
  std::vector<InGameCard*> party;
  const InGamePlayer* self = manager->entities->self();
  if (self && !InGameExtension::IsSkipMajorDirection(*manager)) {
    for (size_t i = 0; i < self->cards.datas.size(); i++) {
      InGameCard* card = self->cards.datas[i];
      if (!card->isWorking() || !card->hasCharacterObject()) continue;
      party.push_back(card);
      // The index is that of the deck, not of the party: if card 1 isn't working, card 2 still
      // takes places[2]. A card beyond the list, such as index 3 with three places, stays where it
      // is.
      const auto& places = settings.inGameBattle.entryCharaPositions;
      if (i < places.size()) card->stageObjects->SetModelPositionImpl(places[i], 0);
    }
  }
  if (party.empty()) { // nobody would be seen; the widgets are hidden since the battle before
    SetUIGroupVisible(true);
    co_return;
  }

  SetUIGroupVisible(false);
  co_await engine::NextFrame();
  // The first of the party plays the entrance while the others stand idle, hence the loop from 1.
  // The answer tells whether a camera comes with it; if not, the general one for the battle's
  // start is used.
  const bool hasCamera = party.front()->stageObjects->PlayBattleStart(true);
  for (size_t i = 1; i < party.size(); i++) party[i]->characterObject()->ActIdle(toIdle);
  if (!hasCamera) manager->camera->Change(InGameCamera::Type::BattleStart);
  co_await DoFade(false);
  co_await engine::Seconds(settings.times.battleStartWaitTime);
  co_await DoFade(true);
  for (const InGameCard* card : party) {
    if (card->hasCharacterObject()) card->characterObject()->ActIdle(toIdle);
  }
  SetUIGroupVisible(true);
}

// Ends covered.
engine::Task<> InGameTop::DoPlayBossEntryDirection(InGameCard* boss) {
  SetUIGroupVisible(false);
  InGameCharacterObject* model = boss->characterObject();
  // Either clip is enough. Both branches below leave the overlay closed and the widgets visible,
  // so the camera can be reset after them without being seen.
  const bool hasEntrance = model && (model->CheckOverrideClip("enemy_entry_0") || model->CheckOverrideClip("ent_01"));
  if (hasEntrance) {
    co_await DoPlayBossEntry(boss);
  } else {
    co_await DoFade(false);
    if (cmp_Overlay->cmp_Caution) co_await cmp_Overlay->cmp_Caution->DoPlay();
    co_await DoFade(true);
    SetUIGroupVisible(true);
    co_await engine::NextFrame();
  }
  if (InGameCameraManager::isValid()) InGameCameraManager::instance()->PlayDefault(false);
  if (hasEntrance) co_await engine::Seconds(0.5f); // the camera comes back unseen
}

// Expects a boss with a character object, as the caller has checked: the model is used untested
// until the first wait. What is hidden or moved for the scene is put back behind the closed
// overlay at the end.
engine::Task<> InGameTop::DoPlayBossEntry(InGameCard* boss) {
  const engine::Ref<InGameCharacterObject> model = boss->characterObject();
  for (const InGameCard* enemy : EnemiesOf(*manager)) enemy->stageObjects->SetModelVisible(enemy == boss);
  const auto& places = InGameSettings::instance()->inGameBattle.charaInitPositionSettings().opponent;
  const bool hasPlace = !places.empty() && !places.front().positions.empty();
  boss->stageObjects->SetModelPositionImpl(hasPlace ? places.front().positions.front() : engine::Vector3(0), -180);
  model->ActEnemyEntry();
  model->LoadCache();
  SetVisibleCardsMyside(false);
  co_await DoFade(false);

  if (cmp_Overlay->cmp_Caution) manager->StartTask(cmp_Overlay->cmp_Caution->DoPlay());
  // A model that has gone ends the wait too; without that test the condition would reach into
  // nothing.
  co_await Until([model] { return !model || model->IsEndAction(); }); // all parts of its entrance
  co_await DoFade(true);
  if (model) model->PlayMotion("idl_01", toIdle);
  SetVisibleCardsMyside(true);
  // The list is made anew, since enemies may have come or gone during the entrance.
  for (const InGameCard* enemy : EnemiesOf(*manager)) enemy->stageObjects->SetModelVisible(true);
  boss->stageObjects->SetModelPosition();
  SetUIGroupVisible(true);
}

// Who is seen

void InGameTop::OnChangeCameraType(CameraType type) {
  switch (type) {
    case CameraType::Default:
      LookAtTallestOpponent();
      SetVisibleCardsAll(true);
      break;
    case CameraType::SelectMyside:
      ResetDefaultCharaPosition();
      SetVisibleCardsMyside(true);
      SetVisibleCardsOpponent(false);
      break;
    case CameraType::SelectOpponent: {
      SetVisibleCardsOpponent(true);
      LookAtTallestOpponent();
      const InGamePlayer* self = manager->entities->self();
      // The rest of the own side stays as the camera before left it; the active card is shown in
      // case it was hidden.
      if (self && self->activeCard()) ShowCard(*self->activeCard(), true);
      break;
    }
    case CameraType::Attack:
      SetupActionStart();
      break;
    default:
      break;
  }
}

void InGameTop::OnProceduralCameraEvent(ProceduralEventFormat::Camera_Type /*type*/,
                                        const ProceduralEventData::EventInfo& event) {
  if (event.enumValue == int32_t(ProceduralEventFormat::ID::PLAY_CAMERA_SKILLSP)) SetupActionStart();
}

void InGameTop::SetupActionStart() {
  for (const InGameCard* card : manager->entities->cards) {
    if (card->hasCharacterObject()) card->characterObject()->ResetRimSettings();
  }
}

void InGameTop::SetVisibleCards(bool isVisible, bool isFriendSide) {
  for (const InGameCard* card : manager->entities->cards) {
    if (card->player.isFriendSide() == isFriendSide) ShowCard(*card, isVisible);
  }
}

void InGameTop::SetVisibleCardsMyside(bool isVisible) {
  SetVisibleCards(isVisible, true);
}

void InGameTop::SetVisibleCardsOpponent(bool isVisible) {
  SetVisibleCards(isVisible, false);
}

void InGameTop::SetVisibleCardsAll(bool isVisible) {
  SetVisibleCardsMyside(isVisible);
  SetVisibleCardsOpponent(isVisible);
}

void InGameTop::ResetDefaultCharaPosition() {
  for (const InGameCard* card : manager->entities->cards) {
    if (card->stageObjects) card->stageObjects->ResetModelPosition();
  }
}

void InGameTop::LookAtTallestOpponent() {
  InGameCard* tallest = nullptr;
  float height = 0;
  for (InGameCard* card : manager->entities->cards) {
    if (!card->isWorking() || card->player.isSelf() || !card->hasCharacterObject()) continue;
    const float face = card->stageObjects->GetFacePosition().y;
    // Starting from 0, a face must lie above y = 0 to count, and of equal heights the first wins:
    // 1.2, 1.8, 1.8 gives the second card.
    if (face > height) std::tie(tallest, height) = std::pair(card, face);
  }
  if (!tallest) return;
  for (const InGameCard* card : manager->entities->cards) {
    // The player's own cards look at the tallest one, and so do dead cards of either side; the
    // living others keep their target.
    if (card->stageObjects && (card->player.isSelf() || card->isDead()))
      card->stageObjects->SetLookAtTargetCard(*tallest);
  }
}
