#pragma once

#include "shared/dialogs/CommonDialog.h"

// Messages and questions. Only the buttons that have a label are shown.
class CommonMessage : public CommonDialog {
 public:
  engine::Ref<ButtonEx> btn_Button1;
  engine::Ref<ButtonEx> btn_Button2;
  engine::Ref<ButtonEx> btn_Button3;
  engine::Ref<engine::SceneObject> go_TitleBase;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_SubTitle;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void SetTitle(const std::string& title);
  void SetSubTitle(const std::string& subTitle);

 private:
  void SetTitles(PageEvent& ev);

  COMPONENT_CLASS(CommonMessage, CommonDialog)
};
