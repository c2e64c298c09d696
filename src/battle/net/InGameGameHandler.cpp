/*
 * Turns the battle-wide messages of the server into changes of an InGamePlayerGame and into staged
 * directions, and sends the player's requests the other way. A receiving method returns true once
 * its message is consumed and false while it has to wait. Plain values go straight to the entity;
 * what has something to show hands client.instantPacketActor() a skip flag and a lambda that makes
 * the task, and returns what Show answers. A message that opens a span first looks in the packet
 * hub for its end by PartnerOf. A give-up is marked by SendGiveup and may become
 * client.needsSkipBattle at the end of the After play state.
 */
#include "battle/net/InGameGameHandler.h"

#include "battle/directions/InGameGameDirections.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/net/InGameUserHandler.h"
#include "battle/net/MatchingManager.h"
#include "battle/screen/BattleScreens.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "data/EnumExtensions.h"
#include "game/rewards/RewardManager.h"
#include "net/http/HttpClient.h"

namespace GameDirections = InGameGameDirections;
namespace Protocol = InGameActionsvPackGenExtension;

namespace {

// Tells the social server that the battle is over. A failed one goes on in another room.
engine::Task<> DoFinishRoom(InGamePlayerGame& game, int32_t code) {
  // The task can outlast the message that started it: code is a parameter by value, but game is a
  // reference and must live until the reply to RoomFinish has been handled.
  if (BattleScreens::CloseAutoPause()) co_await engine::NextFrame();
  co_await engine::Until(&HttpClient::isIdle);
  // Asked after the waits and not before, since frames may pass in them and the instance has to
  // exist at this point.
  if (!MatchingManager::isValid()) co_return;
  MatchingManager& matching = *MatchingManager::instance();
  // Only codes below zero take the failure path: -1 goes to RoomFailed, 0 and 1 go on to
  // RoomFinish. OnRecvFinish draws the same line for hasFinished_.
  if (code < 0) {
    const auto resume = [&matching](MatchingManager::Failed reply) {
      // The room to go on with is the first entry of the list in the reply; further ones are not
      // read.
      matching.ComebackFromFailure(reply->comeback_res.front());
    };
    matching.RoomFailed({&matching, resume}, {});
    co_return;
  }
  const auto finish = [&game](MatchingManager::Finished reply) {
    // Stored ahead of the test below, so that the samples are kept even where there is no
    // RewardManager.
    game.manager.battleResultData.subgoalSamples = reply->subgoal_samples;
    if (!RewardManager::isValid()) return;
    // Has to come before the add, or rewards gathered earlier would stand beside those of this
    // room.
    RewardManager::instance()->Clear();
    RewardManager::instance()->AddRoomFinishReward(*reply);
  };
  matching.RoomFinish({&game, finish});
}

} // namespace

// Listens under PacketOwnerType::Game with the id 1; InGameMultiHandler uses the same type with
// the id 3.
InGameGameHandler::InGameGameHandler(InGameActionsvClient& client, InGamePlayerGame& entity)
    : ActionsvGameMsgPackHandlerGen(client.hub(), PacketOwnerType::Game, 1), client(client), entity(entity) {}

void InGameGameHandler::SendFinishGameState(GameState state) {
  auto* data = Messages::FinishGameState::Get();
  data->game_state = state;
  SendPacket(data);
}

void InGameGameHandler::SendFinishStageState(GameStageState state) {
  auto* data = Messages::FinishGameStageState::Get();
  data->stage_state = state;
  SendPacket(data);
}

void InGameGameHandler::SendGiveup() {
  // Marked before the offline test on purpose: offline nothing is sent and no answer comes, but
  // SkipBattleIfGiveup still needs the mark to skip the rest.
  isSendGiveup_ = true;
  if (InGameExtension::IsOffline(entity.manager)) return;
  auto* data = Messages::Giveup::Get();
  SendPacket(data);
}

void InGameGameHandler::SendSkipGame() {
  // Offline this does nothing at all; unlike SendGiveup it leaves no mark for the end of the turn.
  if (InGameExtension::IsOffline(entity.manager)) return;
  auto* data = Messages::SkipGame::Get();
  SendPacket(data);
}

