/*
 * Builds the map from its layout rows and lets touches, the wheel and the automatic focus move it.
 * UpdateMap takes markers from the pools into stages_ and roots_, and FitView sets the bounds of
 * view_. OnFrame then changes view_, and ShowView carries it over to the picture, the markers and
 * the background. mode_ decides whether the free map or the panel of a chosen place is shown, and
 * which input counts. InitSelectStage, Focus and ShowNeighbour search stages_, so they find
 * nothing before UpdateMap has run.
 */
#include <algorithm>
#include <set>

#include "core/math/Curves.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RecaptureTables.h"
#include "engine/device/Clock.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/RectTransform.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/recapture/RecaptureBattleBG.h"
#include "pages/recapture/RecaptureBattleObjectRoot.h"
#include "pages/recapture/RecaptureBattleObjectStage.h"
#include "pages/recapture/RecaptureBattleStageInfo.h"
#include "pages/recapture/RecaptureBattleTop.h"
#include "pages/recapture/RecaptureBattleTopUI.h"
#include "records/methods/RecaptureBattle.h"
#include "ui/Widgets.h"
#include "ui/images/RawImageEx.h"
#include "ui/root/Blocker.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

// The map of the recapture battle: what lies on it, and how the player moves it.

using engine::Vector2, engine::Vector3;
using Conditions = InputArea::Conditions;

void RecaptureBattleTop::UpdateDisplay() {
  // The map comes first: UpdateUI looks for neighbours in stages_ and for the layer in layerXs_,
  // and both are filled there.
  UpdateMap();
  UpdateUI();
}

void RecaptureBattleTop::UpdateMap() {
  const auto& top = Recapture().topData;
  const auto objects = RecaptureBattleMapObjectContainer::instance();
  if (!top || go_Layers.size() <= size_t(LAYER::OBJ)) return;
  // The old markers go back to their pools before the lists are cleared; afterwards nothing here
  // would know them any more.
  for (auto& stage : stages_) SceneObjectPool<RecaptureBattleObjectStage>::Release(stage);
  for (auto& root : roots_) SceneObjectPool<RecaptureBattleObjectRoot>::Release(root);
  stages_.clear();
  roots_.clear();

  const int32_t map = top->recapture_battle.map_layoutid, diff = Recapture().diff();
  const auto rows = RecaptureBattleMapObjectContainerEx::Gets(objects, map);
  std::set<int32_t> shown;
  for (const RecaptureBattleMapObjectRow& row : rows) {
    // Places up to one difficulty ahead are shown: with diff 1 those with a param2 of 2 are in,
    // those with 3 are not. The ids are gathered in a pass of their own because a root's row may
    // come before the rows of its places.
    if (row.objectType == RecaptureBattleObjectType::STAGE && row.param2 <= diff + 1) shown.insert(row.param1);
  }
  for (const RecaptureBattleMapObjectRow& row : rows) {
    if (row.objectType == RecaptureBattleObjectType::STAGE && shown.contains(row.param1)) {
      stages_.push_back(SceneObjectPool<RecaptureBattleObjectStage>::Get(
          this, GetTemplate("RecaptureBattleObjectStage"), go_Layers[size_t(LAYER::OBJ)].Get()));
      if (stages_.back()) stages_.back()->Setup(row);
    }
    // A root needs both of its places among the shown ones, so that none leads to a place without
    // a marker.
    if (row.objectType == RecaptureBattleObjectType::ROOT && shown.contains(row.param3) && shown.contains(row.param4)) {
      roots_.push_back(SceneObjectPool<RecaptureBattleObjectRoot>::Get(this, GetTemplate("RecaptureBattleObjectRoot"),
                                                                       go_Layers[size_t(LAYER::BGOBJ2)].Get()));
      if (roots_.back()) roots_.back()->Setup(row);
    }
  }

  constexpr size_t otherParts = 2;
  layerXs_.assign(otherParts, 0);
  RecaptureBattleMapObjectContainerEx::GetLayerXs(objects, map, layerXs_);
  shownZoom_ = 0; // the new markers want their scale
  FitView();
}

