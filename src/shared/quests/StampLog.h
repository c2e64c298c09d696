#pragma once

#include "engine/base/Signal.h"
#include "shared/quests/StampRoom.h"
#include "ui/lists/FilledList.h"

class StampIcon;

// A stamp that was sent, and who sent it.
class StampLogUnit : public engine::Component {
 public:
  engine::Ref<StampIcon> cmp_StampIcon;
  engine::Ref<SplitAlphaImage> img_Background;
  engine::Ref<SplitAlphaImage> img_NameBG;
  engine::Ref<SplitAlphaImage> img_PlayerIcon;
  engine::Ref<engine::Text> txt_Name;

  void Setup(const StampRoom& room, const StampRoom::StampLog& log);

  COMPONENT_CLASS(StampLogUnit, Component)
};

class StampLogListItem : public FilledListItem {
 public:
  engine::Ref<StampLogUnit> cmp_Teammate;
  engine::Ref<StampLogUnit> cmp_Self;

  void Setup(const StampRoom& room, const StampRoom::StampLog& log);
  void SetupEmpty();

  COMPONENT(StampLogListItem, FilledListItem, cmp_Teammate, cmp_Self)
};

// The latest stamps of the room, the newest below. Who reads the newest ones follows them; who has scrolled up stays
// there. It can be folded up.
class StampLog : public engine::Component {
 public:
  engine::Ref<ButtonEx> btn_ToggleButton;
  engine::Ref<DynamicList> lst_List;
  int32_t logMax = 30;
  float heightMin = 30;
  float heightCache = 0; // unfolded; 0 is the height that it begins with

  void Initialize();
  void OnAddStampLog() { UpdateLogList(); }
  void UpdateLogList();
  void OnPopOrOutPlayer(); // names and colours may have changed
  void PlayToggle();
  bool isOpened() const { return isOpened_; }

  COMPONENT_CLASS(StampLog, Component)

 private:
  int ShownCount() const;
  void ShowRow(StampLogListItem& row, int index) const;
  void ScrollToNewest();
  void SetOpened(bool isOpened, float seconds);

  bool isOpened_ = false;
  engine::Connection toggled_;
};
