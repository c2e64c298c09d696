#pragma once

#include "game/story/ISeenAgain.h"
#include "ui/navigation/Page.h"

// Prepares a new player for the first battle. Who has seen it before may skip the rest of the prologue.
class TutorialSkipPopup : public Page, public ISeenAgain {
 public:
  void OnPageStart() override;
  void OnSeenAgain() override {} // it has asked

  COMPONENT(TutorialSkipPopup, Page)
};
