#pragma once

#include "engine/ui/RectTransform.h"

class InGameCard;

// Where the battle's widgets stand over what the stage shows.
namespace BattleView {

// Above the head of the card's model, on that panel; out of sight while it can't be seen. False without a model.
bool TryGetPlaceAbove(const InGameCard& card, const engine::RectTransform& panel, engine::Vector2& place);
// Of a point in the world.
engine::Vector3 PlaceOf(const engine::Vector3& point, const engine::RectTransform& panel); // z: how far away

} // namespace BattleView
