/*
 * Lets the player mark, member by member, which places of the deck are to be filled. OnInitialize
 * takes the marks from the wishes and works out which places are offered and which are locked, the
 * same for all members. Each touch carries member and place in one number, goes through Turn and
 * redraws all marks. Every way out of the page gives the marks back as a Choice.
 */
#include "pages/decks/DeckAutoTargetSelect.h"

#include "data/player/UserDeckInfoEx.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/decks/DeckMemberList.h"
#include "records/player/Cards.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(DeckAutoTargetSelectItem::TargetSelect, button, targetOnObject, targetOffObject, lockObject)
COMPONENT_FIELDS(DeckAutoTargetSelectItem, cmp_targetSelect)
COMPONENT_FIELDS(DeckAutoTargetSelect, cmp_deckMemberList, cmp_deckAutoTargetSelect, btn_okButton, obj_disableButton)

void DeckAutoTargetSelectItem::ShowTargets(int32_t member, const DeckBuildWishes::Places& targets,
                                           const DeckBuildWishes::Places& offered,
                                           const DeckBuildWishes::Places& locked) const {
  for (size_t i = 0; i < std::min(cmp_targetSelect.size(), targets.size()); i++) {
    const TargetSelect& mark = cmp_targetSelect[i];
    // Member and place share one id: with eight places, place 3 of member 2 gives 2 * 8 + 3 = 19.
    // OnEvent takes it apart again by division and remainder.
    mark.button->clickEventID = member * int32_t(DeckBuildWishes::placeCount) + int32_t(i);
    Show(mark.button, offered[i]);
    Show(mark.targetOnObject, targets[i]);
    Show(mark.targetOffObject, !targets[i]);
    Show(mark.lockObject, locked[i]);
  }
}

engine::Task<> DeckAutoTargetSelect::OnInitialize(PageEvent& ev) {
  cmp_deckMemberList->ShowDeck(DeckManager::instance()->editDeckIndex());
  const auto wishes = ev.Take<DeckBuildWishes>();
  targets_ = wishes.targets;
  constexpr size_t firstAssist = DeckBuildWishes::assistPlaces, secondAssist = firstAssist + 1;
  const bool isSecondOpen = TutorialManager::IsUnlockUserExpansion(UserExpansionType::DeckAssistAdd);
  // All places get the value for runes first; the battle and assist places are then overwritten,
  // so this order matters.
  offered_.fill(wishes.isRune);
  offered_[0] = wishes.isBattle;
  offered_[firstAssist] = wishes.isAssist;
  offered_[secondAssist] = wishes.isAssist && isSecondOpen;
  locked_.fill(!wishes.isRune);
  // These two are never shown as locked. When their kind isn't wished they only lose their button.
  locked_[0] = locked_[firstAssist] = false;
  locked_[secondAssist] = !isSecondOpen;
  ShowTargets();
  return {};
}

void DeckAutoTargetSelect::ShowTargets() {
  bool isAny = false;
  for (size_t i = 0; i < std::min(targets_.size(), cmp_deckAutoTargetSelect.size()); i++) {
    cmp_deckAutoTargetSelect[i]->ShowTargets(int32_t(i), targets_[i], offered_, locked_);
    // A mark counts only where it is offered, so marks on a kind that isn't wished don't make OK
    // usable.
    for (size_t place = 0; place < offered_.size(); place++) isAny |= offered_[place] && targets_[i][place];
  }
  SetUsable(btn_okButton, obj_disableButton, isAny);
}

// Without a battle card a member can get nothing else.
void DeckAutoTargetSelect::Turn(size_t member, size_t place) {
  DeckBuildWishes::Places& targets = targets_[member];
  targets[place] = !targets[place];
  const auto deck = DeckUtility::GetEditDeckInfo();
  // A member who has a battle card can have each place turned on its own.
  if (deck && UserDeckInfoEx::GetBattleCardUniqID(*deck, int32_t(member)) > 0) return;
  // For a member without one, marking place 3 also marks place 0, and unmarking place 0 clears all
  // the rest. This line must come first, or the new mark would be cleared at once.
  if (place > 0 && targets[place]) targets[0] = true;
  if (!targets[0]) targets.fill(false);
}

bool DeckAutoTargetSelect::OnEvent(PageEvent& ev) {
  if (ev.name == "Target") {
    const auto id = size_t(ev.id);
    // Ids beyond the last member are ignored; a negative one turns into a huge number and fails
    // here too.
    if (id < targets_.size() * DeckBuildWishes::placeCount) {
      Turn(id / DeckBuildWishes::placeCount, id % DeckBuildWishes::placeCount);
    }
    ShowTargets();
    return true;
  }
  if (ev.name == "OK" || ev.name == "[BACK]" || ev.name == "BLOCKER") {
    // Going back keeps the marks as well, but only OK asks for the build.
    ev.Give(Choice{targets_, ev.name == "OK"});
    // Renamed only after the Choice has read the name; from here on OK leaves like any way back.
    if (ev.name == "OK") ev.name = "[BACK]";
  }
  return Page::OnEvent(ev);
}
