#pragma once

#include <array>
#include <vector>

#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

enum class OptionDisplay : int32_t { InGame, Graphic, Volume, System };
ENUM_NAMES(OptionDisplay, InGame, Graphic, Volume, System)

// The player's options, in four tabs. What is chosen counts at once; it is saved when the page closes, and the server
// then hears which notices the device wants.
class Option : public Page {
 public:
  using Display = OptionDisplay;
  static constexpr int32_t VOL_MIN = 0, VOL_MAX = 10;

  engine::Ref<SwitcherGroup> swt_Tabs;
  std::vector<engine::Ref<DynamicList>> lst_Contents; // one for each tab
  engine::Ref<engine::SceneObject> go_ResetButton;

  Display display = Display::InGame;

  void Initialize();
  void Set(); // fills the lists
  void ChangeDisplay(Display display);
  void SetDefault();
  void SetVolume(int32_t kind, int32_t volume); // 0 music, 1 effects, 2 voices
  void Apply();                                 // shows what the options are now
  void Save();

  static int32_t GetItemCount(Display display);

  void Needs(engine::TemplateNeeds& needs);
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(Option, Page)

 private:
  void OnSliderValueChanged(int32_t kind, float value);

  int32_t initQuality_ = 0; // of the scene behind the page
};
