#pragma once

#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class ButtonEx;
class DynamicList;
namespace engine {
class Text;
}

// The player's last draws, as GachaManager was told of them, and what each one brought.
class GachaHistory : public Page {
 public:
  engine::Ref<DynamicList> lst_Items;
  engine::Ref<engine::SceneObject> go_HistoryNoneMessage;
  engine::Ref<engine::Text> txt_Info;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GachaHistory, Page)

 private:
  void ShowRewards(size_t index);
};

class GachaHistoryItem : public DynamicListItemBase {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_DateTime;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(GachaHistoryItem, DynamicListItemBase)
};
