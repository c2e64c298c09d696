#pragma once

#include "battle/state/InGameCard.h"
#include "engine/tasks/Task.h"

// What tells the name of a skill, and who helps with it.
namespace InGameExtension {

InGameCardImageLoadData GetAssistImageData(const InGameCard& card, const InGameCard::ActionSkill& skill);
void PlaySkillNameCutin(InGameCard& card, const InGameCard::ActionSkill& skill, bool showsCards);
engine::Task<> DoPlaySkillNameCutin(InGameCard& card, InGameCard::ActionSkill skill);
engine::Task<> DoPlaySkillNameCutinTeammate(InGameCard& card, InGameCard::ActionSkill skill);
engine::Task<> DoPlayAssistSkillCutin(InGameCard& card, InGameCard::ActionSkill skill);

} // namespace InGameExtension
