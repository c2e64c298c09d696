/*
 * Plays a battle turn by turn from a script's commands by sending the messages that tell of it.
 * The attack, defence and battle param commands only record entries in parameters.
 * OnReceiveActionTurnCmd then sends them as one turn, or OnReceiveOfferAction sends the hits as an
 * offer, and both clear the record afterwards, so a script must record first and play second.
 * Offer missions and custom functions outlive a turn. The last attacker is kept through the
 * clearing too, because OnReceiveStateResult derives winner and loser from it.
 */
#include <algorithm>

#include "battle/simulator/InGameSimulator.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayerGame.h"
#include "data/tables/SkillTables.h"
#include "engine/base/Log.h"

// The turns, offers and results that a script asks for.

using GameGen = ActionsvGameMsgPackGen;
using PlayerGen = ActionsvPlayerMsgPackGen;
using CardGen = ActionsvCardMsgPackGen;

namespace {

constexpr const char* topic = "battle script";

const InGameEntities& Entities() {
  return *InGameManager::instance()->entities;
}

} // namespace

// The position counts from 0 and the id from 1: the first mission gets idx 0 and gen_id 1. Its
// userids start empty, which marks it as having no progress to report.
void InGameSimulator::Parameters::AddOfferMission(const std::string& name, int32_t endValue, int32_t tpCharge) {
  const auto index = int32_t(offerMissions.size());
  offerMissions.push_back({.gen_id = index + 1,
                           .name = name,
                           .side = GameSide::A,
                           .rarity = BattleOfferMissionRarity::Normal,
                           .idx = index,
                           .tp_charge = tpCharge,
                           .gauge_charge = 1,
                           .end_value = endValue,
                           .userids = {}});
}

void InGameSimulator::Parameters::UpdateOfferMission(int32_t index, int32_t nowValue, int32_t userid) {
  // The cast turns a negative index into a huge number, so one comparison covers both ends of the
  // range. The warning counts from 1, as gen_id does.
  if (size_t(index) >= offerMissions.size()) {
    return engine::LogWarning(topic, "there is no offer mission " + std::to_string(index + 1));
  }
  auto& mission = offerMissions[index];
  mission.now_value = nowValue;
  // A filled list is also the mark that the mission was updated. It stays until
  // RecvPacketUpdateOfferMission takes the ids out.
  mission.userids = {userid};
  mission.top_contribution_userid = userid;
}

bool InGameSimulator::Parameters::isUpdatedOfferMission() const {
  return std::ranges::any_of(offerMissions, [](const auto& mission) { return !mission.userids.empty(); });
}

// Tells whether this hit ends the battle: it must be the last one recorded, in the last wave, and
// leave its card at 0. The defence is compared by address, so pass the element of defences itself
// and not a copy.
bool InGameSimulator::Parameters::IsFinishDefenceParam(const InGameManager& manager,
                                                       const DefenceParam& defence) const {
  if (manager.playerGame->waveNow != manager.playerGame->waveMax || &defence != &defences.back()) return false;
  const auto& party = defence.card->player.party().datas;
  // Cards that fall in this turn still count as living here. With three living cards in the party
  // and three in deadCards, nobody would be left.
  const auto living = std::ranges::count_if(party, [](const InGameCard* card) { return !card->isDead(); });
  return size_t(living) == deadCards.size() && defence.hpAfter == 0;
}

// The attacker is saved before the attack is emptied. A turn without an attacker therefore also
// sets lastAttacker to null.
void InGameSimulator::Parameters::ResetTurn() {
  lastAttacker = attack.card;
  attack = {};
  defences.clear();
  deadCards.clear();
  battleParams.clear();
}

void InGameSimulator::OnReceiveActionSkillCmd(InGameCard* card, int32_t command, bool isTension) {
  parameters.attack = {card, command, isTension};
}

// Recording a hit leaves the card's own HP alone, so the earlier hits of the turn are subtracted
// here. With 100 HP and hits of 60 and 70, the first leaves 40 and the second would leave -30,
// which is kept as 0.
void InGameSimulator::OnReceiveActionDefenceCmd(InGameCard& card, int32_t damage, bool isCritical) {
  int32_t hp = card.param().hp_now; // as it was before the turn
  for (const DefenceParam& earlier : parameters.defences) {
    if (earlier.card == &card) hp -= earlier.damage;
  }
  const int32_t hpAfter = std::max(hp - damage, 0);
  parameters.defences.push_back({&card, damage, isCritical, hpAfter});
  // Further hits may strike a card that is already at 0. It is listed once all the same, since
  // IsFinishDefenceParam compares the length of this list with a number of cards.
  if (hpAfter == 0 && !std::ranges::count(parameters.deadCards, &card)) parameters.deadCards.push_back(&card);
}

void InGameSimulator::OnReceiveActionBattleParam(InGameCard& card, int32_t funcId) {
  parameters.battleParams.push_back({&card, funcId});
}

