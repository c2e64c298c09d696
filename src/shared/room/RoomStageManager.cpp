/*
 * Puts the camera before one of the places of the stage's first section, moves it among them by
 * button or finger, and sets up, swaps and replaces those who stand there. Initialize comes first,
 * as it sets the page and the camera that the rest uses. cameraPointIndex_ is the place shown, and
 * slidePos_ is the position between places during a drag and the slide after it. ViewOf turns a
 * place and its character into position, rotation and lens shift; OnLateFrame carries on slides
 * and lens moves.
 */
#include "shared/room/RoomStageManager.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Clock.h"
#include "engine/draw/Camera.h"
#include "game/home/UserManager.h"
#include "settings/OutGameSettings.h"
#include "shared/room/OneWordPlayer.h"
#include "shared/room/RoomChara.h"
#include "shared/room/RoomCharaManager.h"
#include "shared/room/RoomFurniture.h"
#include "shared/room/RoomTop.h"
#include "stage/model/CharaModel.h"
#include "stage/model/ModelParams.h"
#include "stage/render/RenderManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/root/UIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RoomStageManager, settings)

using engine::Lerp;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float sway = 0.1f;     // how far the camera goes to either side of a place
constexpr float halfMove = 0.1f; // seconds

float FrameTime() {
  return engine::Clock::Current().FrameTime();
}

} // namespace

void RoomStageManager::Initialize(RoomTop& page, int32_t init_tab_index) {
  page_ = &page;
  mainCamera_ = RenderManager::instance()->mainCamera;
  // Set before InitializeCharas, as the camera's distance depends on it. OnTeardown puts the old
  // value back.
  oldCameraFOV_ = std::exchange(mainCamera_->fieldOfView, settings.cameraFOV);
  cameraPointIndex_ = init_tab_index;
  page.SetActiveCursor(init_tab_index);
  InitializeCharas();
  ShowSeason();
  Object().GetOrAdd<RoomFurniture>();
}

void RoomStageManager::ShowSeason() const {
  const auto show = [](const std::vector<SeasonObject>& objects, bool isThenShown) {
    for (const auto& [season, target] : objects) {
      if (target) target->SetActive(UserManager::instance()->IsInSeason(season) == isThenShown);
    }
  };
  show(settings.season.activeObjects, true);
  show(settings.season.inactiveObjects, false);
}

void RoomStageManager::OnTeardown() {
  ComponentSingleton::OnTeardown();
  // The camera belongs to RenderManager and may outlive the stage, so neither the field of view
  // nor the leaning projection may stay behind.
  if (mainCamera_ && oldCameraFOV_ > 0) mainCamera_->fieldOfView = oldCameraFOV_;
  ShiftLens({0, 0});
}

// Those who stand there

void RoomStageManager::InitializeCharas() {
  for (int32_t i = 0; i < PointCount(); i++) SetupChara(i, settings.sections[0].charaPoints[size_t(i)]);
  ApplyCameraPoint();
  // Forced, since ApplyCameraPoint leaves the lens alone and the index hasn't changed: without it
  // this place's lens shift would not be set. The camera stays where it is, because a whole
  // slidePos_ is the middle of the sway.
  ApplyDragRate(true);
}

RoomChara* RoomStageManager::GetChara(int32_t index) const {
  const bool isPlace = index >= 0 && index < PointCount();
  return isPlace && RoomCharaManager::isValid() ? RoomCharaManager::instance()->Find(index) : nullptr;
}

void RoomStageManager::SetupChara(int32_t index, const CharaPoint& point) const {
  if (RoomChara* chara = GetChara(index); chara && point.target) chara->SetupHome(*point.target);
}

int32_t RoomStageManager::FindCharaIndex(const RoomChara* chara) const {
  for (int32_t i = 0; chara && i < PointCount(); i++) {
    if (GetChara(i) == chara) return i;
  }
  return -1;
}

void RoomStageManager::SwapCharaPoint(int32_t index0, int32_t index1) {
  if (!RoomCharaManager::isValid()) return;
  RoomCharaManager::instance()->Swap(index0, index1);
  for (const int32_t index : {index0, index1}) {
    RoomChara* chara = GetChara(index);
    engine::SceneObject* place = chara ? settings.sections[0].charaPoints[size_t(index)].target.Get() : nullptr;
    if (!place) continue;
    chara->Setup(*place);
    chara->PlayMotion();
  }
}

