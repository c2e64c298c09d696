#pragma once

#include "battle/state/InGame.h"

class InGameCard;
class InGameCharacterObject;

// How a condition looks on the model of a card; see InGameCardEx::isAlways.
namespace InGameCardEx {

void BeginCondEffect(InGameCharacterObject& model, InGame::Cond cond, bool isAlways);
void PlayCondEffect(InGameCharacterObject& model, InGame::Cond cond);
void EndCondEffect(InGameCharacterObject& model, InGame::Cond cond, bool isAlways);
// Nobody told how the card came to its conditions: it looks as they are.
void ResumeCondEffects(const InGameCard& card);

} // namespace InGameCardEx
