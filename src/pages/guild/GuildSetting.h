#pragma once

#include <memory>
#include <vector>

#include "pages/guild/GuildFormPage.h"

class GuildTitleIcon;
enum class GuildExileAutoType : int32_t;
enum class GuildPostType : int32_t;
namespace proto {
struct GetGuildTitleReceiveData;
}

// What the player's guild is like. Its leader may change everything, who helps them most of it, and all others read it.
// From here one leaves the guild, and those who lead choose who does what.
class GuildSetting : public GuildFormPage {
 public:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;

  engine::Ref<engine::Text> txt_AutoExpulsionSubLeaderLabel;
  engine::Ref<engine::SceneObject> go_AutoExpulsionSubLeaderLabel;
  engine::Ref<engine::Text> txt_InstantSubLeaderLabel;
  engine::Ref<engine::SceneObject> go_InstantSubLeaderLabel;
  engine::Ref<engine::SceneObject> go_MemberOption;
  engine::Ref<engine::SceneObject> go_LeaderOption;
  engine::Ref<engine::SceneObject> go_RightOption;
  Objects go_MemberInvisibleObjects;
  engine::Ref<ButtonEx> btn_CommentEdit;
  Objects go_MemberAndSubLeaderInvisibleObjects;
  engine::Ref<ButtonEx> btn_Button1; // applies the changes
  engine::Ref<engine::Text> txt_PolicyLabel;
  engine::Ref<engine::Text> txt_TimeLabel;
  engine::Ref<engine::Text> txt_TermsLabel;
  engine::Ref<engine::Text> txt_AutoExpulsionLabel;
  engine::Ref<engine::Text> txt_SearchLabel;
  engine::Ref<engine::Text> txt_EntryInstantLabel;
  engine::Ref<ButtonEx> btn_ForceLeaderChangeButton;
  engine::Ref<ButtonEx> btn_LeaveButton;
  engine::Ref<ButtonEx> btn_KickButton;
  // For those who lead, and for all others.
  std::vector<engine::Ref<GuildTitleIcon>> lnk_GuildTitle;
  Objects go_GuildTitleListBadge;
  Objects go_Instants;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(GuildSetting, GuildFormPage)

 protected:
  void CheckString() override;

 private:
  // What it shows
  void UpdateSetting();
  void ShowGuild();
  void ShowTitle();
  void ShowByPost();
  GuildTitleIcon* TitleIcon() const;

  // What the player does
  bool ToggleEntryInstant(PageEvent& ev);
  void FetchTitles();
  bool ToTitles(PageEvent& ev);
  bool ToMembers(PageEvent& ev);
  bool ToKick(PageEvent& ev);
  void Leave();
  void ForceLeaderChange();
  void Decide();

  static bool IsExistExileAutoMember(GuildExileAutoType type);
  void SendLeaderSetting();
  void SendSubLeaderSetting();

  std::shared_ptr<const proto::GetGuildTitleReceiveData> titles_; // for the page that lists them
  GuildPostType shownPost_{};                                     // for which the page is made up; None before that
};
