/*
 * Answers the client's own messages in place of a server, from the parameters that the script has
 * filled in. A message from the client is handled at once, while the replies wait in the hub until
 * Update polls it. Joining brings both players, the end of the match state brings the settings,
 * the end of the start state brings the first wave, and the end of a wave state opens the stage
 * and offers a choice. The functions at the end let the rest of the battle ask for the script's
 * settings, and cope with a battle that has no simulator.
 */
#include "battle/simulator/InGameSimulator.h"

#include <algorithm>

#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayerGame.h"
#include "data/tables/BattleTables.h"
#include "stage/settings/InGameSettings.h"

using GameGen = ActionsvGameMsgPackGen;
using PlayerGen = ActionsvPlayerMsgPackGen;
using CardGen = ActionsvCardMsgPackGen;
using UserGen = ActionsvUserMsgPackGen;

namespace {

// The id under which a side's player is announced: the side's own number on top of the base id for
// players.
constexpr int32_t PlayerOf(GameSide side) {
  return InGameLogic::ObjectTypeToId(ObjectType::Player) + int32_t(side);
}

ActionsvAssistCardMsgPackGen::AssistCard CreateAssistCard(int32_t assistCardid) {
  ActionsvAssistCardMsgPackGen::AssistCard card;
  card.assist_cardid = assistCardid;
  card.card_grow.powerful_skill_ranks = {1};
  return card;
}

// Each simulated battle gets a new simulator, so no cards or settings are carried over from the
// one before.
const engine::Connection scripts = InGameManager::onSimulate.Connect(
    [](InGameManager& battle) { battle.simulator = std::make_shared<InGameSimulator>(); });

} // namespace

void InGameSimulator::Parameters::AddBattleCardParam(GameSide side, int32_t number, int32_t battleCardid,
                                                     int32_t assist1Cardid, int32_t assist2Cardid) {
  int32_t wave = 1;
  // Only the card just before is compared, and a number that is equal or lower starts a new wave:
  // B1, B2, B1 give waves 1, 1, 2. After a card of the other side the count is back at 1, so all
  // cards of a side must stand together in the script.
  if (!battleCards.empty() && battleCards.back().side == side) {
    wave = battleCards.back().wave + (battleCards.back().number >= number ? 1 : 0);
  }
  battleCards.push_back({side, number, wave, battleCardid, assist1Cardid, assist2Cardid});
}

void InGameSimulator::Parameters::SetLastBattleCardParam(int32_t hp, int32_t nextActionTime) {
  // Without a card there is nothing to change and the row is lost. A card that never gets such a
  // row keeps 0 for both values.
  if (battleCards.empty()) return;
  battleCards.back().hp = hp;
  battleCards.back().nextActionTime = nextActionTime;
}

// The rule is stored under side and number, without the wave. What is set for B1 of the first wave
// therefore holds for B1 of the second as well.
void InGameSimulator::Parameters::SetLastBattleCardSkillTarget(GameCardSelectSkill command, bool isTension,
                                                               SkillTargetType type, SkillTargetSide side,
                                                               SkillTargetSelectType selectType) {
  if (battleCards.empty()) return;
  const CardParam& card = battleCards.back();
  skillTargets.push_back({card.side, card.number, command, isTension, type, side, selectType});
}

void InGameSimulator::Parameters::AddSkillCustomFunc(int32_t funcId, const std::string& name, BattleParamType type,
                                                     int32_t value, int32_t iconId) {
  skillCustomFunc.push_back({funcId, name, type, value, iconId});
}

// Looks at both sides, and gives 0 when the script has added no card.
int32_t InGameSimulator::Parameters::waveMax() const {
  int32_t max = 0;
  for (const CardParam& card : battleCards) max = std::max(max, card.wave);
  return max;
}

InGameSimulator::SkillTarget InGameSimulator::Parameters::FindSkillTarget(const InGameCard& card, int32_t skillIndex,
                                                                          bool isTension) const {
  // The first rule that fits wins, in the order of the script. A tension rule fits any tension
  // skill of the card, whatever its command.
  const auto found = std::ranges::find_if(skillTargets, [&](const SkillTarget& target) {
    return target.number == card.cache.number && target.side == card.side() &&
           ((target.isTension && isTension) || int32_t(target.command) == skillIndex);
  });
  if (found != skillTargets.end()) return *found;
  // Without a rule the player chooses among the rivals.
  return {.skillTargetType = SkillTargetType::Object,
          .skillTargetSide = SkillTargetSide::Rival,
          .skillTargetSelectType = SkillTargetSelectType::Choose};
}

// The data is only borrowed while it is being handled and is gone when this returns, so nothing
// may keep a reference to it.
void InGameSimulator::SendPacket(const Pelmo::PacketHandler& handler, Pelmo::PacketDataPtr data) {
  OnReceiveMsgPack(handler, *data);
}

