#pragma once

#include <string>

#include "engine/base/Signal.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/widgets/RepeatableButton.h"

class ItemIcon;
class RoomGiftCPLevelUp;

// Held down it counts faster and faster, and slowly again the next time. Letting it go then counts no further.
class RoomCPExpItemButton : public RepeatableButton {
 public:
  // In seconds.
  struct Pace {
    float invokeTime = 0; // before it repeats
    float first = 0;      // between the first steps
    float faster = 0;     // taken off after so many steps
    int32_t steps = 0;
    float shortest = 0;
  };

  void SetPace(const std::string& eventName, const Pace& pace);
  void AddRepeat(); // one more step was done

  void OnPointerDown(engine::PointerEventData& pointer) override;
  void OnPointerClick(engine::PointerEventData& pointer) override;

  COMPONENT(RoomCPExpItemButton, RepeatableButton)

 protected:
  void Release(engine::PointerEventData* pointer) override;

 private:
  Pace pace_;
  int32_t repeats_ = 0;
  bool wasHeld_ = false;
};

// A present, and how many of it somebody is to get.
class RoomCPExpItemListItem : public DynamicListItemBase {
 public:
  engine::Ref<ItemIcon> cmp_Icon;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_HaveNum;
  engine::Ref<engine::Text> txt_AddExp;
  engine::Ref<engine::Text> txt_UseNum;
  engine::Ref<engine::InputField> cmp_UseNumInput;
  engine::Ref<RoomCPExpItemButton> btn_Plus;
  engine::Ref<RoomCPExpItemButton> btn_Minus;
  engine::Ref<ButtonEx> btn_Max;
  engine::Ref<ButtonEx> btn_Reset;
  engine::Ref<engine::SceneObject> go_PlusDisable;
  engine::Ref<engine::SceneObject> go_MinusDisable;
  engine::Ref<engine::SceneObject> go_MaxDisable;
  engine::Ref<engine::SceneObject> go_ResetDisable;

  void SetUp(RoomGiftCPLevelUp& page, const RoomCPExpItemButton::Pace& pace);
  void UpdateItem(int index, int x, int y) override;
  void ShowNumbers();

  COMPONENT_CLASS(RoomCPExpItemListItem, DynamicListItemBase)

 private:
  engine::Ref<RoomGiftCPLevelUp> page_;
  engine::Connection typed_;
};
