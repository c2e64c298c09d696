#pragma once

#include <string>
#include <vector>

#include "records/enums/Cards.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// Before a recapture battle: the team that goes, with its wounds, and all that makes it stronger there. The first time
// in an event the player is asked whether they know what they do, and shortly before a new day whether they can't wait.
class RecaptureBattleStartConfirm : public Page {
 public:
  struct BonusInfo {
    enum class Type { ELEMENT, CHARACTER, LOCATION } type{};
    std::string description;
  };

  engine::Ref<TemplateLinker> lnk_Deck;
  engine::Ref<DynamicList> lst_BonusList;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleStartConfirm, Page)

 private:
  void CollectBonuses();
  void AddPlaceBonuses();
  bool AskFirstTime();
  bool WarnOfNewDay();

  std::vector<BonusInfo> bonusList_;
  bool isWarned_ = false;
};

// What such a battle costs the team. Whoever agrees here sets out at once.
class RecaptureBattleStartWarningConfirm : public Page {
 public:
  engine::Ref<TemplateLinker> lnk_Deck;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleStartWarningConfirm, Page)
};

class RecaptureBattleStartConfirmListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Description;
  engine::Color bonusEnableColor;
  engine::Ref<ImageEx> img_ElementBonus;
  engine::Ref<engine::SceneObject> go_CharacterBonusIcon;
  engine::Ref<engine::SceneObject> go_PlaceBonusIcon;

  void Setup(const RecaptureBattleStartConfirm::BonusInfo& bonus, ElementType element);

  COMPONENT_CLASS(RecaptureBattleStartConfirmListItem, FilledListItem)
};
