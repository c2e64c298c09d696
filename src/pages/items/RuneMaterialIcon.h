#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"

class ItemIcon;
namespace engine {
class Text;
}

// An item that something takes: how many the player has, and how many it needs.
class RuneMaterialIcon : public engine::Component {
 public:
  engine::Ref<ItemIcon> itemIcon;
  engine::Ref<engine::Text> txt_MaterialHaveNum;
  engine::Ref<engine::Text> txt_MaterialUseNum;
  std::vector<engine::Color> materialNumColor; // of what it needs: there is enough, too little

  void Show(int32_t itemId, int64_t need);

  COMPONENT_CLASS(RuneMaterialIcon, Component)
};
