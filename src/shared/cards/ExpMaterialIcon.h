#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/math/Color.h"
#include "ui/lists/DynamicElementBase.h"

class IGrowCardRewardCondition;
class ItemIcon;

namespace engine {
class Text;
}

// Material of the player: how much there is, and how much of it something takes.
class ExpMaterialIcon : public DynamicElementBase {
 public:
  engine::Ref<ItemIcon> itemIcon;
  engine::Ref<engine::Text> txt_MaterialNum;
  engine::Ref<engine::Text> txt_UseNum;
  std::vector<engine::Color> materialNumColor; // enough, too little

  int32_t materialHaveNum() const { return materialHaveNum_; }
  int32_t materialNeedNum() const { return materialNeedNum_; }

  // 0 hides the picture. The condition travels with the icon, to where the item can be found.
  void SetItemId(int32_t itemId, std::shared_ptr<const IGrowCardRewardCondition> condition, bool isSetClickEvent);
  void UpdateNeedNum(int32_t num);
  // All that a growth needs of it.
  void Set(const std::shared_ptr<const IGrowCardRewardCondition>& condition);

  COMPONENT_CLASS(ExpMaterialIcon, DynamicElementBase)

 private:
  int32_t materialHaveNum_ = 0;
  int32_t materialNeedNum_ = 0;
};

// The same in a view of many.
class ExpMaterialIconListItem : public ExpMaterialIcon {
 public:
  struct NeedMaterialData { // the object of its element
    std::shared_ptr<const IGrowCardRewardCondition> grow;
  };

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT(ExpMaterialIconListItem, ExpMaterialIcon)
};

namespace ExpMaterialIconEx {

using Conditions = std::vector<std::shared_ptr<const IGrowCardRewardCondition>>;

// One icon for each condition; icons that are left over are hidden.
void Set(const std::vector<engine::Ref<ExpMaterialIcon>>& icons, const Conditions& conditions);

// How a view of them is laid out: so many in a line, with room between them.
struct Lines {
  float initPosX = 5;
  float baseElementSpaceX = 5;
  float baseElementSpaceY = 5;
  int32_t newLineCount = 4;

  // Answers how many lines there are.
  int32_t Show(DynamicElements& view, const Conditions& conditions) const;
};

} // namespace ExpMaterialIconEx
