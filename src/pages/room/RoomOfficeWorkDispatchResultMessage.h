#pragma once

#include "ui/navigation/Page.h"

// Tells by an effect how a work went, one of several that were fetched together. It closes by itself.
class RoomOfficeWorkDispatchResultMessage : public Page {
 public:
  std::vector<std::string> effectNames = {"ef_ui_00000_001_001_09", "ef_ui_00000_001_001_10", "ef_ui_00000_001_001_11"};
  float waitTime = 1; // 0 for as long as the effect lasts

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT(RoomOfficeWorkDispatchResultMessage, Page, waitTime)

 private:
  engine::Task<> PlayEffect(std::string effect);
};
