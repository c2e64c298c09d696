/*
 * Checks cards and whole decks against a regulation. For a player's deck, CardsOf turns the slots
 * into characters with elements, Allows tests them one by one, and HasLimitedChara tests the deck
 * as a whole; IsValidDeckTrinity joins both and words the problem. IsValidCards makes the same
 * tests on cards that the caller brings along, without the current player's data. Apart from that,
 * GetChosen picks out the conditions that a competition has set.
 */
#include "data/tables/RegulationTables.h"

#include <algorithm>
#include <array>
#include <vector>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/RegulatedCards.h"
#include "data/tables/TextTables.h"
#include "records/data/Arena.h"
#include "records/player/Cards.h"

namespace {

const TableClass<BattleRegulationContainer> regulations("battleregulation");
const TableClass<CompetitionBattleRegulationConditionContainer> conditions("competitionbattleregulationcondition");
const TableClass<CompetitionBattleRegulationConditionTypeContainer> conditionTypes(
    "competitionbattleregulationconditiontype");
const TableClass<CompetitionBattleRegulationConditionElementContainer> conditionElements(
    "competitionbattleregulationconditionelement");

using Card = BattleRegulationContainerEx::Card;

// The id itself tells which of the two tables to ask. If the card or its character isn't found,
// chara stays null, and that is the mark of an unknown card for all code below. Otherwise it
// points to the character's row, which the Card doesn't own.
Card CardOf(int32_t cardid) {
  const auto read = [](const auto row) {
    const auto chara = CharaContainer::Find(row ? row->charaid : 0);
    return chara ? Card{&*chara, row->element} : Card();
  };
  return CardId::IsAssist(cardid) ? read(AssistCardContainer::Find(cardid)) : read(BattleCardContainer::Find(cardid));
}

// A deck's cards: all battle cards, all first assist cards, all second ones. Without those that the player doesn't own
// and those that no table knows.
std::vector<Card> CardsOf(const proto::UserDeckInfo& deck_info, int32_t deck_number) {
  std::vector<Card> cards;
  const auto& player = DiffResultDataManagerGen::Current();
  // A negative number becomes a huge one by the cast, so this one test refuses it too. The deck
  // then counts as empty.
  if (static_cast<size_t>(deck_number) >= deck_info.decks.size()) return cards;
  const auto add = [&](int32_t cardid) {
    const Card card = CardOf(cardid);
    // HasLimitedChara and IsValidDeckTrinity use chara without a test, so unknown cards must not
    // get into the list.
    if (card.chara) cards.push_back(card);
  };
  const auto& slots = deck_info.decks[deck_number].slots;
  for (const cache::CardDeckSlot& slot : slots) {
    // Slots hold the ids of the player's own copies; the player's data leads from there to the id
    // that the tables know.
    if (const auto card = player.user_battle_card().Find(slot.battle_card_uniqid)) add(card->battle_cardid);
  }
  // The place is the outer loop, so two slots A and B give A1, B1, A2, B2. Wrong cards are later
  // named to the player in this order.
  for (size_t place = 0; place < 2; place++) {
    for (const cache::CardDeckSlot& slot : slots) {
      const int64_t id = place < slot.assist_card_uniqids.size() ? slot.assist_card_uniqids[place] : 0;
      if (const auto card = player.user_assist_card().Find(id)) add(card->assist_cardid);
    }
  }
  return cards;
}

std::string Join(const std::vector<std::string>& texts, const std::string& separator) {
  std::string joined;
  for (const std::string& text : texts) {
    // Compares addresses and not contents, so that a later text equal to the first still gets its
    // separator.
    if (&text != &texts.front()) joined += separator;
    joined += text;
  }
  return joined;
}

// 0 marks a place that isn't used.
std::array<int32_t, 3> LimitedCharas(const BattleRegulationRow& regulation) {
  return {regulation.limited_chara1, regulation.limited_chara2, regulation.limited_chara3};
}

bool Allows(const BattleRegulationRow& regulation, const CharaRow& chara) {
  if (regulation.limited_sex != Sex::None && chara.sex != regulation.limited_sex) return false;
  return regulation.limited_faction == Faction::None || chara.faction == regulation.limited_faction;
}

bool Allows(const BattleRegulationRow& regulation, const Card& card) {
  // The element's value less 1 is its bit: a flag of 5, binary 101, allows the values 1 and 3 and
  // refuses 2. An element of 0 would give bit -1, so it is refused before the shift.
  if (regulation.limited_element_flag != 0) {
    const int32_t bit = static_cast<int32_t>(card.element) - 1;
    if (bit < 0 || !(regulation.limited_element_flag >> bit & 1)) return false;
  }
  return card.chara && Allows(regulation, *card.chara);
}

// Each card must have its character here. Where the regulation names nobody even an empty deck
// passes; where it names somebody an empty deck fails.
bool HasLimitedChara(const BattleRegulationRow& regulation, const std::vector<Card>& cards) {
  using namespace BattleRegulationContainerEx;
  const auto isAskedFor = [&](const Card& card) { return IsValidLimitedChara(regulation, card.chara->key); };
  return !IsValidOptionLimitedChara(regulation) || std::ranges::any_of(cards, isAskedFor);
}

} // namespace

