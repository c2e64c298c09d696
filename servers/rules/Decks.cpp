/*
 * Manages the player's decks: which one is chosen for each kind of battle, what state its teams
 * carry from one battle to the next, and which decks exist at all. A deck is known by its type and
 * id, and a separate record per type holds the choice. ChosenDeck reads that record, while
 * ChooseDeck and PrepareDefence write it. KeepTeam, KeptOf and RestTeams store, read and clear the
 * lasting state of teams. MoveDecksIntoGroups and NameDecks work directly on the player's records,
 * without a turn.
 */
#include "Decks.h"

#include "data/tables/BattleTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/RegulatedCards.h"
#include "data/tables/RegulationTables.h"
#include "engine/text/Format.h"

namespace servers {
namespace {

// Ids of common decks are the group times 100 plus the place, so the first is 101.
constexpr int16_t groupSize = 100, firstCommonDeck = groupSize + 1; // the first one of the first group
constexpr size_t memberCount = 4;

bool HasMembers(const proto::UserDeckInfo& deck) {
  // A rented deck is enough by itself; otherwise one filled slot in one of the teams is, as 0
  // marks an empty slot.
  return !deck.rental_decks.empty() || std::ranges::any_of(deck.decks, [](const cache::CardDeckCache& team) {
    return std::ranges::any_of(team.slots, [](const auto& slot) { return slot.battle_card_uniqid != 0; });
  });
}

// Each team is judged on its own, and the first one that breaks the rules refuses the whole deck
// with their description. A battle without content or regulation accepts every deck.
void CheckRules(const SocialTurn& turn, const proto::UserDeckInfo& deck, BattleType battle, int32_t contentid) {
  const auto content = BattleContentContainerEx::Get(&turn.Table<BattleContentContainer>(), battle, contentid);
  const auto rules = turn.Table<BattleRegulationContainer>().Get(content ? content->regulationid : 0);
  if (!rules) return;
  for (const cache::CardDeckCache& team : deck.decks) {
    std::vector<BattleRegulationContainerEx::Card> cards;
    VisitCards(turn, team, [&](const auto& card, int32_t) {
      const auto chara = turn.Table<CharaContainer>().Get(card.charaid);
      if (chara) cards.push_back({&*chara, card.element});
    });
    if (!BattleRegulationContainerEx::IsValidCards(*rules, cards)) Refuse(SvErr::Generic, rules->description);
  }
}

} // namespace

DeckType DeckTypeOf(WorkerType type) {
  switch (type) {
    case WorkerType::EventRaid:
      return DeckType::EventRaid;
    case WorkerType::EventGuildBattleRaid:
      return DeckType::EventGuildBattleRaid;
    case WorkerType::RecaptureBattle:
      return DeckType::RecaptureBattle;
    case WorkerType::ArenaTrinity:
      return DeckType::ArenaTrinityAttack;
    default:
      return DeckType::Common;
  }
}

std::optional<proto::UserDeckInfo> ChosenDeck(const SocialTurn& turn, DeckType type) {
  const auto chosen = turn.Find<proto::UserDeckTypeInfo>(type);
  // Without a recorded choice the first deck is meant: 101 for common ones, 1 for the other types.
  // The result is empty when that deck does not exist.
  const int16_t first = type == DeckType::Common ? firstCommonDeck : 1;
  return turn.Find<proto::UserDeckInfo>(type, chosen ? chosen->select_deckid : first);
}

size_t ChosenTeam(const proto::UserDeckInfo& deck) {
  // A negative index is taken as the first team, just as a missing one.
  return deck.select_deck_idx.empty() ? 0 : size_t(std::max<int8_t>(deck.select_deck_idx[0], 0));
}

std::vector<cache::BattleKeepBaseParamCache> KeptOf(const proto::UserDeckInfo& deck, size_t team) {
  if (team >= deck.keeps.size() || deck.keeps[team].keep.empty()) return {};
  return deck.keeps[team].keep[0].bprms;
}

// Adds one battle to the team's count and stores how its members came out of it, for KeptOf to
// hand to the next one.
void KeepTeam(SocialTurn& turn, DeckType type, const EndedBattle& battle) {
  auto deck = turn.Find<proto::UserDeckInfo>(type, int16_t(battle.deckid));
  if (!deck) return;
  const auto team = size_t(battle.team);
  // Teams before this one may not have fought yet; they get empty entries, which KeptOf reads as
  // nothing kept.
  if (team >= deck->keeps.size()) deck->keeps.resize(team + 1);
  cache::BattleKeepPlayerDeckCache& kept = deck->keeps[team];
  kept.keep.resize(1);
  kept.battle_count.resize(1);
  kept.battle_count[0]++;
  auto& members = kept.keep[0].bprms;
  for (const cache::BattleKeepEnemyCache& member : battle.party) { // who had fallen before stays in the list
    // Replaced by idx, so that each member stands in the list once, with the latest values.
    std::erase_if(members, [&](const auto& one) { return one.idx == member.bprm.idx; });
    members.push_back(member.bprm);
  }
  turn.Put(*deck);
}

bool RestTeams(SocialTurn& turn, DeckType type) {
  bool hasRested = false;
  // A copy, since Put changes the records that this loop walks through.
  for (proto::UserDeckInfo deck : std::vector(turn.All<proto::UserDeckInfo>())) {
    if (deck.deck_type != type || deck.keeps.empty()) continue;
    deck.keeps.clear();
    turn.Put(deck);
    hasRested = true;
  }
  return hasRested;
}

void PrepareDefence(SocialTurn& turn, DeckType type) {
  const auto defence = ChosenDeck(turn, type), usual = ChosenDeck(turn, DeckType::Common);
  // A defence that the player has filled is left alone, and without members in the usual deck
  // there is nothing to copy.
  if ((defence && HasMembers(*defence)) || !usual || !HasMembers(*usual)) return;
  // An existing but empty defence deck keeps its id and name and only gets new teams.
  proto::UserDeckInfo deck = defence.value_or(proto::UserDeckInfo{.deck_type = type, .deckid = 1});
  deck.decks = usual->decks;
  turn.Put(deck);
  turn.Put(proto::UserDeckTypeInfo{type, deck.deckid});
}

void ChooseDeck(SocialTurn& turn, DeckType type, int32_t deckid, BattleType battle, int32_t contentid) {
  const auto deck = turn.Find<proto::UserDeckInfo>(type, int16_t(deckid));
  // Refuse must not return here, as the deck is used right after it.
  if (!deck || !HasMembers(*deck)) Refuse(SvErr::Generic, "このパーティには、仲間がいません。");
  CheckRules(turn, *deck, battle, contentid);
  // Recorded only after all checks, so a refused deck does not replace the former choice.
  turn.Put(proto::UserDeckTypeInfo{type, deck->deckid});
}

std::vector<int16_t> DeckIdsOf(DeckType type) {
  std::vector<int16_t> ids;
  const auto add = [&ids](int32_t count, int32_t group = 0) {
    // Group 2 with 7 places gives 201 to 207; without a group the ids simply begin at 1.
    for (int32_t place = 1; place <= count; place++) ids.push_back(int16_t(group * groupSize + place));
  };
  switch (type) {
    case DeckType::Common:
      for (int32_t group = 1; group <= deckGroups; group++) add(7, group);
      break;
    case DeckType::EventRaid:
    case DeckType::EventRaidRescue:
      add(5);
      break;
    case DeckType::RecaptureBattle:
      add(3);
      break;
    case DeckType::ArenaDefence:
    case DeckType::EventLimitedPvpDefence:
    case DeckType::EventGuildBattleRaid:
    case DeckType::ArenaTrinityDefence:
    case DeckType::ArenaTrinityAttack:
      add(1);
      break;
    default:
      break;
  }
  return ids;
}

// Common decks with ids below 101 become deck 101. A second run changes nothing, since no such ids
// are left then.
void MoveDecksIntoGroups(Player& player) {
  const auto isOutside = [](DeckType type, int16_t id) { return type == DeckType::Common && id < firstCommonDeck; };
  for (proto::DiffUserDeck& all : player.belongings.user_deck) {
    const bool isTaken = std::ranges::any_of(all.modify, [](const proto::UserDeckInfo& deck) {
      return deck.deck_type == DeckType::Common && deck.deckid == firstCommonDeck;
    });
    // Deck 101 is already there and wins; the ones outside the groups are dropped, as two decks
    // must not share an id.
    if (isTaken) std::erase_if(all.modify, [&](const auto& deck) { return isOutside(deck.deck_type, deck.deckid); });
    for (proto::UserDeckInfo& deck : all.modify) {
      if (!isOutside(deck.deck_type, deck.deckid)) continue;
      deck.deckid = firstCommonDeck;
      // Brings each team to exactly four slots, with empty ones added at the end.
      for (cache::CardDeckCache& team : deck.decks) team.slots.resize(memberCount);
    }
  }
  for (proto::DiffUserDeckType& all : player.belongings.user_deck_type) {
    for (proto::UserDeckTypeInfo& chosen : all.modify) {
      // The choice moves along even when its deck was dropped, so that it points to deck 101.
      if (isOutside(chosen.deck_type, chosen.select_deckid)) chosen.select_deckid = firstCommonDeck;
    }
  }
}

void NameDecks(Player& player) {
  for (proto::DiffUserDeck& all : player.belongings.user_deck) {
    for (const DeckType type :
         {DeckType::Common, DeckType::RecaptureBattle, DeckType::ArenaDefence, DeckType::EventLimitedPvpDefence}) {
      for (const int16_t id : DeckIdsOf(type)) {
        const auto isIt = [&](const proto::UserDeckInfo& deck) { return deck.deck_type == type && deck.deckid == id; };
        auto deck = std::ranges::find_if(all.modify, isIt);
        // A missing deck is added with one empty team. The iterator is taken anew from insert,
        // because the list may have moved in memory.
        if (deck == all.modify.end()) deck = all.modify.insert(deck, {.deck_type = type, .deckid = id, .decks = {{}}});
        // Names that the player has given stay. The number is the place within the group: 203
        // becomes 第3隊.
        if (deck->name.empty()) deck->name = engine::Format("第{0}隊", id % groupSize);
      }
    }
  }
}

} // namespace servers
