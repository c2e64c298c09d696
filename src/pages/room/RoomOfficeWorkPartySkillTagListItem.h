#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

class SkillTag;

// What such an element shows.
struct SkillTagElementData {
  explicit SkillTagElementData(const std::string& tagName, const engine::Callback<bool(int index)>& isTicked = {})
      : name(tagName), isChecked(isTicked) {}

  std::string name;
  engine::Callback<bool(int index)> isChecked;
};

// How wide a tag is, by its letters: those of the alphabet are narrow.
struct OfficeSkillTagWidth {
  float base = 0;
  float letter = 0;
  float narrowLetter = 0;

  float operator()(const std::string& name) const;
};

// A skill tag that an order asks for. Where cards are chosen it has a tick, which leaves only cards that carry it.
class RoomOfficeWorkPartySkillTagListItem : public DynamicElementBase {
 public:
  engine::Ref<SkillTag> cmp_SkillTag;
  engine::Ref<ButtonEx> btn_CheckBox;
  engine::Ref<Switcher> swt_CheckBox;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(RoomOfficeWorkPartySkillTagListItem, DynamicElementBase)
};
