#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Value.h"

// What an automatic test of the running game may ask about its pages; see Visitor.
//
// A call brings the name of the query and its argument. What can't be answered now gives nothing, or false.
class AutomationPageInfo {
 public:
  engine::Value GetPageInfo(const std::vector<engine::Value>& args) const;

  // Of the main pages, the one in front and the lowest; system dialogs don't count.
  engine::Value GetFrontPageName() const;
  engine::Value GetBackPageName() const;
  bool CheckPageName(std::string_view name) const; // whether it is open
  bool GetIsChanging() const;
  // Of the engine's scene.
  engine::Value GetCurrentSceneName() const;
  bool CheckCurrentSceneName(std::string_view name) const;
  // Of the pages that belong together.
  engine::Value GetCurrentPageName() const;
  bool CheckCurrentPageSceneName(std::string_view name) const;
  engine::Value CheckGlobalPopup() const; // the name of the popup's object
};