void InGameGameHandler::SendChangeAutoMode(const Messages::ChangeAutoMode& mode) {
  auto* data = Messages::ChangeAutoMode::Get();
  engine::typeOf<Messages::ChangeAutoMode>.Copy(data, &mode);
  SendPacket(data);
}

void InGameGameHandler::SendPredictAutoMode(const Messages::ChangeAutoMode& mode) {
  auto* data = Messages::PredictChangeAutoMode::Get();
  // The prediction is a message type of its own, so the fields are carried over one by one instead
  // of by Copy. A field added to ChangeAutoMode doesn't get here by itself.
  data->is_auto = mode.is_auto;
  data->target_mode = mode.target_mode;
  data->assist = mode.assist;
  data->special = mode.special;
  data->tension_normal = mode.tension_normal;
  data->tension_special = mode.tension_special;
  SendPacket(data);
}

// Looks for End in the hub, starting from data. The hub is asked first, so an end that did arrive
// counts as Here even if the connection was lost since; only without one does the client decide
// between Lost and Awaited. Callers wait on Awaited and consume the opening message on Lost, as it
// would block for good otherwise.
template <class End>
InGameGameHandler::Partner InGameGameHandler::PartnerOf(const Pelmo::IPacketData& data) const {
  if (client.hub().Find(End::INDEX, {}, {}, nullptr, nullptr, &data)) return Partner::Here;
  return client.IsPartnerLost(data) ? Partner::Lost : Partner::Awaited;
}

bool InGameGameHandler::SkipsBoth() const {
  // Either flag is enough, in spite of the name: with needsSkipBattle false and needsSkipDirection
  // true the result is true. Handlers whose task must run even when only the directions are
  // skipped test needsSkipBattle alone.
  return client.needsSkipBattle || client.needsSkipDirection;
}

// From the end of the turn on, the rest of a battle that was given up is not shown any more.
void InGameGameHandler::SkipBattleIfGiveup(const Pelmo::IPacketData& data) {
  if (!isSendGiveup_) return;
  const Pelmo::Packet* answer = client.hub().Find(Messages::GiveupRes::INDEX, {}, {}, nullptr, nullptr, &data);
  // An answer that is still in the hub is read here ahead of its own handler. It stays there, and
  // OnRecvGiveupRes gets it later.
  const bool isAccepted = answer && static_cast<const Messages::GiveupRes&>(answer->Data()).res.code == 0;
  // Online, a missing or refused answer leaves the mark as it is, so a later end of an After state
  // can ask again. Offline there is no answer to wait for.
  if (!isAccepted && InGameExtension::IsOnline(entity.manager)) return;
  client.needsSkipBattle = true;
  isSendGiveup_ = false;
}

bool InGameGameHandler::OnRecvUpdateGameTime(Messages::UpdateGameTime& data, bool) {
  entity.OnRecvUpdateGameTime(data.now_time);
  return true;
}

bool InGameGameHandler::OnRecvUpdateLimitTime(Messages::UpdateLimitTime& data, bool) {
  // An empty list is passed on as 0; otherwise only the first value counts.
  entity.OnRecvUpdateLimitTime(data.limit_time.empty() ? 0 : data.limit_time.front());
  return true;
}

bool InGameGameHandler::OnRecvUpdateLimitActionCount(Messages::UpdateLimitActionCount& data, bool) {
  InGame::LimitActionType type;
  int32_t count;
  // type and count have no value until the call succeeds, so they may be used only behind it. A
  // message that can't be read this way is consumed without effect.
  if (Protocol::TryGetLimitActionTypeAndCount(data, type, count)) entity.OnRecvUpdateLimitActionCount(type, count);
  return true;
}

bool InGameGameHandler::OnRecvUpdateWaveCountNow(Messages::UpdateWaveCountNow& data, bool) {
  // Now and max arrive in separate messages, but the entity takes them as a pair, so the other
  // half is what it holds already. At wave 1 of 3, a new count of 2 gives (2, 3).
  entity.OnRecvUpdateWaveCount(data.wave_count_now, entity.waveMax);
  return true;
}

