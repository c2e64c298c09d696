#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/ui/graphics/Text.h"

class ICardInfo;
class ICardStatus;
struct SkillRow;

// What a card's first skill does, now and after it has grown. Where a card can do more with the skill, the player turns
// to that and back.
struct SkillTexts {
  engine::Ref<engine::Text> txt_BeforeSkillupInfo;
  engine::Ref<engine::Text> txt_AfterSkillupInfo;
  engine::Ref<engine::Text> txt_BeforTriggerSkillupInfo;
  engine::Ref<engine::Text> txt_AfterTriggerSkillupInfo;
  engine::Ref<engine::SceneObject> go_MaxSkillupInfo;             // it can't grow any further
  std::vector<engine::Ref<engine::SceneObject>> go_TriggerButton; // to the other texts, back

  void Show(const ICardInfo& card, const ICardStatus& then, bool isMax, bool isDrawTrigger) const;

  DESCRIBE(SkillTexts, txt_BeforeSkillupInfo, txt_AfterSkillupInfo, txt_BeforTriggerSkillupInfo,
           txt_AfterTriggerSkillupInfo, go_MaxSkillupInfo, go_TriggerButton)
};

// The skill that grows; null for a card without one.
const SkillRow* GrowingSkillOf(const ICardInfo& card);