void RoomStageManager::RelocationCharas() {
  InitializeCharas();
}

engine::Hold RoomStageManager::HoldBusy() {
  busyCount_++;
  // The page's hold lives in the callback, so page and stage are held for the same time.
  return engine::Hold([self = engine::Ref<RoomStageManager>(this), page = page_->HoldBusy()] {
    if (self) self->busyCount_--;
  });
}

// Puts a substitute at the place shown; an id of 0 or less sends the present one away again.
// Ignored while the stage is busy.
void RoomStageManager::ChangeChara(int32_t model_id) {
  if (!isBusy()) StartTask(DoChangeChara(model_id));
}

engine::Task<> RoomStageManager::DoChangeChara(int32_t model_id) {
  constexpr float usualSpeed = 4;
  const float speed = UIManager::instance()->isFadeOut() ? 0 : usualSpeed;
  const engine::Ref<RoomCharaManager> room = RoomCharaManager::instance();
  const int32_t point = cameraPointIndex_;
  if (room->GetList(point).size() <= 1 && model_id <= 0) co_return;
  const engine::Hold busy = HoldBusy();
  // Looked up before Load, which adds the newcomer to the same list, where Find would then return
  // it.
  const engine::Ref<RoomChara> leaving = room->Find(point);
  const bool isSubstitute = room->GetList(point).size() > 1;
  if (model_id > 0) room->Load(point, model_id, 0, true);
  if (leaving) co_await leaving->oneWordPlayer->DoAlphaFade(0, speed);
  // Only a substitute is removed. Who belongs there stays in the list unseen, to come back later.
  if (isSubstitute) room->Remove(leaving.Get());
  co_await engine::Until([room] { return !room->isLoading(); });

  // When the model couldn't be loaded, this is who belongs there, and they fade in again.
  const engine::Ref<RoomChara> coming = room->Find(point);
  engine::SceneObject* place = settings.sections[0].charaPoints[size_t(point)].target.Get();
  if (!coming || !coming->charaModel || !place) co_return;
  if (model_id > 0) coming->SetupHome(*place);
  StartTask(DoGlide(point));
  coming->charaModel->SetAlpha(0);
  co_await coming->oneWordPlayer->DoAlphaFade(1, speed);
}

// To the eyes of who stands there now.
engine::Task<> RoomStageManager::DoGlide(int32_t point) {
  constexpr float seconds = 0.2f;
  const Vector3 from = mainCamera_->Object().Position();
  const Vector2 shiftFrom = baseLensShift_;
  const View to = ViewOf(point);
  for (float time = 0; time < seconds;) {
    co_await engine::NextFrame();
    time += FrameTime();
    // After 0.05 of the 0.2 seconds it is a quarter of the way, and the clamp makes the last frame
    // end exactly there. Only position and the lens's y glide; the rotation changes at once.
    const float share = engine::Clamp01(time / seconds);
    PlaceCamera(Lerp(from, to.position, share), to.rotation);
    SetLensShift({shiftFrom.x, Lerp(shiftFrom.y, to.shift.y, share)});
  }
}

void RoomStageManager::ReloadCharaAll(bool need_fade) {
  StartTask(DoReloadCharaAll(need_fade));
}

engine::Task<> RoomStageManager::DoReloadCharaAll(bool need_fade) {
  const engine::Hold busy = HoldBusy();
  const auto isFadeMoving = [] { return UIManager::instance()->isFadeAnimPlaying(); };
  engine::Hold cover = need_fade ? UIManager::instance()->HoldCover() : engine::Hold();
  if (need_fade) co_await engine::Until([isFadeMoving] { return !isFadeMoving(); });
  const engine::Ref<RoomCharaManager> room = RoomCharaManager::instance();
  room->Clear();
  co_await engine::NextFrame();
  co_await PageManager::instance()->DoClearMemoryHeavy();
  for (int32_t i = 0; i < int32_t(RoomCharaManager::TabCount); i++) room->Load(i);
  co_await engine::Until([room] { return !room->isLoading(); });
  InitializeCharas();
  // Uncovered only when everybody is set up; the stage stays busy until the fade has ended.
  cover.GiveBack();
  if (need_fade) co_await engine::Until([isFadeMoving] { return !isFadeMoving(); });
}

// The camera's places