bool InGameGameHandler::OnRecvUpdateWaveCountMax(Messages::UpdateWaveCountMax& data, bool) {
  entity.OnRecvUpdateWaveCount(entity.waveNow, data.wave_count_max);
  return true;
}

bool InGameGameHandler::OnRecvNextWave(Messages::NextWave&, bool) {
  return client.instantPacketActor().Show(client.needsSkipBattle,
                                          [&] { return GameDirections::DoOnRecvNextWave(entity); });
}

bool InGameGameHandler::OnRecvUpdateTotalDamage(Messages::UpdateTotalDamage& data, bool) {
  entity.OnRecvUpdateTotalDamage(data.total_damage);
  return true;
}

bool InGameGameHandler::OnRecvChangeAutoModeRes(Messages::ChangeAutoModeRes&, bool) {
  entity.OnRecvChangeAutoModeRes();
  return true;
}

bool InGameGameHandler::OnRecvUpdateOfferGauge(Messages::UpdateOfferGauge& data, bool) {
  for (const auto& gauge : data.gauges) {
    InGameBattleOffer* offer = entity.manager.entities->GetBattleOfferBySide(gauge.side);
    // A side without an offer is passed over, and the remaining gauges are still handled.
    if (offer) offer->OnRecvUpdateOfferGauge(gauge.now, gauge.max, gauge.details);
  }
  return true;
}

bool InGameGameHandler::OnRecvUpdateOfferSkill(Messages::UpdateOfferSkill& data, bool) {
  for (const auto& skill : data.skills) {
    InGameBattleOffer* offer = entity.manager.entities->GetBattleOfferBySide(skill.side);
    if (offer) offer->OnRecvUpdateOfferSkill(skill.skill_id, skill.skill_rank, skill.skill_rank_max);
  }
  return true;
}

bool InGameGameHandler::OnRecvUpdateBattleOfferMissionSimpleInfo(Messages::UpdateBattleOfferMissionSimpleInfo& data,
                                                                 bool) {
  // Dropped for good when skipping, as the message counts as consumed.
  if (SkipsBoth()) return true;
  for (const auto& mission : data.missions) {
    InGameBattleOffer* offer = entity.manager.entities->GetBattleOfferByGenerateId(mission.gen_id);
    if (offer) offer->OnRecvUpdateBattleOfferMission(mission);
  }
  return true;
}

bool InGameGameHandler::OnRecvSettingLogicVersion(Messages::SettingLogicVersion& data, bool) {
  entity.config.logicVersion = data.version;
  return true;
}

bool InGameGameHandler::OnRecvSettingGameSpGauge(Messages::SettingGameSpGauge& data, bool) {
  entity.config.spGaugeUse = data.gauge_use;
  return true;
}

bool InGameGameHandler::OnRecvSettingGameActionSelectTime(Messages::SettingGameActionSelectTime& data, bool) {
  entity.config.actionSelectTimeMsec = data.msec;
  return true;
}

bool InGameGameHandler::OnRecvSettingBattleRegulationCondition(Messages::SettingBattleRegulationCondition& data, bool) {
  entity.battleRegulationConditions = data.infos;
  return true;
}

bool InGameGameHandler::OnRecvSettingBattleContentId(Messages::SettingBattleContentId& data, bool) {
  entity.OnRecvBattleContentId(data.battle_contentid);
  return true;
}

bool InGameGameHandler::OnRecvSettingGameActionSelectTimeOverCount(Messages::SettingGameActionSelectTimeOverCount& data,
                                                                   bool) {
  entity.config.selectTimeOverCount = data.timeover_count;
  return true;
}

bool InGameGameHandler::OnRecvSettingSkillCustomFuncCsv(Messages::SettingSkillCustomFuncCsv& data, bool) {
  entity.OnRecvSettingSkillCustomFuncCsv(data.csv_skill_custom_funcs);
  return true;
}

