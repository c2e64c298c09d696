#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/Callback.h"
#include "engine/tasks/Task.h"
#include "net/social/Refused.h"
#include "ui/lists/FilledList.h"

class CommonGuildMemberInfo;
enum class GuildRecruitType : int32_t;
namespace proto {
struct GuildUserInfo;
}

// One of the lists of people who may join the guild.
class GuildRecruitList : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<DynamicList> lst_MemberList;
  engine::Ref<ButtonEx> btn_UpdateButton; // searches for others
  engine::Ref<ButtonEx> btn_SortButton;
  engine::Ref<engine::Text> txt_SortText;
  engine::Ref<engine::Text> txt_EmptyMessage;

  bool isDisableUpdate = false; // somebody has just searched

  // Gets the people of that list from the server.
  void SendGetList(GuildRecruitType list, const Done& cb, const Refused& cb_warning);
  void Show(GuildRecruitType list);

  // Null where there is none.
  static std::shared_ptr<const proto::GuildUserInfo> UserAt(GuildRecruitType list, int32_t row);
  static int32_t CountOf(GuildRecruitType list);

  COMPONENT_CLASS(GuildRecruitList, Component)

 private:
  engine::Task<> PauseSearch();

  GuildRecruitType recruitType_{};
  engine::TaskHandle pause_;
};

class GuildRecruitListItem : public FilledListItem {
 public:
  engine::Ref<CommonGuildMemberInfo> lnk_MemberInfo;

  void ShowUser(GuildRecruitType list, const proto::GuildUserInfo& user);

  COMPONENT_CLASS(GuildRecruitListItem, FilledListItem)
};
