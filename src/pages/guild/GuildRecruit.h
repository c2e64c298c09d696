#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/guild/GuildManager.h"
#include "net/social/Refused.h"
#include "ui/navigation/Page.h"

class CommonGuildTitle;
class GuildRecruitList;
namespace proto {
struct GuildUserInfo;
}

// What the page "GuildRecruit" is opened with: one of its lists.
struct GuildRecruitStart {
  GuildRecruitType list{};
};

// Two numbers that belong to the list: who is asked and how many can be, or members and places.
class GuildRecruitParam : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Text>> txt_ParamLabel;
  std::vector<engine::Ref<engine::Text>> txt_ParamValue;
  std::vector<std::string> labelTextTypes; // the texts of each list

  void Setup(GuildRecruitType list);

  COMPONENT_CLASS(GuildRecruitParam, Component)
};

// Finding new members. Who leads asks people and answers those who want to join; all others see whom they have
// introduced.
class GuildRecruit : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<CommonGuildTitle> lnk_GuildTitle;
  engine::Ref<SwitcherGroup> swt_Switcher; // the first two lists
  engine::Ref<GuildRecruitParam> cmp_Param;
  engine::Ref<GuildRecruitList> cmp_List;
  engine::Ref<Switcher> cmp_LayoutSwitcher; // these two, or the way back to them
  engine::Ref<ButtonEx> btn_CloseButton;
  engine::Ref<ButtonEx> btn_ScoutButton; // to people who look for a guild
  std::vector<engine::Ref<engine::SceneObject>> go_ScoutRequestBadge;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildRecruit, Page)

 private:
  using Done = engine::Callback<void()>;

  void ChangeTab(PageEvent& ev);
  bool BackToTab(PageEvent& ev);
  void ToScout();
  void SearchAgain();
  void Sort();
  void ShowProfile(PageEvent& ev);
  void Scout(PageEvent& ev);
  void RemoveScout(PageEvent& ev);
  void AcceptJoin(PageEvent& ev);
  void RejectJoin(PageEvent& ev);
  void RemoveInvite(PageEvent& ev);

  GuildRecruitType ActiveTab() const;
  void FetchAll();
  void Fetch(GuildRecruitType list);
  void FetchAsked();
  void ShowTab(GuildRecruitType list);
  void ShowList();
  void UpdateLayout();
  void Forget(int32_t userid);                              // in the list that is shown
  Done ForgetAfter(std::string_view texts, int32_t userid); // shows the answer, then the list without them
  Refused TellOr(std::vector<int64_t> harmless);            // these are only told; others may lead out of the page

  GuildRecruitType recruitType_{};
};
