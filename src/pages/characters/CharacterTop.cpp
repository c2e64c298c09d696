/*
 * Sets the locks and the badge of the menu when the page opens, and tests the closed ways again
 * when a button is pressed. For a closed way OnEvent answers true itself, so the event doesn't
 * reach Page::OnEvent.
 */
#include "pages/characters/CharacterTop.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/FadingLock.h"

namespace {

bool IsUnderMaintenance() {
  return MaintenanceManager::instance()->IsSelectContentUnderMaintenance(ContentType::Chara);
}

bool IsSomebodyAvailable() {
  const CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::Unowned);
  return std::ranges::any_of(cards, [](const auto& card) { return card->Available(); });
}

} // namespace

engine::Task<> CharacterTop::OnInitialize(PageEvent&) {
  StoryManager::instance()->ChooseBattle(WorkerType::None); // parties are arranged for no battle
  // Runes are locked for either of two reasons, the card list for maintenance alone.
  Show(go_LockItemRune, TutorialManager::IsContentLock(TutorialType::ItemRune) || IsUnderMaintenance());
  Show(go_LockItemCharaList, IsUnderMaintenance());
  Show(go_CharacterBadge, IsSomebodyAvailable());
  return {};
}

void CharacterTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::Character, HeaderSubTutorial::None);
}

bool CharacterTop::OnEvent(PageEvent& ev) {
  const bool isToRunes = ev.name == "ToRuneTop";
  // Asked before maintenance: where both apply, the maintenance page isn't opened.
  if (isToRunes && TutorialManager::instance()->CheckContentLock(TutorialType::ItemRune, true)) return true;
  if ((isToRunes || ev.name == "CardList") && IsUnderMaintenance()) {
    PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
    return true;
  }
  return Page::OnEvent(ev);
}

void CharacterTop::Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) {
  // Another key has no lock to open here, but cb_end must still be called, or whoever waits for it
  // would never go on.
  if (unlockKey != "ItemRune") return cb_end();
  FadingLock::Open(go_LockItemRune, cb_end);
}
