#include "Offer.h"

#include <algorithm>

#include "data/tables/BattleTables.h"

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

} // namespace

Offer::Offer(const Tables& tables, bool hasBoss, Chance& chance) {
  constexpr int32_t offerSkill = 6001;
  constexpr int32_t places = 2;
  const auto group = tables.Get<BattleOfferGroupContainer>().Get(GroupOf(hasBoss));
  if (!group) return;
  const BattleOfferGroup& names = group->container.items.at(0);
  for (const std::string& name :
       {names.mission_name1, names.mission_name2, names.mission_name3, names.mission_name4, names.mission_name5}) {
    const auto row = tables.Get<OfferMissionContainer>().Get(name);
    if (!row) continue;
    offered_.push_back({.name = name,
                        .side = GameSide::A,
                        .type = row->type,
                        .rarity = BattleOfferMissionRarity::Normal,
                        .tp_charge = row->tpCharge,
                        .gauge_charge = row->gaugeCharge,
                        .end_value = row->endValue,
                        .userids = {}});
  }
  if (offered_.size() < places) return;
  next_ = size_t(chance.Between(0, double(offered_.size())));
  for (int32_t place = 0; place < places; place++) missions_.push_back(Next(place));
  hasChanged_.resize(places);
  skill_ = FindSkill(tables, offerSkill, 1);
}

// One that isn't open at another place.
Offer::Mission Offer::Next(int32_t place) {
  const auto isOpen = [&](const Mission& offered) {
    return std::ranges::any_of(missions_,
                               [&](const Mission& one) { return one.idx != place && one.name == offered.name; });
  };
  for (size_t i = 1; i < offered_.size() && isOpen(offered_[next_ % offered_.size()]); i++) next_++;
  Mission mission = offered_[next_++ % offered_.size()];
  mission.gen_id = ++lastId_;
  mission.idx = place;
  return mission;
}

void Offer::Count(BattleOfferMissionType type, int64_t n, int32_t userid) {
  for (size_t i = 0; i < missions_.size(); i++) {
    Mission& mission = missions_[i];
    if (mission.type != type || IsComplete(mission)) continue;
    mission.now_value = std::min(mission.now_value + n, mission.end_value);
    if (!std::ranges::count(mission.userids, userid)) mission.userids.push_back(userid);
    mission.top_contribution_userid = userid;
    hasChanged_[i] = true;
  }
}

void Offer::CompleteAll(int32_t userid) {
  for (const Mission& mission : missions_) Count(mission.type, mission.end_value, userid);
}

void Offer::Tell(BattleMessages& messages) const {
  if (!*this) return;
  messages.TellGame<GameGen::UpdateOfferSkill>([&](auto& data) { data.skills = {{GameSide::A, skill_.id, 1, 1}}; });
  TellGauge(messages);
  messages.TellGame<GameGen::StartOfferMission>([&](auto& data) { data.missions = missions_; });
}

void Offer::TellGauge(BattleMessages& messages) const {
  messages.TellGame<GameGen::UpdateOfferGauge>([&](auto& data) {
    data.gauges = {{GameSide::A, gauge_, gaugeMax, details_}};
  });
}

std::vector<int32_t> Offer::EarnedTp() const {
  std::vector<int32_t> earned;
  for (size_t i = 0; i < missions_.size(); i++) {
    if (hasChanged_[i] && IsComplete(missions_[i])) earned.push_back(missions_[i].tp_charge);
  }
  return earned;
}

void Offer::TellProgress(BattleMessages& messages, int32_t userid) {
  if (!std::ranges::count(hasChanged_, true)) return;
  const int32_t before = gauge_;
  messages.TellGame<GameGen::UpdateBattleOfferMissionSimpleInfo>([&](auto& data) {
    for (size_t i = 0; i < missions_.size(); i++) {
      if (!hasChanged_[i]) continue;
      hasChanged_[i] = false;
      Mission& mission = missions_[i];
      data.missions.push_back({mission.gen_id, mission.now_value, mission.end_value, std::exchange(mission.userids, {}),
                               mission.top_contribution_userid});
      if (!IsComplete(mission)) continue;
      completed_[userid]++;
      gauge_ = std::min(gauge_ + mission.gauge_charge, gaugeMax);
    }
  });
  if (gauge_ == before) return;
  details_.push_back({gauge_ - before, BattleOfferMissionRarity::Normal, userid});
  TellGauge(messages);
}

void Offer::Empty(BattleMessages& messages) {
  gauge_ = 0;
  details_.clear();
  TellGauge(messages);
}

void Offer::Renew(BattleMessages& messages) {
  std::vector<int32_t> ended;
  std::vector<Mission> begun;
  for (size_t i = 0; i < missions_.size(); i++) {
    Mission& mission = missions_[i];
    if (!IsComplete(mission) || hasChanged_[i]) continue; // what the offer itself has completed counts next turn
    ended.push_back(mission.gen_id);
    mission = Next(mission.idx);
    begun.push_back(mission);
  }
  if (ended.empty()) return;
  messages.TellGame<GameGen::EndOfferMission>([&](auto& data) { data.gen_ids = ended; });
  messages.TellGame<GameGen::StartOfferMission>([&](auto& data) { data.missions = begun; });
}

} // namespace servers
