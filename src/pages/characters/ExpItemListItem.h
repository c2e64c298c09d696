#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

class ItemIcon;

// An experience item of which the player adds and takes back one after the other, faster while the button is held. It
// suits a panel that asks for items in place of a level.
class ExpItemListItem : public engine::Component {
 public:
  // Who counts what is chosen.
  class IListener {
   public:
    virtual ~IListener() = default;
    virtual bool IsAddExpItem(const ExpItemListItem& row) const = 0; // whether one more may be added
    virtual void OnAddExpItem(ExpItemListItem& row) = 0;
    virtual void OnRemoveExpItem(ExpItemListItem& row) = 0;
  };

  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Num;
  engine::Ref<engine::Text> txt_SeletNum;
  engine::Ref<ButtonEx> btn_addExp;
  engine::Ref<ButtonEx> btn_RemoveExp;
  engine::Ref<engine::SceneObject> img_SelectFlame;
  engine::Ref<engine::SceneObject> img_Disable;
  std::vector<float> longPressTimes{0.3f, 0.05f}; // seconds between the first five steps, and between the others

  void Set(int32_t itemId, IListener& listener);
  void SetButtonIdx(int32_t idx);
  bool AddExp();
  bool RemoveExp();
  void UseItemNum(int32_t num) { SetSelectNum(num); }
  int32_t RemoveAllItem(); // answers how many there were

  int32_t idx() const { return idx_; }
  int32_t itemId() const { return itemId_; }
  int32_t num() const { return num_; }             // that the player has
  int32_t selectNum() const { return selectNum_; } // that are chosen
  int32_t addExpValue() const { return addExpValue_; }

  void OnLateFrame() override;

  COMPONENT_CLASS(ExpItemListItem, Component)

 private:
  enum class LongPress { None, Add, Remove };

  void SetSelectNum(int32_t num);

  IListener* listener_ = nullptr; // shows this row
  int32_t idx_ = 0;
  int32_t itemId_ = 0;
  int32_t num_ = 0;
  int32_t selectNum_ = 0;
  int32_t addExpValue_ = 0;
  LongPress longPress_ = LongPress::None;
  float longPressTimer_ = 0;
  int32_t longPressCount_ = 0; // below 0 once a step has failed
};
