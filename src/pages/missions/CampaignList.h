#pragma once

#include "game/missions/CampaignManager.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class CampaignIcon;

// The campaigns that the manager listed last, or what the player's pass of the city does. A tap leads to where they
// hold.
class CampaignList : public Page {
 public:
  enum class CampaignListType : int32_t { Campaign, QuorinPass }; // the id of the event

  engine::Ref<DynamicList> lst_List;
  engine::Ref<engine::Text> txt_Title;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CampaignList, Page)

 private:
  bool ToCampaign(PageEvent& ev);
  bool ToPurchaseItemEffect(PageEvent& ev);
  void ToQuests(const std::string& event, int32_t id = 0, int32_t eventTopId = 0);
  void ToStories(const proto::EventTopCacheInfo& top);
  void ToEventStories(const proto::EventTopCacheInfo& top);

  CampaignManager::Campaigns campaigns_;
};

// One of them: its banner, for what it holds, and what it does.
class CampaignListItem : public FilledListItem {
 public:
  using Campaign = CampaignManager::CampaignData;

  engine::Ref<engine::Text> txt_ContentsName;
  engine::Ref<engine::Text> txt_CampaignName;
  engine::Ref<engine::Text> txt_CampaignText;
  engine::Ref<engine::SceneObject> go_NotOpen; // a pass that isn't in force yet
  engine::Ref<TemplateLinker> lnk_CampaignIcon;
  engine::Ref<ButtonEx> btn_Button;

  void Show(const Campaign& campaign);

  COMPONENT_CLASS(CampaignListItem, FilledListItem)

 private:
  CampaignIcon* Icon() const;
  void ShowPurchase(const CampaignManager::PurchaseItemData& bought);
  void ShowCampaign(const Campaign& campaign);
};
