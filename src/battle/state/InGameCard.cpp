#include "battle/state/InGameCard.h"

#include <algorithm>

#include "battle/net/InGameActionsvPackGenExtension.h"
#include "battle/net/InGameCardHandler.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTargetMarker.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameCardInfo.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/text/Numbers.h"
#include "settings/FeatureSettings.h"
#include "settings/GlobalSettings.h"
#include "stage/settings/InGameSettings.h"

namespace {

constexpr int32_t SkipLoadModelId = -1;
constexpr int32_t selectTimeOverBufferSec = 1;

// Whether a special skill is shown for the first time in this game day. Writes down that it is shown now, but not while
// the last time lies in the future.
bool IsFirstDirection(int32_t key, int64_t now) {
  const std::string name = "first_direction_" + std::to_string(key);
  const auto last = engine::ParseInt<int64_t>(PlayerPrefsWrapper::GetString(name, ""));
  if (last && now < *last) return false;
  PlayerPrefsWrapper::SetString(name, std::to_string(now));
  return !last || UnixTime::FromUnixTime(*last) <= SvTime::GetDateStartTime(UnixTime::FromUnixTime(now));
}

} // namespace

InGameCard::InGameCard(const Card& record, const BattleCardRow& row, InGamePlayer& player, InGameManager& manager)
    : cache(record), cardItem(row), player(player), manager(manager), skillOrder(*this), skillReservedMulti(*this) {}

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
  return isParts() || cardItem.modelid == SkipLoadModelId;
}

bool InGameCard::canLoadStageObject() const {
  return !needsSkipLoadModel() && (!player.isEnabledLeaderOnly() || player.leaderCard() == this);
}

InGameCharacterObject* InGameCard::characterObject() const {
  return stageObjects ? stageObjects->characterObject.Get() : nullptr;
}

bool InGameCard::isBusyDirection() const {
  return (stageObjects && !stageObjects->isEndDirection()) || playingActionDefenceActionNum > 0;
}

bool InGameCard::canPlayStatusEffect() const {
  return hasCharacterObject() && !player.isEnabledSingleChara();
}

bool InGameCard::IsDown(bool is_dead, bool is_contains_other) const {
  if (player.isEnabledLeaderOnly() && !player.isDead()) return false;
  return is_dead && !is_contains_other;
}

bool InGameCard::IsVisibleFlyText(bool isDamage) const {
  if (player.isEnabledSingleChara()) return false;
  if (!player.isTeammate()) return true;
  const auto& settings = InGameSettings::instance()->inGameBattle.teammateViewSettings;
  return isDamage ? settings.damageHPVisible : settings.flytextVisible;
}

bool InGameCard::isReservedSkillMulti() const {
  return InGameActionsvPackGenExtension::IsValid(skillReservedMulti.command);
}

bool InGameCard::isOverSelectTime() const {
  return selectEndTime != 0 && manager.playerGame->GetRemainTime(int64_t(selectEndTime) + selectTimeOverBufferSec) == 0;
}

bool InGameCard::needsUpdateSelectTime() const {
  return selectEndTime != 0 && player.isSelf();
}

std::pair<bool, int32_t> InGameCard::GetSelectTime() const {
  if (!needsUpdateSelectTime()) return {false, 0};
  return {true, manager.playerGame->GetRemainTime(selectEndTime)};
}

InGame::SkillSelectState InGameCard::GetSkillSelectState() const {
  if (!CanUseSkillCommon()) return InGame::SkillSelectState::None;
  return NeedsReserveSkillMulti() ? InGame::SkillSelectState::Predict : InGame::SkillSelectState::CanSelect;
}

bool InGameCard::CanUseSkillCommon() const {
  return player.isSelf() && player.selectCard == this && !isOverSelectTime();
}

bool InGameCard::NeedsReserveSkillMulti() const {
  return manager.isMultiPlay() && !needsUpdateSelectTime();
}

bool InGameCard::NeedsPlayCEOMulti() const {
  if (!manager.isMultiPlay()) return false;
  return std::ranges::count_if(manager.entities->players.datas,
                               [](InGamePlayer* one) { return one->isFriendSide() && !one->isDead(); }) > 1;
}

bool InGameCard::NeedsPlaySimpleDirection() const {
  if (player.isTeammate()) return true;
  const bool isFirst = IsFirstDirection(cardItem.key, UnixTime::Now());
  const auto option = GlobalSettings::isValid() ? GlobalSettings::instance()->option.ingameDirectionSkipType
                                                : InGameDirectionSkipType::NotSkip;
  return option == InGameDirectionSkipType::Skip ||
         (option == InGameDirectionSkipType::OnlyOnceDay && !(isFirst && player.isFriendSide()));
}

