#pragma once

#include "shared/dialogs/CommonMessage.h"

// What a chapter is about, under its title.
class StorySummaryDialogue : public CommonMessage {
  COMPONENT(StorySummaryDialogue, CommonMessage)
};
