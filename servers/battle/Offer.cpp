/*
 * Picks missions from the battle tables and moves them through a cycle that ends in messages to
 * clients. Count adds progress and marks a mission in changed_; EarnedTp reads these marks,
 * TellProgress reports and clears them while it fills the gauge, and Renew replaces completed
 * missions that are no longer marked. EarnedTp therefore has to run before TellProgress, and Renew
 * after it. The gen_id, drawn from the rising lastId_, ties a mission to its mark and to its
 * messages.
 */
#include "Offer.h"

#include <algorithm>

#include "Parties.h"
#include "data/tables/BattleTables.h"
#include "data/tables/CardGrowTables.h"

namespace servers {
namespace {

using GameGen = ActionsvGameMsgPackGen;

struct OfferMissionRow {
  std::string key; // as battleoffermission has it
  BattleOfferMissionType type{};
  int64_t endValue = 0;
  int32_t tpCharge = 0;
  int32_t gaugeCharge = 0;
  DESCRIBE(OfferMissionRow, key, type, endValue, tpCharge, gaugeCharge)
};
using OfferMissionContainer = NotValueKeyContainerBase<OfferMissionRow>;
const TableClass<OfferMissionContainer> offerMissions("offermission");

bool IsComplete(const Offer::Mission& mission) {
  return mission.now_value >= mission.end_value;
}

// Goals in HP grow with the battle's level as enemies do, in whole hundreds.
int64_t GoalOf(const Tables& tables, const OfferMissionRow& row, int32_t level) {
  // Growth is per mille, and the division comes before the last factor to cut off what is below a
  // hundred. An end value of 5000 with growth 1250 gives 6,250,000, then 62, then 6200. Without a
  // growth row the end value stands as it is.
  const bool isInHp = row.type == BattleOfferMissionType::Damage || row.type == BattleOfferMissionType::AllyHpHeal;
  const int32_t rank = std::min(level, HighestRank(tables, "enemy"));
  const auto growth = CardRankGrowContainerEx::Get(&tables.Get<CardRankGrowContainer>(), "enemy", rank);
  return isInHp && growth ? row.endValue * growth->hp / 100'000 * 100 : row.endValue;
}

std::vector<Offer::Mission> MissionsOf(const Tables& tables, const char* groupName, BattleOfferMissionRarity rarity,
                                       int32_t level) {
  std::vector<Offer::Mission> missions;
  const auto group = tables.Get<BattleOfferGroupContainer>().Get(groupName);
  // An unknown group yields no missions, and names without a row in offermission are skipped, so
  // the list may be shorter than five.
  if (!group) return missions;
  const BattleOfferGroup& names = group->container.items.at(0);
  for (const std::string& name :
       {names.mission_name1, names.mission_name2, names.mission_name3, names.mission_name4, names.mission_name5}) {
    const auto row = tables.Get<OfferMissionContainer>().Get(name);
    if (!row) continue;
    missions.push_back({.name = name,
                        .side = GameSide::A,
                        .type = row->type,
                        .rarity = rarity,
                        .tp_charge = row->tpCharge,
                        .gauge_charge = row->gaugeCharge,
                        .end_value = GoalOf(tables, *row, level),
                        .userids = {}});
  }
  return missions;
}

} // namespace

Offer::Offer(const Tables& tables, bool hasBoss, Chance& chance, int32_t level) {
  constexpr int32_t offerSkill = 6001, rankMax = 3;
  constexpr int32_t places = 2;
  offered_ = MissionsOf(tables, NormalGroup, BattleOfferMissionRarity::Normal, level);
  // With fewer than two missions skills_ stays empty, so the offer converts to false and Tell
  // sends nothing.
  if (offered_.size() < places) return;
  // The order of the group stays fixed; chance only decides where in it the battle begins.
  next_ = size_t(chance.Between(0, double(offered_.size())));
  for (int32_t place = 0; place < places; place++) missions_.push_back(Next(place));
  const std::vector<Mission> rare = MissionsOf(tables, RareGroup, BattleOfferMissionRarity::Rare, level);
  if (hasBoss && !rare.empty()) rare_ = rare[size_t(chance.Between(0, double(rare.size())))];
  for (int32_t rank = 1; rank <= rankMax; rank++) skills_.push_back(FindSkill(tables, offerSkill, rank));
}

// One that isn't open at another place.
Offer::Mission Offer::Next(int32_t place) {
  const auto isOpen = [&](const Mission& offered) {
    return std::ranges::any_of(missions_,
                               [&](const Mission& one) { return one.idx != place && one.name == offered.name; });
  };
  // Skips names open elsewhere, at most one less than there are, so the search ends. With A at
  // place 0, B at place 1 and nothing else offered, renewing place 0 when B is due passes over B
  // and gives A again.
  for (size_t i = 1; i < offered_.size() && isOpen(offered_[next_ % offered_.size()]); i++) next_++;
  Mission mission = offered_[next_++ % offered_.size()];
  mission.gen_id = ++lastId_;
  mission.idx = place;
  return mission;
}

void Offer::Count(BattleOfferMissionType type, int64_t n, int32_t userid) {
  for (Mission& mission : missions_) {
    // A completed mission takes no more progress, so it is marked and rewarded once, and the user
    // who completed it stays its top_contribution_userid.
    if (mission.type != type || IsComplete(mission)) continue;
    mission.now_value = std::min(mission.now_value + n, mission.end_value);
    if (!std::ranges::count(mission.userids, userid)) mission.userids.push_back(userid);
    mission.top_contribution_userid = userid;
    changed_.insert(mission.gen_id);
  }
}

void Offer::CompleteAll(int32_t userid) {
  // Each call reaches all missions of that type, but the cap in Count keeps this harmless: goals
  // of 100 and 300 stand at 100 and 100 after the first call, at 100 and 300 after the second.
  for (const Mission& mission : missions_) Count(mission.type, mission.end_value, userid);
}

void Offer::Tell(BattleMessages& messages) const {
  if (!*this) return;
  TellSkill(messages);
  TellGauge(messages);
  messages.TellGame<GameGen::StartOfferMission>([&](auto& data) { data.missions = missions_; });
}

void Offer::TellSkill(BattleMessages& messages) const {
  messages.TellGame<GameGen::UpdateOfferSkill>([&](auto& data) {
    data.skills = {{GameSide::A, Skill().id, rank_, int32_t(skills_.size())}};
  });
}

void Offer::TellGauge(BattleMessages& messages) const {
  messages.TellGame<GameGen::UpdateOfferGauge>([&](auto& data) {
    data.gauges = {{GameSide::A, gauge_, gaugeMax, details_}};
  });
}

std::vector<Offer::Earned> Offer::EarnedTp() const {
  std::vector<Earned> earned;
  for (const Mission& mission : missions_) {
    // Complete and still marked means completed since the last TellProgress, which removes the
    // mark.
    if (!changed_.contains(mission.gen_id) || !IsComplete(mission)) continue;
    earned.push_back({mission.top_contribution_userid, mission.tp_charge});
  }
  return earned;
}

void Offer::TellProgress(BattleMessages& messages) {
  if (changed_.empty()) return;
  const int32_t before = gauge_;
  messages.TellGame<GameGen::UpdateBattleOfferMissionSimpleInfo>([&](auto& data) {
    for (Mission& mission : missions_) {
      // Erasing the mark here lets a completion count once. The contributors are handed over as
      // well, so the next message names only those who have joined in since.
      if (changed_.erase(mission.gen_id) == 0) continue;
      data.missions.push_back({mission.gen_id, mission.now_value, mission.end_value, std::exchange(mission.userids, {}),
                               mission.top_contribution_userid});
      if (!IsComplete(mission)) continue;
      const int32_t userid = mission.top_contribution_userid;
      completed_[userid]++;
      // The gauge takes only what fits: at 1 of 2, a charge of 2 fills 1. The details record that
      // 1, so their sum matches the gauge.
      const int32_t filled = std::min(mission.gauge_charge, gaugeMax - gauge_);
      if (filled > 0) details_.push_back({filled, mission.rarity, userid});
      gauge_ += filled;
    }
  });
  if (gauge_ != before) TellGauge(messages);
}

void Offer::Empty(BattleMessages& messages) {
  gauge_ = 0;
  details_.clear();
  TellGauge(messages);
  // At the highest rank the skill stays as it is, and clients hear only of the empty gauge.
  if (rank_ == int32_t(skills_.size())) return;
  rank_++;
  TellSkill(messages);
}

void Offer::Renew(BattleMessages& messages) {
  std::vector<int32_t> ended;
  std::vector<Mission> begun;
  for (Mission& mission : missions_) {
    // What the offer itself has completed counts next turn.
    if (!IsComplete(mission) || changed_.contains(mission.gen_id)) continue;
    ended.push_back(mission.gen_id);
    // The new mission overwrites the old one in place and keeps its idx. Its old gen_id has to be
    // noted before that; the erasure below then finds only rare missions, which get no successor.
    if (mission.rarity == BattleOfferMissionRarity::Normal) begun.push_back(mission = Next(mission.idx));
  }
  if (ended.empty()) return;
  std::erase_if(missions_, [&](const Mission& mission) { return std::ranges::count(ended, mission.gen_id) > 0; });
  messages.TellGame<GameGen::EndOfferMission>([&](auto& data) { data.gen_ids = ended; });
  if (!begun.empty()) messages.TellGame<GameGen::StartOfferMission>([&](auto& data) { data.missions = begun; });
}

void Offer::BeginRare(BattleMessages& messages) {
  if (!rare_) return;
  // Numbered only now, as it begins; taking it out of rare_ makes later calls do nothing.
  rare_->gen_id = ++lastId_;
  missions_.push_back(*std::exchange(rare_, std::nullopt));
  messages.TellGame<GameGen::StartOfferMission>([&](auto& data) { data.missions = {missions_.back()}; });
}

} // namespace servers
