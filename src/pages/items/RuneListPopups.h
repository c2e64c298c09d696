#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// The set whose runes are shown: what the dialog about it is opened with, and what it answers.
struct RuneSetName {
  std::string name; // empty for all
};

// Lets the player choose one of the sets that the player's runes belong to.
class RuneSelectSetNamePopup : public Page {
 public:
  engine::Ref<DynamicList> lst_SetNameList;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneSelectSetNamePopup, Page)

 private:
  std::vector<std::string> names_;
  int32_t selectIndex_ = 0;
};

class RuneSetNameListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_SetName;
  engine::Ref<engine::SceneObject> go_Select;
  engine::Ref<engine::Text> txt_SetNameSelect;

  COMPONENT_CLASS(RuneSetNameListItem, FilledListItem)
};

// All sub effects that refining can give to a rune, whose id is that of the event: the rarest first.
class RuneSubEffectListPopup : public Page {
 public:
  engine::Ref<DynamicList> lst_SubEffectList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RuneSubEffectListPopup, Page)
};

class RuneSubEffectListItem : public FilledListItem {
 public:
  std::vector<engine::Ref<engine::Text>> txt_SubEffectName;
  std::vector<engine::Ref<SplitAlphaImage>> img_SubEffectIcon;

  COMPONENT_CLASS(RuneSubEffectListItem, FilledListItem)
};
