#include "shared/menus/MenuBars.h"

#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"

void ShowMenuBars(bool isShown, bool isAnimated) {
  if (Header* header = Header::Instance()) header->ShowHeader(isShown, isAnimated);
  if (GlobalMenu* menu = GlobalMenu::Instance()) menu->ShowControlMenuMeanwhile(isShown, !isAnimated);
}

engine::Hold HideMenuBars(bool isAnimated) {
  const Header* header = Header::Instance();
  if (!header || !header->isVisible()) return {};
  ShowMenuBars(false, isAnimated);
  return engine::Hold([isAnimated] { ShowMenuBars(true, isAnimated); });
}
