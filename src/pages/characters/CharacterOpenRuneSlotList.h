#pragma once

#include "pages/characters/CharacterList2.h"

// The battle cards that can have further places for runes, below them those that the player doesn't own yet. A card
// opens the dialog that opens its next place.
class CharacterOpenRuneSlotList : public CharacterList2 {
 public:
  engine::Ref<engine::SceneObject> go_AssistTab; // these stay hidden
  engine::Ref<engine::SceneObject> go_CardNum;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterOpenRuneSlotList, CharacterList2)

 protected:
  void CreateAllCardList() override;
  void UpdateTabBadge() override;
  Tab ToFocusTabByEventId(int32_t) const override { return Tab::Battle; }

 private:
  bool OpenSlots(PageEvent& ev);
};
