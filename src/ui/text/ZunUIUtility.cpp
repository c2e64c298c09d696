/*
 * Turns numbers and times into padded strings and switches how buttons look and react. The padding
 * comes from two private helpers, which the point, power and counter texts share; strings with a
 * category go through Words. The functions keep no state of their own, so they can be called in
 * any order, and the overloads for widgets only unwrap their argument and pass it on.
 */
#include "ui/text/ZunUIUtility.h"

#include <algorithm>

#include "core/text/AsciiString.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Camera.h"
#include "engine/text/Utf.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Selectable.h"
#include "ui/root/UISystemManager.h"

namespace {

std::string Repeat(char digit, int64_t count) {
  // A number longer than its figures gives a negative count, which would turn into a huge size
  // without the lower bound.
  return std::string(std::max<int64_t>(count, 0), digit);
}

std::string ZerosFor(std::string_view number, int32_t figures) {
  return Repeat('0', figures - static_cast<int64_t>(number.size()));
}

} // namespace

namespace ZunUIUtility {

std::string GetStringPoint(int32_t point, int32_t figure, int32_t category) {
  const std::string number = std::to_string(point), zeros = ZerosFor(number, figure);
  if (category < 1) return zeros + number;
  return Words("point_num", category, zeros, number);
}

// The limits are tested before the sign of the cost: 90 points with a cost of -20 and a maximum of
// 100 leave 110, so 3 and not 5.
int32_t GetStringPointCategory(int32_t point, int32_t cost, int32_t min, int32_t max) {
  const int32_t rest = point - cost;
  if (rest > max) return 3;
  if (rest < min) return 2;
  if (cost < 0) return 5;
  return cost == 0 ? 1 : 4;
}

std::string GetStringPower(int32_t power, int32_t category) {
  constexpr int32_t figures = 7;
  const std::string number = std::to_string(power);
  return Words("deck_power", category, ZerosFor(number, figures), number);
}

std::string GetStringSpGauge(int32_t sp_gauge) {
  return Words("point_num", 10, sp_gauge);
}

std::string GetStringTime(int32_t h, int32_t m, int32_t s) {
  std::string text;
  for (const int32_t part : {h, m, s}) {
    // The first part shown stands unpadded: -1, 5, 9 gives "5:09".
    if (part >= 0) text += text.empty() ? std::to_string(part) : engine::Format(":{0:D2}", part);
  }
  return text;
}

std::string GetStringTime(int32_t s) {
  // 3909 seconds are 1 hour, 309 / 60 = 5 minutes and 9 seconds.
  return GetStringTime(s / 3600, s % 3600 / 60, s % 60);
}

std::string GetStringReplaceNumber(const std::string& str, int32_t num, int32_t figure) {
  // In UTF-8 a character may take several bytes, so the cut is counted in UTF-16.
  const std::u16string characters = engine::ToUtf16(str);
  // Five characters and 3 figures keep 2; more figures than characters keep none, negative ones
  // keep all.
  const size_t kept = characters.size() - std::min(characters.size(), static_cast<size_t>(std::max(figure, 0)));
  return engine::ToUtf8(characters.substr(0, kept)) + AsciiString(num, figure).ToString();
}

std::string CreateNumText(int64_t num, int32_t showDigit, std::string_view colorStr, std::string_view first_str) {
  std::string text(first_str);
  const std::string number = std::to_string(num);
  const auto length = static_cast<int64_t>(number.size());
  // 12345 in 3 digits becomes "999".
  if (length > showDigit && showDigit > 0) return text + Repeat('9', showDigit);
  // 42 in 5 digits puts three zeros in the colour tag, then 42 outside it.
  if (length < showDigit) {
    text += "<color=";
    text += colorStr.empty() ? "#a5a1a6" : colorStr;
    text += ">" + ZerosFor(number, showDigit) + "</color>";
  }
  return text + number;
}

std::string Grouped(int64_t num) {
  return engine::Format("{0:N0}", num);
}

void SetNumText(engine::Text& text_ex, int64_t num, int32_t showDigit, std::string_view first_str,
                std::string_view colorStr) {
  text_ex.SetText(CreateNumText(num, showDigit, colorStr, first_str));
}

void SetTimeText(engine::Text& text_ex, int32_t num1, int32_t num2, int32_t digit1, int32_t digit2) {
  AsciiString text(num1, digit1);
  text.Append(':');
  text.AppendInt(num2, digit2);
  text_ex.SetText(text.Bytes());
}

std::string ReplaceColorTagToColorCode(std::string str, const engine::Color& color) {
  constexpr std::string_view tag = "<color>";
  const engine::Color32 bytes(color);
  // Two hex digits a channel; the alpha isn't written.
  const std::string named = engine::Format("<color=#{0:X2}{1:X2}{2:X2}>", bytes.r, bytes.g, bytes.b);
  // A tag that names a colour has "=" before its value and isn't found; the search goes on behind
  // each inserted one.
  for (size_t at = 0; (at = str.find(tag, at)) != std::string::npos; at += named.size()) {
    str.replace(at, tag.size(), named);
  }
  return str;
}

void ReplaceColorTagToColorCode(engine::Text& text, const engine::Color& color) {
  text.SetText(ReplaceColorTagToColorCode(text.GetText(), color));
}

void ShowButtonDisable(engine::SceneObject* go_btn, bool is_active) {
  engine::SceneObject* disabled = go_btn ? go_btn->FindChild("Disable") : nullptr;
  if (disabled) disabled->SetActive(is_active);
}

void ShowButtonDisable(engine::Selectable* selectable, bool is_active) {
  if (selectable) ShowButtonDisable(&selectable->Object(), is_active);
}

void SetUsable(engine::Selectable* selectable, bool isUsable) {
  if (selectable) selectable->SetInteractable(isUsable);
  ShowButtonDisable(selectable, !isUsable);
}

void SetRaycastTarget(engine::SceneObject* target, bool is_on) {
  if (!target) return;
  for (engine::Graphic* graphic : target->GetAllBelow<engine::Graphic>()) graphic->raycastTarget = is_on;
}

engine::Vector2 WorldPointToLocalPointRectangle(const engine::Vector3& world_pos, const engine::RectTransform& rect) {
  const engine::Camera* camera = UISystemManager::instance()->uiCamera.Get();
  // Without a camera the world position counts as the screen position.
  const engine::Vector3 onScreen = camera ? camera->WorldToScreen(world_pos) : world_pos;
  return rect.ScreenToLocal(onScreen, camera).value_or(engine::Vector2(0));
}

} // namespace ZunUIUtility
