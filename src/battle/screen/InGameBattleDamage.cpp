/*
 * Fills the captions for damage and state changes and keeps each at its place on the screen. The
 * setup methods store words, colours and a world position; OnLateFrame then projects that position
 * again each time. The first time it is in view, a caption measures itself against its siblings
 * and picks a lift, which it keeps until OnPool clears it for the next use.
 */
#include "battle/screen/InGameBattleDamage.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/objects/FrameHooks.h"
#include "engine/objects/FramePlace.h"
#include "stage/render/RenderManager.h"
#include "ui/Widgets.h"
#include "ui/root/UIManager.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameBattleDamage, txt_Num, txt_Text, go_Critical, clampNumValue, colorNumNormal, colorNumHeal,
                 colorTextWeak, colorTextResist)
COMPONENT_FIELDS(InGameBattleState, txt_Text, colorTextNormal, colorTextBuff, colorTextDebuff, colorTextRecovery)

namespace {

// Initialised for its effect alone: the loop registers both classes during static initialisation,
// and the value only gives it a place to run.
const bool areFlyTextsPlaced = [] {
  for (const auto* text : {&InGameBattleDamage::StaticClass(), &InGameBattleState::StaticClass()}) {
    engine::FrameHooks::StatePlace(*text, engine::FramePlace::TurnedToCamera);
  }
  return true;
}();

} // namespace

void BattleTextColor::SetupTo(TextEx& text) const {
  // A pooled text may still wear these colours, and then the rebuild of its vertices is spared.
  if (text.GetColor() == main && text.gradientColor == gradient && text.shadowColor == shadow &&
      text.outlineColor == outline) {
    return;
  }
  text.SetColor(main);
  text.gradientColor = gradient;
  text.shadowColor = shadow;
  text.outlineColor = outline;
  text.enableGradient = gradient.a != 0;
  text.enableShadow = shadow.a != 0;
  text.enableOutline = outline.a != 0;
  text.SetVerticesDirty();
}

void InGameFlyText::OnLateFrame() {
  const auto screens = UIManager::instance();
  const engine::Camera* camera = RenderManager::isValid() ? RenderManager::instance()->mainCamera.Get() : nullptr;
  if (!screens || !camera) return;
  constexpr engine::Vector3 outOfSight{-100000, -100000, 0};
  const engine::Vector3 seen =
      screens->WorldToLocalScreenPoint(*camera, targetPosition, RenderManager::instance()->renderScale);
  // Behind the camera the projection has no useful place. The caption is moved far off, and if it
  // has no lift yet, it goes on waiting for one.
  if (seen.z <= 0) return Object().SetLocalPosition(outOfSight);
  // The caption must stand at its unlifted place before LiftOverOthers runs, because Area measures
  // from where the object is now.
  Object().SetLocalPosition({seen.x, seen.y + lift_.value_or(0), 0});
  if (lift_) return;
  lift_ = LiftOverOthers();
  Object().SetLocalPosition({seen.x, seen.y + *lift_, 0});
}

engine::Rect InGameFlyText::Area() const {
  engine::Vector2 from(INFINITY), to(-INFINITY);
  for (TextEx* text : Object().GetAllBelow<TextEx>()) {
    if (text->GetText().empty()) continue;
    const engine::Rect line = text->Rectangle().LocalRect();
    const engine::Vector2 middle(Object().Parent()->ToLocal(text->Object().ToWorld({line.Center(), 0})));
    // The preferred width follows the words, so an empty margin of the text's rectangle doesn't
    // push others away.
    const engine::Vector2 half = engine::Vector2(text->PreferredWidth(), line.height) / 2.0f;
    from = min(from, middle - half);
    to = max(to, middle + half);
  }
  return engine::Rect::FromMinMax(from, to);
}

float InGameFlyText::LiftOverOthers() const {
  constexpr float most = 170; // many hits of one action begin below again
  std::vector<engine::Rect> others;
  for (const InGameFlyText* text : Object().Parent()->GetAllBelow<InGameFlyText>()) {
    // A sibling without a lift hasn't been placed since it left the pool, so its position says
    // nothing yet.
    if (text != this && text->lift_) others.push_back(text->Area());
  }
  engine::Rect own = Area();
  const float ground = own.y;
  const auto isInTheWay = [&own](const engine::Rect& other) { return own.Overlaps(other); };
  // Climbs to the top of whatever is in the way and searches from the start again, as the new
  // place may meet another. With a ground of 0 and others at 0 to 40 and 40 to 80, it goes to 40,
  // then 80. Touching edges must not count as an overlap, or this would never end.
  for (auto other = std::ranges::find_if(others, isInTheWay); other != others.end();
       other = std::ranges::find_if(others, isInTheWay)) {
    own.y = other->Max().y;
  }
  return own.y - ground <= most ? own.y - ground : 0;
}

void InGameBattleDamage::Setup(int64_t num, ElementResult elementResult, bool isCritical,
                               const engine::Vector3& position) {
  // The sign survives only in the colour: -250 is shown as 250 in that of healing. With the
  // default clamp, 12000000 becomes 9999999.
  SetNumber(txt_Num, std::min<int64_t>(std::llabs(num), clampNumValue));
  (num < 0 ? colorNumHeal : colorNumNormal).SetupTo(*txt_Num);
  const bool isWeak = elementResult == ElementResult::Weak, isResist = elementResult == ElementResult::Regist;
  // The empty text matters too, as it wipes the word from an earlier use.
  SetText(txt_Text, isWeak ? "Weak" : isResist ? "Resist" : "");
  if (isWeak || isResist) (isWeak ? colorTextWeak : colorTextResist).SetupTo(*txt_Text);
  Show(go_Critical, isCritical);
  targetPosition = position;
}

void InGameBattleState::SetupText(const std::string& name, Type type) {
  SetText(txt_Text, name);
  GetTextColor(type).SetupTo(*txt_Text);
}

const BattleTextColor& InGameBattleState::GetTextColor(Type type) const {
  switch (type) {
    case Type::Buff:
      return colorTextBuff;
    case Type::Debuff:
      return colorTextDebuff;
    case Type::Heal:
      return colorTextRecovery;
    default:
      return colorTextNormal;
  }
}
