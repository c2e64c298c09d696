/*
 * Runs the room's page from loading to leaving, and hands on what the player does to the stage and
 * the characters. OnPretreat starts the loading, OnInitialize waits for it and only then listens
 * to touches, and OnFinalize takes everything down again. Tabs and drags go to RoomStageManager
 * where the stage has one; otherwise the page sets its own cursor and buttons. The touch handlers
 * share isDown_, which tells a tap from a drag, and isLent_, which is set while the touch area
 * hangs under another parent.
 */
#include "shared/room/RoomTop.h"

#include <algorithm>
#include <cmath>

#include "assets/load/AssetLoader.h"
#include "core/objects/Hear.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/draw/Camera.h"
#include "engine/objects/World.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "game/room/RoomManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvClient.h"
#include "settings/OutGameSettings.h"
#include "shared/room/RoomChara.h"
#include "shared/room/RoomCharaManager.h"
#include "shared/room/RoomFurniture.h"
#include "shared/room/RoomStamina.h"
#include "sound/SoundManagerEx.h"
#include "stage/model/CharaModel.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/Widgets.h"
#include "ui/effects/Transitions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/root/UIUtility.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RoomTop, inp_InputArea, cmp_Stamina, twn_TabCursorPos, twn_TabCursorSize, t_TabOns, t_TabOffs, t_Tabs,
                 t_TabGroup, go_DragOffs)

using engine::SceneObject;

bool RoomTop::isHome2DProtoMode() {
  return PlayerPrefsWrapper::GetBool(Home2DProtoModeKey, false);
}

void RoomTop::SetIsHome2DProtoMode(bool isPicture) {
  PlayerPrefsWrapper::SetBool(Home2DProtoModeKey, isPicture);
}

// Its life

engine::Task<> RoomTop::OnPretreat(PageEvent&) {
  // Without a valid connection there is nothing to wait for, so the page goes on at once.
  co_await engine::Until([] { return !NetworkTmpl::isValidSoc() || !NetworkTmpl::isoc()->isBusy(); });
  auto& charas = Object().Add<RoomCharaManager>();
  charas.Initialize(*this);
  // This loop only starts the loading, one character for each tab; OnInitialize waits until the
  // manager is done.
  for (int32_t i = 0; i < int32_t(RoomCharaManager::TabCount); i++) charas.Load(i);
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySetting();
  const auto [stage, bgm, volume] = FindStageAndMusic();
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(bgm, volume, 1);
  StageGroundManager::instance()->LoadStageScene(stage);
}

// A season may have its own. The page's definition names the usual music, else that of the page before goes on.
RoomTop::StageAndMusic RoomTop::FindStageAndMusic() const {
  // Later sources override earlier ones: first the default stage with the music last played, then
  // the page's BGM command, then the season.
  const Room3DSettings& room = OutGameSettings::Current().room3DSettings;
  const PageContext& context = *PageManager::instance()->normalContext;
  StageAndMusic found{room.defaultStageName, context.lastBGMCommand_ID, context.lastBGMCommand_Volume};
  if (const CommandData* usual = GetCommand("BGM")) {
    found.bgm = usual->GetInt(0);
    // The command gives percent, so 80 becomes 0.8. A season's volume below is taken as it stands.
    found.volume = usual->GetFloat(1) / 100;
  }
  // The prologue looks the same in every season.
  if (TutorialManager::isPrologue()) return found;
  // The first season in the list that is running wins, so the order of the settings matters when
  // two overlap.
  const auto season = std::ranges::find_if(
      room.seasonStages, [](const auto& stage) { return UserManager::instance()->IsInSeason(stage.seasonID); });
  if (season == room.seasonStages.end()) return found;
  found.stage = season->stageName;
  // A season may change the stage alone: a BGMID of 0 or a volume of 0 keeps what was found
  // before.
  if (season->BGMID != 0) found.bgm = season->BGMID;
  if (season->BGMVolume > 0) found.volume = season->BGMVolume;
  return found;
}

