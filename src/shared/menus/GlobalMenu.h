#pragma once

#include "ui/navigation/Page.h"

// The menu that leads to all parts of the game, beside the pages of the main context.
class GlobalMenu : public Page {
 public:
  bool existControlMenu = true;

  void AfterUpdate() {}

  COMPONENT(GlobalMenu, Page)
};
