#pragma once

#include "engine/ui/graphics/Text.h"
#include "shared/room/RoomTop.h"

// Home: the page from which the player reaches everything.
class HomeTop : public RoomTop {
 public:
  // The places of the room, and their tabs.
  enum Tab : int32_t { Story, Character, Home, Quest, OfficeWork };

  engine::Ref<engine::SceneObject> go_Info; // all but the room
  engine::Ref<engine::SceneObject> go_HomeHideBlocker;
  std::vector<engine::Ref<engine::SceneObject>> go_MessageTexts; // what those who stand there say, one for each tab

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }
  void OnChangeActiveUI(int index) override;

  COMPONENT(HomeTop, RoomTop, go_Info, go_HomeHideBlocker, go_MessageTexts)

 private:
  engine::Task<> OpenHeader();
  void HideMarks();
  void ShowUI(bool isShown);
};