engine::Task<> RoomTop::OnInitialize(PageEvent&, int32_t init_tab_index) {
  co_await engine::Until([] {
    return !StageGroundManager::instance()->loader->isLoading() && !RoomCharaManager::instance()->isLoading();
  });
  SetPerspectiveUI(true);
  twn_TabCursorPos->SetEnabled(false);
  twn_TabCursorSize->SetEnabled(false);
  if (RoomStageManager::isValid()) {
    RoomStageManager::instance()->Initialize(*this, init_tab_index);
    co_await engine::Ended(RoomStageManager::instance()->Get<RoomFurniture>()->coming());
  } else { // the stage didn't come, or is none for rooms
    SetActiveCursor(init_tab_index);
    SetActiveButton(init_tab_index);
  }
  FullScreenDrag::Setup(*this, true, false, *inp_InputArea, true, RoomStageManager::instance().Get());
  // Remembered while the area is still at home, since SetInputAreaParent needs it to bring the
  // area back.
  inputAreaParent_ = inp_InputArea->Object().Parent();
  Listen();
}

engine::Task<> RoomTop::OnFinalize(PageEvent&) {
  FullScreenDrag::Cleanup(*this);
  SetPerspectiveUI(false);
  // Dropping the connections first keeps touches from reaching characters and a stage that are
  // about to go.
  touches_.clear();
  if (RoomCharaManager::isValid()) RoomCharaManager::instance()->Clear();
  StageGroundManager::instance()->Reset();
  co_await engine::World::Current().LoadAndWait("Empty");
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ResetSetting();
  StopVoice();
}

engine::Task<> RoomTop::OnReturn(PageEvent&) {
  cmp_Stamina->Initialize();
  return {};
}

// The room changes behind a cover.
engine::Task<> RoomTop::OnQueryFinal(PageEvent&) {
  PageManager::instance()->mainContext->needFadeOut = true;
  return {};
}

void RoomTop::OnPageStart() {
  if (const auto room = RoomManager::instance()) {
    room->DrawMaintenanceMessage();
    room->isMaintenance = false; // the next try asks the server again
  }
  if (HomeManager::instance()->autoReactID == 0 && RoomCharaManager::isValid()) {
    RoomCharaManager::instance()->ReactEnterHome();
  }
}

void RoomTop::SetPerspectiveUI(bool isPerspective) {
  // Asking for the mode that is already set changes nothing, so the cameras are touched only on a
  // real switch.
  if (std::exchange(isPerspectiveUI_, isPerspective) == isPerspective) return;
  constexpr float viewAngle = 60, margin = 0.01f;
  const UIManager& ui = *UIManager::instance();
  // Both cameras get the same values, so that the effects stay in line with the UI. Each value is
  // set anew from the constants in UIUtility, so switching to and fro adds up no error.
  for (const auto& camera : {ui.uiCamera, ui.effectScreen->camera}) {
    if (!camera) continue;
    engine::Vector3 place = UIUtility::cameraLocalPosition;
    if (isPerspective) place.y = -40;
    camera->Object().SetLocalPosition(place);
    camera->isOrthographic = !isPerspective;
    camera->fieldOfView = viewAngle;
    camera->nearPlane = UIUtility::cameraNearClipPlane + (isPerspective ? margin : 0);
    camera->farPlane = UIUtility::cameraFarClipPlane + (isPerspective ? margin : 0);
  }
}

void RoomTop::StopVoice() {
  voiceHandler.Stop();
  voiceHandler = {};
}

// Tabs

void RoomTop::SetActiveButton(int32_t index) {
  // t_TabOns sets the count. The other two lists may be shorter or have gaps, so each is checked
  // before use.
  for (size_t i = 0; i < t_TabOns.size(); i++) {
    const bool isActive = int32_t(i) == index;
    Show(t_TabOns[i], isActive);
    if (i < t_TabOffs.size()) Show(t_TabOffs[i], !isActive);
    if (i >= t_TabGroup.size() || !t_TabGroup[i]) continue;
    t_TabGroup[i]->SetActive(isActive);
    if (isActive) PlayTabGroup(*t_TabGroup[i]);
  }
  // Choosing the open tab again makes no sound, but the character manager and the listeners of
  // onChangeActiveUI are still told.
  const int32_t before = std::exchange(lastTagIndex_, index);
  if (before != index && before != -1) SoundManagerEx::instance()->PlaySE(TabChangeSE); // the first tab opens silently
  if (RoomCharaManager::isValid()) RoomCharaManager::instance()->ApplyCameraIndex(index);
  OnChangeActiveUI(index);
  onChangeActiveUI.Emit(index);
}

