/*
 * Fills the panel that shows one side's order: the skill with its rank, a list of mission rows and
 * a gauge of units. Initialize and then OnInitializeAfter must come first, since they set the page
 * and the side by which the offer is looked up anew at each use. SetupStart fills the panel, and
 * after that single missions come and go through the DoPlay tasks. Rows are kept and reused: a row
 * is found by the id of its mission, by its slot, or as a spare one, and a new one is cloned when
 * none of these fits.
 */
#include "battle/screen/InGameOffers.h"

#include <algorithm>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameLinkResources.h"
#include "battle/screen/InGameOfferStatus.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "data/tables/SkillTables.h"
#include "engine/math/StableSort.h"
#include "engine/ui/Canvas.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameOfferCeoGaugeItem, go_Empty, go_Active, img_Active, go_Add)
COMPONENT_FIELDS(InGameOffers, go_Summary, txt_SkillName, img_CEOLv, go_List, cvs_Background, go_CeoGauge,
                 go_CeoGaugeItem, isOpponentUI)

using engine::Ref;

void InGameOfferCeoGaugeItem::SetEnabled(bool isFull) {
  Show(go_Active, isFull);
  Show(go_Empty, !isFull);
  // Setup is called for full units alone, so an emptied one has to lose its flash here.
  if (!isFull) Hide(go_Add);
}

void InGameOfferCeoGaugeItem::Setup(const engine::Color& color, bool isFlashing) {
  img_Active->SetColor(color);
  Show(go_Add, isFlashing);
}

// The panel

void InGameOffers::OnCreated() {
  BattleMotions::Play(BattleMotions::Find(&Object(), "Show"));
  BattleMotions::Stop(BattleMotions::Find(&Object(), "Show")); // it stands where that begins
}

void InGameOffers::Initialize(InGameTop& page) {
  page_ = &page;
  Clear();
}

void InGameOffers::OnInitializeAfter(GameSide side) {
  side_ = side;
  // Without its own sorting the background would take the order of the canvas around it. One below
  // the page puts it behind: a page at 10 gives 9.
  cvs_Background->SetOverrideSorting(true);
  cvs_Background->sortingOrder = page_->sortingOrder() - 1;
}

// Null while the side has no offer; the summary and the gauge then stay as they are.
InGameBattleOffer* InGameOffers::battleOffer() const {
  return page_->manager->entities->GetBattleOfferBySide(side_);
}

void InGameOffers::Clear() {
  for (const Ref<InGameOfferStatus>& row : rows_) {
    if (row) row->Clear();
  }
}

// The argument gives just the missions. The summary and the gauge read the offer that the entities
// hold for this side, so it must be registered there before this call.
void InGameOffers::SetupStart(InGameBattleOffer& offer) {
  Object().SetActive(true);
  Clear();
  UpdateSummary();
  for (const Mission& mission : offer.missions) AddOfferMission(mission);
  // An empty list makes UpdateCeoGauge build the gauge again, as the new offer may have another
  // maximum.
  gauge_.clear();
  UpdateCeoGauge();
}

// The name is taken by value because the task may outlive the caller's string.
engine::Task<> InGameOffers::DoPlay(std::string name) {
  const Ref<TweenGroup> motion = BattleMotions::Find(&Object(), name);
  BattleMotions::Play(motion);
  co_await engine::Until([motion] { return !BattleMotions::IsPlaying(motion); });
}

engine::Task<> InGameOffers::DoPlayStart() {
  isHidden = false;
  return DoPlay("Show");
}

engine::Task<> InGameOffers::DoPlayEnd() {
  isHidden = true;
  co_await DoPlay("Hide");
  // The rows are cleared after the motion, so that they remain to be seen while the panel goes.
  Clear();
}

void InGameOffers::UpdateSummary() {
  const InGameBattleOffer* offer = battleOffer();
  if (!offer) return;
  const auto skill = SkillContainer::Find(offer->offerSkillid);
  Show(go_Summary, bool(skill));
  if (!skill) return;
  SetText(txt_SkillName, skill->name);
  const auto resources = InGameLinkResources::instance();
  if (!resources || resources->sprites.ceoLv.empty()) return;
  const auto& ranks = resources->sprites.ceoLv;
  // Ranks count from 1 and sprites from 0, so rank 3 takes sprite 2. A rank above the list takes
  // the last sprite, and so does rank 0, since -1 turns into a huge unsigned index.
  const auto rank = size_t(offer->offerSkillRank.first - 1);
  img_CEOLv->SetSpriteData({(rank < ranks.size() ? ranks[rank] : ranks.back()), nullptr});
}

// The gauge

void InGameOffers::MakeGauge(int32_t max) {
  Show(go_CeoGauge, max > 0);
  if (max <= 0) return;
  while (go_CeoGauge->ChildCount() < size_t(max)) engine::SceneObject::Clone(*go_CeoGaugeItem, go_CeoGauge.Get());
  for (size_t i = 0; i < go_CeoGauge->ChildCount(); i++) {
    auto* item = go_CeoGauge->Child(i).Get<InGameOfferCeoGaugeItem>();
    go_CeoGauge->Child(i).SetActive(int32_t(i) < max);
    if (item) gauge_.push_back(item);
  }
}

