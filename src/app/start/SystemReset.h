#pragma once

#include "ui/pages/Page.h"

// Covers the screen while the game starts anew.
class SystemReset : public Page {
 public:
  void OnPageStart() override;

  COMPONENT(SystemReset, Page)
};
