#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/data/OfficeWork.h"
#include "ui/WidgetClasses.h"

class CharaIcon;
namespace engine {
struct TimeSpan;
} // namespace engine

// What all lists and panels of office work show of an order in the same way.

// Who asks, for what, and how long it takes.
struct OfficeOrderSummary {
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<engine::Text> txt_OrderName;
  engine::Ref<engine::Text> txt_Time;
  engine::Ref<SplitAlphaImage> img_OfficeWorkType;
  engine::Ref<engine::Text> txt_OfficeWorkType;

  void Show(const cache::OfficeWorkOrderCache& order) const;

  DESCRIBED_IN_SOURCE(OfficeOrderSummary)
};

// How likely a great success is, in tenths of a percent, and a word for it.
struct OfficeSuccessRate {
  engine::Ref<engine::Text> txt_GreatSuccessRate;
  engine::Ref<SwitcherGroup> swt_GreatSuccessRate;

  void Show(int32_t rate) const;

  DESCRIBED_IN_SOURCE(OfficeSuccessRate)
};

// A place of the party.
struct EditCharaIcon {
  engine::Ref<CharaIcon> charaIcon;
  engine::Ref<engine::SceneObject> emptySlot;

  DESCRIBED_IN_SOURCE(EditCharaIcon)
};

namespace OfficeParts {

void ShowParty(const std::vector<EditCharaIcon>& icons, std::span<const int64_t> party);
// Those that have a picture. More than so many can be scrolled.
void ShowRewards(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& rewards,
                 int32_t listFixedNum);
// The mark of an unusual order; hidden for a usual one.
void ShowOrderType(const engine::Ref<SplitAlphaImage>& image, OfficeWorkOrderType type);
std::string Countdown(const engine::TimeSpan& left); // "27:03:09"
std::string HoursAndMinutes(int32_t minutes);        // "02:05"

} // namespace OfficeParts
