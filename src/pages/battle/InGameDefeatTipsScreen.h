#pragma once

#include "ui/navigation/Page.h"

class DownloadTipsScreen;

// Advice after a lost battle, and the way to where the player's cards grow.
class InGameDefeatTipsScreen : public Page {
 public:
  engine::Ref<DownloadTipsScreen> lnk_TipsScreen;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::Done; }

  COMPONENT_CLASS(InGameDefeatTipsScreen, Page)
};
