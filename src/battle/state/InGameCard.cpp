#include "battle/state/InGameCard.h"

#include <algorithm>

#include "battle/net/InGameActionsvPackGenExtension.h"
#include "battle/net/InGameCardHandler.h"
#include "battle/screen/InGameBattleStatusInformation.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTargetMarker.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCharacterLoader.h"
#include "battle/state/InGameCardInfo.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "data/tables/TextTables.h"
#include "settings/FeatureSettings.h"

InGameCard::InGameCard(const Card& record, const BattleCardRow& row, InGamePlayer& player, InGameManager& manager)
    : InGameCardDirections(*this, player, manager),
      InGameCardSelection(*this, player, manager),
      cache(record),
      cardItem(row),
      player(player),
      manager(manager) {}

InGameCard::~InGameCard() = default;

GameSide InGameCard::side() const {
  return player.side();
}

bool InGameCard::isEnemy() const {
  return player.IsEnemyNpc();
}

int32_t InGameCard::GetRemainNextActionTime() const {
  return param().next_action_time - manager.playerGame->actionTime;
}

int32_t InGameCard::spGaugeUse() const {
  return manager.playerGame->config.spGaugeUse;
}

const InGameCard::BattleCondition* InGameCard::FindBattleCondition(BattleConditionType type) const {
  const auto found = std::ranges::find(param().battle_conditions, type, &BattleCondition::battle_condition);
  return found != param().battle_conditions.end() ? &*found : nullptr;
}

ICardInfo& InGameCard::cardInfo() {
  if (!cardInfo_) cardInfo_ = std::make_unique<InGameCardInfo>(cardItem);
  return *cardInfo_;
}

InGameCardImageLoadData InGameCard::imageLoadData() const {
  return {cardItem.imageid, int32_t(cardItem.rarity), InGameActionsvPackGenExtension::IsLimitBreakMax(cache.card_grow)};
}

int32_t InGameCard::serialIndex() {
  if (!isArrived()) return -1;
  if (serialIndex_ < 0) serialIndex_ = posIndex();
  return serialIndex_;
}

const std::string& InGameCard::serial() {
  static const std::string none;
  if (player.isFriendSide()) return none;
  InGameCard* main = partsMainCard();
  if (main && !main->partsMainCard()) return main->serial();
  if (!hasSerial_) {
    if (bossIdx == InGame::BossIndex::Boss) {
      serial_ = Words("ingame_quorin_serial_boss", 1);
    } else if (const int32_t index = serialIndex(); index >= 0) {
      serial_ = char('A' + index % 26);
    } else {
      return none; // it gets one on the field
    }
    hasSerial_ = true;
  }
  return serial_;
}

bool InGameCard::isParts() const {
  return cache.region_main_objid != 0 && isEnemy();
}

InGameCard* InGameCard::partsMainCard() const {
  InGameCard* main = isParts() ? manager.entities->GetCardFromObjid(cache.region_main_objid) : nullptr;
  return main != this ? main : nullptr;
}

int32_t InGameCard::partsNumber() const {
  if (!isParts()) return -1;
  int32_t number = 0;
  for (const InGameCard* card : player.cards) {
    if (card->cache.region_main_objid == cache.region_main_objid) number++;
    if (card == this) break;
  }
  return number;
}

InGameCard* InGameCard::actorCard() const {
  return player.GetActorCard(const_cast<InGameCard*>(this));
}

bool InGameCard::needsSkipLoadModel() const {
  return isParts() || cardItem.modelid == InGameCharacterLoader::SkipLoadModelId;
}

bool InGameCard::canLoadStageObject() const {
  return !needsSkipLoadModel() && (!player.isEnabledLeaderOnly() || player.leaderCard() == this);
}

InGameCharacterObject* InGameCard::characterObject() const {
  return stageObjects ? stageObjects->characterObject.Get() : nullptr;
}

void InGameCard::SetSelectedLook(bool isSelected) {
  if (partyStatus) partyStatus->SetSelected(isSelected);
  if (timelineIcon) timelineIcon->SetSelected(isSelected);
}

bool InGameCard::CanInitializeStageObject() const {
  if (hasCharacterObject() || (isEnemy() && !isArrived())) return false;
  return canLoadStageObject() || !timelineIcon;
}

void InGameCard::InitializeStageObject() {
  if (!stageObjects) stageObjects = std::make_unique<InGameCardStageObjects>(*this);
  if (canLoadStageObject()) stageObjects->InitializeStageObject();
}

void InGameCard::InitializeUI() {
  if (!manager.pageTop) return;
  partyStatus = manager.pageTop->CreatePartyStatus(*this);
  timelineIcon = manager.pageTop->CreateTimelineIcon(*this);
  if (manager.isSimulator()) targetMarker = manager.pageTop->CreateTargetMarker(*this);
}

void InGameCard::UpdateSubName() {
  if (partyStatus) partyStatus->UpdateSubName();
  if (timelineIcon) timelineIcon->UpdateSubName();
}

void InGameCard::SetVisible(bool isVisible) {
  if (auto* character = characterObject()) character->SetVisibleByAction(isVisible);
}

void InGameCard::OnDeadComeback() {
  if (player.isEnabledLeaderOnly() && !player.isDead()) return;
  if (stageObjects) stageObjects->SetModelVisible(false);
  OnDead();
}

