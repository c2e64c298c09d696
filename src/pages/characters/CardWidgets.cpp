/*
 * Writes a card's values, skills and rune slots into their widgets. SlotsOf decides which skills a
 * card has, and both CardSkillSlots methods use it, so an icon's index also picks the skill
 * category whose detail opens. CardRuneSlots fills its icons for battle cards only, with the
 * shapes of the slots and not the runes in them.
 */
#include "pages/characters/CardWidgets.h"

#include "cards/growth/GrowLevelCardExpCondition.h"
#include "cards/info/CardInfos.h"
#include "data/tables/TextTables.h"
#include "game/characters/CardDetail.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageEvent.h"

void CardValues::Show(const ICardInfo& card, bool isMax) const {
  const auto status = isMax ? card.GetMaxStatus() : card.status();
  const auto show = [](const engine::Ref<engine::Text>& text, int32_t value) { SetNumber(text, value); };
  show(txt_LvNowNum, status->level());
  // At the highest status the level is its own limit, so level 80 reads 80 and /80. Otherwise the
  // limit comes from GetLimitMaxLevel, which isn't given the card.
  SetText(txt_LvMaxNum, "/" + std::to_string(isMax ? status->level() : GrowLevelCardEx::GetLimitMaxLevel()));
  show(txt_StrengthNum, status->totalPower());
  show(txt_HpNum, status->hp());
  show(txt_AtkNum, status->atk());
  show(txt_DefNum, status->def());
  show(txt_SupportNum, status->support());
  show(txt_AgiNum, status->agi());
  show(txt_RankMaxNum, status->powerLv());
}

namespace {

struct Slot {
  int32_t category;
  int32_t skillId;
  SkillDetailCategory icon;
};

std::vector<Slot> SlotsOf(const ICardInfo& card) {
  // A battle card gives two slots, an assist card one, and a card that is neither gives none.
  // Their order is the order of the icons.
  if (const BattleCardRow* battle = CardInfoEx::GetBattleCardItem(card)) {
    return {{int32_t(BattleCardSkillCategory::Normal), battle->attackSkillid, SkillDetailCategory::BattleNormal},
            {int32_t(BattleCardSkillCategory::Special), battle->skillid1, SkillDetailCategory::Special}};
  }
  const AssistCardRow* assist = CardInfoEx::GetAssistCardItem(card);
  if (!assist) return {};
  return {{int32_t(AssistCardSkillCategory::Special), assist->skillid1, SkillDetailCategory::AssistNormal}};
}

} // namespace

void CardSkillSlots::Show(const ICardInfo& card) const {
  const std::vector<Slot> slots = SlotsOf(card);
  const std::string_view names = CardInfoEx::IsBattle(card) ? "battle_skill_category" : "assist_skill_category";
  for (size_t i = 0; i < go_SkillIcons.size(); i++) {
    ::Show(go_SkillIcons[i], i < slots.size());
    if (i >= slots.size()) continue;
    // Labels and icons are separate lists that may be shorter than go_SkillIcons, so each is
    // checked for itself.
    if (i < txt_SkillLabels.size()) SetText(txt_SkillLabels[i], Words(names, slots[i].category));
    if (i < cmp_SkillIcons.size()) cmp_SkillIcons[i]->LoadImage(slots[i].skillId, &card, slots[i].icon, false);
  }
}

void CardSkillSlots::WriteDetail(PageEvent& ev, const std::shared_ptr<ICardInfo>& card, bool isMax) {
  const std::vector<Slot> slots = SlotsOf(*card);
  // The cast also sends a negative id to the fallback, category 0.
  const int32_t category = static_cast<size_t>(ev.id) < slots.size() ? slots[ev.id].category : 0;
  ev.Give(CardView{.card = card, .isMaxStatus = isMax, .skillCategory = category});
}

void CardRuneSlots::Show(const ICardInfo& card) const {
  const BattleCardRow* battle = CardInfoEx::GetBattleCardItem(card);
  const bool hasFurther = battle && card.HasOpenRuneSlotInfo();
  ::Show(go_EquipRuneBase, battle && !hasFurther);
  ::Show(go_EquipOpenRuneSlotBase, hasFurther);
  const Icons& icons = hasFurther ? cmp_EquipOpenRuneSlotIcon : cmp_EquipRuneIcon;
  const int32_t count = hasFurther ? 5 : 3;
  // Without a battle card, or with fewer icons than slots, the icons are left as they are.
  if (!battle || std::ssize(icons) < count) return;
  const auto shapes = BattleCardContainerEx::GetRuneShapeTypes(*battle);
  for (int32_t i = 0; i < count; i++) {
    using enum RuneIcon::ShapeTypeViewCase;
    RuneIcon& icon = *icons[i];
    icon.SetRuneData(0);
    // The first three slots are always Default. With a total of 4, index 3 is Open and index 4 is
    // NotOpen.
    icon.SetShapeType(shapes[i], i < 3 ? Default : i < card.GetTotalRuneSlotNum() ? Open : NotOpen);
    icon.ShowRuneTypeOnly(true);
    icon.ShowRarity(false);
    icon.SetLockIcon(false);
  }
}
