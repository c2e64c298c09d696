#pragma once

#include <cstdint>

#include "ui/lists/DynamicListItemBase.h"

namespace proto {
struct GuildGetInfo;
}

// A guild in a list: what it is like, who leads it, and the buttons of that list.
class CommonGuildInfo : public engine::Component {
 public:
  enum class Mode : int32_t { None, Search, Scout, JoinRequest };

  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<engine::Text> txt_GuildLevel;
  engine::Ref<engine::Text> txt_GuildName;
  engine::Ref<engine::Text> txt_MemberNum;
  engine::Ref<engine::Text> txt_Policy;
  engine::Ref<engine::Text> txt_Time;
  engine::Ref<engine::Text> txt_Terms;
  engine::Ref<engine::Text> txt_Comment;
  engine::Ref<engine::SceneObject> go_SearchBase;
  engine::Ref<engine::SceneObject> go_ScoutBase;
  engine::Ref<engine::SceneObject> go_JoinRequestBase;
  engine::Ref<ButtonEx> btn_ScoutJoinButton;
  engine::Ref<ButtonEx> btn_ScoutJoinRequestButton;
  engine::Ref<ButtonEx> btn_ScoutRejectButton;
  engine::Ref<ButtonEx> btn_JoinRequestRemoveButton;

  // With the permission the player is in at once.
  void Setup(Mode mode, int32_t index, const proto::GuildGetInfo* guild, bool isPermission);

  COMPONENT_CLASS(CommonGuildInfo, Component)
};

// A guild that was found.
class GuildSearchListItem : public DynamicListItemBase {
 public:
  engine::Ref<CommonGuildInfo> lnk_GuildInfo;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(GuildSearchListItem, DynamicListItemBase)
};