void InGameOffers::UpdateCeoGauge() {
  const InGameBattleOffer* offer = battleOffer();
  if (!offer) return;
  const auto [now, max] = offer->offerGauge;
  if (gauge_.empty()) MakeGauge(max);
  // A negative maximum is raised to 0 before the cast, or it would become a huge count. With 3 of
  // 5 filled, units 0 to 2 are full and units 3 and 4 are empty.
  for (size_t i = 0; i < std::min(gauge_.size(), size_t(std::max(max, 0))); i++) {
    if (!gauge_[i]) continue;
    const bool isFull = int32_t(i) < now;
    gauge_[i]->SetEnabled(isFull);
    if (!isFull) continue;
    const auto* detail = offer->GetGaugeDetailInfo(int32_t(i));
    InGamePlayer* player = detail ? page_->manager->entities->GetPlayersFromUserid(detail->userid) : nullptr;
    // White stands in where the unit has no detail or its user isn't among the players.
    gauge_[i]->Setup(player ? player->GetPlayerColor() : engine::Color::White,
                     detail && detail->rarity == BattleOfferMissionRarity::Rare);
  }
}

// Its missions

InGameOfferStatus* InGameOffers::Find(int32_t gen_id) const {
  const auto found = std::ranges::find_if(rows_, [&](const auto& row) { return row && row->IsMatch(gen_id); });
  return found != rows_.end() ? found->Get() : nullptr;
}

InGameOfferStatus* InGameOffers::InSlotOf(const Mission& mission) const {
  const InGameOfferStatus::Slot slot{mission.rarity, mission.idx};
  const auto found = std::ranges::find_if(rows_, [&](const auto& row) { return row && row->slot() == slot; });
  return found != rows_.end() ? found->Get() : nullptr;
}

// The row that already has the slot comes first, so that a mission replaces its predecessor in
// place. Spare rows are next, found by the slot that belongs to no mission.
InGameOfferStatus* InGameOffers::AddOfferMission(const Mission& mission) {
  InGameOfferStatus* row = InSlotOf(mission);
  if (!row) row = InSlotOf({.rarity = BattleOfferMissionRarity::None, .idx = -1}); // a spare one
  if (!row) {
    engine::SceneObject* made = page_->GetTemplate(isOpponentUI ? "InGameOfferStatusRival" : "InGameOfferStatus");
    row = made ? engine::SceneObject::Clone(*made, go_List.Get()).Get<InGameOfferStatus>() : nullptr;
    if (!row) return nullptr;
    rows_.push_back(row);
  }
  row->Object().SetActive(true);
  row->Initialize(*page_->manager);
  row->Setup(mission);
  // Sorting follows Setup because the priority comes from the slot: rarity value 2 and number 1
  // give 201. The sibling order is then brought in line with rows_.
  engine::StableSort(rows_, [](const auto& a, const auto& b) { return a->GetSortPriority() < b->GetSortPriority(); });
  for (size_t i = 0; i < rows_.size(); i++) rows_[i]->Object().SetSiblingIndex(i);
  return row;
}

void InGameOffers::UpdateMission(int32_t gen_id) {
  if (InGameOfferStatus* row = Find(gen_id)) row->UpdateByMission();
}

engine::Task<> InGameOffers::DoPlayStartMission(Mission mission) {
  if (const Ref<InGameOfferStatus> row = Find(mission.gen_id)) { // it begins anew
    co_await row->DoPlayTweenAnim(false);
    row->Setup(mission);
    co_await row->DoPlayTweenAnimHaste(true);
    co_return;
  }
  // The predecessor in the slot must have finished before its row is taken over. The row is looked
  // up again at each check, since rows may change during the wait.
  co_await engine::Until([this, mission] {
    const InGameOfferStatus* before = InSlotOf(mission);
    return !before || before->isFinished();
  });
  const Ref<InGameOfferStatus> row = AddOfferMission(mission);
  if (!row) co_return;
  row->SetupReady();
  co_await engine::NextFrame(); // the list makes room for it
  co_await row->DoPlayTweenAnimHaste(true);
}

engine::Task<> InGameOffers::DoPlayEndMission(int32_t gen_id) {
  const Ref<InGameOfferStatus> row = Find(gen_id);
  if (!row) co_return;
  // No motion is played then; the row is finished at once. Otherwise that happens in the callback,
  // when the motion is over, and it lets a waiting DoPlayStartMission go on.
  if (page_->manager->playerGame->isReceivedIsFinish) { // the battle is over
    row->FinishMission();
    co_return;
  }
  co_await row->DoPlayTweenAnimHaste(false, {row.Get(), &InGameOfferStatus::FinishMission});
}

engine::Vector3 InGameOffers::GetOrderTpBeginPos(int32_t gen_id) const {
  const InGameOfferStatus* row = Find(gen_id);
  return row ? row->GetOrderTpBeginPos() : engine::Vector3(0);
}
