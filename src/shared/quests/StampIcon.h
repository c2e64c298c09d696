#pragma once

#include "shared/icons/IconBase.h"

class ButtonEx;
struct StampRow;

// A stamp: a small picture that players send each other.
class StampIcon : public IconBase {
 public:
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<ButtonEx> cmp_btn;

  using IconBase::Initialize;
  // False for a stamp that there isn't. The callback runs when its picture is shown, never after a failure.
  bool Initialize(int32_t stampId, const Done& onComplete = nullptr);
  void SetTouchEnabled(bool isEnabled);
  SplitAlphaImage* stampImage() const { return img_IconImage.Get(); }
  bool isLoading();
  const StampRow* stampItem() const { return stampItem_; }

  COMPONENT_CLASS(StampIcon, IconBase)

 private:
  const StampRow* stampItem_ = nullptr;
};
