/*
 * Shows one mission: its text, badge and gauge, and a flash in the colour of each player who
 * contributed. Setup ties the object to a mission by gen_id_, and UpdateByMission later fetches
 * the newest state by that id; both end in Show, which starts the gauge's tween for OnFrame and
 * queues the users for a task. Initialize has to come before these, since the task is started on
 * the manager. EndMission lets go of mission and manager, so the object needs Initialize and Setup
 * again before its next mission.
 */
#include "battle/screen/InGameOfferStatus.h"

#include <algorithm>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameLinkResources.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "data/tables/BattleTables.h"
#include "engine/text/Format.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameOfferStatus, txt_Name, txt_Value, go_Complete, img_Gauge, img_Badge, go_GetOrderTpBegin,
                 go_OrderTypeColor, go_Trigger, gaugeBegin, gaugeEnd, gaugeTween, topUserColor)

using engine::Color;
using Mission = InGameOfferStatus::Mission;

namespace {

Found<BattleOfferMissionRow> RowOf(const Mission& mission) {
  return BattleOfferMissionContainer::Find(mission.name);
}

std::string NameOf(const Mission& mission) {
  const auto row = RowOf(mission);
  // The name in the table is a format that takes the goal as its argument. Without a row or a name
  // there, the mission's own name is shown.
  return row && !row->draw_name.empty() ? engine::Format(row->draw_name, mission.end_value) : mission.name;
}

Color ColorOf(const Mission& mission) {
  const auto row = RowOf(mission);
  // A colour in the table goes before the one that follows from the mission's type.
  const BattleOfferColor color =
      row && row->color != BattleOfferColor::None ? row->color : InGameActionsvPackGenExtension::ToColor(mission.type);
  const auto& colors = InGameSettings::Current().ui.battleOfferMissionTypeColor;
  return size_t(color) < colors.size() ? colors[size_t(color)] : Color::Clear;
}

engine::Sprite* BadgeOf(const Mission& mission) {
  const auto resources = InGameLinkResources::instance();
  if (!resources || resources->sprites.orderMissionBadges.empty()) return nullptr;
  const auto& badges = resources->sprites.orderMissionBadges;
  // The last badge belongs to rare missions, the others go by index: of four, index 1 gives the
  // second and a rare mission the fourth. A negative index becomes huge as size_t and gives none.
  if (mission.rarity == BattleOfferMissionRarity::Rare) return badges.back().Get();
  return size_t(mission.idx) < badges.size() ? badges[size_t(mission.idx)].Get() : nullptr;
}

} // namespace

// Its mission

void InGameOfferStatus::OnCreated() {
  ShowGauge(0);
  // Read before a motion has tinted it, so that EndMission can put it back.
  if (const engine::Graphic* flash = FlashOf(0)) defaultUserColor_ = flash->GetColor();
}

void InGameOfferStatus::Initialize(InGameManager& battle) {
  manager_ = &battle;
}

void InGameOfferStatus::Setup(const Mission& mission) {
  slot_ = {mission.rarity, mission.idx};
  gen_id_ = mission.gen_id;
  img_Badge->SetSpriteData({BadgeOf(mission), nullptr});
  Show(mission);
}

void InGameOfferStatus::UpdateByMission() {
  // If the mission is gone, the object keeps what it showed last.
  const InGameBattleOffer* offer = manager_ ? manager_->entities->GetBattleOfferByGenerateId(gen_id_) : nullptr;
  if (offer) Show(*offer->GetMission(gen_id_));
}

void InGameOfferStatus::Show(const Mission& mission) {
  SetText(txt_Name, NameOf(mission));
  SetText(txt_Value, engine::Format("{0}/{1}", mission.now_value, mission.end_value));
  ::Show(go_Complete, mission.now_value >= mission.end_value);
  for (size_t i = 0; go_Trigger && i < go_Trigger->ChildCount(); i++) {
    // A charge of 2 lights the children 0 and 1.
    engine::SceneObject* on = go_Trigger->Child(i).FindChild("On");
    if (on) on->SetActive(int32_t(i) < mission.tp_charge);
  }
  const Color color = ColorOf(mission);
  for (engine::Graphic* graphic : go_OrderTypeColor->GetAllBelow<engine::Graphic>(true)) {
    // Each graphic keeps its own alpha, so only the tint changes.
    graphic->SetColor({color.r, color.g, color.b, graphic->GetColor().a});
  }
  // A goal of 0 would divide by zero, so it counts as an empty gauge; 3 of 4 gives 0.75.
  const float rate = mission.end_value == 0 ? 0 : float(double(mission.now_value) / double(mission.end_value));
  if (gaugeTween.active) {
    // Starts from where the gauge stands now, so an update in the middle of a move doesn't make it
    // jump.
    gaugeTween.Play(img_Gauge->FillAmount(), std::clamp(rate, 0.0f, 1.0f), gaugeTween.duration, gaugeTween.delay);
  }
  AddUpdateUsers(mission.userids);
}

void InGameOfferStatus::OnFrame() {
  if (!gaugeTween.isPlaying()) return;
  gaugeTween.Update();
  // Once the tween has ended its target is used, so the gauge lands exactly there.
  ShowGauge(gaugeTween.isPlaying() ? gaugeTween.value.x : gaugeTween.to.x);
}

void InGameOfferStatus::ShowGauge(float rate) {
  img_Gauge->SetFillAmount(rate);
  img_Gauge->SetColor(gaugeBegin + (gaugeEnd - gaugeBegin) * std::clamp(rate, 0.0f, 1.0f));
}

engine::Vector3 InGameOfferStatus::GetOrderTpBeginPos() const {
  return go_GetOrderTpBegin->Position();
}

// Who contributed

