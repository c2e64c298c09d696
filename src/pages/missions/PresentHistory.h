#pragma once

#include "pages/missions/PresentListPage.h"

// The presents that were received. The box lies below it and keeps them.
class PresentHistory : public PresentListPage {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT(PresentHistory, PresentListPage)

 protected:
  const List& Shown() const override;
  void Load(int32_t page, const PresentManager::Done& success, const Refused& warning, bool isQuiet) override;
};
