#pragma once

#include "game/gacha/GachaPay.h"
#include "shared/dialogs/CountStepper.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// Which tickets the player wants to use for the draw, and how many: the ways to pay that GachaManager knows.
class GachaTicketSelect : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicList> lst_Items;
  int32_t listFixedNum = 2; // as many rows need no scrolling

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GachaTicketSelect, Page)
};

// One kind of them.
class GachaTicketSelectListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_DescriptionText;
  engine::Ref<ImageEx> img_IconImage;
  engine::Ref<engine::Text> txt_BeforeNum;
  engine::Ref<engine::Text> txt_AfterNum;
  engine::Ref<engine::Text> txt_ExecNum;
  engine::Ref<ButtonEx> btn_Plus;
  engine::Ref<ButtonEx> btn_Minus;

  void ShowWay(const GachaPay::Info& way);
  bool Take(std::string_view event) { return execNum_.Take(event); } // of its plus and minus
  int32_t execNum() const { return execNum_.count(); }

  COMPONENT_CLASS(GachaTicketSelectListItem, FilledListItem)

 private:
  void ShowCount();

  CountStepper execNum_;
  int32_t payNum_ = 0;  // for one draw
  int32_t itemNum_ = 0; // that the player has
};
