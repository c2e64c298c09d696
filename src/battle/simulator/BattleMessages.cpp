/*
 * Turns the events of a battle into messages and hands each to the sink at once, keeping no state
 * of its own. What matters here is the order within a method and between methods: a turn opened by
 * BeginTurn stays in its skill state until EndTurn closes it, and the hits belong in between.
 * Callers must keep to that pairing, as nothing here checks it.
 */
#include "battle/simulator/BattleMessages.h"

void BattleMessages::TellSettings(const Settings& settings) {
  TellGame<GameGen::SettingGameSpGauge>([&](auto& data) { data.gauge_use = settings.spGaugeUse; });
  TellGame<GameGen::SettingGameActionSelectTime>([&](auto& data) { data.msec = settings.actionSelectTimeMsec; });
  TellGame<GameGen::SettingSkillCustomFuncCsv>(
      [&](auto& data) { data.csv_skill_custom_funcs = settings.skillCustomFuncs; });
  // A battle without conditions sends no such message at all, rather than one with an empty list.
  if (!settings.conditions.empty()) {
    TellGame<GameGen::SettingBattleRegulationCondition>([&](auto& data) { data.infos = settings.conditions; });
  }
  TellGame<GameGen::UpdateGameTime>([&](auto& data) { data.now_time = settings.gameTime; });
  TellGame<GameGen::UpdateWaveCountMax>([&](auto& data) { data.wave_count_max = settings.waveMax; });
  TellGame<GameGen::UpdateWaveCountNow>([&](auto& data) { data.wave_count_now = settings.waveNow; });
  TellGame<GameGen::UpdateLimitTime>([&](auto& data) { data.limit_time = settings.limitTime; });
}

void BattleMessages::StartGameState(GameState state) {
  TellGame<GameGen::StartGameState>([=](auto& data) { data.game_state = state; });
}

void BattleMessages::StartStageState(GameStageState state) {
  TellGame<GameGen::StartGameStageState>([=](auto& data) { data.stage_state = state; });
}

// The state and the wave's number go first, then two messages for each arrival, and NextWave
// closes the list. Two arrivals thus make 1 + 1 + 2 * 2 + 1 = 7 messages; with none, the other
// three are still sent.
void BattleMessages::BringWave(int32_t wave, const std::vector<Arrival>& arrivals) {
  StartStageState(GameStageState::Wave);
  TellGame<GameGen::UpdateWaveCountNow>([=](auto& data) { data.wave_count_now = wave; });
  for (const Arrival& arrival : arrivals) {
    MoveCard(arrival.objid, arrival.param, GameCardPlace::Hand); // a card off the field hears of nothing else
    TellObject<CardGen::EnemyEntry>(arrival.objid, [&](auto& data) { data.boss_idx = arrival.isBoss; });
  }
  TellGame<GameGen::NextWave>();
}

// Takes its own copy of the parameters, because the place in them is overwritten and the caller's
// card must not change.
void BattleMessages::MoveCard(int32_t objid, CardParam param, GameCardPlace place) {
  param.place = place;
  // Tell runs the filler once and before it returns, which is why it may capture by reference and
  // move the parameters out.
  TellObject<CardGen::Update>(objid, [&](auto& data) { data.param = std::move(param); });
}

void BattleMessages::OpenStage() {
  StartStageState(GameStageState::Setup);
  StartStageState(GameStageState::Start);
}

// The targets go ahead of ActionCanSelect, so they are known by the time the choice opens. The
// time limit comes last and is sent even when it is 0.
void BattleMessages::OfferChoice(int32_t objid, const Choice& choice) {
  TellObject<CardGen::ActionCanSelectSkillTarget>(objid, [&](auto& data) {
    data.skill_targets = choice.skills;
    data.tension_skill_targets = choice.tensionSkills;
  });
  TellObject<CardGen::ActionCanSelect>(objid);
  TellObject<CardGen::ActionSelectTime>(objid, [&](auto& data) { data.select_end_time = choice.selectEndTime; });
}

void BattleMessages::StartPlayState(GamePlayState state) {
  TellGame<GameGen::StartGamePlayState>([=](auto& data) { data.play_state = state; });
}

