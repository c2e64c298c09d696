#pragma once

#include "ui/navigation/Page.h"

// Prepares a new player for the first battle. Who has seen it before may skip the rest of the prologue.
class TutorialSkipPopup : public Page {
 public:
  void OnPageStart() override;

  COMPONENT(TutorialSkipPopup, Page)

 private:
  bool hasAsked_ = false;
};
