/*
 * Requests the recapture battle map from the server and derives from the reply what the screens
 * show. A request first drops topData, reports the end of a battle if isBattleEnd holds, and then
 * asks for the map. ReceiveTop sorts the reply and fills the bonus, boss and notice lists from it,
 * so those lists are valid only together with the topData they came from. The questions about news
 * and progress read topData and answer false while it is null.
 */
#include <algorithm>

#include "data/tables/RecaptureTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "ui/navigation/PageManager.h"

// The map, and what follows from it.

using RecaptureBattleLocationInfoEx::IsComplete;
using enum RecaptureBattleLocationType;

void RecaptureBattleManager::SendGetEventRecaptureBattleTop(const Done& cb, const Refused& cb_warning) {
  topData = nullptr;
  if (!isHeld()) UpdateCache();
  // With no event held, cb runs at once and topData stays null, so a caller cannot take cb as a
  // sign that a map has arrived.
  if (!isHeld()) return cb();
  // The event id is read now and the callbacks are copied, because this may run only after the
  // reply to the end request, when the references passed in may be gone.
  const Done ask(this, [=, this, event = recaptureBattleCache->event_topid] {
    SendGetEventRecaptureBattleTop(event, cb, cb_warning);
  });
  const Done ended(this, [this, ask] { // no result page has shown what it brought
    RewardManager::instance()->AddReward(endData->drop_rewards);
    if (!endData->cancel_reason.empty()) {
      PageManager::instance()->OpenSystemMessage(Words("recapture_battle_cancel", int32_t(endData->cancel_reason[0])));
    }
    ask();
  });
  // A battle whose end was refused counts first: the next one would take its place. Refused again, it waits on.
  const auto refused = [=](int64_t code, const std::string& text) {
    // Only GuildNotLockWarn reaches the caller. After another code the map is requested all the
    // same, so a failed end report does not keep it from loading.
    SvErr(code) == SvErr::GuildNotLockWarn ? cb_warning(code, text) : ask();
  };
  isBattleEnd() ? SendEndEventRecaptureBattle(ended, {this, refused}, 1) : ask();
}

void RecaptureBattleManager::SendGetEventRecaptureBattleTop(int32_t event_top_id, const Done& cb,
                                                            const Refused& cb_warning) {
  // Cleared before sending, so that readers see no map until the reply is in, not the previous
  // one.
  topData = nullptr;
  ClearLists();
  SocialsvProtoGen::Send(proto::GetEventRecaptureBattleTopSendData{event_top_id},
                         {this,
                          [this, cb](auto reply) {
                            ReceiveTop(std::move(reply));
                            cb();
                          }},
                         cb_warning);
}

void RecaptureBattleManager::ClearLists() {
  locationBonusList.clear();
  rewardLocationBonusList.clear();
  bossLocationList.clear();
  difficultyNoticeLocationList.clear();
}

void RecaptureBattleManager::ReceiveTop(std::shared_ptr<TopData> top) {
  ClearLists(); // another reply may have filled them meanwhile
  topData = std::move(top);
  // Zero means no stage is chosen yet; a choice already made survives a reload.
  if (selectStageNo == 0) selectStageNo = topData->last_battle_number;
  auto& rewards = topData->received_rewards;
  std::ranges::stable_sort(rewards, {}, &proto::RecaptureBattleCompleteRewardInfo::number);
  // Sorting has to come before the loops below, which keep pointers to single locations;
  // reordering afterwards would leave those pointers on other places.
  std::ranges::stable_sort(topData->locations, {}, [](const auto& place) { return place.location_base.number; });

  const auto add = [](std::vector<BonusData>& list, const proto::RecaptureBattleLocationInfo& place) {
    for (const auto& rule : place.location_base.complete_bonus_rules) {
      list.push_back({place.location_base.number, IsComplete(place), rule});
    }
  };
  const auto isNewlyTaken = [](const proto::RecaptureBattleCompleteRewardInfo& reward) {
    return reward.damage_log_type == RecaptureBattleDamageLogType::Complete;
  };
  for (const auto& reward : rewards) {
    // GetLocation searches topData, which therefore must be set before this loop. A reward whose
    // number is not on the map is skipped.
    const auto place = isNewlyTaken(reward) ? GetLocation(reward.number) : nullptr;
    if (place) add(rewardLocationBonusList, *place);
  }
  // Bosses are listed up to one difficulty above the highest one beaten: with no last boss
  // complete diff() is 0 and difficulty 1 shows, after beating difficulty 2 those up to 3 show.
  const int32_t shownDifficulty = diff() + 1;
  for (const auto& place : topData->locations) {
    add(locationBonusList, place);
    const int32_t difficulty = DifficultyOf(place);
    if (difficulty == 0) continue;
    // Points at one location but shares ownership of the whole reply, so the entry stays valid
    // even when topData is replaced.
    const Location shared(topData, &place);
    const auto type = place.location_base.location_type;
    if (type != RaidEnemy && difficulty <= shownDifficulty) bossLocationList.push_back(shared);
    constexpr int32_t beforeLast = 2;
    // A notice is due only for a last boss of difficulty 1 or 2 that the received rewards report
    // as Complete.
    if (type != RaidLastBoss || !IsComplete(place) || difficulty > beforeLast) continue;
    for (const auto& reward : rewards) {
      if (isNewlyTaken(reward) && reward.number == place.location_base.number) {
        difficultyNoticeLocationList.push_back(shared);
      }
    }
  }
  // Complete entries move to the front; being stable, the partition keeps the order by number
  // within both halves.
  std::ranges::stable_partition(locationBonusList, &BonusData::isComplete);
  std::ranges::stable_partition(bossLocationList, [](const Location& place) { return IsComplete(*place); });
}