// How far the map can be moved and zoomed on this screen.
void RecaptureBattleTop::FitView() {
  const auto& top = Recapture().topData;
  if (!top) return;
  RecaptureMapView::Extent extent;
  RecaptureBattleMapObjectContainerEx::GetMapSize(RecaptureBattleMapObjectContainer::instance(),
                                                  top->recapture_battle.map_layoutid, Recapture().diff(), extent.top,
                                                  extent.bottom, extent.left, extent.right);
  const Vector2 screen = CanvasSize();
  // A tenth of the canvas height stays free below the lowest place.
  extent.room = screen.y / 10;
  view_.SetExtent(extent);
  // The picture always covers the screen.
  const auto* picture = img_BG->Get<engine::RectTransform>();
  const Vector2 size = picture ? picture->Size() : screen;
  const Vector2 share = glm::min(screen / size, Vector2(1));
  // The larger share wins, so that both sides are covered: a picture of 2000 x 1000 on a canvas of
  // 1000 x 800 gives 0.5 and 0.8, and at 0.8 it still measures 1600 x 800. zoomScaleLimitMin can
  // only raise that limit.
  view_.SetZoomLimits(std::max({share.x, share.y, zoomScaleLimitMin}), zoomScaleLimitMax);
  ShowView();
}

void RecaptureBattleTop::OnRectSizeChanged() {
  if (inputArea_) FitView(); // otherwise it is still to be set up
}

void RecaptureBattleTop::UpdateUI() {
  const bool isStage = mode_ == MODE::STAGE_INFO;
  if (stageInfo) stageInfo->RecaptureBattlePanel::Show(isStage);
  if (topUI) topUI->RecaptureBattlePanel::Show(!isStage);
  Show(go_EndlessLabel, !isStage && Recapture().diff() > 1);
  Show(go_arrow, isStage);
  // The neighbours go by number, not by where they lie on the map: from place 5 the buttons lead
  // to 6 and 4.
  const int32_t number = Recapture().selectStageNo;
  ShowNeighbour(btn_StageRight, number + 1);
  ShowNeighbour(btn_StageLeft, number - 1);
  if (isStage) {
    if (stageInfo) stageInfo->UpdateUI();
    if (topUI) topUI->UpdateTeam();
    ::PlayTweenGroup(go_arrow, "Loop");
  } else {
    if (topUI) topUI->UpdateUI();
    constexpr float moveTime = 0.3f;
    if (recaptureBattleBG) recaptureBattleBG->SetAreaView(0, false, view_.Layer(layerXs_), moveTime);
  }
}

void RecaptureBattleTop::ShowNeighbour(const engine::Ref<ButtonEx>& button, int32_t number) const {
  // A gap in the numbers, or a place that isn't shown at this difficulty, hides the button.
  const bool isThere = std::ranges::any_of(stages_, [=](const auto& stage) {
    return stage && stage->location && stage->location->location_base.number == number;
  });
  Show(button, mode_ == MODE::STAGE_INFO && isThere);
  // The click carries the number of the place to go to, so it has to be renewed whenever another
  // place is chosen.
  if (button) button->clickEventID = number;
}

// The first one that can be fought for, from the left.
void RecaptureBattleTop::InitSelectStage() {
  const RecaptureBattleObjectStage* first = nullptr;
  for (const auto& stage : stages_) {
    if (!stage || !stage->location || RecaptureBattleLocationInfoEx::IsComplete(*stage->location) ||
        !RecaptureBattleLocationInfoEx::IsOpen(*stage->location)) {
      continue;
    }
    // The smaller x wins, and y decides between equal ones: (100, 40) comes before (100, 60).
    const auto order = [](const auto& one) { return std::pair(one.position.x, one.position.y); };
    if (!first || order(*stage) <= order(*first)) first = stage.Get();
  }
  // When no place is both open and incomplete, the former choice stays.
  if (first) Recapture().selectStageNo = first->location->location_base.number;
}

