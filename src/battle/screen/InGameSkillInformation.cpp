/*
 * Fills the panel that explains the skill behind a command. Setup shows one of two detail areas,
 * depending on whether the skill has a tension form, hides the other, then loads the card picture
 * and the title. The detail area passes the charge level to its texts, lets SkillDetail fill in
 * the skill, and adjusts scrolling a frame later.
 */
#include "battle/screen/InGameSkillInformation.h"

#include <algorithm>

#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameCardInfo.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ScrollRectEx.h"

COMPONENT_FIELDS(InGameSkillDetail, cmp_SkillIconTrigger__, cmp_CanvasGroupNormal, cmp_CanvasGroupTrigger,
                 canvasGroupAlpha, cmp_ScrollRect)
COMPONENT_FIELDS(InGameSkillInformation, cmp_SkillInfoArea, cmp_SkillInfoArea2, cmp_Title, cmp_Chara)

void InGameSkillIcon::SetupTension(const InGameCard& card, GameCardSelectSkill command) {
  const int32_t iconid = InGameCardEx::GetSkillIconId(card, command, true, 0);
  if (iconid > 0) LoadIconImage(LoadSupportUtility::GetSkillIconAssetPath(iconid));
}

void InGameSkillCharaIcon::LoadIcon(const InGameCard& card, GameCardSelectSkill command) {
  // A negative index means the command belongs to no assist card, and the picture of the given
  // card is used.
  const bool isAssist = InGameSkillOrder::ToAssistCardsIndexFromCommand(command) >= 0;
  const InGameCardImageLoadData image =
      isAssist
          ? InGameActionsvPackGenExtension::GetImageLoadData(InGameSkillOrder::GetAssistCardFromCommand(&card, command))
          : card.imageLoadData();
  // Without valid image data the icon is hidden, so no former picture stays in view.
  Object().SetActive(image.isValid());
  if (image.isValid()) {
    LoadIconImage(LoadSupportUtility::GetCardIconImageAssetPath(image.imageid, image.isLimitBreakMax));
  }
}

void InGameSkillDetail::Set(InGameCard& card, int32_t skillid, int32_t level, GameCardSelectSkill command) {
  // A charge of 0 is raised to 1, so the texts are never given a level below 1.
  const int32_t charge = std::max(InGameCardEx::GetSpChargeLevel(card), 1);
  cmp_SkillText->SetSkillChargeLv(charge);
  cmp_TriggerExplanation->SetSkillChargeLv(charge);
  SkillDetail::Set(std::make_shared<InGameCardInfo>(card.cardItem), skillid, level, command);
  cmp_SkillIconTrigger__->SetupTension(card, command);
  // With the default 0.5 and 1, a set trigger gives the normal group 0.5 and the trigger group 1,
  // else the reverse. A shorter list leaves both groups alone.
  if (canvasGroupAlpha.size() >= 2) {
    const bool isTension = card.skillOrder.trigger;
    cmp_CanvasGroupNormal->SetAlpha(canvasGroupAlpha[isTension ? 0 : 1]);
    cmp_CanvasGroupTrigger->SetAlpha(canvasGroupAlpha[isTension ? 1 : 0]);
  }
  StartTask(DoUpdateScroll());
}

// Once the texts have their room.
engine::Task<> InGameSkillDetail::DoUpdateScroll() {
  co_await engine::NextFrame();
  // A missing rectangle counts as height 0. Content of 300 in a viewport of 200 scrolls; equal
  // heights don't.
  const auto heightOf = [](const auto& rectangle) { return rectangle ? rectangle->Size().y : 0; };
  cmp_ScrollRect->vertical = heightOf(cmp_ScrollRect->content) > heightOf(cmp_ScrollRect->viewport);
}

void InGameSkillInformation::Setup(InGameCard& card, int32_t skillid, int32_t level, GameCardSelectSkill command) {
  const InGameCardInfo info(card.cardItem);
  // Only Attack and Special are asked for a tension form; any other command gets the second area.
  const bool hasTension = (command == GameCardSelectSkill::Attack && info.HaveSkillTension(SkillType::Normal)) ||
                          (command == GameCardSelectSkill::Special && info.HaveSkillTension(SkillType::Special));
  Show(cmp_SkillInfoArea, hasTension);
  Show(cmp_SkillInfoArea2, !hasTension);
  (hasTension ? cmp_SkillInfoArea : cmp_SkillInfoArea2)->Set(card, skillid, level, command);
  cmp_Chara->LoadIcon(card, command);

  const int32_t title = command == GameCardSelectSkill::Attack ? 1 : command == GameCardSelectSkill::Special ? 3 : 2;
  SetText(cmp_Title, Words("ingame_quorin_skillinfo_title", title));
}
