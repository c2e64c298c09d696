#pragma once

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;

// Treasures: they cost nothing and need no show. Whether the player wants it now.
class GachaNormalConfirmationPopup : public Page {
 public:
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(GachaNormalConfirmationPopup, Page)

 private:
  void Exec();
};

// And what was in it.
class GachaNormalResultPopup : public Page {
 public:
  engine::Ref<DynamicList> lst_Items;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;

  COMPONENT_CLASS(GachaNormalResultPopup, Page)
};

class GachaNormalResultItem : public FilledListItem {
 public:
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::Text> txt_Name;

  COMPONENT_CLASS(GachaNormalResultItem, FilledListItem)
};
