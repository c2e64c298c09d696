#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class CharaIcon;
class UserTitleIcon;

// What a profile tells of a player.
struct ProfileData {
  std::string name;
  int32_t level = 0;
  std::array<int32_t, 2> titleId{}; // 0 for none
  std::array<int32_t, 2> titleParam{};
  std::string guildName;
  std::string comment;
  int32_t cardId = 0; // 0 for none
  int32_t limitBreakCount = 0;
  int32_t userId = 0; // by which others know the player

  // What stands where nobody has written anything.
  static std::string CommentOf(const std::string& comment);
};

// The written part: name, rank, guild, two titles and a word to all others.
class ProfileInfo : public engine::Component {
 public:
  engine::Ref<TextEx> txt_Name;
  engine::Ref<TextEx> txt_Level;
  engine::Ref<TextEx> txt_GuildName;
  engine::Ref<engine::SceneObject> go_GuildInfo;
  engine::Ref<engine::Text> txt_Comment;
  std::vector<engine::Ref<UserTitleIcon>> cmp_UserTitleIcon;

  void SetupUI(const ProfileData& profile);
  void UpdateName(const std::string& name);
  void UpdateComment(const std::string& comment);
  void UpdateTitleIcon(const std::array<int32_t, 2>& titleId, const std::array<int32_t, 2>& titleParam);

  COMPONENT_CLASS(ProfileInfo, Component)
};

// The face of the card that stands for the player.
class ProfileFavCard : public engine::Component {
 public:
  engine::Ref<CharaIcon> cmp_CharaIcon;

  // Without a card: the one that everybody begins with.
  void SetupUI(int32_t cardId, int32_t limitBreakCount);
  static int32_t CardOrFirst(int32_t cardId);

  COMPONENT_CLASS(ProfileFavCard, Component)
};

// The first page of a profile, the player's own or another's.
class ProfileBase : public engine::Component {
 public:
  engine::Ref<ProfileInfo> cmp_ProfileInfo;
  engine::Ref<ProfileFavCard> cmp_ProfileFavCard;
  engine::Ref<engine::Text> txt_UserID;
  std::string userIdCountColor = "#e6e6e6"; // of its leading zeros

  void InitBaseProfile(const ProfileData& profile);

  COMPONENT_CLASS(ProfileBase, Component)
};
