#pragma once

#include "ui/navigation/Page.h"

// Sells one more co-op battle for gems, some times a day.
class QuestMultiBuyCoopStamina : public Page {
 public:
  engine::Ref<engine::Text> txt_BeforeStamina;
  engine::Ref<engine::Text> txt_AfterStamina;
  engine::Ref<engine::Text> txt_BeforeGem;
  engine::Ref<engine::Text> txt_AfterGem;
  engine::Ref<engine::Text> txt_BuyCount;
  engine::Ref<engine::Text> txt_Message; // once it is sold
  engine::Ref<engine::Text> txt_Yes;
  engine::Ref<engine::SceneObject> go_BtnYes;
  engine::Ref<engine::SceneObject> go_BtnNo;
  engine::Ref<engine::SceneObject> go_BtnClose;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiBuyCoopStamina, Page)

 private:
  void ShowLeft();
  void ShowSold();
  void Buy();

  bool isAsked_ = false; // the server
};
