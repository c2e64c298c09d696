/*
 * Fills the menu of deck groups and switches the edited group. Open draws the locks from a stored
 * flag, and only then may PlayUnlockEffect set that flag and play the opening, so the order of the
 * two matters. Select closes the menu and, if the group differs, updates DeckManager before it
 * tells the listener.
 */
#include "pages/decks/DeckGroupChangeMenu.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "game/tutorials/TutorialManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageBase.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/FadingLock.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(DeckGroupChangeMenu::ChangeMenu, button, image, text, lock_icon)
COMPONENT_FIELDS(DeckGroupChangeMenu, cmp_changeMenus, col_Selected, col_Normal, col_TextSelected, col_TextNormal)

namespace {

constexpr auto groupsOpened = DeckManager::DeckUnlockEffectType::DeckGroup;

} // namespace

void DeckGroupChangeMenu::Open() {
  Object().SetActive(true);
  for (size_t i = 0; i < cmp_changeMenus.size(); i++) {
    const ChangeMenu& menu = cmp_changeMenus[i];
    SetWritten(menu.text, DeckManager::instance()->GetGroupName(int32_t(i)));
    if (menu.button) menu.button->clickEventID = int32_t(i);
    // The first group never has a lock. The others keep theirs until the flag is set, even if
    // co-op is already open, so that the unlock motion has a lock to remove.
    FadingLock::Show(menu.lock_icon, i > 0 && !PlayerPrefsWrapper::GetIsDeck(groupsOpened));
  }
  ShowSelected();
  if (!TutorialManager::instance()->CheckContentLock(TutorialType::Coop, false)) PlayUnlockEffect();
}

void DeckGroupChangeMenu::ShowSelected() {
  const auto selected = size_t(DeckManager::instance()->editDeckGroupIndex());
  for (size_t i = 0; i < cmp_changeMenus.size(); i++) {
    const ChangeMenu& menu = cmp_changeMenus[i];
    if (menu.image) menu.image->SetColor(i == selected ? col_Selected : col_Normal);
    if (menu.text) menu.text->SetColor(i == selected ? col_TextSelected : col_TextNormal);
  }
}

// Once on this device.
void DeckGroupChangeMenu::PlayUnlockEffect() {
  if (PlayerPrefsWrapper::GetIsDeck(groupsOpened)) return;
  // Stored before the motions start, so the next Open finds the groups unlocked and doesn't play
  // them again.
  PlayerPrefsWrapper::SetIsDeck(groupsOpened, true);
  for (const ChangeMenu& menu : cmp_changeMenus) {
    if (!menu.lock_icon || !menu.lock_icon->IsActive()) continue;
    FadingLock::Open(menu.lock_icon, deckTop ? deckTop->BusyUntilCalled() : nullptr);
  }
}

void DeckGroupChangeMenu::Select(int32_t index) {
  if (index > 0 && TutorialManager::instance()->CheckContentLock(TutorialType::Coop, true)) return;
  DeckManager& decks = *DeckManager::instance();
  Close();
  // Choosing the current group only closes the menu.
  if (index == decks.editDeckGroupIndex()) return;
  decks.SetEditDeckGroupIndex(index);
  // Needs the new index to be set already, and comes before the callback so that the listener
  // finds the new group's decks.
  decks.UpdateGroupDeckInfos();
  changeGroupCallBack();
}
