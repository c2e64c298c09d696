#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/graphics/Text.h"
#include "ui/WidgetClasses.h"

class GrowLevelCardStatus;
class ICardInfo;
class ICardStatus;
class ItemIcon;

// What several of the places show in which cards grow.

// The values of a card now and after a growth.
struct StatusGains {
  using Texts = std::vector<engine::Ref<engine::Text>>; // now, then

  Texts txt_LevelupStatusPower;
  Texts txt_LevelupStatusHp;
  Texts txt_LevelupStatusAtk;
  Texts txt_LevelupStatusDef;
  Texts txt_LevelupStatusSupport;

  void Show(const ICardStatus& now, const ICardStatus& then) const;

  DESCRIBE(StatusGains, txt_LevelupStatusPower, txt_LevelupStatusHp, txt_LevelupStatusAtk, txt_LevelupStatusDef,
           txt_LevelupStatusSupport)
};

// The player's money now and after paying, in that format.
void ShowMoney(const engine::Ref<engine::Text>& now, const engine::Ref<engine::Text>& then,
               const std::vector<engine::Color>& colors, int32_t cost, std::string_view format = "{0}");

// The item by which the limits of a card are broken; a touch tells where it is found.
void ShowLimitBreakItem(ItemIcon& icon, const ICardInfo& card);

// The experience of a proposal, and that of its next level.
std::string WayToNextLevel(const GrowLevelCardStatus& proposal);

// Growing cards is closed for now.
bool IsGrowthClosed();

// Chooses a value step by step.
class GrowthStepper : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Level;
  engine::Ref<ButtonEx> btn_ResetButton;
  engine::Ref<ButtonEx> btn_Minus;
  engine::Ref<ButtonEx> btn_MaxButton;
  engine::Ref<ButtonEx> btn_Plus;
  engine::Ref<engine::SceneObject> go_ResetButtonDisable;
  engine::Ref<engine::SceneObject> go_MinusDisable;
  engine::Ref<engine::SceneObject> go_MaxButtonDisable;
  engine::Ref<engine::SceneObject> go_PlusDisable;

  void Set(int32_t value, bool canBeLess, bool canBeMore);

  COMPONENT_CLASS(GrowthStepper, Component)
};