engine::Graphic* InGameOfferStatus::FlashOf(size_t tween) const {
  TweenGroup* update = Motion("Update");
  return update && tween < update->tweenArray.size()
             ? dynamic_cast<engine::Graphic*>(update->tweenArray[tween].Target())
             : nullptr;
}

void InGameOfferStatus::AddUpdateUsers(const std::vector<int32_t>& userids) {
  for (int32_t userid : userids) {
    // Only repeats in a row are dropped: 5, 5, 7, 5 added to an empty queue becomes 5, 7, 5.
    if (updateUserids_.empty() || updateUserids_.back() != userid) updateUserids_.push_back(userid);
  }
  // One task works through the queue. While it runs, newcomers are only added, and its loop
  // reaches them.
  if (!updateUserids_.empty() && !updatingUser_.IsRunning()) updatingUser_ = manager_->StartTask(DoPlayUpdateUser());
}

engine::Task<> InGameOfferStatus::DoPlayUpdateUser() {
  while (!updateUserids_.empty()) {
    const engine::Ref<TweenGroup> update = Motion("Update");
    InGamePlayer* player = manager_->entities->GetPlayersFromUserid(updateUserids_.front());
    // A user without a player here, or a motion with too few tweens, is passed over without a
    // wait.
    if (player && update && update->tweenArray.size() >= 4) {
      // The first tween starts from the colour left by the flash before, the other three from
      // topUserColor; all four end in the player's colour.
      if (const engine::Graphic* flash = FlashOf(0)) update->tweenArray[0].from = flash->GetColor();
      for (size_t i = 0; i < 4; i++) {
        if (i > 0) update->tweenArray[i].from = topUserColor;
        update->tweenArray[i].to = player->GetPlayerColor();
      }
      BattleMotions::Play(update);
      co_await engine::Until([update] { return !BattleMotions::IsPlaying(update); });
    }
    // The user leaves the queue only after the flash, so an update that names them again while
    // they are its last entry adds no second one.
    if (!updateUserids_.empty()) updateUserids_.erase(updateUserids_.begin());
  }
}

// How it comes and goes

TweenGroup* InGameOfferStatus::Motion(std::string_view name) const {
  return BattleMotions::Find(&Object(), name);
}

void InGameOfferStatus::SetupReady() {
  // Puts the object where "Hide" ends, without playing it, so that it is ready for "Show".
  BattleMotions::PlayToEnd(Motion("Hide"));
}

engine::Task<> InGameOfferStatus::DoPlayTweenAnim(bool isShown) {
  PauseLayoutGroup();
  // Both motions belong to the same object, so the opposite one is stopped before this one starts.
  BattleMotions::Stop(Motion(isShown ? "Hide" : "Show"));
  const engine::Ref<TweenGroup> motion = Motion(isShown ? "Show" : "Hide");
  BattleMotions::Play(motion);
  co_await engine::Until([motion] { return !BattleMotions::IsPlaying(motion); });
  ResetLayoutComponent();
}

engine::Task<> InGameOfferStatus::DoPlayThen(bool isShown, engine::Callback<void()> onComplete) {
  co_await DoPlayTweenAnim(isShown);
  onComplete();
}

engine::Task<> InGameOfferStatus::DoPlayTweenAnimHaste(bool isShown, engine::Callback<void()> onComplete) {
  // The motion goes on as a task of its own, and the caller waits only for the set time, so
  // several objects can overlap. onComplete comes with the end of the motion, not with the end of
  // this wait.
  manager_->StartTask(DoPlayThen(isShown, std::move(onComplete)));
  co_await engine::Seconds(InGameSettings::Current().times.waitTimeOfferMissionPlay);
}

void InGameOfferStatus::PauseLayoutGroup() {
  auto* group = Get<engine::VerticalLayoutGroup>();
  auto* element = Get<engine::LayoutElement>();
  if (!group || !element) return;
  // The height is taken from the group while it is still enabled, and the element then holds it,
  // so that the object keeps its room while the group is off.
  element->SetPreferredSize({-1, group->SizesAlong(engine::AxisY).preferred});
  group->SetEnabled(false);
}

void InGameOfferStatus::ResetLayoutComponent() {
  auto* group = Get<engine::VerticalLayoutGroup>();
  auto* element = Get<engine::LayoutElement>();
  if (!group || !element) return;
  // Undoes PauseLayoutGroup: the group sets the size again and the element's fixed height is
  // dropped.
  group->SetEnabled(true);
  element->SetPreferredSize({-1, -1});
}

void InGameOfferStatus::FinishMission() {
  EndMission();
  // Has to follow EndMission, which ends by switching the layout group on again.
  PauseLayoutGroup();
}

void InGameOfferStatus::Clear() {
  EndMission();
  BattleMotions::PlayToEnd(Motion("Show")); // the former mission may have gone, and the next just stands there
  // No mission has this pair, so the slot counts as free.
  slot_ = {BattleOfferMissionRarity::None, -1};
  Object().SetActive(false);
}

void InGameOfferStatus::EndMission() {
  // Stopped before the gauge is emptied, or the next OnFrame would fill it again.
  gaugeTween.Stop();
  ShowGauge(0);
  gen_id_ = 0;
  // The task uses both the queue and the manager, so it has to stop before they are cleared.
  updatingUser_.Stop();
  updateUserids_.clear();
  for (size_t tween : {0, 2}) {
    engine::Graphic* flash = defaultUserColor_ ? FlashOf(tween) : nullptr;
    if (flash) flash->SetColor(*defaultUserColor_);
  }
  BattleMotions::Stop(Motion("Show"));
  BattleMotions::Stop(Motion("Hide"));
  ResetLayoutComponent();
  manager_ = nullptr;
}
