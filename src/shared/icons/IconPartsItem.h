#pragma once

#include "records/data/Common.h"
#include "shared/icons/IconParts.h"

class ImageText;
class MeshImage;

// The picture of an item. Items that break the limit of one card show that card in a frame instead. Materials tell how
// much they raise.
class IconPartsItem : public IconParts {
 public:
  engine::Ref<engine::SceneObject> go_Gauge; // the mark of such a material
  engine::Ref<ImageText> img_NumImageText;
  engine::Ref<engine::SceneObject> go_LimitBreakIcon;
  engine::Ref<SplitAlphaImage> img_LimitBreakFrameIcon;
  engine::Ref<SplitAlphaImage> img_LimitBreakRarityFrame;
  engine::Ref<SplitAlphaImage> img_LimitBreakBase;
  engine::Ref<MeshImage> img_LimitBreakIcon;
  float numImageTextWidthSize = 24; // of a digit

  void SetValue(int32_t value);
  // For items that raise cards; all others show none.
  void ShowMaterialLevel(const cache::RewardSimple& reward);
  void SetVisbleGaugeup(bool isShow);
  void SetVisbleGaugeLabel(bool isShow);
  bool isVisbleGaugeup() const { return visbleGauge_.Get() && visbleGaugeLabel_.Get(); }
  bool isVisbleGaugeLabel() const { return visbleGaugeLabel_.Get(); }

  // Which of the two pictures is used.
  void SetIconImageType(bool useLimitBreakIcon);
  void LoadLimitBreakIconImage(const AssetPath& path, const Done& onComplete = nullptr);
  // As the card's kind asks; nothing changes when the item isn't meant for the card.
  void SetLimitBreakFrame(int32_t itemId, int32_t cardId);
  void ShowStarStrip(bool isShown);

  void ShowIconImage(bool isShow) override;
  void SetEmpty() override;

  COMPONENT_CLASS(IconPartsItem, IconParts)

 private:
  void ShowPictures();

  Known<int32_t> value_;
  Known<bool> visbleGauge_;
  Known<bool> visbleGaugeLabel_;
  bool useLimitBreakIcon_ = false;
};
