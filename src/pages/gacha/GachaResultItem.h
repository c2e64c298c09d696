#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/data/Common.h"
#include "ui/WidgetClasses.h"

class Icon;
class ItemIcon;

namespace Quorin {

// One card of a draw: first its back, whose colour may promise less than comes, then the card. One that the player had
// already is followed by what it became. A thing, which a box gives, lies there open.
class GachaResultItem : public engine::Component {
 public:
  engine::Ref<ButtonEx> btn_IconBase; // the back
  engine::Ref<ImageEx> img_Base;
  std::vector<engine::Ref<engine::Sprite>> baseTexture; // from the lowest rarity on
  engine::Ref<engine::SceneObject> go_Shine;
  engine::Ref<engine::SceneObject> go_Glow1;
  engine::Ref<engine::SceneObject> go_Glow2;
  engine::Ref<engine::SceneObject> go_Effect1;
  engine::Ref<engine::SceneObject> go_Effect2;

  engine::Ref<ButtonEx> btn_CharaIcon;
  engine::Ref<ImageEx> img_CharacterIcon;
  engine::Ref<ImageEx> img_Element;
  engine::Ref<Switcher> swt_TypeLabel;
  engine::Ref<engine::SceneObject> go_RarityRoot;
  std::vector<engine::Ref<engine::SceneObject>> go_Rarity; // as many as its rarity
  engine::Ref<engine::SceneObject> go_New;

  engine::Ref<ItemIcon> itemIcon; // the key for its limit break, and pieces
  engine::Ref<ItemIcon> pieceIcon;
  engine::Ref<engine::Text> txt_PiceNum;
  engine::Ref<engine::CanvasGroup> cmp_IconBase;
  engine::Ref<engine::CanvasGroup> cmp_ItemIconBase;

  engine::Ref<Icon> cmp_Thing;
  engine::Ref<engine::Text> txt_ThingName;

  // Closed, and unseen until it appears.
  void SetParam(int32_t index, const cache::RewardCommon& reward, Rarity minRarity, AssetLoader& loader);
  void ClearItem();

  int32_t cardId() const { return cardId_; } // 0 where no card came
  Rarity cardRarity() const { return cardRarity_; }
  Rarity showRarity() const { return showRarity_; } // that its back promises
  Rarity minRarity() const { return minRarity_; }   // the least that it may promise
  bool isOpen() const { return cardId_ < 1 || isOpen_; }

  void SetBGColor(Rarity rarity);
  void ShowResultIcon(); // it appears
  void Open();
  void ShowLimitBreakIcon(); // where there is one

  COMPONENT_CLASS(GachaResultItem, Component)

 private:
  TweenGroup* AppearAnim() const;
  TweenGroup* DoubleItemAnim() const;
  void SetOpen(bool isOpen);
  void ShowCard(AssetLoader& loader);
  void ShowPieces(const cache::RewardCommon& reward);
  void ShowThing(const cache::RewardCommon& reward);
  void SetItemTouchable(bool isTouchable) const; // held, it tells of itself

  int32_t cardId_ = 0;
  Rarity cardRarity_ = Rarity::N;
  Rarity showRarity_ = Rarity::N;
  Rarity minRarity_ = Rarity::N;
  bool isLimitBreakItem_ = false;
  bool isOpen_ = false;
};

} // namespace Quorin
