#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "battle/state/InGameCard.h"
#include "battle/state/InGameSkillChooseTargetCache.h"
#include "engine/math/Color.h"
#include "net/action/messages/ActionsvPlayerMsgPackGen.h"

class IInGamePlayerServer;
class InGameBattleOffer;

// One who takes part in a battle: the own player, a teammate, an opponent, or the enemies that the server plays. It
// appears with its first Pop; before that its record is empty.
class InGamePlayer final : public engine::Tracked, public InGameObjectInterface {
 public:
  using Player = ActionsvPlayerMsgPackGen::Player;

  InGamePlayer(InGameManager& manager, int32_t objid) : manager(manager), objid_(objid) {}
  ~InGamePlayer() override;

  InGameManager& manager;
  engine::Ref<IInGamePlayerServer> handler;    // null once the player has left
  Kavik::Collections::List<InGameCard*> cards; // in the order of the records
  InGameCard* selectCard = nullptr;            // whose skill is being chosen
  InGameCard* actionCard = nullptr;
  InGameCard* latestActionCard = nullptr;
  InGameSkillChooseTargetCache chooseTargetCache;
  Player cache; // what the server told
  int32_t selectTimeOverCount = 0;

  // How the battle went, for the result pages.
  struct Result {
    int32_t attackCtb = 0;
    int32_t offerCtb = 0;
    int32_t bossHpPer = 0;
    std::string battleRank;
    int64_t totalDamage = 0;
    int64_t attackDamage = 0;
    int32_t actionCount = 0;
  };
  Result resultInfo;

  ObjectType objType() const override { return ObjectType::Player; }
  int32_t objid() const override { return objid_; }
  bool isPopped() const { return isPopped_; }
  int32_t userid() const { return cache.userid; }
  const std::string& name() const { return cache.name; }
  GameSide side() const { return cache.side; }
  GameResult result() const { return cache.param.result; }
  int32_t finisherObjid() const { return cache.param.result_finisher_objid; }
  std::pair<int32_t, int32_t> tensionPoint() const { return {cache.param.tp_now, cache.param.tp_max}; }

  // Seen from the own player.
  bool isSelf() const;
  bool isFriendSide() const;
  bool isTeammate() const { return !isSelf() && isFriendSide(); }
  bool IsEnemyNpc() const; // played by the server
  InGame::RelativeSide GetRelativeSide(const InGamePlayer& other) const;

  // How a teammate is shown; false for all others.
  bool isEnabledLeaderOnly() const;
  bool isEnabledSingleChara() const;
  bool isEnabledActionOrder() const;

  // Of enemies only those on the field: it changes with the wave.
  const Kavik::Collections::List<InGameCard*>& party();
  void UpdateParty() { partyCache_.reset(); }
  int32_t partyNum();
  int32_t GetPartyObjectNum(); // models on the stage
  InGameCard* leaderCard() { return party().Front(); }
  InGameCard* GetCardFromPartyIndex(int32_t index);
  int32_t GetPosIndex(const InGameCard* target) const;
  InGameCard* GetNextActionCard() const; // null when none is on the field
  int32_t GetNextActionTime(int32_t error) const;
  int32_t GetActionOrder(const InGameCard* target) const; // how many act before it
  InGameCard* GetActorCard(InGameCard* card);
  InGameCard* GetSingleActorCard();
  InGameCard* activeCard() const { return actionCard ? actionCard : selectCard; }
  bool checkHasCard(const InGameCard* card) const; // or null
  bool isDead();

  int32_t teammateNumber(); // among the teammates, from 0 on
  int32_t GetFriendSideColorIndex() { return isSelf() ? 0 : teammateNumber() + 1; }
  int32_t GetStampViewIndex() { return isFriendSide() ? GetFriendSideColorIndex() : -1; }
  engine::Color GetPlayerColor();
  engine::Color GetPlayerNameColor();
  InGameBattleOffer* battleOffer() const;

  void OnFinalize();
  void OnReady();                            // to fight
  void OnChangeSelectCard(InGameCard* card); // null for none
  void OnChangeActionCard(InGameCard* card);
  void OnAddSkillTarget();
  void OnRemoveSkillTarget();

  void OnRecvPop(const Player& record);
  void OnRecvOut();
  void OnRecvUpdateResult(GameResult result, int32_t finisherObjid, Result info);
  void OnRecvUpdateTp(int32_t tpNow, int32_t tpMax, bool isSilent);
  void OnRecvActionSelectTimeOver();

  // Who acts for the whole party when the offer of its side is fired; null when nobody can.
  InGameCard* ChooseOfferCard();

 private:
  bool IsTeammateShownAs(bool (*fits)(InGame::PlayerCharaViewType type)) const;

  const int32_t objid_;
  bool isPopped_ = false;
  int32_t teammateNumber_ = -1;
  std::vector<std::unique_ptr<InGameCard>> ownedCards_;
  std::optional<Kavik::Collections::List<InGameCard*>> partyCache_;
};
