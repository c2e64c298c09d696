#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"

// The search for a guild, on the guild's top page for who has none.
class GuildSearchInfo : public engine::Component {
 public:
  using Done = engine::Callback<void()>;
  using Refused = engine::Callback<void(int64_t code, const std::string& text)>;

  void Init() {}
  // Shown anew it searches at once; cb runs after that, and only then.
  void SetVisible(bool /*visible*/, const Done& cb = {}, const Refused& /*cb_warning*/ = {}) { cb(); }
  void UpdateSearchList(const Refused& /*cb_warning*/) {}

  void SelectLevelDropdown() {}
  void SelectPolicyDropdown() {}
  void SelectTimeDropdown() {}
  void SelectTermsDropdown() {}
  void SelectSearchInstantDropdown() {}

  void UpdateScoutBadge() {}
  void SetGuildPoint(const std::string& /*text*/) {}

  COMPONENT(GuildSearchInfo, Component)
};
