/*
 * Describes the messages about a battle as a whole. Notices tell its clock, waves, offers,
 * settings and states; a Request asks for something, and its Response has the next number. States
 * come on four levels, game, stage, step and action: for each a Start notice names the state, and
 * a Finish request reports it done and gets a response. ComebackState gathers these four for
 * somebody who returns. The play state has only notices for start and end.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/action/messages/CommonMsgPackGen.h"
#include "records/enums/BattleCards.h"

// What concerns a battle as a whole: its states, clock, waves, offers, settings and end. Their owner id is 1.
// Messages that begin and end something come in pairs, and the second is sent together with the first.
struct ActionsvGameMsgPackGen {
  // One condition and its value; SettingBattleRegulationCondition sends a list of them, so several
  // can apply at once.
  struct BattleRegulationConditionInfo {
    BattleRegulationConditionType type{};
    int32_t value = 0;
    DESCRIBE(BattleRegulationConditionInfo, type, value)
  };

  struct UpdateGameTime : Pelmo::PoolableMsgPackData<UpdateGameTime> {
    int32_t start_time = 0;
    int32_t now_time = 0; // seconds
    MESSAGE(UpdateGameTime, 10002, Notice, Battle, Instant, start_time, now_time)
  };

  struct UpdateLimitTime : Pelmo::PoolableMsgPackData<UpdateLimitTime> {
    // A point in time, not a length: with a limit of 1000060 at Unix time 1000000 there are 60
    // seconds left. Test for 0 first, or no limit looks like one long past, and make sure that the
    // list is not empty.
    std::vector<int32_t> limit_time; // the first one counts: Unix time, 0 for no limit
    MESSAGE(UpdateLimitTime, 10003, Notice, Battle, Instant, limit_time)
  };

  // Only one of the counts is a limit; the others are negative.
  struct UpdateLimitActionCount : Pelmo::PoolableMsgPackData<UpdateLimitActionCount> {
    // For example -1, 20, -1, -1 limits the allies to 20 actions. The defaults are 0, which is not
    // negative, so a sender must set all four.
    int32_t all_count = 0;
    int32_t ally_count = 0;
    int32_t enemy_count = 0;
    int32_t enemy_boss_count = 0;
    MESSAGE(UpdateLimitActionCount, 10004, Notice, Battle, Instant, all_count, ally_count, enemy_count,
            enemy_boss_count)
  };

  // The present wave and the number of waves come in separate messages; whoever shows both has to
  // keep the last of each.
  struct UpdateWaveCountNow : Pelmo::PoolableMsgPackData<UpdateWaveCountNow> {
    int32_t wave_count_now = 0;
    MESSAGE(UpdateWaveCountNow, 10010, Notice, Battle, Instant, wave_count_now)
  };

  struct UpdateWaveCountMax : Pelmo::PoolableMsgPackData<UpdateWaveCountMax> {
    int32_t wave_count_max = 0;
    MESSAGE(UpdateWaveCountMax, 10011, Notice, Battle, Instant, wave_count_max)
  };

  // Carries no number; that is in UpdateWaveCountNow.
  struct NextWave : Pelmo::PoolableMsgPackData<NextWave> {
    MESSAGE(NextWave, 10012, Notice, Battle, Instant)
  };

  struct UpdateTotalDamage : Pelmo::PoolableMsgPackData<UpdateTotalDamage> {
    // 64 bits, as a sum may pass 2147483647, the most that the int32_t dmg of a single hit can
    // hold.
    int64_t total_damage = 0;
    MESSAGE(UpdateTotalDamage, 10015, Notice, Battle, Instant, total_damage)
  };

  // The battle plays itself as the player has chosen, or no more.
  struct ChangeAutoMode : Pelmo::PoolableMsgPackData<ChangeAutoMode> {
    // The settings below are in the message for either value of the flag.
    int8_t is_auto = 0;
    GameAutoModeTarget target_mode{};
    // These four have the same type, so only their order in the list below keeps them apart;
    // swapped names would compile.
    GameAutoModeSkill assist{};
    GameAutoModeSkill special{};
    GameAutoModeSkill tension_normal{};
    GameAutoModeSkill tension_special{};
    MESSAGE(ChangeAutoMode, 10020, Request, Battle, Instant, is_auto, target_mode, assist, special, tension_normal,
            tension_special)
  };

  // Answers with the flag alone: no CommonMsgPackGen::Res, and the settings are not repeated.
  struct ChangeAutoModeRes : Pelmo::PoolableMsgPackData<ChangeAutoModeRes> {
    int8_t is_auto = 0;
    MESSAGE(ChangeAutoModeRes, 10021, Response, Battle, Instant, is_auto)
  };

  // Uses the enum GameAutoMode, not the is_auto flag of the messages around it.
  struct UpdateAutoMode : Pelmo::PoolableMsgPackData<UpdateAutoMode> {
    GameAutoMode auto_mode{};
    MESSAGE(UpdateAutoMode, 10022, Notice, Battle, Instant, auto_mode)
  };

  // A Notice with only the flag; the chosen settings are not in it.
  struct ComebackIsAutoMode : Pelmo::PoolableMsgPackData<ComebackIsAutoMode> {
    int8_t is_auto = 0;
    MESSAGE(ComebackIsAutoMode, 10023, Notice, Battle, Instant, is_auto)
  };

  // Has the same fields in the same order as ChangeAutoMode, but a number and a response of its
  // own. A setting added to one is not in the other by itself.
  struct PredictChangeAutoMode : Pelmo::PoolableMsgPackData<PredictChangeAutoMode> {
    int8_t is_auto = 0;
    GameAutoModeTarget target_mode{};
    GameAutoModeSkill assist{};
    GameAutoModeSkill special{};
    GameAutoModeSkill tension_normal{};
    GameAutoModeSkill tension_special{};
    MESSAGE(PredictChangeAutoMode, 10024, Request, Battle, Instant, is_auto, target_mode, assist, special,
            tension_normal, tension_special)
  };

  // Built like ChangeAutoModeRes; only the type tells which request is answered.
  struct PredictChangeAutoModeRes : Pelmo::PoolableMsgPackData<PredictChangeAutoModeRes> {
    int8_t is_auto = 0;
    MESSAGE(PredictChangeAutoModeRes, 10025, Response, Battle, Instant, is_auto)
  };

  struct UpdateOfferGauge : Pelmo::PoolableMsgPackData<UpdateOfferGauge> {
    std::vector<CommonMsgPackGen::BattleOfferGaugeInfo> gauges;
    MESSAGE(UpdateOfferGauge, 10030, Notice, Battle, Instant, gauges)
  };

  struct UpdateOfferSkill : Pelmo::PoolableMsgPackData<UpdateOfferSkill> {
    std::vector<CommonMsgPackGen::BattleOfferSkillInfo> skills;
    MESSAGE(UpdateOfferSkill, 10031, Notice, Battle, Instant, skills)
  };

  // Brings the simple form of the missions; StartOfferMission has BattleOfferMissionInfo instead.
  struct UpdateBattleOfferMissionSimpleInfo : Pelmo::PoolableMsgPackData<UpdateBattleOfferMissionSimpleInfo> {
    std::vector<CommonMsgPackGen::BattleOfferMissionSimpleInfo> missions;
    MESSAGE(UpdateBattleOfferMissionSimpleInfo, 10032, Notice, Battle, Instant, missions)
  };

  struct SettingLogicVersion : Pelmo::PoolableMsgPackData<SettingLogicVersion> {
    int32_t version = 0;
    MESSAGE(SettingLogicVersion, 10050, Notice, Battle, Instant, version)
  };

  struct SettingGameSpGauge : Pelmo::PoolableMsgPackData<SettingGameSpGauge> {
    int32_t gauge_use = 0; // what one use of the gauge takes
    MESSAGE(SettingGameSpGauge, 10051, Notice, Battle, Instant, gauge_use)
  };

  struct SettingGameActionSelectTime : Pelmo::PoolableMsgPackData<SettingGameActionSelectTime> {
    // Milliseconds, unlike the clock of UpdateGameTime, which counts seconds.
    int32_t msec = 0;
    MESSAGE(SettingGameActionSelectTime, 10052, Notice, Battle, Instant, msec)
  };

  // Sends the whole list of conditions in one message.
  struct SettingBattleRegulationCondition : Pelmo::PoolableMsgPackData<SettingBattleRegulationCondition> {
    std::vector<BattleRegulationConditionInfo> infos;
    MESSAGE(SettingBattleRegulationCondition, 10053, Notice, Battle, Instant, infos)
  };

  struct SettingBattleContentId : Pelmo::PoolableMsgPackData<SettingBattleContentId> {
    int32_t battle_contentid = 0;
    MESSAGE(SettingBattleContentId, 10054, Notice, Battle, Instant, battle_contentid)
  };

  struct SettingGameActionSelectTimeOverCount : Pelmo::PoolableMsgPackData<SettingGameActionSelectTimeOverCount> {
    // Test for 0 before comparing: a count of 0 would otherwise already have reached the limit.
    int32_t timeover_count = 0; // 0 for any number
    MESSAGE(SettingGameActionSelectTimeOverCount, 10055, Notice, Battle, Instant, timeover_count)
  };

  // The func_id in the battle messages of a card refers to these entries, so they must be known
  // before such an id can be looked up. 0 refers to none of them.
  struct SettingSkillCustomFuncCsv : Pelmo::PoolableMsgPackData<SettingSkillCustomFuncCsv> {
    std::vector<CommonMsgPackGen::SkillCustomFuncCsvInfo> csv_skill_custom_funcs;
    MESSAGE(SettingSkillCustomFuncCsv, 10070, Notice, Battle, Instant, csv_skill_custom_funcs)
  };

  // Begins with a small letter, unlike the other messages; MESSAGE and MESSAGE_GROUP need the very
  // same spelling.
  struct noticeGameLog : Pelmo::PoolableMsgPackData<noticeGameLog> {
    std::string log;
    MESSAGE(noticeGameLog, 10900, Notice, Battle, Instant, log)
  };

  struct StartOfferMission : Pelmo::PoolableMsgPackData<StartOfferMission> {
    std::vector<CommonMsgPackGen::BattleOfferMissionInfo> missions;
    MESSAGE(StartOfferMission, 10200, Notice, Battle, Instant, missions)
  };

  // Gives only ids, so what a mission was must be kept from before.
  struct EndOfferMission : Pelmo::PoolableMsgPackData<EndOfferMission> {
    std::vector<int32_t> gen_ids;
    MESSAGE(EndOfferMission, 10201, Notice, Battle, Instant, gen_ids)
  };

  // The offer skill of a side, until ActionEndOffer.
  struct ActionOffer : Pelmo::PoolableMsgPackData<ActionOffer> {
    // Says whose skill it is, since the owner id of these messages is 1 and names no player.
    int32_t userid = 0;
    int32_t skillid = 0;
    std::vector<int32_t> target_objids;
    MESSAGE(ActionOffer, 10210, Notice, Battle, Instant, userid, skillid, target_objids)
  };

  // Repeats nothing of the ActionOffer that it ends; a receiver has to remember it.
  struct ActionEndOffer : Pelmo::PoolableMsgPackData<ActionEndOffer> {
    MESSAGE(ActionEndOffer, 10211, Notice, Battle, Instant)
  };

  // The outermost of the four levels. The next three repeat its pattern of Start, Finish and
  // response with other enums.
  struct StartGameState : Pelmo::PoolableMsgPackData<StartGameState> {
    GameState game_state{};
    MESSAGE(StartGameState, 10100, Notice, Battle, Instant, game_state)
  };

  // The client has shown what belongs to the state.
  struct FinishGameState : Pelmo::PoolableMsgPackData<FinishGameState> {
    // The state that is now finished, not the one to come.
    GameState game_state{};
    MESSAGE(FinishGameState, 10101, Request, Battle, Instant, game_state)
  };

  // Carries only the result and not the state, so the asker must know which request it belongs to.
  struct FinishGameStateRes : Pelmo::PoolableMsgPackData<FinishGameStateRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(FinishGameStateRes, 10102, Response, Battle, Instant, res)
  };

  // The second level, inside a GameState.
  struct StartGameStageState : Pelmo::PoolableMsgPackData<StartGameStageState> {
    GameStageState stage_state{};
    MESSAGE(StartGameStageState, 10103, Notice, Battle, Instant, stage_state)
  };

  // Reports the stage state only; the game state around it has its own request.
  struct FinishGameStageState : Pelmo::PoolableMsgPackData<FinishGameStageState> {
    GameStageState stage_state{};
    MESSAGE(FinishGameStageState, 10104, Request, Battle, Instant, stage_state)
  };

  struct FinishGameStageStateRes : Pelmo::PoolableMsgPackData<FinishGameStageStateRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(FinishGameStageStateRes, 10105, Response, Battle, Instant, res)
  };

  // The third level. Its three messages are numbered 10106 to 10108.
  struct StartGameStepState : Pelmo::PoolableMsgPackData<StartGameStepState> {
    GameStepState step_state{};
    MESSAGE(StartGameStepState, 10106, Notice, Battle, Instant, step_state)
  };

  // Goes with StartGameStepState and is answered by FinishGameStepStateRes.
  struct FinishGameStepState : Pelmo::PoolableMsgPackData<FinishGameStepState> {
    GameStepState step_state{};
    MESSAGE(FinishGameStepState, 10107, Request, Battle, Instant, step_state)
  };

  struct FinishGameStepStateRes : Pelmo::PoolableMsgPackData<FinishGameStepStateRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(FinishGameStepStateRes, 10108, Response, Battle, Instant, res)
  };

  // The innermost level. GameActionState is the state of the battle; that of a single card is a
  // GameCardActionState.
  struct StartGameActionState : Pelmo::PoolableMsgPackData<StartGameActionState> {
    GameActionState action_state{};
    MESSAGE(StartGameActionState, 10109, Notice, Battle, Instant, action_state)
  };

  // The last of the four Finish requests; the play state below has none.
  struct FinishGameActionState : Pelmo::PoolableMsgPackData<FinishGameActionState> {
    GameActionState action_state{};
    MESSAGE(FinishGameActionState, 10110, Request, Battle, Instant, action_state)
  };

  struct FinishGameActionStateRes : Pelmo::PoolableMsgPackData<FinishGameActionStateRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(FinishGameActionStateRes, 10111, Response, Battle, Instant, res)
  };

  // Both its start and its end are notices, so the client reports nothing back.
  struct StartGamePlayState : Pelmo::PoolableMsgPackData<StartGamePlayState> {
    GamePlayState play_state{};
    MESSAGE(StartGamePlayState, 10112, Notice, Battle, Instant, play_state)
  };

  // Names the state again, so it can be matched to its start without remembering.
  struct EndGamePlayState : Pelmo::PoolableMsgPackData<EndGamePlayState> {
    GamePlayState play_state{};
    MESSAGE(EndGamePlayState, 10113, Notice, Battle, Instant, play_state)
  };

  // Tells the end of the battle with a result. In spite of its name it is a Notice and not a
  // Request like FinishGameState.
  struct Finish : Pelmo::PoolableMsgPackData<Finish> {
    CommonMsgPackGen::Res res;
    MESSAGE(Finish, 10150, Notice, Battle, Instant, res)
  };

  // Needs no fields: who gives up is not in the message, and the battle is the one the owner id
  // stands for.
  struct Giveup : Pelmo::PoolableMsgPackData<Giveup> {
    MESSAGE(Giveup, 10151, Request, Battle, Instant)
  };

  struct GiveupRes : Pelmo::PoolableMsgPackData<GiveupRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(GiveupRes, 10152, Response, Battle, Instant, res)
  };

  // Like Giveup a request without fields, but answered by SkipGameRes.
  struct SkipGame : Pelmo::PoolableMsgPackData<SkipGame> {
    MESSAGE(SkipGame, 10153, Request, Battle, Instant)
  };

  struct SkipGameRes : Pelmo::PoolableMsgPackData<SkipGameRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(SkipGameRes, 10154, Response, Battle, Instant, res)
  };

  // Everything up to EndAction is one action.
  struct BeginAction : Pelmo::PoolableMsgPackData<BeginAction> {
    MESSAGE(BeginAction, 10160, Notice, Battle, Instant)
  };

  // Has no fields; it belongs to the BeginAction before it.
  struct EndAction : Pelmo::PoolableMsgPackData<EndAction> {
    MESSAGE(EndAction, 10161, Notice, Battle, Instant)
  };

  // Brackets what a trigger sets off, with numbers of its own, so it can be told from BeginAction.
  struct BeginActionTrigger : Pelmo::PoolableMsgPackData<BeginActionTrigger> {
    MESSAGE(BeginActionTrigger, 10162, Notice, Battle, Instant)
  };

  struct EndActionTrigger : Pelmo::PoolableMsgPackData<EndActionTrigger> {
    MESSAGE(EndActionTrigger, 10163, Notice, Battle, Instant)
  };

  // Brackets a comeback. What state the battle is in is told by ComebackState.
  struct BeginComeback : Pelmo::PoolableMsgPackData<BeginComeback> {
    MESSAGE(BeginComeback, 10164, Notice, Battle, Instant)
  };

  struct EndComeback : Pelmo::PoolableMsgPackData<EndComeback> {
    MESSAGE(EndComeback, 10165, Notice, Battle, Instant)
  };

  // Only the beginning names the area; EndEffectArea does not repeat it, so it must be kept until
  // then.
  struct BeginEffectArea : Pelmo::PoolableMsgPackData<BeginEffectArea> {
    SkillEffectArea effect_area{};
    MESSAGE(BeginEffectArea, 10166, Notice, Battle, Instant, effect_area)
  };

  struct EndEffectArea : Pelmo::PoolableMsgPackData<EndEffectArea> {
    MESSAGE(EndEffectArea, 10167, Notice, Battle, Instant)
  };

  // Where the battle stands for somebody who comes back.
  struct ComebackState : Pelmo::PoolableMsgPackData<ComebackState> {
    // From the widest level to the narrowest, each state with a flag whether it is finished. All
    // four are needed, since a state can be finished on one level and not on another. The play
    // state is not among them.
    GameState game_state{};
    bool game_state_finished = false;
    GameStageState stage_state{};
    bool stage_state_finished = false;
    GameStepState step_state{};
    bool step_state_finished = false;
    GameActionState action_state{};
    bool action_state_finished = false;
    MESSAGE(ComebackState, 10190, Notice, Battle, Instant, game_state, game_state_finished, stage_state,
            stage_state_finished, step_state, step_state_finished, action_state, action_state_finished)
  };
};
// Lists the message structs in the order of declaration: StartGameState, 10100, comes after
// ActionEndOffer, 10211. BattleRegulationConditionInfo is missing because it is only a part of a
// message.
MESSAGE_GROUP(ActionsvGame, UpdateGameTime, UpdateLimitTime, UpdateLimitActionCount, UpdateWaveCountNow,
              UpdateWaveCountMax, NextWave, UpdateTotalDamage, ChangeAutoMode, ChangeAutoModeRes, UpdateAutoMode,
              ComebackIsAutoMode, PredictChangeAutoMode, PredictChangeAutoModeRes, UpdateOfferGauge, UpdateOfferSkill,
              UpdateBattleOfferMissionSimpleInfo, SettingLogicVersion, SettingGameSpGauge, SettingGameActionSelectTime,
              SettingBattleRegulationCondition, SettingBattleContentId, SettingGameActionSelectTimeOverCount,
              SettingSkillCustomFuncCsv, noticeGameLog, StartOfferMission, EndOfferMission, ActionOffer, ActionEndOffer,
              StartGameState, FinishGameState, FinishGameStateRes, StartGameStageState, FinishGameStageState,
              FinishGameStageStateRes, StartGameStepState, FinishGameStepState, FinishGameStepStateRes,
              StartGameActionState, FinishGameActionState, FinishGameActionStateRes, StartGamePlayState,
              EndGamePlayState, Finish, Giveup, GiveupRes, SkipGame, SkipGameRes, BeginAction, EndAction,
              BeginActionTrigger, EndActionTrigger, BeginComeback, EndComeback, BeginEffectArea, EndEffectArea,
              ComebackState)
