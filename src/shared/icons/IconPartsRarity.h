#pragma once

#include <vector>

#include "records/enums/Rewards.h"
#include "shared/icons/IconPartsBase.h"

class SplitAlphaImage;

// The stars of an icon: one of three rows, for items, characters and runes.
class IconPartsRarity : public IconPartsBase {
 public:
  using Stars = std::vector<engine::Ref<SplitAlphaImage>>;

  Stars img_Defalute_Stars;
  Stars img_Chara_Stars;
  Stars img_Rune_Stars;
  engine::Ref<engine::SceneObject> go_Defalute_Stars;
  engine::Ref<engine::SceneObject> go_Chara_Stars;
  engine::Ref<engine::SceneObject> go_Rune_Stars;

  // Each shows its row with that many stars.
  void SetRarity(Rarity rarity);
  void SetRuneRarity(Rarity rarity);
  // A character's: those won by breaking limits are pink.
  void SetRarity(Rarity rarity, int32_t limitBreakCount);
  void SetVisibleRarity(bool isShow) { Show(Row::Item, isShow); }
  void SetVisibleCharaRarity(bool isShow) { Show(Row::Chara, isShow); }
  void SetVisibleRuneRarity(bool isShow) { Show(Row::Rune, isShow); }
  // The next one draws its whole row anew.
  void ResetRarity();
  void SetEmpty() override { SetRarity(Rarity::None); }

  Rarity rarity() const; // of the row that is shown
  bool isVisibleLevel() const { return rarity() != Rarity::None; }
  bool isDefaultRarity() const { return row_ == Row::Item; }
  bool isCharaRarity() const { return row_ == Row::Chara; }
  bool isRuneRarity() const { return row_ == Row::Rune; }

  COMPONENT_CLASS(IconPartsRarity, IconPartsBase)

 private:
  enum class Row { None, Item, Chara, Rune };

  void Show(Row row, bool isShow);

  Row row_ = Row::Item;
  Known<Rarity> itemRarity_;
  Known<Rarity> runeRarity_;
  Known<std::pair<Rarity, int32_t>> charaRarity_; // with the count of broken limits
};
