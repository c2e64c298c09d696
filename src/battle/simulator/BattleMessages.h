#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "net/action/messages/ActionsvGameMsgPackGen.h"
#include "net/action/messages/ActionsvPlayerMsgPackGen.h"
#include "net/action/messages/ActionsvUserMsgPackGen.h"

// Tells clients what happens in a battle, in the order that they rely on: what a hit leaves of a card comes before the
// hit, and whatever begins comes together with its end. Who decides the battle, a script or a server, calls these, and
// says where the messages go.
class BattleMessages {
 public:
  using GameGen = ActionsvGameMsgPackGen;
  using PlayerGen = ActionsvPlayerMsgPackGen;
  using CardGen = ActionsvCardMsgPackGen;
  using UserGen = ActionsvUserMsgPackGen;
  using CardParam = CardGen::CardParam;
  using Params = std::vector<CommonMsgPackGen::BattleParam>;

  static constexpr int32_t GameId = 1;

  class Sink {
   public:
    virtual void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) = 0;

   protected:
    ~Sink() = default;
  };

  explicit BattleMessages(Sink& sink) : sink_(sink) {}

  // Any other message. `fill` gets a fresh record.
  template <class T>
  void Tell(PacketOwnerType ownerType, int32_t ownerId, const auto& fill) {
    T* record = T::Get();
    Pelmo::PacketDataPtr data(record);
    fill(*record);
    sink_.TakeMessage({T::INDEX, ownerType, ownerId}, std::move(data));
  }
  template <class T>
  void Tell(PacketOwnerType ownerType, int32_t ownerId) {
    Tell<T>(ownerType, ownerId, [](T&) {});
  }
  template <class T>
  void TellGame(const auto& fill) {
    Tell<T>(PacketOwnerType::Game, GameId, fill);
  }
  template <class T>
  void TellGame() {
    Tell<T>(PacketOwnerType::Game, GameId);
  }
  // A card or a player.
  template <class T>
  void TellObject(int32_t objid, const auto& fill) {
    Tell<T>(PacketOwnerType::Object, objid, fill);
  }
  template <class T>
  void TellObject(int32_t objid) {
    Tell<T>(PacketOwnerType::Object, objid);
  }

  // Before the battle.
  struct Settings {
    int32_t spGaugeUse = 1000;
    int32_t actionSelectTimeMsec = 20000;
    std::vector<CommonMsgPackGen::SkillCustomFuncCsvInfo> skillCustomFuncs;
    std::vector<GameGen::BattleRegulationConditionInfo> conditions; // of a competition
    int32_t gameTime = 0;                                           // seconds
    int32_t waveMax = 0;
    int32_t waveNow = 0;
    std::vector<int32_t> limitTime;
  };
  void TellSettings(const Settings& settings);
  void StartGameState(GameState state);
  void StartStageState(GameStageState state);

  // The cards come onto the field.
  struct Arrival {
    int32_t objid;
    CardParam param; // as it was
    bool isBoss = false;
  };
  void BringWave(int32_t wave, const std::vector<Arrival>& arrivals);
  void MoveCard(int32_t objid, CardParam param, GameCardPlace place);
  void OpenStage(); // the client has shown the wave

  struct Choice {
    std::vector<CommonMsgPackGen::SkillTargetInfo> skills;
    std::vector<CommonMsgPackGen::SkillTargetInfo> tensionSkills;
    int32_t selectEndTime = 0; // in game time; 0 for no limit
  };
  void OfferChoice(int32_t objid, const Choice& choice);

  // One card's turn: its skill, then whatever the skill does, then the end with those who fell.
  struct Skill {
    int32_t skillid = 0;
    int32_t skillIndex = 0;
    bool isTension = false;
    std::vector<int32_t> targetObjids;
    bool isSpecial = false; // shown in short where the player wishes it, or somebody else's card uses it
  };
  struct Fallen {
    int32_t objid;
    int32_t hpMax;
  };
  void BeginTurn(int32_t objid, const Skill& skill);
  // An offer that the turn has fired is told by `offer`.
  void EndTurn(const std::vector<Fallen>& fallen, const std::function<void()>& offer = {});
  void TellFallen(const std::vector<Fallen>& fallen);

  struct Hit {
    int32_t objid = 0;
    int32_t damage = 0; // a heal when it is less than 1
    int32_t hpAfter = 0;
    int32_t hpMax = 0;
    ElementResult elementResult{};
    bool isCritical = false;
    bool isFinish = false;     // it ends the battle
    bool isAdditional = false; // to the skill's own blow, from which the target still reels
    int32_t attackerObjid = 0;
    ElementType attackerElement{};
  };
  void ShowHit(const Hit& hit);
  // A parameter has changed; then all those of the card that are changed now.
  void ShowBuff(int32_t objid, const CardGen::ActionBattleParam& change, const Params& params) {
    ShowParam<CardGen::ActionParamBuff>(objid, change, params);
  }
  void ShowDebuff(int32_t objid, const CardGen::ActionBattleParam& change, const Params& params) {
    ShowParam<CardGen::ActionParamDebuff>(objid, change, params);
  }

  void UpdateHp(int32_t objid, int32_t hpNow, int32_t hpMax);
  void UpdateSp(int32_t objid, int32_t spNow, int32_t spMax);
  void UpdateTp(int32_t playerObjid, int32_t tpNow, int32_t tpMax, bool isShown = false);
  void UpdateTimeline(int32_t objid, int32_t nextActionTime, int32_t actionOrder);

  // After the results of the players.
  void Finish();

 private:
  template <class Change>
  void ShowParam(int32_t objid, const CardGen::ActionBattleParam& change, const Params& params) {
    TellObject<Change>(objid, [&](auto& data) { data.battle_param = change; });
    TellObject<CardGen::UpdateBattleParam>(objid, [&](auto& data) { data.battle_params = params; });
  }
  void StartPlayState(GamePlayState state);
  void EndPlayState(GamePlayState state);

  Sink& sink_;
};
