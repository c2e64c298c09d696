#pragma once

#include <span>
#include <vector>

#include "pages/room/OfficeOrderParts.h"
#include "ui/WidgetClasses.h"

// The order for which cards are chosen, with a tick at each of the tags that it asks for, and how well those who have
// been chosen fit.
class RoomOfficeWorkPartyCardListInfo : public engine::Component {
 public:
  OfficeOrderSummary summary;
  engine::Ref<DynamicElements> lst_SkillTags;
  engine::Ref<Switcher> swt_AllSelectSkillTag;
  OfficeSuccessRate rate;

  void SetUp(const cache::OfficeWorkOrderCache& order, std::span<const int64_t> party);
  void UpdateGreatSuccessRate(std::span<const int64_t> party);

  std::vector<std::string> CheckedTags() const;
  void SetSkillTag(int32_t index); // the other way round
  void SetAllSkillTag();

  COMPONENT_CLASS(RoomOfficeWorkPartyCardListInfo, Component)

 private:
  bool IsAllChecked() const;
  void ShowTicks();

  cache::OfficeWorkOrderCache order_;
  std::vector<bool> useSkillTag_; // those with a tick
};
