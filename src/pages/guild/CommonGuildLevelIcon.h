#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/SceneObject.h"

namespace engine {
class Text;
}

// The level of a guild on its emblem.
class CommonGuildLevelIcon : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_GuildLevel;
  engine::Ref<engine::SceneObject> go_LevelUpAnime;
  engine::Ref<engine::SceneObject> rt_LevelUpEffect;
  std::string levelUpEffectName = "ef_ui_00900_001_000_01";

  void Setup(); // so that the effect is there when the level rises
  void SetGuildLevel(int32_t level);
  void PlayLavelupAnim();

  COMPONENT_CLASS(CommonGuildLevelIcon, Component)
};
