/*
 * Holds the server's record of one card and answers questions about it: its serial, its place
 * among the parts of an enemy, whether it may have a model and how fully it is shown. Messages
 * reach the OnRecv methods, which write to the cache first and then raise a signal of the manager,
 * in some cases with the old values for comparison. After a reconnect the same methods are run
 * with the fresh record, before that record replaces the cache as a whole.
 */
#include "battle/state/InGameCard.h"

#include <algorithm>

#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardInfo.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/text/Numbers.h"
#include "settings/GlobalSettings.h"
#include "stage/model/BattleCharacterFiles.h"
#include "stage/settings/InGameSettings.h"

namespace {

// Whether a special skill is shown for the first time in this game day. Writes down that it is shown now, but not while
// the last time lies in the future.
bool IsFirstDirection(int32_t key, int64_t now) {
  const std::string name = "first_direction_" + std::to_string(key);
  const auto last = engine::ParseInt<int64_t>(PlayerPrefsWrapper::GetString(name, ""));
  if (last && now < *last) return false;
  PlayerPrefsWrapper::SetString(name, std::to_string(now));
  // The last showing must lie at or before the start of the current game day. If the day began at
  // 1000 and it is now 1500, a last showing at 900 gives true and one at 1200 gives false.
  return !last || UnixTime::FromUnixTime(*last) <= SvTime::GetDateStartTime(UnixTime::FromUnixTime(now));
}

} // namespace

// The selection base is built before cache and the other members, so its constructor may keep the
// reference to this card but must not read the card through it.
InGameCard::InGameCard(const Card& record, const BattleCardRow& row, InGamePlayer& player, InGameManager& manager)
    : InGameCardSelection(*this, player, manager), cache(record), cardItem(row), player(player), manager(manager) {}

// Defined here because the header only declares ICardInfo, and the unique_ptr needs the complete
// type to destroy it.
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

// The pointer leads into the cached list, so it must not be kept past the next message that
// replaces the conditions or the record.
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
  // Fixed at the first call after the card has arrived; a later change of its number no longer
  // changes the letter.
  if (serialIndex_ < 0) serialIndex_ = posIndex();
  return serialIndex_;
}

