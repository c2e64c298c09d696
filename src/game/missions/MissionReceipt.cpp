/*
 * Picks from the wanted missions those whose rewards fit into one request, and sums what they
 * give. The constructor does all the picking in the order of the ids: each mission it accepts
 * counts in Gathered when the next one is judged, so an earlier id can keep a later one out. Find,
 * Sum and LostMoney then only read what was kept.
 */
#include "game/missions/MissionReceipt.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "game/home/UserManager.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"

namespace {

using Mission = MissionManager::Mission;
using State = MissionManager::StackOverState;

// Falls back to the other tabs only when the category is itself one of them. A mission without
// rewards counts as not found, so the constructor skips it.
Mission FindMission(int32_t missionid, MissionCategory category) {
  const MissionManager& missions = *MissionManager::instance();
  Mission mission = missions.GetMissionInfo(missionid, category);
  constexpr auto& tracks = MissionManager::PointTotalTabCategorys; // the page shows them together
  const bool isOfTrack = std::ranges::count(tracks, category) > 0;
  for (const MissionCategory track : tracks) {
    if (!mission && isOfTrack) mission = missions.GetMissionInfo(missionid, track);
  }
  return mission && !mission->rewards.empty() ? mission : nullptr;
}

int32_t EventOf(const proto::UserMissionInfo& mission) {
  return MissionManager::GetMissionIDItems(mission.missionid).large;
}

// Each event has its own.
bool IsOfEvent(RewardType type) {
  using enum RewardType;
  for (const RewardType one : {EventCardLimitBreakParam1, EventCardLimitBreakParam2, MoneyEventPoint,
                               MoneyEventBossTicket, MoneyRaidBeat, MoneyRaidRescue, FloodCoopPoint}) {
    if (type == one) return true;
  }
  return false;
}

} // namespace

MissionReceipt::MissionReceipt(const std::vector<int32_t>& wanted, MissionCategory category) {
  const bool isPanel = MissionManagerEx::IsPanelMission(category);
  for (const int32_t id : wanted) {
    // Tested before the lookup: with 100 kept and one more id waiting the flag is set, whatever
    // that id would have been. Exactly 100 ids leave it unset.
    if (ids_.size() == most) {
      isGetOver_ = true;
      break;
    }
    const Mission mission = FindMission(id, category);
    if (!mission) continue;
    const bool isOfEvent = MissionManager::GetMissionIDItems(id).type == int32_t(MissionCategory::Event);
    if (isOfEvent && !UserMissionInfoEx::Available(*mission)) {
      isOver_ = true;
      ids_.clear();
      return;
    }
    if (!isPanel) { // what a panel gives that doesn't fit goes to the present box
      const State own = MissionManager::GetStackOverState(mission.get(), Gathered(*mission));
      // Raised before the skip below, so a mission that is left out still shows in state(). The
      // order of the enum's values decides which state wins.
      state_ = std::max(state_, own);
      if (own == State::Over) continue;
    }
    ids_.push_back(id);
    missions_.push_back(mission);
  }
}

const proto::UserMissionInfo* MissionReceipt::Find(int32_t missionid) const {
  const auto found = std::ranges::find(ids_, missionid);
  // The constructor adds to both lists together, so a place in one is the place in the other.
  return found != ids_.end() ? missions_[size_t(found - ids_.begin())].get() : nullptr;
}

// What the others give of each of its rewards.
std::vector<int64_t> MissionReceipt::Gathered(const proto::UserMissionInfo& mission) const {
  // One sum for each reward, in the same order. With kept missions giving 300 and 200 Money, a
  // Money reward gets 500; one that nobody else gives gets 0.
  std::vector<int64_t> gathered;
  for (const cache::RewardSimple& reward : mission.rewards) {
    int64_t num = 0;
    for (const Mission& other : missions_) {
      // Event points of one event don't fill up those of another.
      if (IsOfEvent(reward.type) && EventOf(*other) != EventOf(mission)) continue;
      for (const cache::RewardSimple& added : other->rewards) {
        // Items must agree in id and param1 too; for other types the type is enough.
        const bool isSame = added.type == reward.type && (added.type != RewardType::Item ||
                                                          (added.id == reward.id && added.param1 == reward.param1));
        if (isSame) num += added.num;
      }
    }
    gathered.push_back(num);
  }
  return gathered;
}

int64_t MissionReceipt::Sum(RewardType type) const {
  int64_t sum = 0;
  for (const Mission& mission : missions_) {
    for (const cache::RewardSimple& reward : mission->rewards) {
      if (reward.type == type) sum += reward.num;
    }
  }
  return sum;
}

int64_t MissionReceipt::LostMoney() const {
  if (!ServerConstants()) return 0;
  // Sum is 64 bits wide, so the addition is as well. Owning 900 of at most 1000 and getting 500
  // more loses 400.
  return std::max<int64_t>(0, Sum(RewardType::Money) + UserManager::instance()->money() - ServerConstants()->money_max);
}
