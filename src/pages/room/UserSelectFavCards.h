#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"

class CharaIcon;

// The places for which cards are chosen, side by side, with a frame around the one whose card the player changes now. A
// touch on a place sends "SelectSlot".
class UserSelectFavCards : public engine::Component {
 public:
  std::vector<engine::Ref<CharaIcon>> cmp_SelectCharaIcons;
  std::vector<engine::Ref<engine::SceneObject>> go_SelectFrame; // around an empty place

  int32_t selectIndex() const { return selectIndex_; }
  void SelectIndex(int32_t index);
  void UpdateSelectFrame();

  // 0 is an empty place. With flags the pictures are those that shine or don't, else those of the player's own cards.
  void Setup(const std::vector<int32_t>& cardIds, const std::vector<bool>& effectFlags = {});
  void LoadIcon(int32_t index, int32_t cardId, int32_t limitBreakCount);
  void LoadCharacter(int32_t cardId) { LoadCharacter(selectIndex_, cardId); }
  void LoadCharacter(int32_t index, int32_t cardId);

  COMPONENT_CLASS(UserSelectFavCards, Component)

 private:
  int32_t selectIndex_ = -1;
};
