/*
 * Runs the menu for the deck being edited: taking off its runes, emptying it, or going on to
 * choose or copy a deck. Touches arrive as named events and are matched to methods in OnEvent. The
 * two actions that change the deck ask first, then send, and leave the page only from the
 * callback. Refusal decides both how the buttons look and what OpenDecks answers, so the two
 * agree.
 */
#include "pages/decks/DeckMenu.h"

#include "data/EnumExtensions.h"
#include "data/player/UserDeckInfoEx.h"
#include "data/tables/TextTables.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/RentalDecks.h"
#include "records/player/Cards.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(DeckMenu, go_ChangeGroupName, go_SelectGroup, go_EventTeamCopy, go_RentalDeckButton,
                 go_RentalDeckBadge)

using CallMode = DeckManager::CallMode;

engine::Task<> DeckMenu::OnInitialize(PageEvent&) {
  const DeckType type = DeckManager::instance()->deckType();
  Show(go_ChangeGroupName, type == DeckType::Common);
  Show(go_EventTeamCopy, EnumExtensions::IsSupportedShareCommon(type));
  Show(go_RentalDeckButton, type == DeckType::RecaptureBattle);
  Show(go_RentalDeckBadge, RentalDecks::IsNew());
  ZunUIUtility::ShowButtonDisable(go_SelectGroup.Get(), !Refusal(CallMode::Call).empty());
  ZunUIUtility::ShowButtonDisable(go_EventTeamCopy.Get(), !Refusal(CallMode::Copy).empty());
  return {};
}

// Empty text means that the mode is allowed. A lent deck refuses both modes with different words,
// while an empty or missing one refuses only copying.
std::string DeckMenu::Refusal(CallMode mode) {
  const auto deck = DeckUtility::GetEditDeckInfo();
  if (deck && UserDeckInfoEx::IsRental(*deck)) return Words("rental_deck_warning", mode == CallMode::Copy ? 7 : 1);
  const bool isEmpty = !deck || UserDeckInfoEx::IsEmptyTeamMember(*deck);
  return mode == CallMode::Copy && isEmpty ? Words("deck_build", 29) : "";
}

bool DeckMenu::OnEvent(PageEvent& ev) {
  static const PageActions<DeckMenu> actions{{"RemoveAllEquipRune", &DeckMenu::RemoveRunes},
                                             {"DissolutionGroup", &DeckMenu::EmptyDeck},
                                             {"ToDeckSelectGroup", &DeckMenu::OpenDecks},
                                             {"ToEventTeamCopy", &DeckMenu::OpenDecks}};
  // The page's own handling gets the event only when Run returns false.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void DeckMenu::RemoveRunes() {
  const auto remove = [this](bool isYes) {
    if (!isYes) return;
    DeckManager& decks = *DeckManager::instance();
    // One id of 0 for each rune place, as the vector starts zeroed.
    const std::vector<int64_t> none(UserDeckInfoEx::runeCount);
    for (int32_t member = 0; member < UserDeckInfoEx::memberCount; member++) {
      decks.EquipDeckRunes(decks.editDeckIndex(), member, none);
    }
    // Sent once, after all members have been changed, and not for each of them.
    DeckSave::Send({this, [this] { PostEvent("[BACK]"); }});
  };
  PageManager::instance()->OpenSystemYesNo(Words("deck_menu_rune_remove", 2), {this, remove},
                                           Words("deck_menu_rune_remove", 1));
}

void DeckMenu::EmptyDeck() {
  const auto empty = [this](bool isYes) {
    if (!isYes) return;
    DeckManager& decks = *DeckManager::instance();
    // This runs after EmptyDeck has returned. The captured reference stays good because it names
    // the manager's instance and not a local object. The groups are updated before the page goes
    // back.
    const auto emptied = [this, &decks] {
      decks.UpdateGroupDeckInfos();
      PostEvent("[BACK]");
    };
    decks.SendRemoveDeck(decks.editDeckIndex(), {this, emptied}, DeckSave::OrTell());
  };
  PageManager::instance()->OpenSystemYesNo(Words("deck_menu_remove", 2), {this, empty}, Words("deck_menu_remove", 1));
}

bool DeckMenu::OpenDecks(PageEvent& ev) {
  const CallMode mode = ev.name == "ToEventTeamCopy" ? CallMode::Copy : CallMode::Call;
  const std::string refusal = Refusal(mode);
  if (!refusal.empty()) {
    PageManager::instance()->OpenSystemMessageBelt(refusal);
    return true;
  }
  // Set only when nothing refuses, so a refused touch leaves the former mode in place.
  DeckManager::instance()->callMode = mode;
  return false;
}
