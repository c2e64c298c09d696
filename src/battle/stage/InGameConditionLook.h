#pragma once

#include "battle/state/InGame.h"

class InGameCharacterObject;

// How a condition looks on the model of a card; see InGameCardEx::isAlways.
namespace InGameCardEx {

void BeginCondEffect(InGameCharacterObject& model, InGame::Cond cond, bool isAlways);
void PlayCondEffect(InGameCharacterObject& model, InGame::Cond cond);
void EndCondEffect(InGameCharacterObject& model, InGame::Cond cond, bool isAlways);

} // namespace InGameCardEx