void BattleMessages::EndPlayState(GamePlayState state) {
  TellGame<GameGen::EndGamePlayState>([=](auto& data) { data.play_state = state; });
}

// Init is started and ended at once, while Skill and the action are left open for whatever the
// skill does. EndTurn has to follow before another turn begins.
void BattleMessages::BeginTurn(int32_t objid, const Skill& skill) {
  TellObject<CardGen::ActionStart>(objid); // the play states belong to the card that it names
  StartPlayState(GamePlayState::Init);
  EndPlayState(GamePlayState::Init);
  StartPlayState(GamePlayState::Skill);
  TellGame<GameGen::BeginAction>();
  // Generic, because the two kinds of skill message are different types that share these fields.
  const auto fill = [&](auto& data) {
    data.skillid = skill.skillid;
    data.skill_idx = skill.skillIndex;
    data.is_tension = skill.isTension;
    data.target_objids = skill.targetObjids;
  };
  skill.isSpecial ? TellObject<CardGen::ActionSpecial2>(objid, fill) : TellObject<CardGen::ActionSkill>(objid, fill);
}

// Closes what BeginTurn left open. The fallen are told after the action has ended but still within
// the skill state, and the offer falls inside After, which is started and ended even when there is
// no offer.
void BattleMessages::EndTurn(const std::vector<Fallen>& fallen, const std::function<void()>& offer) {
  TellGame<GameGen::EndAction>();
  TellFallen(fallen);
  EndPlayState(GamePlayState::Skill);
  StartPlayState(GamePlayState::After);
  // An empty function must not be called, as that would throw.
  if (offer) offer();
  EndPlayState(GamePlayState::After);
}

void BattleMessages::TellFallen(const std::vector<Fallen>& fallen) {
  for (const Fallen& card : fallen) {
    // The fallen are given -1 and not 0, ahead of the message that takes them out. A card with a
    // maximum of 500 is sent as -1 of 500.
    UpdateHp(card.objid, -1, card.hpMax);
    TellObject<CardGen::Out>(card.objid);
  }
}

void BattleMessages::ShowHit(const Hit& hit) {
  UpdateHp(hit.objid, hit.hpAfter, hit.hpMax);
  // Zero counts as a heal too. Damage of -300 is sent as a heal of 300 and damage of 0 as a heal
  // of 0, and neither carries the attacker or the flags of the hit.
  if (hit.damage < 1) {
    return TellObject<CardGen::ActionHeal>(hit.objid, [&](auto& data) { data.heal = -hit.damage; });
  }
  TellObject<CardGen::ActionDefence>(hit.objid, [&](auto& data) {
    data.atker_objid = hit.attackerObjid;
    data.atker_element = hit.attackerElement;
    data.dmg = hit.damage;
    data.is_finish = hit.isFinish;
    data.is_critical = hit.isCritical;
    data.is_add_damage = hit.isAdditional;
    data.element_result = hit.elementResult;
  });
}

void BattleMessages::UpdateHp(int32_t objid, int32_t hpNow, int32_t hpMax) {
  TellObject<CardGen::UpdateHp>(objid, [=](auto& data) { data.hp_now = hpNow, data.hp_max = hpMax; });
}

void BattleMessages::UpdateSp(int32_t objid, int32_t spNow, int32_t spMax) {
  TellObject<CardGen::UpdateSp>(objid, [=](auto& data) { data.sp_now = spNow, data.sp_max = spMax; });
}

void BattleMessages::UpdateTp(int32_t playerObjid, int32_t tpNow, int32_t tpMax, bool isShown) {
  TellObject<PlayerGen::UpdateTp>(playerObjid, [=](auto& data) {
    data.tp_now = tpNow;
    data.tp_max = tpMax;
    data.is_tp_effect = isShown;
  });
}

void BattleMessages::UpdateTimeline(int32_t objid, int32_t nextActionTime, int32_t actionOrder) {
  TellObject<CardGen::UpdateNextActionTime>(objid, [=](auto& data) { data.next_action_time = nextActionTime; });
  TellObject<CardGen::UpdateActionOrder>(objid, [=](auto& data) { data.action_order = actionOrder; });
}

// Ends the game state first; Finish is the last message of the battle.
void BattleMessages::Finish() {
  StartGameState(GameState::End);
  TellGame<GameGen::Finish>();
}
