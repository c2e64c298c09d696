#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "game/guild/GuildManager.h"
#include "pages/home/ProfileBase.h"
#include "ui/navigation/Page.h"

enum class SvErr : int32_t;
class OtherUserSecret;
class UserProfileChanger;
namespace proto {
struct GetUserProfileReceiveData;
}

// Another player's profile.
class OtherUserProfile : public ProfileBase {
 public:
  // In place of the guild's name, for who has none
  engine::Ref<engine::SceneObject> go_GuildNameEmpty;
  engine::Ref<engine::Text> txt_GuildNameEmpty;

  void SetupUserProfile(const proto::GetUserProfileReceiveData& reply);

  COMPONENT_CLASS(OtherUserProfile, ProfileBase)
};

// The popup with it; see game/home/OtherProfile.h. Its button is for the player's guild: it asks them to join, lets
// them, or takes that back, as the player's post allows. After each change the server tells of them again.
class OtherUserProfileTop : public Page {
 public:
  engine::Ref<OtherUserProfile> cmp_OtherUserProfile;
  engine::Ref<OtherUserSecret> cmp_OtherUserSecret;
  engine::Ref<UserProfileChanger> cmp_PlayerProfileChanger;
  engine::Ref<SwitcherGroup> cmp_ScreenGroup; // these two
  engine::Ref<ButtonEx> btn_ScoutButton;
  engine::Ref<engine::Text> txt_ScoutButton;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(OtherUserProfileTop, Page)

 private:
  using Reply = proto::GetUserProfileReceiveData;
  using Send = void (*)(int32_t userid, const GuildManager::Done& cb, const Refused& cb_warning);

  void ShowPlayer(const Reply& reply);
  void SetupScoutButton(const Reply& reply);
  void UpdateInfo();

  bool ChangeTab(PageEvent& ev);
  void Ask(PageEvent& ev);
  void TakeBack(PageEvent& ev);
  bool Approve(PageEvent& ev);
  void SendToGuild(Send send, const std::string& textsOfSuccess, const Refused& refused);
  void OnAskRefused(int64_t code, const std::string& text);
  void OnAnswerRefused(int64_t code, const std::string& text);
  void OnRefused(int64_t code, const std::string& text, std::initializer_list<SvErr> outdated);
  void OnReloadRefused(int64_t code, const std::string& text);

  int32_t userId_ = 0;
  bool isJoinRequest_ = false;
};
