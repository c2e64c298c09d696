#include "game/decks/DeckAutoBuildRune.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "cards/info/CardInfos.h"
#include "game/decks/UserDeckCards.h"
#include "game/items/RuneManager.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"

using namespace UserDeckInfoEx;

namespace {

int32_t SubEffects(const RuneData& rune) {
  return (rune.userRune->subid1 > 0) + (rune.userRune->subid2 > 0) + (rune.userRune->subid3 > 0);
}

// The better one comes first.
auto Order(const RuneData& rune) {
  return std::tuple(-rune.userRune->lv, -int32_t(rune.runeItem->rarity), SubEffects(rune), rune.uniqid());
}

// What so many runes of the set give; null when that is nothing more than fewer of them.
const ItemRuneSet* EffectOf(const std::string& setName, size_t runes) {
  const auto rows = ItemRuneSetContainer::Find(setName);
  if (!rows) return nullptr;
  const auto effect = rows->container.Get(int32_t(runes));
  return effect ? &*effect : nullptr;
}

} // namespace

DeckAutoBuildRune::DeckAutoBuildRune(const DeckBuildWishes& wishes) : wishes_(wishes) {}
DeckAutoBuildRune::~DeckAutoBuildRune() = default;

void DeckAutoBuildRune::Fill(proto::UserDeckInfo& deck) {
  std::vector<Slot> slots;
  for (int32_t i = 0; i < memberCount; i++) {
    const auto card = GetBattleCard(deck, i);
    if (!card) continue;
    const auto shapes = BattleCardContainerEx::GetRuneShapeTypes(card->cardData());
    for (int32_t k = 0; k < std::min(card->GetTotalRuneSlotNum(), runeCount); k++) {
      if (!wishes_.IsTarget(size_t(i), DeckBuildWishes::runePlaces + size_t(k))) continue;
      slots.push_back({i, k, shapes[size_t(k)], nullptr});
      EquipDeckRune(deck, i, k, 0);
    }
  }

  free_.clear();
  const RuneManager& manager = *RuneManager::instance();
  if (const auto* runes = RuneManager::userRuneInfos()) {
    for (const auto& rune : *runes) {
      auto data = IsEquipRune(deck, rune->uniqid) ? nullptr : manager.GetRune(rune->uniqid);
      if (data) free_.push_back(std::move(data));
    }
  }
  std::ranges::sort(free_, {}, [](const Rune& rune) { return Order(*rune); });

  if (wishes_.isRuneSetEffect) FillSets(slots);
  for (Slot& slot : slots) {
    const auto rune = slot.rune ? free_.end() : std::ranges::find_if(free_, [&](const Rune& found) {
      return found->runeItem->runeShape == slot.shape;
    });
    if (rune != free_.end()) Take(slot, Rune(*rune));
  }
  for (const Slot& slot : slots) {
    if (slot.rune) EquipDeckRune(deck, slot.member, slot.index, slot.rune->uniqid());
  }
}

void DeckAutoBuildRune::Take(Slot& slot, const Rune& rune) {
  slot.rune = rune;
  std::erase(free_, rune);
}

void DeckAutoBuildRune::FillSets(std::vector<Slot>& slots) {
  for (size_t size = runeCount; size >= 2; size--) {
    for (int32_t member = 0; member < memberCount; member++) {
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

DeckAutoBuildRune::SetInSlots DeckAutoBuildRune::BestSet(std::vector<Slot*>& open, size_t size) const {
  std::set<std::string> sets;
  for (const Rune& rune : free_) {
    const std::string& name = rune->runeItem->setName;
    if (!name.empty() && EffectOf(name, size)) sets.insert(name);
  }
  SetInSlots best;
  for (const std::string& name : sets) {
    // Each choice of so many of the open slots, the first ones first.
    std::vector<bool> isChosen(open.size());
    std::fill_n(isChosen.begin(), size, true);
    do {
      std::vector<Slot*> chosen;
      for (size_t i = 0; i < open.size(); i++) {
        if (isChosen[i]) chosen.push_back(open[i]);
      }
      SetInSlots placed = Place(name, chosen);
      if (!placed.runes.empty() && (best.runes.empty() || placed.IsBetterThan(best))) best = std::move(placed);
    } while (std::prev_permutation(isChosen.begin(), isChosen.end()));
  }
  return best;
}

// None when the set lacks a rune for one of them.
DeckAutoBuildRune::SetInSlots DeckAutoBuildRune::Place(const std::string& setName,
                                                       const std::vector<Slot*>& slots) const {
  SetInSlots placed{.order = EffectOf(setName, slots.size())->autoBuild};
  for (Slot* slot : slots) {
    const auto rune = std::ranges::find_if(free_, [&](const Rune& found) {
      return found->runeItem->runeShape == slot->shape && found->runeItem->setName == setName &&
             std::ranges::none_of(placed.runes, [&](const auto& taken) { return taken.second == found; });
    });
    if (rune == free_.end()) return {};
    placed.runes.emplace_back(slot, *rune);
    placed.levels += (*rune)->userRune->lv;
    placed.rarities += int32_t((*rune)->runeItem->rarity);
    placed.subEffects += SubEffects(**rune);
  }
  return placed;
}

bool DeckAutoBuildRune::SetInSlots::IsBetterThan(const SetInSlots& other) const {
  const auto worth = [](const SetInSlots& set) {
    return std::tuple(set.levels, set.rarities, set.subEffects, -set.order);
  };
  return worth(*this) > worth(other);
}