// It waits in the hub until the next frame, behind all that came before it.
void InGameSimulator::TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) {
  hub_.RecvPacket(Pelmo::Packet::Create(header, std::move(data)));
}

void InGameSimulator::OnReceiveMsgPack(const Pelmo::PacketHandler& handler, const Pelmo::IPacketData& data) {
  if (handler.OwnerType() == PacketOwnerType::User && data.Index() == UserGen::Join2::INDEX) {
    messages_.Tell<UserGen::JoinRes2>(PacketOwnerType::User, handler.OwnerId(), [](auto& res) { res.gameid = 1; });
    // The cards are read from the parameters here, which is why the script must have added them
    // all before the client joins.
    for (GameSide side : {GameSide::A, GameSide::B}) {
      messages_.TellObject<PlayerGen::Pop>(PlayerOf(side), [&](auto& pop) { pop.player = CreatePlayer(side); });
    }
  }
  // Past this point only messages to the game count; all others are dropped without an answer.
  if (handler.OwnerType() != PacketOwnerType::Game) return;
  if (data.Index() == GameGen::FinishGameState::INDEX) {
    OnFinishGameState(static_cast<const GameGen::FinishGameState&>(data).game_state);
  }
  // The cast is not checked at run time, so the index has to be compared before the state is read.
  if (data.Index() == GameGen::FinishGameStageState::INDEX &&
      static_cast<const GameGen::FinishGameStageState&>(data).stage_state == GameStageState::Wave) {
    messages_.TellGame<GameGen::FinishGameStageStateRes>();
    messages_.OpenStage();
    // Worked out from the entities as they are now, before the messages queued just above have
    // reached the handlers.
    OnReceiveActionCanSelect();
  }
}

// Each state is acknowledged before the next one starts: Match leads to Start, and Start to Stage
// with its first wave. Other states get no answer.
void InGameSimulator::OnFinishGameState(GameState state) {
  if (state == GameState::Match) {
    messages_.TellGame<GameGen::FinishGameStateRes>();
    // The rest keeps its defaults, such as 20000 ms to choose an action. The current wave stays 0
    // until BringWave sends the first number.
    BattleMessages::Settings settings{.waveMax = parameters.waveMax()};
    for (const SkillCustomFunc& func : parameters.skillCustomFunc) {
      // The client gets the icon's id as text. The kind of parameter and its value are not sent
      // along.
      settings.skillCustomFuncs.push_back({func.funcId, func.name, "", std::to_string(func.iconId)});
    }
    messages_.TellSettings(settings);
    messages_.StartGameState(GameState::Start);
  } else if (state == GameState::Start) {
    messages_.TellGame<GameGen::FinishGameStateRes>();
    messages_.StartGameState(GameState::Stage);
    messages_.StartStageState(GameStageState::Init);
    RecvPacketNextWave();
    // Nothing happens between the two, but the trigger that begins must also end.
    messages_.TellGame<GameGen::BeginActionTrigger>();
    messages_.TellGame<GameGen::EndActionTrigger>();
  }
}

ActionsvPlayerMsgPackGen::Player InGameSimulator::CreatePlayer(GameSide side) const {
  constexpr int32_t tpMax = 5, spMax = 3000;
  const InGameManager& manager = *InGameManager::instance();
  PlayerGen::Player player{
      .userid = InGameExtension::GetUserID(manager) * (side == GameSide::A ? 1 : -1), .side = side, .number = 1};
  player.param.tp_max = tpMax;
  int32_t objid = InGameLogic::ObjectTypeToId(ObjectType::Card);
  for (const CardParam& param : parameters.battleCards) {
    // Counted before the other side's cards are skipped, so that both calls number the cards
    // alike. With A1, A2, B1 in the script, B1 is third after the base id; counting only its own
    // side, it would share an id with A1.
    objid++; // counts the cards of both sides
    if (param.side != side) continue;
    CardGen::Card& card = player.cards.emplace_back();
    card.objid = objid;
    card.cardid = param.battleCardid;
    card.side = side;
    card.number = param.number;
    // The size of the card's own wave, not of the whole side: for B1, B2, B1 it is 2, 2, 1.
    card.number_max = int32_t(std::ranges::count_if(parameters.battleCards, [&](const CardParam& other) {
      return other.side == side && other.wave == param.wave;
    }));
    card.card_grow.attack_skill_ranks = {1};
    card.card_grow.powerful_skill_ranks = {1};
    for (int32_t assist : {param.assist1Cardid, param.assist2Cardid}) {
      if (assist != 0) card.assist_cards.push_back(CreateAssistCard(assist));
    }
    const auto row = BattleCardContainer::Find(param.battleCardid);
    card.param.hp_now = card.param.hp_max = param.hp;
    card.param.sp_max = spMax;
    card.param.next_action_time = param.nextActionTime;
    // A card without a row in the table still joins, with the default element.
    card.param.element = row ? row->element : ElementType{};
    // The enemies wait in the stack until BringWave moves them to the hand; the player's cards are
    // there from the start.
    card.param.place = side == GameSide::A ? GameCardPlace::Hand : GameCardPlace::Stack;
    card.param.skills.resize(InGameSkillOrder::Commands.size(), {0, -1});
  }
  return player;
}

