#pragma once

#include <array>

#include "engine/base/Callback.h"
#include "ui/lists/DynamicListItemBase.h"

class DeckMember;

// A whole deck as a row of the pages of decks: its four members, own or lent ones, by its place among the edited decks.
class DeckMemberList : public DynamicListItemBase {
 public:
  engine::Ref<DeckMember> cmp_DeckMember_01;
  engine::Ref<DeckMember> cmp_DeckMember_02;
  engine::Ref<DeckMember> cmp_DeckMember_03;
  engine::Ref<DeckMember> cmp_DeckMember_04;
  bool isViewStatus = false; // with all values of each member

  void ShowDeck(int32_t index); // without a list
  // Places that have just been unlocked open, once.
  void OpenAssistSlot(const engine::Callback<void()>& onEnd);
  void OpenRuneLock(const engine::Callback<void()>& onEnd);

  void UpdateItem(int index, int x, int y) override;
  void OnFrame() override;

  COMPONENT_CLASS(DeckMemberList, DynamicListItemBase)

 private:
  std::array<DeckMember*, 4> Members() const;
};
