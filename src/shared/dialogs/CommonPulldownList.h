#pragma once

#include <string>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class CommonPulldownListItem;

// A list of texts that opens below a button; the one in its middle is chosen.
class CommonPulldownList : public Page {
 public:
  engine::Ref<engine::RectTransform> rt_Base;
  engine::Ref<DynamicList> lst_List;
  int32_t itemOffset = 2; // empty rows at both ends: the first and the last text reach the middle too
  std::vector<std::string> texts;

  const std::string& GetItemText(int index) const;

  void Needs(engine::TemplateNeeds& needs);
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override; // answers with the index of the chosen one

  COMPONENT(CommonPulldownList, Page, rt_Base, lst_List, itemOffset)

 private:
  int ItemCount() const { return int(texts.size()) - 2 * itemOffset; }
};

class CommonPulldownListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Text;
  engine::Ref<ButtonEx> btn_Button;

  void Show(const std::string& text);

  COMPONENT_CLASS(CommonPulldownListItem, FilledListItem)
};
