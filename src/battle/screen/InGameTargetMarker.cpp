/*
 * Keeps a touch area over a character of the stage. Setup ties the button to the card and
 * remembers its designed size; OnLateFrame then moves the marker and scales the area to the
 * character's projected height. Until Setup has given it a card and a size, OnLateFrame does
 * nothing.
 */
#include "battle/screen/InGameTargetMarker.h"

#include "battle/screen/BattleView.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGamePlayer.h"
#include "engine/objects/FramePlace.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(InGameTargetMarker, btn_TouchDummy)

using engine::Vector3;

namespace {

const engine::PlacedInFrame<InGameTargetMarker> inGameTargetMarkerPlace(engine::FramePlace::TurnedToCamera);

} // namespace

void InGameTargetMarker::Setup(InGameCard& card) {
  card_ = &card;
  btn_TouchDummy->clickEventID = card.objid();
  btn_TouchDummy->Object().SetName(InGameCardEx::ToModalName(&card, "InGameModelModal"));
  // Scaling always starts from this size. Starting from the current one would multiply the factors
  // frame after frame.
  if (const auto* area = btn_TouchDummy->Get<engine::RectTransform>()) size_ = area->Size();
}

void InGameTargetMarker::SetTouchAreaScale(float scale) {
  auto* area = btn_TouchDummy->Get<engine::RectTransform>();
  area->SetSize(engine::AxisX, size_.x * scale);
  area->SetSize(engine::AxisY, size_.y * scale);
}

// As tall as the character on the screen. On the own side they stand close together.
void InGameTargetMarker::OnLateFrame() {
  constexpr float ownShare = 0.75f;
  const engine::SceneObject* parent = Object().Parent();
  const auto* panel = parent ? parent->Get<engine::RectTransform>() : nullptr;
  engine::Vector2 place;
  // A height of zero would be divided by below. When any check fails, the marker keeps its last
  // place and size.
  if (!card_ || !panel || size_.y == 0 || !card_->isWorking() || !BattleView::TryGetPlaceAbove(*card_, *panel, place)) {
    return;
  }
  Object().SetLocalPosition({place, 0});
  const Vector3 foot = card_->characterObject()->_position();
  const Vector3 head = foot + Vector3(0, card_->stageObjects->CacheCharaHeight(), 0);
  const float height = BattleView::PlaceOf(head, *panel).y - BattleView::PlaceOf(foot, *panel).y;
  // An area designed 200 high over a character 300 high on the panel gets 1.5, or 1.125 on the own
  // side. Width and height share the factor.
  SetTouchAreaScale(height / size_.y * (card_->player.isSelf() ? ownShare : 1));
}
