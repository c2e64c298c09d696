#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/RuneIcon.h"
#include "shared/icons/SkillIcon.h"

class ICardInfo;
class PageEvent;

// What the page of a card and the popup of one both show of it.

// Its numbers.
struct CardValues {
  engine::Ref<engine::Text> txt_LvNowNum;
  engine::Ref<engine::Text> txt_LvMaxNum;
  engine::Ref<engine::Text> txt_StrengthNum;
  engine::Ref<engine::Text> txt_HpNum;
  engine::Ref<engine::Text> txt_AtkNum;
  engine::Ref<engine::Text> txt_DefNum;
  engine::Ref<engine::Text> txt_SupportNum;
  engine::Ref<engine::Text> txt_AgiNum;
  engine::Ref<engine::Text> txt_RankMaxNum;

  // As it is, with the level that the player's rank allows; or fully grown.
  void Show(const ICardInfo& card, bool isMax) const;

  DESCRIBE(CardValues, txt_LvNowNum, txt_LvMaxNum, txt_StrengthNum, txt_HpNum, txt_AtkNum, txt_DefNum, txt_SupportNum,
           txt_AgiNum, txt_RankMaxNum)
};

// Its skills, by their icons.
struct CardSkillSlots {
  std::vector<engine::Ref<engine::SceneObject>> go_SkillIcons;
  std::vector<engine::Ref<SkillIcon>> cmp_SkillIcons;
  std::vector<engine::Ref<engine::Text>> txt_SkillLabels;

  void Show(const ICardInfo& card) const;
  // For the event that leads to all about the skill of a slot.
  static void WriteDetail(PageEvent& ev, const std::shared_ptr<ICardInfo>& card, bool isMax);

  DESCRIBE(CardSkillSlots, go_SkillIcons, cmp_SkillIcons, txt_SkillLabels)
};

// Its places for runes, with those that it always brings along: three, or five once further ones can be opened.
struct CardRuneSlots {
  using Icons = std::vector<engine::Ref<RuneIcon>>;

  engine::Ref<engine::SceneObject> go_EquipRuneBase;
  Icons cmp_EquipRuneIcon;
  engine::Ref<engine::SceneObject> go_EquipOpenRuneSlotBase;
  Icons cmp_EquipOpenRuneSlotIcon;

  void Show(const ICardInfo& card) const;

  DESCRIBE(CardRuneSlots, go_EquipRuneBase, cmp_EquipRuneIcon, go_EquipOpenRuneSlotBase, cmp_EquipOpenRuneSlotIcon)
};
