#pragma once

#include "engine/math/Rect.h"
#include "engine/objects/SceneObject.h"
#include "shared/story/SkitArrow.h"

class ButtonEx;

// One hole in the dark of a tutorial, above a control of the page below. Where it may be used, an unseen button fills
// the hole and hands the touch on. The hole follows its control, and closes when that is gone.
class AdventureModalFrame : public engine::Component {
 public:
  engine::Ref<ButtonEx> btn_Dummy; // sends "ModalTap"
  engine::Ref<engine::SceneObject> rt_Frame;
  engine::Ref<SkitArrow> cmp_Arrow;

  void Open(engine::SceneObject& origin, bool with_arrow, bool is_usable);
  void Close();
  bool isOpen() const { return isOpen_; }
  void SetInteractable(bool is_interactable);
  void SetArrowType(SkitArrow::TextType type); // what it says
  // Does what a touch on the control does.
  void Use();

  // Lays it over its control and tells where that is, in the space of the parent. False when it has gone.
  bool Follow(engine::Rect& hole);

  COMPONENT_CLASS(AdventureModalFrame, engine::Component)

 private:
  void PlaceArrow(const engine::Rect& hole);

  engine::Ref<engine::SceneObject> origin_;
  bool isOpen_ = false;
};