// One id for each recorded hit, in their order: a card that is hit twice appears twice.
std::vector<int32_t> InGameSimulator::TargetObjids() const {
  std::vector<int32_t> objids;
  for (const DefenceParam& defence : parameters.defences) objids.push_back(defence.card->objid());
  return objids;
}

// Sends the recorded turn between BeginTurn and EndTurn: first the hits, then the buffs, then the
// progress of offer missions. The costs in TP and SP follow once the turn has ended. The reset
// comes last because the steps before it read parameters.
void InGameSimulator::OnReceiveActionTurnCmd() {
  const auto [attacker, skillIndex, isTension] = parameters.attack;
  if (!attacker) {
    engine::LogWarning(topic, "nobody is there to take this turn");
    // The hits recorded for this turn are dropped as well, or they would be added to the next one.
    return parameters.ResetTurn();
  }
  const int32_t objid = attacker->objid();
  const int32_t skillid = InGameSkillOrder::GetSkillIdFromSkillIndex(attacker, skillIndex);
  messages_.TellObject<CardGen::UseSkillRes>(objid);
  messages_.BeginTurn(objid, {skillid, skillIndex, isTension, TargetObjids()});
  for (const DefenceParam& defence : parameters.defences) RecvPackDefence(defence);
  for (const BattleParam& param : parameters.battleParams) RecvBattleParam(param);
  RecvPacketUpdateOfferMission();
  std::vector<BattleMessages::Fallen> fallen;
  for (const InGameCard* card : parameters.deadCards) fallen.push_back({card->objid(), card->param().hp_max});
  messages_.EndTurn(fallen);

  if (isTension) {
    const auto [tp, tpMax] = attacker->player.tensionPoint();
    // A tension skill is paid from the player's TP and not from the card: 50 TP less a cost of 30
    // leaves 20, and a cost above what is there leaves 0.
    const int32_t used = BattleCardContainerEx::GetSkillTensionUseTp(&attacker->cardItem, 0);
    messages_.UpdateTp(attacker->player.objid(), std::max(tp - used, 0), tpMax);
  }
  // A skill that uses the SP gauge empties it whole, whatever spGauge says beyond being above 0. A
  // skill that isn't found leaves the gauge as it is.
  if (const auto skill = SkillContainer::Find(skillid); skill && skill->spGauge > 0) {
    messages_.UpdateSp(objid, 0, attacker->param().sp_max);
  }
  parameters.ResetTurn();
}

// The element result depends on the recorded attacker, and the finish on the whole list of hits,
// so this has to run before ResetTurn.
void InGameSimulator::RecvPackDefence(const DefenceParam& defence) {
  messages_.ShowHit({.objid = defence.card->objid(),
                     .damage = defence.damage,
                     .hpAfter = defence.hpAfter,
                     .hpMax = defence.card->param().hp_max,
                     .elementResult = InGameLogic::ToElementResult(parameters.attack.card, defence.card),
                     .isCritical = defence.isCritical,
                     .isFinish = parameters.IsFinishDefenceParam(*InGameManager::instance(), defence)});
}

void InGameSimulator::RecvBattleParam(const BattleParam& param) {
  // The script must have set up the function beforehand, as its value and kind come from there. An
  // unknown id is logged and left out, while the rest of the turn goes on. The buff is shown with
  // one turn to last.
  const auto func = std::ranges::find(parameters.skillCustomFunc, param.funcId, &SkillCustomFunc::funcId);
  if (func == parameters.skillCustomFunc.end()) {
    return engine::LogWarning(topic, "nobody has set up the function " + std::to_string(param.funcId));
  }
  messages_.ShowBuff(param.card->objid(), {func->battleParam, func->funcId, func->value},
                     {{func->battleParam, func->value, 0, {.turn = 1, .func_id = func->funcId}}});
}

// Reports the updated missions in one message and adds up what they charge. An updated mission
// adds to the gauge whether finished or not, but gives TP only at its end value. With two updated
// missions at 3 of 3 and 1 of 3, each worth 20 TP and 1 gauge, the sums are 20 and 2.
void InGameSimulator::RecvPacketUpdateOfferMission() {
  const InGamePlayer* self = Entities().self();
  if (!parameters.isUpdatedOfferMission() || !self) return;
  int32_t tpCharge = 0, gaugeCharge = 0;
  messages_.TellGame<GameGen::UpdateBattleOfferMissionSimpleInfo>([&](auto& data) {
    for (auto& mission : parameters.offerMissions) {
      if (mission.userids.empty()) continue;
      if (mission.now_value >= mission.end_value) tpCharge += mission.tp_charge;
      gaugeCharge += mission.gauge_charge;
      // Taking the ids out leaves the list empty, so the same progress is not reported again next
      // turn.
      data.missions.push_back({mission.gen_id, mission.now_value, mission.end_value, std::exchange(mission.userids, {}),
                               mission.top_contribution_userid});
    }
  });
  if (tpCharge != 0) {
    const auto [tp, tpMax] = self->tensionPoint();
    // With 90 of 100 TP, a charge of 20 gives 100. The inner max keeps the upper bound from
    // falling below 0, since std::clamp needs its bounds in order.
    messages_.UpdateTp(self->objid(), std::clamp(tp + tpCharge, 0, std::max(tpMax, 0)), tpMax);
  }
  if (const InGameBattleOffer* offer = self->battleOffer(); gaugeCharge != 0 && offer) {
    UpdateOfferGauge(offer->offerGauge.first + gaugeCharge, offer->offerGauge.second);
  }
}

