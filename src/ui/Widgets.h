#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Ref.h"
#include "engine/math/Color.h"
#include "ui/WidgetClasses.h"

// What pages do with their widgets. A page's text may leave any of them out: a null reference does nothing.

void Show(const engine::Ref<engine::SceneObject>& object, bool isShown = true);
void Show(const engine::Ref<engine::Component>& widget, bool isShown = true); // its whole object
inline void Hide(const auto& widget) {
  Show(widget, false);
}

void SetText(const engine::Ref<engine::Text>& text, const std::string& words);
// Grey zeros fill it up to its digits.
void SetNumber(const engine::Ref<engine::Text>& text, int64_t number, int32_t digits = 0);
// The second of a page's two colours says that something is missing, or has risen.
void SetColor(const engine::Ref<engine::Text>& text, const std::vector<engine::Color>& colors, bool isSecond);
void SetSprite(const engine::Ref<engine::Image>& image, const engine::Ref<engine::Sprite>& sprite);
// Whether a button can be pressed, and looks so.
void SetUsable(const engine::Ref<engine::Selectable>& button, bool isUsable);
// The same for one that has a cover to look so.
void SetUsable(const engine::Ref<engine::Selectable>& button, const engine::Ref<engine::SceneObject>& cover,
               bool isUsable);

// Plays the motions of that name on a row, a panel or any other object. Pages have a function of their own, which can
// keep them busy meanwhile.
void PlayTweenGroup(const engine::Ref<engine::SceneObject>& object, std::string_view name,
                    const engine::Callback<void()>& onComplete = {});
