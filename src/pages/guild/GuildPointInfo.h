#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "net/social/Refused.h"
#include "ui/WidgetClasses.h"

enum class GuildTitleMode : int32_t;

// What the player has for the guild: the experience of their battles, and the coins that they get for it.
class GuildPointInfo : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<engine::Text> txt_DaylyExp;
  engine::Ref<engine::Text> txt_GuildPoint;
  engine::Ref<engine::Text> txt_GuildExp;
  engine::Ref<ButtonEx> btn_AddExpButton;
  engine::Ref<engine::SceneObject> go_ExpBase;
  engine::Ref<engine::SceneObject> go_StatusButton;
  engine::Ref<engine::SceneObject> go_PointBase;
  engine::Ref<engine::SceneObject> go_GuildCoin;

  void InitInfo();
  void UpdateInfo(GuildTitleMode mode);
  void UpdateAddExpButton(GuildTitleMode mode); // each second: a penalty may end
  // Gives it to the guild; `given` runs when the guild has it. Who can't is told why.
  void AddExp(const Refused& cb_warning, const Done& given);

  COMPONENT_CLASS(GuildPointInfo, Component)

 private:
  bool hasPenalty_ = false;
  bool hasNoExp_ = false;
};