void InGameCard::OnDeadPre() {
  if (player.isDead()) manager.OnDeadPlayer(player);
  if (partyStatus) partyStatus->OnDeadPre();
  if (stageObjects && FeatureSettings::IsFix(Feature::Type::InGameOnDeadStageObjects)) stageObjects->OnDead();
}

void InGameCard::OnDead() {
  if (stageObjects) stageObjects->OnDead();
  if (partyStatus) partyStatus->OnDead();
  if (auto* timeline = manager.timeline(); timeline && timelineIcon) timeline->RemoveIcon(*timelineIcon);
  if (auto* panel = manager.activeCharacter(); panel && player.isSelf() && player.isDead()) panel->SlideOut();
}

bool InGameCard::OnChangeWaveRemove() {
  if (!isEnemy() || isArrived()) return false;
  LeaveStage();
  return true;
}

void InGameCard::LeaveStage() {
  if (stageObjects) stageObjects->Destroy();
  if (auto* timeline = manager.timeline(); timeline && timelineIcon) timeline->RemoveIcon(*timelineIcon);
  if (auto* status = partyStatus.Get()) engine::Destroy(&status->Object());
  if (auto* marker = targetMarker.Get()) engine::Destroy(&marker->Object());
}

void InGameCard::OnEndGame() {
  if (auto* character = characterObject()) {
    character->nowAlwaysRimCondition = 0;
    character->ResetRimSettings();
  }
}

void InGameCard::OnRecvUpdateBattleParam(std::vector<BattleParam> params) {
  const std::vector<BattleParam> before = std::exchange(cache.param.battle_params, std::move(params));
  if (partyStatus) partyStatus->UpdateStatusIcons();
  if (!canPlayStatusEffect()) return;
  for (const BattleParam& old : before) {
    if (std::ranges::count(param().battle_params, old.battle_param, &BattleParam::battle_param) > 0) continue;
    characterObject()->SetConditionRimColor(BattleConditionType::None);
    characterObject()->EndBattleParamEffect(old.battle_param);
  }
}

void InGameCard::OnRecvUpdateBattleCondition(std::vector<BattleCondition> conditions) {
  const std::vector<BattleCondition> before = std::exchange(cache.param.battle_conditions, std::move(conditions));
  if (canPlayStatusEffect()) characterObject()->CheckEndCondition();
  if (partyStatus) partyStatus->UpdateStatusIcons();
  auto* panel = manager.activeCharacter();
  if (panel && panel->card.Get() == this &&
      InGameActionsvPackGenExtension::IsChangedBlockSkill(before, param().battle_conditions)) {
    panel->OnUpdateBattleConditionBlockSkill();
  }
}

void InGameCard::OnRecvUpdateSkills(std::vector<SkillParam> skills) {
  cache.param.skills = std::move(skills);
  SetupActiveCharacterIf();
  InGameBattleStatusInformation::OnUpdateCard(*this);
}

// The panel shows the new values when it shows this card.
void InGameCard::SetupActiveCharacterIf() {
  auto* panel = manager.activeCharacter();
  if (panel && panel->card.Get() == this) panel->Setup(this);
  if (auto* timeline = manager.timeline()) timeline->UpdateActiveCardIconIf(*this);
}

void InGameCard::OnRecvUpdateHp(int32_t hp_now, int32_t hp_max) {
  cache.param.hp_now = hp_now;
  cache.param.hp_max = hp_max;
  if (partyStatus) partyStatus->UpdateHp();
  SetupActiveCharacterIf();
}

void InGameCard::OnRecvUpdateSp(int32_t sp_now, int32_t sp_max) {
  cache.param.sp_now = sp_now;
  cache.param.sp_max = sp_max;
  if (partyStatus) partyStatus->UpdateSp();
  if (timelineIcon) timelineIcon->OnUpdateSp();
  if (stageObjects) stageObjects->UpdateWarning();
  SetupActiveCharacterIf();
  if (auto* timeline = manager.timeline(); timeline && bossIdx == InGame::BossIndex::Boss) timeline->OnUpdateSpBoss();
}

void InGameCard::OnRecvUpdateBreakGauge(int32_t bg_now, int32_t bg_max) {
  const int32_t before = std::exchange(cache.param.bg_now, bg_now);
  cache.param.bg_max = bg_max;
  if (partyStatus) {
    partyStatus->UpdateBreak();
    if (bg_now == 0 && before > 0 && !isDead()) partyStatus->PlayBreakDownStart();
  }
  if (stageObjects) stageObjects->UpdateWarning();
}

void InGameCard::OnRecvBeginBreakGaugeRecovery() {
  if (partyStatus && !isDead()) partyStatus->PlayBreakDownRecovery();
}

void InGameCard::OnReconnectComeback(const Card& record) {
  const CardParam& fresh = record.param;
  if (fresh.place == GameCardPlace::Hand) {
    OnRecvUpdateHp(fresh.hp_now, fresh.hp_max);
    OnRecvUpdateSp(fresh.sp_now, fresh.sp_max);
    OnRecvUpdateBreakGauge(fresh.bg_now, fresh.bg_max);
    OnRecvUpdateNextActionTime(fresh.next_action_time);
    OnRecvUpdateActionOrder(fresh.action_order);
    OnRecvUpdateBattleParam(fresh.battle_params);
    OnRecvUpdateBattleCondition(fresh.battle_conditions);
    OnRecvUpdateSkills(fresh.skills);
  }
  cache.param = fresh;
  isRequestingUseSkill = false;
  predictSkillIconIdCache = 0;
}
