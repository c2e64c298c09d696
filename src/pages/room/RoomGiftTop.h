#pragma once

#include "ui/navigation/Page.h"

class RoomCharacterList;

// Chooses who gets a present, among the characters whom the player knows.
class RoomGiftTop : public Page {
 public:
  engine::Ref<RoomCharacterList> cmp_RoomCharacterList;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(RoomGiftTop, Page)
};
