#pragma once

#include "shared/dialogs/CommonMessage.h"

// What is missed by skipping a story, under its title.
class SkitSummaryDialogue : public CommonMessage {
  COMPONENT(SkitSummaryDialogue, CommonMessage)
};
