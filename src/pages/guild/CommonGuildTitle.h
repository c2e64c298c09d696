#pragma once

#include <cstdint>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"

class CommonGuildLevelIcon;
class GuildLevelExpGauge;
class GuildTitleIcon;
enum class GuildTitleMode : int32_t;
namespace proto {
struct GuildInfo;
}

// The head of pages that show a guild: its name, level, experience, members and title. The badges are those of the
// player's own guild.
class CommonGuildTitle : public engine::Component {
 public:
  using Mode = GuildTitleMode;

  engine::Ref<GuildLevelExpGauge> cmp_GuildLevelExpGauge;
  engine::Ref<CommonGuildLevelIcon> cmp_CommonGuildLevelIcon;
  engine::Ref<engine::Text> txt_GuildName;
  engine::Ref<engine::SceneObject> go_MemberNum;
  engine::Ref<engine::Text> txt_MemberNum;
  engine::Ref<engine::SceneObject> go_TopSpace;
  engine::Ref<engine::SceneObject> go_BottomSpace;
  engine::Ref<engine::SceneObject> go_Buttons;
  engine::Ref<engine::SceneObject> go_InformationBadge; // a new word to the members
  engine::Ref<engine::SceneObject> go_SettingBadge;     // a new title
  engine::Ref<engine::SceneObject> go_GuildTitle;
  engine::Ref<GuildTitleIcon> lnk_GuildTitleIcon;
  engine::Ref<engine::Text> txt_InstantGuild;
  engine::Ref<engine::SceneObject> go_InstantGuild; // leads to the other one of the player's two guilds
  engine::Ref<engine::SceneObject> go_EXPMenberNum;
  engine::Ref<engine::SceneObject> go_CommonGuildLevelIcon;

  void Init();
  void Setup(const proto::GuildInfo* guild, Mode mode); // null changes nothing

  struct Growth {
    int32_t before_rank = 0;
    int32_t before_exp = 0;
    int32_t after_rank = 0;
    int32_t after_exp = 0;
  };
  // At once when no guild is shown.
  void PlayGaugeAnimation(const Growth& growth, const engine::Callback<void()>& cb);

  COMPONENT_CLASS(CommonGuildTitle, Component)

 private:
  void SetupLayout(Mode mode);
  engine::Task<> DoGaugeAnimation(Growth growth, engine::Callback<void()> cb);

  bool isShown_ = false;
};
