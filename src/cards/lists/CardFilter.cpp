/*
 * Narrows an array of cards by the flags that are set, one group after another, keeping the order
 * of those that stay. Plain tests sit in a table where a flag's bit number finds its test; the
 * word needs the typed text and a memory of earlier results, so it has its own class. Tests of
 * tags go through AnyActiveTag, which picks the tags that count for a card.
 */
#include "cards/lists/CardFilter.h"

#include <algorithm>
#include <unordered_map>

#include "cards/KanaSearch.h"
#include "cards/SkillTagManager.h"
#include "cards/info/CardInfos.h"
#include "data/tables/CardId.h"
#include "data/tables/SkillDescriptions.h"

namespace {

template <ElementType element>
bool HasElement(const ICardInfo& card) {
  return card.data()->element == element;
}

template <SkillCategoryType category>
bool HasSkill(const ICardInfo& card) {
  if (!CardId::IsChara(card.cardId())) return false;
  // Just the first skill counts, at the card's present rank; without a description the card fails.
  const auto skill = SkillDescriptionGen2ContainerEx::GetItem(SkillDescriptionGen2Container::instance(),
                                                              card.data()->skillid1, card.status()->skillRank1());
  // The shift binds tighter than the &, so this tests the bit numbered by the category.
  return skill && (skill->skillCategoryTypeFlags & 1 << static_cast<int32_t>(category)) != 0;
}

// The casts are unchecked: what is not a battle card is taken for an assist card, so callers must
// pass one of the two.
const std::vector<int32_t>& UniqueTagsOf(const ICardInfo& card) {
  return CardInfoEx::IsUserUseBattle(card)
             ? static_cast<const BattleCardInfo&>(card).userCardInfo->equip_unique_skilltagids
             : static_cast<const AssistCardInfo&>(card).userCardInfo->equip_unique_skilltagids;
}

// Of the card's own tags each limit break opens one. The player's cards can wear unique ones besides.
bool AnyActiveTag(const ICardInfo& card, auto matches) {
  const auto& tags = card.data()->skillTags;
  // A negative limit break counts as 0 and one beyond the list as its full length: with three
  // tags, 2 opens the first two and 5 opens all three.
  const auto active = std::clamp<size_t>(std::max<int32_t>(card.status()->limitBreak(), 0), 0, tags.size());
  if (std::any_of(tags.begin(), tags.begin() + active, matches)) return true;
  if (!card.isHave() || !SkillTagManager::isValid()) return false;
  const auto& owned = SkillTagManager::instance()->skillTags;
  // An id that the manager's table lacks is passed over, as ContainsKey is asked before Item.
  return std::ranges::any_of(UniqueTagsOf(card),
                             [&](int32_t id) { return owned.ContainsKey(id) && matches(owned.Item(id)); });
}

template <bool (*matches)(const SkillTagData&)>
bool HasTag(const ICardInfo& card) {
  return card.isHave() && AnyActiveTag(card, matches);
}

bool IsPassive(const SkillTagData& tag) {
  return tag.skillData && tag.skillData->type == SkillType::Passive;
}
// No passive tag meets two of these kinds: without a trigger the place decides, otherwise
// BattleStart or another trigger together with the passive type.
bool IsBuff(const SkillTagData& tag) {
  return IsPassive(tag) && tag.skillData->trigger == SkillTrigger::None &&
         tag.skillData->enablePlace == FavoritePlace::None;
}
bool IsAreaBuff(const SkillTagData& tag) {
  return IsPassive(tag) && tag.skillData->trigger == SkillTrigger::None &&
         tag.skillData->enablePlace != FavoritePlace::None;
}
template <SkilltagPassiveType type>
bool IsBattleStart(const SkillTagData& tag) {
  return IsPassive(tag) && tag.skillData->trigger == SkillTrigger::BattleStart &&
         tag.skillData->skilltagPassiveType == type;
}
template <SkilltagPassiveType type>
bool IsCond(const SkillTagData& tag) {
  return IsPassive(tag) && tag.skillData->trigger != SkillTrigger::None &&
         tag.skillData->trigger != SkillTrigger::BattleStart && tag.skillData->skilltagPassiveType == type;
}
bool IsOfficeWork(const SkillTagData& tag) {
  return tag.tagData && tag.tagData->skilltagType == SkilltagType::OfficeWork;
}
bool IsWithoutEffect(const SkillTagData& tag) {
  // Tags of office work have no skillData either, so they are taken out first. An unknown tag name
  // counts as without effect.
  return !IsOfficeWork(tag) && !tag.skillData;
}

using Filter = bool (*)(const ICardInfo& card);

constexpr size_t wordFilter = static_cast<size_t>(CardFilterType::SkillTag_Word);
// Entries must stand in the order of CardFilterType. The word's place is null, and the groups in
// Run step over it.
constexpr std::array<Filter, static_cast<size_t>(CardFilterType::Sizeof)> filters = {
    HasElement<ElementType::Red>,
    HasElement<ElementType::Green>,
    HasElement<ElementType::Blue>,
    HasElement<ElementType::White>,
    HasElement<ElementType::Gray>,
    HasElement<ElementType::Black>,
    HasSkill<SkillCategoryType::Attack>,
    HasSkill<SkillCategoryType::Support>,
    HasSkill<SkillCategoryType::Jammer>,
    HasSkill<SkillCategoryType::Heal>,
    nullptr, // the word
    HasTag<IsBuff>,
    HasTag<IsAreaBuff>,
    HasTag<IsBattleStart<SkilltagPassiveType::Heal>>,
    HasTag<IsBattleStart<SkilltagPassiveType::Buff>>,
    HasTag<IsBattleStart<SkilltagPassiveType::Debuff>>,
    HasTag<IsCond<SkilltagPassiveType::Heal>>,
    HasTag<IsCond<SkilltagPassiveType::Buff>>,
    HasTag<IsCond<SkilltagPassiveType::Debuff>>,
    HasTag<IsOfficeWork>,
    HasTag<IsWithoutEffect>,
};

// Finds a word in the tags of many cards, in each tag once.
class TagSearch {
 public:
  explicit TagSearch(const std::string& word) : word_(word) {}