void InGameCard::UseSkill() {
  const bool canReserve = InGameExtension::IsEnabledSkillCancelMulti(manager);
  if (canReserve ? !CanUseSkillCommon() : !player.isSelf() || isOverSelectTime()) return;
  if (canReserve && NeedsReserveSkillMulti()) {
    const bool isSame = skillOrder.IsSameChoice(skillReservedMulti);
    skillOrder.CopyTo(skillReservedMulti);
    skillOrder.ResetSelection();
    if (auto* select = manager.targetSelect()) select->SetVisibleFlag(false);
    if (!isSame && handler) handler->SendUseReserveSkill(skillReservedMulti);
    return;
  }
  if (auto* panel = manager.activeCharacter()) panel->SetDecide(true);
  if (auto* select = manager.targetSelect()) select->SetVisibleFlag(false);
  isRequestingUseSkill = true;
  if (handler) handler->SendUseSkill(canReserve && isReservedSkillMulti() ? skillReservedMulti : skillOrder);
}

void InGameCard::OnUseSkillSuccess() {
  isUsedSkillManual = true;
  if (auto* panel = manager.activeCharacter()) panel->SetDecide(true);
  selectEndTime = 0;
}

void InGameCard::CloseActiveCharacter() {
  ResetSkillTargetSelects();
  if (auto* panel = manager.activeCharacter()) {
    panel->SlideOut();
    panel->SetDecide(false);
  }
}

void InGameCard::OnCancelSelectTimeBack() {
  ResetSelectionSkillOrder(true);
  isUsedSkillManual = false;
  if (auto* panel = manager.activeCharacter()) {
    panel->SlideOut();
    panel->SetDecide(false);
  }
  if (auto* select = manager.targetSelect()) select->SetVisibleFlag(false);
}

void InGameCard::ResetSelectionSkillOrder(bool includeReserve) {
  skillOrder.ResetSelection();
  if (includeReserve) skillReservedMulti.ResetSelection();
}

void InGameCard::ResetSkillTargetSelects() {
  skillOrder.ResetSkillTargetSelects();
  skillReservedMulti.ResetSkillTargetSelects();
}

void InGameCard::OnChangeSelectCard(ChangeSelectCard state) {
  switch (state) {
    case ChangeSelectCard::Inactive:
      ResetSelectionSkillOrder(true);
      isUsedSkillManual = false;
      SetIdl2(false);
      break;
    case ChangeSelectCard::Active:
      manager.entities->latestActiveCard = this;
      if (manager.pageTop) {
        if (InGameExtension::IsEnabledSkillCancelMulti(manager)) {
          manager.pageTop->OnSelectActiveCard2(*this);
        } else if (player.isSelf()) {
          manager.pageTop->OnSelectActiveCard(*this);
        }
      }
      manager.UpdateTimelineIcons();
      if (stageObjects) stageObjects->SetIKLookAtOpponentCenter();
      InGameVoicePlayer::PlayTurn(*this);
      SetIdl2(true);
      break;
    case ChangeSelectCard::Update:
      UpdateSelection();
      break;
  }
  if (partyStatus) partyStatus->OnChangedActive(state != ChangeSelectCard::Inactive);
}

// The same card may choose again, among other targets.
void InGameCard::UpdateSelection() {
  auto* panel = manager.activeCharacter();
  if (!player.isSelf() || (panel && panel->isDecided)) return;
  auto* select = manager.targetSelect();
  if (!InGameExtension::IsEnabledSkillCancelMulti(manager)) {
    if (!skillOrder.IsValidSkillTargetChoose(false)) skillOrder.ResetSelection();
    if (select) {
      select->Setup(this);
      select->SetVisibleFlag(InGameActionsvPackGenExtension::IsValid(skillOrder.command));
    }
    if (manager.pageTop) manager.pageTop->OnSelectActiveCard(*this);
    return;
  }
  if (isReservedSkillMulti() && !skillReservedMulti.IsValidSkillTargetChoose(false)) {
    skillReservedMulti.ClearTargets();
    if (!skillReservedMulti.SetupSkillTarget() || !skillReservedMulti.IsValidSkillTargetChoose(false)) {
      skillReservedMulti.ResetSelection();
    }
  }
  const bool isValid = skillOrder.IsValidSkillTargetChoose(false);
  if (!isValid) skillOrder.ResetSelection();
  if (select) {
    select->Setup(this);
    if (!isValid) select->SetVisibleFlag(false);
  }
  if (manager.pageTop) manager.pageTop->OnSelectActiveCard2(*this);
}

