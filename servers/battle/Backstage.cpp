/*
 * Plays a whole battle between two parties in one call and returns both its end and its recording.
 * The first contestant stands on side A, the other on side B as a single wave. The opening
 * messages must come before BringWave and the start skills, because a viewer meets them in the
 * order in which they are written.
 */
#include "Backstage.h"

#include "Battle.h"
#include "Recordings.h"

namespace servers {

using GameGen = ActionsvGameMsgPackGen;

BackstageGame FightBackstage(Contestant own, Contestant other, int32_t contentid, std::vector<ChangeKind> changeKinds,
                             Chance& chance) {
  Recorder recorder;
  Battle battle(chance, recorder);
  battle.isBetweenPlayers = true;
  battle.changeKinds = std::move(changeKinds);
  for (Fighter& fighter : other.party) { // they come in as the only wave
    fighter.wave = 1;
    fighter.record.param.place = GameCardPlace::Stack;
  }
  battle.Add(GameSide::A, own.userid, own.name, std::move(own.party));
  battle.Add(GameSide::B, other.userid, other.name, std::move(other.party));

  // It shares the recorder with the battle.
  BattleMessages messages(recorder);
  for (const Side& side : battle.Sides()) {
    messages.TellObject<ActionsvPlayerMsgPackGen::Pop>(side.objid,
                                                       [&](auto& data) { data.player = battle.RecordOf(side); });
  }
  messages.TellGame<GameGen::SettingBattleContentId>([&](auto& data) { data.battle_contentid = contentid; });
  messages.TellSettings({.spGaugeUse = Battle::SpGaugeUse,
                         .skillCustomFuncs = Introduce(battle.changeKinds),
                         .conditions = {},
                         .waveMax = 1,
                         .limitTime = {}});
  messages.StartGameState(GameState::Start);
  messages.StartGameState(GameState::Stage);
  messages.StartStageState(GameStageState::Init);
  battle.BringWave();
  battle.UseStartSkills();
  messages.OpenStage();

  constexpr int most = 200; // of turns; parties that heal as much as they strike would fight for ever
  for (int turns = 0; battle.GoOn() == Battle::Waits::ForOrder; turns++) {
    // GoOn plays the turns of side B itself, so `turns` counts those of side A alone. CarryOut
    // acts for the fighter that GoOn has just chosen. From the 201st on, Decide is called instead
    // of giving an order.
    turns < most ? battle.CarryOut(battle.Advise(Battle::UsualMode())) : battle.Decide();
  }
  battle.TellResults(messages);
  messages.Finish();
  return {EndOf(battle, own.userid), recorder.Text()};
}

} // namespace servers
