#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class UserTitleIcon;
enum class GuildPostType : int32_t;
namespace cache {
struct SelectUserTitleCacheList;
}
namespace proto {
struct GuildGetInfo;
struct GuildMemberInfo;
struct GuildUserInfo;
} // namespace proto

// Somebody in a list of the guild's pages, with the buttons of that list. Its events carry the row's number.
class CommonGuildMemberInfo : public engine::Component {
 public:
  enum class Mode : int32_t {
    None,
    MemberListBase,
    JoinAcceptBase,
    LeaderChangeBase,
    SubLeaderChangeBase,
    SubLeaderSelectBase,
    SubLeaderAddBase, // nobody yet
    SubLeaderRemoveBase,
    ScoutTargetBase,
    ScoutLogBase,
    MemberKickBase,
    RequestBase,
    InviteBase,
  };
  // The buttons of a mode that tell which row they are in.
  struct UpdateButtonInfo {
    bool isUpdate = true;
    std::vector<engine::Ref<ButtonEx>> updateButtons;
    DESCRIBED_IN_SOURCE(UpdateButtonInfo)
  };

  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<engine::Text> txt_PlayerLevel;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Power;
  engine::Ref<engine::Text> txt_PlayTime; // since they were at home
  engine::Ref<SplitAlphaImage> img_MemberLabel;
  std::vector<engine::Ref<engine::Sprite>> memberPostLabel; // by posts
  engine::Ref<Switcher> cmp_Layouts;
  engine::Ref<Switcher> cmp_SubButtons; // by modes
  engine::Ref<engine::SceneObject> go_DisableJoinAcceptBase;
  std::vector<UpdateButtonInfo> updateButtonInfos; // by modes
  engine::Ref<ButtonEx> btn_Base;
  std::vector<engine::Ref<UserTitleIcon>> lnk_UserTitle;

  void SetupGuildMember(Mode mode, int32_t index, const proto::GuildMemberInfo& member);
  void SetupGuildLeader(Mode mode, int32_t index, const proto::GuildGetInfo& guild);
  void SetupScoutUser(Mode mode, int32_t index, const proto::GuildUserInfo& user);
  void SetupGuildSubLeaderJoin(Mode mode, int32_t index) { SetupLayout(mode, index); }

  static std::string PlayTimeText(int64_t lastHomeTime);

  COMPONENT_CLASS(CommonGuildMemberInfo, Component)

 private:
  void SetupUser(Mode mode, int32_t index, const proto::GuildUserInfo& user, GuildPostType post);
  void SetupLayout(Mode mode, int32_t index);
  void SetPost(GuildPostType post);
  void SetUserTitle(const cache::SelectUserTitleCacheList& titles);
};
