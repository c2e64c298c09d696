#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "records/data/Common.h"
#include "records/enums/Shops.h"
#include "servers/SocialTurn.h"

// What players hold, what things cost them and what they are given.
namespace servers {

// How many items or how much of a money or of stamina. Limit-break items belong to a card, the param; money of events
// to the event.
int64_t Held(const SocialTurn& turn, RewardType type, int32_t id, int32_t param = 0);

// Takes all of it, or refuses: Spend(turn, {{RewardType::Money, 0, 500}, {RewardType::Item, itemid, 3}}).
void Spend(SocialTurn& turn, const std::vector<cache::RewardSimple>& price);

// Takes gems, those that cost nothing first. Refuses when the player was shown another price or hasn't enough. The
// player's history says for what.
void PayPoints(SocialTurn& turn, int32_t price, int32_t shownPrice, const std::string& what = "お買いもの");
// Only those that were paid for.
void PayBoughtPoints(SocialTurn& turn, int32_t price, const std::string& what);
// More gems or fewer, for that history.
void NotePoints(SocialTurn& turn, const std::string& what, int32_t change);

// As much as the player may hold; the rest is lost.
void AddMoney(SocialTurn& turn, RewardType type, int32_t param, int64_t n);

// Cards and runes may be taken out of their tables while a present or a mission still promises them.
bool IsInGame(const SocialTurn& turn, RewardType type, int32_t id);

// Gives the reward, or tells why it can't be had now and changes nothing. What isn't in the game is passed over.
// Afterwards the reward says what came of it: a card that the player has already is a limit-break item, experience
// above the highest rank is money.
SvErr Give(SocialTurn& turn, cache::RewardSimple& reward);

// The same where nothing may get lost: what doesn't fit goes to the present box, with that reason.
void GiveOrSend(SocialTurn& turn, cache::RewardSimple& reward, PresentBoxReason reason);
void SendPresent(SocialTurn& turn, const cache::RewardSimple& reward, PresentBoxReason reason);

// Neither received nor too old, and still in the game.
bool IsWaiting(const SocialTurn& turn, const proto::PresentInfo& present);
// Tells the client how many there are.
void CountPresents(SocialTurn& turn);

// A reward as the servers' tables tell it: there the id of an event's money is the event.
cache::RewardSimple RewardOf(RewardType type, int32_t id, int32_t num);
// What a reward's icon shows of it: that of a rune comes from its row.
Rarity RarityOf(const SocialTurn& turn, const cache::RewardSimple& reward);

// What comes of a set in content/server/rewards.csv this time.
std::vector<cache::RewardSimple> DrawRewards(const SocialTurn& turn, std::string_view set);
// All that may come of it.
std::vector<cache::RewardSimple> RewardsOf(const SocialTurn& turn, std::string_view set);

template <class Reward>
cache::RewardSimple Simple(const Reward& reward) {
  return {reward.type,   reward.id,     reward.num,    reward.param1,
          reward.param2, reward.param3, reward.rarity, reward.view_type};
}

// Gives all these, cache::RewardSimple or cache::RewardCommon, and answers what came of them, for the reply.
template <class Reward>
std::vector<Reward> Grant(SocialTurn& turn, std::vector<Reward> rewards,
                          PresentBoxReason reason = PresentBoxReason::InventoryOver) {
  for (Reward& reward : rewards) {
    cache::RewardSimple given = Simple(reward);
    GiveOrSend(turn, given, reason);
    reward.type = given.type;
    reward.id = given.id;
    reward.num = given.num;
    reward.param1 = given.param1;
    reward.rarity = RarityOf(turn, given);
    reward.view_type = given.view_type;
  }
  return rewards;
}

std::vector<cache::RewardCommon> GiveAll(SocialTurn& turn, const std::vector<cache::RewardSimple>& rewards);

// The same for what battles drop. Runes come into the storage even when it is full, and the next battle asks the player
// to make room; those of rarities that the player doesn't want are taken apart at once.
std::vector<cache::RewardCommon> PayOut(SocialTurn& turn, const std::vector<cache::RewardSimple>& drops);

} // namespace servers