bool InGameGameHandler::OnRecvStartOfferMission(Messages::StartOfferMission& data, bool) {
  return client.instantPacketActor().Show(
      SkipsBoth(), [&] { return GameDirections::DoOnRecvStartOfferMission(entity, data.missions); });
}

bool InGameGameHandler::OnRecvEndOfferMission(Messages::EndOfferMission& data, bool) {
  return client.instantPacketActor().Show(
      SkipsBoth(), [&] { return GameDirections::DoOnRecvEndOfferMission(entity, data.gen_ids); });
}

bool InGameGameHandler::OnRecvActionOffer(Messages::ActionOffer& data, bool) {
  // Without its end the offer is not shown: it waits while the end may still come, and is consumed
  // unseen when that is lost.
  if (const Partner end = PartnerOf<Messages::ActionEndOffer>(data); end != Partner::Here) return end == Partner::Lost;
  return client.instantPacketActor().Show(SkipsBoth(), [&] {
    return GameDirections::DoOnRecvActionOffer(
        entity, data.userid, {.skillid = data.skillid, .skill_idx = -1, .target_objids = data.target_objids});
  });
}

bool InGameGameHandler::OnRecvActionEndOffer(Messages::ActionEndOffer&, bool) {
  return client.instantPacketActor().Show(SkipsBoth(), [&] { return GameDirections::DoOnRecvActionEndOffer(entity); });
}

bool InGameGameHandler::OnRecvStartGameState(Messages::StartGameState& data, bool) {
  return client.instantPacketActor().Show(
      client.needsSkipBattle, [&] { return GameDirections::DoOnRecvStartGameState(entity, data.game_state); });
}

bool InGameGameHandler::OnRecvStartGameStageState(Messages::StartGameStageState& data, bool) {
  return client.instantPacketActor().Show(client.needsSkipBattle, [&] {
    // Skipped directions don't keep this task from running; it is told of them and can shorten
    // itself. The flag is read when the lambda runs, not when the message arrives.
    return GameDirections::DoOnRecvStartGameStageState(entity, data.stage_state, client.needsSkipDirection);
  });
}

bool InGameGameHandler::OnRecvStartGamePlayState(Messages::StartGamePlayState& data, bool) {
  if (const Partner end = PartnerOf<Messages::EndGamePlayState>(data); end != Partner::Here)
    return end == Partner::Lost;
  return client.instantPacketActor().Show(client.needsSkipBattle, [&] {
    // Only an After state sets hasActionOffer; in other play states it keeps its last value.
    if (data.play_state == GamePlayState::After) {
      const Pelmo::PacketHub& hub = client.hub();
      // The end bounds the search, so that an offer of a later play state is not taken for one of
      // this.
      const Pelmo::Packet* end = hub.Find(Messages::EndGamePlayState::INDEX, {}, {}, nullptr, nullptr, &data);
      entity.hasActionOffer = Protocol::IsContainsActionOfferFromPacketQueue(data, hub, end ? &end->Data() : nullptr);
    }
    return GameDirections::DoOnRecvStartGamePlayState(entity, data.play_state, client.needsSkipDirection,
                                                      client.lastActionCard);
  });
}

bool InGameGameHandler::OnRecvEndGamePlayState(Messages::EndGamePlayState& data, bool) {
  const bool isOver = client.instantPacketActor().Show(
      client.needsSkipBattle, [&] { return GameDirections::DoOnRecvEndGamePlayState(entity, data.play_state); });
  // Waits until the end of the state has been shown in full, so that a skip applies to what
  // follows and doesn't cut this one short. While Show returns false, the give-up is not looked
  // at.
  if (isOver && data.play_state == GamePlayState::After) SkipBattleIfGiveup(data);
  return isOver;
}

bool InGameGameHandler::OnRecvFinish(Messages::Finish& data, bool) {
  return client.instantPacketActor().Show(hasFinished_, [&] {
    // Set within the lambda, so that the flag passed to Show is still the old one for the first
    // message. After a success, a further Finish is skipped and the room is not finished twice; a
    // negative code leaves it false, so that the Finish of the next room is handled again.
    hasFinished_ = data.res.code >= 0;
    return DoFinishRoom(entity, data.res.code);
  });
}

