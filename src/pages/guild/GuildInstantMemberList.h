#pragma once

#include <cstdint>
#include <vector>

#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/Page.h"

class CommonGuildMemberInfo;
namespace proto {
struct InstantGuildMemberInfo;
}

// The members of the player's guild for an event. Those without a guild of their own can be asked into theirs.
class GuildInstantMemberList : public Page {
 public:
  engine::Ref<DynamicElements> lst_MemberList;
  engine::Ref<engine::SceneObject> go_EmptyMessage;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildInstantMemberList, Page)

 private:
  void UpdateList();
  bool CanScout(const proto::InstantGuildMemberInfo& member) const;
  void ShowProfile(PageEvent& ev);
  void Scout(PageEvent& ev);

  std::vector<int32_t> sendScoutUserIDList_; // asked since the members were fetched
};

class GuildInstantMemberListItem : public DynamicElementBase {
 public:
  engine::Ref<CommonGuildMemberInfo> lnk_MemberInfo;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(GuildInstantMemberListItem, DynamicElementBase)
};
