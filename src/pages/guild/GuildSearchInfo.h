#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "net/social/Refused.h"
#include "ui/WidgetClasses.h"

class GuildDropdownElement;
namespace proto {
struct SearchGuildSendData;
}

// The search for a guild, on the guild's top page for who has none.
class GuildSearchInfo : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<DynamicList> lst_GuildList;
  engine::Ref<engine::SceneObject> go_EmptyMessage;
  // The first choice of each takes any guild.
  engine::Ref<GuildDropdownElement> cmp_SearchLevel;
  engine::Ref<GuildDropdownElement> cmp_SearchPolicy;
  engine::Ref<GuildDropdownElement> cmp_SearchTime;
  engine::Ref<GuildDropdownElement> cmp_SearchTerms;
  engine::Ref<GuildDropdownElement> cmp_SearchInstant; // servers don't know it
  engine::Ref<engine::SceneObject> go_GuildSearch;
  engine::Ref<engine::SceneObject> go_SearchBack;
  engine::Ref<engine::SceneObject> go_ScoutBadge; // guilds ask the player
  engine::Ref<ButtonEx> btn_GuildSearch;
  engine::Ref<InputFieldEx> txt_SearchGuildName;
  engine::Ref<engine::Text> txt_GuildPoint;
  engine::Ref<engine::SceneObject> go_Disable; // nobody may join now
  engine::Ref<ButtonEx> btn_GuildCreate;
  engine::Ref<engine::SceneObject> go_DisableCreate;
  engine::Ref<engine::SceneObject> go_Instant;

  void Init();
  // Shown anew it searches at once; cb runs after that, and only then.
  void SetVisible(bool visible, const Done& cb = {}, const Refused& cb_warning = {});
  void UpdateSearchList(const Refused& cb_warning);

  void SelectLevelDropdown();
  void SelectPolicyDropdown();
  void SelectTimeDropdown();
  void SelectTermsDropdown();
  void SelectSearchInstantDropdown();

  void UpdateScoutBadge();
  void SetGuildPoint(const std::string& text);

  COMPONENT_CLASS(GuildSearchInfo, Component)

 private:
  void Search(const proto::SearchGuildSendData& wanted, const Done& cb, const Refused& cb_warning);
  engine::Task<> OnGuildSearchInterval();
  void OnSearchGuildNameEdit();
  void UpdateGuildList();

  bool isVisible_ = false;
  bool bDisableGuildSearch_ = false; // the player has just searched
  engine::TaskHandle interval_;
  engine::Connection edited_;
};
