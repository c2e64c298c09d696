#pragma once

#include "ui/navigation/Page.h"

class RoomCharacterList;

// The album of everybody, also of those whom the player hasn't met.
class RoomArchive : public Page {
 public:
  engine::Ref<RoomCharacterList> cmp_RoomCharacterList;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(RoomArchive, Page)
};