int32_t RoomStageManager::PointCount() const {
  if (settings.sections.empty()) return 0;
  const Section& section = settings.sections[0];
  // A place needs both points: 5 for the camera and 4 for characters make 4 places.
  return int32_t(std::min(section.cameraPoints.size(), section.charaPoints.size()));
}

Vector3 RoomStageManager::View::Beside(float distance) const {
  return position + rotation * engine::Right * distance;
}

// Whatever the field of view is, people are as large as with one of 35 degrees.
float RoomStageManager::ScaledDistance(float distance) const {
  constexpr float designed = 35, tangent = 0.3152988f; // of its half
  const float now = mainCamera_->fieldOfView;
  // At 60 degrees a distance of 2 becomes 2 * 0.3153 / 0.5774, about 1.09: with a wider view the
  // camera has to come nearer.
  return now == designed ? distance : distance * tangent / std::tan(now * engine::DegreesToRadians / 2);
}

RoomStageManager::View RoomStageManager::ViewOf(int32_t point) const {
  if (point < 0 || point >= PointCount()) return {};
  const CameraPoint& camera = settings.sections[0].cameraPoints[size_t(point)];
  const engine::SceneObject* place = settings.sections[0].charaPoints[size_t(point)].target.Get();
  if (!place) return {};
  View view;
  const Vector3 direction = engine::FromEuler({0, camera.rotY, 0}) * place->Forward();
  view.position = place->Position() + direction * ScaledDistance(camera.distance);
  // The camera stands in front of the character, and the half turn makes it look back. With a
  // place turned by 30 and a rotY of 10 it stands towards 40 and looks towards 220.
  view.rotation = engine::FromEuler({0, camera.rotY + engine::ToEuler(place->Rotation()).y + 180, 0});
  view.shift = {camera.shiftX, camera.shiftY};
  const RoomChara* chara = GetChara(point);
  if (chara && chara->charaModel) {
    const float scale = OutGameSettings::Current().room3DSettings.heightAdjustScale;
    view.position.y += chara->charaModel->defaultHeadLocalPos.y;
    // The head's height replaces the fixed one, and the shift falls for whoever is taller than the
    // base: 10 more at a scale of 0.01 would take off 0.1.
    view.shift.y -= (ModelParams::GetHeight(chara->modelID) - ModelParams::BaseHaight) * scale;
  } else {
    view.position.y += camera.height;
  }
  return view;
}

void RoomStageManager::PlaceCamera(const Vector3& position, const Quaternion& rotation) const {
  mainCamera_->Object().SetPosition(position);
  mainCamera_->Object().SetRotation(rotation);
}

// Doesn't touch the lens: DoMove sets the shift at its cut, and InitializeCharas through
// ApplyDragRate.
void RoomStageManager::ApplyCameraPoint() {
  const View view = ViewOf(cameraPointIndex_);
  PlaceCamera(view.position, view.rotation);
  page_->SetActiveButton(cameraPointIndex_);
  slidePos_ = float(cameraPointIndex_);
}

// From place to place

void RoomStageManager::ChangeCamera(int32_t next_camera_index, int32_t force_dir) {
  if (next_camera_index != cameraPointIndex_) StartMove(next_camera_index, force_dir);
}

void RoomStageManager::StartMove(int32_t point, int32_t force_dir) {
  if (point >= 0 && point < PointCount()) StartTask(DoMove(point, force_dir));
}

// A little to the side, a cut, and on to the place from its other side.
engine::Task<> RoomStageManager::DoMove(int32_t point, int32_t force_dir) {
  const engine::Hold busy = page_->HoldBusy();
  // Else OnLateFrame would go on with an unfinished slide and place the camera, too.
  slideMove_ = {};
  // From 1 to 3 the camera goes 0.1 to the right, cuts to 0.1 left of place 3 and arrives after
  // 0.2 seconds. The ring doesn't count here: from the last place to 0 it goes left unless
  // force_dir says otherwise.
  const int32_t direction = force_dir != 0 ? force_dir : cameraPointIndex_ < point ? 1 : -1;
  const float aside = float(direction) * sway;
  const engine::SceneObject& camera = mainCamera_->Object();
  const View from{camera.Position(), camera.Rotation()}, to = ViewOf(point);
  page_->SetActiveCursor(point, 2 * halfMove);
  bool isCut = false;
  for (float time = 0; time < 2 * halfMove;) {
    time += FrameTime();
    if (time < halfMove) {
      PlaceCamera(Lerp(from.position, from.Beside(aside), time / halfMove), from.rotation);
    } else {
      PlaceCamera(Lerp(to.Beside(-aside), to.position, time / halfMove - 1), to.rotation);
      // Done once, in the first frame of the second half. Even a single frame longer than the
      // whole move comes through here.
      if (!std::exchange(isCut, true)) {
        EndOverride(to.shift);
        page_->SetActiveButton(point);
      }
    }
    co_await engine::NextFrame();
  }
  cameraPointIndex_ = point;
  // The last frame needn't end exactly at the place, and slidePos_ still has its old value.
  ApplyCameraPoint();
}

