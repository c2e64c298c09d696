#pragma once

#include "ui/lists/DynamicList.h"

// Fills lists, and lets their rows come in.
namespace DynamicListEx {

// With as many items, from their start on; another template than before replaces all rows.
void Initialize(DynamicList& list, int itemCount, engine::SceneObject* itemTemplate = nullptr);
// The same after changes: the list stays where the player was. Who shows others calls its ResetScroll.
void Update(DynamicList& list, int itemCount);
// The rows in view slide to their places, one after the other.
void SlideIn(DynamicList& list);
// The rows make room for a new first one, which then slides in.
void Unlock(DynamicList& list, const engine::Callback<void()>& callback);

} // namespace DynamicListEx