// A tutorial waits until its button stands still.
void RoomTop::PlayTabGroup(SceneObject& group) {
  auto* motion = group.Get<TweenGroup>();
  // A motion that is already running goes on and isn't begun anew.
  if (!motion || motion->isPlaying()) return;
  const auto tutorials = TutorialManager::instance();
  PlayTweenGroup(motion, tutorials && tutorials->isPlayTutorial());
  motion->UpdateImmediate();
}

void RoomTop::PlaceCursor(const engine::Vector3& place, const engine::Vector2& size) {
  // Both tweens are switched off, or a running one would go on moving the cursor away from the
  // place given here.
  twn_TabCursorPos->SetEnabled(false);
  twn_TabCursorPos->Object().SetLocalPosition(place);
  twn_TabCursorSize->SetEnabled(false);
  auto* shape = twn_TabCursorPos->Get<engine::RectTransform>();
  if (!shape) return;
  shape->SetSize(engine::AxisX, size.x);
  shape->SetSize(engine::AxisY, size.y);
}

void RoomTop::SetActiveCursor(int32_t index, float time) {
  // A negative index becomes a huge size_t, so this one comparison turns away both ends.
  if (size_t(index) >= t_Tabs.size() || !t_Tabs[size_t(index)]) return;
  // The cast picks the overload that takes a rate. With an int the call would come back here
  // without end.
  if (time <= 0) return SetActiveCursor(float(index));
  // The goal is noted before the motion begins, so a change of size on the way puts the cursor
  // straight at the goal.
  cursor_ = float(index);
  SceneObject& cursor = twn_TabCursorPos->Object();
  TweenAction& move = twn_TabCursorPos->tween;
  move.from = cursor.LocalPosition();
  // Tabs and cursor may have different parents, so the tab's world position is turned into the
  // space of the cursor's parent.
  move.to = cursor.Parent()->ToLocal(t_Tabs[size_t(index)]->Object().Position());
  move.duration = time;
  twn_TabCursorPos->SetEnabled(true);
  twn_TabCursorPos->Play();
}

// The rate is a tab number with a fraction: 1.25 lies a quarter of the way from tab 1 to tab 2, so
// with tabs at 100 and 200 the cursor stands at 125, and its size is mixed likewise. Beyond the
// ends it stays on the outer tab: below 0 the share is clamped to 0, and at the last tab both ends
// are the same tab.
void RoomTop::SetActiveCursor(float rate) {
  if (t_Tabs.empty()) return;
  cursor_ = rate;
  const int32_t last = int32_t(t_Tabs.size()) - 1, index = std::clamp(engine::ToWhole(rate), 0, last);
  const auto &from = t_Tabs[size_t(index)], &to = t_Tabs[size_t(std::min(index + 1, last))];
  if (!from || !to) return;
  const float share = engine::Clamp01(std::fmod(rate, 1.0f));
  const SceneObject& parent = *twn_TabCursorPos->Object().Parent();
  PlaceCursor(engine::Lerp(parent.ToLocal(from->Object().Position()), parent.ToLocal(to->Object().Position()), share),
              engine::Lerp(from->Size(), to->Size(), share));
}

void RoomTop::OnRectSizeChanged() {
  // Until the cursor has been placed once there is nothing to repeat.
  if (cursor_) SetActiveCursor(*cursor_); // the tabs have other places
}

void RoomTop::SetDragHide(bool is_hide) {
  // While the area is lent the parts stay hidden, whatever is asked for.
  for (const auto& part : go_DragOffs) Show(part, !is_hide && !isLent_);
}

// Touches

void RoomTop::Listen() {
  InputArea& area = *inp_InputArea;
  // Assigning the list drops the connections it held before, so a second call doesn't make a touch
  // count twice.
  touches_ = {Hear(area.onInputDown, {this, [this](InputArea::EventData& touch) { OnInputDown(touch); }}),
              Hear(area.onInputUp, {this, &RoomTop::OnInputUp}),
              Hear(area.onInputEnd, {this, [this](InputArea::EventData&) { isDown_ = false; }}), // also when broken off
              Hear(area.onInputDragMove, {this, &RoomTop::OnInputDragMove}),
              Hear(area.onInputFlick, {this, [this](InputArea::EventData& touch) { OnInputFlick(touch); }})};
}

