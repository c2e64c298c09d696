#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "Skills.h"
#include "battle/simulator/BattleMessages.h"
#include "servers/Chance.h"

namespace servers {

// The offer of the players' side: two missions at a time, whose completion brings tension points and fills a gauge. A
// full gauge fires the offer skill, which is stronger the next time. A boss brings a rare mission, once.
class Offer {
 public:
  using Mission = CommonMsgPackGen::BattleOfferMissionInfo;

  Offer() = default; // none
  Offer(const Tables& tables, bool hasBoss, Chance& chance, int32_t level = 1);
  // By which battleoffergroup names the missions that may come up.
  static constexpr const char* NormalGroup = "common";
  static constexpr const char* RareGroup = "boss";

  explicit operator bool() const { return !skills_.empty(); }
  const BattleSkill& Skill() const { return skills_[size_t(rank_ - 1)]; }
  bool IsFull() const { return bool(*this) && gauge_ >= gaugeMax; }

  void Count(BattleOfferMissionType type, int64_t n, int32_t userid);
  void CompleteAll(int32_t userid);
  // The missions that this user has completed.
  int32_t CompletedBy(int32_t userid) const {
    const auto found = completed_.find(userid);
    return found != completed_.end() ? found->second : 0;
  }

  // All there is, at the start and for somebody who comes back.
  void Tell(BattleMessages& messages) const;
  // The tension points that each mission brings which is complete since progress was told, and who gets them.
  struct Earned {
    int32_t userid;
    int32_t points;
  };
  std::vector<Earned> EarnedTp() const;
  // What the turn has changed.
  void TellProgress(BattleMessages& messages);
  // The skill has been fired, and the gauge is used up.
  void Empty(BattleMessages& messages);
  // Others take the places of the missions that are complete.
  void Renew(BattleMessages& messages);
  // The boss is there. Only the first time has an effect.
  void BeginRare(BattleMessages& messages);

 private:
  static constexpr int32_t gaugeMax = 2;

  Mission Next(int32_t place);
  void TellSkill(BattleMessages& messages) const;
  void TellGauge(BattleMessages& messages) const;

  std::vector<BattleSkill> skills_; // the same one at each rank
  int32_t rank_ = 1;
  std::vector<Mission> offered_; // in their order, again and again
  std::optional<Mission> rare_;  // that is still to come
  std::vector<Mission> missions_;
  std::set<int32_t> changed_; // by gen_id
  size_t next_ = 0;
  int32_t lastId_ = 0;
  int32_t gauge_ = 0;
  std::map<int32_t, int32_t> completed_; // by user
  std::vector<CommonMsgPackGen::BattleOfferGaugeDetailInfo> details_;
};

} // namespace servers