void InGameCard::OnChangeActionCard(bool isActive) {
  isUsedSkillManualCache = isUsedSkillManual;
  if (isActive) {
    if (!isActiveTurn()) { // it acts unasked, but goes the same way
      OnRecvActionCanSelectSkillTarget({}, {});
      OnRecvActionCanSelect();
    }
    if (player.isTeammate()) SetupPredictSkill(0);
    if (player.isSelf() && isUsedSkillManual) CloseActiveCharacter();
    if (player.selectCard == this) player.OnChangeSelectCard(nullptr);
    manager.entities->latestActionCard = this;
    player.latestActionCard = this;
  } else if (player.isSelf() && isActiveTurn()) {
    CloseActiveCharacter();
  }
  isUsedSkillManual = false;
  if (partyStatus) partyStatus->OnChangedActive(isActive);
}

void InGameCard::OnStartGamePlayStateAfter() {
  player.OnChangeActionCard(nullptr);
  isUsedSkillManualCache = false;
}

void InGameCard::SetSelectedLook(bool isSelected) {
  if (partyStatus) partyStatus->selected = isSelected;
  if (timelineIcon) timelineIcon->SetSelected(isSelected);
}

void InGameCard::SetIdl2(bool isActive) {
  const auto set = [isActive](const InGameCard& card) {
    if (auto* character = card.characterObject()) character->SetIdle2(isActive);
  };
  set(*this);
  if (manager.isMultiPlay()) return;
  if (const auto* opponents = manager.entities->GetCardsByRelativeSide(&player, InGame::RelativeSide::Opponent)) {
    for (const InGameCard* card : *opponents) set(*card);
  }
}

void InGameCard::SetupPredictSkill(int32_t iconid) {
  if (partyStatus) partyStatus->OnChangePredictSkill(iconid);
  if (auto* deck = manager.multiDeck()) deck->OnUpdatePredictSkill(*this, iconid);
  predictSkillIconIdCache = iconid;
}

void InGameCard::ShowPrediction(int32_t skillid, bool is_tension) {
  if (!InGameCardEx::IsEnabledPredictSkill(this)) return;
  const int32_t iconid = skillid == 0 ? 0 : InGameCardEx::GetPredictSkillIconId(*this, skillid, is_tension, -1);
  InGameCard* main = partsMainCard();
  (main ? main : this)->SetupPredictSkill(iconid);
}

void InGameCard::ResolvePredictSkillComebackEnemy() {
  const auto [skillid, is_tension] = std::exchange(predictSkillComebackEnemy, {0, false});
  if (skillid != 0) ShowPrediction(skillid, is_tension);
}

void InGameCard::OnComebackPredictSkillBossHeader() {
  for (InGameCard* card : player.party()) {
    if (InGameCardEx::IsSameOrParts(card, this)) card->ResolvePredictSkillComebackEnemy();
  }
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
  if (auto* character = characterObject()) {
    character->SetVisibleByAction(isVisible);
    character->SetVisibleConditionEffect(isVisible);
  }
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

void InGameCard::GetCEOCharas(InGameCharacterObject*& main, std::vector<InGameCharacterObject*>& subs) const {
  const auto addSub = [&](const InGameCard* card) {
    if (!card || card->isDead() || !card->isActorCard()) return;
    if (auto* character = card->characterObject()) subs.push_back(character);
  };
  const InGameCard* actor = actorCard();
  main = actor ? actor->characterObject() : nullptr;
  if (!NeedsPlayCEOMulti()) {
    for (const InGameCard* card : player.cards) {
      if (card != this) addSub(card);
    }
    return;
  }
  // Of several players, the own one leads.
  InGamePlayer* self = manager.entities->self();
  const InGameCard* leader = self->latestActionCard;
  if (!leader || !leader->isWorking()) {
    const auto& party = self->party().datas;
    const auto found = std::ranges::find_if(party, &InGameCard::isWorking);
    leader = found != party.end() ? *found : nullptr;
  }
  if (leader && leader->hasCharacterObject()) main = leader->characterObject();
  for (InGamePlayer* one : manager.entities->players) {
    if (one->side() == side() && !one->isSelf()) addSub(one->GetSingleActorCard());
  }
}
