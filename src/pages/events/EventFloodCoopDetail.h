#pragma once

#include <memory>

#include "records/data/Arena.h"
#include "ui/navigation/Page.h"

class QuestRuneAutoDisassemblyInfo;

// The chosen quest of the flood before its battle: who waits there, what it gives, how many tickets it takes. From here
// the player goes on to their team; from the team's page they can only look at it, as QuestDetail says.
class EventFloodCoopDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_TotalPowerText;
  engine::Ref<engine::Text> txt_TotalPowerNum;
  engine::Ref<engine::Text> txt_AreaName;
  engine::Ref<ImageEx> img_AreaIcon;
  engine::Ref<DynamicList> lst_EnemyList;
  engine::Ref<engine::Text> txt_BattleEndCondition;
  engine::Ref<QuestRuneAutoDisassemblyInfo> cmp_QuestRuneAutoDisassemblyInfo;
  engine::Ref<engine::SceneObject> go_RewardBoost; // stamina gives more
  engine::Ref<DynamicList> lst_ItemList;
  engine::Ref<engine::SceneObject> go_CEOOrderContent;
  engine::Ref<DynamicList> lst_OfferList;
  engine::Ref<engine::Text> txt_CEOOrderEmptyLabel;
  engine::Ref<ImageEx> img_TicketIcon;
  engine::Ref<engine::Text> txt_TicketInformation;
  engine::Ref<engine::Text> txt_TicketBefore;
  engine::Ref<engine::Text> txt_TicketAfter;
  engine::Ref<ButtonEx> btn_TicketUseButton;
  engine::Ref<ButtonEx> btn_CancelButton;
  engine::Ref<ButtonEx> btn_CloseButton;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(EventFloodCoopDetail, Page)

 private:
  void UpdateDisplay();
  void ShowPlace();
  void ShowTickets();

  bool TakesStamina() const; // an endless flood gives the same without it
  void Play();
  void TellNoTickets();
  void OpenEnemy(PageEvent& ev);
  void ChooseRunes(PageEvent& ev);
  bool BuyCoopStamina(PageEvent& ev);
  void SaveRunes();

  std::shared_ptr<const proto::CoopInfo> coop_;
};
