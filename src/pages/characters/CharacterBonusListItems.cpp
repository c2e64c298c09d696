#include "pages/characters/CharacterBonusListItems.h"

#include "cards/info/CardInfos.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/CharacterBonusManager.h"
#include "pages/characters/CharacterBonusPopup.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/CharacterCardIcon.h"
#include "shared/icons/DeckBonusIconEffect.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/IconPartsChara.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(CharacterBonusEffectInfo, swt_Icon, txt_EffectName, txt_Value)
COMPONENT_FIELDS(CharacterBonusPopupDetailListItem, cmp_Icon, cmp_Effect)
COMPONENT_FIELDS(CharacterBonusPopupListItem, cmp_CharIcon, btn_Button, go_Frame, go_UseDeck, go_Overlay)
COMPONENT_FIELDS(CharacterBonusPopupTotalBonusListItem, cmp_Effect, txt_Count)

void CharacterBonusEffectInfo::Show(EventRewardBonusType type, const std::vector<int32_t>& params) {
  swt_Icon->SetCurrentIndex(int(type));
  SetText(txt_EffectName, CharacterBonusManager::GetBonusEffectName(type));
  for (size_t i = 0; i < txt_Value.size(); i++) {
    const int32_t param = i < params.size() ? params[i] : 0;
    SetText(txt_Value[i], param < 1 ? Words("character_bonus", 1) : Words("character_bonus", 2, param * 100 / 1000));
  }
}

void CharacterBonusPopupDetailListItem::Show(const CharacterBonusPopup& page, int index) {
  const auto card = page.CardAt(index);
  if (!card) return;
  const bool isBattle = CardInfoEx::IsBattle(*card);
  cmp_Icon->LoadImage(card->cardId(), isBattle ? RewardType::BattleCard : RewardType::AssistCard,
                      int32_t(card->data()->rarity), {});
  IconDetails::SetTouch(cmp_Icon->icon(), "", index, "SelectLong");
  if (const auto& part = cmp_Icon->icon().chara) {
    part->SetVisbleCharaTypeIcon(true);
    part->UpdateCharaTypeImage(card->cardType());
    if (part->cmp_SkillIcon) part->cmp_SkillIcon->LoadFirstSkill(card.get());
  }

  EventRewardBonusType type{};
  std::vector<int32_t> params;
  for (const auto& bonus : CharacterBonusManager::instance()->bonusCardInfos.Item(card->cardId())) {
    if (type == EventRewardBonusType::None) type = bonus.type;
    params.push_back(bonus.param);
  }
  cmp_Effect->Show(type, params);
}

void CharacterBonusPopupListItem::Show(const CharacterBonusPopup& page, int index) {
  const auto card = page.CardAt(index);
  if (!card) return;
  btn_Button->clickEventID = btn_Button->longDownEventID = index;
  CharacterCardIcon& icon = *cmp_CharIcon->Icon();
  icon.SetCard(card, false);
  icon.SetViewStatus(page.sortType());
  const int32_t bonus = CharacterBonusManager::instance()->GetCardBonus(card.get());
  icon.SetCharacterBonus(bonus, true);
  if (bonus > 0 && icon.bonusIconEffect) {
    SetText(icon.bonusIconEffect->txt_CharaBonusLabel, Words("character_bonus", 2, float(bonus) / 10));
  }
  ::Show(go_Frame, page.IsSelected(*card));
  ::Show(go_UseDeck, page.IsInDeck(*card));
  ::Show(go_Overlay, !card->isHave());
}

void CharacterBonusPopupTotalBonusListItem::UpdateItem(int index, int, int) {
  const auto& bonuses = CharacterBonusManager::instance()->currentDeckBonus;
  if (index < 0 || size_t(index) >= bonuses.size()) return;
  cmp_Effect->Show(bonuses[index].type, {bonuses[index].param});
  SetNumber(txt_Count, bonuses[index].num);
}
