#include "data/player/UserDeckInfoEx.h"

#include <span>

#include "records/player/Cards.h"

namespace {

constexpr size_t memberCount = 4;

std::span<const cache::CardDeckCache> TeamsOf(const proto::UserDeckInfo& deck_info) {
  const bool hasTeams =
      deck_info.deck_type == DeckType::None || deck_info.deck_type == DeckType::EventGuildBattleRaid ||
      deck_info.deck_type == DeckType::ArenaTrinityDefence || deck_info.deck_type == DeckType::ArenaTrinityAttack;
  return {deck_info.decks.data(), hasTeams ? deck_info.decks.size() : std::min<size_t>(deck_info.decks.size(), 1)};
}

// Shows each place with its card, 0 for an empty one, until `visit` answers true.
void Walk(const proto::UserDeckInfo& deck_info, bool is_battle, auto visit) {
  for (const cache::CardDeckCache& team : TeamsOf(deck_info)) {
    for (size_t place = 0; place < (is_battle ? memberCount : memberCount * 2); place++) {
      const size_t member = place % memberCount, assist = place / memberCount;
      int64_t card = 0;
      if (member < team.slots.size()) {
        const cache::CardDeckSlot& slot = team.slots[member];
        if (is_battle) {
          card = slot.battle_card_uniqid;
        } else if (assist < slot.assist_card_uniqids.size()) {
          card = slot.assist_card_uniqids[assist];
        }
      }
      if (visit(card)) return;
    }
  }
}

std::vector<int64_t> AllOf(const proto::UserDeckInfo& deck_info, bool is_battle) {
  std::vector<int64_t> cards;
  Walk(deck_info, is_battle, [&](int64_t card) {
    cards.push_back(card);
    return false;
  });
  return cards;
}

int64_t OneOf(const proto::UserDeckInfo& deck_info, bool is_battle, int32_t index, int32_t deck_idx) {
  const size_t cards = is_battle ? memberCount : memberCount * 2;
  if (index < 0 || size_t(index) >= cards) return 0;
  const size_t team = TeamsOf(deck_info).size() > 1 ? size_t(std::max(deck_idx, 0)) : 0;
  const std::vector<int64_t> all = AllOf(deck_info, is_battle);
  const size_t place = team * cards + size_t(index);
  return place < all.size() ? all[place] : 0;
}

} // namespace

int64_t UserDeckInfoEx::GetBattleCardUniqID(const proto::UserDeckInfo& deck_info, int32_t index, int32_t deck_idx) {
  return OneOf(deck_info, true, index, deck_idx);
}

int64_t UserDeckInfoEx::GetAssistCardUniqID(const proto::UserDeckInfo& deck_info, int32_t index, int32_t deck_idx) {
  return OneOf(deck_info, false, index, deck_idx);
}

std::vector<int64_t> UserDeckInfoEx::GetBattleCardUniqIDs(const proto::UserDeckInfo& deck_info) {
  return AllOf(deck_info, true);
}

std::vector<int64_t> UserDeckInfoEx::GetAssistCardUniqIDs(const proto::UserDeckInfo& deck_info) {
  return AllOf(deck_info, false);
}

int32_t UserDeckInfoEx::FindCard(const proto::UserDeckInfo& deck_info, bool is_battle, int64_t uniq_id) {
  int32_t place = -1, found = -1;
  Walk(deck_info, is_battle, [&](int64_t card) {
    place++;
    if (card == uniq_id) found = place;
    return found >= 0;
  });
  return found;
}
