#pragma once

#include "ui/navigation/Page.h"

// Covers the screen while the game starts anew.
class SystemReset : public Page {
 public:
  void OnPageStart() override;

  COMPONENT(SystemReset, Page)
};