// With the finger

void RoomStageManager::OnInputDown() {
  // No direction yet. slideIndex_ keeps the starting place until the drag leaves it or turns back,
  // and then becomes -1.
  slideVec_ = 0;
  slideIndex_ = cameraPointIndex_;
}

void RoomStageManager::OnInputDrag(const InputArea::EventData& touch) {
  if (!page_->IsRoomFree()) return;
  isDragging_ = true;
  SlideCamera(touch.position.x - touch.beforePosition.x);
}

void RoomStageManager::SlideCamera(float dx) {
  constexpr float longestStep = 80, pixelsBetweenPlaces = 400;
  page_->SetDragHide(true);
  // One event counts for at most 80 pixels, a fifth of the way between places. A drag to the right
  // leads to lower places.
  dx = std::clamp(dx, -longestStep, longestStep);
  slidePos_ -= dx / pixelsBetweenPlaces;
  const int32_t nearest = std::clamp(engine::ToWhole(slidePos_ + 0.5f), -1, PointCount());
  const float direction = dx >= 0 ? 1.0f : -1.0f;
  if (nearest != slideIndex_ || (slideVec_ != 0 && slideVec_ != direction)) {
    slideIndex_ = -1;
  } else {
    slideVec_ = direction;
  }
  ApplyDragRate();
}

// A short drag that never turned back goes on to the next place.
void RoomStageManager::OnInputUp() {
  constexpr float placesASecond = 8;
  // Dragged left by 100 pixels from place 1, slidePos_ is 1.25 and slideVec_ -1, so towards is
  // 2.25 and the slide goes on to 2. With slideIndex_ at -1 it would be 1.75, which leads back to
  // 1.
  const float towards =
      slideIndex_ == -1 ? slidePos_ + 0.5f : slidePos_ - slideVec_ * 0.5f + (slidePos_ >= 0 ? 0.5f : -0.5f);
  slideMove_ = {slidePos_, float(engine::ToWhole(towards)), placesASecond};
  if (!slideMove_.isMoving()) page_->SetDragHide(false);
  isDragging_ = false;
}

void RoomStageManager::OnLateFrame() {
  if (!page_) return;
  const InputArea* area = page_->inp_InputArea.Get();
  if (isDragging() && area && !area->GetEventDataByConditions(InputArea::Conditions::Down)) OnInputUp();
  if (slideMove_.isMoving()) {
    slidePos_ = slideMove_.Update(FrameTime());
    ApplyDragRate();
    if (!slideMove_.isMoving()) page_->SetDragHide(false);
  }
  const Vector2 screen = UIUtility::realScreenSize();
  const bool isResized = std::exchange(screen_, screen) != screen;
  const bool isMoving = overrideShiftMoveX_.isMoving();
  if (isMoving) overrideShiftMoveX_.Update(FrameTime());
  // The lean depends on screen size and safe area, so a new size needs it worked out again even
  // when the shift is the same.
  if (isMoving || isResized) SetLensShift(baseLensShift_);
}

void RoomStageManager::OnAppPaused(bool paused) {
  if (paused && isDragging()) OnInputUp();
}

// The places form a ring.
void RoomStageManager::WrapSlide() {
  // With 5 places, 4.6 becomes -0.4, just before place 0, and -0.6 becomes 4.4.
  const auto count = float(PointCount());
  if (slidePos_ < -1) {
    slidePos_ = count - 1;
    return;
  }
  slidePos_ = std::min(slidePos_, count);
  if (slidePos_ < -0.5f) {
    slidePos_ += count;
  } else if (slidePos_ > count - 0.5f) {
    slidePos_ -= count;
  }
}

