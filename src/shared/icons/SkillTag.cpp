/*
 * Turns a skill tag into a row of widgets: pictures, rarity marks and one label. LoadTag hides the
 * whole object for a tag without a row; otherwise it asks the two static methods for a type and an
 * index, which together select the picture. Those two read nothing but the tag, so they also work
 * without a widget.
 */
#include "shared/icons/SkillTag.h"

#include <algorithm>

#include "cards/info/SkillTagData.h"
#include "data/tables/OfficeTables.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(SkillTag, img_BaseImage, img_OverlayImage, go_Lock, txt_Label, go_RarityIcons, swt_TagType)

void SkillTag::LoadTag(const SkillTagData& tag) {
  Object().SetActive(tag.tagData != nullptr);
  if (!tag.tagData) return;
  const CardSkilltagRow& row = *tag.tagData;
  // The first mark stands for the second rarity: rarity 1 shows none, and rarity 3 shows the marks
  // at 0 and 1.
  for (size_t i = 0; i < go_RarityIcons.size(); i++) {
    Show(go_RarityIcons[i], static_cast<int32_t>(i) + 1 < static_cast<int32_t>(row.rarity));
  }
  for (const auto& image : {img_BaseImage, img_OverlayImage})
    LoadSupportUtility::GetCardSkillTagImage(*image, GetSkillTagType(tag), GetSkillTagIconIndex(tag));
  // A Festival cut-in wins over a Unique category, so a tag that is both gets 2.
  const size_t kind = row.cutin == SkilltagCutinType::Festival           ? 2
                      : row.categoryType == SkilltagCategoryType::Unique ? 1
                                                                         : 0;
  swt_TagType->SetCurrentIndex(static_cast<int>(kind));
  // Must come before the next line, where size() - 1 would wrap around on an empty list.
  if (txt_Label.empty()) return;
  // With two labels, kind 2 becomes min(2, 1) = 1 and uses the second.
  if (const auto& label = txt_Label[std::min(kind, txt_Label.size() - 1)]) label->SetText(tag.name);
}

void SkillTag::SetupLock(bool isLocked) {
  Show(go_Lock, isLocked);
}

SkillTagType SkillTag::GetSkillTagType(const SkillTagData& tag) {
  using enum SkillTagType;
  if (!tag.tagData) return None;
  // Office work is decided by the tag alone, before the skill row is looked at.
  if (tag.tagData->skilltagType == SkilltagType::OfficeWork) return OfficeWork;
  const SkillRow* skill = tag.skillData;
  if (!skill || skill->type != SkillType::Passive) return None;
  // Has to precede the next test, which accepts every trigger but the zero one and would take this
  // one too.
  if (skill->trigger == SkillTrigger::BattleStart) return BattleStartPassive;
  if (skill->trigger != SkillTrigger{}) return BattlePassive;
  return skill->enablePlace != FavoritePlace::None ? PlacePassive : Passive;
}

int32_t SkillTag::GetSkillTagIconIndex(const SkillTagData& tag) {
  if (!tag.tagData) return 0;
  // Comes before the office work branch, so a Festival tag gets 8 whatever its type.
  if (tag.tagData->cutin == SkilltagCutinType::Festival) return 8;
  if (tag.tagData->skilltagType == SkilltagType::OfficeWork) {
    const auto skill = OfficeWorkSkillContainer::Find(tag.tagData->skillid);
    switch (skill ? skill->officeWorkType : OfficeWorkType::None) {
      case OfficeWorkType::Security:
        return 5;
      case OfficeWorkType::Search:
        return 6;
      case OfficeWorkType::Slay:
        return 4;
      default:
        return 0;
    }
  }
  switch (tag.skillData ? tag.skillData->skilltagPassiveType : SkilltagPassiveType::None) {
    case SkilltagPassiveType::Heal:
      return 3;
    case SkilltagPassiveType::Buff:
      return 1;
    case SkilltagPassiveType::Debuff:
      return 2;
    case SkilltagPassiveType::Etc:
      return 7;
    default:
      return 0;
  }
}
