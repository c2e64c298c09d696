/*
 * Reads the data of a card's skills, shows an icon for each and hands the chosen one to
 * SkillDetail. Both Set overloads lead to Take, which fills datas_, draws the icons and ends in
 * Switch or SetEmpty; a later Switch changes only the choice. dataIndex_ outlives a change of
 * card, so the same place stays chosen where the new card has an enabled skill there.
 */
#include "shared/cards/CharacterDetailTopSkillDetail.h"

#include "cards/growth/GrowSkill1CardStatus.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CharacterDetailTopSkillDetail, cmp_skillIcon, txt_skillName, skillLvUpBtn, skillLvMaxUpBtn)

void CharacterDetailTopSkillDetail::Set(const std::shared_ptr<const ICardInfo>& cardInfo, bool isMax,
                                        const std::vector<BattleCardSkillCategory>& skillCategories) {
  Take(cardInfo, isMax, skillCategories);
}
void CharacterDetailTopSkillDetail::Set(const std::shared_ptr<const ICardInfo>& cardInfo, bool isMax,
                                        const std::vector<AssistCardSkillCategory>& skillCategories) {
  Take(cardInfo, isMax, skillCategories);
}

template <class Category>
void CharacterDetailTopSkillDetail::Take(const std::shared_ptr<const ICardInfo>& cardInfo, bool isMax,
                                         const std::vector<Category>& categories) {
  datas_.clear();
  for (const Category category : categories) {
    Data& data = datas_.emplace_back(Data{.cardInfo = cardInfo});
    GetSkillData(cardInfo.get(), category, data.skillData, data.category);
    // Needs data.category, so it has to follow GetSkillData, which is handed that field to fill.
    data.skillLv = GetLevel(data.category, cardInfo.get());
  }
  const auto growth = cardInfo->grow().skill1.CreateEditStatus();
  // Without an edit status both flags are false, and neither the buttons nor their badges appear.
  isVisbleLevelUp_ = cardInfo->isHave() && growth && !GrowSKill1CardEx::IsMaxSkill1Lv(growth->originStatus());
  isLevelUp_ = growth && growth->conditionInfo()->IsSuccess();
  ShowIcons();

  // Another kind of card may have fewer.
  int32_t chosen = dataIndex_ < std::ssize(datas_) ? dataIndex_ : 0;
  while (chosen < std::ssize(datas_) && !datas_[chosen].isEnable()) chosen++;
  // Place 2, kept from a card with three skills, becomes 0 on a card with two. Disabled skills are
  // then stepped over, and if none is left from there on, the view is emptied.
  if (chosen >= std::ssize(datas_)) return SetEmpty();
  // No skill has place -1, so Switch can't take the chosen one for the present one and return
  // early.
  dataIndex_ = -1;
  // Brings in the new isMax before Switch, which only passes on isMax() as it stands.
  Show(datas_[chosen], false, isMax);
  Switch(chosen);
}

// Icons and names beyond the skills are hidden. The list of names may be shorter than that of
// icons, so it has its own bounds check. No icon is selected here; Switch marks the chosen one
// afterwards.
void CharacterDetailTopSkillDetail::ShowIcons() {
  for (size_t i = 0; i < cmp_skillIcon.size(); i++) {
    const bool isThere = i < datas_.size() && datas_[i].isEnable();
    ::Show(cmp_skillIcon[i], isThere);
    if (i < txt_skillName.size()) ::Show(txt_skillName[i], isThere);
    if (!isThere) continue;
    const Data& data = datas_[i];
    cmp_skillIcon[i]->LoadImage(data.skillData, data.cardInfo.get(), data.category, false);
    cmp_skillIcon[i]->IsSelect(false);
    cmp_skillIcon[i]->IsLock(false);
    if (i < txt_skillName.size()) SetText(txt_skillName[i], Words("skill_category", data.category));
  }
}

void CharacterDetailTopSkillDetail::Switch(int32_t index) {
  // As size_t a negative index turns huge, so one comparison covers both ends. The select below
  // relies on the same when dataIndex_ is -1.
  if (index == dataIndex_ || static_cast<size_t>(index) >= datas_.size() || !datas_[index].isEnable()) return;
  const auto select = [this](int32_t place, bool isSelected) {
    if (static_cast<size_t>(place) < cmp_skillIcon.size()) cmp_skillIcon[place]->IsSelect(isSelected);
  };
  select(dataIndex_, false);
  select(index, true);
  dataIndex_ = index;
  Show(datas_[index], isDetail(), isMax());
  ShowLevelUpButtons();
}

void CharacterDetailTopSkillDetail::ShowLevelUpButtons() {
  for (const SkillLevelUpButton& button : {skillLvUpBtn, skillLvMaxUpBtn}) {
    ::Show(button.go, !isMax() && isVisbleLevelUp_);
    ::Show(button.go_SkillLvUpBadge, !isMax() && isLevelUp_);
  }
}

void CharacterDetailTopSkillDetail::SetEmpty() {
  // One blank entry stays, so that dataIndex() still points into datas().
  datas_ = {Data()};
  dataIndex_ = 0;
  isVisbleLevelUp_ = isLevelUp_ = false;
  SkillDetail::SetEmpty();
}

void CharacterDetailTopSkillDetail::__SetEmpty() {
  SkillDetail::__SetEmpty();
  for (const auto& icon : cmp_skillIcon) ::Hide(icon);
  for (const auto& name : txt_skillName) ::Hide(name);
}

void CharacterDetailTopSkillDetail::__SwitchMax() {
  SkillDetail::__SwitchMax();
  // Reads isMax(), so it comes after the base has switched.
  ShowLevelUpButtons();
  for (const auto& icon : cmp_skillIcon) {
    // Locks are lifted only when isMax() holds; otherwise the icons are left as they are.
    if (!isMax() || !icon) continue;
    icon->IsLock(false);
    icon->IsLockPassive(false);
  }
}
