#pragma once

#include "battle/screen/InGameStatusIcons.h"

// One place of a viewer.
class InGameStatusIcon : public engine::Component {
 public:
  engine::Ref<ImageEx> img_Icon;
  engine::Ref<engine::SceneObject> go_EffectNum;
  engine::Ref<TextEx> txt_EffectNumLabel;

  void Setup(const ImageEx::SpriteData& picture, int32_t effectNum);

  COMPONENT_CLASS(InGameStatusIcon, Component)
};

// Shows only the good or only the bad conditions of a card, beside the row that has them all.
class InGameStatusIconViewer : public InGameStatusIconRow {
 public:
  enum class Kind : int32_t { Invalid = -1, None, Good, Bad };

  engine::Ref<InGameStatusIcons> parent;
  Kind filterKind = Kind::None; // None for all
  std::vector<engine::Ref<InGameStatusIcon>> img_Icons;

  void UpdateIcon();
  static Kind ToKind(std::string_view iconId);

  COMPONENT_CLASS(InGameStatusIconViewer, InGameStatusIconRow)

 protected:
  size_t SlotCount() const override { return img_Icons.size(); }
  size_t IconCount() const override { return order_.size(); }
  void HideSlot(size_t slot) override;
  void FillSlot(size_t slot, size_t icon, bool isPaging) override;

 private:
  std::vector<std::string> order_; // the icons that fit
};
ENUM_NAMES(InGameStatusIconViewer::Kind, Invalid, None, Good, Bad)
