#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/characters/CardDetail.h"
#include "pages/characters/CardPage.h"
#include "pages/characters/CardWidgets.h"
#include "shared/cards/CharacterDetailTopSkillTagDetail.h"

class ItemIcon;

// One card above any other page, whether the player owns it or not: what it is and would be fully grown. Who lacks it
// and has its items gets it here.
class CharacterDetailPopup : public CardPage {
 public:
  enum class StatusType : int32_t { Status, Skill };
  // These stand twice on it: without what the popup offers there is more room for them.
  struct SkillInfo : CardSkillSlots {
    engine::Ref<CharacterDetailTopSkillTagDetail> cmp_SkillTagDetail;
    DESCRIBE_FROM(SkillInfo, CardSkillSlots, cmp_SkillTagDetail)
  };
  struct MaxStatusMessageInfo {
    engine::Ref<engine::SceneObject> go_MaxStatusMessage;
    engine::Ref<engine::Text> txt_MaxStatusMessage;
    DESCRIBE(MaxStatusMessageInfo, go_MaxStatusMessage, txt_MaxStatusMessage)
  };

  CardValues values;
  CardRuneSlots runes;
  SkillInfo cmp_SkillInfo;
  MaxStatusMessageInfo cmp_MaxStatusMessageInfo;
  engine::Ref<engine::SceneObject> go_StatusOnlyUIGroup;
  SkillInfo cmp_StatusOnlySkillInfo;
  MaxStatusMessageInfo cmp_StatusOnlyUIMaxStatusMessageInfo;

  engine::Ref<engine::SceneObject> go_Status; // the two sheets
  engine::Ref<engine::SceneObject> go_SkillAndTag;
  engine::Ref<SwitcherGroup> swt_Pagenations;
  engine::Ref<engine::SceneObject> go_StatusInfoArrow;
  engine::Ref<engine::SceneObject> go_StatusInfoPage;
  engine::Ref<engine::SceneObject> go_MaxTween;
  engine::Ref<engine::SceneObject> go_PlofileButton;
  engine::Ref<engine::SceneObject> go_DisplayChangeButton;

  engine::Ref<engine::SceneObject> go_ItemCostNom; // how to get it
  engine::Ref<engine::SceneObject> go_Price;       // as long as one lacks the card
  engine::Ref<ButtonEx> btn_LimitBreak;            // from then on
  engine::Ref<ItemIcon> itemIcon;
  engine::Ref<engine::Text> txt_UseItemNum;
  engine::Ref<engine::Text> txt_UseItemBeforeNum;
  engine::Ref<engine::Text> txt_UseItemAfterNum;
  std::vector<engine::Color> afterItemNumColor; // enough, too few
  engine::Ref<ButtonEx> btn_GetButton;
  engine::Ref<engine::Text> txt_GetButton;
  engine::Ref<engine::SceneObject> go_DisableGetButton;
  std::string charaGetEffectName = "ef_ui_00000_001_001_14";

  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailPopup, CardPage)

 protected:
  Opening Open(PageEvent& ev) override;
  std::shared_ptr<ICardInfo> FindCard(const Opening& with) const override;
  void ShowCard() override;
  void Describe(PageHistoryDataManager::CharaDetailView& view) const override { view.isDetailPopup = true; }

 private:
  void ShowLayout();
  void ShowSheet(StatusType sheet);
  void ShowStatus();
  void ShowExchange();
  void SwitchMaxStatus();
  int32_t ItemsMissing() const;
  void AddProfile(PageEvent& ev) const;
  engine::Task<> DoCharaGetDirection();

  CardPopup with_;
  StatusType statusType_ = StatusType::Status;
};