RecaptureBattleManager::Location RecaptureBattleManager::GetLocation(int32_t no) const {
  // With no map loaded, the place of the ended battle is returned whatever number is asked for, as
  // a new object with only location_base filled in.
  if (!topData) {
    if (!endData) return nullptr;
    return std::make_shared<proto::RecaptureBattleLocationInfo>(
        proto::RecaptureBattleLocationInfo{.location_base = endData->location_base});
  }
  const auto location =
      std::ranges::find(topData->locations, no, [](const auto& place) { return place.location_base.number; });
  return location != topData->locations.end() ? Location(topData, &*location) : nullptr;
}

RecaptureBattleManager::Location RecaptureBattleManager::GetLastBoss() const {
  if (!topData) return nullptr;
  // Locations are sorted by number, so this finds the unbeaten last boss with the lowest one, or
  // null if none is left.
  const auto boss = std::ranges::find_if(topData->locations, [](const auto& place) {
    return place.location_base.location_type == RaidLastBoss && !IsComplete(place);
  });
  return boss != topData->locations.end() ? Location(topData, &*boss) : nullptr;
}

// Reads topData without a check, so call it only while a map is held. Zero stands for a place
// without a map object row, and ReceiveTop leaves such places out of the boss lists.
int32_t RecaptureBattleManager::DifficultyOf(const proto::RecaptureBattleLocationInfo& location) const {
  const auto row =
      RecaptureBattleMapObjectContainerEx::Get(RecaptureBattleMapObjectContainer::instance(),
                                               topData->recapture_battle.map_layoutid, location.location_base.number);
  return row ? row->param2 : 0;
}

int32_t RecaptureBattleManager::diff() const {
  int32_t highest = 0;
  if (!topData) return highest;
  for (const auto& place : topData->locations) {
    if (place.location_base.location_type != RaidLastBoss || !IsComplete(place)) continue;
    highest = std::max(highest, DifficultyOf(place));
  }
  return highest;
}

std::string RecaptureBattleManager::BuildBonusDescription(const proto::BattleBonusCountRuleInfo& info) {
  // The description values are lists that may be empty; a missing one is formatted as 0.
  const auto first = [](const std::vector<int32_t>& values) { return values.empty() ? 0 : values[0]; };
  return engine::Format(info.description, first(info.desc_value1), first(info.desc_value2), first(info.desc_value3));
}

// What is new since the last visit

bool RecaptureBattleManager::isReward() const {
  // An entry may carry no rewards at all, so the presence of entries alone is not enough.
  return topData &&
         std::ranges::any_of(topData->received_rewards, [](const auto& place) { return !place.rewards.empty(); });
}

bool RecaptureBattleManager::isRecapture() const {
  constexpr int32_t full = 1000;
  // The gauge counts in thousandths: at 999 the place does not yet count as recaptured, at 1000 it
  // may.
  if (!isReward() || !endData || endData->location_base.gauge < full) return false;
  return std::ranges::any_of(topData->received_rewards, [this](const auto& reward) {
    return reward.damage_log_type == RecaptureBattleDamageLogType::Complete &&
           reward.number == endData->location_base.number;
  });
}

bool RecaptureBattleManager::isRateRankUp() const {
  using namespace GetEventRecaptureBattleTopReceiveDataEx;
  return topData && GetRank(*topData) != GetPrevRank(*topData);
}

// What is won again at a taken place opens no way.
bool RecaptureBattleManager::isOpenLastBoss() const {
  if (!topData) return false;
  const bool hasNews = isReward() || isRewardBonus();
  return std::ranges::any_of(topData->locations, [&](const proto::RecaptureBattleLocationInfo& place) {
    const auto& base = place.location_base;
    if (base.location_type != RaidLastBoss || IsComplete(place) || !RecaptureBattleLocationInfoEx::IsOpen(place)) {
      return false;
    }
    // Either the boss opened after the previous visit, or there is news and a reward came from a
    // place numbered below it. For a boss numbered 10, a Complete entry for place 7 counts and one
    // for place 12 does not.
    return topData->prev_top_time < place.open_time ||
           (hasNews && std::ranges::any_of(topData->received_rewards, [&](const auto& reward) {
              return reward.damage_log_type != RecaptureBattleDamageLogType::DefeatAgain && reward.number < base.number;
            }));
  });
}

bool RecaptureBattleManager::isResetDeckUsed() const {
  // An empty list means the value was not sent and is read as false.
  return topData && !topData->is_reset_deck_used.empty() && topData->is_reset_deck_used[0] != 0;
}

bool RecaptureBattleManager::isNewChat() const {
  return topData && !topData->is_new_guild_chat.empty();
}

bool RecaptureBattleManager::isCompleteExceptLastBoss() const {
  // The empty check is needed because all_of is true for an empty list.
  return topData && !topData->locations.empty() && std::ranges::all_of(topData->locations, [](const auto& place) {
           return place.location_base.location_type == RaidLastBoss || IsComplete(place);
         });
}
