#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "Skills.h"
#include "battle/simulator/BattleMessages.h"
#include "servers/Chance.h"

namespace servers {

// The offer of the players' side: two missions at a time, whose completion brings tension points and fills a gauge. A
// full gauge fires the offer skill.
class Offer {
 public:
  using Mission = CommonMsgPackGen::BattleOfferMissionInfo;

  Offer() = default; // none
  Offer(const Tables& tables, bool hasBoss, Chance& chance);
  // By which battleoffergroup names the missions that may come up.
  static const char* GroupOf(bool hasBoss) { return hasBoss ? "boss" : "common"; }

  explicit operator bool() const { return bool(skill_); }
  const BattleSkill& Skill() const { return skill_; }
  bool IsFull() const { return bool(*this) && gauge_ >= gaugeMax; }

  void Count(BattleOfferMissionType type, int64_t n, int32_t userid);
  void CompleteAll(int32_t userid);
  // The missions that became complete in the turns of this user.
  int32_t CompletedBy(int32_t userid) const {
    const auto found = completed_.find(userid);
    return found != completed_.end() ? found->second : 0;
  }

  // All there is, at the start and for somebody who comes back.
  void Tell(BattleMessages& messages) const;
  // The tension points that each mission brings which this turn has completed.
  std::vector<int32_t> EarnedTp() const;
  // What the turn has changed.
  void TellProgress(BattleMessages& messages, int32_t userid);
  // The gauge is used up.
  void Empty(BattleMessages& messages);
  // Others take the places of the missions that are complete.
  void Renew(BattleMessages& messages);

 private:
  static constexpr int32_t gaugeMax = 2;

  Mission Next(int32_t place);
  void TellGauge(BattleMessages& messages) const;

  BattleSkill skill_;
  std::vector<Mission> offered_; // in their order, again and again
  std::vector<Mission> missions_;
  std::vector<bool> hasChanged_;
  size_t next_ = 0;
  int32_t lastId_ = 0;
  int32_t gauge_ = 0;
  std::map<int32_t, int32_t> completed_; // by user
  std::vector<CommonMsgPackGen::BattleOfferGaugeDetailInfo> details_;
};

} // namespace servers
