#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/math/Color.h"
#include "engine/math/Vectors.h"
#include "ui/WidgetClasses.h"

// One look for the numbers, times and buttons of all screens.
namespace ZunUIUtility {

// Zeros fill the number up to its figures. From category 1 on it stands in a text of its own.
std::string GetStringPoint(int32_t point, int32_t figure, int32_t category);
// How the points change by a cost, as a category: 3 beyond the maximum, 2 below the minimum, 5 more, 1 the same, 4
// less.
int32_t GetStringPointCategory(int32_t point, int32_t cost, int32_t min, int32_t max);
std::string GetStringPower(int32_t power, int32_t category);
std::string GetStringSpGauge(int32_t sp_gauge);

// "1:05:09"; negative parts are left out.
std::string GetStringTime(int32_t h, int32_t m, int32_t s);
std::string GetStringTime(int32_t s);

std::string Grouped(int64_t num); // "12,345"

// Puts a number in the place of the last characters.
std::string GetStringReplaceNumber(const std::string& str, int32_t num, int32_t figure);

// A counter: the digits that it lacks are zeros of another colour, grey by default; one with too many stands at its
// largest value. showDigit 0 shows the number as it is.
std::string CreateNumText(int64_t num, int32_t showDigit, std::string_view colorStr = "",
                          std::string_view first_str = "");
void SetNumText(engine::Text& text_ex, int64_t num, int32_t showDigit, std::string_view first_str = "",
                std::string_view colorStr = "");
// "03:07"
void SetTimeText(engine::Text& text_ex, int32_t num1, int32_t num2, int32_t digit1, int32_t digit2);

// Gives each tag <color> that names no colour this one.
std::string ReplaceColorTagToColorCode(std::string str, const engine::Color& color);
void ReplaceColorTagToColorCode(engine::Text& text, const engine::Color& color);

// Shows or hides what makes a button look disabled: its child "Disable", if it has one. Null does nothing.
void ShowButtonDisable(engine::SceneObject* go_btn, bool is_active);
void ShowButtonDisable(engine::Selectable* selectable, bool is_active);
// Whether it can be pressed and looks so. Null does nothing.
void SetUsable(engine::Selectable* selectable, bool isUsable);
// Whether everything on the object and below it takes touches.
void SetRaycastTarget(engine::SceneObject* target, bool is_on);

// Where a point of the world is seen on a panel; zero when it is nowhere.
engine::Vector2 WorldPointToLocalPointRectangle(const engine::Vector3& world_pos, const engine::RectTransform& rect);

} // namespace ZunUIUtility
