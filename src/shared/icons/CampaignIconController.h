#pragma once

#include <array>
#include <span>
#include <vector>

#include "game/missions/CampaignManager.h"
#include "ui/WidgetClasses.h"

class CampaignIcon;

// The campaigns of a page of quests: as many at a time as it has places, the others after a while. Two sets of icons
// take turns, so that one comes while the other goes.
class CampaignIconController : public engine::Component {
 public:
  using Check = CampaignManager::CheckContentTypeData;

  std::vector<engine::Ref<TemplateLinker>> lnk_CampaignIcons;
  std::vector<engine::Ref<TemplateLinker>> lnk_CampaignIcons2; // as many
  std::vector<engine::Ref<ButtonEx>> btn_Campaigns;            // one for each place
  // The event whose points lead through the main quest
  bool isMainQuestCampaign = false; // it is shown here
  engine::Ref<engine::SceneObject> go_MainStoryCampaignIcon;
  engine::Ref<ButtonEx> btn_MainStoryCampaignIcon;
  engine::Ref<engine::SceneObject> go_MainStoryCampaignLevel;
  engine::Ref<engine::Text> txt_MainStoryCampaignLevel;
  engine::Ref<engine::Text> txt_MainStoryCampaignDay;
  engine::Ref<engine::SceneObject> go_MainStoryPurchaseFrame;

  void Setup(const Check& check, bool isDrawMainStoryCampaign) {
    SetupMultiContent(std::span(&check, 1), isDrawMainStoryCampaign);
  }
  void SetupMultiContent(std::span<const Check> checks, bool isDrawMainStoryCampaign);
  void SetEmpty();
  void UpdateEventList() const;       // of CampaignManager: it has been touched, and they are to be told one by one
  void UpdateIcons(bool isImmediate); // the next ones
  void UpdateMainStoryCampaignIcon(bool isShown, int32_t bookid, int32_t series_id);
  // For cards and rows: the place of the icon is seen only while there is any, perhaps one that the player has bought.
  static void ShowAt(const engine::Ref<engine::SceneObject>& place, const engine::Ref<CampaignIconController>& icon,
                     const Check& check, bool countsPurchases);

  void OnFrame() override;

  COMPONENT_CLASS(CampaignIconController, Component)

 private:
  using Icons = std::vector<engine::Ref<CampaignIcon>>;

  void MakeIcons();
  size_t PageCount() const;

  std::array<Icons, 2> icons_;
  std::vector<Check> checks_;
  CampaignManager::Campaigns campaigns_;
  size_t page_ = 0; // shown next
  size_t set_ = 0;  // the icons that show it
  double turned_ = 0;
  bool isDrawMainStoryCampaign_ = true;
};
