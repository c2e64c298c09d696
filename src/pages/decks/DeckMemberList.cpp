/*
 * Shows one of the edited decks as four members, either as a row of a list through UpdateItem or
 * directly through ShowDeck. ShowDeck sets every mark of each member anew, so nothing stays from
 * the deck shown before. For recapture decks outside the status view, ShowKept then puts the kept
 * HP, SP and dead marks over these defaults, so it has to come last.
 */
#include "pages/decks/DeckMemberList.h"

#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "pages/decks/DeckMember.h"
#include "records/player/Cards.h"

COMPONENT_FIELDS(DeckMemberList, cmp_DeckMember_01, cmp_DeckMember_02, cmp_DeckMember_03, cmp_DeckMember_04,
                 isViewStatus)

namespace {

// In recapture battles all members of an own deck may be down before it has fought as often as it may.
bool IsUsedUp(const proto::UserDeckInfo& deck) {
  // An own recapture deck that is used but has one battle left is not used up. Lent decks and
  // other types go by IsUsed alone.
  const bool isCounted = deck.deck_type == DeckType::RecaptureBattle && !UserDeckInfoEx::IsRental(deck);
  return UserDeckInfoEx::IsUsed(deck) && (!isCounted || UserDeckInfoEx::RemainingBattleCount(deck) < 1);
}

// What the event has kept of the members, who are counted without the empty places.
void ShowKept(const proto::UserDeckInfo& deck, const std::array<DeckMemberCards, 4>& cards,
              const std::array<DeckMember*, 4>& members) {
  // Null when nothing is kept yet; all members then show full HP and no SP.
  const auto* kept = deck.keeps.empty() || deck.keeps[0].keep.empty() ? nullptr : &deck.keeps[0].keep[0].bprms;
  // The kept entries are looked up by place, which rises only at filled members: if member 1 is
  // empty, member 2 is found under idx 1.
  for (int32_t i = 0, place = 0; i < int32_t(members.size()); i++) {
    const int32_t maxHp = cards[size_t(i)].HpAtStart();
    // Once the deck has kept values, a member without an entry shows 0 HP but is not marked dead.
    DeckMember::Keep keep{.hp = kept ? 0 : maxHp, .maxHp = maxHp};
    bool isDead = false;
    if (cards[size_t(i)].battle && kept) {
      const auto state = std::ranges::find(*kept, place, &cache::BattleKeepBaseParamCache::idx);
      if (state != kept->end()) {
        keep.hp = state->nowhp;
        keep.sp = state->nowsp.empty() ? 0 : state->nowsp[0];
        isDead = !IsUsedUp(deck) && state->nowhp < 1;
      }
    }
    if (cards[size_t(i)].battle) place++;
    members[size_t(i)]->SetKeep(&keep);
    members[size_t(i)]->SetDead(isDead);
  }
}

} // namespace

std::array<DeckMember*, 4> DeckMemberList::Members() const {
  return {cmp_DeckMember_01.Get(), cmp_DeckMember_02.Get(), cmp_DeckMember_03.Get(), cmp_DeckMember_04.Get()};
}

void DeckMemberList::UpdateItem(int index, int, int) {
  ShowDeck(index);
}

void DeckMemberList::ShowDeck(int32_t index) {
  const auto deck = DeckUtility::GetEditDeckInfo(index);
  const auto cards = deck ? MembersOf(*deck) : std::array<DeckMemberCards, 4>();
  const bool isLent = deck && UserDeckInfoEx::IsRental(*deck);
  const DeckMember::Locks locks = isLent ? DeckMember::Locks() : DeckMember::Locks::Now();
  // The number i rises only in SetButtonEventId, so the cards must be read before that call.
  for (int32_t i = 0; DeckMember * member : Members()) {
    member->SetMember(cards[size_t(i)], locks, isViewStatus);
    member->SetButtonEventId(index, i++);
    member->SetKeep(nullptr);
    member->SetUsed(deck && !(isLent && isViewStatus) && IsUsedUp(*deck));
    member->SetDead(false);
  }
  if (deck && deck->deck_type == DeckType::RecaptureBattle && !isViewStatus) ShowKept(*deck, cards, Members());
}

void DeckMemberList::OnFrame() {
  for (DeckMember* member : Members()) member->PlayBonusEffect();
}

// All open together; the last one tells.
void DeckMemberList::OpenAssistSlot(const engine::Callback<void()>& onEnd) {
  // Only the last member gets the callback, so onEnd is not handed over four times.
  for (DeckMember* member : Members()) member->OpenAssistSlot(member == Members().back() ? onEnd : nullptr);
}
void DeckMemberList::OpenRuneLock(const engine::Callback<void()>& onEnd) {
  for (DeckMember* member : Members()) member->OpenRuneLock(member == Members().back() ? onEnd : nullptr);
}
