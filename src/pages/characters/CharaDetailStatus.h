#pragma once

#include "pages/characters/CardWidgets.h"
#include "pages/characters/DetailPartsBase.h"

class CharacterDetailTopSkillTagDetail;

// The tab with all that a card is: values, skills, runes, tags.
class CharaDetailStatus : public DetailPartsBase {
 public:
  CardValues values;
  CardSkillSlots skills;
  CardRuneSlots runes;
  engine::Ref<engine::SceneObject> go_ReleaseBadge;   // its rank can rise
  engine::Ref<engine::SceneObject> go_AllGrowUpBadge; // all can grow at once
  engine::Ref<engine::SceneObject> go_RuneButton;
  engine::Ref<engine::SceneObject> twn_DisableRuneButton; // the lock over it
  engine::Ref<CharacterDetailTopSkillTagDetail> cmp_SkillTagDetail;

  HeaderHelp help() const override { return HeaderHelp::CharacterGrowUp; }
  HeaderSubTutorial subTutorial() const override { return HeaderSubTutorial::Card_Status; }
  bool OnEvent(PageEvent& ev) override;
  void UnlockRunes(const engine::Callback<void()>& cb_end);

  COMPONENT_CLASS(CharaDetailStatus, DetailPartsBase)

 protected:
  void Show() override;

 private:
  bool CanGrowAtOnce() const;
};
