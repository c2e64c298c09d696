#include "shared/menus/MenuBars.h"

#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"

void ShowMenuBars(bool isShown, bool isAnimated) {
  if (Header* header = Header::Instance()) header->ShowHeader(isShown, isAnimated);
  if (GlobalMenu* menu = GlobalMenu::Instance()) menu->ShowControlMenuMeanwhile(isShown, !isAnimated);
}
