/*
 * Keeps a copy of the order and one tick for each of its skill tags, and puts both on the screen.
 * SetUp fills the list, whose elements ask back through a callback whether they are ticked, so the
 * ticks live here and not in the elements. A change of ticks goes through ShowTicks, which redraws
 * the list and the switch for all. CheckedTags hands the ticked names to whoever filters the
 * cards.
 */
#include "pages/room/RoomOfficeWorkPartyCardListInfo.h"

#include <algorithm>

#include "engine/ui/graphics/Text.h"
#include "game/room/OfficeWorkUtility.h"
#include "pages/room/RoomOfficeWorkPartySkillTagListItem.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/Switcher.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RoomOfficeWorkPartyCardListInfo, summary, lst_SkillTags, swt_AllSelectSkillTag, rate)

void RoomOfficeWorkPartyCardListInfo::SetUp(const cache::OfficeWorkOrderCache& order, std::span<const int64_t> party) {
  // Compared before order_ is overwritten. With the same order only the summary and the rate are
  // drawn anew, and the player's ticks stay.
  const bool isNew = order.office_work_orderid != order_.office_work_orderid;
  order_ = order;
  summary.Show(order);
  UpdateGreatSuccessRate(party);
  if (!isNew) return;
  useSkillTag_.assign(order.skilltags.size(), false);
  constexpr int model = 0, down = 1;
  engine::Vector2 total{0}, place{0};
  lst_SkillTags->ClearElements();
  for (size_t i = 0; i < order.skilltags.size(); i++) {
    const auto isChecked = [this](int index) {
      // A negative index turns into a huge size_t, so this one comparison guards both ends.
      return size_t(index) < useSkillTag_.size() && useSkillTag_[size_t(index)];
    };
    lst_SkillTags->AddElementPositionMove(
        model, total, place, int(i),
        std::make_shared<SkillTagElementData>(order.skilltags[i], engine::Callback<bool(int)>(this, isChecked)), down);
  }
  lst_SkillTags->ApplyElements(total);
  ShowTicks();
}

void RoomOfficeWorkPartyCardListInfo::UpdateGreatSuccessRate(std::span<const int64_t> party) {
  rate.Show(OfficeWorkUtility::GetPartyRate(order_, party));
}

std::vector<std::string> RoomOfficeWorkPartyCardListInfo::CheckedTags() const {
  std::vector<std::string> tags;
  for (size_t i = 0; i < useSkillTag_.size(); i++) {
    if (useSkillTag_[i]) tags.push_back(order_.skilltags[i]);
  }
  return tags;
}

void RoomOfficeWorkPartyCardListInfo::SetSkillTag(int32_t index) {
  if (size_t(index) >= useSkillTag_.size()) return;
  useSkillTag_[size_t(index)] = !useSkillTag_[size_t(index)];
  ShowTicks();
}

void RoomOfficeWorkPartyCardListInfo::SetAllSkillTag() {
  // Both arguments are worked out before the vector changes. Ticks of yes, no, yes become all yes;
  // a second call makes them all no.
  useSkillTag_.assign(useSkillTag_.size(), !IsAllChecked());
  ShowTicks();
}

bool RoomOfficeWorkPartyCardListInfo::IsAllChecked() const {
  // An empty list counts as all checked, which is why ShowTicks asks for emptiness first.
  return std::ranges::count(useSkillTag_, false) == 0;
}

void RoomOfficeWorkPartyCardListInfo::ShowTicks() {
  swt_AllSelectSkillTag->SetOn(!useSkillTag_.empty() && IsAllChecked());
  lst_SkillTags->RefreshAllInstance();
}
