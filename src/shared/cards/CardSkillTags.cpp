/*
 * Gathers a card's skill tags into one list, and finds the text and the width of a tag. The list's
 * order carries meaning: own tags come first and the player's after them, and IsLocked tells them
 * apart by the two counts alone.
 */
#include "shared/cards/CardSkillTags.h"

#include <algorithm>

#include "cards/SkillTagManager.h"
#include "cards/info/CardInfos.h"
#include "data/tables/OfficeTables.h"
#include "data/tables/SkillDescriptions.h"
#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"

namespace {

// The growth is reached through the concrete kind of card; a card of neither kind gets a default
// one.
CardGrowth GrowthOf(const ICardInfo& card) {
  if (const auto* battle = dynamic_cast<const BattleCardInfo*>(&card)) return *battle->userCardInfo;
  if (const auto* assist = dynamic_cast<const AssistCardInfo*>(&card)) return *assist->userCardInfo;
  return {};
}

} // namespace

CardSkillTags::CardSkillTags(const ICardInfo& card, bool isMax) {
  std::ranges::copy_if(card.data()->skillTags, std::back_inserter(tags),
                       [](const SkillTagData& tag) { return !tag.name.empty(); });
  // Counted before the player's tags join, so those are never locked. With 5 own tags and 3 limit
  // breaks, indexes 3 and 4 are locked and 5 onward are open.
  ownCount = static_cast<int32_t>(tags.size());
  openCount = isMax ? ownCount : card.status()->limitBreak();
  if (!card.isHave() || !SkillTagManager::isValid()) return;
  for (const int32_t id : GrowthOf(card).uniqueSkillTags) {
    // An id that the manager doesn't know is left out.
    if (const SkillTagData* tag = SkillTagManager::instance()->skillTags.Find(id)) tags.push_back(*tag);
  }
}

std::string CardSkillTags::Describe(const SkillTagData& tag) {
  if (!tag.tagData) return "";
  const int32_t skillId = tag.tagData->skillid;
  if (tag.tagData->skilltagType == SkilltagType::OfficeWork) {
    const auto skill = OfficeWorkSkillContainer::Find(skillId);
    return skill ? skill->description : "";
  }
  using namespace SkillDescriptionGen2ContainerEx;
  return CreateSkillDescriptionString(SkillDescriptionGen2Container::instance(), true, skillId, 0,
                                      GetSkillChargeMinLv());
}

float SkillTagWidth::Of(const std::string& name) const {
  // Counted in UTF-16 units, not bytes: a kanji takes three bytes in UTF-8 but is one unit here.
  const std::u16string units = engine::ToUtf16(name);
  // From A to z: what lies between Z and a is narrow, too.
  const auto narrow = std::ranges::count_if(units, [](char16_t unit) {
    return (unit >= u'A' && unit <= u'z') || (unit >= u'0' && unit <= u'9') || unit == u'-';
  });
  // With base 30, letter 13 and narrowLetter 7, two narrow units and three others give 30 + 39 +
  // 14 = 83.
  return base + letter * static_cast<float>(std::ssize(units) - narrow) + narrowLetter * static_cast<float>(narrow);
}

void SkillTagWidth::Fit(engine::Component& tag, const std::string& name) const {
  auto* rectangle = tag.Get<engine::RectTransform>();
  if (rectangle) rectangle->SetSizeDelta({Of(name), rectangle->SizeDelta().y});
}
