#pragma once

#include <string>
#include <vector>

#include "ui/navigation/PageBase.h"

// Leads from a popup to a page of the game and taps on there. The popup has one as a member, and tells it when it goes.
class WayOn {
 public:
  // Where that page is open already, it is tapped at once.
  void To(const std::string& page, std::vector<PageBase::AutoEventData> taps);
  void OnFinalize();

 private:
  std::vector<PageBase::AutoEventData> taps_; // until the popup has gone
};