std::vector<CompetitionCondition> CompetitionBattleRegulationConditionContainerEx::GetChosen(
    const CompetitionBattleRegulationConditionContainer* self, const proto::CompetitionDetailInfo& detail) {
  std::vector<CompetitionCondition> chosen;
  const auto group = self ? self->Get(detail.cond_groupid) : nullptr;
  if (!group || !detail.cond_settings) return chosen;
  // Walks through the group and not the settings. That keeps the group's order, takes a condition
  // once even if its key was set twice, and passes over keys that the group lacks.
  std::ranges::copy_if(group->container.items, std::back_inserter(chosen), [&](const CompetitionCondition& condition) {
    return std::ranges::count(*detail.cond_settings, condition.key) > 0;
  });
  return chosen;
}

bool BattleRegulationContainerEx::IsValidCard(const BattleRegulationRow& regulation, int32_t cardid) {
  return Allows(regulation, CardOf(cardid));
}

bool BattleRegulationContainerEx::IsValidChara(const BattleRegulationRow& regulation, int32_t chara_id) {
  const auto chara = CharaContainer::Find(chara_id);
  return chara && Allows(regulation, *chara);
}

bool BattleRegulationContainerEx::IsValidCards(const BattleRegulationRow& regulation, const std::vector<Card>& cards) {
  const auto isAllowed = [&](const Card& card) { return Allows(regulation, card); };
  // The order matters: Allows refuses a card without a character, so HasLimitedChara is reached
  // only when all have one.
  return std::ranges::all_of(cards, isAllowed) && HasLimitedChara(regulation, cards);
}

bool BattleRegulationContainerEx::IsValidOptionLimitedChara(const BattleRegulationRow& regulation) {
  return std::ranges::any_of(LimitedCharas(regulation), [](int32_t chara_id) { return chara_id != 0; });
}

bool BattleRegulationContainerEx::IsValidLimitedChara(const BattleRegulationRow& regulation, int32_t chara_id) {
  return std::ranges::count(LimitedCharas(regulation), chara_id) > 0;
}

std::string BattleRegulationContainerEx::NeedCharacterNames(const BattleRegulationRow& regulation) {
  std::vector<std::string> names;
  for (int32_t chara_id : LimitedCharas(regulation)) {
    if (const auto chara = CharaContainer::Find(chara_id)) names.push_back(chara->name);
  }
  return Join(names, " / ");
}

bool BattleRegulationContainerEx::IsValidDeckLimitedChara(const BattleRegulationRow& regulation,
                                                          const proto::UserDeckInfo& deck_info) {
  // A single deck is checked as number 0 of its decks.
  return IsValidDeckTrinityLimitedChara(regulation, deck_info, 0);
}

bool BattleRegulationContainerEx::IsValidDeckTrinityLimitedChara(const BattleRegulationRow& regulation,
                                                                 const proto::UserDeckInfo& deck_info,
                                                                 int32_t deck_number) {
  return HasLimitedChara(regulation, CardsOf(deck_info, deck_number));
}

bool BattleRegulationContainerEx::IsValidDeck(const BattleRegulationRow* regulation,
                                              const proto::UserDeckInfo* deck_info, std::string* problem) {
  return IsValidDeckTrinity(regulation, deck_info, 0, problem);
}

bool BattleRegulationContainerEx::IsValidDeckTrinity(const BattleRegulationRow* regulation,
                                                     const proto::UserDeckInfo* deck_info, int32_t deck_number,
                                                     std::string* problem) {
  // The pointer serves as the answer: false without a deck, true for a deck without a regulation.
  // `problem` isn't touched in either case.
  if (!deck_info || !regulation) return deck_info;
  const std::vector<Card> cards = CardsOf(*deck_info, deck_number);
  std::vector<std::string> wrongCards;
  for (const Card& card : cards) {
    // A character with two wrong cards is named twice.
    if (!Allows(*regulation, card)) wrongCards.push_back(card.chara->name);
  }
  const bool isValid = wrongCards.empty() && HasLimitedChara(*regulation, cards);
  // For a valid deck `problem` keeps what it held, so callers should go by the result and not by
  // the text.
  if (isValid || !problem) return isValid;

  // Wrong cards are told first. The characters still needed are named only once every card is
  // allowed, so a deck with both problems shows the second after the first is solved.
  if (wrongCards.empty()) {
    *problem = Words("regulation", 2, NeedCharacterNames(*regulation));
  } else {
    const std::string names = Join(wrongCards, Words("regulation", 3));
    *problem = Words("regulation", 1, regulation->name, names);
  }
  return false;
}