const std::string& InGameCard::serial() {
  static const std::string none;
  if (player.isFriendSide()) return none;
  InGameCard* main = partsMainCard();
  // A part bears the serial of its main card. The second test stops two cards that name each other
  // as main from calling each other without end.
  if (main && !main->partsMainCard()) return main->serial();
  if (!hasSerial_) {
    if (bossIdx == InGame::BossIndex::Boss) {
      serial_ = Words("ingame_quorin_serial_boss", 1);
    } else if (const int32_t index = serialIndex(); index >= 0) {
      // Index 0 gives A, 25 gives Z, and 26 starts again with A.
      serial_ = char('A' + index % 26);
    } else {
      // hasSerial_ stays false here, so the next call tries again.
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
  // A main card may carry its own objid as region_main_objid. It then counts as a part but has no
  // main card above it.
  return main != this ? main : nullptr;
}

int32_t InGameCard::partsNumber() const {
  if (!isParts()) return -1;
  int32_t number = 0;
  // Counts the cards of the same enemy in the player's order up to this one, so the third of them
  // gets 3. A main card that carries its own objid is counted too.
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
  return isParts() || cardItem.modelid == BattleCharacterFiles::SkipLoadModelId;
}

bool InGameCard::canLoadStageObject() const {
  return !needsSkipLoadModel() && (!player.isEnabledLeaderOnly() || player.leaderCard() == this);
}

bool InGameCard::CanInitializeStageObject() const {
  if (hasCharacterObject() || (isEnemy() && !isArrived())) return false;
  // A card that can't have a model is still let through once, for as long as it has no timeline
  // icon.
  return canLoadStageObject() || !timelineIcon;
}

// How much of it is shown

bool InGameCard::canPlayStatusEffect() const {
  return hasCharacterObject() && !player.isEnabledSingleChara();
}

bool InGameCard::IsDown(bool is_dead, bool is_contains_other) const {
  // When only the leader is shown, its model stands for the whole party and doesn't fall before
  // the player is dead.
  if (player.isEnabledLeaderOnly() && !player.isDead()) return false;
  return is_dead && !is_contains_other;
}

bool InGameCard::IsVisibleFlyText(bool isDamage) const {
  if (player.isEnabledSingleChara()) return false;
  if (!player.isTeammate()) return true;
  const auto& settings = InGameSettings::Current().inGameBattle.teammateViewSettings;
  return isDamage ? settings.damageHPVisible : settings.flytextVisible;
}

bool InGameCard::NeedsPlayCEOMulti() const {
  if (!manager.isMultiPlay()) return false;
  return std::ranges::count_if(manager.entities->players.datas,
                               [](InGamePlayer* one) { return one->isFriendSide() && !one->isDead(); }) > 1;
}

bool InGameCard::NeedsPlaySimpleDirection() const {
  if (player.isTeammate()) return true;
  // Asked before the option is read, so the showing is written down under each setting. Teammates
  // have returned above and leave no mark.
  const bool isFirst = IsFirstDirection(cardItem.key, UnixTime::Now());
  const auto option = GlobalSettings::Current().option.ingameDirectionSkipType;
  // With OnlyOnceDay the full version needs both the first showing of the day and a card of the
  // friend side; an enemy's special is short even the first time.
  return option == InGameDirectionSkipType::Skip ||
         (option == InGameDirectionSkipType::OnlyOnceDay && !(isFirst && player.isFriendSide()));
}

// What becomes of it

void InGameCard::OnAddSkillTarget() {
  manager.signals.onTarget(*this, true);
}

void InGameCard::OnRemoveSkillTarget() {
  manager.signals.onTarget(*this, false);
}

void InGameCard::OnDeadComeback() {
  if (player.isEnabledLeaderOnly() && !player.isDead()) return;
  manager.signals.onWasDead(*this);
  OnDead();
}

void InGameCard::OnDeadPre() {
  // The player's death is told before the card's fall, and only if this card's death leaves the
  // player dead.
  if (player.isDead()) manager.OnDeadPlayer(player);
  manager.signals.onFalling(*this);
}

void InGameCard::OnDead() {
  manager.signals.onFallen(*this);
}

bool InGameCard::OnChangeWaveRemove() {
  // Only enemies still waiting for their entry leave here; one on the field stays and gives false.
  if (!isEnemy() || isArrived()) return false;
  LeaveStage();
  return true;
}

void InGameCard::LeaveStage() {
  manager.signals.onLeave(*this);
}

// Messages

void InGameCard::OnRecvUpdateBattleParam(std::vector<BattleParam> params) {
  // Listeners get the old list beside the card, which already holds the new one, and can tell what
  // was added or lost.
  const std::vector<BattleParam> before = std::exchange(cache.param.battle_params, std::move(params));
  manager.signals.onUpdateBattleParam(*this, before);
}

void InGameCard::OnRecvUpdateBattleCondition(std::vector<BattleCondition> conditions) {
  const std::vector<BattleCondition> before = std::exchange(cache.param.battle_conditions, std::move(conditions));
  manager.signals.onUpdateBattleCondition(*this, before);
}

void InGameCard::OnRecvUpdateSkills(std::vector<SkillParam> skills) {
  cache.param.skills = std::move(skills);
  manager.signals.onUpdateSkills(*this);
}

void InGameCard::OnRecvUpdateHp(int32_t hp_now, int32_t hp_max) {
  cache.param.hp_now = hp_now;
  cache.param.hp_max = hp_max;
  manager.signals.onUpdateHp(*this);
}

void InGameCard::OnRecvUpdateSp(int32_t sp_now, int32_t sp_max) {
  cache.param.sp_now = sp_now;
  cache.param.sp_max = sp_max;
  manager.signals.onUpdateSp(*this);
}

void InGameCard::OnRecvUpdateBreakGauge(int32_t bg_now, int32_t bg_max) {
  const int32_t before = std::exchange(cache.param.bg_now, bg_now);
  cache.param.bg_max = bg_max;
  // The flag marks the moment of the break: 5 to 0 on a living card gives true, 0 to 0 gives
  // false.
  manager.signals.onUpdateBreakGauge(*this, bg_now == 0 && before > 0 && !isDead());
}

void InGameCard::OnRecvBeginBreakGaugeRecovery() {
  if (!isDead()) manager.signals.onBeginBreakGaugeRecovery(*this);
}

void InGameCard::OnRecvActionConditionTrigger(BattleConditionType condition) {
  if (InGameLogic::IsBattleConditionTypeDamageZero(condition)) triggeredConditionDamageZero = condition;
}

void InGameCard::OnReconnectComeback(const Card& record) {
  const CardParam& fresh = record.param;
  // Read before the handlers below, since OnRecvUpdateHp already overwrites the HP that isDead
  // looks at.
  const bool wasDead = isDead();
  // Only a card on the field goes through the handlers and their signals; for the others the
  // record is replaced silently.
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
  // Comes after the handlers, which compare with the old cache: copied earlier, the break gauge
  // would never seem to drop and the old lists would equal the new. It also brings the fields that
  // no handler above sets, such as place.
  cache.param = fresh;
  isRequestingUseSkill = false;
  predictSkillIconIdCache = 0;
  if (isDead() && !wasDead) OnDeadComeback(); // while the line was lost
}
