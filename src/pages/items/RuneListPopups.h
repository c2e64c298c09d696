#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class ButtonEx;
class DynamicList;
class SplitAlphaImage;
struct ItemRuneSubEffectRow;
namespace engine {
class Text;
}

// Lets the player choose one of the sets that the player's runes belong to. The chosen name comes in the event and goes
// back with it; an empty one stands for all.
class RuneSelectSetNamePopup : public Page {
 public:
  engine::Ref<DynamicList> lst_SetNameList;

  const std::string& NameAt(int32_t index) const { return names_.at(size_t(index)); }
  int32_t selectIndex() const { return selectIndex_; }

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneSelectSetNamePopup, Page)

 private:
  std::vector<std::string> names_;
  int32_t selectIndex_ = 0;
};

class RuneSetNameListItem : public DynamicListItemBase {
 public:
  engine::Ref<RuneSelectSetNamePopup> page;
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_SetName;
  engine::Ref<engine::SceneObject> go_Select;
  engine::Ref<engine::Text> txt_SetNameSelect;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RuneSetNameListItem, DynamicListItemBase)
};

// All sub effects that refining can give to a rune, whose id is that of the event: the rarest first.
class RuneSubEffectListPopup : public Page {
 public:
  engine::Ref<DynamicList> lst_SubEffectList;

  const ItemRuneSubEffectRow* EffectAt(int32_t index) const;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RuneSubEffectListPopup, Page)

 private:
  std::vector<const ItemRuneSubEffectRow*> effects_;
};

class RuneSubEffectListItem : public DynamicListItemBase {
 public:
  engine::Ref<RuneSubEffectListPopup> page;
  std::vector<engine::Ref<engine::Text>> txt_SubEffectName;
  std::vector<engine::Ref<SplitAlphaImage>> img_SubEffectIcon;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RuneSubEffectListItem, DynamicListItemBase)
};
