#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "game/gacha/GachaManager.h"
#include "ui/WidgetClasses.h"

class CommonFadeController;

// One way to draw from a gacha: how many cards come, what they cost, and what else there is to know of it. Where the
// player can pay in several ways, it shows them in turn.
class GachaButton : public engine::Component {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<ImageEx> img_Button;

  // Its title is one of these.
  engine::Ref<engine::SceneObject> go_Normal;
  engine::Ref<engine::Text> txt_NormalCount;
  engine::Ref<engine::SceneObject> go_NormalPay; // only for gems that were paid for
  engine::Ref<engine::Text> txt_PayCount;
  engine::Ref<engine::SceneObject> go_Limit; // the same, a few times a day
  engine::Ref<engine::Text> txt_LimitDay;
  engine::Ref<engine::Text> txt_LimitCount;
  engine::Ref<engine::SceneObject> go_Ticket;
  engine::Ref<engine::SceneObject> go_Ticket1; // tickets, small ones, both
  engine::Ref<engine::SceneObject> go_Ticket2;
  engine::Ref<engine::SceneObject> go_Ticket3;

  engine::Ref<engine::SceneObject> go_ConsumeItem;
  engine::Ref<ImageEx> img_ItemIcon;
  engine::Ref<engine::Text> txt_ItemCost;
  engine::Ref<engine::Text> txt_ItemCostCenter; // that it is free
  engine::Ref<engine::SceneObject> go_DiscountConsumeItem;
  engine::Ref<ImageEx> img_ItemDiscountIcon;
  engine::Ref<engine::Text> txt_ItemDiscountCost;
  engine::Ref<engine::Text> txt_ItemDiscountMaxCost;
  engine::Ref<engine::SceneObject> go_Pay;

  engine::Ref<engine::SceneObject> go_Badge; // in one line, or in two for long texts
  engine::Ref<engine::SceneObject> go_1LineBase;
  engine::Ref<engine::Text> txt_StepText;
  engine::Ref<engine::Text> txt_BadgeText;
  engine::Ref<engine::SceneObject> go_StarIcon;
  engine::Ref<engine::SceneObject> go_3LineBase;
  engine::Ref<engine::Text> txt_StepText2;
  engine::Ref<engine::Text> txt_BadgeText2;
  engine::Ref<engine::SceneObject> go_StarIcon2;

  engine::Ref<CommonFadeController> cmp_BalloonFader; // what comes with the cards, in turn
  engine::Ref<engine::SceneObject> go_Bonus;
  engine::Ref<engine::SceneObject> go_Medal;
  engine::Ref<engine::Text> txt_Medal;
  engine::Ref<ImageEx> img_MedalIcon;
  engine::Ref<engine::SceneObject> go_SetItem;

  engine::Ref<engine::SceneObject> go_Disable;
  engine::Ref<engine::SceneObject> go_DisableOverlay;
  engine::Ref<engine::Text> txt_DisableLabel;

  static bool HasBonus(const proto::GachaPlayInfo& play); // besides the cards
  // Its place among the gacha's buttons, which its event tells.
  int32_t eventID() const;
  void SetEventID(int32_t id);
  void Setup(const GachaManager::Gacha& gacha, size_t playIndex);

  COMPONENT_CLASS(GachaButton, Component)

 private:
  void SetupTitle(const proto::GachaPlayInfo& play, const std::vector<GachaPay::Info>& ways);
  void SetupBadge(const proto::GachaInfo& gacha, const proto::GachaPlayInfo& play);
  void SetupSoldOut(const proto::GachaInfo& gacha, const proto::GachaPlayInfo& play);
  void Disable(const std::string& reason);
  void SetupMarks(const GachaManager::Gacha& gacha, const proto::GachaPlayInfo& play);
  void SetupConsumeItem(const GachaPay::Info& way, bool isPayOnly);
  void LoadIcon(RewardType type, int32_t id);
  void StopCosts();
  engine::Task<> PlayConsumeItemsLoop(std::vector<GachaPay::Info> ways, bool isPayOnly);
  engine::Task<> PlayBadgeTexts(engine::Ref<engine::Text> badge, std::vector<std::string> texts);

  engine::Ref<AssetLoader> loader_;
  engine::TaskHandle costs_, badges_;
};
