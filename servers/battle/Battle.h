#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Changes.h"
#include "Fighter.h"
#include "Offer.h"
#include "battle/simulator/BattleMessages.h"
#include "servers/Chance.h"

namespace servers {

// What a card is to do.
struct Order {
  GameCardSelectSkill command = GameCardSelectSkill::Attack;
  bool isTension = false;
  int32_t target = 0; // an enemy's objid, for skills that need one
};

constexpr GameSide Other(GameSide side) {
  return side == GameSide::A ? GameSide::B : GameSide::A;
}

// A battle by the rules of content/tables/BALANCE.md, told as it goes. It knows nothing of connections and clocks: who
// runs it asks what it waits for, and lets a card act.
class Battle {
 public:
  static constexpr int32_t SpGaugeUse = 200; // what one special skill takes, as the gauge shows it

  enum class Waits { ForWave, ForOrder, ForNobody };

  struct DamageRank {
    std::string name;
    int64_t damage = 0; // of all players
  };

  // How the players' side did, for sub-goals and results.
  struct Record {
    int32_t actions = 0;
    int32_t specials = 0;
    int32_t assists = 0;
    int32_t fallen = 0;
  };

  Battle(Chance& chance, BattleMessages::Sink& sink) : chance_(chance), messages_(sink) {}

  // Before the battle.
  Side& Add(GameSide side, int32_t userid, const std::string& name, std::vector<Fighter> party, int32_t rank = 0);
  void Remove(int32_t userid);

  Offer offer;                   // of the players' side
  bool isBetweenPlayers = false; // the other side has a player's cards too, who is away
  int32_t turnMax = 0;           // it is over after so many turns of each player's cards; 0 for as many as it takes
  bool isEndless = false;        // the boss never falls: all that counts is the damage
  std::vector<DamageRank> damageRanks; // that an endless battle may reach, the best one first
  std::vector<ChangeKind> changeKinds; // that players are told of

  const std::vector<Side>& Sides() const { return sides_; }
  std::vector<const Fighter*> FightersOf(const Side& side) const;
  ActionsvPlayerMsgPackGen::Player RecordOf(const Side& side) const; // with its cards as they are now
  int32_t WaveNow() const { return waveNow_; }
  int32_t WaveMax() const { return waveMax_; }
  const Record& Totals() const { return record_; }
  const Fighter* Find(int32_t objid) const;

  // The next enemies come onto the field.
  void BringWave();
  // What the cards do when the battle begins.
  void UseStartSkills();
  // Players see which skill each enemy is about to use.
  void TellPlans(BattleMessages messages) const;
  // Who comes back has missed which of the enemies is the boss.
  void TellBoss(BattleMessages messages) const;
  // Where turns are limited, players see how many are left.
  void TellTurnsLeft(BattleMessages messages) const;
  // Of an endless battle, which is all about it.
  void TellTotalDamage(BattleMessages messages) const;
  // Lets the enemies act until a player's card may, the wave is over or the battle.
  Waits GoOn();
  // Whose turn it is while the battle waits for an order.
  const Fighter* Actor() const { return actor_; }

  BattleMessages::Choice ChoiceOf(const Fighter& fighter) const;
  bool CanCarryOut(const Order& order) const { return actor_ && CanCarryOut(*actor_, order); }
  void CarryOut(const Order& order);
  // What somebody would do who looks at the screen, in the way that the player has set for auto play.
  Order Advise(const ActionsvGameMsgPackGen::ChangeAutoMode& mode) const { return Advise(*actor_, mode); }
  static ActionsvGameMsgPackGen::ChangeAutoMode UsualMode();

  // The same for a card whose turn is still to come, such as the user's next one; null when none of them can fight.
  const Fighter* NextOf(int32_t userid) const;
  bool CanCarryOut(const Fighter& fighter, const Order& order) const;
  Order Advise(const Fighter& fighter, const ActionsvGameMsgPackGen::ChangeAutoMode& mode) const;

  // What developers send, such as "/hp_per 30001 50". False when it can't be done.
  using Words = std::vector<std::string_view>;
  bool Obey(std::string_view command);

