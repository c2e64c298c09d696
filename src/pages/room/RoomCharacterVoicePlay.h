/*
 * Declares a page that keeps voice lines by tab and the row that draws one of them; the row only
 * reports a tap, and the page finds the line by its index in the chosen tab.
 */
#pragma once

#include <vector>

#include "game/room/CharaVoices.h"
#include "sound/OneVoice.h"
#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/Page.h"

// Everything that a character has said to the player, to be heard again. What is still locked tells what opens it.
class RoomCharacterVoicePlay : public Page {
 public:
  engine::Ref<DynamicElements> lst_Voices;
  std::vector<engine::Ref<Switcher>> swt_Tabs;
  std::vector<engine::Ref<ButtonEx>> btn_Tabs;
  engine::Ref<engine::SceneObject> go_TabSecreat;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomCharacterVoicePlay, Page)

 private:
  void SelectTab(int32_t index);
  void UpdateList();
  void PlayVoice(int32_t index);

  CharaVoices::Tabs voiceDataList_;
  // Indexes voiceDataList_, swt_Tabs and btn_Tabs alike, so the three must be in the same order.
  int32_t selectedTab_ = 0;
  // Passed along with each line played, and stopped in OnFinalize.
  OneVoice voice_;
};

class RoomVoicePlayListItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Serif;
  engine::Ref<ButtonEx> btn_VoicePlay;
  engine::Ref<engine::SceneObject> go_Lock;
  engine::Ref<engine::Text> txt_LockMessage;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(RoomVoicePlayListItem, DynamicElementBase)
};