// Needs a player of one's own, which both callers check first. The details hold one entry for each
// point of the gauge, all under that player's id: a gauge at 2 has two entries. A negative count
// would become a huge vector size, hence the max.
void InGameSimulator::UpdateOfferGauge(int32_t now, int32_t max) {
  const InGamePlayer& self = *Entities().self();
  const std::vector<CommonMsgPackGen::BattleOfferGaugeDetailInfo> details(
      std::max(now, 0), {1, BattleOfferMissionRarity::Normal, self.userid()});
  messages_.TellGame<GameGen::UpdateOfferGauge>([&](auto& data) { data.gauges = {{self.side(), now, max, details}}; });
}

// It queues behind those who wait for the same time.
void InGameSimulator::OnReceiveActionNextActionTime(InGameCard& card, int32_t nextActionTime) {
  // Starting at -1 gives order 0 to a card that waits alone. If two others wait for that time with
  // orders 0 and 1, it gets 2. The card itself is passed over, so its old place doesn't push it
  // back.
  int32_t order = -1;
  for (const InGameCard* other : Entities().cards) {
    if (other == &card || !other->isWorking() || other->param().next_action_time != nextActionTime) continue;
    order = std::max(order, other->param().action_order);
  }
  messages_.UpdateTimeline(card.objid(), nextActionTime, order + 1);
}

void InGameSimulator::OnReceiveActionTp(int32_t tp) {
  if (const InGamePlayer* self = Entities().self()) {
    messages_.UpdateTp(self->objid(), tp, self->tensionPoint().second);
  }
  OnReceiveActionCanSelect();
}

void InGameSimulator::OnReceiveActionSp(InGameCard& card, int32_t sp) {
  messages_.UpdateSp(card.objid(), sp, card.param().sp_max);
  OnReceiveActionCanSelect();
}

// The skill id is kept for OnReceiveOfferAction even when there is no player to tell. Missions
// have to be added before this, because the message takes the list as it stands now.
void InGameSimulator::OnReceiveOfferStart(int32_t /*type*/, int32_t skillid) {
  constexpr int32_t gaugeMax = 2;
  parameters.offerSkillId = skillid;
  const InGamePlayer* self = Entities().self();
  if (!self) return;
  messages_.TellGame<GameGen::UpdateOfferSkill>([&](auto& data) { data.skills = {{self->side(), skillid, 1, 1}}; });
  UpdateOfferGauge(0, gaugeMax);
  messages_.TellGame<GameGen::StartOfferMission>([&](auto& data) { data.missions = parameters.offerMissions; });
}

// Plays the recorded hits as the offer's, through the same RecvPackDefence as a turn, and then
// ends the missions by their ids.
void InGameSimulator::OnReceiveOfferAction() {
  InGamePlayer* self = Entities().self();
  if (!self) return;
  messages_.TellGame<GameGen::ActionOffer>([&](auto& data) {
    data.userid = self->userid();
    data.skillid = parameters.offerSkillId;
    data.target_objids = TargetObjids();
  });
  for (const DefenceParam& defence : parameters.defences) RecvPackDefence(defence);
  messages_.TellGame<GameGen::ActionEndOffer>();
  messages_.TellGame<GameGen::EndOfferMission>([&](auto& data) {
    for (const auto& mission : parameters.offerMissions) data.gen_ids.push_back(mission.gen_id);
  });
  parameters.ResetTurn();
  const auto& party = self->party().datas;
  const auto working = std::ranges::find_if(party, &InGameCard::isWorking);
  // ResetTurn has just set lastAttacker from the recorded attack, so this must come after it. The
  // first working card of one's own party stands in as the finisher, which makes this side the
  // winner if the result follows.
  parameters.lastAttacker = working != party.end() ? *working : nullptr;
}

void InGameSimulator::OnReceiveStateResult() {
  RecvPacketUpdateResult(Entities().self());
  RecvPacketUpdateResult(Entities().opponent());
  messages_.Finish();
}

// The winner is whoever owns the card that attacked last; with no such card both sides lose. The
// loser is told the finisher's id, the winner gets 0.
void InGameSimulator::RecvPacketUpdateResult(const InGamePlayer* player) {
  if (!player) return;
  const InGameCard* finisher = parameters.lastAttacker;
  const bool isWinner = finisher && &finisher->player == player;
  messages_.TellObject<PlayerGen::UpdateResult>(player->objid(), [&](auto& data) {
    data.result = isWinner ? GameResult::Win : GameResult::Lose;
    data.finisher_objid = isWinner || !finisher ? 0 : finisher->objid();
  });
}