// Of the enemies who live, those up to where the numbers stop rising.
void InGameSimulator::RecvPacketNextWave() {
  const InGameManager& manager = *InGameManager::instance();
  std::vector<BattleMessages::Arrival> arrivals;
  int32_t last = 0;
  if (const InGamePlayer* opponent = manager.entities->opponent()) {
    for (const InGameCard* card : opponent->cards) {
      if (card->isDead()) continue;
      // With 1, 2, 1, 2 all alive the first two arrive, and once those are dead the other two. If
      // the first wave's 2 is still alive, the numbers left are 2, 1, 2 and it arrives alone. The
      // start value of 0 lets in any first card, as numbers begin at 1.
      if (card->cache.number <= last) break;
      last = card->cache.number;
      arrivals.push_back({card->objid(), card->param()});
    }
  }
  // One more than the wave that the client has now. Without an opponent the wave is still
  // announced, with nobody in it.
  messages_.BringWave(manager.playerGame->waveNow + 1, arrivals);
}

void InGameSimulator::OnReceiveStateNextWave() {
  if (InGamePlayer* opponent = InGameManager::instance()->entities->opponent()) {
    for (const InGameCard* card : opponent->party()) {
      // Only queued, so the dead are still in the party when the next wave is gathered below, and
      // are skipped there because they are dead.
      if (card->isDead()) messages_.MoveCard(card->objid(), card->param(), GameCardPlace::Trash);
    }
  }
  RecvPacketNextWave();
}

void InGameSimulator::OnReceiveActionCanSelect() {
  const InGameCard* card = InGameManager::instance()->entities->GetNextActionCard();
  // When nobody is next, or an enemy is, no choice is offered and it is up to the script to go on.
  if (!card || !card->player.isSelf()) return;
  BattleMessages::Choice choice;
  for (GameCardSelectSkill command : InGameSkillOrder::Commands) {
    choice.skills.push_back(CreateSkillTargetInfo(*card, int32_t(command), false));
  }
  GameCardSelectSkill tension;
  // The command is set only when this succeeds, so it must not be read outside this block. A card
  // without a tension skill offers an empty list.
  if (InGameSkillOrder::TryGetTensionSkillCommand(card, false, tension)) {
    choice.tensionSkills.push_back(CreateSkillTargetInfo(*card, int32_t(tension), true));
  }
  messages_.OfferChoice(card->objid(), choice);
}

CommonMsgPackGen::SkillTargetInfo InGameSimulator::CreateSkillTargetInfo(const InGameCard& card, int32_t skillIndex,
                                                                         bool isTension) const {
  const SkillTarget rule = parameters.FindSkillTarget(card, skillIndex, isTension);
  // Starts without objects, as the rule in it is needed to test each card; those that pass are
  // added to it.
  CommonMsgPackGen::SkillTargetSelect select{
      rule.skillTargetType, rule.skillTargetSide, rule.skillTargetSelectType, {}, {}};
  for (const InGameCard* target : InGameManager::instance()->entities->cards) {
    // Cards of both sides are tried, since a skill may be aimed at its own side. If none passes,
    // the skill is still listed, with no targets.
    if (target->isWorking() && InGameSkillOrder::IsMatchTargetSideFromSkillTargetSelect(card, select, *target)) {
      select.objs.push_back({target->objid(), 0});
    }
  }
  return {skillIndex, 0, {select}};
}

namespace InGameExtension {

bool IsSkipMajorDirection(const InGameManager& manager) {
  // A comeback skips them whatever the script says, and even without a simulator.
  return manager.hasComeback() || (manager.simulator && manager.simulator->parameters.isSkipMajorDirection);
}

bool IsHideUI(const InGameManager& manager) {
  return manager.simulator && manager.simulator->parameters.isHideUI;
}

bool IsPauseRecvActionCanSelect(const InGameManager& manager) {
  return manager.simulator && manager.simulator->parameters.isPauseRecvActionCanSelect;
}

int32_t GetStageID(const InGameManager& manager, int32_t wave) {
  // The script's stage holds for every wave, as the wave is not looked at here.
  if (manager.simulator && manager.simulator->parameters.stageid != 0) return manager.simulator->parameters.stageid;
  // The table is asked only when no simulator plays the battle. A script that sets no stage goes
  // straight to the default, which also serves for a missing row or one whose stage is 0.
  const auto row = manager.simulator
                       ? nullptr
                       : BattleWaveContainerEx::Get(BattleWaveContainer::instance(), manager.workerType, wave);
  return row && row->battleStageId != 0 ? row->battleStageId
                                        : InGameSettings::Current().inGameBattle.defaultStageSceneID;
}

} // namespace InGameExtension
