#pragma once

#include <vector>

#include "ui/navigation/Page.h"

class Icon;

// The present that was received. It comes with the event.
class PresentItemGet : public Page {
 public:
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_ButtomText;
  std::vector<engine::Ref<engine::SceneObject>> go_Cautions;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(PresentItemGet, Page)
};

// All that was received together, and what was not.
class PresentItemsGet : public Page {
 public:
  engine::Ref<engine::SceneObject> go_MessageBase;
  engine::Ref<engine::SceneObject> go_Empty;
  std::vector<engine::Ref<engine::SceneObject>> go_Cautions; // the second: some are left; the third: stamina is
  std::vector<engine::Ref<engine::Text>> txt_CautionTexts;   // the second tells why
  engine::Ref<DynamicList> lst_Items;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(PresentItemsGet, Page)
};
