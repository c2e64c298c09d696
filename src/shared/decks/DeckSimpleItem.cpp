/*
 * Fills four character icons from whatever describes a deck (a server record, the player's own
 * deck, bare card ids or a legion) and keeps the deck's total power for whoever asks. Each of
 * these paths runs Initialize first, then ShowCard for the places, and writes the power last where
 * there is one, because Initialize sets it to 0. A missing deck goes through EmptyDeck, which
 * shows card id 0 in every place. The item for three decks keeps no state of its own: ShowTeam
 * writes each leader and power straight to the widgets.
 */
#include "shared/decks/DeckSimpleItem.h"

#include "cards/CardManager.h"
#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/UserDeckCards.h"
#include "game/decks/UserLegionInfoEx.h"
#include "records/player/Cards.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(DeckSimpleItem, lnk_items)
COMPONENT_FIELDS(ArenaTrinityDeckSimpleItem, lnk_CharaTmbs, txt_TotalPowers)

namespace {

constexpr size_t memberCount = 4;
// PowerText shows words for any negative power, so this has to stay below zero.
constexpr int32_t masked = -1;

// An icon that gets another card can be touched again.
void SetTouchable(const CharaIcon& icon, bool isTouchable) {
  if (icon.icon().longDownButton) icon.icon().longDownButton->SetVisble(isTouchable);
}

std::string PowerText(int32_t power) {
  return power < 0 ? Words("arena", 3) : std::to_string(power);
}

} // namespace

// Adds up the first four cards. Powers of 100, 200, 300 and 400 give 1000, masked or not; three
// cards give 0, or -1 when masked.
int32_t DeckSimpleItem::PowerOf(const cache::BattleDeckCache& deck, bool is_mask) {
  if (deck.cards.size() < memberCount) return is_mask ? masked : 0;
  int32_t power = 0;
  for (size_t i = 0; i < memberCount; i++) power += deck.cards[i].power;
  return power;
}

// Has to run before ShowCard. A linker without an icon still leaves a null in items_, so that a
// place has the same index in both lists.
void DeckSimpleItem::Initialize() {
  totalPower_ = 0;
  items_.clear();
  for (const auto& linker : lnk_items) {
    CharaIcon* icon = items_.emplace_back(ShowLinked<CharaIcon>(linker));
    if (!icon) continue;
    icon->icon().SetEnableFlags(icon->UseIconFlags);
    const auto& touch = icon->icon().longDownButton;
    if (LongDownableButton* button = touch ? touch->button() : nullptr) {
      button->clickEventName = "Character";
      button->longDownEventName = "CharacterLong";
    }
  }
  // Touches are off again after every refill, so a page that wants them calls SetIconsTapEnabled
  // after SetDeck, not before.
  SetIconsTapEnabled(false);
}

void DeckSimpleItem::SetIconsTapEnabled(bool isEnabled) {
  // Kept as well as applied, since ShowCard needs it again for each icon it loads.
  isTapEnabled_ = isEnabled;
  for (const CharaIcon* icon : items_) {
    if (icon) SetTouchable(*icon, isEnabled);
  }
}

void DeckSimpleItem::ShowCard(size_t place, int32_t cardid, int32_t limitBreaks) {
  // A layout with fewer than four linkers just shows fewer faces.
  if (place >= items_.size() || !items_[place]) return;
  items_[place]->LoadImage(cardid, RewardType::BattleCard, limitBreaks, {});
  // Has to follow LoadImage, which would otherwise undo it.
  SetTouchable(*items_[place], isTapEnabled_);
}

void DeckSimpleItem::ShowCard(size_t place, const BattleCardInfo* card) {
  // A null card is passed on as id 0 without limit breaks, so callers can hand over empty places
  // unchecked.
  ShowCard(place, card ? card->cardId() : 0, card ? card->status()->limitBreak() : 0);
}

void DeckSimpleItem::SetDeck(const cache::BattleDeckCache* deck, bool is_mask) {
  if (!deck) return EmptyDeck();
  Initialize();
  for (size_t i = 0; i < memberCount; i++) {
    const bool isThere = i < deck->cards.size();
    // Places past the end of a short deck get a default card, which replaces the face shown there
    // before.
    const cache::UserBattleCard card = isThere ? deck->cards[i].battle_card : cache::UserBattleCard();
    ShowCard(i, card.battle_cardid, card.card_grow.limit_break_count);
  }
  totalPower_ = PowerOf(*deck, is_mask);
}

void DeckSimpleItem::SetDeck(const proto::UserDeckInfo* deck_info, int32_t deck_idx) {
  if (!deck_info) return EmptyDeck();
  Initialize();
  const auto cards = UserDeckInfoEx::GetBattleCards(*deck_info, deck_idx);
  for (size_t i = 0; i < memberCount; i++) ShowCard(i, i < cards.size() ? cards[i].get() : nullptr);
  // The same deck_idx as for the cards, so that faces and power belong to one deck.
  totalPower_ = UserDeckInfoEx::GetTotal(*deck_info, deck_idx);
}

