#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "pages/guild/CommonGuildMemberInfo.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class GuildMemberListItem : public FilledListItem {
 public:
  engine::Ref<CommonGuildMemberInfo> lnk_MemberInfo;

  COMPONENT_CLASS(GuildMemberListItem, FilledListItem)
};

// A page with a list of a guild's members. It keeps those that it shows: what comes from the server meanwhile never
// makes a touched row mean somebody else.
class GuildMemberPage : public Page {
 public:
  using Member = std::shared_ptr<const proto::GuildMemberInfo>;
  using Members = std::vector<Member>;
  using Mode = CommonGuildMemberInfo::Mode;

  engine::Ref<DynamicList> lst_MemberList;
  engine::Ref<engine::SceneObject> go_EmptyMessage;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildMemberPage, Page)

 protected:
  struct Row {
    Member member; // null for one to add a member
    Mode mode{};
  };
  virtual void UpdateList() {}
  static std::vector<Row> RowsOf(const Members& members, Mode mode);
  void ShowRows(std::vector<Row> rows);
  virtual Member MemberAt(int32_t row) const; // null where there is none

  static int32_t IdOf(const proto::GuildMemberInfo& member);
  static std::string NameOf(const proto::GuildMemberInfo& member);

 private:
  std::vector<Row> rows_;
};
