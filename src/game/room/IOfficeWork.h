#pragma once

#include <string>

class Page;
class PageEvent;

// How home and its office-work view speak: home shows the view's tab, and the view asks home for what lies around it.

// The page of home.
struct IOfficeWorkHome {
  virtual ~IOfficeWorkHome() = default;
  virtual void SetActiveTab(bool isShown) = 0;  // the bar of tabs, and the doors at the left
  virtual void SetRoomTouchable(bool isOn) = 0; // a flick leads to the next tab, a tap lets somebody speak
  virtual void RestartUpdateOfficeWorkBadgeTask() = 0;
  virtual void ShowMissionInfo() = 0; // what has been reached meanwhile
  virtual void SkipMissionInfo() = 0;
};

// The view in its tab.
struct IOfficeWorkView {
  virtual ~IOfficeWorkView() = default;
  // The tab is chosen, or home comes with it, from the page of that name. The page is an IOfficeWorkHome.
  virtual void Initialize(Page& page, const std::string& formerPage) = 0;
  virtual void OnReturn(const PageEvent& ev) = 0;
  // Another tab is chosen, or home goes.
  virtual void OnFinalize(bool isCloaseHome) = 0;
  // Of each event of home while the tab is chosen. True when it was carried out; else home goes on with it, maybe under
  // another name.
  virtual bool OnEvent(PageEvent& ev) = 0;
  virtual void UpdateSlotList() = 0; // passes or schedules have changed
};