  bool IsIn(const ICardInfo& card) {
    return word_.empty() || AnyActiveTag(card, [this](const SkillTagData& tag) {
             if (tag.name.empty()) return false;
             // The result is kept by name, so a tag worn by fifty cards is compared once.
             const auto [found, isNew] = found_.try_emplace(tag.name);
             if (isNew) found->second = KanaSearch::IsMatch(word_, tag.kana, tag.name);
             return found->second;
           });
  }

 private:
  // A reference, so the word must outlive the search.
  const std::string& word_;
  std::unordered_map<std::string, bool> found_;
};

} // namespace

CardArray CardFilterEx::Run(CardArray cardInfos, CardFilterTypeFlags filterTypeFlasg,
                            const CardFilterWords& filterWordList) {
  const auto isOn = [&](size_t type) { return (static_cast<uint32_t>(filterTypeFlasg) >> type & 1) != 0; };
  if (isOn(wordFilter)) {
    TagSearch search(filterWordList[wordFilter]);
    std::erase_if(cardInfos, [&](const auto& card) { return !search.IsIn(*card); });
  }
  constexpr size_t skills = static_cast<size_t>(CardFilterType::SkillType_Attack);
  // With Red, Blue and Attack on, a blue card passes the first round, but falls in the second if
  // its skill lacks the Attack category.
  for (const auto& [first, end] : {std::pair<size_t, size_t>(0, skills), std::pair(skills, wordFilter),
                                   std::pair(wordFilter + 1, filters.size())}) {
    std::vector<Filter> chosen;
    for (size_t type = first; type < end; type++) {
      if (isOn(type)) chosen.push_back(filters[type]);
    }
    // Without this, none_of over an empty list would be true and remove all cards.
    if (chosen.empty()) continue;
    std::erase_if(cardInfos, [&](const auto& card) {
      return std::ranges::none_of(chosen, [&](Filter isTarget) { return isTarget(*card); });
    });
  }
  return cardInfos;
}