void RecaptureBattleTop::Focus(bool is_immidiate) {
  const auto stage = std::ranges::find_if(stages_, [](const auto& one) {
    return one && one->location && one->location->location_base.number == Recapture().selectStageNo;
  });
  // A chosen number without a marker leaves map and background as they are.
  if (stage == stages_.end()) return;
  const auto battle = BattleContentContainerEx::GetRecaptureBattleBattleContent(
      BattleContentContainer::instance(), (*stage)->location->location_base.recapture_battle_locationid);
  constexpr float moveTime = 0.4f;
  if (recaptureBattleBG) {
    recaptureBattleBG->SetAreaView(battle ? int32_t(battle->place) : 0, true, (*stage)->bgLayerIndex,
                                   is_immidiate ? 0 : moveTime);
  }
  if (is_immidiate) {
    // A focus still under way would put the map back on its own path in the next frame.
    focusTween_.Stop();
    view_.Center((*stage)->position, focusOffset);
    return ShowView();
  }
  // x and y are in units of the map and z is the zoom. The end is where Center would put the place
  // at zoom 1, so a focus that takes time also brings the zoom to 1, while an immediate one keeps
  // the current zoom. OnFrame plays the tween.
  focusTween_.Play(Vector3(view_.MapPosition(), view_.zoom()), Vector3(focusOffset - (*stage)->position, 1),
                   autoFocusDuration, 0, &Curves::easeInOut());
}

// What the view says becomes seen.
void RecaptureBattleTop::ShowView() {
  const Vector3 place(view_.position(), 0);
  if (img_BG->Object().LocalPosition() != place) img_BG->Object().SetLocalPosition(place);
  // The markers are only scaled anew when the zoom differs from the last one shown. UpdateMap sets
  // shownZoom_ to 0 to force this for markers fresh from the pool.
  if (shownZoom_ != view_.zoom()) {
    shownZoom_ = view_.zoom();
    img_BG->Object().SetLocalScale({shownZoom_, shownZoom_, 1});
    for (const auto& stage : stages_) {
      // Below zoom 1 the rate is the inverse of the zoom, so 0.5 gives 2; from zoom 1 upwards it
      // stays at 1.
      if (stage) stage->SetRateScale(std::max(1 / shownZoom_, 1.0f));
    }
  }
  // Outside MODE::TOP the background is left alone, so that moving the map doesn't replace the
  // area view set by Focus.
  if (!recaptureBattleBG || mode_ != MODE::TOP) return;
  constexpr float fadeTime = 0.4f;
  recaptureBattleBG->SetLayer(view_.Layer(layerXs_), fadeTime);
  recaptureBattleBG->SetViewOffset(view_.Share());
}

// Touches

void RecaptureBattleTop::SetupInput() {
  // A second call would otherwise add another blocker and input area.
  if (inputArea_) return;
  Object().Add<Blocker>().SetColor({0, 0, 0, 0}); // touches anywhere reach the page
  inputArea_ = &Object().Add<InputArea>();
  FullScreenDrag::Setup(*this, true, true, *inputArea_, false, this);
}

Vector2 RecaptureBattleTop::CanvasSize() const {
  engine::Canvas* canvas = engine::Canvas::Above(Object());
  const auto* sheet = canvas ? canvas->Root().Get<engine::RectTransform>() : nullptr;
  // Without a canvas the size is that of the screen in pixels, and ToCanvas then changes nothing.
  return sheet ? sheet->Size() : engine::Screen::Current().Size();
}

Vector2 RecaptureBattleTop::ToCanvas(const Vector2& pixels) const {
  // On a canvas 1280 wide and a screen of 2560 pixels, a drag of 100 pixels moves the map by 50
  // units.
  return pixels * CanvasSize() / engine::Screen::Current().Size();
}

// Over the panel of a place nothing touches the map.
InputArea::EventData* RecaptureBattleTop::FindTouch(Conditions conditions, bool is_single) const {
  // With is_single set, a second finger makes the answer null, so that a pinch isn't also taken
  // for a drag or a tap.
  if (!inputArea_ || (is_single && inputArea_->eventDataList.size() > 1)) return nullptr;
  InputArea::EventData* touch = inputArea_->GetEventDataByConditions(conditions);
  if (!touch || mode_ != MODE::STAGE_INFO || !touch->pointerEventData) return touch;
  const bool isOnPanel = std::ranges::any_of(touch->pointerEventData->hovered, [](const auto& object) {
    return object && object->template Get<RecaptureBattleStageInfo>();
  });
  return isOnPanel ? nullptr : touch;
}

