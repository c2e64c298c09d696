/*
 * Shows and hides the bars for callers that needn't know whether header or control menu exist,
 * since a missing one is simply passed over.
 */
#include "shared/menus/MenuBars.h"

#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"

void ShowMenuBars(bool isShown, bool isAnimated) {
  VisibleHeader(isShown, isAnimated);
  // The control menu is given the flag the other way round from the header.
  if (GlobalMenu* menu = GlobalMenu::Instance()) menu->ShowControlMenuMeanwhile(isShown, !isAnimated);
}

engine::Hold HideMenuBars(bool isAnimated) {
  const Header* header = Header::Instance();
  // The header alone decides: if it is hidden, the control menu stays as it is.
  if (!header || !header->isVisible()) return {};
  ShowMenuBars(false, isAnimated);
  return engine::Hold([isAnimated] { ShowMenuBars(true, isAnimated); });
}

void VisibleHeader(bool is_visible, bool is_anime) {
  if (Header* header = Header::Instance()) header->ShowHeader(is_visible, is_anime);
}

void VisibleBackButton(bool is_visible) {
  if (Header* header = Header::Instance()) header->ShowBackButton(is_visible);
}

void SetHeaderHelp(HeaderHelp help, HeaderSubTutorial explanation) {
  Header* header = Header::Instance();
  if (!header) return;
  header->SetHelp(help);
  header->SetSubTutorial(explanation);
}
