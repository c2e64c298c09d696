/*
 * Pairs a page that fills a list with a row that writes itself from one draw; the draw's type is
 * just declared ahead, since only references to it are used here.
 */
#pragma once

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

namespace proto {
struct GachaHistoryInfo;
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
  // The index must lie within the draws, which OnEvent checks first.
  void ShowRewards(size_t index);
};

class GachaHistoryItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_DateTime;

  void ShowDraw(const proto::GachaHistoryInfo& draw);

  COMPONENT_CLASS(GachaHistoryItem, FilledListItem)
};