  // None while they fight.
  GameResult ResultOf(int32_t userid) const;
  // The same, but whoever has left after all their cards had fallen shares what the others reach.
  GameResult OutcomeFor(int32_t userid) const;
  // Their cards go on without them.
  void GiveUp(int32_t userid);
  // Nobody is left who fights.
  void Abandon() { End(GameResult::Lose); }
  // Neither side can win: it goes to who has the greater share of their HP left.
  void Decide() { End(HpShareOf(GameSide::A) > HpShareOf(GameSide::B) ? GameResult::Win : GameResult::Lose); }
  double HpShareOf(GameSide side) const;
  void TellResults(BattleMessages& messages) const;
  // A player's shares in percent.
  struct Contribution {
    int32_t attack = 0;
    int32_t offer = 0;
  };
  Contribution ContributionOf(const Side& side) const;
  int64_t TotalDamage() const;      // of all players
  std::string RankOfDamage() const; // none where there are no such ranks

 private:
  using Fighters = std::vector<Fighter*>;

  Side& SideOf(const Fighter& fighter);
  const Side& SideOf(const Fighter& fighter) const;
  bool IsNpc(const Fighter& fighter) const { return fighter.record.side == GameSide::B && !isBetweenPlayers; }
  Fighters Working(GameSide side) { return Changeable(std::as_const(*this).Working(side)); }
  std::vector<const Fighter*> Working(GameSide side) const;
  Fighter* Changeable(const Fighter* fighter); // null stays null
  Fighters Changeable(const std::vector<const Fighter*>& fighters);
  int32_t BossHpLeft() const;
  // Whom their rivals can aim at: whoever provokes them is the only target.
  std::vector<const Fighter*> TargetsOn(GameSide side) const;
  std::vector<const Fighter*> TargetsOf(const Fighter& actor, EffectTarget target, const Fighter* chosen) const;
  std::vector<int32_t> TargetIdsOf(const Fighter& actor, const BattleSkill& skill, const Fighter* chosen) const;
  double FallenFriendsOf(const Fighter& actor) const;
  double WorstHealedBy(const Fighter& actor, const SkillEffect& effect) const;
  bool IsOfUse(const Fighter& actor, const SkillEffect& effect) const;
  bool IsUsable(const Fighter& fighter, GameCardSelectSkill command) const;
  void AimAtPlayers(CommonMsgPackGen::SkillTargetSelect& select) const;
  Order AdviseEnemy(const Fighter& enemy);
  GameCardSelectSkill CommandOf(const Fighter& enemy) const;
  void Act(Fighter& actor, const Order& order);
  void Apply(Fighter& actor, const SkillEffect& effect, Fighter* chosen);
  void ApplyTo(Fighter& target, Fighter& actor, const SkillEffect& effect);
  void Strike(Fighter& actor, const SkillEffect& effect, Fighter& target, double share);
  void StrikeBreakGauge(Fighter& target, bool isWeak);
  void RecoverBreakGauge(Fighter& fighter);
  void Heal(Fighter& target, int32_t hp);
  void Change(Fighter& actor, Fighter& target, const SkillEffect& effect);
  void Bring(Fighter& actor, Fighter& target, const SkillEffect& effect);
  void TellCondition(const Fighter& target, BattleConditionType condition);
  void SufferOverTime(Fighter& fighter);
  void ClearBad(Fighter& target);
  int32_t FuncIdOf(const Fighter::Change& change) const; // 0 when players needn't know
  void UpdateRecord(Fighter& fighter) const;
  void TellChanges(Fighter& fighter);
  void FireOffer(Fighter& actor);
  bool SwitchMode(const Words& words);
  bool Restore(const Words& words);
  bool CompleteOffer(const Words& words);
  bool SetHp(const Words& words);
  bool SetHpShare(const Words& words);
  bool BringChange(const Words& words);
  std::vector<BattleMessages::Fallen> TakeFallen();
  void GiveTp(int32_t userid, int32_t points, bool isShownAtOnce = true);
  void Pay(Fighter& actor, const BattleSkill& skill, const Order& order);
  void MissTurn(Fighter& actor);
  void PassTurn(Fighter& actor, const BattleSkill& skill);
  int32_t TurnsLeft() const; // of all players' cards, where turns are limited
  void Judge();
  void End(GameResult result);

  Chance& chance_;
  BattleMessages messages_;
  std::vector<Side> sides_;
  std::vector<Fighter> fighters_; // doesn't change its size in battle
  int32_t lastSide_ = 0;          // the numbers given out; nobody has one again
  int32_t lastFighter_ = 0;
  int32_t waveNow_ = 0;
  int32_t waveMax_ = 0;
  int32_t now_ = 0; // on the timeline
  int32_t changeCount_ = 0;
  Fighter* actor_ = nullptr;
  Fighters fallen_; // of whom nobody has told yet
  int32_t finisher_ = 0;
  Record record_;
  bool isOver_ = false;
  GameResult outcome_{}; // for the players, once it is over
};

} // namespace servers