void RoomStageManager::ApplyDragRate(bool is_force) {
  const int32_t count = PointCount();
  if (count == 0) return;
  WrapSlide();
  // The whole part of x is the place and the rest the way through its sway: 2.75 is 0.05 to the
  // right of place 2. Between 2.99 and 3.01 the view cuts from the right of place 2 to the left of
  // place 3.
  const float x = slidePos_ + 0.5f;
  const int32_t point = (engine::ToWhole(x) + count) % count;
  const View view = ViewOf(point);
  PlaceCamera(Lerp(view.Beside(-sway), view.Beside(sway), std::fmod(x, 1.0f)), view.rotation);
  page_->SetActiveCursor(slidePos_);
  if (point == cameraPointIndex_ && !is_force) return;
  EndOverride(view.shift);
  cameraPointIndex_ = point;
  page_->SetActiveButton(point);
}

// Buttons below a moving finger

void RoomStageManager::OnObjectEnabled() {
  buttons_ = ButtonEx::onPointerDown.Connect(
      {this, [this](ButtonEx& button, engine::PointerEventData*) { return CheckButtonClickWhileDragging(button); }});
}

bool RoomStageManager::CheckButtonClickWhileDragging(ButtonEx& button) {
  if (!isDragging()) return true;
  PageBase* page = dynamic_cast<PageBase*>(button.eventReceiver.Get());
  if (!page) page = button.Object().GetAbove<PageBase>();
  // False only during a drag, for a button whose page is an IRestsWhileDragging. That page is the
  // button's receiver or, failing that, the one above it.
  return !page || !page->As<IRestsWhileDragging>();
}

// The lens

void RoomStageManager::OverrideShiftX(float v, float speed) {
  constexpr float atOnce = 999;
  overrideLensShift_ = true;
  // Starts from the shift now in use, so one override can follow another without a jump.
  // OnLateFrame moves and applies it.
  overrideShiftMoveX_ = {nowLensShift_.x, v, speed <= 0 ? atOnce : speed};
}

void RoomStageManager::ResetShiftX(float speed) {
  // The override stays on after it arrives, so a later x of the base shift has no effect until
  // EndOverride.
  if (overrideLensShift_) OverrideShiftX(baseLensShift_.x, speed);
}

void RoomStageManager::EndOverride(const Vector2& shift) {
  overrideLensShift_ = false;
  overrideShiftMoveX_ = {};
  SetLensShift(shift);
}

void RoomStageManager::SetLensShift(const Vector2& v) {
  baseLensShift_ = nowLensShift_ = v;
  if (overrideLensShift_) nowLensShift_.x = overrideShiftMoveX_.now;
  ShiftLens(nowLensShift_);
}

// The picture moves aside without turning: the projection leans.
void RoomStageManager::ShiftLens(const Vector2& v, bool enable_safe_area_w) {
  engine::Camera* camera = RenderManager::isValid() ? RenderManager::instance()->mainCamera.Get() : nullptr;
  if (!camera) return;
  // Dropped first, so that the shift is added to the camera's usual projection and not to one that
  // already leans.
  camera->ownProjection.reset();
  constexpr float nothing = 0.00001f, ofTheScreen = 0.25f;
  if (glm::length(v) < nothing) return;
  float x = v.x;
  const float half = UIUtility::realScreenSize().x / 2;
  const engine::Rect safe = UIUtility::safeArea();
  // Shifts less towards a side that the safe area cuts: on a screen 2000 wide that is safe from
  // 100 to 2000, -1 becomes -0.9 and 1 stays.
  if (enable_safe_area_w && safe.width != 2 * half) x *= (x < 0 ? half - safe.Min().x : safe.Max().x - half) / half;
  const Vector2 size = camera->PixelRect().Size();
  const Vector2 shift(-x * size.x / size.y * ofTheScreen, v.y * ofTheScreen);
  engine::Matrix4 projection = camera->Projection();
  // This column is multiplied by depth, which the perspective divides out again, so near and far
  // move alike. Twice the shift, because clip space is 2 wide: an x of 1 on 1920 by 1080 gives
  // 0.444 of the width.
  projection[2][0] -= 2 * shift.x;
  projection[2][1] -= 2 * shift.y;
  camera->ownProjection = projection;
}
