#pragma once

#include "ui/navigation/Page.h"

struct PageStep;

// The menu that leads to all parts of the game, beside the pages of the main context.
class GlobalMenu : public Page {
 public:
  bool existControlMenu = true;

  static GlobalMenu* Instance(); // null while there is none
  static void SetViewGlobalControlMenu(bool is_view);

  void AfterUpdate() {}
  // A change of pages begins: the next page's definition says whether the control menu is there.
  static void OnBeforeChange(const PageStep& step);

  BackKey OnBackKey() override { return BackKey::Below; }

  COMPONENT(GlobalMenu, Page)
};
