#pragma once

#include "ui/navigation/Page.h"

// The title's menu: news, all data at once, repair, a way to ask for help, the end of the account.
class TitleMenu : public Page {
 public:
  engine::Ref<ButtonEx> btn_DLButton;
  engine::Ref<ButtonEx> btn_RepairButton;
  engine::Ref<engine::SceneObject> go_AccountDeleteBtn;
  engine::Ref<engine::SceneObject> go_InfoBtn;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  // For the other menus of the title too. Only who has a name has an account to delete.
  static void OpenAccountDelete(Page& menu);

 private:
  void DownloadAll();

  COMPONENT_CLASS(TitleMenu, Page)
};
