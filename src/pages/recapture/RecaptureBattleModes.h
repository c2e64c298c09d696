#pragma once

#include <vector>

#include "engine/base/Signal.h"
#include "ui/navigation/Page.h"

// How the town of the event grows harder: a new part of it opens with each last boss who falls.

// What the parts are like.
class RecaptureBattleModeDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  std::vector<engine::Ref<ToggleEx>> tgl_Tabs;
  std::vector<engine::Ref<engine::Text>> txt_InfoTitles;
  std::vector<engine::Ref<engine::Text>> txt_Infos;
  std::vector<engine::Ref<engine::SceneObject>> go_Towns; // by mode

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleModeDetail, Page)

 private:
  void UpdateDisplay(size_t mode);

  size_t mode_ = 0;
  std::vector<engine::Connection> tabs_;
};

// From here whoever leads the guild can go on to what guards the next part.
class RecaptureBattleModeConfirm : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  std::vector<engine::Ref<engine::SceneObject>> go_Buttons; // for those who lead, and for all others

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleModeConfirm, Page)
};

class RecaptureBattleModeSetting : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_Schedule;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleModeSetting, Page)
};

class RecaptureBattleModeSettingConfirm : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleModeSettingConfirm, Page)
};
