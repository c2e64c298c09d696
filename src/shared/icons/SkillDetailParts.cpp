/*
 * Fills the separate pieces of a skill panel and hides those that don't apply. A Set usually
 * decides from the category, and in places from the card or the tension name, whether its part is
 * needed, switches the object on or off and only then writes the texts. HasLevel and IsActive hold
 * the category rules that several parts share, so a change there reaches all of them. Between
 * calls the text parts remember a charge level, and the tension part also its original text
 * colour.
 */
#include "shared/icons/SkillDetailParts.h"

#include "cards/CardUtility.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/OfficeTables.h"
#include "data/tables/SkillDescriptions.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/LayoutElement.h"
#include "game/arena/CompetitionUtility.h"
#include "game/room/CardGrowCommonEx.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/icons/SkillDetail.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(SkillDetailName, txt_Name, go_Level, txt_SkillLv, EnableLevel)
COMPONENT_FIELDS(SkillDetailTpSp, go_TP, txt_TpLabel, txt_TpNum)
COMPONENT_FIELDS(SkillDetailCooltimeChargeturn, go_CoolTime, txt_CoolTimeNum, go_ChargeTurn, txt_ChargeTurnNum)
COMPONENT_FIELDS(SkillDetailSkillText, txt_Text, cmp_Text)
COMPONENT_FIELDS(SkillDetailTriggerExplanation, txt_Title, txt_Text, txt_Unlock, disableColor)
COMPONENT_FIELDS(SkillDetailStatusMaxMsg, txt_MaxStatusMessage)
COMPONENT_FIELDS(SkillDetailRoomDispatchType, txt_RoomDispatchType)
COMPONENT_FIELDS(SkillDetailCondition, txt_Text, txt_ConditionText)

namespace {

using Category = SkillDetailCategory;

// These two have levels, and take turns to charge.
bool HasLevel(Category category) {
  return category == Category::AssistNormal || category == Category::Special;
}

bool IsActive(Category category) {
  return HasLevel(category) || category == Category::BattleNormal;
}

// A negative level stands for the lowest one in the descriptions; 0 and above pass unchanged.
int32_t ChargeLevel(int32_t level) {
  return level < 0 ? SkillDescriptionGen2ContainerEx::GetSkillChargeMinLv() : level;
}

} // namespace

void SkillDetailName::Set(Category category, const SkillRow& skill, int32_t level, int32_t after) {
  Object().SetActive(true);
  SetText(txt_Name, skill.name);
  if (!EnableLevel) return;
  // Levels 3 and 5 show 5. A skill without levels gets 0, which hides the label, as does a real
  // level of 0.
  const int32_t shown = HasLevel(category) ? std::max(level, after) : 0;
  Show(go_Level, shown > 0);
  if (shown > 0) SetNumber(txt_SkillLv, shown);
}

// Unlike the base class, this blanks the name and leaves the object active. The level is touched
// only where EnableLevel lets Set manage it.
void SkillDetailName::SetEmpty() {
  SetText(txt_Name, "");
  if (EnableLevel) Hide(go_Level);
}

void SkillDetailTpSp::Set(Category category, const ICardInfo* card) {
  const SkillType tension =
      category == Category::AssistNormal ? SkillType::None : SkillDetail::GetTensionSkillTypeBySkillCategory(category);
  // The card is tested before it is asked, so a null card simply hides the cost.
  const bool isThere = tension != SkillType::None && card && card->HaveSkillTension(tension);
  Object().SetActive(isThere);
  Show(go_TP, isThere);
  if (!isThere) return;
  SetText(txt_TpLabel, Words("skill_detail_description", 3));
  SetNumber(txt_TpNum, card->GetSkillTensionUseTp(-1));
}

// A normal battle skill shows only its cool time; assist and special skills show the charge turns
// as well.
void SkillDetailCooltimeChargeturn::Set(Category category, const SkillRow& skill) {
  Object().SetActive(IsActive(category));
  Show(go_CoolTime, IsActive(category));
  Show(go_ChargeTurn, HasLevel(category));
  if (IsActive(category)) SetText(txt_CoolTimeNum, SkillContainerEx::GetCoolTimeType(skill));
  if (!HasLevel(category)) return;
  // Added to the skill's own count: 4 turns and 2 extra give 6, in red when the call reports a
  // competition value. The colour is set in both cases, or a reused label would stay red.
  int32_t extra = 0;
  const bool isLonger = CompetitionUtility::TryGetCurrentCompetitionSkillChargeTrun(extra);
  txt_ChargeTurnNum->SetText(std::to_string(skill.turn_count + extra));
  txt_ChargeTurnNum->SetColor(isLonger ? engine::Color{1, 0, 0} : engine::Color{0, 0, 0});
}

int32_t SkillDetailSkillText::GetSkillChargeLv() const {
  return ChargeLevel(skillChargeLv_);
}