bool InGameGameHandler::OnRecvGiveupRes(Messages::GiveupRes& data, bool) {
  // The mark goes whatever the code is; a refusal also takes back the request on the entity, which
  // OnRecvSkipGameRes shares.
  isSendGiveup_ = false;
  if (data.res.code != 0) entity.isRequestGiveUpOrSkip = false;
  return true;
}

bool InGameGameHandler::OnRecvSkipGameRes(Messages::SkipGameRes& data, bool) {
  if (data.res.code != 0) entity.isRequestGiveUpOrSkip = false;
  return true;
}

bool InGameGameHandler::OnRecvBeginAction(Messages::BeginAction& data, bool) {
  // Nothing is shown here. The message only holds its place until EndAction has arrived or is
  // lost.
  return PartnerOf<Messages::EndAction>(data) != Partner::Awaited;
}

bool InGameGameHandler::OnRecvEndAction(Messages::EndAction& data, bool) {
  InGameDirectionActor& actor = client.instantPacketActor();
  // The shortcut is open only before the actor has taken up this message; once Show has begun,
  // later calls must go on to the Show below to learn when it is over.
  if (actor.isInitial() && !SkipsBoth()) {
    // The next one of the own side doesn't wait until everything is tidied up.
    InGameCard* card = client.lastActionCard;
    const Pelmo::Packet* next =
        client.hub().Find(ActionsvCardMsgPackGen::ActionStart::INDEX, {}, {}, nullptr, nullptr, &data);
    const InGameCard* nextCard = next ? entity.manager.entities->GetCardFromObjid(next->OwnerId()) : nullptr;
    // Both cards must be on the friend side. Friend after friend goes on at once; friend after
    // enemy, enemy after enemy, or no next ActionStart at all waits for the direction.
    if (card && nextCard && nextCard->side() == card->side() && card->player.isFriendSide()) {
      // Runs beside the next action, with the card read above, because client.lastActionCard may
      // be another one by the time the task is done.
      entity.manager.StartTask(GameDirections::DoOnRecvEndAction(entity, card));
      return true;
    }
  }
  return client.instantPacketActor().Show(
      SkipsBoth(), [&] { return GameDirections::DoOnRecvEndAction(entity, client.lastActionCard); });
}

bool InGameGameHandler::OnRecvBeginActionTrigger(Messages::BeginActionTrigger& data, bool) {
  return PartnerOf<Messages::EndActionTrigger>(data) != Partner::Awaited;
}

bool InGameGameHandler::OnRecvBeginComeback(Messages::BeginComeback& data, bool) {
  return PartnerOf<Messages::EndComeback>(data) != Partner::Awaited;
}

bool InGameGameHandler::OnRecvEndComeback(Messages::EndComeback&, bool) {
  // Held back only while a comeback is running in the Stage state; it is consumed as soon as one
  // of the two no longer holds.
  return !entity.hasComeback || entity.gameState != GameState::Stage;
}

bool InGameGameHandler::OnRecvBeginEffectArea(Messages::BeginEffectArea& data, bool) {
  entity.OnRecvBeginEffectArea(data.effect_area);
  return true;
}

bool InGameGameHandler::OnRecvEndEffectArea(Messages::EndEffectArea&, bool) {
  entity.OnRecvEndEffectArea();
  return true;
}

bool InGameGameHandler::OnRecvComebackState(Messages::ComebackState& data, bool) {
  // Has to come first, as the state tested next may be changed by it.
  entity.OnRecvComebackState(data);
  if (entity.gameState != GameState::Match) {
    GameDirections::Comeback(entity);
    return true;
  }
  // It never began.
  if (client.ownUserHandler && EnumExtensions::IsCoop(entity.manager.workerType)) client.ownUserHandler->SendLeave({});
  // Neither entity nor its manager may be touched from here on.
  InGameManager::Destroy();
  BattleScreens::ChangeToHome();
  return true;
}
