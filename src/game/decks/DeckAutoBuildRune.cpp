/*
 * Fills the wished rune slots of a deck. Fill first empties these slots, then lists the free runes
 * from best to worst, gives whole sets to the members if that is wished, and puts the best single
 * runes into what is left. The deck gets the result only at the end. The slots and both indexes
 * point into runes_, which therefore must not change once FindFree has built them.
 */
#include "game/decks/DeckAutoBuildRune.h"

#include <algorithm>
#include <tuple>

#include "cards/info/CardInfos.h"
#include "game/decks/DeckManager.h"
#include "game/decks/UserDeckCards.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"

using namespace UserDeckInfoEx;

namespace {

int32_t SubEffects(const RuneData& rune) {
  return (rune.userRune->subid1 > 0) + (rune.userRune->subid2 > 0) + (rune.userRune->subid3 > 0);
}

// The better one comes first.
auto Order(const RuneData& rune) {
  // Level and rarity are negated, so that an ascending sort puts the high ones first. The unique
  // id at the end settles the order of runes that are otherwise equal.
  return std::tuple(-rune.userRune->lv, -int32_t(rune.runeItem->rarity), SubEffects(rune), rune.uniqid());
}

} // namespace

void DeckAutoBuildRune::Fill(proto::UserDeckInfo& deck) {
  std::vector<Slot> slots;
  for (int32_t i = 0; i < memberCount; i++) {
    const auto card = GetBattleCard(deck, i);
    if (!card) continue;
    const auto shapes = BattleCardContainerEx::GetRuneShapeTypes(card->cardData());
    for (int32_t k = 0; k < std::min(card->GetTotalRuneSlotNum(), runeCount); k++) {
      if (!wishes_.IsTarget(size_t(i), DeckBuildWishes::runePlaces + size_t(k))) continue;
      slots.push_back({i, k, shapes[size_t(k)], nullptr});
      // This has to come before FindFree, which leaves out what the deck wears; so the rune that
      // was here can be chosen again.
      EquipDeckRune(deck, i, k, 0);
    }
  }
  FindFree(deck);
  if (wishes_.isRuneSetEffect) FillSets(slots);
  for (Slot& slot : slots) {
    const auto& runes = free_[slot.shape];
    // The lists follow the order of runes_, so the first one is the best free rune of this shape.
    if (!slot.rune && !runes.empty()) Take(slot, runes.front());
  }
  for (const Slot& slot : slots) {
    // A slot for which nothing was found stays empty, as its old rune was taken off above.
    if (slot.rune) EquipDeckRune(deck, slot.member, slot.index, slot.rune->uniqid());
  }
}

void DeckAutoBuildRune::FindFree(const proto::UserDeckInfo& deck) {
  runes_.clear();
  free_.clear();
  freeOfSets_.clear();
  const std::vector<int64_t> worn = GetRuneUniqIDs(deck, 0);
  const auto decks = DeckManager::instance();
  if (const auto* runes = RuneManager::userRuneInfos()) {
    for (const auto& rune : *runes) {
      const auto row = ItemRuneContainer::Find(rune->runeid);
      const bool isWorn =
          std::ranges::count(worn, rune->uniqid) > 0 || (decks && decks->WearerInOtherTeam(rune->uniqid) > 0);
      if (row && !isWorn) runes_.push_back({rune, row});
    }
  }
  // Sorting moves the runes, so it must be done before the indexes below take their addresses.
  std::ranges::sort(runes_, {}, Order);
  for (const RuneData& rune : runes_) {
    free_[rune.runeItem->runeShape].push_back(&rune);
    const std::string& set = rune.runeItem->setName;
    if (!set.empty()) freeOfSets_[set][rune.runeItem->runeShape].push_back(&rune);
  }
}

void DeckAutoBuildRune::Take(Slot& slot, const RuneData* rune) {
  slot.rune = rune;
  // A rune of a set is in both indexes and must leave both, or it could be given to a second slot.
  std::erase(free_[slot.shape], rune);
  const auto set = freeOfSets_.find(rune->runeItem->setName);
  if (set != freeOfSets_.end()) std::erase(set->second[slot.shape], rune);
}

void DeckAutoBuildRune::FillSets(std::vector<Slot>& slots) {
  // Larger sets go first, for all members, before a smaller one is tried. Single runes are left to
  // Fill.
  for (size_t size = runeCount; size >= 2; size--) {
    for (int32_t member = 0; member < memberCount; member++) {
      // One member may wear several sets of the same size: four open slots can take two sets of
      // two. It ends because each round fills slots, until too few are open or no set fits.
      for (;;) {
        std::vector<Slot*> open;
        for (Slot& slot : slots) {
          if (slot.member == member && !slot.rune) open.push_back(&slot);
        }
        const SetInSlots best = open.size() >= size ? BestSet(open, size) : SetInSlots();
        if (best.runes.empty()) break;
        for (const auto& [slot, rune] : best.runes) Take(*slot, rune);
      }
    }
  }
}

// Of the sets that have an effect for just so many runes, in each choice of so many slots, the first ones first.
DeckAutoBuildRune::SetInSlots DeckAutoBuildRune::BestSet(const std::vector<Slot*>& open, size_t size) const {
  SetInSlots best;
  for (const auto& [name, runes] : freeOfSets_) {
    const auto effects = ItemRuneSetContainer::Find(name);
    if (!effects || !effects->container.Get(int32_t(size))) continue;
    std::vector<bool> isChosen(open.size());
    // The marks start with all chosen slots in front, which is the last arrangement in sorted
    // order, so prev_permutation visits each choice just once. Two of three slots give 110, 101
    // and 011.
    std::fill_n(isChosen.begin(), size, true);
    do {
      SetInSlots placed{.order = effects->container.items.front().autoBuild};
      std::map<ItemRuneShapeType, size_t> taken;
      for (size_t i = 0; i < open.size(); i++) {
        const auto fitting = isChosen[i] ? runes.find(open[i]->shape) : runes.end();
        if (fitting == runes.end() || taken[open[i]->shape] == fitting->second.size()) continue;
        // The count for each shape moves on with every rune, so two slots of the same shape get
        // the best and the second best rune and not the same one twice.
        const RuneData* rune = fitting->second[taken[open[i]->shape]++];
        placed.runes.emplace_back(open[i], rune);
        placed.levels += rune->userRune->lv;
        placed.rarities += int32_t(rune->runeItem->rarity);
        placed.subEffects += SubEffects(*rune);
      }
      // A choice in which a slot found no rune has fewer than size runes and is dropped. On a tie
      // the earlier choice stays, since IsBetterThan is strict.
      const bool isWhole = placed.runes.size() == size;
      if (isWhole && (best.runes.empty() || placed.IsBetterThan(best))) best = std::move(placed);
    } while (std::prev_permutation(isChosen.begin(), isChosen.end()));
  }
  return best;
}

bool DeckAutoBuildRune::SetInSlots::IsBetterThan(const SetInSlots& other) const {
  const auto worth = [](const SetInSlots& set) {
    // The sums are compared from left to right, each one only if those before it are equal. The
    // order is negated, so the lower number wins.
    return std::tuple(set.levels, set.rarities, set.subEffects, -set.order);
  };
  return worth(*this) > worth(other);
}
