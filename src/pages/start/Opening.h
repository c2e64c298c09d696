#pragma once

#include "ui/navigation/Page.h"

// The dark before the first light. The story of the prologue begins here.
class Opening : public Page {
 public:
  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT(Opening, Page)
};
