/*
 * Declares a page that keeps both histories as ready lines of text, along with the rows that show
 * them. The lists are filled once, and switching tabs only shows or hides them.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// Where gems came from, and where they went: a tab for each.
class PurchaseShopHistory : public Page {
 public:
  // The order matters: the values index tgl_tabs and go_Contents, and arrive as ids of the Tab
  // event.
  enum class Display : int32_t { Obtain, Use };

  std::vector<engine::Ref<Switcher>> tgl_tabs; // these two by Display
  std::vector<engine::Ref<engine::SceneObject>> go_Contents;
  engine::Ref<DynamicList> scr_ObtainList;
  engine::Ref<DynamicList> scr_UseList;
  engine::Ref<engine::SceneObject> go_PresentNoneMessage;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopHistory, Page)

 private:
  using Texts = std::vector<std::string>;

  void ChangeDisplay(Display display);

  // The rows read these by pointer, so they must live as long as the lists.
  Texts obtainList_;
  Texts useList_;
};

class PurchaseShopHistoryListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Text;

  COMPONENT_CLASS(PurchaseShopHistoryListItem, FilledListItem)
};
