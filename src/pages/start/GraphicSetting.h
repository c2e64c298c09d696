#pragma once

#include <vector>

#include "ui/navigation/Page.h"

// Asks a new player how fine the pictures are to be. It always begins with what suits the device.
class GraphicSetting : public Page {
 public:
  engine::Ref<SwitcherGroup> swt_RadioGroup; // one for each quality, the lowest first
  std::vector<engine::Ref<engine::Text>> txt_ButtonNormalTexts;
  std::vector<engine::Ref<engine::Text>> txt_ButtonSelectTexts;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  void Initialize();
  void Set(); // shows the option
  void Apply() { Set(); }
  void Save();

 private:
  COMPONENT_CLASS(GraphicSetting, Page)
};