// Ids alone tell no power: the total stays at the 0 from Initialize.
void DeckSimpleItem::SetDeck(const std::vector<int32_t>& card_ids) {
  Initialize();
  for (size_t i = 0; i < memberCount; i++) {
    const int32_t id = i < card_ids.size() ? card_ids[i] : 0;
    ShowCard(i, id, CharaIcon::GetLimitBreakCount(id));
  }
}

void DeckSimpleItem::SetLegion(const proto::UserLegionInfo* legion_info) {
  Initialize();
  for (size_t i = 0; legion_info && i < memberCount; i++) {
    // A fresh pointer for each place: if the lookup sets nothing, the place shows as empty and not
    // as the card before it.
    std::shared_ptr<BattleCardInfo> card;
    CardManager::instance()->GetCard(UserLegionInfoEx::GetBattleCardUniqID(*legion_info, int32_t(i)), card);
    ShowCard(i, card.get());
  }
}

void DeckSimpleItem::SetOpponentDeck() {
  const auto opponent = ArenaManager::instance()->selectOpponentData();
  const bool hasDeck = opponent && !opponent->battle_user.player.decks.empty();
  // Masked, so an opponent's incomplete deck shows words for its power.
  SetDeck(hasDeck ? &opponent->battle_user.player.decks[0] : nullptr, true);
}

void DeckSimpleItem::SetOpponentDeckTrinity(int32_t deck_number) {
  const auto opponent = ArenaManager::instance()->selectOpponentData();
  // Of three decks, numbers 0 to 2 are taken; -1 or 3 shows the empty deck.
  const bool hasDeck = opponent && deck_number >= 0 && size_t(deck_number) < opponent->battle_user.player.decks.size();
  SetDeck(hasDeck ? &opponent->battle_user.player.decks[size_t(deck_number)] : nullptr, true);
}

void DeckSimpleItem::EmptyDeck() {
  // The vector type matters: the overloads that take a pointer call EmptyDeck on null and would
  // never end.
  SetDeck(std::vector<int32_t>());
}

std::string DeckSimpleItem::GetTotalPowerString() const {
  return PowerText(totalPower_);
}

void ShowLeader(const engine::Ref<TemplateLinker>& linker, const cache::BattleDeckCache* deck) {
  auto* icon = ShowLinked<CharaIcon>(linker);
  if (!icon) return;
  const cache::UserBattleCard leader =
      deck && !deck->cards.empty() ? deck->cards[0].battle_card : cache::UserBattleCard();
  icon->LoadImage(leader.battle_cardid, RewardType::BattleCard, leader.card_grow.limit_break_count, {});
  SetTouchable(*icon, false);
}

// Three of them

void ArenaTrinityDeckSimpleItem::ShowTeam(size_t team, int32_t cardid, int32_t limitBreaks, int32_t power) {
  // Icons and texts are checked apart, as the layout may have more of one than of the other.
  if (team < lnk_CharaTmbs.size()) {
    if (auto* icon = ShowLinked<CharaIcon>(lnk_CharaTmbs[team])) {
      icon->LoadImage(cardid, RewardType::BattleCard, limitBreaks, {});
      SetTouchable(*icon, false);
    }
  }
  if (team < txt_TotalPowers.size()) SetText(txt_TotalPowers[team], PowerText(power));
}

void ArenaTrinityDeckSimpleItem::SetDeck(const std::vector<cache::BattleDeckCache>& decks, bool is_mask) {
  // Goes by the linkers and not by the decks, so a team without a deck is overwritten too: with a
  // default card and a power of 0.
  for (size_t team = 0; team < lnk_CharaTmbs.size(); team++) {
    const bool isThere = team < decks.size() && !decks[team].cards.empty();
    const cache::UserBattleCard leader = isThere ? decks[team].cards[0].battle_card : cache::UserBattleCard();
    ShowTeam(team, leader.battle_cardid, leader.card_grow.limit_break_count,
             team < decks.size() ? DeckSimpleItem::PowerOf(decks[team], is_mask) : 0);
  }
}

void ArenaTrinityDeckSimpleItem::SetDeck(const proto::UserDeckInfo& deck_info) {
  // The team's number serves as the deck's index, for its cards as for its total.
  for (size_t team = 0; team < lnk_CharaTmbs.size(); team++) {
    const auto cards = UserDeckInfoEx::GetBattleCards(deck_info, int32_t(team));
    const BattleCardInfo* leader = cards.empty() ? nullptr : cards[0].get();
    ShowTeam(team, leader ? leader->cardId() : 0, leader ? leader->status()->limitBreak() : 0,
             UserDeckInfoEx::GetTotal(deck_info, int32_t(team)));
  }
}

void ArenaTrinityDeckSimpleItem::ShowTotalPowers(bool isShown) {
  for (const auto& text : txt_TotalPowers) Show(text, isShown);
}

std::string ArenaTrinityDeckSimpleItem::GetTotalPowerText(int32_t index) const {
  // Reads back what ShowTeam wrote last, so a masked deck gives its words here and not a number.
  // An index out of range or an unset text gives an empty string.
  const bool isThere = index >= 0 && size_t(index) < txt_TotalPowers.size() && txt_TotalPowers[size_t(index)];
  return isThere ? txt_TotalPowers[size_t(index)]->GetText() : "";
}