void RoomTop::SetInputAreaParent(SceneObject* parent) {
  // Set before SetDragHide, which reads it: lending hides the parts and giving back, with null,
  // shows them.
  isLent_ = parent != nullptr;
  SetDragHide(false);
  SceneObject& area = inp_InputArea->Object();
  area.SetParent(parent ? parent : inputAreaParent_.Get(), engine::KeepPlacement::Local);
  area.SetSiblingIndex(0);
}

bool RoomTop::IsRoomFree() const {
  const PageManager& pages = *PageManager::instance();
  // While the area is lent another page may be open above the room, so the narrower or wider test
  // is chosen by isLent_.
  return isLent_ ? pages.isQuitWithoutSystemContext() : pages.isQuitTotal();
}

void RoomTop::OnInputDown(InputArea::EventData&) {
  isDown_ = true;
  if (RoomStageManager::isValid()) RoomStageManager::instance()->OnInputDown();
}

void RoomTop::OnInputDragMove(InputArea::EventData& touch) {
  // The first move ends the chance of a tap, even when the room may not be dragged; OnInputUp then
  // takes the release for the end of a drag.
  isDown_ = false;
  if (RoomStageManager::isValid() && IsRoomDragged()) RoomStageManager::instance()->OnInputDrag(touch);
}

bool RoomTop::IsSomebodyAt(const engine::Vector2& screenPosition) const {
  const RoomChara* chara = RoomCharaManager::instance()->RayCast(screenPosition);
  // A ray can hit a character whose model isn't shown, and that one must not answer a tap.
  return chara && chara->charaModel->isVisible();
}

void RoomTop::OnInputUp(InputArea::EventData& touch) {
  // Reads and clears the mark in one step. If it was already cleared, the touch was a drag and the
  // stage is told of its end.
  if (!std::exchange(isDown_, false)) {
    if (RoomStageManager::isValid()) RoomStageManager::instance()->OnInputUp();
    return;
  }
  const auto charas = RoomCharaManager::instance();
  const bool isFree = IsRoomFree() && charas && !charas->isReacting();
  // isFree is true only when there is a manager, so charas can be used here without another check,
  // and so can the instance in IsSomebodyAt.
  if (isFree && IsSomebodyAt(touch.position)) charas->ReactTap();
}

// Buttons

bool RoomTop::OnEvent(PageEvent& ev) {
  // Built once, on the first event. The views point to literals, which live as long as the
  // program.
  static const std::map<std::string_view, std::string_view> ways{{"Gift", "ToRoomGift"},
                                                                 {"CharaSet", "ToRoomCharacterSelect"},
                                                                 {"Archive", "ToRoomArchive"},
                                                                 {"Profile", "ToRoomUserProfile"}};
  const auto stage = RoomStageManager::instance();
  if (const auto way = ways.find(ev.name); way != ways.end()) {
    // The event is renamed in place, so the caller holds it under the new name when false comes
    // back.
    ev.name = way->second;
  } else if (ev.name == "Dispatch") {
    return ToDispatch();
  } else if (ev.name == "CameraChange") {
    if (stage) stage->NextCamera();
    return true;
  } else if (ev.name == "tab") {
    if (stage) {
      // The stage is given only the number of the tab. Without a stage the page sets cursor and
      // buttons itself, as in OnInitialize.
      stage->ChangeCamera(ev.id);
    } else {
      SetActiveCursor(ev.id);
      SetActiveButton(ev.id);
    }
  } else if (ev.name == "GetStamina") {
    cmp_Stamina->GetStamina(*this);
  } else {
    return Page::OnEvent(ev);
  }
  return false;
}

bool RoomTop::ToDispatch() {
  // The lock is checked before the maintenance, so a player who hasn't opened this content isn't
  // shown the maintenance page. In both cases true comes back and ToRoomDispatch isn't posted.
  if (TutorialManager::instance()->CheckContentLock(TutorialType::OfficeWork, true)) return true;
  if (MaintenanceManager::instance()->IsSelectContentUnderMaintenance(ContentType::OfficeWork)) {
    PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
    return true;
  }
  PostEvent("ToRoomDispatch");
  return false;
}

void RoomTop::OnQuery(PageEvent& ev) {
  if (ev.name == "Gacha") Transitions::SetTransitionToGachaTop(ev);
}