void SkillDetailSkillText::Set(Category category, const SkillRow& skill, bool isDetail, int32_t level, int32_t after) {
  Object().SetActive(IsActive(category));
  if (!IsActive(category)) return;
  const auto describe = [&](int32_t at, int32_t then) {
    return SkillDescriptionGen2ContainerEx::CreateSkillDescriptionString(
        SkillDescriptionGen2Container::instance(), isDetail, skill.key, at, GetSkillChargeLv(), then);
  };
  // Only a rise counts: 3 to 5 is a change, while 5 to 5, or an after of 0, is shown as plain
  // text.
  const bool isChange = after > 0 && level < after;
  txt_Text->SetRichText(isChange);
  if (isChange) {
    // Room for the longer text, so that the panel doesn't jump when the change is marked in it.
    txt_Text->SetText(describe(after, 0));
    // The height is measured from the text just set, so this must happen before the final text
    // replaces it. The width stays as it was.
    cmp_Text->SetMinSize({cmp_Text->MinSize().x, txt_Text->PreferredHeight()});
  }
  txt_Text->richTextMyOverflow = isChange;
  txt_Text->SetText(describe(level, after));
}

// Office-work skills have no category or level here, so the row's description is shown as it is.
void SkillDetailSkillText::Set(const OfficeWorkSkillRow& skill) {
  Object().SetActive(true);
  SetText(txt_Text, skill.description);
}

int32_t SkillDetailTriggerExplanation::GetSkillChargeLv() const {
  return ChargeLevel(skillChargeLv_);
}

void SkillDetailTriggerExplanation::Set(Category category, const SkillRow& skill, bool isDetail,
                                        const std::string& tensionName, int32_t rank) {
  // A tension name made up of spaces alone counts as missing and hides the part.
  const bool isThere = (category == Category::BattleNormal || category == Category::Special) &&
                       tensionName.find_first_not_of(' ') != std::string::npos;
  Object().SetActive(isThere);
  if (!isThere) return;
  SetText(txt_Text, SkillDescriptionTensionGen2ContainerEx::CreateSkillDescriptionTensionString(
                        SkillDescriptionTensionGen2Container::instance(), isDetail, skill.key, tensionName, rank,
                        GetSkillChargeLv(), 0));
  ShowLock();
}

void SkillDetailTriggerExplanation::ShowLock() {
  // The validity test must come first, since it guards the use of the instance. Without a tutorial
  // manager nothing is locked.
  const bool isLocked =
      TutorialManager::isValid() && TutorialManager::instance()->IsContentLock(TutorialType::SkillTrigger);
  txt_Unlock->Object().SetActive(isLocked);
  if (isLocked) {
    txt_Unlock->SetText(Words("skill_detail_trigger_exp", 1,
                              TutorialManager::instance()->GetContentLockMessage(TutorialType::SkillTrigger)));
  }
  // Must be read before the first colouring: taken later, it could be the disabled colour, and
  // unlocking would never restore the text. The title takes this colour too.
  if (!textColor_) textColor_ = txt_Text->GetColor();
  txt_Text->SetColor(isLocked ? disableColor : *textColor_);
  txt_Title->SetColor(isLocked ? disableColor : *textColor_);
}

void SkillDetailStatusMaxMsg::Set(Category category, bool isMax, const ICardInfo* card) {
  // All three are needed; the card test also protects the dereference below.
  const bool isThere = HasLevel(category) && isMax && card;
  Object().SetActive(isThere);
  if (isThere) SetMaxStatusMessage(CardUtility::GetMaxStatusMessage(*card));
}

void SkillDetailStatusMaxMsg::SetMaxStatusMessage(const std::string& message) {
  SetText(txt_MaxStatusMessage, message);
}

void SkillDetailCondition::Set(const std::string& name, const std::string& condition) {
  Object().SetActive(true);
  SetText(txt_Text, name);
  SetText(txt_ConditionText, condition);
}

// Clears first, so that a condition from an earlier call vanishes even when this one returns
// early. If 3 limit breaks are needed, a count of 2 fills the first row and a count of 3 shows
// none; isMax counts as having reached them.
void SkillDetailConditionGroup::Set(int32_t limitBreakCount, bool isMax) const {
  SetEmpty();
  const int32_t needed = CardGrowCommonEx::GetOfficeWorkSkillUnlockLimitBreakCount();
  if (isMax || limitBreakCount >= needed || cmp_Conditions.empty() || !cmp_Conditions.front()) return;
  cmp_Conditions.front()->Set(Words("skill_unlock_description", 2), Words("skill_unlock_description", 1, needed));
}

// Can be const because it changes the referenced components, not the list. Unassigned entries are
// skipped.
void SkillDetailConditionGroup::SetEmpty() const {
  for (const auto& condition : cmp_Conditions) {
    if (condition) condition->SetEmpty();
  }
}
