#pragma once

#include <cstdint>

#include "engine/base/Ref.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

namespace proto {
struct EventLimitedPvpBattleUser;
}

// One of the three others in the group, as a banner: a touch tells more of them, and the button leads to a battle.
class LimitedPvpOpponentListItem : public engine::Component {
 public:
  engine::Ref<SplitAlphaImage> img_UserIcon;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_UserLv;
  engine::Ref<ButtonEx> btn_Base;
  engine::Ref<engine::SceneObject> go_ButtonDisable;
  engine::Ref<TemplateLinker> lnk_Deck;
  engine::Ref<engine::Text> txt_TeamPower;
  engine::Ref<engine::Text> txt_GetClassPoint;
  engine::Ref<ButtonEx> btn_SelctUser;
  engine::Ref<engine::SceneObject> go_Background; // the server plays a battle against them
  engine::Ref<RichText> txt_Background;

  // By the place among the group.
  void Setup(int32_t index, const proto::EventLimitedPvpBattleUser& user);

  COMPONENT_CLASS(LimitedPvpOpponentListItem, Component)
};
