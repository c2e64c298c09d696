#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "ui/WidgetClasses.h"

class SkillTag;
namespace proto {
struct BattleRegulationLimitedRuleInfo;
}

// What a round of the cup does for some people: for those of an element, or with a skill tag.
namespace LimitedPvpRules {

using Rule = proto::BattleRegulationLimitedRuleInfo;

// The widgets that say for whom. A rule names one of both.
struct Target {
  const engine::Ref<engine::SceneObject>& elementRoot;
  const engine::Ref<ImageEx>& element;
  const engine::Ref<engine::Text>& elementName;
  const engine::Ref<engine::SceneObject>& tagRoot;
  const engine::Ref<SkillTag>& tag;

  void Show(const Rule& rule) const;
};

std::string GetDescription(const Rule& rule);

} // namespace LimitedPvpRules
