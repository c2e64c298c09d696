#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "battle/simulator/BattleMessages.h"
#include "data/tables/CardTables.h"
#include "net/action/PacketHub.h"

class InGameCard;
class InGameManager;
class InGamePlayer;

// Plays the action server inside the client, for battles that a script decides. The handlers of the battle send to it
// and hear from it as they would from a server. It answers what starts a battle and its waves; whatever happens in a
// turn the script says, one command after the other, and the player's own choices count for nothing.
class InGameSimulator final : public Pelmo::IPacketClient, private BattleMessages::Sink {
 public:
  struct CardParam {
    GameSide side{};
    int32_t number = 0; // its place in the party, from 1 on
    int32_t wave = 0;   // from 1 on
    int32_t battleCardid = 0;
    int32_t assist1Cardid = 0; // 0 for none
    int32_t assist2Cardid = 0;
    int32_t hp = 0;
    int32_t nextActionTime = 0;
  };
  // What a skill may be aimed at.
  struct SkillTarget {
    GameSide side{};
    int32_t number = 0;
    GameCardSelectSkill command{};
    bool isTension = false;
    SkillTargetType skillTargetType{};
    SkillTargetSide skillTargetSide{};
    SkillTargetSelectType skillTargetSelectType{};
  };
  struct SkillCustomFunc {
    int32_t funcId = 0;
    std::string name;
    BattleParamType battleParam{};
    int32_t value = 0;
    int32_t iconId = 0;
  };
  struct AttackParam {
    InGameCard* card = nullptr; // null while no turn is pending
    int32_t skillIndex = 0;
    bool isTension = false;
  };
  struct DefenceParam {
    InGameCard* card = nullptr;
    int32_t damage = 0; // a heal when it is less than 1
    bool isCritical = false;
    int32_t hpAfter = 0;
  };
  struct BattleParam {
    InGameCard* card = nullptr;
    int32_t funcId = 0;
  };

  // All that the script has set up, and the turn that it puts together.
  struct Parameters {
    std::vector<CardParam> battleCards; // of both sides, in the order of the script
    std::vector<SkillTarget> skillTargets;
    std::vector<SkillCustomFunc> skillCustomFunc;
    int32_t stageid = 0; // 0 for the usual one
    bool isSkipMajorDirection = false;
    bool isHideUI = false;
    bool isPauseRecvActionCanSelect = false; // the player may not choose yet

    AttackParam attack;
    std::vector<DefenceParam> defences;
    std::vector<InGameCard*> deadCards; // those who fall in this turn
    std::vector<BattleParam> battleParams;
    InGameCard* lastAttacker = nullptr; // its player wins when the battle ends

    int32_t offerSkillId = 0;
    std::vector<CommonMsgPackGen::BattleOfferMissionInfo> offerMissions;

    // A wave ends where the numbers of a side stop rising.
    void AddBattleCardParam(GameSide side, int32_t number, int32_t battleCardid, int32_t assist1Cardid,
                            int32_t assist2Cardid);
    // These two are for the card that was added last.
    void SetLastBattleCardParam(int32_t hp, int32_t nextActionTime);
    void SetLastBattleCardSkillTarget(GameCardSelectSkill command, bool isTension, SkillTargetType type,
                                      SkillTargetSide side, SkillTargetSelectType selectType);
    void AddSkillCustomFunc(int32_t funcId, const std::string& name, BattleParamType type, int32_t value,
                            int32_t iconId);
    void AddOfferMission(const std::string& name, int32_t endValue, int32_t tpCharge);
    // The next turn reports it. The index counts from 0 on.
    void UpdateOfferMission(int32_t index, int32_t nowValue, int32_t userid);

    int32_t waveMax() const;
    SkillTarget FindSkillTarget(const InGameCard& card, int32_t skillIndex, bool isTension) const;
    bool isUpdatedOfferMission() const;
    // The blow that leaves the last party without a living card.
    bool IsFinishDefenceParam(const InGameManager& manager, const DefenceParam& defence) const;
    void ResetTurn();
  };
  Parameters parameters;

  // Once a frame.
  void Update() { hub_.Poll(); }

  RoomSvType SvType() const override { return RoomSvType::None; }
  Pelmo::PacketHub& Hub() override { return hub_; }
  bool IsConnected() const override { return true; }
  void SendPacket(const Pelmo::PacketHandler& handler, Pelmo::PacketDataPtr data) override;

  // The commands of scripts. Those that name a card answer at once; a turn is put together first.
  void OnReceiveActionSkillCmd(InGameCard* card, int32_t command, bool isTension);
  void OnReceiveActionDefenceCmd(InGameCard& card, int32_t damage, bool isCritical);
  void OnReceiveActionBattleParam(InGameCard& card, int32_t funcId);
  void OnReceiveActionTurnCmd(); // plays it
  void OnReceiveActionNextActionTime(InGameCard& card, int32_t nextActionTime);
  void OnReceiveActionTp(int32_t tp);
  void OnReceiveActionSp(InGameCard& card, int32_t sp);
  void OnReceiveActionCanSelect(); // nothing when an enemy acts next
  void OnReceiveStateNextWave();
  void OnReceiveOfferStart(int32_t type, int32_t skillid);
  void OnReceiveOfferAction();
  void OnReceiveStateResult();

 private:
  void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override;

  void OnReceiveMsgPack(const Pelmo::PacketHandler& handler, const Pelmo::IPacketData& data);
  void OnFinishGameState(GameState state);
  ActionsvPlayerMsgPackGen::Player CreatePlayer(GameSide side) const;
  void RecvPacketNextWave();
  CommonMsgPackGen::SkillTargetInfo CreateSkillTargetInfo(const InGameCard& card, int32_t skillIndex,
                                                          bool isTension) const;

  void RecvPackDefence(const DefenceParam& defence);
  void RecvBattleParam(const BattleParam& param);
  void RecvPacketUpdateOfferMission();
  void UpdateOfferGauge(int32_t now, int32_t max);
  void RecvPacketUpdateResult(const InGamePlayer* player);
  std::vector<int32_t> TargetObjids() const;

  Pelmo::PacketHub hub_{*this};
  BattleMessages messages_{*this};
};

// What the script of a battle has set up; the usual where none plays it.
namespace InGameExtension {

bool IsSkipMajorDirection(const InGameManager& manager);
bool IsHideUI(const InGameManager& manager);
bool IsPauseRecvActionCanSelect(const InGameManager& manager);
int32_t GetStageID(const InGameManager& manager, int32_t wave);

} // namespace InGameExtension
