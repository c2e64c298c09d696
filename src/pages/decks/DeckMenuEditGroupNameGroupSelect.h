#pragma once

#include <vector>

#include "ui/navigation/Page.h"

// Chooses one of the groups of decks. It is opened with the present choice, and closes with the new one or -1.
class DeckMenuEditGroupNameGroupSelect : public Page {
 public:
  struct GroupNameSeletData {
    engine::Ref<ButtonEx> btn_Group;
    engine::Ref<engine::SceneObject> selected;
    engine::Ref<engine::SceneObject> normal;
    engine::Ref<engine::Text> selectedName;
    engine::Ref<engine::Text> normalName;

    DESCRIBED_IN_SOURCE(GroupNameSeletData)
  };
  std::vector<GroupNameSeletData> cmp_GroupNameSelectDatas;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckMenuEditGroupNameGroupSelect, Page)

 private:
  void Select(int32_t index);

  int32_t selectedIndex_ = 0;
};