bool RecaptureBattleTop::FollowTwoFingers() {
  if (mode_ != MODE::TOP || inputArea_->eventDataList.size() != 2) return false;
  const InputArea::EventData &a = *inputArea_->eventDataList[0], &b = *inputArea_->eventDataList[1];
  const double now = engine::Clock::Current().GameTime();
  const bool isDragged = a.IsConditions(Conditions::Drag) || b.IsConditions(Conditions::Drag);
  // True means that two fingers have the map, even in a frame in which they don't move it. A
  // finger that came down in this very frame has no movement to follow yet.
  if (!isDragged || a.pressTime == now || b.pressTime == now) return true;
  const auto length = [this](const Vector2& from, const Vector2& to) { return glm::length(ToCanvas(to - from)); };
  const Vector2 middle = (a.position + b.position) / 2.0f, before = (a.beforePosition + b.beforePosition) / 2.0f;
  // The view counts from the middle of the screen, hence half the canvas is taken off: on a canvas
  // 1280 wide, a middle at 800 becomes a pivot of 160. The zoom goes around the point where the
  // fingers are now, and the map then follows the way their middle has gone.
  view_.Pinch(length(a.beforePosition, b.beforePosition), length(a.position, b.position),
              ToCanvas(middle) - CanvasSize() / 2.0f);
  view_.Move(ToCanvas(middle - before));
  return true;
}

void RecaptureBattleTop::MoveInfoAway(bool isMapMoved) {
  constexpr float rest = 0.5f;
  if (isMapMoved) {
    // "Out" plays once, when the timer isn't running yet. Further movement only renews the timer,
    // and "In" follows after half a second of rest.
    if (infoExitTimer_ <= 0) ::PlayTweenGroup(go_InfoTween, "Out");
    infoExitTimer_ = rest;
  } else if (infoExitTimer_ > 0) {
    infoExitTimer_ -= engine::Clock::Current().FrameTime();
    if (infoExitTimer_ <= 0) ::PlayTweenGroup(go_InfoTween, "In");
  }
}

void RecaptureBattleTop::OnFrame() {
  if (isError_ || !inputArea_ || !Recapture().topData) return;
  // A touch beside the panel closes it; FindTouch answers null for one on it.
  if (mode_ == MODE::STAGE_INFO && FindTouch(Conditions::Down, true)) {
    mode_ = MODE::TOP;
    UpdateUI();
  }
  const engine::Input& input = engine::Input::Current();
  const float wheel = isQuiet() && mode_ == MODE::TOP ? input.Wheel().y : 0;
  constexpr float zoomPerTurn = 0.1f;
  if (wheel != 0) view_.Zoom(view_.zoom() + wheel * zoomPerTurn, ToCanvas(input.Pointer()) - CanvasSize() / 2.0f);
  MoveInfoAway(wheel != 0 || FindTouch(Conditions::Drag, false));
  // While the focus runs, drags and pinches are passed over and the wheel's zoom is overwritten.
  if (focusTween_.isPlaying()) {
    focusTween_.Update();
    // The zoom has to be set before Center, which multiplies by it.
    view_.Zoom(focusTween_.value.z);
    view_.Center({0, 0}, focusTween_.value.Vector2());
    return ShowView();
  }
  if (!FollowTwoFingers()) {
    const InputArea::EventData* finger = FindTouch(Conditions::Drag, true);
    if (finger) view_.Move(ToCanvas(finger->position - finger->beforePosition));
  }
  ShowView();
}

bool RecaptureBattleTop::CheckObserveTargetButton(ButtonEx& button, engine::PointerEventData*) {
  // With a place open, the answer is false for the buttons inside its panel and true for the
  // others.
  return mode_ == MODE::TOP || !button.Object().GetAbove<RecaptureBattleStageInfo>();
}

// A button on the map isn't meant when the finger has moved the map.
bool RecaptureBattleTop::CheckButtonClickWhileDragging(ButtonEx& button) {
  const bool isMapMoved =
      inputArea_ && inputArea_->GetEventDataByConditions(Conditions::MainDrag | Conditions::MainPinch);
  // Only buttons of this page are held back; one that belongs to another page keeps its click even
  // while the map is dragged.
  return mode_ == MODE::STAGE_INFO || !isMapMoved || button.Object().GetAbove<PageBase>() != this;
}
