#pragma once

#include "pages/missions/PresentListPage.h"

// The present box: what waits can be received one by one or together. What came with a letter shows that by itself.
class PresentTop : public PresentListPage {
 public:
  engine::Ref<engine::SceneObject> go_ButtonDisable; // nothing is there
  engine::Ref<ToggleEx> tgl_StaminaToggle;           // stamina isn't left in the box

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnFrame() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(PresentTop, PresentListPage)

 protected:
  void Load(int32_t page, const PresentManager::Done& success, const Refused& warning, bool isQuiet) override;
  void OnShown() override;
  void OnWarning(int64_t code, const std::string& text) override;

 private:
  void Receive(int32_t index);
  void ReceiveAll();
  void ShowWhatIsLeft(int32_t page);
};
